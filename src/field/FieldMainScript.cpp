/*
 * Sets a field up, takes it down again and removes objects that the current story should not show.
 * On creation the main script sets the frame rate and time scale and copies the authored weather
 * for battles; music and the weather picture follow in `started`. After that, `late` matches the
 * picture to the camera area around the player, and `sceneryAt` uses the same areas to choose a
 * battle's view. The two hiding scripts decide once, on creation, whether their object stays.
 */
#include "field/FieldMainScript.h"

#include "battle/BattleStage.h"
#include "core/CommonFunc.h"
#include "core/WeatherEffect.h"
#include "core/status/Field.h"
#include "core/status/Settings.h"
#include "core/status/Story.h"
#include "field/FieldCameraArea.h"
#include "field/FieldHooks.h"
#include "menu/AudioScript.h"
#include "menu/BgmIndex.h"
#include "menu/InstScript.h"

static const Register<FieldMainScript> registeredMain;
static const Register<FieldStoryModeScript> registeredStoryMode;
static const Register<FieldCrisTowerHideScript> registeredTowerHide;

using StoryMode = CommonStatus::StoryMode;

Ref<FieldMainScript> FieldMainScript::find() {
  const auto main = World::find("MainScript");
  return main ? main->get<FieldMainScript>() : nullptr;
}

void FieldMainScript::created() {
  // The stage player and the editor stop and start the field themselves.
  const StoryMode mode = CommonStatus::getStoryMode();
  if (mode != StoryMode::FieldCustom && mode != StoryMode::FieldCustomEditor) CommonStatus::fieldStop = false;
  CommonFunc::setFPS(useFPS30 ? CommonStatus::FPS_30 : CommonStatus::getFPS());
  Time::setScale(1);
  CommonStatus::applyTouchAnimeMode();
  CommonFunc::createPrefab(World::find("Boad"), "FieldCommon/BoukenSubMenu");
  ObsWeather = weather;
  fieldHooks.resetSwitches();
  InstScript::UpdateGakkiVolume();
}

void FieldMainScript::started() {
  if (const auto board = World::find("WeatherBoad")) {
    board->setActive(CommonStatus::weatherMode);
    if (const char* effect = weatherEffect(weather)) weatherPicture_ = Templates::create(effect, board);
  }
  StartBGM(bgmIndex);
}

void FieldMainScript::late() {
  const auto player = weatherPicture_ ? World::find("Player") : nullptr;
  if (!player) return;
  // Where no area covers the player, the picture keeps its last state.
  if (const auto area = FieldCameraArea::at(player->worldPosition().xy())) weatherPicture_->setActive(!area->indoors);
}

void FieldMainScript::destroyed() {
  // The scenery is static and would outlive this field, so a battle elsewhere could still find it.
  BattleStageScript::scenery.clear();
  InstScript::leaveScene();
}

void FieldMainScript::StartBGM(int index) { startBGMOfIndex(index); }

// Stores the index first, so that a later `updateBGM` starts this piece and not the authored one.
void FieldMainScript::changeBGM(int index) {
  bgmIndex = index;
  updateBGM();
}

std::string FieldMainScript::sceneryAt(Vec2 place) const {
  const auto area = FieldCameraArea::at(place);
  return area && !area->scenery.empty() ? area->scenery : scenery;
}

void FieldMainScript::describe(Description& d) {
  d.field("bgmIndex", &FieldMainScript::bgmIndex);
  d.field("useFPS30", &FieldMainScript::useFPS30);
  d.field("weather", &FieldMainScript::weather);
  d.field("scenery", &FieldMainScript::scenery);
}

void FieldStoryModeScript::created() {
  const StoryMode mode = CommonStatus::getStoryMode();
  // The list counts only in `AnotherStory`: with `isAnotherStoryHide` set, an object that lists
  // the current class name stays and one with an empty list goes. In `Bouken` the list cannot save
  // it.
  const bool isKept = std::ranges::count(showAnotherStoryClassNames, CommonStatus::getStoryClassName()) > 0;
  if ((mode == StoryMode::AnotherStory && isAnotherStoryHide && !isKept) ||
      (mode == StoryMode::Bouken && isBoukenStoryHide))
    object().destroy();
}

void FieldStoryModeScript::describe(Description& d) {
  d.field("isBoukenStoryHide", &FieldStoryModeScript::isBoukenStoryHide);
  d.field("isAnotherStoryHide", &FieldStoryModeScript::isAnotherStoryHide);
  d.field("showAnotherStoryClassNames", &FieldStoryModeScript::showAnotherStoryClassNames);
}

void FieldCrisTowerHideScript::created() {
  if (!CommonStatus::ZenkraiCheck()) object().destroy();
}
