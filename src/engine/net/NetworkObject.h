#pragma once

#include "engine/Component.h"
#include "engine/net/Packet.h"

namespace engine {

class RoomClient;
namespace rooms {
struct PlayerInfo;
}

/// What a script shares with its copies on the other devices. A script implements it beside Component, on an object
/// that has a NetworkObject.
class RoomScript {
public:
  virtual ~RoomScript() = default;
  /// On the owner's device, 20 times a second. Writing nothing sends nothing.
  virtual void writeState(ValueList&) {}
  /// On the others: the values in the order in which they were written. It may raise an error; what was read stays.
  virtual void readState(ValueList&) {}
  /// Someone called it with NetworkObject::callAll.
  virtual void called(const std::string& /*name*/, ValueList&, const rooms::PlayerInfo& /*sender*/) {}
};

/// Makes an object one of the room. On a template it lets players create such objects, which go with them. An object
/// that stands in a scene gets a `sceneId`, the same on every device; the room's host owns it until someone takes it
/// over. Players can't create a template that has a `sceneId`.
class NetworkObject : public Component {
public:
  int sceneId = 0;
  /// Copies follow the owner's position.
  bool sharesPosition = false;

  static void describe(Description& d);

  /// Does this device own it? Outside a room, yes.
  bool isMine() const;
  /// The player whose state it takes; null outside a room. Valid until the next frame.
  const rooms::PlayerInfo* owner() const;
  /// Only an object of the scene can change its owner.
  void takeOver();
  /// The place that its owner sent last, toward which a copy glides.
  Vec3 destination() const;
  /// Runs `called` on every device in the room, this one too, in the same order everywhere.
  void callAll(const std::string& name, const ValueList& arguments);
  template <class... T>
  void callAll(const std::string& name, const T&... arguments) {
    ValueList list;
    list.write(arguments...);
    callAll(name, list);
  }

  void started() override;
  void frame() override;
  void destroyed() override;

private:
  friend class RoomClient;
  std::vector<RoomScript*> scripts() const;
  void follow(Vec3 target);

  RoomClient* client_ = nullptr;
  int64_t id_ = 0;
  Vec3 target_;
  int framesToTarget_ = 0;
};

}  // namespace engine
