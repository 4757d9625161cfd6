#include "core/Install.h"

#include "core/CommonStatus.h"
#include "core/CoreHooks.h"
#include "core/SceneChanger.h"
#include "core/art/Art.h"
#include "core/look/Setup.h"
#include "save/SaveHooks.h"

void installCore() {
  registerArt();
  look::setup();
  saveHooks.playerId = CommonStatus::getId;
  saveHooks.isOnlineBattle = [] { return CommonStatus::onlineFlg; };
  saveHooks.storyMode = [] { return int(CommonStatus::getStoryMode()); };
  coreHooks.reloadScene = SceneChanger::reloadSence;
}
