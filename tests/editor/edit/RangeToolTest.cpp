/*
 * Drives the editor's range selection through its buttons and checks the cells, messages and cost
 * that result. Two confirmed corners fix a range, which is then moved, copied or deleted; select
 * stops just before that action is chosen. Cells are read back row by row, and the last string
 * given to edit is row 0.
 */
#include "EditTest.h"
#include "menu/InstScript.h"

namespace {

class Range : public EditTest {
protected:
  void decide() { driver.press("RangeSelectDecideButton"); }
  void select(Vec2 from, Vec2 to) {
    moveTo(from.x, from.y);
    driver.press("RangeButton");
    decide();
    moveTo(to.x, to.y);
    decide();
  }
  std::string step() const { return driver.text("CellNameText"); }
};

TEST_F(Range, MovesWhatLiesBetweenCornersInEitherOrder) {
  edit({"#o.....", "S##...."});
  select({1, 0}, {0, 1});
  driver.press("RightButton");
  EXPECT_EQ(editor().cursor(), (Vec2{0, 1})) << "locked while the action is chosen";
  decide();
  decide();
  EXPECT_EQ(takeMessage(), "移動先にカーソルを移動してください");

  // The corner confirmed first lands on the cursor: (1, 0) goes to (5, 0), so (0, 1) goes to (4,
  // 1).
  moveTo(5, 0);
  decide();
  EXPECT_EQ(line(6, 1), ". . . . 1 C");
  EXPECT_EQ(line(6, 0), ". . 1 . S 1");
  EXPECT_EQ(spawned("S").position().xy(), (Vec2{4, 0}));
  EXPECT_EQ(step(), "範囲選択モード");
}

TEST_F(Range, RefusedObjectsAreKeptOrDeleted) {
  // Shifted by one cell, only the last block finds a free target, cell 3. The other two stay at 0
  // and 1, or are deleted.
  for (const auto& [answer, after] : {std::pair("YesNoPopupNoButton", "1 1 . 1"), {"YesNoPopupYesButton", ". . . 1"}}) {
    edit({"###"});
    select({0, 0}, {2, 0});
    decide();
    moveTo(1, 0);
    decide();
    driver.press(answer);
    EXPECT_EQ(line(4), after);
    EXPECT_FALSE(World::find(answer));
  }
}

TEST_F(Range, CopiesAgainAndAgainAndAsksBeforeItOverwrites) {
  edit({"r.o...oG"}, "r 1 色=ダンジョンレッド");
  findCellItem("1")->Syousai->LoadAction("0");
  select({0, 0}, {2, 0});
  driver.press("RangeSelectCopyButton");
  moveTo(3, 0);
  decide();
  EXPECT_EQ(line(9), "1 . C 1 . C C G .");
  EXPECT_EQ(editor().cellsAt({3, 0}).at(0)->ClonedSyousai->SaveAction(), "1");

  moveTo(6, 0);
  decide();
  driver.press("YesNoPopupNoButton");
  EXPECT_EQ(line(9), "1 . C 1 . C C G .");
  decide();
  driver.press("YesNoPopupYesButton");
  // Cell 7 keeps its G because the source cell that falls on it is empty.
  EXPECT_EQ(line(9), "1 . C 1 . C 1 G C");

  // With room for one more, the block is copied and the second object is refused, with a single
  // message.
  detail().totalCostMax = detail().totalCost + 1;
  moveTo(0, 1);
  decide();
  EXPECT_TRUE(takeMessage().starts_with("容量を超えました"));
  EXPECT_EQ(line(3, 1), "1 . .");
  EXPECT_EQ(takeMessage(), "");
}

TEST_F(Range, DeletingGivesTheCostBack) {
  edit({"#e#S"}, "e E1");
  select({0, 0}, {2, 0});
  driver.press("RangeSelectDeleteButton");
  driver.press("YesNoPopupYesButton");
  EXPECT_EQ(line(4), ". . . S");
  EXPECT_EQ(detail().totalCost, 1);
}

TEST_F(Range, CancelGoesBackStepByStepAndNotesSoundAgain) {
  edit({"S"});
  select({0, 0}, {1, 1});
  for (const char* expected : {"範囲選択中", "範囲選択モード", "ダンジョンブロック"}) {
    EXPECT_TRUE(InstScript::IsRangeCopyMute);
    driver.press("RangeSelectCancelButton");
    EXPECT_EQ(step(), expected);
  }
  EXPECT_FALSE(InstScript::IsRangeCopyMute);
}

}  // namespace
