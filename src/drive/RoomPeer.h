#pragma once

#include <map>
#include <string>

#include "engine/Engine.h"
#include "engine/net/RoomMessages.h"

struct _ENetHost;
struct _ENetPeer;

/// Another player in a field's room, without a game behind him: for crowds, and for what an honest game never sends.
class RoomPeer {
public:
  /// Enters the room of the service in the settings, with an avatar that has sent no state yet.
  RoomPeer(const std::string& room, const std::string& userId, Vec2 place);
  ~RoomPeer();
  RoomPeer(const RoomPeer&) = delete;
  /// The service takes only so many from one address, so a crowd has several.
  static _ENetHost* openHost(size_t connections = 1);

  struct Looks {
    std::string playerId, name = "名無し", title{}, chip = "CharaChip/ギコチップ", message{};
    int64_t level = 5;
    std::string creatures = "Chara00001";
  };
  void show(const Looks& looks);
  void moveTo(Vec2 place);
  void chat(const std::string& line);
  /// Any object of the room. `create` returns the new one's id.
  int64_t create(const std::string& path);
  void takeOver(int64_t id);
  void move(int64_t id, Vec2 place);
  void sendState(int64_t id, const ValueList& state);
  /// Takes what has come. Returns how many avatar states and moves were among it.
  int receive();

  /// The latest that `receive` has taken, by object.
  std::map<int64_t, ValueList> states;

private:
  void send(const std::string& packet, size_t channel = rooms::ordered);
  std::string await(uint8_t kind);

  _ENetHost* host_;
  _ENetPeer* server_ = nullptr;
  int64_t avatar_ = 0, created_ = 0;
};
