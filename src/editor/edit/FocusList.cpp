/*
 * Five rows are built once in `begin` and then reused for the objects under the cursor. The
 * editor's signals only mark them stale, and `late` rereads the cells through
 * `refreshFocusDetail`. The buttons reach their object through the row's index into
 * `focusCustomCells`, so the list and the visible rows have to change together.
 */
#include "editor/edit/FocusList.h"

#include "editor/edit/CellPalette.h"
#include "editor/edit/SettingsPopups.h"
#include "menu/AudioScript.h"

void FocusList::begin(StageEditor& editor) {
  // No rows are added later: with seven objects under the cursor, the first five are listed and
  // the other two are not.
  constexpr size_t maxLines = 5;
  editor_ = &editor;
  for (size_t index = 0; index < maxLines; index++) addLine(index);
  for (Signal<>* change : {&editor.onCursorMoved, &editor.onCellsChanged})
    change->listen(this, [this] { isStale_ = true; });
  refreshFocusDetail();
}

void FocusList::addLine(size_t index) {
  const auto root = look::group(*this, "FocusRecord", {0, -100 * float(index), 0, 0});
  // Narrow, so that the lower rows end left of the cursor; a long name shrinks.
  const auto settings = look::button(root, "TileReSettingButton", {295, 0, 210, 96}, "");
  const auto name = settings->object().getBelow<Text>();
  name->size = 26;
  name->object().setSize({186, 76});
  // The index is captured instead of a cell, because each refresh puts other cells behind the same
  // row.
  settings->listen(this, [this, index] {
    const auto cell = focusCustomCells.at(index);
    openTileSettingPopup(*editor_, cell->cellItem, cell);
  });

  look::button(root, "TileReDeleteButton", {45, 0, 92, 96}, "", look::Skin::Quiet)->listen(this, [this, index] {
    editor_->deleteCell(focusCustomCells.at(index));
  });
  look::icon(root->child("TileReDeleteButton"), "Icon", {0, look::pixel}, "trash");

  const auto move = look::button(root, "TileRePositionButton", {141, 0, 92, 96}, "", look::Skin::Quiet);
  look::icon(move, "Icon", {0, look::pixel}, "")->sprite = sprites::get("CustomMap/Editor/move");
  move->listen(this, [this, index] {
    // The sound plays only if the editor accepts the object for repositioning.
    if (editor_->rePositionCell(focusCustomCells.at(index))) AudioScript::startSE_Button4();
  });
  lines_.push_back({root, settings});
}

void FocusList::late() {
  if (isStale_) refreshFocusDetail();
}

void FocusList::refreshFocusDetail() {
  isStale_ = false;
  focusCustomCells = editor_->cellsAt(editor_->cursor());
  for (size_t index = 0; index < lines_.size(); index++) {
    const auto& [root, settings] = lines_[index];
    root->setActive(index < focusCustomCells.size());
    // Leaves before the list is indexed: with two objects, rows 0 and 1 are filled and rows 2 to 4
    // are just hidden.
    if (!root->isActive()) continue;
    const CustomCell& cell = *focusCustomCells[index];
    settings->object().getBelow<Text>()->text = cell.cellItem->prerabName;
    // An object without `ClonedSyousai` still shows its name, but its settings button can't be
    // pressed and loses its plate.
    settings->interactable = bool(cell.ClonedSyousai);
    const auto plate = settings->get<look::Plate>();
    plate->setEnabled(settings->interactable);
    plate->color = CellPalette::colorOf(cell.cellItem->scrollItemType);
  }
}
