/*
 * Puts, deletes, moves and respawns objects in the stage being edited, after checks on layers,
 * stacking, cost and counts. `begin` has to come first, because the stage and its detail are
 * reached through the pointer it sets. The put button leads to `putCell`, which runs the checks
 * and hands over to `place`; `rePositionDecide` ends in the same step for a grabbed object. The
 * checks and `deleteCell` go by the detail's `CustomCellList`, not by the scene.
 */
#include "editor/edit/StageEditor.h"

#include "action/music/Notes.h"
#include "core/status/Possessions.h"
#include "menu/AudioScript.h"
#include "menu/TojiruPopupScript.h"
#include "model/ItemBase.h"
#include "model/ItemBox.h"

namespace {

using Layer = CellItem::Layer;

// Three extension items give 5000 + 300 = 5300; without the item or the item box it stays 5000.
int costBudget() {
  const auto extension = CommonStatus::itemBox ? CommonStatus::itemBox->fiindItemForClassName("Item16001") : nullptr;
  return 5000 + 100 * (extension ? int(extension->num) : 0);
}

}  // namespace

void StageEditor::begin(FieldCustomMainScript& stage) {
  stage_ = &stage;
  detail().totalCostMax = costBudget();
  setRedButton(SelectingRedItemDataID);
}

// The cursor and the camera

void StageEditor::setCursorPos(Vec2 position) {
  detail().CursolPos = position;
  onCursorMoved.fire();
}

void StageEditor::cursorMove(Vec2 direction) {
  if (tileSettingPopup || isCursorLocked) return;
  // The limits themselves are out of bounds, and a step past them is refused whole, not shortened:
  // with a maximum of 10, a step of 5 from 7 leaves the cursor at 7.
  const Vec2 to = cursor() + direction * float(shiftValue), low = detail().cursorMinPos, high = detail().cursorMaxPos;
  if (to.x <= low.x || to.x >= high.x || to.y <= low.y || to.y >= high.y) return;
  // Lets a held button act again in the new cell. A refused step has returned above, so pushing
  // against the edge repeats nothing.
  putted = false;
  setCursorPos(to);
  AudioScript::startSE_karuiSelect2();
}

void StageEditor::cameraZoom(float z) {
  editCameraZoomZ = std::clamp(editCameraZoomZ + z, CAMERA_ZOOM_MIN_Z, CAMERA_ZOOM_MAX_Z);
  onZoomed.fire();
}

void StageEditor::setRedButton(const std::string& dataID) {
  const Row row = findCellItem(dataID);
  // An unknown id keeps the earlier pick and fires nothing, so a caller has to compare ids to
  // notice.
  if (!row) return;
  picked_ = row;
  SelectingRedItemDataID = dataID;
  onPicked.fire();
}

// Putting and deleting

void StageEditor::pushPutButton(EditButtonType type) {
  if (tileSettingPopup) return;
  // Set before the attempt, so that a refused put counts too and a held button does not repeat its
  // message.
  putted = true;
  if (type == EditButtonType::Red) {
    putCell(picked_, picked_->Syousai, cursor());
  } else if (const auto cells = cellsAt(cursor()); !cells.empty()) {
    deleteCell(cells.front());
    AudioScript::startSE_Modoru1();
  }
}

void StageEditor::pushNagaoshiPutButton(EditButtonType type) {
  if (!putted) pushPutButton(type);
}

// Two objects of one layer depend on `stacks`. Different layers share a cell unless one is
// OnlyCellOne and the other Item or HiddenItemBlock, in either order.
bool StageEditor::checkLayer(Layer putedLayer, Layer putLayer) {
  if (putedLayer == putLayer) return CellItem::stacks(putLayer);
  const auto excludes = [](Layer block, Layer other) {
    return block == Layer::OnlyCellOne && (other == Layer::Item || other == Layer::HiddenItemBlock);
  };
  return !excludes(putedLayer, putLayer) && !excludes(putLayer, putedLayer);
}

bool StageEditor::putLayerCheck(const CellItem& putCellItem, Vec2 position) const {
  return std::ranges::all_of(cellsAt(position),
                             [&](const Cell& cell) { return checkLayer(cell->cellItem->layer, putCellItem.layer); });
}

bool StageEditor::checkRoom(const CellItem& row, Vec2 position) const {
  const auto isAlike = [&](const Cell& cell) { return cell->cellItem->layer == row.layer; };
  if (std::ranges::count_if(cellsAt(position), isAlike) < CellItem::mostStacked) return true;
  TojiruPopupScript::create(fmt::format("同じ場所に重ねられるのは{}個までだよ（ ・∀・）", CellItem::mostStacked));
  return false;
}

bool StageEditor::putCheckCost(int cost) const {
  if (detail().totalCost + cost <= detail().totalCostMax) return true;
  TojiruPopupScript::create("容量を超えました(´・ω・｀；)\nショップのアイテムで最大容量をあげることもできます");
  return false;
}

// A limit applies if the new row is itself of the kind being counted. The checks stop at the first
// refusal, so the player gets one message at most.
bool StageEditor::checkCounts(const CellItem& row) const {
  const auto hasRoom = [&](auto isAlike, int most, fmt::format_string<int&> refusal) {
    const auto counts = [&](const Cell& cell) { return std::invoke(isAlike, *cell->cellItem); };
    if (!std::invoke(isAlike, row) || std::ranges::count_if(detail().CustomCellList, counts) < most) return true;
    TojiruPopupScript::create(fmt::format(refusal, most));
    return false;
  };
  // A `maxPutableNum` below 2 sets no limit here; with 2, the third object is refused.
  const auto isSame = [&](const CellItem& other) { return row.maxPutableNum >= 2 && other.dataID == row.dataID; };
  return hasRoom(isSame, row.maxPutableNum, "このオブジェクトは{}まで置けるよ（ ・∀・）") &&
         hasRoom(&CellItem::isHeavy, CellItem::mostHeavy,
                 "敵や爆弾等の動作の重いオブジェは計{}個まで置けるよ（ ・∀・）") &&
         hasRoom(&CellItem::turns, CellItem::mostTurning, "回転するオブジェは計{}個まで置けるよ（ ・∀・）") &&
         hasRoom(&CellItem::isLoose, CellItem::mostLoose,
                 "落ちたり押されたりするオブジェは計{}個まで置けるよ（ ・∀・）");
}

bool StageEditor::putCell(const Row& putCellItem, const std::shared_ptr<CellItemSyousai>& syousai, Vec2 position) {
  if (!putCellItem) {
    log::warning("putCellItemがありません(´・ω・｀)");
    return false;
  }
  const CellItem& row = *putCellItem;
  if (!putLayerCheck(row, position) || !checkRoom(row, position)) return false;
  if (!putCheckCost(row.Cost(syousai.get())) || !checkCounts(row)) return false;
  if (row.IsOnlyObject()) {
    // The earlier object goes once the checks have passed, so a refused put leaves it standing.
    const auto& cells = detail().CustomCellList;
    const auto old = std::ranges::find(cells, row.dataID, [](const Cell& cell) { return cell->cellItem->dataID; });
    if (old != cells.end()) deleteCell(*old);
  }
  place(putCellItem, syousai, position);
  return true;
}

void StageEditor::place(const Row& row, const std::shared_ptr<CellItemSyousai>& syousai, Vec2 position) {
  const Cell cell = stage_->createCell(row, syousai, position);
  onCellsChanged.fire();
  // A note answers with its own pitch.
  if (const auto note = cell->CellObj ? cell->CellObj->getBelow<ActionFieldOnpuScript>() : Ref<ActionFieldOnpuScript>())
    note->IsEditPuted = true;
  else
    AudioScript::startSE_karuiSelect1();
}

// Taken by value: `putCell` passes the list's own element, which a reference would lose when
// `std::erase` removes it.
void StageEditor::deleteCell(Cell targetCell) {
  // The list decides, not the scene object: one that has destroyed itself is still in the stage.
  if (std::erase(detail().CustomCellList, targetCell) == 0) return;
  if (targetCell->CellObj) targetCell->CellObj->destroy();
  // Worked out from the object's own settings, since the length of a text can count. A second call
  // for the same cell has returned above, so nothing is given back twice.
  stage_->addCost(-targetCell->cellItem->Cost(targetCell->ClonedSyousai.get()));
  onCellsChanged.fire();
}

bool StageEditor::moveCell(CustomCell& customCell, Vec2 position) {
  if (!putLayerCheck(*customCell.cellItem, position)) return false;
  // The object moves by the difference: shifted to 3.5 in cell 3, it lands at 5.5 in cell 5.
  const Vec2 way = position - customCell.Position.xy();
  customCell.Position = position;
  if (const auto& spawned = customCell.CellObj) {
    // Keeps the offset that its binder gave it.
    spawned->setPosition(spawned->position() + way);
    if (const auto note = spawned->getBelow<ActionFieldOnpuScript>()) note->Reset();
  }
  onCellsChanged.fire();
  return true;
}

// The CustomCell stays in the list and gets a new scene object. `plusCost` is the new cost less
// the old, negative for a cheaper object; the caller works it out, as the old settings are already
// overwritten.
void StageEditor::replaceCell(CustomCell& targetCell, int plusCost) {
  if (targetCell.CellObj) targetCell.CellObj->destroy();
  stage_->addCost(plusCost);
  stage_->applySyousai(targetCell, stage_->createCell(targetCell.cellItem->getPrefabPath(), targetCell.Position.xy()));
  onCellsChanged.fire();
}

std::vector<StageEditor::Cell> StageEditor::cellsAt(Vec2 position) const {
  std::vector<Cell> found;
  for (const Cell& cell : detail().CustomCellList)
    if (cell->Position.xy() == position) found.push_back(cell);
  return found;
}

// Repositioning

bool StageEditor::rePositionCell(const Cell& targetCell) {
  if (!targetCell || grabbed_) return false;
  grabbed_ = targetCell;
  onGrabChanged.fire();
  return true;
}

bool StageEditor::rePositionDecide() {
  if (!grabbed_ || !putLayerCheck(*grabbed_->cellItem, cursor())) return false;
  if (!checkRoom(*grabbed_->cellItem, cursor())) return false;
  // Cost and counts are not checked, because the old object goes right after and the number stays
  // the same. A refusal above leaves the object grabbed, so another place can be tried.
  place(grabbed_->cellItem, grabbed_->ClonedSyousai, cursor());
  deleteCell(grabbed_);
  rePositionEnd();
  return true;
}

void StageEditor::rePositionEnd() {
  grabbed_.reset();
  onGrabChanged.fire();
}
