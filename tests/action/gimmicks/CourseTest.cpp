/*
 * Puts footholds, platforms, pipes, barrels, warps, a checkpoint and a goal into the hall and
 * checks how they move, hold or release the player. A test places the objects, sets the player on
 * or above them and then either runs a fixed number of frames or waits with `framesUntil`. Columns
 * of the hall matter: c lies above a, so a player put at c falls towards a. Static counters and
 * hooks outlive a stage, so tests compare differences or put values back.
 */
#include "action/ActionStage.h"
#include "action/gimmicks/ActionFieldTaruScript.h"
#include "action/gimmicks/ContactScripts.h"
#include "action/gimmicks/Footholds.h"
#include "action/gimmicks/GimmickTest.h"
#include "core/status/Field.h"
#include "core/status/Position.h"
#include "engine/map/TileRenderer.h"

namespace {

using Course = GimmickTest;
using Barrel = ActionFieldTaruScript;

TEST_F(Course, TimedFootholdCyclesAlsoWhileTheFieldIsStopped) {
  enter(hall);
  const auto block = cell<Collider>("Special/スケスケブロック", 'c');
  const auto star = cell<ActionFieldKieruAshibaScript>("Planet/星", 'b');
  // With no display time set the star stays solid throughout, in contrast to the block beside it.
  star->displayTime = 0;
  CommonStatus::fieldStop = true;
  EXPECT_EQ(framesUntil([&] { return block->get<SpriteRenderer>()->color.a < 1; }), 52);
  // The picture starts to fade 11 frames before the collider goes, so the foothold still carries
  // during the warning.
  EXPECT_EQ(framesUntil([&] { return !block->isEnabled(); }), 11);
  EXPECT_TRUE(star->get<Collider>()->isEnabled());
  EXPECT_EQ(framesUntil([&] { return block->isEnabled(); }), 51);
}

TEST_F(Course, AWholeTileMapCanVanish) {
  enter(hall);
  // The script sits on the map above the layer, so one script has to fade and disable the tiles
  // together.
  World::find("物マップ")->getUpwards<TileMap>()->object().add<ActionFieldKieruAshibaScript>();
  driver.frames(58);
  EXPECT_LT(World::any<TileRenderer>()->color.a, 0.5f);
  // More than half faded, the floor still holds the player; 15 frames later he has fallen through.
  EXPECT_GT(position().y, 1);
  driver.frames(15);
  EXPECT_LT(position().y, 1);
}

TEST_F(Course, SpawnedCoinsCountOnce) {
  enter(hall);
  const int before = ActionStage::CoinNum;
  // The number is set after `add`, so the script must not use it before its first frame. Exactly 3
  // more means that no coin is counted again when it is collected.
  GameObject::make("Coins")->add<ActionFieldAutoStartObjScript>()->CoinNum = 3;
  driver.frames(5);
  EXPECT_EQ(ActionStage::CoinNum, before + 3);
}

TEST_F(Course, CrescentBlockDropsThePlayerAndComesBack) {
  using Phase = ActionFieldCrescentBlockScript::Phase;
  enter(hall);
  const auto block = cell<ActionFieldCrescentBlockScript>("Special/クレセントブロック", 'c');
  // With nobody on it the block must not start its cycle.
  driver.frames(30);
  EXPECT_EQ(block->HidePhase, Phase::View);
  putPlayer(at('c') + Vec2{0, 1});
  // The lower bound rules out both an immediate drop and the -1 of a wait that ran out.
  ASSERT_GT(framesUntil([&] { return block->HidePhase == Phase::Hide; }), 20);
  EXPECT_EQ(framesUntil([&] { return block->HidePhase == Phase::Viewing; }), 101);
  EXPECT_LT(position().y, at('a').y);
  driver.frames(21);
  EXPECT_EQ(block->HidePhase, Phase::View);
}

TEST_F(Course, PlatformsCarryThePlayerEveryWay) {
  for (const char* row : {"Dai/移動台", "Dai/長い移動台", "Dai/茶碗移動台"}) {
    SCOPED_TRACE(row);
    enter(hall);
    const auto platform = cell<FieldTrapMoveGroundScript>(row, 'c');
    platform->moveDirect = {direction::right, direction::down, direction::left, direction::up};
    platform->moveValue = 1.5f;
    // At rest until the player has settled, so that `seat` is his true offset from the platform.
    platform->moveSpd = 0;
    putPlayer(at('c') + Vec2{0, 1});
    driver.frames(30);
    const Vec2 seat = position() - where(*platform);
    platform->moveSpd = 0.2f;
    for (int i = 0; i < 100; i++) {
      driver.frames(1);
      // Checked after every single frame, as a lag at a turn would even out again by the end.
      ASSERT_LT((position() - where(*platform) - seat).length(), 0.03f) << i;
    }
  }
}

TEST_F(Course, APipeIsEnteredOnlyWithoutItsPlug) {
  for (const bool isPlugged : {true, false}) {
    enter(hall);
    // The plug decides where the fall from c ends: on top of the pipe, 0.9 above the cell's
    // centre, or one unit lower inside it.
    cell("Pipe/縦パイプ_頭", 'a')->child("RotateParent/詰め物")->setActive(isPlugged);
    putPlayer(at('c'));
    driver.frames(60);
    EXPECT_NEAR(position().y, at('a').y + (isPlugged ? 0.9f : -0.1f), 0.05f);
  }
}

TEST_F(Course, BarrelFiresAlongItsAxisAtAButtonOrKey) {
  // Angles run counterclockwise from straight up, so 90 fires to the left and -90 to the right, at
  // a speed of 25.
  const struct {
    float angle;
    Vec2 velocity;
    const char* key;  // none: the jump button
  } cases[] = {{0, {0, 25}, "x"}, {90, {-25, 0}, nullptr}, {-90, {25, 0}, "z"}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.angle);
    enter(hall);
    const auto barrel = cell<Barrel>("Taru/バレル", 'c');
    // A turning barrel would have left the angle under test before the shot.
    barrel->RotateSpeed = 0;
    barrel->RotateTarget->setAngle(c.angle);
    // Held by reference because the barrel deactivates the player's object while he is inside.
    const Ref<ActionFieldPlayerScript> hero = player();
    putPlayer(at('c'));
    driver.frames(30);
    ASSERT_TRUE(hero->inTaru && !hero->object().isActive());
    c.key ? driver.key(c.key, 1) : driver.hold("JumpButton", 1);
    EXPECT_LT((hero->rig->velocity - c.velocity).length(), 2.5f);
    EXPECT_TRUE(hero->bombarding());
    // Otherwise the barrel could catch him again before the flight has ended.
    barrel->object().get<Collider>()->setEnabled(false);
    EXPECT_GT(framesUntil([&] { return !hero->bombarding(); }, 60), 0);
    EXPECT_EQ(hero->object().angle(), 0);
    EXPECT_FALSE(hero->isForceVelocityChanging);
  }
}

TEST_F(Course, AutoBarrelsPassThePlayerOnAndTakeHimOutOfWater) {
  enter(hall);
  const Ref<ActionFieldPlayerScript> hero = player();
  const auto first = cell<Barrel>("Taru/オートバレル", 'a');
  const auto second = cell<Barrel>("Taru/オートバレル", 'c');
  // Without a waiting time each barrel fires as soon as it has caught him: the lower one into the
  // upper one, and that one onwards.
  first->autoBombardMilliSecound = second->autoBombardMilliSecound = 0;
  cell("Water/水ブロック", 'a');
  putPlayer(at('a'));
  ASSERT_GT(framesUntil([&] { return hero->bombardingTaru == Ref<Component>(second); }, 30), 0);
  driver.frames(1);
  EXPECT_TRUE(hero->isForceVelocityChanging);
  // He started in the water cell at a, so the barrels must also end its effect and leave the
  // gravity scale at 3.
  EXPECT_FALSE(hero->inWater());
  EXPECT_EQ(hero->rig->gravityScale, 3);
}

TEST_F(Course, BarrelIgnoresALargePlayerAndLetsGoWhenItIsDestroyed) {
  enter(hall);
  const Ref<ActionFieldPlayerScript> hero = player();
  hero->object().setScale({1.2f, 1.2f, 1});
  // Placed on the player's own cell: at scale 1.2 he touches it without being taken, and back at 1
  // he is.
  const auto barrel = cell("Taru/バレル", '@');
  driver.frames(3);
  EXPECT_FALSE(hero->inTaru);
  hero->object().setScale({1, 1, 1});
  driver.frames(3);
  EXPECT_TRUE(hero->inTaru);
  barrel->destroy();
  driver.frames(2);
  EXPECT_TRUE(hero->object().isActive() && !hero->inTaru);
}

TEST_F(Course, WarpSendsOnlyWithinItsGroupAndNotStraightBack) {
  enter(hall);
  // No other warp has group "2", so the player falls past the hole onto the pad below, which sends
  // him to b.
  cell<ActionFieldWarpScript>("Warp/ワープホール", 'c')->WarpGroup = "2";
  cell("Warp/ワープパッド", 'a');
  cell("Warp/ワープパッド", 'b');
  putPlayer(at('c'));
  ASSERT_GT(framesUntil([&] { return position().x > at('a').x + 1; }), 5);
  EXPECT_EQ(player().rig->velocity.y, 0);
  // Standing on the pad at b must not send him back. Only stepping off to the right and returning
  // does.
  driver.frames(60);
  EXPECT_NEAR(position().x, at('b').x, 0.1f);
  driver.key("right", 7);
  driver.key("left", 5);
  EXPECT_NEAR(position().x, at('a').x, 0.6f);

  // In 15 frames the beam flies 1.5 and would end half a unit left of b. A place left of a, four
  // columns away, is reached only by a warp.
  const auto beam = shoot(at('b') + Vec2{1, -0.2f}, {-0.1f, 0});
  driver.frames(15);
  EXPECT_LT(where(*beam).x, at('a').x);
}

TEST_F(Course, AWarpStopsWhatIsAlmostAtRest) {
  enter(hall);
  const auto warp = cell<ActionFieldWarpScript>("Warp/ワープパッド", 'a');
  cell("Warp/ワープパッド", 'b');
  const auto ball = GameObject::make("Ball");
  const auto body = ball->add<Body>();
  // Squared, 1e-30 underflows to zero in a float, so dividing by such a length would give values
  // that are not numbers and compare unequal to zero.
  body->velocity = {1e-30f, 1e-30f};
  warp->warp(*ball, false);
  EXPECT_EQ(body->velocity, Vec2());
}

TEST_F(Course, CheckpointAndGoalAnswerThePlayerOnce) {
  enter(hall);
  int goals = 0;
  // The hooks are global; the copy is put back before the final checks so that later tests don't
  // call the local counter.
  const ActionHooks hooks = actionHooks;
  actionHooks.Goal = [&] { goals++; };
  ActionFieldTyukanScript::IsTyukanSaved = false;
  const auto checkpoint = cell("Point/中間地点", 'a');
  cell("Point/ゴールフラグ", 'b');
  // The shot flies 6 units, past both the checkpoint and the goal, and may trigger neither.
  shoot(at('a'), {0.2f, 0});
  driver.frames(30);
  EXPECT_TRUE(checkpoint && goals == 0);
  driver.key("right", 90);
  // Back over the goal, which must not count a second time.
  driver.key("left", 40);
  actionHooks = hooks;
  EXPECT_FALSE(checkpoint);
  // Reads the flag and clears it in one step, so the saved checkpoint doesn't reach later tests.
  EXPECT_TRUE(std::exchange(ActionFieldTyukanScript::IsTyukanSaved, false));
  // What is stored is where the player stood when he touched it, about 0.6 before its centre as he
  // came from the left.
  EXPECT_NEAR(CommonStatus::loadFieldCustomTyukanPositionVector("FieldCustom", 0, 0, 0).x, at('a').x - 0.6f, 0.2f);
  EXPECT_EQ(goals, 1);
}

}  // namespace
