/*
 * Places spikes, shots, bombs, launchers, stones and needles in the hall and checks what they do
 * to the player, to enemies and to each other. A test enters the hall, puts templates at the
 * letters of its map, lets frames pass or holds a key, and then reads positions, counts and script
 * fields. The order matters: script fields are set before the frames in which the script acts on
 * them. References to objects turn false once the object is gone, which is how disappearance is
 * tested.
 */
#include "action/gimmicks/ActionFieldEnemyScript.h"
#include "action/gimmicks/ActionFieldHassyadaiScript.h"
#include "action/gimmicks/BodyDrivers.h"
#include "action/gimmicks/ContactScripts.h"
#include "action/gimmicks/GimmickTest.h"
#include "action/gimmicks/Hazards.h"
#include "core/status/Field.h"

namespace {

using Hazards = GimmickTest;
using Launcher = ActionFieldHassyadaiScript;

TEST_F(Hazards, SpikesAndCactiHurtThePlayer) {
  for (const char* row : {"Hari/針↑", "Hari/でか針←", "Hari/文字針↓", "Cave/鍾乳石2→", "Desert/サボテン_子",
                          "Water/とげうき", "Enemy/ジサクジエン"}) {
    enter(hall);
    cell(row, 'a');
    const int hp = hearts().hp;
    driver.key("right", 25);
    // Exactly one point may go, so a row that hurts twice within the 25 frames fails as well.
    EXPECT_EQ(hearts().hp, hp - 1) << row;
  }
}

TEST_F(Hazards, ShootingSpikeFliesOnceThePlayerIsBeforeIt) {
  enter(hall);
  const auto missing = cell("Hari/発射でか針→", 'b');
  const auto aiming = cell("Hari/発射文字針←", 'b');
  driver.frames(5);
  // Set only after five frames in which the spike can start. It stays set for the other 60, and
  // still the aiming spike has to end left of x = 0.
  CommonStatus::fieldStop = true;
  driver.frames(60);
  EXPECT_EQ(where(*missing), at('b'));
  EXPECT_LT(where(*aiming).x, 0);
  EXPECT_NEAR(where(*aiming).y, at('b').y, 0.01f);
}

TEST_F(Hazards, OnlyADamagingShotLightsABombAndItsBlastLightsOthers) {
  enter(hall);
  const auto bomb = cell<ActionFieldBombScript>("Obj/ボム", 'b');
  const auto next = place("CustomMap/Cell/Obj/ボム", at('b') + Vec2{1.5f, 0})->get<ActionFieldBombScript>();
  shoot(at('b'), {});
  driver.frames(5);
  EXPECT_EQ(bomb->bombMode, ActionFieldBombScript::BOMB_MODE_OFF);
  shoot(at('b'), {}, 1);
  driver.frames(1);
  // Counts from the frame after the hit until the bomb is gone. Its neighbour may only be lit two
  // frames later, so a blast that removed it at once would fail.
  EXPECT_EQ(framesUntil([&] { return !bomb; }), 51);
  driver.frames(2);
  EXPECT_EQ(next->bombMode, ActionFieldBombScript::BOMB_MODE_ON);
}

TEST_F(Hazards, LauncherChoosesItsSide) {
  using Ptn = Launcher::HassyaPtn;
  // The player's place is relative to the launcher, and the shot leaves along the launcher's
  // turned axis. With ToLeft at -45 degrees, left (-1, 0) turns into (-0.707, 0.707). With
  // ToPlayer at 90 degrees, the two sides are (0, 1) and (0, -1), and a player at (2, -2) is on
  // the second. A player almost in the middle (0.2) or too far off (7.5) gets no shot.
  const struct {
    Ptn pattern;
    float angle;
    Vec2 player, direction;  // no direction: no shot
  } cases[] = {
      {Ptn::ToPlayer, 0, {-2, -2}, {-1, 0}}, {Ptn::ToPlayer, 0, {0.2f, -2}, {}},
      {Ptn::OnlyRight, 0, {0, -2}, {1, 0}},  {Ptn::ToRight, 0, {-2, -2}, {}},
      {Ptn::ToLeft, 0, {2, -2}, {}},         {Ptn::ToLeft, -45, {-2, -2}, {-0.707f, 0.707f}},
      {Ptn::ToPlayer, 90, {2, -2}, {0, -1}}, {Ptn::OnlyLeft, 0, {7.5f, -2}, {}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    enter(hall);
    putPlayer(at('c') + c.player);
    const auto launcher = cell<Launcher>("Trap/発射台", 'c');
    launcher->_HassyaPtn = c.pattern;
    launcher->AngleShaft->setAngle(c.angle);
    launcher->HassyaTimeSpan = 10;
    // Fifteen frames hold one interval of 10 but not two, so one shot at most is expected.
    driver.frames(15);
    ASSERT_EQ(launcher->hassyaObjs.size(), c.direction == Vec2() ? 0u : 1u);
    if (c.direction == Vec2()) continue;
    const Vec2 from = where(*launcher->hassyaObjs[0]);
    driver.frames(1);
    EXPECT_LT((where(*launcher->hassyaObjs[0]) - from - c.direction * 0.16f).length(), 0.002f);
  }
}

TEST_F(Hazards, LauncherRecyclesIronBallsAndTrashesOldShots) {
  enter(hall);
  const auto launcher = cell<Launcher>("Trap/発射台", 'c');
  launcher->HassyaTimeSpan = 10;
  launcher->SeizonJikan = 0;
  // Each round of 12 frames has room for one shot. The count falls from three to two in the fourth
  // round, so balls are cleared as new ones come instead of piling up.
  for (const size_t alive : {1, 2, 3, 2, 3}) {
    driver.frames(12);
    EXPECT_EQ(World::findAll("鉄球").size(), alive);
  }
  launcher->SeizonJikan = 100;
  launcher->DoujiKosu = 4;
  driver.frames(12);
  // Stops further shots, so that the newest ball stays the last in the list while its 100 frames
  // run out.
  launcher->HassyaTimeSpan = 1000;
  const auto last = launcher->hassyaObjs.back();
  EXPECT_NEAR(framesUntil([&] { return !last->isActive(); }), 101, 1);
}

TEST_F(Hazards, LauncherFiresEveryKindAndNothingForNone) {
  for (int kind = 0; kind < 33; kind++) {
    SCOPED_TRACE(kind);
    enter(hall);
    const auto launcher = cell<Launcher>("Trap/発射台", 'c');
    launcher->hassyaPrefabIndex = kind;
    launcher->_HassyaPtn = Launcher::HassyaPtn::OnlyRight;
    // With the counter already at the full span, the first shot comes within the 15 frames below.
    launcher->hassyaTimeSpanCnt = launcher->HassyaTimeSpan;
    driver.frames(15);
    ASSERT_EQ(launcher->hassyaObjs.size(), kind == 0 ? 0u : 1u);
    if (kind == 0) continue;
    EXPECT_GT(where(*launcher->hassyaObjs[0]->getBelow<Collider>()).x, at('c').x + 2);
  }
}

TEST_F(Hazards, AStoneFiredToTheLeftComesBackFromTheWall) {
  enter(hall);
  putPlayer(at('b') + Vec2{1, 0});
  const auto launcher = cell<Launcher>("Trap/発射台", 'c');
  launcher->hassyaPrefabIndex = 5;
  launcher->_HassyaPtn = Launcher::HassyaPtn::OnlyLeft;
  ASSERT_GT(framesUntil([&] { return !launcher->hassyaObjs.empty(); }), 0);
  const auto stone = launcher->hassyaObjs[0];
  EXPECT_GT(framesUntil([&] { return where(*stone).x > at('c').x + 2; }, 90), 0);
}

TEST_F(Hazards, StonesAreKickedByThePlayerAndByKickersOnly) {
  for (const auto& [row, kicks] : {std::pair("", true), {"Enemy/ジサクジエン", true}, {"Enemy/ぽ", false}}) {
    enter(hall);
    const auto stone = cell<FieldTrapMoveGroundScript>("Obj/カーリンググリーン", 'b');
    if (*row)
      cell(row, 'a');
    else
      driver.key("right", 70);
    // A negative result means that the 200 frames ran out, which is what a cell that doesn't kick
    // must give.
    EXPECT_EQ(framesUntil([&] { return where(*stone).x > at('b').x + 3; }, 200) >= 0, kicks) << row;
  }
}

TEST_F(Hazards, TheSunlightStoneDriesWaterUpAndStrikesEnemies) {
  enter(hall);
  cell("Obj/カーリングサンライト", 'a');
  const auto water = cell("Water/水ブロック", 'b');
  const auto enemy = place("CustomMap/Cell/Enemy/ぽ", at('b') + Vec2{3, 0})->get<ActionFieldEnemyScript>();
  driver.key("right", 20);
  EXPECT_GT(framesUntil([&] { return !water && enemy->deathed; }, 300), 0);
}

TEST_F(Hazards, BlackHoleSparesThePlayerAndTheGround) {
  enter(hall);
  const auto victim = cell("Special/クレセントブロック", 'a');
  const auto ground = cell("Special/クレセントブロック", 'b');
  // Both blocks come from the same template, so the name alone has to save this one.
  ground->setName("土グラウンド");
  for (const char letter : {'@', 'a', 'b'})
    place("CustomMap/Cell/Water/木箱", at(letter) + Vec2{0, 1.5f})->add<ActionFieldBlackHoleScript>();
  driver.frames(90);
  EXPECT_FALSE(victim);
  EXPECT_TRUE(ground && World::find("Player") && World::find("物マップ"));
}

TEST_F(Hazards, LimiterCapsEachAxisByItself) {
  enter(hall);
  const auto body = GameObject::make("Fast")->add<Body>();
  body->gravityScale = 0;
  body->velocity = {3, -30};
  body->object().setPosition({-20, 0});
  body->object().add<VelocityLimiter>();
  driver.frames(1);
  // Only y is cut. Shortening the whole vector to 15.5 would also have brought x from 3 down to
  // about 1.55.
  EXPECT_EQ(body->velocity, (Vec2{3, -15.5f}));
}

TEST_F(Hazards, NeedlesTurnElectricInAWallAndRemoveEachOther) {
  const auto needle = [](Vec2 from, float speed) {
    const auto object = GameObject::make("Needle");
    object->setPosition(from);
    gimmickParts::box(*object, {0.4f, 0.1f});
    const auto script = object->add<ActionFieldSyurikenScript>();
    script->damageScript = gimmickParts::hurts(*object, 1, FieldDamageScript::TEAM_MIKATA);
    script->MoveTarget = object->add<Body>();
    script->SyurikenForce = {speed, 0};
    return script;
  };
  enter(hall);
  const auto first = needle(at('c'), 12);
  driver.frames(5);
  EXPECT_EQ(first->damageScript->team, FieldDamageScript::TEAM_MIKATA);
  driver.frames(60);
  EXPECT_EQ(first->damageScript->team, FieldDamageScript::TEAM_ELECTRIC);
  // Starts one unit to the left of the stuck needle and flies right, into it. Both have to be gone
  // afterwards.
  const auto second = needle(where(*first) - Vec2{1, 0}, 12);
  driver.frames(10);
  EXPECT_FALSE(first || second);
}

}  // namespace
