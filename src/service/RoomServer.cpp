#include "service/RoomServer.h"

#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <deque>
#include <map>

#include "engine/Log.h"
#include "engine/device/Identity.h"
#include "engine/device/Secure.h"
#include "engine/net/Enet.h"
#include "online/Refusal.h"

namespace service {

using namespace engine;
using namespace engine::rooms;

namespace {

constexpr size_t mostPeers = 1000;
constexpr size_t mostObjects = 10;         // of one player, and ten times that in the scene of a room
constexpr size_t largestObject = 4 << 10;  // bytes; an avatar with a full party has at most half of that
constexpr size_t largestEntry = 2 << 10;   // bytes of a room's name and properties with those of the entering player
// Everyone in a room hears what one sends. Thirty players with four live battles send less than half of this.
constexpr double bytesPerSecond = 1 << 20;  // from one address
constexpr size_t ofEachMessage = 100;       // bytes that it costs beside its own
// The library looks through all that it holds whenever it is called, so it gets only what fits on the way to a client.
constexpr size_t mostUnderway = 64 << 10;  // bytes
constexpr int wakeWithPeers = 50;          // milliseconds; lost packets are sent again
constexpr enet_uint32 mostAtOnce = 256;    // datagrams that the library takes in one turn
constexpr int receiveBuffer = 4 << 20;     // bytes; the system may give less
constexpr size_t fewClients = 16;
constexpr int gatherTime = 8;  // milliseconds

struct Room;

using SteadyClock = std::chrono::steady_clock;
using Seconds = std::chrono::duration<double>;
constexpr Seconds longestBurst(2);  // what a line held up comes at once

struct Client {
  ENetPeer* peer;
  std::string challenge;
  SteadyClock::time_point since;
  std::string device = {}, version = {};
  bool loggedIn = false;
  Room* room = nullptr;
  PlayerInfo player = {};
  size_t* underway = nullptr;  // bytes
  std::deque<std::string> waiting = {};
  size_t bytesWaiting = 0, mayWait = 0;
  bool listIsOld = false;
};

struct Room {
  std::string name;
  Properties properties;
  std::vector<std::string> shown;  // names of the properties that the list of rooms has
  int32_t lastNumber = 0;
  std::vector<Client*> clients;  // in the order in which they came; the first is the host
  std::map<int64_t, ObjectInfo> objects;
};

}  // namespace

struct RoomServer::Work {
  explicit Work(Options options);
  ~Work();
  void run();
  void stop() { eventfd_write(stop_, 1); }

private:
  bool serve();
  void handle(const ENetEvent& event);
  void drop(Client& client, const char* reason);
  void dropStrangers();
  void dropSlowReaders();
  bool mayStillSend(const ENetPeer& peer, size_t bytes);
  void receive(Client& client, std::string_view packet);
  void handle(Client& client, std::string_view packet);
  void login(Client& client, std::string_view packet);
  void enter(Client& client, const Enter& wish);
  const char* refusal(const Client& client, const Enter& wish, const Room* room) const;
  void dropFormerSelf(const Client& client, const Enter& wish);
  void leave(Client& client);
  void change(Client& client, std::string_view packet);
  std::string roomList(const std::string& version) const;
  void sendLists();

  Options options_;
  ENetHost* host_ = nullptr;
  int stop_ = eventfd(0, EFD_CLOEXEC);
  std::map<ENetPeer*, Client> clients_;
  std::vector<size_t> underway_ = std::vector<size_t>(mostPeers);  // by peer, since packets outlive their client
  /// By address: how long its messages would take at the allowed speed.
  std::map<enet_uint32, SteadyClock::time_point> busyUntil_;
  std::map<std::pair<std::string, std::string>, Room> rooms_;  // by version and name
  bool listChanged_ = false;
};

namespace {

/// To the library, which keeps it until the client has it.
void handOver(const Client& client, std::string_view bytes, size_t channel) {
  ENetPacket* const packet = sendTo(*client.peer, bytes, channel);
  if (!packet) return;
  *client.underway += bytes.size() + ofEachMessage;
  packet->userData = client.underway;
  packet->freeCallback = [](ENetPacket* fetched) {
    *static_cast<size_t*>(fetched->userData) -= fetched->dataLength + ofEachMessage;
  };
}
void send(Client& client, std::string_view bytes, size_t channel = ordered) {
  if (client.waiting.empty() && *client.underway < mostUnderway) return handOver(client, bytes, channel);
  if (channel == latest) return;  // newer ones follow
  client.waiting.emplace_back(bytes);
  client.bytesWaiting += bytes.size() + ofEachMessage;
}
void sendWaiting(Client& client) {
  while (!client.waiting.empty() && *client.underway < mostUnderway) {
    const std::string& next = client.waiting.front();
    handOver(client, next, ordered);
    client.bytesWaiting -= next.size() + ofEachMessage;
    client.waiting.pop_front();
  }
}
template <class Message>
  requires(Message::kind > 0)
void send(Client& client, const Message& message) {
  const std::string bytes = pack(message);
  if (bytes.size() > largestMessage)
    throw std::length_error(fmt::format("a message of {} bytes can't be sent", bytes.size()));
  send(client, std::string_view(bytes));
}
/// To everyone in the room but one.
void tellOthers(const Client& client, std::string_view bytes, size_t channel = ordered) {
  for (Client* other : client.room->clients)
    if (other != &client) send(*other, bytes, channel);
}

bool owns(const Client& client, const ObjectInfo& object) {
  return object.owner == 0 ? client.room->clients.front() == &client : object.owner == client.player.number;
}

bool has(const PlayerInfo& player, const std::string& property) {
  const auto found = player.properties.find(property);
  return found != player.properties.end() && !found->second.empty();
}

size_t countOf(const std::map<int64_t, ObjectInfo>& objects, int32_t creator) {
  return size_t(
      std::count_if(objects.begin(), objects.end(), [&](const auto& o) { return o.second.creator == creator; }));
}

RoomInfo infoOf(const Room& room, int limit) {
  RoomInfo info{room.name, int32_t(room.clients.size()), limit, {}};
  for (const std::string& name : room.shown)
    if (const auto found = room.properties.find(name); found != room.properties.end()) info.properties.insert(*found);
  return info;
}

}  // namespace

RoomServer::Work::Work(Options options) : options_(std::move(options)) {
  ENetAddress address{};
  address.port = uint16_t(options_.port);
  if (enet_address_set_host(&address, options_.address.c_str()) == 0) host_ = openHost(&address, mostPeers);
  if (!host_) {
    close(stop_);
    throw std::runtime_error(fmt::format("rooms: port {} of {} is not free", options_.port, options_.address));
  }
  // Everyone in a full room acknowledges a message at the same time.
  enet_socket_set_option(host_->socket, ENET_SOCKOPT_RCVBUF, receiveBuffer);
  host_->maximumPacketSize = largestMessage;
  host_->maximumWaitingData = 4 * largestMessage;  // of each player, behind a packet that hasn't come
  host_->duplicatePeers = size_t(options_.limitOfAddress);
}

RoomServer::Work::~Work() {
  for (const auto& [peer, client] : clients_) enet_peer_disconnect_now(peer, 0);
  enet_host_destroy(host_);
  close(stop_);
}

void RoomServer::Work::run() {
  pollfd sources[] = {{host_->socket, POLLIN, 0}, {stop_, POLLIN, 0}};
  while (!(sources[1].revents & POLLIN)) {
    const bool anyone = std::any_of(host_->peers, host_->peers + host_->peerCount,
                                    [](const ENetPeer& peer) { return peer.state != ENET_PEER_STATE_DISCONNECTED; });
    ::poll(sources, 2, anyone ? wakeWithPeers : -1);
    const bool hasTakenAll = serve();
    // In a crowd, messages are gathered for a moment: one datagram then carries many, instead of one each to everyone.
    if (clients_.size() > fewClients && hasTakenAll) ::poll(&sources[1], 1, gatherTime);
  }
}

/// One turn. False when more datagrams may have come than the library takes in one.
bool RoomServer::Work::serve() {
  tellTime();
  dropStrangers();
  for (const auto& [peer, client] : clients_) limitResendWait(*peer);
  const enet_uint32 before = host_->totalReceivedPackets;
  enet_host_service(host_, nullptr, 0);
  for (ENetEvent event; enet_host_check_events(host_, &event) > 0;) handle(event);
  dropSlowReaders();
  sendLists();
  for (auto& [peer, client] : clients_) sendWaiting(client);
  tellTime();
  enet_host_flush(host_);
  return host_->totalReceivedPackets - before < mostAtOnce;
}

void RoomServer::Work::handle(const ENetEvent& event) {
  if (event.type == ENET_EVENT_TYPE_CONNECT) {
    const auto limit = enet_uint32(options_.patience * 1000);
    enet_peer_timeout(event.peer, ENET_PEER_TIMEOUT_LIMIT, limit, limit);
    // The library would take an uneven round trip for congestion, and drop most moves. This holds for both ends.
    enet_peer_throttle_configure(event.peer, ENET_PEER_PACKET_THROTTLE_INTERVAL, ENET_PEER_PACKET_THROTTLE_ACCELERATION,
                                 0);
    Client& client = clients_[event.peer] = {event.peer, secure::bytes(16), SteadyClock::now()};
    client.mayWait = options_.mostWaiting;
    client.underway = &underway_[size_t(event.peer - host_->peers)];
    return send(client, Hello{client.challenge});
  }
  const auto client = clients_.find(event.peer);
  if (event.type == ENET_EVENT_TYPE_DISCONNECT && client != clients_.end()) {
    leave(client->second);
    clients_.erase(client);
  } else if (event.type == ENET_EVENT_TYPE_RECEIVE) {
    const std::string packet(reinterpret_cast<char*>(event.packet->data), event.packet->dataLength);
    enet_packet_destroy(event.packet);
    if (client == clients_.end()) return;
    // A stranger has one message. It takes nothing from those who play from the same address.
    if (!client->second.loggedIn || mayStillSend(*event.peer, packet.size())) return receive(client->second, packet);
    drop(client->second, "sends too much");
  }
}

void RoomServer::Work::drop(Client& client, const char* reason) {
  log::warning("rooms: a player who {} is dropped", reason);
  ENetPeer* const peer = client.peer;
  leave(client);
  clients_.erase(peer);
  enet_peer_disconnect_now(peer, 0);
}

void RoomServer::Work::dropSlowReaders() {
  for (auto next = clients_.begin(); next != clients_.end();) {
    Client& client = (next++)->second;
    if (client.bytesWaiting > client.mayWait) drop(client, "fetches nothing");
  }
}

/// Who never logs in would take a place for as long as he likes. A crowd of such must make room before a new player
/// gives up.
void RoomServer::Work::dropStrangers() {
  const auto strangers = std::ranges::count_if(clients_, [](const auto& entry) { return !entry.second.loggedIn; });
  const bool isCrowd = strangers > options_.limitOfAddress / 2;
  const Seconds time(isCrowd ? options_.loginTime / 3 : options_.loginTime);
  std::erase_if(clients_, [=, now = SteadyClock::now()](const auto& entry) {
    const Client& client = entry.second;
    if (client.loggedIn || now - client.since < time) return false;
    enet_peer_disconnect_now(client.peer, 0);
    return true;
  });
}

bool RoomServer::Work::mayStillSend(const ENetPeer& peer, size_t bytes) {
  const auto now = SteadyClock::now();
  const Seconds time(double(bytes + ofEachMessage) / bytesPerSecond);
  std::erase_if(busyUntil_, [now](const auto& entry) { return entry.second < now; });
  auto& until = busyUntil_.try_emplace(peer.address.host, now).first->second;
  if (until - now > longestBurst) return false;
  until += std::chrono::duration_cast<SteadyClock::duration>(time);
  return true;
}

void RoomServer::Work::receive(Client& client, std::string_view packet) {
  try {
    handle(client, packet);
  } catch (const std::exception& error) {
    if (!client.loggedIn) return enet_peer_disconnect(client.peer, 0);  // strangers don't fill the log
    log::warning("rooms: {}", error.what());
    if (!client.room) send(client, Refused{"the service failed"});
  }
}

void RoomServer::Work::handle(Client& client, std::string_view packet) {
  const auto kind = packet.empty() ? uint8_t(0) : uint8_t(packet[0]);
  if (!client.loggedIn) return kind == Login::kind ? login(client, packet) : enet_peer_disconnect(client.peer, 0);
  if (kind == Enter::kind) return enter(client, unpack<Enter>(packet));
  if (kind == Leave::kind) {
    leave(client);
    return send(client, InLobby());
  }
  if (client.room) change(client, packet);
}

void RoomServer::Work::login(Client& client, std::string_view packet) {
  // A login of another protocol has other fields.
  const Login login = unpack<int32_t>(packet) == protocol ? unpack<Login>(packet) : Login();
  const auto device = Identity::signer(login.signature, signedText(client.challenge));
  const auto [first, last] = options_.codes.equal_range(codeName);
  const bool isFriend =
      std::any_of(first, last, [&](const auto& code) { return login.proof == proof(client.challenge, code.second); });
  if (!device || !isFriend) return enet_peer_disconnect(client.peer, 0);
  client.device = *device;
  client.version = login.version;
  client.loggedIn = true;
  send(client, InLobby());
  listChanged_ = true;
}

const char* RoomServer::Work::refusal(const Client& client, const Enter& wish, const Room* room) const {
  if (pack(wish).size() > largestEntry) return "the properties are too large";
  // The chat puts the name before each line.
  if (!has(wish.player, "userId") || !has(wish.player, "userName")) return "the player has no name";
  // Only a changed game shows another device's player.
  if (options_.mayEnter && !options_.mayEnter(client.device, wish.player.properties)) return refusal::moved.data();
  if (!room) return wish.entry == Entry::Join ? "no such room" : nullptr;
  if (wish.entry == Entry::Create) return "the room exists";
  return int(room->clients.size()) >= options_.limit ? "the room is full" : nullptr;
}

/// A game that was killed stays in its room until its silence is noticed. Started again, it would meet itself.
void RoomServer::Work::dropFormerSelf(const Client& client, const Enter& wish) {
  const auto id = wish.player.properties.find("userId");
  if (id == wish.player.properties.end()) return;
  for (auto& [peer, other] : clients_) {
    const bool isSame = other.room && other.device == client.device && std::ranges::count(other.player.properties, *id);
    if (!isSame) continue;
    leave(other);
    enet_peer_disconnect(peer, 0);
  }
}

void RoomServer::Work::enter(Client& client, const Enter& wish) {
  if (client.room) return;
  // Whoever goes in and out without reading would have a whole room wait for him each time.
  if (client.bytesWaiting > options_.mostWaiting) return drop(client, "fetches nothing");
  dropFormerSelf(client, wish);
  const auto key = std::pair(client.version, wish.name);
  const auto found = rooms_.find(key);
  if (const char* reason = refusal(client, wish, found == rooms_.end() ? nullptr : &found->second))
    return send(client, Refused{reason});

  const bool created = found == rooms_.end();
  Room& room = rooms_[key];
  if (created) {
    room.name = wish.name;
    room.properties = wish.options.properties;
    room.shown = wish.options.shown;
  }
  client.player = wish.player;
  client.player.number = ++room.lastNumber;
  Entered entered{client.player.number, created, room.properties, {}};
  for (const Client* one : room.clients) entered.players.push_back(one->player);
  entered.players.push_back(client.player);
  send(client, entered);
  for (const auto& [id, object] : room.objects) send(client, Create{object});
  client.mayWait = client.bytesWaiting + options_.mostWaiting;

  client.room = &room;
  room.clients.push_back(&client);
  tellOthers(client, pack(PlayerCame{client.player}));
  listChanged_ = true;
}

void RoomServer::Work::leave(Client& client) {
  Room* const room = client.room;
  if (!room) return;
  const int32_t number = client.player.number;
  tellOthers(client, pack(PlayerLeft{number}));
  std::erase(room->clients, &client);
  for (auto i = room->objects.begin(); i != room->objects.end();)
    i = passOn(i->second, number) ? std::next(i) : room->objects.erase(i);
  client.room = nullptr;
  if (room->clients.empty()) rooms_.erase({client.version, room->name});
  listChanged_ = true;
}

/// What a player does to the room's objects.
void RoomServer::Work::change(Client& client, std::string_view packet) {
  if (packet.size() > largestObject) return;
  auto& objects = client.room->objects;
  const int32_t number = client.player.number;
  const auto known = [&](int64_t id) -> ObjectInfo* {
    const auto found = objects.find(id);
    if (found != objects.end()) return &found->second;
    // What stands in the scene is known here from its first message on.
    const bool inScene = id > 0 && id < firstCreated && countOf(objects, 0) < mostObjects * 10;
    return inScene ? &(objects[id] = {id, 0, 0, {}, {}, {}}) : nullptr;
  };
  const auto owned = [&](int64_t id) -> ObjectInfo* {
    ObjectInfo* const object = known(id);
    return object && owns(client, *object) ? object : nullptr;
  };
  switch (uint8_t(packet[0])) {
    case Create::kind: {
      auto object = unpack<Create>(packet).object;
      if (object.id / firstCreated != number || objects.contains(object.id) || countOf(objects, number) >= mostObjects)
        return;
      object.creator = object.owner = number;
      objects[object.id] = object;
      return tellOthers(client, pack(Create{object}));
    }
    case Destroy::kind: {
      const auto id = unpack<Destroy>(packet).id;
      if (id < firstCreated || !owned(id)) return;
      objects.erase(id);
      return tellOthers(client, packet);
    }
    case State::kind: {
      const auto message = unpack<State>(packet);
      ObjectInfo* const object = owned(message.id);
      if (!object) return;
      ObjectInfo changed = *object;
      renew(changed.state, message.state);
      if (pack(Create{changed}).size() > largestObject) return;
      *object = std::move(changed);
      return tellOthers(client, packet);
    }
    case Move::kind: {
      const auto message = unpack<Move>(packet);
      ObjectInfo* const object = owned(message.id);
      if (!object) return;
      object->position = message.position;
      return tellOthers(client, packet, latest);
    }
    case TakeOver::kind: {
      const auto id = unpack<TakeOver>(packet).id;
      ObjectInfo* const object = id < firstCreated ? known(id) : nullptr;
      if (!object) return;
      object->owner = number;
      const std::string message = pack(TakeOver{id, number});
      send(client, message);
      return tellOthers(client, message);
    }
    case Call::kind: {
      auto call = unpack<Call>(packet);
      call.sender = number;
      const std::string message = pack(call);
      send(client, message);
      return tellOthers(client, message);
    }
  }
}

/// Where not all rooms fit into one message, the fullest stay.
std::string RoomServer::Work::roomList(const std::string& version) const {
  RoomList message;
  for (const auto& [key, room] : rooms_)
    if (key.first == version) message.rooms.push_back(infoOf(room, options_.limit));
  std::string list = pack(message);
  while (list.size() > largestMessage) {
    std::ranges::stable_sort(message.rooms, std::greater(), &RoomInfo::players);
    message.rooms.resize(message.rooms.size() * 3 / 4);
    list = pack(message);
  }
  return list;
}

/// Whoever hasn't fetched the last one gets the newest later.
void RoomServer::Work::sendLists() {
  std::map<std::string, std::string> lists;  // by version
  for (auto& [peer, client] : clients_) {
    client.listIsOld |= listChanged_;
    if (!client.loggedIn || client.room || !client.listIsOld || !client.waiting.empty()) continue;
    std::string& list = lists[client.version];
    if (list.empty()) list = roomList(client.version);
    send(client, list);
    client.listIsOld = false;
  }
  listChanged_ = false;
}

RoomServer::RoomServer(Options options)
    : work_(std::make_unique<Work>(std::move(options))), thread_([this] { work_->run(); }) {}

RoomServer::~RoomServer() {
  work_->stop();
  thread_.join();
}

}  // namespace service
