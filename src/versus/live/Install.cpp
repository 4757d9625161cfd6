/*
 * Connects lower layers to the field's real-time room through hooks and callbacks, and sets which
 * physics layers avatars can touch.
 */
#include "versus/live/Install.h"

#include "community/friends/TimelineFriendSinseiPopupScript.h"
#include "core/CoreHooks.h"
#include "engine/physics/Physics.h"
#include "field/FieldHooks.h"
#include "online/DateFunc.h"
#include "versus/live/FieldOnlineScript.h"
#include "versus/live/FieldPhotonManager.h"

namespace {

std::vector<std::string> nearbyPlayers() {
  std::vector<std::string> ids;
  // A copy without an id hasn't received its owner's state yet.
  for (const auto& avatar : World::all<FieldPhotonPlayerScript>())
    if (!avatar->isMine && !avatar->playerId.empty()) ids.push_back(avatar->playerId);
  return ids;
}

}  // namespace

void installLive() {
  coreHooks.leaveFieldRoom = FieldPhotonFunc::fieldExit;
  fieldHooks.refreshMyInfo = [] {
    const auto manager = FieldPhotonManager::find();
    // The hook may be called with no room open or before the own avatar exists; then it does
    // nothing.
    if (manager && manager->fpps) manager->RefreshMyInfo();
  };
  TimelineFriendSinseiPopupScript::nearbyPlayers = nearbyPlayers;
  DateFunc::onMinute.listen(Owner::process(), [] { FieldOnlineScript::banCheck = true; });

  constexpr int layerCount = 32;
  // Every pair is set, the avatars' own layer included, so they pass through each other too.
  for (int layer = 0; layer < layerCount; layer++)
    Physics::setCollide(FieldPhotonPlayerScript::layer, layer, layer == FieldPhotonPlayerScript::sensorLayer);
}
