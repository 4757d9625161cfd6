/*
 * Steps the movement, scaling, turning and after-image behaviours through the world and compares
 * the transforms they leave. A test adds a configured script to an object with author, advances
 * with steps or each, and reads back position, scale, size or angle. Many expected values show
 * game units of half a step: a speed of 0.5 moves 1 per step and a buffer of 4 lasts two steps.
 * Tests that switch fieldStop or isTallHeight, which the scripts share, put them back before they
 * end.
 */
#include "core/behaviours/MoveScripts.h"

#include "core/BehaviourTest.h"
#include "core/behaviours/ScaleScripts.h"
#include "core/behaviours/Zanzou.h"
#include "core/status/Field.h"
#include "engine/draw/Canvas.h"

namespace {

using Floats = std::vector<float>;

class MoveScriptsTest : public BehaviourTest {
protected:
  Ref<GameObject> thing = GameObject::make("thing");
  float x() const { return thing->worldPosition().x; }
};

// x waits two steps, runs 1, 2, 3 past its end at 2.5 and is then set to it. In those four moving
// steps y climbs from 10 to 14 and stops there, far from its own end at 100.
TEST_F(MoveScriptsTest, AStraightMovePassesItsEndAndSnapsBack) {
  const auto move = author<MoveStartScript>(thing, [](auto& m) {
    m.right = m.up = true;
    m.endX = 2.5f, m.spdX = 0.5f;
    m.startY = 10, m.endY = 100, m.spdY = 0.5f;
    m.startBufTime = 4;
  });
  EXPECT_EQ(each(8, [&] { return x(); }), (Floats{0, 0, 1, 2, 3, 2.5f, 2.5f, 2.5f}));
  EXPECT_EQ(thing->position().y, 14);  // the end of one axis ends both
  EXPECT_TRUE(move->endFlg);

  move->right = move->up = false;
  move->left = move->isFixedUpdate = true;
  move->startX = 1, move->endX = 0, move->spdX = 0.5f, move->startBufTime = 0;
  // A script that has ended can be set up anew: from 1, the first step already reaches the end at
  // 0, and later steps stay there.
  move->init();
  EXPECT_EQ(each(3, [&] { return x(); }), (Floats{0, 0, 0}));
}

// The speed 1 becomes 2 per step. If the start converted again what init had converted, x would be
// 4.
TEST_F(MoveScriptsTest, InitBeforeTheStartConvertsOnce) {
  const auto move = author<MoveStartScript>(thing, [](auto& m) { m.right = true, m.endX = 9, m.spdX = 1; });
  move->init();
  steps(1);
  EXPECT_EQ(x(), 2);
}

TEST_F(MoveScriptsTest, MovesRunSideBySideAndTheLastEndsThem) {
  const auto bystander = GameObject::make("bystander");
  author<MoveScript>(thing, [&](auto& m) {
    // The first move adds 1 in two steps, the second adds 10 in three and begins a step later,
    // hence 1, 12, 22, 32. The target must outlive the end of the first move and go with the last.
    m.MoveList = {{.MoveValue = {1, 0}}, {.frameTimeStartBuf = 1, .frameTime = 1, .MoveValue = {10, 0}}};
    m.endDestroy = true;
    m.destroyTarget = bystander;
  });
  EXPECT_EQ(each(2, [&] { return x(); }), (Floats{0, 1}));
  CommonStatus::fieldStop = true;
  steps(3);
  EXPECT_EQ(x(), 1);
  CommonStatus::fieldStop = false;
  EXPECT_EQ(each(2, [&] { return x(); }), (Floats{12, 22}));
  EXPECT_TRUE(bystander);
  steps(1);
  EXPECT_EQ(x(), 32);
  EXPECT_FALSE(bystander);
}

TEST_F(MoveScriptsTest, ALoopJumpsBackAndAJumpFallsOutOfTheWorld) {
  // Each step adds 1, and the fifth returns to 0 instead of reaching 5, so the pattern repeats
  // every five steps.
  author<LoopMoveScript>(thing, [](auto& m) { m.moveXSpd = 0.5f, m.moveXVal = 1.5f; });
  EXPECT_EQ(each(10, [&] { return x(); }), (Floats{1, 2, 3, 4, 0, 1, 2, 3, 4, 0}));

  const auto jumper = GameObject::make("jumper");
  author<PopJumpScript>(jumper, [](auto& j) { j.popUpTime = 4, j.popY = 1000, j.popX = 1; });
  // A popUpTime of 4 gives two steps up and two down, 2000 each, while x goes on by 2. The jumper
  // still exists after nine steps and is destroyed in the tenth.
  EXPECT_EQ(each(4, [&] { return jumper->position(); }), (std::vector<Vec3>{{2, 2000}, {4, 4000}, {6, 2000}, {8, 0}}));
  steps(5);
  EXPECT_TRUE(jumper);
  steps(1);
  EXPECT_FALSE(jumper);
}

TEST_F(MoveScriptsTest, FollowsAllButTheLockedAxes) {
  const auto leader = GameObject::make("leader");
  leader->setPosition({1, 2, 3});
  thing->setPosition({7, 8, 9});
  const auto follow = author<PositionTargetScript>(thing, [&](auto& f) { f.target = leader, f.yLock = true; });
  steps(1);
  EXPECT_EQ(thing->position(), Vec3(1, 8, 3));
  // Without a target the script still returns to x 1 and z 3, where the leader was last followed.
  // The locked y keeps whatever value it is given, here 5.
  follow->target = {};
  thing->setPosition({0, 5, 0});
  steps(1);
  EXPECT_EQ(thing->position(), Vec3(1, 5, 3));
}

// The start and end values decide the direction. x grows by 0.3 from 0 and is cut from 1.2 to 1 in
// the fourth step, y shrinks by 0.5 to 1, and z stays at 3 because its start is its end.
TEST_F(MoveScriptsTest, ScalesGrowAndShrinkToTheirEnd) {
  author<ScaleStartScript>(thing, [](auto& s) {
    s.endScaleX = 1, s.xSpd = 0.15f;
    s.startScaleY = 2, s.endScaleY = 1, s.ySpd = 0.25f;
    s.startScaleZ = s.endScaleZ = 3, s.zSpd = 1;
  });
  const auto scales = each(5, [&] { return thing->scale(); });
  EXPECT_FLOAT_EQ(scales[2].x, 0.9f);
  EXPECT_EQ(scales[3], Vec3(1, 1, 3));
  EXPECT_EQ(scales[4], Vec3(1, 1, 3));

  thing->setSize({100, 50});
  author<SizeDeltaChangeScript>(thing, [](auto& s) {
    s.expandWidth = true, s.widthEnd = 150, s.widthSpd = 10;
    s.heightEnd = 20, s.heightSpd = 10;
  });
  // Unlike scales, sizes keep their overshoot: the width goes 120, 140, 160 and stays beyond 150,
  // the height stops at 10, below 20.
  EXPECT_EQ(each(4, [&] { return thing->size(); }), (std::vector<Vec2>{{120, 30}, {140, 10}, {160, 10}, {160, 10}}));
}

TEST_F(MoveScriptsTest, TurnsForItsTime) {
  // A startRotateZ of 1 is not one degree: it shows as half a turn, 180. After one step of buffer,
  // three steps add 10 each.
  author<RotateScript>(thing, [](auto& r) {
    r.startRotateZ = 1;
    r.rotateSpdZ = 5, r.rotateTime = 6, r.startBufTime = 2;
    r.isFieldStopable = true;
  });
  // The stopped steps must not use up the buffer, or the first angle below would be 190 or more.
  CommonStatus::fieldStop = true;
  steps(5);
  CommonStatus::fieldStop = false;
  const auto angles = each(6, [&] { return std::round(thing->angle()); });
  EXPECT_EQ(angles, (Floats{180, 190, 200, 210, 210, 210}));

  const auto still = GameObject::make("still");
  still->add<RotateScript>();
  steps(1);
  EXPECT_EQ(still->angle(), 0);  // no start rotation is none
}

TEST_F(MoveScriptsTest, FitsNarrowScreens) {
  // The scale is the window's width to height measured against 9:16, capped at 1: 900 by 1800
  // gives 0.5 / 0.5625 = 8/9. That window is narrow but not yet tall, 1080 by 2340 is.
  const struct {
    int width, height;
    float scale;
    bool isTall;
  } cases[] = {
      {1080, 1920, 1, false}, {1536, 2048, 1, false}, {900, 1800, 8 / 9.0f, false}, {1080, 2340, 0.8205f, true}};
  // The flag is static and outlives the widgets, so it is cleared before the cases and again at
  // the end.
  ScaleChangeScript::isTallHeight = false;
  for (const auto& [width, height, scale, isTall] : cases) {
    canvas::setWindow(width, height);
    const auto widget = GameObject::make("widget");
    widget->add<ScaleChangeScript>();
    steps(1);
    EXPECT_NEAR(widget->scale().x, scale, 0.001f) << height;
    EXPECT_EQ(ScaleChangeScript::isTallHeight, isTall) << height;
  }
  canvas::setWindow(1080, 2400);
  const auto camera = thing->add<Camera>();
  camera->height = 8;
  thing->setPosition({0, 0, -4});
  thing->add<CameraScaleScript>();
  thing->add<CameraScaleScript>()->bufType = CameraScaleScript::BufType::PosZ;
  steps(2);
  EXPECT_NEAR(camera->height, 8, 0.001f);
  EXPECT_NEAR(thing->position().z, -4, 0.001f);
  canvas::setWindow(900, 1600);
  ScaleChangeScript::isTallHeight = false;
}

TEST_F(MoveScriptsTest, AfterImagesFadeAndGo) {
  const auto sprite = thing->add<SpriteRenderer>();
  thing->setPosition({3, 4});
  const auto unit = GameObject::make("unit");
  const auto leave = [&] {
    // The image starts at alpha 0.5 and loses 0.05 per step, so four steps leave 0.3 and it lasts
    // just over ten.
    CommonFunc::Zanzou(*sprite, 0.5f, 0.25f, {}, {}, unit, 0.05f);
    return World::findAll("Zanzou").back();
  };
  const auto image = leave();
  EXPECT_EQ(image->position(), Vec3(3, 4));
  steps(4);
  const Color color = image->get<SpriteRenderer>()->color;
  EXPECT_NEAR(color.a, 0.3f, 1e-5f);
  EXPECT_EQ(color.withAlpha(1), (Color{0.25f, 1, 1, 1}));
  CommonStatus::fieldStop = true;
  // Twenty steps of fading would take off 1.0, so the image survives only if the stop holds the
  // fade.
  steps(20);
  CommonStatus::fieldStop = false;
  steps(6);
  EXPECT_TRUE(image);
  steps(1);
  EXPECT_FALSE(image);

  const auto ofUnit = leave();
  unit->setActive(false);
  steps(1);
  EXPECT_FALSE(ofUnit);
  unit->setActive(true);
  const auto ofWholeUnit = leave();
  for (const auto& part : {unit, thing}) part->setActive(false);  // the sprite is part of its unit
  steps(1);
  EXPECT_FALSE(ofWholeUnit);
  thing->setActive(true);
  unit->destroy();
  steps(1);
  // The unit is destroyed by now, so the image depends on its sprite's object. Four steps take
  // only 0.2 from its alpha, so fading can't be what removes it.
  const auto ofSource = leave();
  steps(2);
  EXPECT_TRUE(ofSource);
  thing->destroy();
  steps(2);
  EXPECT_FALSE(ofSource);
}

}  // namespace
