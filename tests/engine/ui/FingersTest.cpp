/*
 * Checks how fingers and keys reach buttons, a joystick and long presses. Events are queued
 * through the helpers of HandTest and handled when a frame is stepped; listeners note what they
 * hear, and taken() returns these notes in order and clears them. A test therefore compares a
 * whole sequence of callbacks at once, and an empty string means that nothing was told. Some tests
 * queue several events before one frame, which is how a slow game sees quick input.
 */
#include "Hand.h"
#include "engine/ui/Joystick.h"
#include "engine/ui/Pointers.h"

namespace {

class Fingers : public HandTest {};

TEST_F(Fingers, AClickGoesToTheTopmostOnly) {
  // The first spans x from -150 to 150, the second from 0 to 100. So 50 lies on both and -100 only
  // on the lower one.
  const auto below = button("below", {0, 0}, {300, 300}), above = button("above", {50, 0});
  tap({50, 0}), tap({-100, 0});
  EXPECT_EQ(taken(), "above below");

  above->interactable = false;
  tap({50, 0});
  EXPECT_EQ(taken(), "") << "one that is switched off still covers";
  above->object().setActive(false);
  tap({50, 0});
  EXPECT_EQ(taken(), "below");

  // As large as the board, with a TouchTarget but no button: a tap beside "inside" ends here and
  // is not passed to "below".
  const auto popup = part("popup", {}, {900, 1600});
  popup->add<TouchTarget>();
  const auto inside = button("inside", {0, 0}, {100, 100}, popup);
  tap({0, 0}), tap({-100, 0});
  EXPECT_EQ(taken(), "inside");
  const auto second = part("second", {}, {900, 1600});
  second->add<TouchTarget>();
  tap({0, 0});
  EXPECT_EQ(taken(), "") << "popups stack";
  second->destroy(), popup->destroy();
  tap({0, 0});
  EXPECT_EQ(taken(), "below");

  const auto other = GameObject::make("other");
  other->add<Canvas>()->order = -1;
  button("behind", {0, 0}, {900, 1600}, other);
  frames(1);
  // The second tap is 400 up, outside the 300 high "below", and so falls through to the lower
  // canvas.
  tap({0, 0}), tap({0, 400});
  EXPECT_EQ(taken(), "below behind") << "a lower canvas has what the higher one leaves";
}

TEST_F(Fingers, SlideOnAndOff) {
  const auto a = button("a", {-100, 0}), b = button("b", {100, 0});
  for (const auto& one : {a, b}) {
    const std::string name = one->object().name();
    one->onEnter.listen(board, [=, this] { note("+" + name); });
    one->onExit.listen(board, [=, this] { note("-" + name); });
    one->onDown.listen(board, [=, this] { note("v" + name); });
    one->onUp.listen(board, [=, this] { note("^" + name); });
  }
  down({-100, 0});
  EXPECT_EQ(a->state(), Button::State::Pressed);
  move({0, 0});
  EXPECT_EQ(a->state(), Button::State::Normal);
  move({100, 0}), up({100, 0});
  // The release is told to a, where the finger went down, although it was lifted over b. A click
  // needs the finger to be back on the button it pressed.
  EXPECT_EQ(taken(), "+a va -a +b -b ^a") << "nothing is clicked";
  down({-100, 0}), move({0, 0}), move({-100, 0}), up({-100, 0});
  EXPECT_EQ(taken(), "+a va -a +a -a ^a a") << "back on it, it is";

  down({-100, 0});
  taken();
  // Hiding tells exit and up at once, without a frame in between. The later lift then adds
  // nothing, and no click either.
  a->object().setActive(false);
  EXPECT_EQ(taken(), "-a ^a") << "what is hidden is let go of";
  up({-100, 0});
  b->interactable = false;
  tap({100, 0});
  EXPECT_EQ(taken(), "") << "one that is switched off tells nothing";
}

TEST_F(Fingers, SeveralAtOnce) {
  const auto stick = part("stick", {-200, -300}, {300, 300})->add<Joystick>();
  button("jump", {200, -300});
  // 110 up from its middle already gives the full value, although the stick reaches 150 to that
  // side.
  down({-200, -300}, 1), move({-200, -190}, 1);
  EXPECT_NEAR(stick->value().y, 1, 0.01f);
  down({200, -300}, 2);
  EXPECT_EQ(Input::touches().size(), 2u);
  up({200, -300}, 2);
  EXPECT_EQ(taken(), "jump");
  EXPECT_NEAR(stick->value().y, 1, 0.01f) << "the first finger is still there";
  up({-200, -190}, 1);
  EXPECT_EQ(stick->value(), Vec2());

  // Two on one button: it is let go of when both are.
  const auto both = button("both", {0, 300}, {300, 100});
  down({-100, 300}, 1), down({100, 300}, 2);
  // Lifted outside the button, but the second finger still holds it. Only the last lift, which is
  // on it, makes the click, and there is just one.
  up({500, 300}, 1);
  EXPECT_EQ(both->state(), Button::State::Pressed);
  up({100, 300}, 2);
  EXPECT_EQ(taken(), "both");
}

TEST_F(Fingers, AQuickTapBeginsInOneFrameAndEndsInTheNext) {
  button("a", {0, 0});
  // Two whole taps wait in the queue before the first frame. Each frame takes one phase of them,
  // so four frames have a touch and the last two have none.
  for (int i = 0; i < 2; i++) finger(SDL_FINGERDOWN, {}), finger(SDL_FINGERUP, {});
  std::vector<TouchPhase> phases;
  for (int i = 0; i < 6; i++) {
    frames(1);
    for (const Touch& touch : Input::touches()) phases.push_back(touch.phase);
  }
  using enum TouchPhase;
  EXPECT_EQ(phases, (std::vector{Began, Ended, Began, Ended}));
  EXPECT_EQ(taken(), "a a");
}

TEST_F(Fingers, QuickClicksDontPileUpInASlowGame) {
  button("a", {0, 0});
  // At one phase a frame, ten taps would take twenty frames. After four there has been one click
  // and the final press is already held, so the taps between were dropped.
  for (int i = 0; i < 10; i++) finger(SDL_FINGERDOWN, {}), finger(SDL_FINGERUP, {});
  finger(SDL_FINGERDOWN, {});
  frames(4);
  EXPECT_EQ(taken(), "a");
  EXPECT_EQ(Input::touches().at(0).phase, TouchPhase::Stationary) << "the last one is held";
  up({});
  EXPECT_EQ(taken(), "a");
}

TEST_F(Fingers, AreCancelledWhenTheWindowLosesFocus) {
  button("a", {0, 0});
  down({});
  SDL_Event event{};
  event.type = SDL_WINDOWEVENT;
  event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
  // SDL reports no lift when the focus goes, so the touch has to be cancelled here. The lift that
  // follows must not turn into a click.
  SDL_PushEvent(&event);
  frames(1);
  EXPECT_EQ(Input::touches().at(0).phase, TouchPhase::Cancelled);
  up({});
  EXPECT_EQ(taken(), "");
  EXPECT_TRUE(Input::touches().empty());
}

TEST_F(Fingers, ListenersRunInOrderAndEndWithTheirOwner) {
  const auto a = button("a", {0, 0});
  const auto owner = GameObject::make("owner");
  a->listen(owner, [this] { note("owned"); });
  a->listen([this, a] {
    note("last");
    // Replaces the listeners while they are being run. The new one is not heard in this round,
    // only from the next click on.
    a->setListener([this] { note("new"); });
  });
  tap({});
  EXPECT_EQ(taken(), "a owned last") << "also when one of them replaces all";
  tap({});
  EXPECT_EQ(taken(), "new");
  a->listen(owner, [this] { note("owned"); });
  owner->destroy();
  frames(1);
  tap({});
  EXPECT_EQ(taken(), "new");
}

TEST_F(Fingers, ALongPressRepeatsAndIsNoClick) {
  const auto a = button("a", {0, 0});
  const auto press = a->object().add<LongPress>();
  // At 30 frames a second that is 6 frames, then one call each 3 frames. The first press ends too
  // early and stays a click; the second lasts past frames 6, 9 and 12, so it is held three times
  // and clicks nothing.
  press->seconds = 0.2f, press->interval = 0.1f;
  press->onHeld.listen(board, [this] { note("held"); });
  down({}), frames(4), up({});
  EXPECT_EQ(taken(), "a") << "too short";
  down({}), frames(12), up({});
  EXPECT_EQ(taken(), "held held held");
}

TEST_F(Fingers, KeysPressAndRelease) {
  key(SDL_KEYDOWN, SDLK_LEFT);
  frames(1);
  EXPECT_TRUE(Input::isPressed("left") && Input::isDown("left"));
  frames(1);
  EXPECT_TRUE(!Input::isPressed("left") && Input::isDown("left"));
  key(SDL_KEYUP, SDLK_LEFT);
  frames(1);
  EXPECT_TRUE(Input::isReleased("left") && !Input::isDown("left"));

  // Pressed and released before one frame: the press is shown in this frame and the release held
  // back to the next, so that neither is missed.
  key(SDL_KEYDOWN, SDLK_SPACE), key(SDL_KEYUP, SDLK_SPACE);
  frames(1);
  EXPECT_TRUE(Input::isPressed("space") && Input::isDown("space"));
  frames(1);
  EXPECT_TRUE(Input::isReleased("space") && !Input::isDown("space"));
}

TEST_F(Fingers, AKeyLetGoAndPressedAgainWithinAFrameStaysDown) {
  key(SDL_KEYDOWN, SDLK_LEFT);
  frames(1);
  key(SDL_KEYUP, SDLK_LEFT);
  key(SDL_KEYDOWN, SDLK_LEFT);
  frames(2);
  EXPECT_TRUE(Input::isDown("left"));
  // Lets the key go again, because the fixture's teardown sends no key events.
  key(SDL_KEYUP, SDLK_LEFT);
  frames(1);
}

TEST_F(Fingers, TheBackKeyTakesBackWhatWasOpenedLast) {
  // The back key goes to one button at a time: first to the higher canvas, then within the board
  // to what was added later, so the popup comes before "mode" and "mode" before "screen". A button
  // leaves the order when it is destroyed or its takesBackKey is cleared.
  const auto above = GameObject::make("above");
  above->add<Canvas>()->order = 1;
  const auto chat = button("chat", {300, -600}, {100, 100}, above);
  chat->takesBackKey = true;
  button("screen", {-300, 600})->takesBackKey = true;
  const auto mode = button("mode", {300, 600});
  mode->takesBackKey = true;
  const auto popup = part("popup", {}, {900, 1600});
  popup->add<TouchTarget>();
  const auto close = button("popup", {200, 200}, {100, 100}, popup);
  close->takesBackKey = true;
  // The click listener of button() was added first, so the name is noted before the popup goes,
  // taking this button with it.
  close->listen([popup] { popup->destroy(); });
  frames(1);
  press(SDLK_AC_BACK);
  EXPECT_EQ(taken(), "chat") << "it lies over the others";
  chat->takesBackKey = false;
  press(SDLK_AC_BACK);
  EXPECT_EQ(taken(), "popup");
  press(SDLK_ESCAPE);
  EXPECT_EQ(taken(), "mode");
  mode->takesBackKey = false;
  press(SDLK_ESCAPE);
  EXPECT_EQ(taken(), "screen");
}

}  // namespace
