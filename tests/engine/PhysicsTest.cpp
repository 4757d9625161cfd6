/*
 * Builds small scenes of boxes, steps the world and compares positions, velocities and contact
 * lines with results worked out by hand. In a contact line "+" marks a beginning, "=" a lasting
 * and "-" an ended contact, and a leading "~" one that involves a trigger; the first name is the
 * object that was told, the second the one it met. Boxes are one unit wide unless scaled, so two
 * of them side by side touch at a distance of 1. Tests that loop over cases reset the world
 * themselves, since the fixture does so just once per test.
 */
#include "engine/physics/Physics.h"

#include <gtest/gtest.h>

#include "Toucher.h"
#include "drive/LoggedErrors.h"

namespace {

constexpr auto Dynamic = BodyType::Dynamic, Kinematic = BodyType::Kinematic, Static = BodyType::Static;
constexpr auto Solid = Kind::Solid, Trigger = Kind::Trigger;

class PhysicsTest : public testing::Test {
protected:
  // At 30 frames a second, run(30) is one second and a speed of 30 moves a body one unit per step;
  // the numbers below rest on this. The time scale is set again because one test halves it.
  void SetUp() override {
    World::reset();
    Time::setFps(30);
    Time::setScale(1);
  }
  static void run(int frames) {
    for (int i = 0; i < frames; i++) World::step();
  }
};

// A trigger reports overlaps even when neither side has a body, while two solids report nothing
// unless one of them is dynamic.
TEST_F(PhysicsTest, TriggersSeeEveryOverlapAndSolidsMeetBodies) {
  struct Case {
    const char* name;
    Kind kind;
    std::optional<BodyType> body;
    Kind otherKind;
    std::optional<BodyType> otherBody;
    const char* enter;
  };
  const Case cases[] = {
      {"static triggers", Trigger, {}, Trigger, {}, "~a+b ~b+a"},
      {"a static trigger and a static solid", Trigger, {}, Solid, {}, "~a+b ~b+a"},
      {"kinematic triggers", Trigger, Kinematic, Trigger, Kinematic, "~a+b ~b+a"},
      {"a trigger and a static body", Trigger, {}, Solid, Static, "~a+b ~b+a"},
      {"a dynamic trigger and a solid", Trigger, Dynamic, Solid, {}, "~a+b ~b+a"},
      {"static solids", Solid, {}, Solid, {}, ""},
      {"kinematic solids", Solid, Kinematic, Solid, {}, ""},
      {"a dynamic solid and a static one", Solid, Dynamic, Solid, {}, "a+b b+a"},
      {"dynamic solids", Solid, Dynamic, Solid, Dynamic, "a+b b+a"},
      {"dynamic and kinematic solids", Solid, Dynamic, Solid, Kinematic, "a+b b+a"},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    World::reset();
    // At a distance of 0.9 the two boxes overlap by 0.1.
    auto a = box("a", {0, 0}, c.kind, c.body), b = box("b", {0.9f, 0}, c.otherKind, c.otherBody);
    const std::string enter = c.enter;
    std::string stay = enter, exit = enter;
    // The stay and exit lines differ from the enter line just in their sign: "~a+b" becomes "~a=b"
    // and "~a-b".
    std::replace(stay.begin(), stay.end(), '+', '=');
    std::replace(exit.begin(), exit.end(), '+', '-');
    EXPECT_EQ(Toucher::step(), enter) << "created overlapping";
    // More than a second without change: a contact at rest has to go on being reported.
    for (int i = 0; i < 40; i++) ASSERT_EQ(Toucher::step(), stay) << "tick " << i;
    b->setPosition({5, 0, 0});
    EXPECT_EQ(Toucher::step(), exit);
    // An exit is sent once; the step after it is silent.
    EXPECT_EQ(Toucher::step(), "");
    b->setPosition({0.5f, 0, 0});
    EXPECT_EQ(Toucher::step(), enter) << "moved there";
  }
}

TEST_F(PhysicsTest, NeighboursDontOverlap) {
  // At a distance of exactly 1 the edges coincide, which does not count as overlap.
  box("a", {0, 0}, Trigger), box("b", {1, 0}, Trigger), box("c", {0, 1}, Solid);
  EXPECT_EQ(Toucher::step(), "");
}

// Head and foot are children that share the body of their parent, yet the lines carry the child's
// name, not "body".
TEST_F(PhysicsTest, ContactsBelongToTheCollidersOwnObject) {
  auto body = GameObject::make("body");
  body->add<Body>()->gravityScale = 0;
  body->add<Toucher>();
  box("head", {0, 1}, Trigger, {}, body), box("foot", {0, -1}, Trigger, {}, body);
  box("wall", {0, 1.5f}, Solid);
  EXPECT_EQ(Toucher::step(), "~head+wall ~wall+head");
  // The foot now spans 0 to 1 in height and overlaps the head, which begins at 0.5. It meets the
  // wall, which begins at 1, at the edge alone, so no line joins those two.
  body->child("foot")->setPosition({0, 0.5f, 0});  // two colliders of one body
  EXPECT_EQ(Toucher::step(), "~head+foot ~foot+head ~head=wall ~wall=head");
}

// b overlaps the trigger a on one side and the solid c on the other. However b goes away, both
// have to hear of it exactly once, whether it goes directly or by way of nextFrame.
TEST_F(PhysicsTest, RemovingAColliderSendsAnExit) {
  const std::pair<const char*, void (*)(GameObject&)> ways[] = {
      {"destroyed", [](GameObject& b) { b.destroy(); }},
      {"inactive", [](GameObject& b) { b.setActive(false); }},
      {"hidden, then destroyed", [](GameObject& b) { b.setActive(false), b.destroy(); }},
      {"not simulated", [](GameObject& b) { b.get<Body>()->simulated = false; }},
      {"disabled", [](GameObject& b) { b.get<Collider>()->setEnabled(false); }},
      {"removed", [](GameObject& b) { b.get<Collider>()->remove(); }}};
  for (const auto& [name, go] : ways)
    for (const bool behindTheStep : {false, true}) {
      SCOPED_TRACE(name);
      World::reset();
      auto a = box("a", {0, 0}, Trigger), b = box("b", {0.9f, 0}, Solid, Dynamic), solid = box("c", {1.8f, 0}, Solid);
      Toucher::step();
      if (behindTheStep)
        nextFrame(a, [b, go = go] { go(*b); });
      else
        go(*b);
      // The exit may come in either of two steps, so both are joined. The spaces around the text
      // let a search match a whole line even at its ends.
      const std::string all = " " + Toucher::step() + " " + Toucher::step() + " ";
      for (const std::string exit : {" ~a-b ", " c-b "}) {
        EXPECT_NE(all.find(exit), std::string::npos) << all;
        // The first and the last find coincide only if the line occurs once.
        EXPECT_EQ(all.find(exit), all.rfind(exit)) << all;
      }
      EXPECT_EQ(Toucher::step(), "");
    }
}

TEST_F(PhysicsTest, DestroyedObjectsGetNoContacts) {
  auto shot = box("shot", {0, 0}, Trigger);
  box("x", {0.5f, 0}, Solid), box("y", {-0.5f, 0}, Solid);
  // The shot overlaps x and y, but the first handler destroys it. The lines "~x+shot", "~shot+y"
  // and "~y+shot" must then not follow, although those overlaps existed when the step began.
  shot->get<Toucher>()->onEnter = [&](const Contact&) { shot->destroy(); };
  EXPECT_EQ(Toucher::step(), "~shot+x");
  EXPECT_EQ(Toucher::step(), "");
}

TEST_F(PhysicsTest, TurningIntoATriggerEndsOneContactAndBeginsAnother) {
  auto block = box("block", {0, 0}, Solid), player = box("player", {0.9f, 0}, Solid, Dynamic);
  // Without the block's listener only the player's side appears in the lines.
  block->get<Toucher>()->remove();
  EXPECT_EQ(Toucher::step(), "player+block");
  block->get<Collider>()->trigger = true;
  player->setPosition({0.5f, 0, 0});
  // A changed trigger flag makes it a different contact: the solid one ends and the trigger one
  // begins within the same step, the exit first.
  EXPECT_EQ(Toucher::step(), "player-block ~player+block");
  EXPECT_EQ(Toucher::step(), "~player=block");
  block->get<Collider>()->trigger = false;
  EXPECT_EQ(Toucher::step(), "~player-block player+block");
}

// The handler moves the other object, resizes its own collider, creates an object and throws. The
// step under way still tells both sides of the contact; the changes show in the next one.
TEST_F(PhysicsTest, HandlersMayChangeTheScene) {
  const ExpectedError expected("in contactEnter: lost");
  auto a = box("a", {0, 0}, Trigger), b = box("b", {0.5f, 0}, Solid, Dynamic);
  a->get<Toucher>()->onEnter = [&](const Contact& c) {
    c.object().setPosition({10, 0, 0});
    a->get<BoxCollider>()->size = {3, 3};
    box("new", {0, 0}, Trigger, Dynamic);
    throw std::runtime_error("lost");
  };
  EXPECT_EQ(Toucher::step(), "~a+b ~b+a");
  // b is now 10 away, out of reach even of the box of size 3, while the new one lies inside it.
  EXPECT_EQ(Toucher::step(), "~a-b ~b-a ~a+new ~new+a");
}

TEST_F(PhysicsTest, WrittenPositionsArePushedOutOfWalls) {
  box("wall", {0, 0}, Solid);
  box("left", {-2, 0}, Solid, Dynamic);
  auto left = World::find("left");
  // Sixty writes of 0.1 would carry the box from -2 to 4. The wall stops its centre at -1, where
  // the two edges meet.
  for (int i = 0; i < 60; i++) {
    left->setPosition(left->position() + Vec3{0.1f, 0, 0});
    World::step();
  }
  EXPECT_NEAR(left->position().x, -1, 0.03);
  // Exact on purpose: being pushed out sideways must not shift the box in height.
  EXPECT_EQ(left->position().y, 0);
  run(10);
  EXPECT_NEAR(left->position().x, -1, 0.02);
}

TEST_F(PhysicsTest, BodiesObeyForcesDragAndGravity) {
  auto ball = box("ball", {0, 100}, Solid, Dynamic);
  auto body = ball->get<Body>();
  const auto after = [&](int frames) {
    run(frames);
    return body->velocity;
  };
  body->gravityScale = 1;
  // One second of falling from rest gives -9.81; the next second with reversed gravity brings it
  // back to 0, and without gravity it stays there.
  EXPECT_NEAR(after(30).y, -9.81, 0.01);
  body->gravityScale = -1;
  EXPECT_NEAR(after(30).y, 0, 0.01);
  body->gravityScale = 0;
  EXPECT_NEAR(after(30).y, 0, 0.01);
  body->mass = 2;
  // A force of 60 on a mass of 2, applied for 1/30 s, adds a speed of 60 / 2 / 30 = 1.
  body->addForce({60, 0});
  EXPECT_NEAR(after(1).x, 1, 1e-4);
  EXPECT_NEAR(after(1).x, 1, 1e-4);  // for one step only
  body->drag = 1;
  // A drag of 1 over one second leaves about 1/e of the speed, roughly 0.37.
  EXPECT_LT(after(30).x, 0.4f);
  body->freezeRotation = false;
  // Angles and angular speeds are in degrees: 90 a second for 30 frames turns the ball by 90.
  body->angularVelocity = 90;
  body->angularDrag = 0;
  run(30);
  EXPECT_NEAR(ball->angle(), 90, 0.1);
  body->addTorque(1);
  run(1);
  EXPECT_GT(body->angularVelocity, 91);
  Time::setScale(0.5f);
  body->drag = 0;
  body->velocity = {3, 0};
  const float x = ball->position().x;
  run(30);
  // At half the time scale, 30 frames cover half a second, so a speed of 3 makes 1.5.
  EXPECT_NEAR(ball->position().x - x, 1.5, 1e-3);
}

// Runs x alone, y alone and both axes frozen, with gravity pulling the block down and a second box
// pressing it from the left.
TEST_F(PhysicsTest, FrozenAxesHoldAndReadBack) {
  for (const auto& [x, y] : {std::pair{true, false}, {false, true}, {true, true}}) {
    SCOPED_TRACE(fmt::format("{} {}", x, y));
    World::reset();
    auto block = box("block", {0, 0}, Solid, Dynamic), pusher = box("pusher", {-1.5f, 0.05f}, Solid, Dynamic);
    auto body = block->get<Body>();
    body->freezeX = x;
    body->freezeY = y;
    body->gravityScale = 1;
    for (int i = 0; i < 30; i++) {
      // The pusher advances 0.1 a tick toward 0, which it can reach only if the block gives way.
      pusher->setPosition({std::min(pusher->position().x + 0.1f, 0.0f), 0.05f, 0});
      World::step();
    }
    EXPECT_EQ(body->freezeX, x);
    EXPECT_EQ(body->freezeY, y);
    const Vec3 at = block->position();
    // A frozen axis is compared exactly, since neither pressure nor gravity may move it at all.
    EXPECT_TRUE(x ? at.x == 0 : at.x > 0.3f) << at.x;
    EXPECT_TRUE(y ? at.y == 0 : at.y < -0.5f) << at.y;
    // With both axes frozen the block acts as a wall and holds the pusher at a distance of 1.
    EXPECT_TRUE(!x || !y || std::abs(pusher->position().x + 1) < 0.05f) << pusher->position().x;
    // Freezing binds the physics, not setPosition: a written place still takes effect. Along a
    // frozen x it must come out exactly, as nothing may add to it.
    block->setPosition({7, 3, 0});
    World::step();
    EXPECT_NEAR(block->position().x, 7, x ? 0 : 0.2f);
  }
}

// The rider is a child of the platform. Its own velocity lifts it from 3 to 4 in a second, while
// its way of 3 in x comes from the parent alone.
TEST_F(PhysicsTest, AMovedParentCarriesItsRiders) {
  auto platform = box("platform", {0, 0}, Solid, Kinematic), rider = box("rider", {0, 3}, Solid, Dynamic, platform);
  rider->get<Body>()->velocity = {0, 1};
  platform->get<Body>()->velocity = {3, 0};
  run(30);
  EXPECT_NEAR(rider->worldPosition().x, 3, 1e-3);
  EXPECT_NEAR(rider->worldPosition().y, 4, 1e-3);
  platform->get<Body>()->velocity = {};
  platform->setPosition({10, 0, 0});
  run(1);
  // A jump of the parent carries the rider as well, which had kept its local x of 0.
  EXPECT_NEAR(rider->worldPosition().x, 10, 1e-3);
}

TEST_F(PhysicsTest, ShapesFollowScaleAndLiveChanges) {
  auto a = GameObject::make("a");
  a->add<Toucher>();
  // The negative scale mirrors the shape and doubles its width, so a point (x, y) lands at (-2x,
  // y).
  a->setScale({-2, 1, 1});
  auto flag = a->add<PolygonCollider>();
  flag->trigger = true;
  flag->points = {{0, 0}, {2, 0}, {2, 1}, {1, 1}, {1, 2}, {2, 2}, {2, 3}, {0, 3}};  // a C, mirrored: open to the left
  auto point = GameObject::make("p");
  point->add<CircleCollider>()->radius = 0.1f;
  // Steps twice and looks at the second step alone. The first one may still bring an exit from the
  // place before, which would otherwise pass for a touch.
  const auto touches = [&](float x, float y) {
    point->setPosition({x, y, 0});
    World::step();
    Toucher::lines.clear();
    World::step();
    return !Toucher::lines.empty();
  };
  // Mirrored, the C reaches from -4 to 0 with its gap at x from -4 to -2 and y from 1 to 2. So
  // (-1, 1.5) hits the back, (-3, 1.5) the gap, and the next two points the arms.
  EXPECT_TRUE(touches(-1, 1.5f));
  EXPECT_FALSE(touches(-3, 1.5f));
  EXPECT_TRUE(touches(-3, 0.5f));
  EXPECT_TRUE(touches(-3, 2.5f));
  EXPECT_FALSE(touches(1, 1));
  a->setScale({2, 1, 1});
  EXPECT_TRUE(touches(1, 1));
  // Scaled by 2 the triangle lies between x = 6 and 8; (7.5, 0.5) corresponds to (3.75, 0.5),
  // which is inside.
  flag->points = {{3, 0}, {4, 0}, {4, 1}};
  EXPECT_FALSE(touches(1, 1));
  EXPECT_TRUE(touches(7.5f, 0.5f));
  // An empty outline is allowed and touches nothing.
  flag->points.clear();
  EXPECT_FALSE(touches(7.5f, 0.5f));
}

// The floor is a row of separate boxes with seams at 0.5, 1.5 and so on. A walker pressed into it
// must not be stopped by the hidden edge of the next box.
TEST_F(PhysicsTest, WalkersDontCatchWhereSolidsMeet) {
  const std::pair<const char*, void (*)(GameObject&)> walkers[] = {
      {"box", [](GameObject& o) { o.add<BoxCollider>()->size = {0.8f, 0.8f}; }},
      {"circle", [](GameObject& o) { o.add<CircleCollider>()->radius = 0.4f; }},
      {"octagon", [](GameObject& o) {
         o.add<PolygonCollider>()->points = {{-0.2f, -0.4f}, {0.2f, -0.4f}, {0.4f, -0.2f}, {0.4f, 0.2f},
                                             {0.2f, 0.4f},   {-0.2f, 0.4f}, {-0.4f, 0.2f}, {-0.4f, -0.2f}};
       }}};
  for (const auto& [name, shape] : walkers)
    for (const float push : {0.02f, 0.1f, 0.2f})
      for (const float start : {0.0f, 0.03f, 0.07f}) {
        SCOPED_TRACE(fmt::format("{} pressed by {} from {}", name, push, start));
        World::reset();
        for (int i = 0; i < 12; i++) box(fmt::format("floor{}", i), {float(i), 0}, Solid);
        auto walker = GameObject::make("walker");
        // All three shapes reach 0.4 below their centre and the floor's top is at 0.5, so the
        // walker rests at 0.9; it starts slightly above.
        walker->setPosition({start, 0.92f, 0});
        shape(*walker);
        auto body = walker->add<Body>();
        body->gravityScale = 0;
        body->freezeRotation = true;
        // Ninety ticks of 0.1 lead over nine seams. The starting offsets vary where the walker
        // stands when it comes to one.
        for (int i = 0; i < 90; i++) {
          const float x = walker->position().x + 0.1f;
          walker->setPosition({x, walker->position().y - push, 0});
          World::step();
          ASSERT_NEAR(walker->position().x, x, 1e-3);
          ASSERT_NEAR(walker->position().y, 0.9f, 0.05f);
        }
      }
}

TEST_F(PhysicsTest, OneWayPlatformsHoldOnlyFromAbove) {
  auto platform = box("platform", {0, 0}, Solid);
  platform->add<OneWayPlatform>();
  auto jumper = box("jumper", {0, -2}, Solid, Dynamic);
  auto body = jumper->get<Body>();
  body->gravityScale = 1;
  // A speed of 10 rises about 5.1 against gravity, from -2 to about 3.1. The jumper thus passes
  // the platform from below and falls back on it within the three seconds.
  body->velocity = {0, 10};
  float highest = -2;
  for (int i = 0; i < 90; i++) {
    World::step();
    highest = std::max(highest, jumper->position().y);
  }
  EXPECT_GT(highest, 2);
  EXPECT_NEAR(jumper->position().y, 1, 0.03);

  // Nor do they push whoever begins with his head in them.
  const Vec2 below{0.3f, -0.8f};
  // The head reaches up to -0.3, which is 0.2 above the platform's underside at -0.5.
  const auto beginner = box("beginner", below, Solid, Dynamic);
  World::step();
  EXPECT_LT((beginner->position().xy() - below).length(), 0.01f);
}

TEST_F(PhysicsTest, HingesLetTheirBodySwing) {
  auto arm = box("arm", {2, 0}, Solid, Dynamic);
  arm->get<Body>()->gravityScale = 1;
  arm->get<Body>()->freezeRotation = false;
  // The anchor is relative to the arm: (2, 0) plus (-2, 0) puts the pivot at the world's origin,
  // so the arm's centre has to keep a distance of 2 from it.
  arm->add<Hinge>()->anchor = {-2, 0};
  float lowest = 0;
  for (int i = 0; i < 60; i++) {
    World::step();
    EXPECT_NEAR(arm->position().length(), 2, 0.05);
    lowest = std::min(lowest, arm->position().y);
  }
  EXPECT_LT(lowest, -1.8f);
}

TEST_F(PhysicsTest, ContactsBringTheVelocityFromBeforeTheStep) {
  box("wall", {0, 0}, Solid);
  auto ball = box("ball", {-3, 0}, Solid, Dynamic);
  // At 12 / 30 = 0.4 a step the ball needs five steps from -3 to the wall's edge at -1. Both
  // handlers must see 12, though the impact takes the speed to 0.
  ball->get<Body>()->velocity = {12, 0};
  Vec2 own, other;
  ball->get<Toucher>()->onEnter = [&](const Contact& c) { own = c.velocity; };
  World::find("wall")->get<Toucher>()->onEnter = [&](const Contact& c) { other = c.otherVelocity; };
  run(10);
  EXPECT_NEAR(own.x, 12, 0.01);
  EXPECT_NEAR(other.x, 12, 0.01);
  EXPECT_NEAR(ball->get<Body>()->velocity.x, 0, 0.01);
}

TEST_F(PhysicsTest, FastBodiesGoTheirWholeWay) {
  const auto ball = box("ball", {0, 0}, Solid, Dynamic);
  ball->get<Body>()->gravityScale = 0;
  ball->get<Body>()->velocity = {150, 0};
  run(1);
  // 150 / 30 = 5 units in a single step, with no limit on the speed cutting it short.
  EXPECT_NEAR(ball->position().x, 5, 0.01f);
  ball->get<Body>()->drag = 30;  // halves the speed in a tick
  run(1);
  // The halved speed of 75 adds 2.5 to the 5 already covered.
  EXPECT_NEAR(ball->position().x, 7.5f, 0.01f);
}

// One step covers 1.3, 3.3 or 13.3 units, so a fast ball may jump the whole gate between two
// positions. It still owes one enter and one exit.
TEST_F(PhysicsTest, FastBodiesTouchWhatTheyPass) {
  for (const float speed : {40.0f, 100.0f, 400.0f})
    for (float x = 1.3f; x < 6; x += 0.3f) {
      SCOPED_TRACE(fmt::format("{} past {}", speed, x));
      World::reset();
      const auto ball = box("ball", {0, 0}, Solid, Dynamic), gate = box("gate", {x, 0}, Trigger);
      ball->get<Body>()->velocity = {speed, 0};
      std::string all;
      for (int i = 0; i < 8; i++) all += Toucher::step() + " ";
      const auto count = [&](const std::string& part) {
        const size_t first = all.find(part);
        // Tells none, one and several apart; 2 stands for two or more.
        return first == std::string::npos ? 0 : first == all.rfind(part) ? 1 : 2;
      };
      EXPECT_EQ(count("~gate+ball"), 1) << all;
      EXPECT_EQ(count("~gate-ball"), 1) << all;
    }
}

TEST_F(PhysicsTest, AFastBodyOnlyLeavesWhatItBeganIn) {
  for (const float speed : {40.0f, 100.0f, 400.0f}) {
    SCOPED_TRACE(speed);
    World::reset();
    const auto ball = box("ball", {0, 0}, Solid, Dynamic);
    // The ball begins inside "behind", which must not yield an enter. "beside" shares just 0.1 of
    // its height: that counts where the step ends, at 1.33 for a speed of 40, but not in passing.
    box("behind", {-0.5f, 0}, Trigger), box("beside", {1, 0.9f}, Trigger);
    ball->get<Body>()->velocity = {speed, 0};
    EXPECT_EQ(Toucher::step(), speed == 40 ? "~ball+beside ~beside+ball" : "") << "beside it is where it ends";
  }
}

TEST_F(PhysicsTest, AFastBodyTouchesNothingThatItOnlyGrazes) {
  const auto ball = box("ball", {0, 0}, Solid, Dynamic);
  // The step ends at 3.33, beyond both boxes. In passing, the 0.6 of its height that the ball
  // shares with "grazed" is too little, while the 0.8 shared with "hit" is enough.
  box("grazed", {2, 0.4f}, Trigger), box("hit", {1, -0.2f}, Trigger);
  ball->get<Body>()->velocity = {100, 0};
  EXPECT_EQ(Toucher::step(), "~ball+hit ~hit+ball");
}

TEST_F(PhysicsTest, TheFloorHoldsAHeapOfAnySize) {
  box("floor", {0, 0}, Solid)->setScale({40, 1, 1});
  // Twenty rows of ten boxes, 0.1 apart both ways, overlap heavily and push hard against one
  // another.
  for (int i = 0; i < 200; i++) {
    const auto one = box("one", {float(i % 10) * 0.1f, 2 + float(i / 10) * 0.1f}, Solid, Dynamic);
    one->get<Body>()->gravityScale = 1;
  }
  constexpr float top = 0.5f;
  for (int i = 0; i < 120; i++) {
    run(1);
    // A box at rest has its centre at 1; one whose centre comes below the floor's top at 0.5 is
    // sinking through.
    for (const auto& one : World::findAll("one")) ASSERT_GT(one->position().y, top - 0.05f) << "tick " << i;
  }
}

// The two newcomers fall 3 units a tick, ten times the thickness of the floor. Both must be held,
// with meetsAll or without.
TEST_F(PhysicsTest, InACrowdNobodyFallsThroughAThinFloor) {
  box("floor", {0, 0}, Solid)->setScale({40, 0.3f, 1});
  for (int i = 0; i < 200; i++) box("one", {float(i % 10) * 0.1f, 2 + float(i / 10) * 0.1f}, Solid, Dynamic);
  run(2);
  const auto player = box("player", {10, 6}, Solid, Dynamic), other = box("other", {14, 6}, Solid, Dynamic);
  player->get<Body>()->meetsAll = true;
  for (int i = 0; i < 60; i++) {
    // Written anew before each step, because landing takes the speed away.
    for (const auto& one : {player, other}) one->get<Body>()->velocity = {0, -90};
    run(1);
    for (const auto& one : {player, other}) ASSERT_GT(one->position().y, 0.3f) << one->name();
  }
}

// The two huge wheels lie across the 50 by 50 boxes of ground and are frozen in place, so their
// many overlaps last. The player lands on a floor far away from them and must be stopped as usual.
TEST_F(PhysicsTest, NobodySinksInWhereHeLandsFarFromWheelsInTheGround) {
  for (int i = 0; i < 2500; i++) box("ground", {float(i % 50), float(i / 50)}, Solid);
  for (const float x : {15.0f, 35.0f}) {
    const auto wheel = box("wheel", {x, 25}, Solid, Dynamic);
    wheel->setScale({40, 40, 1});
    wheel->get<Body>()->freezeX = wheel->get<Body>()->freezeY = true;
  }
  box("floor", {100, 0}, Solid)->setScale({9, 1, 1});
  run(2);
  const auto player = box("player", {100, 3.2f}, Solid, Dynamic);
  // 20 / 30 = 0.67 a tick over the 2.2 units down to y = 1 makes contact fall in the middle of the
  // fourth tick, not at its end.
  player->get<Body>()->velocity = {0, -20};
  player->get<Body>()->meetsAll = true;
  for (int i = 0; i < 20; i++) {
    run(1);
    ASSERT_GT(player->position().y, 0.97f) << "tick " << i;
  }
}

TEST_F(PhysicsTest, InACrowdTriggersStillPassThroughTheFloor) {
  box("floor", {0, 0}, Solid)->setScale({40, 1, 1});
  for (int i = 0; i < 200; i++) box("one", {float(i % 10) * 0.1f, 2 + float(i / 10) * 0.1f}, Solid, Dynamic);
  const auto ghost = box("ghost", {10, 3}, Trigger, Dynamic);
  // Nine units in a second lead from 3 to far below the floor, since a trigger is not held by
  // solids.
  ghost->get<Body>()->velocity = {0, -9};
  run(30);
  EXPECT_LT(ghost->position().y, -2);
}

TEST_F(PhysicsTest, WhatMeetsAllTouchesTriggersAmongAnyNumber) {
  // 300 triggers in one place make 300 * 299 / 2 = 44850 overlapping pairs, among which the coin's
  // contact must not get lost.
  for (int i = 0; i < 300; i++) box("heap", {0, 0}, Trigger);
  Toucher::step();
  const auto player = box("player", {10, 0}, Solid, Dynamic);
  player->get<Body>()->meetsAll = true;
  box("coin", {10, 0}, Trigger);
  const std::string all = " " + Toucher::step() + " ";
  EXPECT_NE(all.find(" ~coin+player "), std::string::npos);
}

TEST_F(PhysicsTest, WhoBeginsToListenHearsOfWhatIsThere) {
  const auto a = GameObject::make("a"), b = GameObject::make("b");
  for (const auto& one : {a, b}) one->add<BoxCollider>()->trigger = true;
  // The overlap exists already, but nobody listens. Once a has a listener, the old overlap comes
  // to it as an enter; b still has none, hence the single line.
  EXPECT_EQ(Toucher::step(), "");
  a->add<Toucher>();
  EXPECT_EQ(Toucher::step(), "~a+b");
}

TEST_F(PhysicsTest, AFastBodyTouchesNothingBeyondTheWarpThatItMeets) {
  const auto ball = box("ball", {0, 0}, Solid, Dynamic), spikes = box("spikes", {4, 0}, Trigger),
             warp = box("warp", {2.5f, 0}, Trigger);
  ball->get<Body>()->velocity = {150, 0};
  // Contacts come in the order of the ball's way: the warp at 2.5 before the spikes at 4, although
  // the spikes were created first.
  EXPECT_EQ(Toucher::step(), "~ball+warp ~warp+ball ~ball+spikes ~spikes+ball");
  // Led away for one step, the ball ends its old contacts, so that the second pass begins afresh.
  ball->setPosition({0, 9, 0});
  Toucher::step();
  ball->setPosition({0, 0, 0});
  // The warp moves the ball off its way, so the spikes behind it, which the same step would have
  // reached, must stay silent.
  warp->get<Toucher>()->onEnter = [&](const Contact&) { ball->setPosition({0, 9, 0}); };
  EXPECT_EQ(Toucher::step(), "~ball+warp ~warp+ball");
}

// The other body is far above and meets nothing. Its speed must not alter how the ball's steps are
// computed, so the ways are compared for exact equality.
TEST_F(PhysicsTest, HowFastOthersAreChangesNobodysWay) {
  const auto wayOf = [](float speedOfOther) {
    World::reset();
    for (int i = 0; i < 9; i++) box("floor", {float(i), 0}, Solid);
    const auto ball = box("ball", {0, 2}, Solid, Dynamic), other = box("other", {0, 50}, Solid, Dynamic);
    ball->get<Body>()->gravityScale = 3;
    ball->get<Body>()->velocity = {5, 8};
    ball->get<Collider>()->friction = 0.2f;
    std::vector<Vec3> way;
    for (int i = 0; i < 50; i++) {
      other->get<Body>()->velocity = {speedOfOther, 0};
      World::step();
      way.push_back(ball->position());
    }
    return way;
  };
  const auto way = wayOf(0);
  // Makes sure that the way includes a landing, with its contact and friction, and not just free
  // flight.
  EXPECT_NEAR(way.back().y, 1, 0.03f);
  for (const float speed : {30.0f, 90.0f, 700.0f}) EXPECT_EQ(wayOf(speed), way) << speed;
}

TEST_F(PhysicsTest, RefusesPlacesAndSpeedsThatAreNoNumbers) {
  const auto ball = box("ball", {0, 5}, Solid, Dynamic), other = box("other", {0.5f, 5}, Solid, Dynamic);
  const ExpectedError refused("ball was");
  ball->get<Body>()->velocity = {INFINITY, NAN};
  run(1);
  ball->setPosition({NAN, 5});
  run(1);
  // One report for the velocity and one for the position. Both boxes stay near 5, so the bad
  // values reached neither the ball nor the neighbour it overlaps.
  EXPECT_EQ(refused.count(), 2);
  for (const auto& one : {ball, other}) EXPECT_NEAR(one->position().y, 5, 1);
}

TEST_F(PhysicsTest, LayersCanBeKeptApart) {
  auto a = box("a", {0, 0}, Solid), b = box("b", {0.5f, 0}, Trigger), c = box("c", {0, 0.5f}, Solid, Dynamic);
  a->layer = 1;
  Physics::setCollide(0, 1, false);
  // a overlaps both others but is on layer 1, so b and c alone meet. c keeps its exact height
  // because a does not push it out either.
  EXPECT_EQ(Toucher::step(), "~b+c ~c+b");
  EXPECT_EQ(c->position().y, 0.5f);
  // SetUp makes no call to setCollide, so the layers are joined again here for later tests.
  Physics::setCollide(0, 1, true);
}

}  // namespace
