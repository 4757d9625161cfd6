#pragma once

#include <gtest/gtest.h>

#include "action/ActionFieldPlayerScript.h"
#include "core/status/Field.h"
#include "core/status/Story.h"
#include "drive/SetScene.h"
#include "drive/StageFile.h"
#include "editor/FieldCustomMainScript.h"
#include "editor/StageEntry.h"
#include "editor/StageSource.h"
#include "editor/objects/CellItem.h"
#include "engine/Strings.h"
#include "field/FieldTransitions.h"

/// The whole game on a small user stage that is given as text (assets/stages.md):
///
///   play({"S.o.a.G",
///         "#######"},
///        "a 1 色=ダンジョンレッド");
///   driver.key("right", 30);
///
/// The lower left letter is the cell (0, 0). Keys: "left", "right", "z" (jump) and "x" (attack).
class StageTest : public testing::Test {
protected:
  using Rows = std::vector<std::string>;
  using Stage = FieldCustomMainScript;

  ~StageTest() override {
    Stage::endReset();
    Stage::_GoodBad = Stage::GoodBad::None;
    stageHome::makeListIn = false;
    CommonStatus::setStoryMode(CommonStatus::StoryMode::Bouken);
    FieldMenuItems::selectItemRed = FieldMenuItems::selectItemYellow = nullptr;
  }

  /// `lines` are settings and further letters.
  static StageData record(const Rows& rows, const std::string& lines = "") {
    return compileStage("id TestStage\n" + lines + "\ngrid\n" + text::join(rows, "\n"));
  }
  /// Runs until the countdown is over.
  void play(const Rows& rows, const std::string& lines = "", CustomMapMode mode = CustomMapMode::Play) {
    openStage(driver, record(rows, lines), mode);
    untilRunning();
  }
  void edit(const Rows& rows, const std::string& lines = "") {
    openStage(driver, record(rows, lines), CustomMapMode::Edit);
  }
  /// The editor on a new stage.
  void editNew() {
    passStartUp(driver);
    stageEntry::createNew();
    driver.frames(3);
  }
  /// Also after a button that reloads the scene.
  void untilRunning() {
    driver.frames(2);
    for (int left = 300; left > 0 && (CommonStatus::fieldStop || isFieldTransition()); left--) driver.frames(1);
    ASSERT_FALSE(CommonStatus::fieldStop) << driver.tree("Boad");
  }

  static Stage& stage() { return *Stage::find(); }
  static CustomMapDetail& detail() { return stage().detail(); }
  /// The first placed object of a row.
  static GameObject& spawned(const std::string& dataID) {
    const CustomCell* cell = detail().findCell(dataID);
    if (!cell) throw std::runtime_error("the stage has no " + dataID);
    return *cell->CellObj;
  }
  static ActionFieldPlayerScript& player() { return *stage().player; }
  static Vec2 position() { return player().object().worldPosition().xy(); }

  GameDriver driver;
};
