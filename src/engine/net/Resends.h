#pragma once

#include <enet/enet.h>

#include <algorithm>

namespace engine::rooms {

/// Call it before each service of the host. ENet doubles its wait whenever a packet is lost again. On a line that loses
/// a few in a hundred, that holds up everything behind the packet for seconds, and in the end counts as a lost
/// connection.
inline void limitResendWait(ENetPeer& peer) {
  ENetList& sent = peer.sentReliableCommands;
  const enet_uint32 longest = std::max<enet_uint32>(peer.roundTripTime + 4 * peer.roundTripTimeVariance, 250);
  for (auto node = enet_list_begin(&sent); node != enet_list_end(&sent); node = enet_list_next(node)) {
    auto& command = *reinterpret_cast<ENetOutgoingCommand*>(node);
    command.roundTripTimeout = std::min(command.roundTripTimeout, longest);
    if (node == enet_list_begin(&sent)) peer.nextTimeout = command.sentTime + command.roundTripTimeout;
  }
}

}  // namespace engine::rooms
