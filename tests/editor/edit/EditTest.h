#pragma once

#include "editor/StageTest.h"
#include "editor/edit/CellPalette.h"
#include "editor/edit/StageEditor.h"

/// The edit screen on a small stage. The cursor begins at (0, 0).
class EditTest : public StageTest {
protected:
  ~EditTest() override {
    StageEditor::editCameraZoomZ = -30;
    StageEditor::SelectingRedItemDataID = "1";
    CellPalette::nowScrollItemType = ScrollItemType::All;
    CellPalette::isSoundAlertOpened = false;
  }

  static StageEditor& editor() { return *World::any<StageEditor>(); }
  void moveTo(float x, float y) {
    editor().setCursorPos({x, y});
    driver.frames(1);
  }
  static bool put(const std::string& dataID, float x, float y) {
    const auto row = findCellItem(dataID);
    return editor().putCell(row, row->Syousai, {x, y});
  }
  /// The data ids in the cells from (0, y) on, in placing order: "1 1+C . S".
  static std::string line(int width, float y = 0) {
    std::vector<std::string> cells;
    for (int x = 0; x < width; x++) {
      std::vector<std::string> ids;
      for (const auto& cell : editor().cellsAt({float(x), y})) ids.push_back(cell->cellItem->dataID);
      cells.push_back(ids.empty() ? "." : text::join(ids, "+"));
    }
    return text::join(cells, " ");
  }
  /// Closes the message popup, and gives its words. Empty without one.
  std::string takeMessage() {
    driver.frames(1);
    if (!World::find("TojiruPopupText")) return "";
    const std::string words = driver.text("TojiruPopupText");
    driver.press("TojiruPopupButton");
    return words;
  }
  /// By touch, so the entry must be in sight.
  void choose(const std::string& dropdown, const std::string& entry) {
    driver.press(dropdown);
    driver.press(entry);
  }
};
