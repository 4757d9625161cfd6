#pragma once

#include <enet/enet.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <string_view>

#include "engine/net/RoomMessages.h"

// What both ends of the rooms do alike with ENet.

namespace engine::rooms {

/// Nothing when the address is taken. The checksum covers a number that only the two ends of a connection know, so
/// nobody else can end it or speak in it.
inline ENetHost* openHost(const ENetAddress* address, size_t peers) {
  ENetHost* const host = enet_host_create(address, peers, channels, 0, 0);
  if (host) host->checksum = enet_crc32;
  return host;
}

/// Call it before each service or flush of a host. ENet measures its waits by the time of day, and a clock that is set
/// forward would end every connection.
inline void tellTime() {
  using namespace std::chrono;
  const auto now = enet_uint32(duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count());
  // ENet ignores an acknowledgement from before its packet, so time isn't turned back by single milliseconds.
  constexpr int tolerated = 100;
  if (std::abs(int32_t(enet_time_get() - now)) > tolerated) enet_time_set(now);
}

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

/// Returns the packet, which the library owns, or nothing when the connection is ending.
inline ENetPacket* sendTo(ENetPeer& peer, std::string_view bytes, size_t channel = ordered) {
  const auto flags = enet_uint32(channel == ordered ? ENET_PACKET_FLAG_RELIABLE : 0);
  ENetPacket* const packet = enet_packet_create(bytes.data(), bytes.size(), flags);
  if (!packet || enet_peer_send(&peer, enet_uint8(channel), packet) == 0) return packet;
  enet_packet_destroy(packet);
  return nullptr;
}

}  // namespace engine::rooms
