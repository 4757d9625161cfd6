#pragma once

#include "engine/device/Secure.h"
#include "engine/device/Settings.h"
#include "engine/net/Packet.h"

/// What room clients and the room server tell each other.
namespace engine::rooms {

inline constexpr int32_t protocol = 4;
inline constexpr size_t channels = 2, ordered = 0, latest = 1;  // `latest` may lose messages: newer ones follow
inline constexpr size_t largestMessage = 256 << 10;

using Properties = std::map<std::string, std::string>;

struct Position {
  float x = 0, y = 0, z = 0;
  FIELDS(x, y, z)
};

struct PlayerInfo {
  int32_t number = 0;  // counts up in a room; the lowest is the host
  std::string nickname;
  Properties properties;
  FIELDS(number, nickname, properties)
};

/// Objects that stand in the scene have ids below this; they have no creator, and the host owns them until someone
/// takes them over.
inline constexpr int64_t firstCreated = int64_t(1) << 32;

struct ObjectInfo {
  int64_t id = 0;
  int32_t creator = 0, owner = 0;
  std::string path;  // of its template
  Position position;
  std::vector<ValueList> state;  // one list for each script that shares one; what was sent last
  FIELDS(id, creator, owner, path, position, state)
};

struct RoomInfo {
  std::string name;
  int32_t players = 0, limit = 0;
  Properties properties;
  FIELDS(name, players, limit, properties)
};

/// Whoever comes first gives a room these. Everyone meets there, so he can neither close it nor set how many it takes.
struct RoomOptions {
  Properties properties;
  std::vector<std::string> shown;  // names of the properties that the list of rooms has
  FIELDS(properties, shown)
};

enum class Entry : uint8_t { Create, Join, Either };

// The messages; each begins with its `kind`.

/// From the server: what the client has to sign.
struct Hello {
  static constexpr uint8_t kind = 1;
  std::string challenge;
  FIELDS(challenge)
};
struct Login {
  static constexpr uint8_t kind = 2;
  int32_t protocolVersion = protocol;
  std::string signature, version;  // only clients of the same version meet
  std::string proof;
  FIELDS(protocolVersion, signature, version, proof)
};
/// The client is in no room: after the login, and as the answer to Leave.
struct InLobby {
  static constexpr uint8_t kind = 3;
  FIELDS()
};
/// To everyone in the lobby, whenever it changes.
struct RoomList {
  static constexpr uint8_t kind = 16;
  std::vector<RoomInfo> rooms;
  FIELDS(rooms)
};
struct Enter {
  static constexpr uint8_t kind = 4;
  std::string name;
  Entry entry = Entry::Either;
  RoomOptions options;
  PlayerInfo player;
  FIELDS(name, entry, options, player)
};
struct Refused {
  static constexpr uint8_t kind = 5;
  std::string reason;
  FIELDS(reason)
};
/// The room's objects follow, each in a Create.
struct Entered {
  static constexpr uint8_t kind = 6;
  int32_t me = 0;
  bool created = false;
  Properties properties;
  std::vector<PlayerInfo> players;
  FIELDS(me, created, properties, players)
};
struct PlayerCame {
  static constexpr uint8_t kind = 7;
  PlayerInfo player;
  FIELDS(player)
};
/// What the player had created is gone; see `passOn` for the rest.
struct PlayerLeft {
  static constexpr uint8_t kind = 8;
  int32_t number = 0;
  FIELDS(number)
};
struct Leave {
  static constexpr uint8_t kind = 9;
  FIELDS()
};
struct Create {
  static constexpr uint8_t kind = 10;
  ObjectInfo object;
  FIELDS(object)
};
struct Destroy {
  static constexpr uint8_t kind = 11;
  int64_t id = 0;
  FIELDS(id)
};
struct State {
  static constexpr uint8_t kind = 12;
  int64_t id = 0;
  std::vector<ValueList> state;
  FIELDS(id, state)
};
struct Move {
  static constexpr uint8_t kind = 13;
  int64_t id = 0;
  Position position;
  FIELDS(id, position)
};
struct Call {
  static constexpr uint8_t kind = 14;
  int64_t id = 0;
  std::string name;
  ValueList arguments;
  int32_t sender = 0;  // filled in by the server
  FIELDS(id, name, arguments, sender)
};
/// Only for objects of the scene. What a player has created stays his.
struct TakeOver {
  static constexpr uint8_t kind = 15;
  int64_t id = 0;
  int32_t owner = 0;
  FIELDS(id, owner)
};

template <class Message>
std::string pack(const Message& message) {
  PacketWriter writer;
  writer.bytes.reserve(64);  // enough for a move
  writer.write(Message::kind);
  writer.write(message);
  return std::move(writer.bytes);
}

template <class Message>
Message unpack(std::string_view packet) {
  PacketReader reader(packet.substr(1));
  Message message;
  reader.read(message);
  return message;
}

/// A script that shared nothing new keeps what it shared last.
inline void renew(std::vector<ValueList>& state, const std::vector<ValueList>& newer) {
  state.resize(newer.size());
  for (size_t i = 0; i < newer.size(); i++)
    if (newer[i].hasMore()) state[i] = newer[i];
}

/// The text that a client signs for a challenge. It can't be mistaken for a signed request.
inline std::string signedText(const std::string& challenge) { return "rooms\n" + challenge; }

/// The access code that the rooms ask for. Settings from before there was a secret list it too.
inline constexpr const char* codeName = "backend";

/// Shows that a client knows the code. Signing it would not: with a degenerate key, one signature fits every text.
inline std::string proof(const std::string& challenge, const std::string& code = Settings::accessCode(codeName)) {
  return secure::derivedText(code, challenge, 32);
}

/// Both sides apply this to every object when a player leaves. False: the object goes.
inline bool passOn(ObjectInfo& object, int32_t leaving) {
  if (object.creator == leaving) return false;
  if (object.owner == leaving) object.owner = 0;  // the host
  return true;
}

}  // namespace engine::rooms
