/*
 * Drives the player character through small hand-drawn maps and checks where he ends up, how fast
 * he got there and which state he is in. A map is a list of rows from top to bottom, so the last
 * row is the floor and its surface lies at height 1. A test enters a map, sends keys or fingers
 * through the driver, advances some frames and then reads position() or player(). Expected walking
 * distances mostly come from 5 cells per second at 30 frames per second, which is 1/6 cell a
 * frame.
 */
#include "action/ActionTest.h"
#include "action/Probes.h"
#include "engine/map/TileLayer.h"

namespace {

class SidePlayer : public ActionTest {
protected:
  // The ground string also sets the width of the hall. It needs at least two characters, because
  // the start mark goes into column 1 of the row above it.
  void enterHall(const std::string& ground = "########################") {
    Rows rows(8, std::string(ground.size(), '.'));
    rows.back()[1] = '@';
    rows.push_back(ground);
    enter(rows);
  }

  /// How high he gets with the jump key held for so many frames.
  float jumpHeight(int heldFrames) {
    // The result is the peak, not the height at the end. The 45 frames are meant to include the
    // landing, so that a second call starts from the ground again.
    const float start = position().y;
    float top = start;
    driver.keyDown("z");
    for (int frame = 0; frame < 45; frame++) {
      // The key goes up before this frame runs, so heldFrames = 1 gives the game exactly one frame
      // with the key down.
      if (frame == heldFrames) driver.keyUp("z");
      driver.frames(1);
      top = std::max(top, position().y);
    }
    return top - start;
  }

  /// How far his feet are above a ground of that height.
  static float above(float ground) { return position().y - chip::feet - ground; }
};

TEST_F(SidePlayer, JumpsInTheFrameOfThePress) {
  enterHall();
  const float start = position().y;
  driver.fingerDown("JumpButton");
  driver.frames(1);
  EXPECT_GT(position().y, start + 0.3f);
}

TEST_F(SidePlayer, JumpsFourCellsAndLessAfterATap) {
  enterHall();
  const float full = jumpHeight(10);
  EXPECT_GT(full, 4.05f);
  EXPECT_LT(full, 4.6f);
  EXPECT_NEAR(jumpHeight(1), 2, 0.3f);
}

TEST_F(SidePlayer, EveryCharacterWalksAtHisSpeedJumpsAndLands) {
  for (int chip = int(PlayerChipType::TAVI); chip <= int(PlayerChipType::HAGE); chip++) {
    if (PlayerChipType(chip) == PlayerChipType::TESTCHIP) continue;
    SCOPED_TRACE(chip);
    enter({"....", "....", "....", "....", "....", "....", "@...", "####"}, "player " + std::to_string(chip));
    EXPECT_GT(jumpHeight(5), 4);
    // The second jump repeats the check from where the first one ended, so it fails for a
    // character who has not landed.
    EXPECT_GT(jumpHeight(5), 4);
    const float start = position().x;
    driver.key("right", 10);
    // Ten frames are a third of a second, so the distance times 3 is the speed in cells per
    // second: 5/3 of a cell means 5.
    EXPECT_NEAR((position().x - start) * 3, chip == 3 ? 6 : chip == 17 ? 7 : 5, 0.05f);
    EXPECT_EQ(player().sprites.size(), 21u);  // up to the last swimming pose
  }
}

TEST_F(SidePlayer, RisesAtTheTopSpeedOfWaterWhileTheButtonIsHeld) {
  enter({"...", ".w.", ".w.", ".w.", ".w.", ".@.", "###"}, "w object CustomMap/Cell/Water/水ブロック");
  // The start cell is drawn as '@' and not as 'w', so its water has to be added by hand.
  place("CustomMap/Cell/Water/水ブロック", '@');
  driver.frames(3);
  driver.keyDown("z");
  driver.frames(3);
  const float start = position().y;
  driver.frames(15);
  // Fifteen frames are half a second, so 2.5 cells mean a rise of 5 cells per second.
  EXPECT_NEAR(position().y - start, 2.5f, 0.25f);
  EXPECT_EQ(player().activeChipActType, ChipActType::swim1);
}

TEST_F(SidePlayer, ClimbsAWallOfFourWithTwoThumbs) {
  enter({"........", "........", "....a...", "...#####", "...#####", "...#####", "@..#####", "########"});
  driver.fingerDown("RightButton");
  driver.frames(25);  // up against the wall
  driver.fingerDown("JumpButton");
  driver.frames(10);
  driver.fingerUp("JumpButton");
  driver.frames(25);
  // The wall fills the rows from height 1 to 5 and begins at x = 3. The right button stays down
  // throughout, which carries him onto the top once he is high enough.
  EXPECT_NEAR(above(5), 0, 0.03f);
  EXPECT_GT(position().x, 3.5f);
}

TEST_F(SidePlayer, JumpsOnceInTheAirAfterWalkingOffButNotAfterAJump) {
  enter({"......", "......", "......", "......", "......", "@.....", "#.....", "#.....", "#.....", "######"});
  // Nine frames cover 1.5 cells, from x = 0.5 to 2, past the ledge that ends at x = 1. The check
  // for a falling velocity makes sure that the next press happens in the air.
  driver.key("right", 9);
  ASSERT_LT(player().rig->velocity.y, 0);
  driver.key("z", 2);
  const float rising = player().rig->velocity.y;
  EXPECT_GT(rising, 5);
  driver.key("z", 2);
  EXPECT_LT(player().rig->velocity.y, rising);
}

TEST_F(SidePlayer, KeepsHisSpeedOverTheSeamsOfTilesAndBlocks) {
  enter(
      {"........................", "@.......................", "####%%%%........####====", "########################"});
  for (int x = 8; x < 16; x++) {
    // The blocks fill the gap from x = 8 to 16 level with the tiles. In 130 frames he walks about
    // 21.7 cells and so crosses every change of ground in the row.
    const auto block = GameObject::make("Block", World::find("CellBox"));
    block->setWorldPosition({float(x) + 0.5f, 1.5f});
    block->add<BoxCollider>();
    block->add<ActionFieldJumpableScript>();
  }
  driver.keyDown("right");
  for (int frame = 0; frame < 130; frame++) {
    const float before = position().x;
    driver.frames(1);
    ASSERT_NEAR(position().x - before, 5.0f / 30, 0.002f) << "at " << before;
    ASSERT_NEAR(above(2), 0, 0.03f) << "at " << before;
  }
}

TEST_F(SidePlayer, StaysOnASlopeWhetherHeWalksOrStands) {
  enter(
      {"..............", "..............", "...../##\\.....", "..../####\\....", ".@./######\\...", "##############"});
  // His feet reach 0.2 to either side, so the front edge sets the height uphill and the back edge
  // downhill. At x = 4.8 the front edge is at 5 and the ground is 5 - 2 = 3 high. The clamp gives
  // the floor at 1 and the plateau at 4.
  const auto ground = [](float x) { return std::clamp(std::min(x + 0.2f - 2, 12 - (x - 0.2f)), 1.0f, 4.0f); };
  driver.key("right", 18);
  const Vec2 halfWay = position();
  ASSERT_GT(above(1), 1);
  // He stands on the slope for two seconds without input and must not creep down.
  driver.frames(60);
  EXPECT_LT((position() - halfWay).length(), 0.02f);

  driver.keyDown("right");
  for (int frame = 0; frame < 48; frame++) {
    driver.frames(1);
    ASSERT_NEAR(above(ground(position().x)), 0, 0.06f) << "at " << position().x;
  }
  EXPECT_GT(position().x, 12);
}

TEST_F(SidePlayer, RidesALiftInEveryDirectionWithoutSlipping) {
  enter(
      {"..........", "..........", "..........", "..........", "..@.......", "..a.......", "..........", "##########"},
      "a lift [0 1 2 3] 2 0.08");
  const auto lift = World::find("Lift");
  const auto offset = [&] { return position() - lift->worldPosition().xy(); };
  const Vec2 start = offset();
  // Comparing with the first offset in every frame also catches a slip that a later turn of the
  // lift would undo.
  for (int frame = 0; frame < 220; frame++) {
    driver.frames(1);
    ASSERT_LT((offset() - start).length(), 0.02f) << "in frame " << frame;
  }
}

TEST_F(SidePlayer, ReleasingEitherDirectionStopsHimButKeysRollOver) {
  enterHall();
  driver.fingerDown("LeftButton");
  driver.frames(1);
  driver.fingerDown("RightButton");
  driver.frames(2);
  EXPECT_EQ(player().transX, 5);
  // The right finger is still down here, yet he has to stop. With keys, below, letting go of the
  // older direction leaves the newer one in force.
  driver.fingerUp("LeftButton");
  driver.frames(2);
  EXPECT_EQ(player().transX, 0);
  driver.fingerUp("RightButton");

  driver.keyDown("left");
  driver.frames(2);
  driver.keyDown("right");
  driver.frames(2);
  driver.keyUp("left");
  driver.frames(2);
  EXPECT_EQ(player().transX, 5);
}

TEST_F(SidePlayer, AKeyThatClosedAPopupActsOnlyAfterItWasReleased) {
  enterHall();
  const auto cover = Templates::create("FieldCommon/MenuNoClick", World::find("Boad"));
  driver.keyDown("z");
  driver.frames(1);
  // The key stays down while the cover disappears, so these ten frames show that a held key does
  // not count as a new press.
  cover->destroy();
  driver.frames(10);
  EXPECT_FALSE(player().jumping);
  driver.keyUp("z");
  driver.frames(1);
  driver.key("z");
  EXPECT_TRUE(player().jumping);
}

TEST_F(SidePlayer, LetsGoOfAllButtonsWhileHeMayNotAct) {
  enterHall();
  driver.fingerDown("RightButton");
  driver.fingerDown("AttackButton");
  driver.frames(2);
  // Both fingers stay on their buttons, so the flags can only fall because of this state.
  player().inTaru = true;
  driver.frames(1);
  EXPECT_FALSE(player().walking);
  EXPECT_FALSE(player().pushingAttackButton);
}

TEST_F(SidePlayer, BreaksOnlyTheTilesThatYieldToThePartThatTouchesThem) {
  enter({"......", ".h.f..", "......", ".@....", "######"}, "h crumbling 2\nf crumbling 3");
  const auto tiles = World::find("物マップ")->get<TileLayer>();
  const auto exists = [&](char letter) { return tiles->at(tiles->cellAt(at(letter))) != 0; };
  jumpHeight(5);
  EXPECT_FALSE(exists('h'));
  driver.key("right", 12);
  // His head reaches 'f' from below and must leave it whole. Set down on top of it afterwards, his
  // feet make it crumble, while 'h' gave way to the head.
  jumpHeight(5);
  EXPECT_TRUE(exists('f'));
  player().object().setWorldPosition(at('f') + Vec2{0, 1});
  driver.frames(10);
  EXPECT_FALSE(exists('f'));
}

}  // namespace
