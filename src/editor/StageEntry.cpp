/*
 * Leads into the stage scene from outside it. Each entry wraps its work on the stage script in a
 * callback; enter() sets the story mode, clears the last run and leaves the callback with the
 * starter script before the scene changes. Once the scene is up, the starter takes the callback,
 * which creates the stage box and hands its script over. A start without a callback goes back to
 * "StageMakeList" with an error popup.
 */
#include "editor/StageEntry.h"

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Story.h"
#include "editor/FieldCustomMainScript.h"
#include "menu/AudioScript.h"
#include "menu/TojiruPopupScript.h"
#include "save/SaveManager.h"
#include "versus/live/FieldPhotonManager.h"

namespace {

using Stage = FieldCustomMainScript;

const DefineScene scene("FieldCustom", [] { GameObject::make("Starter")->add<FieldCustomStarterScript>(); });

void enter(CustomMapMode mode, const std::string& roomId, std::function<void(Stage&)> openIt) {
  using StoryMode = CommonStatus::StoryMode;
  CommonStatus::setStoryMode(mode == CustomMapMode::Play ? StoryMode::FieldCustom : StoryMode::FieldCustomEditor);
  // The last stage may have been left without an end, through a player's profile.
  Stage::forgetRun();
  // Empty for createNew() and copy(): a copy gets its own id later, when its record has arrived.
  FieldPhotonManager::CustomMapStageId = roomId;
  FieldCustomStarterScript::load(std::move(openIt));
}

// The reply is read into the stage's detail, so a detail in the wanted mode is set up before the
// request goes out.
void request(Stage& stage, const std::string& stageId, CustomMapMode mode) {
  stage.Constract(std::make_shared<CustomMapDetail>(mode), CustomMapMode::None);
  stage.RequestLoadStageData(stageId);
}

}  // namespace

void stageEntry::createNew() {
  enter(CustomMapMode::Edit, "", [](Stage& stage) { stage.CreateNewStage(); });
}

void stageEntry::edit(const std::string& stageId) {
  enter(CustomMapMode::Edit, stageId, [stageId](Stage& stage) { request(stage, stageId, CustomMapMode::Edit); });
}

void stageEntry::copy(const std::string& stageId) {
  enter(CustomMapMode::Edit, "", [stageId](Stage& stage) {
    // Set before the request, since loadStageData() looks at it to swap the record's id for a
    // random one. The source's id serves just to fetch the record.
    stage.IsCopyCreateStage = true;
    request(stage, stageId, CustomMapMode::Edit);
  });
}

void stageEntry::play(const std::string& stageId) {
  enter(CustomMapMode::Play, stageId, [stageId](Stage& stage) { request(stage, stageId, CustomMapMode::Play); });
}

void stageEntry::open(const StageData& record, CustomMapMode mode) {
  // The record is captured by value, because the callback runs after the scene change, when the
  // caller's object may be gone.
  enter(mode, record.stage_id, [record, mode](Stage& stage) {
    stage.Constract(std::make_shared<CustomMapDetail>(mode), CustomMapMode::None);
    stage.loadStageData(record);
  });
}

void stageHome::loadStageHomeType() {
  const int stored = SaveManager::secureLoadInt("StageHomeType", int(StageHomeType::NewFavList), SG_SETTING);
  // A stored number other than Menu's falls back to NewFavList, so an odd setting can't become an
  // invalid enum value.
  _StageHomeType = stored == int(StageHomeType::Menu) ? StageHomeType::Menu : StageHomeType::NewFavList;
}

void FieldCustomStarterScript::load(std::function<void(FieldCustomMainScript&)> openIt) {
  LoadedSceneAct = [openIt = std::move(openIt)] {
    openIt(*CommonFunc::createPrefab("CustomMap/FieldCustomBox")->get<Stage>());
  };
  SceneChanger::goScene("FieldCustom");
}

void FieldCustomStarterScript::started() {
  AudioScript::stopAnySE();
  // Taken first, since the action may leave the next one.
  if (const auto action = std::exchange(LoadedSceneAct, nullptr)) return action();
  log::warning("エラー");
  SceneChanger::goScene("StageMakeList", [] { TojiruPopupScript::create("マップ読み込みに失敗しました(´・ω・｀)"); });
}
