/*
 * Runs one play of a stage: it prepares the cells, player, camera and start position, releases the
 * physics, keeps the clock and ends the run once. `begin` must come first, since it sets the stage
 * that the other steps read. `start` then clears `fieldStop`, either at once or after the
 * countdown, and from there `tick` counts time and watches for a fall. `GameOver` and `Goal` both
 * pass through `end`, which lets only the first of them open a popup. Time, coins and game overs
 * are static fields of the main script, so they can carry over from one run to the next.
 */
#include "editor/play/StagePlay.h"

#include "action/ActionFieldPlayerScript.h"
#include "action/blocks/FieldObjStatusScript.h"
#include "action/gimmicks/ContactScripts.h"
#include "core/status/Field.h"
#include "core/status/Position.h"
#include "editor/objects/CellItem.h"
#include "editor/objects/CellMarkers.h"
#include "editor/objects/HiddenItems.h"
#include "editor/play/PlayHud.h"
#include "editor/play/ResultPopups.h"
#include "field/FieldCameraScript.h"
#include "field/FieldMainScript.h"
#include "field/objects/FieldHeartsScript.h"
#include "field/objects/FieldTrapBasicSwitchScript.h"
#include "menu/AudioScript.h"
#include "menu/InstScript.h"
#include "model/ItemBase.h"

namespace {

using Stage = FieldCustomMainScript;

constexpr int checkpointPenalty = 1000, longestTime = 9'999'999;
constexpr float cameraMargin = 5, fallDepth = 15;
// A record may hold any number; these are a little wider than what the editor offers.
constexpr int mostHearts = 99;
constexpr float nearestCamera = -5, farthestCamera = -100;

// Adds the coins that cells are worth themselves to those hidden in item blocks. A block whose
// contents are a coin and whose `panchableCntMax` is 5 adds 5.
int countCoins(const CustomMapDetail& detail) {
  int coins = 0;
  for (const auto& cell : detail.CustomCellList) {
    coins += cell->cellItem->coinNum;
    if (cell->cellItem->dataID != "IB" || !cell->CellObj) continue;
    const auto block = cell->CellObj->getBelow<FieldObjStatusScript>();
    if (!block) continue;
    // Only the last part of the path is searched, so a folder name can't count as a coin. Without
    // a slash, `rfind` gives `npos`, and adding 1 wraps to 0, which searches the whole name.
    const std::string& contents = block->_ItemBlock.itemPrefab;
    if (contents.find("コイン", contents.rfind('/') + 1) != std::string::npos)
      coins += block->_ItemBlock.panchableCntMax;
  }
  return coins;
}

/// Around the middles of all cells.
Rect extentOf(const CustomMapDetail& detail) {
  if (detail.CustomCellList.empty()) return {};
  // Starts at a real cell. Starting from zero would pull the origin into the extent of a stage
  // that lies far from it.
  Rect extent = Rect::around(detail.CustomCellList.front()->Position.xy(), {});
  for (const auto& cell : detail.CustomCellList) {
    const Vec3 at = cell->Position;
    extent = {std::min(extent.left, at.x), std::min(extent.bottom, at.y), std::max(extent.right, at.x),
              std::max(extent.top, at.y)};
  }
  return extent;
}

}  // namespace

Ref<StagePlay> StagePlay::find() {
  const auto stage = Stage::find();
  return stage ? stage->get<StagePlay>() : nullptr;
}

// Static bodies keep their type; only dynamic ones change, so gravity and collisions no longer
// move them.
void StagePlay::pinBodies(const GameObject& object) {
  for (const auto& body : object.getAllBelow<Body>()) {
    body->velocity = {};
    body->angularVelocity = 0;
    if (body->type == BodyType::Dynamic) body->type = BodyType::Kinematic;
  }
}

void StagePlay::begin(FieldCustomMainScript& stage, std::vector<Ref<Body>> frozen) {
  stage_ = stage;
  frozen_ = std::move(frozen);
  const CustomMapDetail& detail = stage.detail();
  playModeCellTyousei();
  equipPlayer();
  stage.fieldMainScript->changeBGM(detail.StageBgmType);
  fitToStage();
  startCellApply();
  // Counted after `playModeCellTyousei`, so it sees the blocks as they are once
  // `hideItemsInBlocks` has run.
  Stage::CoinMaxNum = countCoins(detail);
  // After a checkpoint the clock goes on from the last run plus the penalty: 2500 becomes 3500.
  // Otherwise it starts at 0.
  Stage::TimeNum =
      ActionFieldTyukanScript::IsTyukanSaved ? std::min(Stage::TimeNum + checkpointPenalty, longestTime) : 0;

  stage.player->object().setActive(true);
  stage.actionKeyButtons->setActive(true);
  playHud::build(stage, *this);
  // The flag is cleared as it is read, so one request skips one countdown. It stands on the left
  // of `||` so that it is cleared in every mode.
  if (std::exchange(Stage::isSkipCountDown, false) || stage.mode() == CustomMapMode::TestPlayCursorPos)
    start();
  else
    playHud::countDown(stage, [this] { start(); });
}

void StagePlay::playModeCellTyousei() {
  Ref<GameObject> waterSwitches;
  for (const auto& cell : stage_->detail().CustomCellList) {
    const std::string& id = cell->cellItem->dataID;
    if ((id != "W5" && id != "W8") || !cell->CellObj) continue;
    // The group is made at the first water switch cell, so a stage without one gets no empty
    // object. All switches share it and become its children.
    if (!waterSwitches) waterSwitches = GameObject::make("水位スイッチグループ", stage_->cellBox);
    if (const auto waterSwitch = cell->CellObj->getBelow<FieldTrapWaterSwitchScript>()) {
      waterSwitch->switchGroupObj = waterSwitches;
      cell->CellObj->setParent(waterSwitches);
    }
  }
  // Takes away what only the editor shows, such as the coloured areas that mark hit boxes and
  // search zones.
  for (const auto& marker : stage_->cellBox->getAllBelow<FieldCustomCellOptionScript>()) marker->removeIfEditOnly();
  hideItemsInBlocks(stage_->detail().CustomCellList);
}

void StagePlay::equipPlayer() {
  using Equipment = FieldMenuPopupScript;
  constexpr const char *noAttack = "Item00037", *normalJump = "Item00027", *noJump = "Item00038",
                       *despair = "Item00026";
  const CustomMapDetail& detail = stage_->detail();
  ActionFieldPlayerScript& player = *stage_->player;
  player.playerChip = detail._PlayerChipType;

  const SoubiType rule = detail.SoubiType;
  const bool attacks = rule == SoubiType::OriginalAtk_Jump || rule == SoubiType::OriginalAtk;
  const bool jumps = rule == SoubiType::OriginalAtk_Jump || rule == SoubiType::Jump;
  Equipment::FieldCustomSoubiType = rule;
  // Fills each slot even when the rule forbids it: with `SoubiType::Jump` the player gets
  // `noAttack` and `normalJump`. Any rule not named above gets `noAttack` and `noJump`.
  Equipment::TempItemList = {attacks ? Equipment::GetDefaultAttackItem(player) : ItemBase::create(noAttack, 1),
                             ItemBase::create(jumps ? normalJump : noJump, 1), ItemBase::create(despair, 1)};
  Equipment::InitStartItem_FieldCustom(player);

  // At least 1, because a run that began with 0 hearts could never reach the goal: `Goal` refuses
  // it.
  stage_->fieldHeartsScript->hp = std::clamp(detail.Life, 1, mostHearts);
  stage_->fieldHeartsScript->maxHp = std::clamp(detail.LifeMax, 1, mostHearts);
}

void StagePlay::fitToStage() {
  const Rect extent = extentOf(stage_->detail());
  const auto camera = stage_->PlayingCamera->get<FieldCameraScript>();
  // Distances are negative, so the farthest is the lower bound: -150 becomes -100, and 0 becomes
  // -5.
  camera->cameraZBuf = std::clamp(stage_->detail().CameraDistance, farthestCamera, nearestCamera);
  // Cells from x = 0 to 40 give the camera 5 to 35. If the lowest cell is at y = 2, the fall line
  // lies at -13.
  camera->cameraXMinMax = {extent.left + cameraMargin, extent.right - cameraMargin};
  camera->cameraYMinMax = {extent.bottom + cameraMargin, extent.top - cameraMargin};
  fallLine_ = extent.bottom - fallDepth;
}

void StagePlay::startCellApply() {
  const CustomMapDetail& detail = stage_->detail();
  // The cursor counts only in `TestPlayCursorPos`. Otherwise the start cell decides, or the origin
  // if there is none, and a saved checkpoint goes before both.
  Vec3 place = detail.CursolPos;
  if (stage_->mode() != CustomMapMode::TestPlayCursorPos) {
    const CustomCell* start = detail.findCell("S");
    place = start ? start->Position : Vec3();
    if (ActionFieldTyukanScript::IsTyukanSaved)
      place = CommonStatus::loadFieldCustomTyukanPositionVector("FieldCustom", place.x, place.y, place.z);
  }
  CommonStatus::playerX = place.x;
  CommonStatus::playerY = place.y;
  CommonStatus::playerZ = place.z;
  CommonStatus::playerDirect = direction::right;
  CommonStatus::saveFieldCustomPosition("FieldCustom");
}

/// Without a countdown to hide it, the field's opening would keep the player from acting and from taking what he falls
/// through, while the clock runs.
void StagePlay::started() {
  // Without a countdown, `begin` has already cleared `fieldStop` through `start`. If it is still
  // set, the countdown is showing and the opening may play behind it.
  if (CommonStatus::fieldStop) return;
  afterTicks(this, 1, [] {
    if (const auto opening = World::find("FieldStartAnime")) opening->destroy();
  });
}

void StagePlay::start() {
  CommonStatus::fieldStop = false;
  // The list is emptied as it is walked, so a second call releases nothing. A body may have been
  // destroyed during the countdown, hence the check.
  for (const auto& body : std::exchange(frozen_, {}))
    if (body) body->simulated = true;
}

void StagePlay::tick() {
  if (CommonStatus::fieldStop || isOver_) return;
  // Counts ticks, not seconds, and stops at the limit instead of overflowing.
  Stage::TimeNum = std::min(Stage::TimeNum + 1, longestTime);
  // A height, not a trigger: no speed carries him through it, and no stage is too wide for it.
  if (stage_->player->object().worldPosition().y < fallLine_) return GameOver();
  // This walks through all bodies of the world, so it runs on every 30th tick only.
  if (Stage::TimeNum % 30 == 0) switchOffFallen();
}

/// It would fall for ever, faster and faster. A lift that goes that deep keeps what stands on it.
void StagePlay::switchOffFallen() const {
  constexpr float falling = -5;
  // Both conditions are needed: speed alone would catch a fall inside the stage, and depth alone
  // would catch a slow lift.
  for (const auto& body : World::all<Body>())
    if (body->velocity.y < falling && body->object().worldPosition().y < fallLine_) body->object().setActive(false);
}

/// False when the run has ended already.
bool StagePlay::end() {
  // Reads and sets the flag in one step, so if the goal and a game over fall in the same tick, the
  // second gets false and does nothing.
  if (std::exchange(isOver_, true)) return false;
  CommonStatus::fieldStop = true;
  InstScript::StaticAllStop();
  pinBodies(stage_->player->object());
  return true;
}

void StagePlay::GameOver() {
  if (!end()) return;
  // Raised after `end` has agreed, so a run counts once at most. `confirmGoal` later requires this
  // to be 0 for publishing.
  Stage::GameOverCnt++;
  stage_->actionKeyButtons->setActive(false);
  resultPopups::showGameOver(*stage_);
}

void StagePlay::Goal() {
  const FieldHeartsScript& hearts = *stage_->fieldHeartsScript;
  // The hearts are checked first. With none left, `end` isn't called, so the run stays open for
  // the game over.
  if (hearts.hp <= 0 || !end()) return;
  // The goal plays a fanfare, which is in another key.
  constexpr double fanfare = 2;  // seconds
  AudioScript::stopBGM(0.2f);
  after(this, fanfare, AudioScript::startBGM_Win);
  // Stored before the popup is built, because `showGoal` prints these fields.
  stage_->hpScore = hearts.hp;
  stage_->maxHpScore = hearts.maxHp;
  resultPopups::showGoal(*stage_);
}

void StagePlay::Giveup() {
  if (isOver_) return;
  // Doesn't call `GameOver` itself: it empties the hearts and leaves the rest to their script.
  // From here on `Goal` refuses, even if the player touches the goal first.
  stage_->fieldHeartsScript->hp = 0;
  stage_->fieldHeartsScript->updateHp();
}
