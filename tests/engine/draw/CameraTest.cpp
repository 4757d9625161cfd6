/*
 * Checks what a camera takes to be in view and how it maps points between the world and the
 * screen. The first two tests place Watcher objects and cameras, step the world and compare the
 * notices from that frame; a notice comes only when the state changes, so an unchanged frame is
 * silent. The last one calls the conversions directly. All numbers rest on the window of 900 by
 * 1600 pixels that SetUp opens.
 */
#include <gtest/gtest.h>

#include "engine/App.h"
#include "engine/Recorder.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"

namespace {

// Writes its own name and the camera's, so one comparison shows who was told, about which camera
// and in what order.
class Watcher : public Component {
public:
  void seen(Camera& camera) override {
    Recorder::lines.push_back(object().name() + " seen by " + camera.object().name());
  }
  void unseen(Camera& camera) override {
    Recorder::lines.push_back(object().name() + " unseen by " + camera.object().name());
  }
};

/// Notices come without any drawing.
class CameraTest : public testing::Test {
protected:
  void SetUp() override {
    World::reset();
    taken();
    ASSERT_TRUE(App::open({.title = "test", .width = 900, .height = 1600, .hidden = true, .pictures = false}));
  }
  void TearDown() override { World::reset(); }

  static Ref<Camera> camera(const std::string& name, Vec3 position) {
    auto object = GameObject::make(name);
    object->setPosition(position);
    return object->add<Camera>();
  }
  static Ref<GameObject> watched(const std::string& name, Vec3 position) {
    auto object = GameObject::make(name);
    object->setPosition(position);
    object->add<Watcher>();
    auto renderer = object->add<SpriteRenderer>();
    // Half of this width, 0.5, is added to the edge of the view in the numbers below.
    renderer->size = {1, 1};
    return object;
  }
};

TEST_F(CameraTest, ObjectsAreToldWhenTheyEnterAndLeaveAView) {
  const auto one = camera("one", {0, 0, -10}), two = camera("two", {100, 0, -10});
  const auto thing = watched("thing", {0, 0, 0});
  thing->get<SpriteRenderer>()->color.a = 0;
  World::step();
  EXPECT_EQ(taken(), Lines{"thing seen by one"}) << "also where its picture is invisible";
  World::step();
  EXPECT_EQ(taken(), Lines{});
  // Ten units away, half the width of the view is 10 * tan(30 degrees) * 900 / 1600 = 3.25.
  thing->setPosition({3.7f, 0, 0});
  World::step();
  EXPECT_EQ(taken(), Lines{});
  // The object is out of view past 3.25 + 0.5 = 3.75, so 3.7 still counts as seen and 3.8 doesn't.
  thing->setPosition({3.8f, 0, 0});
  World::step();
  EXPECT_EQ(taken(), Lines{"thing unseen by one"});
  // At 15 units away half the view is 15 * tan(30 degrees) * 900 / 1600 = 4.87 wide, so the same x
  // is inside again.
  thing->setPosition({3.8f, 0, 5});
  World::step();
  EXPECT_EQ(taken(), Lines{"thing seen by one"}) << "there is more room farther away";
  thing->setPosition({100, 0, 0});
  World::step();
  EXPECT_EQ(taken(), (Lines{"thing unseen by one", "thing seen by two"}));
  // A disabled camera gives up what it saw, and the object is told.
  two->setEnabled(false);
  World::step();
  EXPECT_EQ(taken(), Lines{"thing unseen by two"});
  two->setEnabled(true);
  thing->setActive(false);
  World::step();
  EXPECT_EQ(taken(), Lines{}) << "who is inactive isn't told anything";
  thing->setActive(true);
  World::step();
  EXPECT_EQ(taken(), Lines{"thing seen by two"});
}

TEST_F(CameraTest, ObjectsBehindTheCameraOrOnACanvasAreNotInView) {
  camera("camera", {0, 0, -10});
  watched("behind", {0, 0, -11});
  auto canvas = GameObject::make("canvas");
  canvas->add<Canvas>();
  watched("widget", {0, 0, 0})->setParent(canvas);
  watched("other layer", {0, 0, 0})->layer = 3;
  // Clears the bit for layer 3, so the camera passes over the third object, which is otherwise
  // right in front of it.
  World::any<Camera>()->layers = ~(1 << 3);
  World::step();
  EXPECT_EQ(taken(), Lines{});
}

TEST_F(CameraTest, PointsGoToTheScreenAndBack) {
  const auto lens = camera("camera", {5, 2, -10});
  const Vec3 points[] = {{5, 2, 0}, {7, 3, 0}, {4, 1, 6}};
  for (const bool orthographic : {false, true})
    for (const float turn : {0.0f, 30.0f})
      for (const Vec3 point : points) {
        lens->orthographic = orthographic;
        lens->height = 16;
        lens->object().setRotation(Quat::euler(turn / 2, turn, turn));
        // The z of a screen point is its distance in front of the camera, without which a
        // perspective view couldn't be turned back into one point.
        const Vec3 back = lens->toWorld(lens->toScreen(point));
        EXPECT_LT((back - point).length(), 0.01f) << orthographic << " " << turn << " " << point.x;
      }
  // The loops end with the camera turned and orthographic on; only the turn is undone, as the next
  // checks need the flat view with height 16.
  lens->object().setRotation({});
  // The camera stands at x 5, y 2, so this point falls on the middle of the window.
  EXPECT_EQ(lens->toScreen({5, 2, 0}).xy(), (Vec2{450, 800}));
  EXPECT_NEAR(lens->toScreen({6, 2, 0}).x, 550, 0.01f) << "16 units are 1600 pixels";
  EXPECT_NEAR(lens->toScreen({6, 2, 0}).z, 10, 0.01f);
  lens->orthographic = false;
  // Ten units away the upper edge of the view is 10 * tan(30 degrees) above the middle, which is
  // 800 pixels up. Screen y grows upwards.
  EXPECT_NEAR(lens->toScreen({5, 2 + 10 * std::tan(radians(30)), 0}).y, 1600, 0.1f);
  App::resize(900, 1950);
  // The middle moves to 1950 / 2 = 975 while the offset stays 800, so a taller window shows more
  // instead of enlarging the picture.
  EXPECT_NEAR(lens->toScreen({5, 2 + 10 * std::tan(radians(30)), 0}).y, 975 + 800, 0.1f) << "the scale stays";
}

}  // namespace
