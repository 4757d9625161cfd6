/*
 * Checks what water does to the things in it: how the player swims and jumps, how heavy bodies
 * become, how floats bob, and how a surface freezes, changes its level or gives off bubbles. Cells
 * are put at letters of the hall's map, and a few frames pass before the fields are read, so that
 * contacts can take effect.
 */
#include "action/gimmicks/ActionFieldWaterScript.h"
#include "action/gimmicks/BodyDrivers.h"
#include "action/gimmicks/GimmickTest.h"
#include "core/status/Gravity.h"

namespace {

using Water = GimmickTest;
using Volume = ActionFieldWaterScript;

TEST_F(Water, PlayerSwimsUntilHeIsOutOfTheLastVolume) {
  enter(hall);
  const auto first = cell("Water/水ブロック", '@');
  const auto second = cell("Water/水ブロック", '@');
  driver.frames(2);
  // Two volumes lie in the same place; leaving one of them must not end the swimming.
  first->destroy();
  driver.frames(2);
  EXPECT_TRUE(player().inWater());
  EXPECT_EQ(player().jumpForce, 5.5f);
  EXPECT_EQ(player().rig->gravityScale, 1);
  driver.key("right", 20);
  EXPECT_FALSE(player().inWater());
  EXPECT_EQ(player().jumpForce, 15.5f);
  EXPECT_EQ(player().jumpForceDecValue, 4);
  EXPECT_EQ(player().rig->gravityScale, 3);
}

TEST_F(Water, BodiesGetTheGravityOfTheStar) {
  enter(hall);
  CommonStatus::starIs = CommonStatus::STAR_IS_MOON;
  const auto body = cell<Body>("Obj/ボム", 'b');
  const auto water = cell("Water/水ブロック", 'b');
  driver.frames(2);
  EXPECT_EQ(body->gravityScale, 0.25f);
  water->destroy();
  driver.frames(2);
  EXPECT_EQ(body->gravityScale, 0.5f);
  // The star is shared status that outlives this test, so it is put back.
  CommonStatus::starIs = CommonStatus::STAR_IS_EARTH;
}

TEST_F(Water, FloatsBobAtTheSurfaceAlsoUnderThePlayer) {
  enter(hall);
  cell("Water/水面", 'c');
  const auto crate = cell("Water/木箱", 'b');
  const auto ball = cell("Water/ほしうき", 'a');
  // Lets the floats settle first; after that the player's weight may move the crate by less than
  // 0.5.
  driver.frames(300);
  putPlayer(where(*crate) + Vec2{0, 1});
  for (int i = 0; i < 200; i++) {
    driver.frames(1);
    ASSERT_NEAR(where(*crate).y, at('c').y, 0.5f);
    ASSERT_NEAR(where(*ball).y, at('c').y, 0.3f);
  }
}

TEST_F(Water, TheFreezeRodMakesAFootholdThatMelts) {
  enter(hall);
  cell("Water/水面", 'c');
  const auto shot = shoot(at('c') + Vec2{0, 1}, {0, -0.1f});
  // The name is what makes this plain shot freeze the water.
  shot->object().setName("フリーズロッド");
  driver.untilObject("氷柱", 20);
  const auto pillar = World::find("氷柱");
  const Vec2 made = where(*pillar);
  putPlayer(made + Vec2{0, 0.95f});
  driver.frames(180);
  EXPECT_FALSE(shot);
  EXPECT_NEAR(where(*pillar).y, made.y, 0.05f);
  EXPECT_GT(position().y, made.y + 0.8f);
  shoot(made, {})->isMeltBeam = true;
  driver.frames(2);
  EXPECT_FALSE(pillar);
}

TEST_F(Water, ASwitchBringsTheLevelToItsHeight) {
  enter(hall);
  const auto water = cell<Volume>("Water/水面", 'c');
  cell("Water/水位スイッチ", 'a');
  driver.key("right", 25);
  EXPECT_TRUE(water->movingDown && water->suiihendouSEFlg);
  driver.frames(60);
  EXPECT_NEAR(where(*water).y, at('a').y, 0.06f);
  EXPECT_FALSE(water->suiihendouSEFlg);
}

TEST_F(Water, BubblesComeAtTheirIntervalAndCanBeSwumIn) {
  enter(hall);
  const auto maker = cell<Volume>("Water/シャボン生成ブロック", 'b');
  maker->bubbleCreateTime = 10;
  // 36 frames hold three intervals of 10, with some room for delays, but not a fourth.
  driver.frames(12 * 3);
  EXPECT_EQ(World::findAll("シャボン玉").size(), 3u);
  putPlayer(where(*World::find("シャボン玉")));
  driver.frames(2);
  EXPECT_TRUE(player().inWater());
}

TEST_F(Water, ScrewsTurnInPlaceAtTheirSpeed) {
  enter(hall);
  const auto screw = cell<AddRotateForceScript>("Water/Lスクリュー", 'c');
  screw->RotateVelocity = -90;
  driver.frames(30);
  // A turn of -90 from 0 reads as 270.
  EXPECT_NEAR(screw->object().angle(), 270, 3);
  EXPECT_LT((where(*screw) - at('c')).length(), 0.01f);
}

}  // namespace
