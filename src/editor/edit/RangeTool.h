#pragma once

#include "editor/edit/EditMarkers.h"
#include "editor/edit/StageEditor.h"

enum class RangeSelectMode {
  Off,
  SelectBegin,   // waiting for the first corner
  Selecting,     // the second corner follows the cursor
  ActionSelect,  // move, copy or delete?
  Actioning_Move,
  Actioning_Copy,
};

/// Marks a rectangle of cells with the cursor, then moves, copies or deletes the objects in it.
class RangeTool : public Component {
public:
  void begin(StageEditor& editor);
  RangeSelectMode rangeSelectMode() const { return mode_; }
  Signal<> onModeChanged;

  // The buttons.
  void toggle();
  void decide();
  void cancel();
  void beginCopy() { enter(RangeSelectMode::Actioning_Copy); }
  void askDelete();

  void destroyed() override;

private:
  using Cells = std::vector<StageEditor::Cell>;

  void enter(RangeSelectMode mode);
  void followCursor();
  void move();
  void copy();
  void putCopies(const Cells& copyTargetCells);
  Cells getRangeCells() const;
  /// The cursor holds the first corner.
  Vec2 getToCellPosition(Vec2 position) const { return position + editor_->cursor() - start_; }

  Ref<StageEditor> editor_;
  RangeSelectMode mode_ = RangeSelectMode::Off;
  Vec2 start_, end_;
  /// The markers of the selection and of its destination.
  Ref<CellFrame> haniSentaku, haniToSentaku;
};
