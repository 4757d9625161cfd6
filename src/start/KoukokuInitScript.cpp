/*
 * Holds the start-up in the scene "KoukokuInit" until DateFunc reports that the time is loaded,
 * then lets a few more frames pass and moves on to "InitCheck".
 */
#include "start/KoukokuInitScript.h"

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Koukoku.h"
#include "online/DateFunc.h"
#include "start/StartScreen.h"

static const DefineScene scene("KoukokuInit", [] {
  StartScreen::build("時計を合わせています…", 0.5f)->object().add<KoukokuInitScript>();
  // Not earlier: the admin records choose the date server.
  if (!World::find("DateFuncScript")) GameObject::make("DateFuncScript")->add<DateFunc>();
  Templates::create("CommonScripts");
});

void KoukokuInitScript::started() {
  if (CommonStatus::useAdfuriBanner || CommonStatus::useAdfuriInter || CommonStatus::useAdfuriRewards)
    CommonFunc::createPrefab("KoukokuInit/AdfurikunUtility");
}

void KoukokuInitScript::frame() {
  if (!DateFunc::nowTimeLoadComplete) return;
  // Frames count only once the time is there: with the default of 10, ten frames raise the counter
  // and the eleventh changes the scene.
  if (sceneChangeTimeCnt >= sceneChangeTime)
    SceneChanger::goScene("InitCheck");
  else
    sceneChangeTimeCnt++;
}
