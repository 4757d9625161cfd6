/*
 * A state machine for selecting a rectangle and acting on it. The buttons pick the next mode and
 * `enter` applies it to the markers, the cursor lock and the mute flag, while cursor moves update
 * whichever marker is being placed. `start_` and `end_` outlive the mode changes, and a
 * destination is found from how far the cursor has left `start_`.
 */
#include "editor/edit/RangeTool.h"

#include "core/look/Palette.h"
#include "menu/InstScript.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"

using enum RangeSelectMode;

namespace {

bool hasDestination(RangeSelectMode mode) { return mode == Actioning_Move || mode == Actioning_Copy; }

}  // namespace

void RangeTool::begin(StageEditor& editor) {
  editor_ = &editor;
  haniSentaku = createRangeMarker(editor.stage().object(), palette::orchid);
  haniToSentaku = createRangeMarker(editor.stage().object(), palette::gold);
  editor.onCursorMoved.listen(this, [this] { followCursor(); });
  // Comes after both markers are created, since `enter` switches them on and off.
  enter(Off);
}

// The flag is static and outlives this object, so leaving the scene in the middle of a selection
// would otherwise keep it set.
void RangeTool::destroyed() { InstScript::IsRangeCopyMute = false; }

// `mode_` is set first because `followCursor` depends on it; listeners hear of the change last,
// when markers and cursor are settled.
void RangeTool::enter(RangeSelectMode mode) {
  mode_ = mode;
  InstScript::IsRangeCopyMute = mode != Off;
  editor_->isCursorLocked = mode == ActionSelect;
  haniSentaku->object().setActive(mode != Off && mode != SelectBegin);
  haniToSentaku->object().setActive(hasDestination(mode));
  // Back at the first corner the offset is zero, so the destination marker starts exactly on the
  // selection.
  if (hasDestination(mode)) editor_->setCursorPos(start_);
  followCursor();
  onModeChanged.fire();
}

void RangeTool::followCursor() {
  if (mode_ == Selecting) {
    end_ = editor_->cursor();
    haniSentaku->cover(start_, end_);
  } else if (hasDestination(mode_)) {
    haniToSentaku->cover(getToCellPosition(start_), getToCellPosition(end_));
  }
}

void RangeTool::toggle() {
  // Once the first corner is set, this button does nothing; the way back is `cancel`.
  if (mode_ == Off || mode_ == SelectBegin) enter(mode_ == Off ? SelectBegin : Off);
}

void RangeTool::decide() {
  if (hasDestination(mode_) && editor_->cursor() == start_) {
    TojiruPopupScript::create("移動先にカーソルを移動してください");
    return;
  }
  switch (mode_) {
    case Off:
      return;
    case SelectBegin:
      start_ = editor_->cursor();
      return enter(Selecting);
    case Selecting:
      return enter(ActionSelect);
    // Deciding here means moving; a copy starts through `beginCopy` instead.
    case ActionSelect:
      return enter(Actioning_Move);
    case Actioning_Move:
      return move();
    case Actioning_Copy:
      return copy();
  }
}

void RangeTool::cancel() {
  if (mode_ == SelectBegin) return enter(Off);
  // From `ActionSelect` the first corner is kept and the second follows the cursor again; from the
  // later modes the selection starts over.
  enter(mode_ == ActionSelect ? Selecting : SelectBegin);
}

void RangeTool::askDelete() {
  YesNoPopupScript::create("範囲内にあるオブジェクトをすべて削除します。よろしいですか？(・ω・)", [this] {
    enter(SelectBegin);
    for (const auto& cell : getRangeCells()) editor_->deleteCell(cell);
  });
}

RangeTool::Cells RangeTool::getRangeCells() const {
  // The corners may be picked in any order: (5, 1) and (2, 4) give a range from (2, 1) to (5, 4).
  const Rect range{std::min(start_.x, end_.x), std::min(start_.y, end_.y), std::max(start_.x, end_.x),
                   std::max(start_.y, end_.y)};
  // A copy of the stage's list, so that filtering it, or deleting cells while looping over the
  // result, leaves the loop's list intact.
  Cells cells = editor_->detail().CustomCellList;
  std::erase_if(cells, [&](const auto& cell) { return !range.contains(cell->Position.xy()); });
  return cells;
}

void RangeTool::move() {
  enter(SelectBegin);
  // In placing order, so an object can be refused by one of the range that has not moved yet.
  Cells moveMissCells;
  // With `start_` at (2, 3) and the cursor at (10, 3), an object at (4, 5) goes to (12, 5).
  for (const auto& cell : getRangeCells())
    if (!editor_->moveCell(*cell, getToCellPosition(cell->Position.xy()))) moveMissCells.push_back(cell);
  if (moveMissCells.empty()) return;

  // The handlers are made before the popup exists, so they share a slot that is filled once
  // `create` returns.
  const auto popup = std::make_shared<Ref<GameObject>>();
  const auto close = [popup] { (*popup)->destroy(); };
  const auto deleteRefused = [this, moveMissCells, close] {
    for (const auto& cell : moveMissCells) editor_->deleteCell(cell);
    close();
  };
  *popup = YesNoPopupScript::create(
      "重ねられないオブジェクトがありました。そのオブジェクトは移動がされていません。どうしましょ(´・ω・｀)", "削除",
      "残す", deleteRefused, close);
}

void RangeTool::copy() {
  const Cells targets = getRangeCells();
  const auto fits = [this](const auto& cell) {
    return editor_->putLayerCheck(*cell->cellItem, getToCellPosition(cell->Position.xy()));
  };
  // All targets are checked before the first is put. The mode stays `Actioning_Copy`, so the same
  // range can be copied again elsewhere.
  if (std::ranges::all_of(targets, fits)) return putCopies(targets);

  const auto overwrite = [this, targets] {
    // Clears only cells that will receive a copy, but removes everything found there, not just
    // what is in the way.
    for (const auto& target : targets)
      for (const auto& cell : editor_->cellsAt(getToCellPosition(target->Position.xy()))) editor_->deleteCell(cell);
    putCopies(targets);
  };
  YesNoPopupScript::create("コピー先に削除する必要のあるオブジェクトがあります。上書きしてよろしいですか？(・ω・)",
                           overwrite);
}

void RangeTool::putCopies(const Cells& copyTargetCells) {
  // The first refusal ends the copying; copies already put stay.
  for (const auto& cell : copyTargetCells)
    if (!editor_->putCell(cell->cellItem, cell->ClonedSyousai, getToCellPosition(cell->Position.xy()))) return;
}
