#pragma once

#include <set>
#include <string>

#include "versus/live/FieldPhotonPlayerScript.h"

class FieldControl;

/// Keeps the player in the real-time room of his field, and his avatar where he is. It goes with the scene; the
/// connection stays.
class FieldPhotonManager : public Component {
public:
  /// The avatars seen in this field, by their instance keys.
  static inline std::set<std::string> playerIdAndRandHash;
  /// The own avatar sends its whole state at the next send tick.
  static inline bool sendablePlayerInfo = false;
  /// The user stage that is being played; each has a room of its own.
  static inline std::string CustomMapStageId;

  /// Empty where the field is offline.
  static Ref<FieldPhotonManager> find();
  /// The public id of the player whose state the object receives; empty outside a room. The service lets nobody in
  /// under another's id.
  static std::string ownerId(const NetworkObject& object);
  /// Someone else is in the room.
  static bool hasCompany();

  Ref<FieldControl> fieldControl;
  std::string playerName, userId, roomName = "TestRoom";
  /// The own avatar, while the player is in the room.
  Ref<FieldPhotonPlayerScript> fpps;
  Ref<GameObject> myShadow;

  /// 0 creates the room, 1 joins it, 2 does whichever is possible.
  void pushJoinOrRoomCreateButton(int type);
  void RefreshMyInfo();
  void pushChangeCharaButton();

  void created() override;
  void started() override;
  void late() override;
  void destroyed() override;

private:
  void joined();
  void showOneFigure();
  void limitNamePlates() const;

  bool hidesPlayer_ = false;
};

namespace FieldPhotonFunc {

/// Leaves the field's room, if the player is in one.
void fieldExit();

}  // namespace FieldPhotonFunc
