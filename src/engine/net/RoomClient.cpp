/*
 * Keeps this device's side of a shared room over one ENet connection. connect() looks up the
 * server; its messages then lead through login and lobby into a room, with `state_` deciding which
 * calls and messages count. Once a frame poll() receives, hands waiting states to scripts, shares
 * this device's own objects 20 times a second and flushes. `objects_` holds one record per object
 * id, and a scene object's record can exist before the object does. Objects that the client ends
 * are detached first, so that their destruction isn't sent back to the room.
 */
#include "engine/net/RoomClient.h"

#include <thread>

#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/device/Device.h"
#include "engine/device/Identity.h"
#include "engine/device/Settings.h"
#include "engine/net/Enet.h"
#include "engine/net/Http.h"

namespace engine {

using namespace rooms;
using SteadyClock = std::chrono::steady_clock;

/// Resolves the host name in the background, since it can take seconds.
struct RoomClient::Lookup {
  // The resolving thread sets it last, so `found` and `address` are complete once finishLookup()
  // sees it.
  std::atomic<bool> done = false;
  bool found = false;
  ENetAddress address{};
};

namespace {

constexpr double sendsPerSecond = 20;
constexpr int repeatsWhenStill = 5;  // the last message of a move may be lost
// And then once a second: moves that overtake their object's creation on a bad line are all dropped.
constexpr int remindEvery = 20;

std::vector<RoomClient*>& clients() {
  static auto& list = *new std::vector<RoomClient*>;
  return list;
}

/// "host:port" of the rooms: those of the service where the settings name no others.
std::string configuredAddress() {
  const std::string own = Settings::text("service.rooms");
  if (!own.empty()) return own;
  const std::string service = Settings::text("service.address");
  const auto host = service.find("://");
  return host == std::string::npos ? service : service.substr(host + 3, service.find('/', host + 3) - host - 3);
}

Position positionOf(const GameObject& object) {
  const Vec3 p = object.worldPosition();
  return {p.x, p.y, p.z};
}

}  // namespace

// The connection

RoomClient& RoomClient::game() {
  static RoomClient* client = nullptr;  // never destroyed: NetworkObjects may end later
  if (!client) {
    client = new RoomClient;
    device::onQuit.listen(Owner::process(), [] { client->disconnect(); });
  }
  return *client;
}

const bool RoomClient::polled_ = (World::at(Phase::Replies, pollAll), true);

void RoomClient::pollAll() {
  const auto now = clients();
  for (RoomClient* client : now) client->poll();
}

RoomClient::RoomClient() { clients().push_back(this); }

RoomClient::~RoomClient() {
  // Ends the created objects. Those left are the scene's, and they must not keep a pointer to this
  // client.
  disconnect();
  for (const auto& [id, shared] : objects_)
    if (shared->object) shared->object->client_ = nullptr;
  std::erase(clients(), this);
}

void RoomClient::connect(const std::string& version, const std::string& address) {
  if (state_ != State::Offline) return;
  const std::string place = address.empty() ? configuredAddress() : address;
  const auto colon = place.rfind(':');
  const int port = colon == std::string::npos ? 0 : numbers::readInt(place.substr(colon + 1)).value_or(0);
  version_ = version;
  ask(State::Connecting);
  lookup_ = std::make_shared<Lookup>();
  if (port <= 0 || port > 65535) {
    log::warning("no address of rooms: {}", place);
    // A finished lookup without a result: the next poll() reports the failure, so onConnectFailed
    // doesn't fire inside connect().
    lookup_->done = true;
    return;
  }
  lookup_->address.port = uint16_t(port);
  const std::string name = place.substr(0, colon);
  // The thread shares ownership of the lookup, so disconnect() may drop it while the name is still
  // being resolved.
  const auto resolve = [lookup = lookup_, name] {
    lookup->found = enet_address_set_host(&lookup->address, name.c_str()) == 0;
    lookup->done = true;
  };
  if (enet_address_set_host_ip(&lookup_->address, name.c_str()) == 0)
    lookup_->found = lookup_->done = true;
  else
    std::thread(resolve).detach();
}

void RoomClient::finishLookup() {
  if (!lookup_ || !lookup_->done) return;
  const auto lookup = std::exchange(lookup_, nullptr);
  if (lookup->found) {
    host_ = openHost(nullptr, 1);
    if (host_) server_ = enet_host_connect(host_, &lookup->address, channels, 0);
  }
  if (!server_) return lost();
  // ENet counts in milliseconds. With minimum and maximum alike, the number of resends doesn't
  // matter, only the time without an acknowledgement.
  const auto limit = enet_uint32(patience * 1000);
  enet_peer_timeout(server_, ENET_PEER_TIMEOUT_LIMIT, limit, limit);
}

void RoomClient::disconnect() {
  // Tells the server at once and raises no event here. It needs the host, so the host is destroyed
  // after it.
  if (server_) enet_peer_disconnect_now(server_, 0);
  if (host_) enet_host_destroy(host_);
  host_ = nullptr;
  server_ = nullptr;
  lookup_ = nullptr;
  rooms_.clear();
  forgetRoom();
  state_ = State::Offline;
}

void RoomClient::lost() {
  // Read before disconnect() resets it. The events fire last, so a listener finds the client
  // offline and may connect again.
  const bool connecting = state_ == State::Connecting;
  disconnect();
  connecting ? onConnectFailed.fire() : onDisconnected.fire();
}

void RoomClient::ask(State next) {
  state_ = next;
  worthWaiting_ = SteadyClock::now() +
                  std::chrono::duration_cast<SteadyClock::duration>(std::chrono::duration<double>(Http::patience()));
}

void RoomClient::send(const std::string& packet, size_t channel) {
  if (server_) sendTo(*server_, packet, channel);
}

void RoomClient::poll() {
  const auto waits = [this] {
    const bool due = state_ == State::Connecting || state_ == State::Entering || state_ == State::Leaving;
    return due && SteadyClock::now() < worthWaiting_;
  };
  // Goes round at least once; further rounds come only while an answer is due and Http::patience()
  // isn't used up.
  do {
    finishLookup();
    receive(waits());
  } while (waits());

  const bool sends = state_ == State::InRoom && Time::realNow() >= nextShare_;
  // Due at 10.00 and polled at 10.01, the next is due at 10.05, so the rate holds. After a stall
  // until 12.00 it is 12.00, so missed turns aren't made up for.
  if (sends) nextShare_ = std::max(nextShare_ + 1 / sendsPerSecond, Time::realNow());
  const auto now = objects_;  // scripts may change it
  for (const auto& [id, shared] : now) {
    if (!shared->waiting.empty()) deliver(*shared);
    if (sends && shared->object && isMine(shared->info)) share(*shared);
  }
  if (!host_) return;
  tellTime();
  enet_host_flush(host_);
}

void RoomClient::receive(bool wait) {
  if (server_) limitResendWait(*server_);
  tellTime();
  ENetEvent event;
  // A handler may disconnect and destroy the host, so `host_` is tested again on each round. The
  // wait is 1 ms at most per call.
  while (host_ && enet_host_service(host_, &event, wait ? 1 : 0) > 0) {
    if (event.type == ENET_EVENT_TYPE_DISCONNECT) return lost();
    if (event.type != ENET_EVENT_TYPE_RECEIVE) continue;
    const std::string packet(reinterpret_cast<char*>(event.packet->data), event.packet->dataLength);
    enet_packet_destroy(event.packet);
    guarded(std::string("rooms"), "message", [&] { handle(packet); });
  }
}

void RoomClient::handle(std::string_view packet) {
  switch (packet.empty() ? 0 : uint8_t(packet[0])) {
    case Hello::kind: {
      const std::string challenge = unpack<Hello>(packet).challenge;
      return send(pack(Login{protocol, Identity::device().sign(signedText(challenge)), version_, proof(challenge)}));
    }
    case InLobby::kind:
      state_ = State::Lobby;
      return onLobby.fire();
    case RoomList::kind:
      rooms_ = unpack<RoomList>(packet).rooms;
      return onRooms.fire(rooms_);
    case Refused::kind:
      if (state_ != State::Entering) return;
      state_ = State::Lobby;
      return onRefused.fire(unpack<Refused>(packet).reason);
    case Entered::kind:
      return entered(unpack<Entered>(packet));
  }
  // Messages of a room that was just left may still arrive.
  if (state_ != State::InRoom) return;
  switch (uint8_t(packet[0])) {
    case PlayerCame::kind: {
      const PlayerInfo player = unpack<PlayerCame>(packet).player;
      players_.push_back(player);
      return onPlayerCame.fire(player);
    }
    case PlayerLeft::kind:
      return playerLeft(unpack<PlayerLeft>(packet).number);
    case Create::kind:
      return update(unpack<Create>(packet).object);
    case Destroy::kind: {
      const auto shared = find(unpack<Destroy>(packet).id);
      if (!shared) return;
      // `shared` keeps the record alive past this. end() detaches the object, so no Destroy goes
      // back.
      objects_.erase(shared->info.id);
      return end(*shared);
    }
    case rooms::State::kind: {
      const auto message = unpack<rooms::State>(packet);
      const auto shared = known(message.id);
      if (!shared) return;
      renew(shared->waiting, message.state);
      // If the object isn't running yet, the state stays in `waiting`, and poll() tries again.
      return deliver(*shared);
    }
    case Move::kind: {
      const auto message = unpack<Move>(packet);
      const auto shared = find(message.id);
      if (shared && shared->object && !isMine(shared->info))
        shared->object->follow({message.position.x, message.position.y, message.position.z});
      return;
    }
    case Call::kind: {
      const auto message = unpack<Call>(packet);
      const auto shared = find(message.id);
      const auto sender = std::ranges::find(players_, message.sender, &PlayerInfo::number);
      if (!shared || !shared->object || sender == players_.end()) return;
      const PlayerInfo player = *sender;  // a script may leave the room
      for (RoomScript* script : shared->object->scripts()) {
        // Reading moves a list's position on, so each script needs its own copy.
        ValueList arguments = message.arguments;
        guarded(*shared->object, "called", [&] { script->called(message.name, arguments, player); });
      }
      return;
    }
    case TakeOver::kind: {
      const auto message = unpack<TakeOver>(packet);
      if (const auto shared = known(message.id)) shared->info.owner = message.owner;
      return;
    }
  }
}

// The room

void RoomClient::enter(const std::string& room, Entry entry, const RoomOptions& options) {
  if (state_ != State::Lobby) {
    log::warning("can't enter the room {}: not in the lobby", room);
    return;
  }
  ask(State::Entering);
  rooms_.clear();
  send(pack(Enter{room, entry, options, {0, nickname, properties}}));
}

void RoomClient::leave() {
  if (state_ != State::InRoom && state_ != State::Entering) return;
  ask(State::Leaving);
  send(pack(Leave()));
  forgetRoom();
}

void RoomClient::entered(const Entered& room) {
  if (state_ != State::Entering) return;  // left before it was entered
  // State, number and players are set before the events, so that listeners can create objects
  // right away.
  state_ = State::InRoom;
  number_ = room.me;
  created_ = 0;
  players_ = room.players;
  if (room.created) onCreated.fire();
  onEntered.fire();
}

void RoomClient::playerLeft(int32_t number) {
  const auto found = std::find_if(players_.begin(), players_.end(), [&](const auto& p) { return p.number == number; });
  if (found == players_.end()) return;
  const PlayerInfo player = *found;
  players_.erase(found);
  // end() clears `client_` before it destroys the object, so remove() isn't called and can't
  // change the map during this walk. Objects for which passOn() returns true stay.
  std::erase_if(objects_, [&](auto& entry) {
    if (passOn(entry.second->info, number)) return false;
    end(*entry.second);
    return true;
  });
  onPlayerLeft.fire(player);
}

/// Destroys the objects that players created; scene objects lose their owners.
void RoomClient::forgetRoom() {
  std::erase_if(objects_, [](auto& entry) {
    const auto& [id, shared] = entry;
    shared->info.owner = 0;
    shared->waiting.clear();
    // A scene object that exists keeps its record for the next room; a record without one goes.
    if (id < firstCreated) return !shared->object;
    end(*shared);
    return true;
  });
  players_.clear();
  number_ = 0;
}

// Objects

Ref<GameObject> RoomClient::create(const std::string& path, Vec3 position) {
  if (state_ != State::InRoom) {
    log::warning("{} is not created: not in a room", path);
    return {};
  }
  // Player 3's first object gets 3 * firstCreated + 1. So the ids of two players don't collide
  // while each makes fewer than firstCreated objects, and they lie above those of the scene.
  const int64_t id = number_ * firstCreated + ++created_;
  const ObjectInfo info{id, number_, number_, path, {position.x, position.y, position.z}, {}};
  // Made here at once, without waiting for the room. An unfit template leaves no record, and
  // nothing is sent.
  update(info);
  const auto shared = find(id);
  if (!shared) return {};
  send(pack(Create{info}));
  return shared->object->object();
}

void RoomClient::destroy(const Ref<GameObject>& object) {
  if (!object) return;
  const auto shared = object->get<NetworkObject>();
  if (shared && !shared->isMine())
    log::warning("{} is another player's and stays", object->name());
  else
    object->destroy();  // the others hear of it then
}

void RoomClient::update(const ObjectInfo& info) {
  auto shared = known(info.id);
  if (!shared) {
    // The path comes from others: only what is made for rooms may be created by it.
    const auto example = Templates::exists(info.path) ? Templates::example(info.path) : nullptr;
    const auto network = example ? example->get<NetworkObject>() : nullptr;
    if (!network || network->sceneId != 0) {
      log::error("{} is no template for rooms", info.path);
      return;
    }
    const auto made = Templates::create(info.path);
    const Vec3 place{info.position.x, info.position.y, info.position.z};
    if (std::isfinite(place.length())) made->setWorldPosition(place);
    shared = objects_[info.id] = std::make_shared<Shared>();
    shared->object = made->get<NetworkObject>();
    shared->object->client_ = this;
    shared->object->id_ = info.id;
  }
  shared->info = info;
  // Not delivered here, since a new object may not be running yet; poll() does it.
  shared->waiting = info.state;
}

void RoomClient::end(Shared& shared) {
  if (!shared.object) return;
  shared.object->client_ = nullptr;
  shared.object->object().destroy();
}

void RoomClient::deliver(Shared& shared) {
  if (isMine(shared.info)) return shared.waiting.clear();
  if (!shared.object || !shared.object->isRunning()) return;
  auto state = std::exchange(shared.waiting, {});
  const auto scripts = shared.object->scripts();
  // State and script are matched by position, so the scripts must stand in the same order on all
  // devices. A surplus on either side is ignored.
  for (size_t i = 0; i < scripts.size() && i < state.size(); i++)
    if (state[i].hasMore()) guarded(*shared.object, "state from the room", [&] { scripts[i]->readState(state[i]); });
}

void RoomClient::share(Shared& shared) {
  NetworkObject& object = *shared.object;
  rooms::State message{shared.info.id, {}};
  bool anything = false;
  for (RoomScript* script : object.scripts()) {
    ValueList list;
    // An empty list keeps the place of a script that failed, or those after it would get the wrong
    // state.
    if (!guarded(object, "state for the room", [&] { script->writeState(list); })) list = {};
    anything |= list.hasMore();
    message.state.push_back(std::move(list));
  }
  if (anything) send(pack(message));
  if (!object.sharesPosition) return;
  const Position place = positionOf(object.object());
  if (place.fields() != shared.info.position.fields()) shared.still = 0;
  // A move resets `still` to 0 and is sent, as are the five turns after it, at 1 to 5. Then a
  // message goes out only when the count reaches 20, 40 and so on.
  if (shared.still++ > repeatsWhenStill && shared.still % remindEvery != 0) return;
  shared.info.position = place;
  // Not sent reliably, as sendTo() does that only on `ordered`: a lost position is replaced by a
  // later one.
  send(pack(Move{shared.info.id, place}), latest);
}

void RoomClient::add(NetworkObject& object) {
  object.client_ = this;
  object.id_ = object.sceneId;
  // The room may have sent state or an owner before the object started; its record is taken up
  // here.
  if (const auto shared = known(object.id_)) shared->object = object;
}

void RoomClient::remove(NetworkObject& object) {
  object.client_ = nullptr;
  const auto shared = find(object.id_);
  if (!shared) return;
  if (object.id_ < firstCreated && state_ == State::InRoom) return;  // it may come again
  objects_.erase(object.id_);
  if (state_ == State::InRoom && isMine(shared->info)) send(pack(Destroy{object.id_}));
}

std::shared_ptr<RoomClient::Shared> RoomClient::find(int64_t id) const {
  const auto found = objects_.find(id);
  return found == objects_.end() ? nullptr : found->second;
}

// Makes a record for ids of the scene only, from 1 to firstCreated - 1. For a created object that
// isn't here it returns null, since that needs a template first.
std::shared_ptr<RoomClient::Shared> RoomClient::known(int64_t id) {
  const auto found = find(id);
  if (found || id <= 0 || id >= firstCreated) return found;
  const auto made = objects_[id] = std::make_shared<Shared>();
  made->info.id = id;
  return made;
}

bool RoomClient::isMine(const ObjectInfo& info) const {
  // An owner of 0 is nobody: outside a room, where `number_` is 0, the object is this device's,
  // and in a room the host's. Otherwise the numbers must match.
  return info.owner == 0 ? number_ == 0 || isHost() : info.owner == number_;
}

}  // namespace engine
