/*
 * Assembles the stage scene, spawns the objects listed in a CustomMapDetail and starts either the
 * editor or a run. The box template wires the scene's parts together, then Constract takes the
 * detail, spawns its cells and calls Init, which stops the physics, sets the background and
 * branches on the mode. A reload passes the same detail to a fresh scene, so records survive while
 * their scene objects are made again. Deaths and the checkpoint are statics, and they last until
 * forgetRun clears them.
 */
#include "editor/FieldCustomMainScript.h"

#include "action/ActionFieldPlayerScript.h"
#include "action/blocks/Switches.h"
#include "action/gimmicks/ContactScripts.h"
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/look/Look.h"
#include "core/status/Field.h"
#include "editor/StageBackground.h"
#include "editor/StageEntry.h"
#include "editor/objects/CellItem.h"
#include "editor/objects/CellMarkers.h"
#include "editor/play/StagePlay.h"
#include "events/FieldDeath.h"
#include "field/FieldBase.h"
#include "field/FieldCameraScript.h"
#include "field/FieldMainScript.h"
#include "field/objects/FieldHeartsScript.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"

namespace {

Ref<FieldCustomMainScript> current;

Ref<GameObject> addLoadingOverlay(GameObject& board) {
  const auto overlay = look::anchored(board, "NowLoading", 0, 0, 0, 0);
  overlay->add<Image>()->color = palette::ink;
  overlay->add<TouchTarget>();
  look::text(overlay, "Text", {0, -300, 700, 90}, "Now Loading...", look::Type::Title, Align::Center);
  return overlay;
}

const DefineTemplate box("CustomMap/FieldCustomBox", [](GameObject& root) {
  const auto stage = root.add<FieldCustomMainScript>();
  const auto player = Templates::create("ActionFieldPlayer/Player", fieldBase::build(root));
  stage->player = player->get<ActionFieldPlayerScript>();
  stage->fieldHeartsScript = player->getBelow<FieldHeartsScript>();
  stage->fieldMainScript = root.getBelow<FieldMainScript>();
  stage->PlayingCamera = root.child("MapCamera");
  stage->cellBox = GameObject::make("CellBox", root);
  stage->bgBox = GameObject::make("BGBox", root);
  stage->bgSpriteBox = GameObject::make("BGSpriteBox", root);
  stage->board = root.child("Canvas/Boad");
  // For what must stay below every popup.
  const auto playingBoard = look::anchored(stage->board, "PlayingBoad", 0, 0, 0, 0);
  stage->actionKeyButtons = Templates::create("ActionFieldPlayer/FieldButtons", playingBoard);
  stage->nowLoading = addLoadingOverlay(*stage->board);
});

void freezeForEditor(GameObject& cell) {
  StagePlay::pinBodies(cell);
  // An icon meant only for item blocks is left out here, since this cell stands on its own.
  const auto info = cell.get<FieldCustomCellInfoScript>();
  if (info && info->iconSprite && !info->itemBlockOnly) addCellInfo(cell, info->iconSprite);
}

}  // namespace

Ref<FieldCustomMainScript> FieldCustomMainScript::find() { return current; }

void FieldCustomMainScript::created() {
  current = this;
  CommonStatus::actionModeFlg = true;
  FieldMenuPopupScript::TempItemClear();
}

// Constract sets fieldStop, so it is cleared here as well; otherwise the static flag would outlive
// the stage scene.
void FieldCustomMainScript::destroyed() { CommonStatus::actionModeFlg = CommonStatus::fieldStop = false; }

// Opening

void FieldCustomMainScript::Constract(std::shared_ptr<CustomMapDetail> customMapDetail, CustomMapMode changeMapMode) {
  _CustomMapDetail = std::move(customMapDetail);
  if (changeMapMode != CustomMapMode::None) detail()._CustomMapMode = changeMapMode;
  // Nobody plays until a run begins.
  CommonStatus::fieldStop = true;
  player->object().setActive(false);
  actionKeyButtons->setActive(false);

  // Without a record the lambda ends after InitCellItemList. That counts as built, but nothing is
  // spawned and the loading overlay stays, because Init is what removes it.
  const bool isBuilt = guarded(*this, "Constract", [this] {
    InitCellItemList(!detail().StageData);
    if (!detail().StageData) return;
    createCellFromCutomCellList();
    Init();
  });
  if (!isBuilt) showFailure("データの作成に失敗しました(´・ω・｀)");
}

// EndPlay(false) asks nothing: a failed test play goes back to the editor, any other mode to the
// stage lists.
void FieldCustomMainScript::showFailure(const std::string& message) {
  CommonStatus::fieldStop = true;
  TojiruPopupScript::create(message, "戻る", [this] { EndPlay(false); });
}

void FieldCustomMainScript::CreateNewStage() {
  // The detail has no record yet, so this call only prepares the scene and spawns nothing. The
  // record is added just after it, because later reloads of this detail build the stage only if it
  // has one.
  Constract(std::make_shared<CustomMapDetail>(CustomMapMode::Edit), CustomMapMode::None);
  detail().StageData.emplace();
  detail().StageID = CommonFunc::GenerateRandomPasswordStr(stageIdLength);
  detail().BGType = BGType::Sky_1;
  detail().StageBgmType = 1;
  // Both ends are included: "1" from -5 to 4 puts ten objects. They all pass the row's own
  // options, and addCell clones these for each object.
  const auto putRow = [this](const std::string& dataID, int left, int right, int y) {
    const auto row = findCellItem(dataID);
    for (int x = left; x <= right; x++) createCell(row, row->Syousai, {float(x), float(y)});
  };
  // The start stands directly above the row at y -1, and the goal above the one at y 2.
  putRow("S", -2, -2, 0);
  putRow("G", 5, 5, 3);
  putRow("1", -5, 4, -1);
  putRow("1", 2, 6, 2);
  putRow("1", -2, 0, 6);
  Init();
}

void FieldCustomMainScript::Init() {
  // Only bodies that were simulated are collected, so a run is handed just those that this method
  // stopped and not the ones that were already off. In edit mode the list is dropped and they stay
  // stopped.
  std::vector<Ref<Body>> frozen = object().getAllBelow<Body>();
  std::erase_if(frozen, [](const Ref<Body>& body) { return !body->simulated; });
  for (const auto& body : frozen) body->simulated = false;
  switches::reset();
  resetCounters();
  updateBG(detail().BGType);

  if (detail().isEditing()) {
    PlayingCamera->get<FieldCameraScript>()->isCameraStop = true;
    PlayingCamera->setPosition({detail().CursolPos.x, detail().CursolPos.y, detail().CameraDistance});
    FieldMainScript::StartBGM(detail().EditBgm);
    stageHooks.initEditUI(*this);
  } else {
    object().add<StagePlay>()->begin(*this, std::move(frozen));
  }
  // Fired after the edit screen is built, so that a listener connected there receives the total of
  // the loaded stage.
  onCostChanged.fire();
  nowLoading->setActive(false);
}

void FieldCustomMainScript::updateBG(BGType bgType) {
  CommonFunc::DestroyChildren(bgBox);
  CommonFunc::DestroyChildren(bgSpriteBox);
  // The horizon is drawn for a camera a little above the start.
  const CustomCell* start = detail().findCell("S");
  // With the start at y 2 the backgrounds sit at y 5; without a start they sit at 3. The cells
  // must therefore be recorded before Init calls this.
  for (const auto& parent : {bgBox, bgSpriteBox}) parent->setPosition({0, (start ? start->Position.y : 0) + 3, 0});
  CreateOrLoadBG(bgType, bgBox, bgSpriteBox);
}

// Placed objects

std::shared_ptr<CustomCell> FieldCustomMainScript::createCell(const std::shared_ptr<CellItem>& putCellItem,
                                                              const std::shared_ptr<CellItemSyousai>& syousai,
                                                              Vec2 pos) {
  // The record comes first because applySyousai binds the clone that addCell makes, not the
  // options passed in.
  const auto cell = detail().addCell(putCellItem, syousai, pos);
  applySyousai(*cell, createCell(putCellItem->getPrefabPath(), pos));
  onCostChanged.fire();
  return cell;
}

Ref<GameObject> FieldCustomMainScript::createCell(const std::string& prefabPath, Vec2 pos) {
  const auto cell = CommonFunc::createPrefab(cellBox, prefabPath);
  if (cell) cell->setPosition(pos);
  return cell;
}

void FieldCustomMainScript::createCellFromCutomCellList() {
  for (const auto& cell : detail().CustomCellList)
    applySyousai(*cell, createCell(cell->cellItem->getPrefabPath(), cell->Position.xy()));
}

void FieldCustomMainScript::applySyousai(CustomCell& customCell, const Ref<GameObject>& cell) {
  customCell.CellObj = cell;
  // If the template gave no object, the record stays in the list with an empty `CellObj`.
  if (!cell) return;
  const bool isEdit = detail().isEditing();
  // The binder runs before the freeze because it may still move or change the object.
  if (customCell.ClonedSyousai) customCell.ClonedSyousai->bind(*cell, {isEdit, player->object()});
  if (isEdit) freezeForEditor(*cell);
}

void FieldCustomMainScript::addCost(int cost) {
  detail().totalCost += cost;
  onCostChanged.fire();
}

// Reloading and leaving

void FieldCustomMainScript::reloadScene(CustomMapMode customMapMode) {
  // The lambda holds its own shared pointer, which keeps the detail alive while this scene is
  // replaced.
  FieldCustomStarterScript::load([detail = _CustomMapDetail, customMapMode](FieldCustomMainScript& next) {
    next.Constract(detail, customMapMode);
  });
}

void FieldCustomMainScript::CleanReload(CustomMapMode customMapMode) {
  forgetRun();
  reloadScene(customMapMode);
}

void FieldCustomMainScript::SkipCountDownReload() {
  // Static, so the next scene can still read it after the reload.
  isSkipCountDown = true;
  reloadScene(mode());
}

void FieldCustomMainScript::EndPlay(bool showYesNoPopup) {
  const auto leave = [] {
    endReset();
    goStageMakeList();
  };
  if (detail().isTestPlay()) {
    // CleanReload forgets the run too, but only endReset also ends a publishing run.
    endReset();
    CleanReload(CustomMapMode::Edit);
  } else if (showYesNoPopup) {
    YesNoPopupScript::create("ステージ選択画面に戻ります。\nよろしいですか？( ´∀｀)", leave);
  } else {
    leave();
  }
}

// DeathReload and RestartReload skip this, which is why the checkpoint and the death count carry
// over to a retry.
void FieldCustomMainScript::forgetRun() {
  FieldEvent_FieldDeath::testPlayDeathCnt = 0;
  ActionFieldTyukanScript::IsTyukanSaved = false;
  GameOverCnt = 0;
}

void FieldCustomMainScript::endReset() {
  forgetRun();
  IsToukouPlay = false;
}

void FieldCustomMainScript::goStageMakeList() {
  // `makeListIn` takes precedence over the type of home.
  if (stageHome::makeListIn) return SceneChanger::goScene("StageMakeList");
  const bool isMenu = stageHome::_StageHomeType == stageHome::StageHomeType::Menu;
  SceneChanger::goScene(isMenu ? "StageMakeMenu" : "StageMakeTop");
}
