/*
 * Places enemies in a stage and checks damage, walking, death and the phases of those that jump,
 * fly or crush. Hits come from shots that `shoot` puts on or beside an enemy, while the phase
 * tests lure an enemy by moving the player near it and then take him away again. Waits through
 * `framesUntil` give exact frame counts where timing matters and a bound above zero where it only
 * has to happen.
 */
#include "action/gimmicks/ActionFieldEnemyScript.h"
#include "action/gimmicks/ActionFieldJumpFlyScript.h"
#include "action/gimmicks/BodyDrivers.h"
#include "action/gimmicks/GimmickTest.h"
#include "action/gimmicks/Hazards.h"
#include "field/Direction.h"

namespace {

using StageEnemies = GimmickTest;
using Enemy = ActionFieldEnemyScript;

TEST_F(StageEnemies, HitsCountUnlessSomethingProtects) {
  // The enemy starts with 5 points, so 2 damage leaves 3. An invulnerable one ignores 4 but dies
  // from 5, and on a star even 9 does nothing.
  const struct {
    const char* name;
    int damage, team;
    bool muteki, hasStar;
    int hp;
  } cases[] = {
      {"plain", 2, FieldDamageScript::TEAM_MIKATA, false, false, 3},
      {"electric", 1, FieldDamageScript::TEAM_ELECTRIC, false, false, 4},
      {"an enemy's", 2, FieldDamageScript::TEAM_ENEMY, false, false, 5},
      {"too weak for an invulnerable one", 4, FieldDamageScript::TEAM_MIKATA, true, false, 5},
      {"strong enough", 5, FieldDamageScript::TEAM_MIKATA, true, false, 0},
      {"on a star", 9, FieldDamageScript::TEAM_MIKATA, false, true, 5},
  };
  for (const auto& c : cases) {
    enter(hall);
    const auto enemy = cell<Enemy>("Enemy/ぽ", 'b');
    enemy->muteki = c.muteki;
    enemy->Stawaring = c.hasStar;
    // The shot stands still inside the enemy for all three frames, so a hit that repeated would
    // leave fewer points. The team is replaced before the first frame runs.
    shoot(at('b'), {}, c.damage)->get<FieldDamageScript>()->team = c.team;
    driver.frames(3);
    EXPECT_EQ(enemy->hp, c.hp) << c.name;
    EXPECT_EQ(enemy->deathed, c.hp == 0) << c.name;
  }
}

TEST_F(StageEnemies, AHitKnocksBackBrieflyAndTheFlashEnds) {
  enter(hall);
  const auto enemy = cell<Enemy>("Enemy/ぽ", 'b');
  // With its own walking stopped, the shift to the right comes from the knockback alone.
  enemy->get<FieldTrapMoveGroundScript>()->moveSpd = 0;
  shoot(at('b') - Vec2{0.5f, 0}, {}, 1);
  driver.frames(1);
  // The flash begins with the picture fully transparent; after it the alpha must be back at 1.
  EXPECT_EQ(enemy->image->color.a, 0);
  driver.frames(65);
  EXPECT_NEAR(where(*enemy).x, at('b').x + 0.4f, 0.2f);
  EXPECT_EQ(enemy->image->color.a, 1);
  EXPECT_FALSE(enemy->damaging);
}

TEST_F(StageEnemies, WalkersTurnAtWallsAndLedges) {
  // The upper platform covers columns 6 to 9, with a wall on its left end and a drop on its right.
  enter({"############",  //
         "#..........#",  //
         "#.....#.a..#",  //
         "#.....####.#",  //
         "#.@........#",  //
         "############"});
  const auto enemy = cell("Enemy/ぽ", 'a');
  // Both start beyond the possible range, so the first frame replaces them.
  float left = 100, right = 0;
  for (int i = 0; i < 400; i++) {
    driver.frames(1);
    left = std::min(left, where(*enemy).x);
    right = std::max(right, where(*enemy).x);
  }
  // The wall ends at x = 7 and the platform at x = 10: the walker turns 0.4 from the wall and 0.2
  // before the drop.
  EXPECT_NEAR(left, 7.4f, 0.1f);
  EXPECT_NEAR(right, 9.8f, 0.15f);
  EXPECT_NEAR(where(*enemy).y, at('a').y, 0.05f);
}

TEST_F(StageEnemies, AFigureFacesItsWayAndWalksOnBrieflyAfterItStops) {
  enter(hall);
  const auto figure = cell<ActionFieldCharaAnimScript>("Enemy/ぽ", 'a');
  const auto mover = figure->get<FieldTrapMoveGroundScript>();
  mover->headFor(direction::left);
  driver.frames(15);
  mover->moveSpd = 0;
  // Counted from the stop, so the walking picture outlasts the movement by 10 frames.
  EXPECT_EQ(framesUntil([&] { return !figure->walkAnime; }), 10);
  EXPECT_EQ(figure->charaSpriteRenderer->sprite.index(), 10);
}

TEST_F(StageEnemies, EachDeathLeavesWhatItShould) {
  enter(hall);
  const auto falling = cell<Enemy>("Enemy/ぽ", 'a');
  const auto burning = cell<Enemy>("Enemy/MORAL-B84", 'c');
  const auto rich = cell<Enemy>("Enemy/メルトゲル_コイン入り", 'b');
  // One frame lets the enemies start up before they die.
  driver.frames(1);
  // `rich` is listed twice: a second death must not drop a second coin.
  for (const auto& enemy : {falling, burning, rich, rich}) enemy->death();
  driver.frames(100);
  EXPECT_LT(where(*falling).y, -2);
  EXPECT_TRUE(falling->object().isActive());
  // The falling one stays active through 100 frames and is switched off in the next, whereas the
  // burning one is destroyed and its reference is empty.
  driver.frames(1);
  EXPECT_FALSE(falling->object().isActive());
  EXPECT_FALSE(burning);
  EXPECT_FALSE(rich->object().isActive());
  EXPECT_EQ(World::findAll("モララコイン_落下").size(), 1u);
}

TEST_F(StageEnemies, ACarriedBlockIsRiddenAndStaysAfterTheDeath) {
  enter(hall);
  const auto enemy = cell<Enemy>("Enemy/ブロックマジックソーダ", 'a');
  const auto block = enemy->blockObjs.at(0);
  const int hp = hearts().hp;
  // High enough to land on the carried block instead of touching the enemy, so the hearts must
  // stay unchanged.
  putPlayer(at('a') + Vec2{0, 1.73f});
  driver.frames(50);
  EXPECT_GT(position().x, at('a').x + 1.5f);
  EXPECT_NEAR(position().x, where(*block).x, 0.3f);
  EXPECT_EQ(hearts().hp, hp);
  enemy->death();
  driver.frames(60);
  // Without its carrier the block comes to rest in the floor row, with the player still on top.
  EXPECT_NEAR(where(*block).y, at('a').y, 0.05f);
  EXPECT_NEAR(position().y, at('a').y + 0.9f, 0.1f);
}

TEST_F(StageEnemies, HopperJumpsAtItsInterval) {
  enter(hall);
  const auto hop = cell<AddForceTimeSpanScript>("Enemy/てぃむぽっぽ", 'b');
  const auto rises = [&] { return hop->rb2->velocity.y > 8; };
  EXPECT_EQ(framesUntil(rises), 41);
  // The jump is already under way while the standing picture still shows; the rising one follows
  // within five frames.
  EXPECT_EQ(hop->targetSpriteRenderer->sprite, hop->StopSprite.at(0));
  driver.frames(5);
  EXPECT_EQ(hop->targetSpriteRenderer->sprite, hop->UpSprite.at(0));
  // Together with the five frames before it this makes 40 from jump to jump.
  EXPECT_EQ(framesUntil(rises), 35);
}

TEST_F(StageEnemies, FlyerWaitsForThePlayerFiresOnceAndGlides) {
  using Phase = ActionFieldJumpFlyScript::Phase;
  enter(hall);
  const auto flyer = cell<ActionFieldJumpFlyScript>("Enemy/またんき", 'b');
  driver.frames(60);
  EXPECT_EQ(flyer->JumpPhase, Phase::Wait);
  putPlayer(at('b') - Vec2{1.5f, 0});
  ASSERT_GT(framesUntil([&] { return flyer->JumpPhase == Phase::Droping; }), 0);
  // Taken away so that his nearness can't set off another round.
  putPlayer(at('@'));
  driver.frames(2);
  EXPECT_EQ(World::findAll("またんきファイア").size(), 2u);
  float fastestFall = 0;
  EXPECT_GT(framesUntil([&] {
              // The condition runs once per frame, so it also records the steepest fall on the
              // way. Staying above -3.6 for over 40 frames is gliding and not falling freely.
              fastestFall = std::min(fastestFall, flyer->JumpTarget->velocity.y);
              return flyer->JumpPhase == Phase::DroppedWait;
            }),
            40);
  EXPECT_GT(fastestFall, -3.6f);
  driver.frames(100);
  EXPECT_EQ(flyer->JumpPhase, Phase::Wait);
}

TEST_F(StageEnemies, CrusherBreaksThroughWeakBlocksAndClimbsBack) {
  using Phase = ActionFieldAramakiScript::ActPhase;
  enter({"#########",  //
         "#.......#",  //
         "#...c...#",  //
         "#.......#",  //
         "#.......#",  //
         "#@..a...#",  //
         "#########"});
  const auto crusher = cell<ActionFieldAramakiScript>("Enemy/荒巻", 'c');
  const auto block = cell("Special/ひび割れブロック", 'a');
  driver.frames(30);
  EXPECT_EQ(crusher->actPhase, Phase::Wait);
  // Near enough to set off the drop, but beside the column of the crusher and the block.
  putPlayer(at('a') - Vec2{1.3f, 0});
  ASSERT_GT(framesUntil([&] { return crusher->actPhase == Phase::DropEnd; }), 0);
  EXPECT_FALSE(block);
  // It ends in the cell that the block had filled, so the block broke without stopping it.
  EXPECT_NEAR(where(*crusher).y, 1.6f, 0.15f);
  putPlayer(at('@'));
  EXPECT_EQ(framesUntil([&] { return crusher->actPhase == Phase::Up; }), 31);
  ASSERT_GT(framesUntil([&] { return crusher->actPhase == Phase::Wait; }), 0);
  // It has to climb back to its starting height before it waits again.
  EXPECT_NEAR(where(*crusher).y, at('c').y, 0.11f);
}

}  // namespace
