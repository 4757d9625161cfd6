/*
 * Joins a room over ENet as a player without a game of its own. The constructor blocks while it
 * logs in and enters, then creates the avatar that show and moveTo act on. After that, messages
 * are sent at once, but incoming ones are only taken in when receive is called.
 */
#include "drive/RoomPeer.h"

#include "core/status/Version.h"
#include "drive/GameDriver.h"
#include "engine/device/Identity.h"
#include "engine/device/Settings.h"
#include "engine/net/Enet.h"
#include "versus/live/FieldPhotonMessageLogScript.h"
#include "versus/live/PartyTexts.h"

using namespace rooms;

ENetHost* RoomPeer::openHost(size_t connections) {
  // Spreads the hosts over 200 loopback addresses with about 20 connections each: after 45
  // connections, 45 / 20 = 2 picks the third address.
  constexpr size_t loopback = 0x7f000001, ofEach = 20;
  static size_t opened = 0;
  const ENetAddress address{htonl(uint32_t(loopback + opened / ofEach % 200)), ENET_PORT_ANY};
  opened += connections;
  return rooms::openHost(&address, connections);
}

RoomPeer::RoomPeer(const std::string& room, const std::string& userId, Vec2 place) : host_(openHost()) {
  const std::string service = Settings::text("service.address");
  ENetAddress address{};
  // Only the port of the address is used. Without a colon, rfind + 1 is 0 and the whole text is
  // read as the port.
  address.port = uint16_t(std::stoi(service.substr(service.rfind(':') + 1)));
  enet_address_set_host_ip(&address, "127.0.0.1");
  server_ = enet_host_connect(host_, &address, channels, 0);

  // The login signs the server's challenge, so Hello must have arrived first.
  const std::string challenge = unpack<Hello>(await(Hello::kind)).challenge;
  send(pack(Login{protocol, Identity::device().sign(signedText(challenge)), std::to_string(CommonStatus::roomCode),
                  proof(challenge)}));
  send(pack(Enter{room, Entry::Either, {}, {0, userId, {{"userId", userId}, {"userName", userId}}}}));
  const int32_t number = unpack<Entered>(await(Entered::kind)).me;
  // Each player's ids start at its number times firstCreated: the avatar gets + 1 and the objects
  // from create + 2 onwards. Dividing by firstCreated gives the number back.
  avatar_ = number * firstCreated + 1;
  send(pack(Create{{avatar_, number, number, "FieldPhoton/PhotonPlayer", {place.x, place.y, 0}, {}}}));
}

RoomPeer::~RoomPeer() {
  enet_peer_disconnect_now(server_, 0);
  enet_host_destroy(host_);
}

int64_t RoomPeer::create(const std::string& path) {
  const int64_t id = avatar_ + ++created_;
  const auto number = int32_t(id / firstCreated);
  send(pack(Create{{id, number, number, path, {}, {}}}));
  return id;
}

void RoomPeer::takeOver(int64_t id) { send(pack(TakeOver{id, 0})); }

void RoomPeer::move(int64_t id, Vec2 place) { send(pack(Move{id, {place.x, place.y, 0}}), latest); }

void RoomPeer::sendState(int64_t id, const ValueList& state) { send(pack(State{id, {state}})); }

void RoomPeer::show(const Looks& looks) {
  ValueList list;
  list.write(looks.playerId, looks.name, looks.title, std::string(), looks.chip, looks.message, looks.level);
  PartyTexts{looks.creatures, "5", "0", "", "", "", "///"}.writeParty(list);
  list.write(looks.playerId + "random");
  send(pack(State{avatar_, {list}}));
}

void RoomPeer::moveTo(Vec2 place) { move(avatar_, place); }

void RoomPeer::chat(const std::string& line) {
  ValueList arguments;
  arguments.write(line);
  send(pack(Call{FieldPhotonMessageLogScript::sceneId, "Chat", arguments}));
}

// Takes what has arrived without waiting and returns how many moves and states there were. For
// each object, only the last state is kept.
int RoomPeer::receive() {
  int updates = 0;
  for (ENetEvent event; enet_host_service(host_, &event, 0) > 0;) {
    if (event.type != ENET_EVENT_TYPE_RECEIVE) continue;
    updates += event.packet->data[0] == Move::kind || event.packet->data[0] == State::kind;
    if (event.packet->data[0] == State::kind) {
      const auto message = unpack<State>({reinterpret_cast<char*>(event.packet->data), event.packet->dataLength});
      states[message.id] = message.state.at(0);
    }
    enet_packet_destroy(event.packet);
  }
  return updates;
}

void RoomPeer::send(const std::string& packet, size_t channel) {
  sendTo(*server_, packet, channel);
  // ENet only queues a packet; without this it would stay until the host is next serviced.
  enet_host_flush(host_);
}

// Packets of other kinds that arrive meanwhile are dropped. The 5 seconds apply to each event
// anew, not to the whole wait.
std::string RoomPeer::await(uint8_t kind) {
  for (ENetEvent event; enet_host_service(host_, &event, 5000) > 0;) {
    if (event.type != ENET_EVENT_TYPE_RECEIVE) continue;
    const std::string packet(reinterpret_cast<char*>(event.packet->data), event.packet->dataLength);
    enet_packet_destroy(event.packet);
    if (uint8_t(packet[0]) == kind) return packet;
  }
  throw DriveError("the rooms don't answer");
}
