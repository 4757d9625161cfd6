/*
 * Fires small shots into the hall and checks how long they live, how they bounce and what they do
 * to walls, tiles and bubbles. Tests shoot, set flags on the returned beam before the next frame
 * runs, advance some frames and then look at the beam's position or whether its reference is
 * empty. Tables hold the variants, and most loops enter the hall anew for each so that nothing is
 * left from the last one.
 */
#include "action/blocks/Electric.h"
#include "action/gimmicks/GimmickTest.h"
#include "core/status/Field.h"

namespace {

using Beams = GimmickTest;
using Beam = FieldBeamScript;

TEST_F(Beams, LiveTheirTimeAndStandStillWithTheField) {
  enter(hall);
  const auto beam = shoot(at('c'), {0.01f, 0});
  int removals = 0;
  beam->destroyAct = [&] { removals++; };
  // A stopped field must halt both the movement and the lifetime: the 50 frames here do not
  // shorten the 121 counted after it.
  CommonStatus::fieldStop = true;
  driver.frames(50);
  EXPECT_EQ(where(*beam), at('c'));
  CommonStatus::fieldStop = false;
  EXPECT_EQ(framesUntil([&] { return !beam; }), 121);
  EXPECT_EQ(removals, 1);
}

TEST_F(Beams, SlopesTurnThemAndFlatSidesSendThemBack) {
  // A slope named by two directions sends a beam that meets it out along one of them: with
  // UP_RIGHT, leftward flight turns up and downward flight turns right. From behind, as with {1,
  // 0}, the beam goes straight back. The unknown kind 9 leaves the speed as it is.
  const struct {
    int type;
    Vec2 in, out;
  } cases[] = {
      {Beam::BOUND_TYPE_NONE, {1, 2}, {-1, -2}},
      {Beam::BOUND_TYPE_UP_RIGHT, {-1, 0}, {0, 1}},
      {Beam::BOUND_TYPE_UP_RIGHT, {0, -1}, {1, 0}},
      {Beam::BOUND_TYPE_UP_RIGHT, {1, 0}, {-1, 0}},
      {Beam::BOUND_TYPE_RIGHT_DOWN, {-1, 0}, {0, -1}},
      {Beam::BOUND_TYPE_RIGHT_DOWN, {0, 1}, {1, 0}},
      {Beam::BOUND_TYPE_DOWN_LEFT, {1, 0}, {0, -1}},
      {Beam::BOUND_TYPE_DOWN_LEFT, {0, 1}, {-1, 0}},
      {Beam::BOUND_TYPE_LEFT_UP, {1, 0}, {0, 1}},
      {Beam::BOUND_TYPE_LEFT_UP, {0, -1}, {-1, 0}},
      {9, {1, 0}, {1, 0}},
  };
  enter(hall);
  for (const auto& c : cases) {
    const auto beam = shoot(at('c'), c.in);
    // Called directly, without a frame or a wall, so the speed shows the turn alone.
    beam->boundApply(c.type);
    EXPECT_EQ((Vec2{beam->spdX, beam->spdY}), c.out) << "kind " << c.type;
  }
}

TEST_F(Beams, WallsEndThemUnlessTheyBounceOrPass) {
  const struct {
    const char* name;
    std::function<void(Beam&)> set;
    int side;  // of the wall, afterwards; 0: gone
  } cases[] = {
      {"plain", [](Beam&) {}, 0},
      {"bouncing", [](Beam& b) { b.boundableCnt = 1; }, -1},
      {"through walls", [](Beam& b) { b.throughWall = true; }, 1},
      {"lasting", [](Beam& b) { b.nonDestory = true; }, 1},
      {"stopped by any collider", [](Beam& b) { b.colliderStop = b.nonDestory = true; }, 0},
  };
  for (const auto& c : cases) {
    enter(hall);
    cell("Special/クレセントブロック", 'b');
    // At 0.1 a frame, 25 frames cover 2.5: from 1.5 before the wall's centre to 1 behind it,
    // unless the wall interferes.
    const auto beam = shoot(at('b') - Vec2{1.5f, 0}, {0.1f, 0});
    c.set(*beam);
    driver.frames(25);
    // Tests for a gone beam first, since its position can't be read any more. The last case shows
    // that `colliderStop` outweighs `nonDestory`.
    EXPECT_EQ(!beam ? 0 : where(*beam).x < at('b').x ? -1 : 1, c.side) << c.name;
  }
}

TEST_F(Beams, MeltAndBreakTiles) {
  // What happens to the tile and to the beam is separate: melting removes ice and lets the beam go
  // on, an ice beam ends at ice that stays, and a block breaker is used up with the tile.
  const struct {
    const char* behaviour;
    bool Beam::* flag;
    bool tileGoes, beamGoes;
  } cases[] = {
      {"ActionFieldJumpableTileScript{iceSlipVelocity=5}", &Beam::isMeltBeam, true, false},
      {"ActionFieldJumpableTileScript{iceSlipVelocity=5}", &Beam::isIceBeam, false, true},
      {"ActionFieldJumpableTileScript{dontDestroyIceBeam=true}", &Beam::isMagicBeam, false, false},
      {"ActionFieldBreakableTileScript{}", &Beam::isBlockBreakable, true, true},
      {"ActionFieldBreakableTileScript{}", &Beam::isMeltBeam, false, false},
      {"StatusTileScript{isIceBlock=true beamStop=true}", &Beam::isMeltBeam, true, false},
      {"StatusTileScript{isIceBlock=true beamStop=true}", &Beam::isIceBeam, false, true},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.behaviour);
    // Declares a tile with the behaviour under test and puts it at the letter b.
    enter(hall, std::string("tile tested picture=crumbling removable ") + c.behaviour + "\nb tested");
    const auto beam = shoot(at('b') - Vec2{1.5f, 0}, {0.1f, 0});
    (*beam).*c.flag = true;
    driver.frames(20);
    const auto layer = World::find("物マップ")->get<TileLayer>();
    // Cell value 0 means that the tile has been taken out of the layer.
    EXPECT_EQ(layer->at(layer->cellAt(at('b'))) == 0, c.tileGoes);
    EXPECT_EQ(!beam, c.beamGoes);
  }
}

TEST_F(Beams, ElementsTurnABubbleIntoAFoothold) {
  // Ice makes a solid that falls, melting one that rises, and plasma one that rises with twice the
  // pull and also gives shocks.
  const struct {
    bool Beam::* element;
    const char* name;
    float gravityScale;
    bool staysBeam, isElectric;
  } cases[] = {
      {&Beam::isIceBeam, "Shot_凍結", 1, false, false},
      {&Beam::isMeltBeam, "メルトバブル", -1, true, false},
      {&Beam::isPlazmaBeam, "プラズマバブル", -2, true, true},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    enter(hall);
    // Kept as the object, because freezing removes the beam component while the bubble lives on.
    const Ref<GameObject> bubble = shoot(at('c'), {0.01f, 0})->object();
    bubble->get<Beam>()->isBubbleBeam = true;
    // Zero differs from every expected scale, so each case has to set its own.
    bubble->add<Body>()->gravityScale = 0;
    (*shoot(at('c'), {})).*c.element = true;
    driver.frames(2);
    EXPECT_EQ(bubble->name(), c.name);
    EXPECT_EQ(bubble->get<Body>()->gravityScale, c.gravityScale);
    EXPECT_FALSE(bubble->get<Collider>()->trigger);
    EXPECT_TRUE(bubble->get<ActionFieldJumpableScript>());
    EXPECT_EQ(bool(bubble->get<Beam>()), c.staysBeam);
    EXPECT_EQ(bool(bubble->get<ActionFieldElectricShockScript>()), c.isElectric);
    shoot(where(*bubble), {})->isMeltBeam = true;
    driver.frames(2);
    // `staysBeam` also tells what survives the second melt beam: the frozen bubble is the one that
    // lost its beam, and the one that disappears.
    EXPECT_EQ(bool(bubble), c.staysBeam) << "only the frozen one melts";
  }
}

TEST_F(Beams, TrapFiresAtOnceAndThenAtItsIntervalWhileThePlayerIsNear) {
  enter(hall);
  const auto trap = place("FieldTrap/BeamTrap", 'c')->get<FieldBeamTrapScript>();
  trap->beamCreateSpanTime = 60;
  // Standing still and living long, the shots pile up, so their number is the number fired.
  trap->beamSpdX = 0;
  trap->beamDestroyTime = 1000;
  const auto shots = [] { return World::findAll("IceShot").size(); };
  EXPECT_EQ(framesUntil([&] { return shots() == 1; }), 1);
  // The interval of 60 counts as 30 frames here, and one more passes before the new shot is seen.
  EXPECT_EQ(framesUntil([&] { return shots() == 2; }), 31);
  // Eight columns from the trap. The 130 frames would have room for four more shots.
  putPlayer(at('b') + Vec2{4, 0});
  driver.frames(130);
  EXPECT_EQ(shots(), 2u);
}

}  // namespace
