#pragma once

#include <chrono>
#include <map>
#include <memory>
#include <string>

#include "engine/Scenes.h"
#include "engine/Signal.h"
#include "engine/net/NetworkObject.h"
#include "engine/net/RoomMessages.h"

struct _ENetHost;
struct _ENetPeer;

namespace engine {

/// The client of the real-time rooms. Messages arrive between frames. The connection outlives scenes; a room is left
/// before its scene is.
class RoomClient {
public:
  enum class State { Offline, Connecting, Lobby, Entering, InRoom, Leaving };

  /// The game's instance. Tests make their own.
  static RoomClient& game();
  RoomClient();
  ~RoomClient();
  RoomClient(const RoomClient&) = delete;

  State state() const { return state_; }
  /// To "host:port", or to the rooms of the service in the settings. Only clients of the same version meet.
  void connect(const std::string& version, const std::string& address = {});
  void disconnect();

  std::string nickname;
  rooms::Properties properties;  // the player's own; read when a room is entered

  void enter(const std::string& room, rooms::Entry entry = rooms::Entry::Either,
             const rooms::RoomOptions& options = {});
  void leave();

  /// The list that the lobby sent last.
  const std::vector<rooms::RoomInfo>& knownRooms() const { return rooms_; }

  int number() const { return number_; }
  /// Everyone in the room, in the order in which they came.
  const std::vector<rooms::PlayerInfo>& players() const { return players_; }
  bool isHost() const { return !players_.empty() && players_.front().number == number_; }

  /// An object of everyone in the room, from a template that has a NetworkObject; this device owns it. Nothing outside
  /// a room.
  Ref<GameObject> create(const std::string& path, Vec3 position);
  /// For everyone. Only the owner can.
  void destroy(const Ref<GameObject>& object);

  /// An object that stands in the scene, by its `sceneId`. The game's client gets them by itself.
  void add(NetworkObject& object);

  /// In the lobby, also after a room was left. The list of rooms follows, and again whenever it changes.
  Signal<> onLobby;
  Signal<const std::vector<rooms::RoomInfo>&> onRooms;
  Signal<> onCreated, onEntered;  // a new room fires both
  Signal<const std::string&> onRefused;
  Signal<const rooms::PlayerInfo&> onPlayerCame, onPlayerLeft;
  Signal<> onConnectFailed, onDisconnected;

  /// Seconds of silence after which the connection counts as lost.
  double patience = 10;

private:
  friend class NetworkObject;
  struct Lookup;
  /// A networked object's state. Messages for a scene object may arrive before it exists.
  struct Shared {
    rooms::ObjectInfo info;
    Ref<NetworkObject> object;
    std::vector<ValueList> waiting;  // came before the object was started
    int still = 0;                   // how often its place was sent since it last moved
  };

  static void pollAll();
  static const bool polled_;
  void poll();
  void finishLookup();
  void receive(bool wait);
  void handle(std::string_view packet);
  void send(const std::string& packet, size_t channel = rooms::ordered);
  void ask(State next);
  void lost();

  void entered(const rooms::Entered& room);
  void playerLeft(int32_t number);
  void forgetRoom();
  void update(const rooms::ObjectInfo& info);
  void deliver(Shared& shared);
  void share(Shared& shared);
  static void end(Shared& shared);

  void remove(NetworkObject& object);
  std::shared_ptr<Shared> find(int64_t id) const;
  std::shared_ptr<Shared> known(int64_t id);
  bool isMine(const rooms::ObjectInfo& info) const;

  State state_ = State::Offline;
  std::chrono::steady_clock::time_point worthWaiting_;  // for the answer that is due
  _ENetHost* host_ = nullptr;
  _ENetPeer* server_ = nullptr;
  std::shared_ptr<Lookup> lookup_;
  std::string version_;
  int32_t number_ = 0;
  int64_t created_ = 0;
  std::vector<rooms::RoomInfo> rooms_;
  std::vector<rooms::PlayerInfo> players_;
  std::map<int64_t, std::shared_ptr<Shared>> objects_;
  double nextShare_ = 0;
};

}  // namespace engine
