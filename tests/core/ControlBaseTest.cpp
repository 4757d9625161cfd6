/*
 * Turns made-up SDL finger events into touches and checks which callbacks ControlBase and
 * ControlBase2 make of them. An event is fired first and takes effect in the step that follows,
 * when frame() calls control() and that calls the overrides. Each override adds a word to a shared
 * string, which is emptied before each step, so a comparison shows what one frame reported and in
 * what order.
 */
#include "core/behaviours/ControlBase.h"

#include <SDL.h>

#include "core/BehaviourTest.h"
#include "core/behaviours/AppUtil.h"
#include "core/behaviours/ControlBase2.h"
#include "core/status/Version.h"
#include "engine/App.h"

namespace {

// It stands outside the fixture because the components are made by add without arguments and have
// no other way to reach the test.
std::string heard;

// Callbacks that are not overridden here leave no word, so an empty string means that none of the
// recorded ones was called.
struct Flicked : ControlBase {
  void frame() override { control(); }
  void tap() override { heard += "tap "; }
  void relese() override { heard += "relese "; }
  void flickStartRight() override { heard += "startRight "; }
  void flickStartDown() override { heard += "startDown "; }
  void sFlickRight() override { heard += "sRight "; }
  void sFlickLeft() override { heard += "sLeft "; }
  void flickRight() override { heard += "right "; }
  void flickLeft() override { heard += "left "; }
  void flickUp() override { heard += "up "; }
  void pinchInX() override { heard += "inX "; }
  void pinchOutY() override { heard += "outY "; }
};

struct Dragged : ControlBase2 {
  void frame() override { control(); }
  void tap() override { heard += "tap "; }
  void moveDirectNone() override { heard += "none "; }
  void moveDirectRight() override { heard += "right "; }
  void moveDirectLeftAndDown() override { heard += "leftDown "; }
};

class ControlBaseTest : public BehaviourTest {
protected:
  ControlBaseTest() {
    takeFingers();
    heard.clear();
  }
  // Both fingers used by the tests are lifted and a few frames run, so that no touch is left over
  // for the next test.
  ~ControlBaseTest() override {
    for (const int id : {0, 1}) finger(SDL_FINGERUP, {}, id);
    steps(3);
  }
  static void finger(Uint32 type, Vec2 at, int id = 0) {
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = id;
    // Places are given on a canvas of 900 by 1600 with y upwards, while SDL counts from 0 to 1
    // with y downwards. {90, 160} becomes 0.1 and 0.9.
    event.tfinger.x = at.x / 900, event.tfinger.y = 1 - at.y / 1600;
    App::onEvent.fire(event);
  }
  /// What is reported in that frame.
  static std::string now(Uint32 type, Vec2 at) { return finger(type, at), frame(); }
  static std::string frame() {
    heard.clear();
    steps(1);
    return heard;
  }
  static std::string down(Vec2 at) { return now(SDL_FINGERDOWN, at); }
  static std::string to(Vec2 at) { return now(SDL_FINGERMOTION, at); }
  static std::string up() { return now(SDL_FINGERUP, {450, 800}); }
};

// From 200, a way of 9 is not enough, 25 is a start and 50 is a flick. The start is not repeated
// while the finger rests, but the flick is. On the way back the distance counts from 250: 5
// changes nothing, and 50 makes it a flick to the left.
TEST_F(ControlBaseTest, ADragBecomesAFlickThatLasts) {
  GameObject::make("player")->add<Flicked>();
  EXPECT_EQ(down({200, 800}), "tap ");
  EXPECT_EQ(to({209, 800}), "");
  EXPECT_EQ(to({225, 800}), "startRight ");
  EXPECT_EQ(frame(), "");
  EXPECT_EQ(to({250, 800}), "sRight right ");
  EXPECT_EQ(frame(), "right ");
  // The way back begins where the finger turned.
  EXPECT_EQ(to({245, 800}), "right ");
  EXPECT_EQ(to({200, 800}), "sLeft left ");
  EXPECT_EQ(up(), "relese ");
  EXPECT_EQ(frame(), "");
}

// The first touch has gone 12 up and then 100 sideways, yet it stays vertical. The second goes 15
// both ways, and such a tie counts as horizontal.
TEST_F(ControlBaseTest, ATouchKeepsItsAxis) {
  GameObject::make("player")->add<Flicked>();
  down({200, 800});
  to({200, 805});
  EXPECT_EQ(to({200, 812}), "startDown ");
  EXPECT_EQ(to({300, 812}), "startDown ");
  up();
  frame();
  down({200, 800});
  to({201, 801});
  EXPECT_EQ(to({215, 815}), "startRight ");
}

TEST_F(ControlBaseTest, AStoppedTouchIsIgnored) {
  const auto player = GameObject::make("player")->add<Flicked>();
  down({200, 800});
  to({210, 800});
  EXPECT_EQ(to({260, 800}), "sRight right ");
  heard.clear();
  // Both calls end the touch, but the release may be heard just once. The rest of that touch is
  // silent, its lifting included, until a new finger comes down.
  player->releaseTap();
  player->stopSceneRelese();
  EXPECT_EQ(heard, "relese ");
  EXPECT_EQ(to({400, 800}), "");
  EXPECT_EQ(up(), "");
  EXPECT_EQ(frame(), "");
  EXPECT_EQ(down({200, 800}), "tap ");
}

// With flickOneFlg set, a movement of a single unit is reported at once, and a frame without
// movement reports nothing.
TEST_F(ControlBaseTest, EveryMovementCountsInTheOtherMode) {
  GameObject::make("player")->add<Flicked>()->flickOneFlg = true;
  down({200, 800});
  to({201, 800});
  EXPECT_EQ(to({202, 800}), "left ");
  EXPECT_EQ(to({202, 801}), "up ");
  EXPECT_EQ(frame(), "");
}

TEST_F(ControlBaseTest, TwoFingersPinchAfterFiveFrames) {
  GameObject::make("player")->add<Flicked>();
  finger(SDL_FINGERDOWN, {300, 700}, 0);
  finger(SDL_FINGERDOWN, {400, 800}, 1);
  frame();
  // Finger 0 moves right and down by 3 a step, while finger 1 is sent to the same place again and
  // again. At step 6 they are at {318, 682} and {391, 809}: 73 apart across, down from 100, and
  // 127 apart in height, up from 100.
  const auto pinch = [](float step, float still) {
    finger(SDL_FINGERMOTION, {300 + step * 3, 700 - step * 3}, 0);
    finger(SDL_FINGERMOTION, {400 - step * still, 800 + step * still}, 1);
    return frame();
  };
  for (int i = 1; i <= 5; i++) EXPECT_EQ(pinch(float(i), 3), "") << i;
  EXPECT_EQ(pinch(6, 3), "inX outY ");
  // Just one finger sends a movement now. No pinch is heard, though the gap across shrinks from 73
  // to 61.
  finger(SDL_FINGERMOTION, {330, 700}, 0);
  EXPECT_EQ(frame(), "");
}

TEST_F(ControlBaseTest, DirectionsOfADragLastWhileItRests) {
  const auto ship = GameObject::make("ship")->add<Dragged>();
  EXPECT_EQ(frame(), "none ");
  EXPECT_EQ(down({200, 800}), "tap none ");
  EXPECT_EQ(to({203, 801}), "right ");
  EXPECT_EQ(ship->moveXDistance, 3);
  EXPECT_EQ(frame(), "right ");
  // From {203, 801} this is 2 each way, too little for a direction, whereas the 3 before was
  // enough.
  EXPECT_EQ(to({205, 803}), "none ");
  EXPECT_EQ(to({175, 778}), "leftDown ");
  // The finger went 30 to the left and 25 down. Both distances stop at 20 and carry no sign.
  EXPECT_EQ(Vec2(ship->moveXDistance, ship->moveYDistance), Vec2(20, 20));
  finger(SDL_FINGERDOWN, {500, 500}, 1);
  // A second finger silences the drag altogether; not even "none" is reported.
  EXPECT_EQ(frame(), "");
  finger(SDL_FINGERUP, {500, 500}, 1);
  frame();
  EXPECT_EQ(frame(), "none ");
  EXPECT_EQ(up(), "none ");
}

TEST_F(ControlBaseTest, TheFirstTouchAndItsPlace) {
  const auto saved = std::exchange(CommonStatus::platform, CommonStatus::PLATFORM_ANDROID);
  // Without a finger the answer is the number 99, and the place is zero.
  EXPECT_EQ(int(AppUtil::GetTouch()), 99);
  EXPECT_EQ(AppUtil::GetTouchPosition(), Vec3());
  down({90, 160});
  EXPECT_EQ(AppUtil::GetTouch(), TouchInfo::Began);
  EXPECT_NEAR(AppUtil::GetTouchPosition().y, 160, 0.01f);
  frame();
  EXPECT_EQ(AppUtil::GetTouch(), TouchInfo::Stationary);
  CommonStatus::platform = CommonStatus::PLATFORM_EDITOR;
  // The finger still rests, but on the editor platform that is reported as Moved.
  EXPECT_EQ(AppUtil::GetTouch(), TouchInfo::Moved);
  // The platform is a static field, so the old value is put back by hand.
  CommonStatus::platform = saved;
}

}  // namespace
