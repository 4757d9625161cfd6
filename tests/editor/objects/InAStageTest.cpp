/*
 * Puts catalogue objects into whole stages and plays them. A stage comes either from a stored
 * record or from rows of letters, top row first, with a legend that says which object a letter
 * stands for. A test then lets frames pass or holds a key, and looks at the player, at the objects
 * in their cells or at the record written back. Cells count from 0 at the bottom left.
 */
#include "editor/StageRecord.h"
#include "editor/StageTest.h"
#include "field/objects/FieldHeartsScript.h"

namespace {

class ObjectsInAStage : public StageTest {
protected:
  static FieldHeartsScript& hearts() { return *player().object().getBelow<FieldHeartsScript>(); }
};

TEST_F(ObjectsInAStage, AllLoadPlayAndAreSavedAsTheyWere) {
  InitCellItemList(true);
  std::vector<std::string> ids, places, details;
  for (const auto& row : CellItemList()) {
    // The options are changed on a clone, so the catalogue keeps its own selection.
    const auto set = row->Syousai ? row->Syousai->Clone() : nullptr;
    if (set)
      for (const auto& option : set->numOptions) option->SelectIndex = (option->SelectIndex + 1) % option->count();
    // Twenty objects a row, 8 cells apart: the 21st has index 20 and lies at "0,8". This has to
    // run before the id is added, as the size of ids is the index.
    places.push_back(fmt::format("{},{}", ids.size() % 20 * 8, ids.size() / 20 * 8));
    ids.push_back(row->dataID);
    // An object without options still adds an empty entry, which keeps the three lists in step.
    details.push_back(set ? set->SaveAction() : "");
  }
  StageData stored = record({"SG"});
  stored.id_data = text::join(ids, "/");
  stored.pos_data = text::join(places, "/");
  stored.detail_data = text::join(details, "/");

  for (const CustomMapMode mode : {CustomMapMode::Edit, CustomMapMode::Play}) {
    openStage(driver, stored, mode);
    if (mode == CustomMapMode::Play) untilRunning();
    driver.frames(20);
    const StageData saved = stageRecord::write(detail());
    EXPECT_EQ(saved.id_data, stored.id_data);
    EXPECT_EQ(saved.detail_data, stored.detail_data);
  }
}

TEST_F(ObjectsInAStage, ASignTalksAndLetsThePlayerGoOn) {
  play({"S.k..G", "######"}, "k K text=\"やあ[page]またね\"");
  driver.key("right", 30);
  driver.untilText("やあ");
  driver.press("MessageFrame");
  driver.untilText("またね");
  driver.frames(20);
  driver.press("MessageFrame");
  driver.frames(20);
  // Taken after the last page is closed: that the player then gets away to the left shows that he
  // has his controls back.
  const float atSign = position().x;
  driver.key("left", 5);
  EXPECT_LT(position().x, atSign - 0.2f);
}

TEST_F(ObjectsInAStage, ACameraZoneZoomsOut) {
  play({"S.....z.....G", "#############"}, "z CZ 範囲X=5 ズーム距離=4");
  const auto distance = [] { return -World::find("MapCamera")->worldPosition().z; };
  const float before = distance();
  // Column 6 of row 1 is the cell of the zone itself, so the player needn't walk there.
  player().object().setWorldPosition({6, 1});
  driver.frames(60);
  EXPECT_NEAR(distance(), before + 4, 0.2);
}

TEST_F(ObjectsInAStage, HangingSpikesHurtAJumpingPlayer) {
  for (const std::string id : {"62", "62b", "62f", "65c", "66c"}) {
    play({"v.", "..", "SG", "##"}, "v " + id);
    const int full = hearts().hp;
    driver.key("z", 10);
    EXPECT_EQ(hearts().hp, full - 1) << id;
  }
}

TEST_F(ObjectsInAStage, AStarDoesNotStopAJump) {
  play({"i.", "..", "SG", "##"}, "i Is");
  driver.key("z", 10);
  EXPECT_TRUE(hearts().Stawaring);
  // The star hangs in row 3, so a height above 4 means that the jump went on past it.
  EXPECT_GT(position().y, 4);
}

TEST_F(ObjectsInAStage, AHiddenItemWaitsUntilItsBlockIsGone) {
  for (const std::string id : {"KNK1", "Is", "C"}) {
    play({"S..", "h..", "...", "..G", "###"}, "h 2 + " + id);
    // A Ref turns false when its object is destroyed, which lets the last check ask for an item
    // that is gone.
    const Ref<GameObject> item = detail().findCell(id)->CellObj;
    driver.frames(20);
    ASSERT_TRUE(item) << id;
    EXPECT_EQ(item->worldPosition().xy(), Vec2(0, 3)) << id;
    // The player starts right above the block, so without it he drops into the item's cell.
    spawned("2").destroy();
    driver.frames(40);
    EXPECT_FALSE(item) << id;
  }
}

TEST_F(ObjectsInAStage, CurrentSetsOffAnImpactBlockBesideIt) {
  for (const auto& [row, goesOff] :
       {std::pair{"S.G..c.i-..", false}, {"S.G..c.i-*.", true}, {"S.G..c.i*..", true}, {"S.G..c.i.*.", false}}) {
    play({row, "###########"}, "c 2\ni 83\n- M62 横幅=1\n* M34");
    driver.frames(30);
    // The sign of the impact is the block "2", two cells to the left of the impact block: its cell
    // has lost its object.
    EXPECT_EQ(!detail().findCell("2")->CellObj, goesOff) << row;
  }
}

TEST_F(ObjectsInAStage, MetalOilLeadsCurrentAcrossItsCell) {
  // The tested object fills the cell between the M34 and the M30, so the M31 lights up only if
  // that cell passes the current on.
  for (const auto& [id, isLit] : {std::pair{"E14", true}, {"E10", false}}) {
    play({"S.G.*eO.b", "#########"}, std::string("* M34\nO M30\nb M31\ne ") + id);
    driver.frames(10);
    EXPECT_EQ(spawned("M31").child("Block")->isActive(), isLit) << id;
  }
}

TEST_F(ObjectsInAStage, BarrelsInTouchingCellsPassThePlayerOn) {
  for (const char* power : {"20", "50", "100"}) {
    // The goal is four rows above the upper barrel, in the same column, so the popup shows that
    // both barrels passed the player on.
    play({"....G.", "......", "......", "......", "....b.", "S...b.", "######"}, std::string("b TR2 発射力=") + power);
    driver.key("right", 25);
    driver.frames(200);
    EXPECT_TRUE(World::find("FieldCustomGoalPopup")) << power;
  }
}

}  // namespace
