/*
 * Registers the art, sets up the look, and then connects the hooks of the saves and the core to
 * `CommonStatus` and `SceneChanger`, so those layers needn't include them.
 */
#include "core/Install.h"

#include "core/CoreHooks.h"
#include "core/SceneChanger.h"
#include "core/art/Art.h"
#include "core/look/Setup.h"
#include "core/status/Battle.h"
#include "core/status/Player.h"
#include "core/status/Story.h"
#include "save/SaveHooks.h"

void installCore() {
  registerArt();
  look::setup();
  saveHooks.playerId = CommonStatus::getId;
  saveHooks.isOnlineBattle = [] { return CommonStatus::onlineFlg; };
  saveHooks.storyMode = [] { return int(CommonStatus::getStoryMode()); };
  coreHooks.reloadScene = SceneChanger::reloadSence;
}
