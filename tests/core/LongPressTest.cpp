/*
 * Checks the long-press helpers of CommonFunc by holding a finger or a key for a counted number of
 * frames. Each action adds one letter to a log, and frames() runs the world and hands the log
 * over, so a string shows which actions came, how often and in what order. World::step has to
 * follow an event before anything is heard.
 */
#include <gtest/gtest.h>

#include "core/CommonFunc.h"
#include "engine/App.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"

namespace {

// Empty on purpose: the helpers want a component as the owner of a registration, and nothing else
// is asked of it.
class Script : public Component {};

/// A button in the middle, and a finger.
class LongPressTest : public testing::Test {
protected:
  LongPressTest() {
    Input::listen();
    World::reset();
    // At 30 frames a second the delays in the tests become whole frames: 0.2 seconds are 6 and 0.1
    // seconds are 3.
    Time::setFps(30);
    Time::setScale(1);
    canvas::setWindow(900, 1600);
    const auto ground = GameObject::make("ground");
    ground->add<Canvas>();
    button = GameObject::make("button", ground)->add<Button>();
    button->object().setSize({200, 100});
    script = ground->add<Script>();
    World::step();
  }
  ~LongPressTest() override { finger(SDL_FINGERUP, 0), World::step(), World::step(); }

  static void finger(Uint32 type, float x) {
    SDL_Event event{};
    event.type = type;
    // x counts from the middle. The button is 200 wide, so 0 lies on it and 300 beside it.
    event.tfinger.x = 0.5f + x / 900;
    event.tfinger.y = 0.5f;
    App::onEvent.fire(event);
  }
  static void key(Uint32 type) {
    SDL_Event event{};
    event.type = type;
    event.key.keysym.sym = SDLK_a;
    App::onEvent.fire(event);
  }
  // The log is emptied as it is returned, so each call reports just its own frames.
  std::string frames(int count) {
    for (int i = 0; i < count; i++) World::step();
    return std::exchange(log, "");
  }
  // The pointer is kept, not the text, so the letter must live as long as the action. A literal
  // does.
  CommonFunc::Action note(const char* letter) {
    return [this, letter] { log += letter; };
  }
  Ref<Button> button;
  Ref<Script> script;
  std::string log;
};

TEST_F(LongPressTest, RepeatsWhileTheFingerHoldsOrIsOnTheButton) {
  CommonFunc::RegistNagaoshi(*script, *button, note("h"), note("H"));
  CommonFunc::RegistNagaoshiEnter(*script, *button, note("e"), note("E"));
  // The finger slides off the button: "e" ends with one "E", while "h" goes on until the finger is
  // lifted. The second round shows that the registrations can be used again.
  for (int round = 0; round < 2; round++) {
    finger(SDL_FINGERDOWN, 0);
    EXPECT_EQ(frames(3), "eheheh");
    finger(SDL_FINGERMOTION, 300);
    EXPECT_EQ(frames(2), "Ehh");
    finger(SDL_FINGERUP, 300);
    EXPECT_EQ(frames(2), "H");
  }
  finger(SDL_FINGERDOWN, 300);
  finger(SDL_FINGERMOTION, 0);
  // A finger that came down beside the button and slid onto it counts as being there, but not as
  // holding it.
  EXPECT_EQ(frames(2), "e");
  button->object().destroy();
  frames(1);
  EXPECT_EQ(frames(3), "");
}

TEST_F(LongPressTest, AHeldButtonRepeatsAfterItsDelay) {
  CommonFunc::RegistNagaoshiAsEnter(*button, {note("t"), note("r"), note("l"), note("L"), 0.2f, 0.1f});
  finger(SDL_FINGERDOWN, 0);
  EXPECT_EQ(frames(3), "t");
  finger(SDL_FINGERUP, 0);
  // The release is followed by "L" even though no repeat was reached.
  EXPECT_EQ(frames(20), "rL");
  finger(SDL_FINGERDOWN, 0);
  EXPECT_EQ(frames(9), "t");
  // Tap in frame 1, 6 frames of delay and 3 of interval lead to the first repeat in frame 10.
  // After that one comes every 3 frames.
  EXPECT_EQ(frames(1), "l");
  EXPECT_EQ(frames(6), "ll");
  // Switching the button off ends the press as a release would, though the finger is still down.
  button->object().setActive(false);
  EXPECT_EQ(frames(6), "rL");
}

TEST_F(LongPressTest, AKeyWithoutDelaysRepeatsInEveryFrame) {
  CommonFunc::RegistNagaoshiAsKey(*script, "a",
                                  {.TapAct = note("t"), .ReleaseAct = note("r"), .LongTapAct = note("l")});
  key(SDL_KEYDOWN);
  EXPECT_EQ(frames(2), "t");
  EXPECT_EQ(frames(2), "ll");
  key(SDL_KEYUP);
  EXPECT_EQ(frames(3), "r");
}

}  // namespace
