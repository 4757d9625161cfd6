#include "core/CommonFunc.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"
#include "engine/ui/Pointers.h"

namespace CommonFunc {
namespace {

void call(const Action& action) {
  if (action) action();
}

// Fingers on a button

bool isDown(const Touch& touch) { return touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled; }

bool isOn(const Touch& touch, const Button& button) {
  return isDown(touch) && Pointers::targetAt(canvas::fromScreen(touch.position)).get() == &button;
}

/// From the moment a finger comes onto the button, however it does, until the last one leaves it.
struct Touched {
  bool operator()(const Button& button) const {
    const auto& touches = Input::touches();
    return std::any_of(touches.begin(), touches.end(), [&](const Touch& touch) { return isOn(touch, button); });
  }
};

/// From the moment a finger comes down on the button until it lifts, wherever that is.
struct Held {
  std::optional<int> finger = {};
  bool operator()(const Button& button) {
    if (finger) {
      const auto touch = Input::touch(*finger);
      if (!touch || !isDown(*touch)) finger.reset();
    }
    for (const Touch& touch : Input::touches())
      if (!finger && touch.phase == TouchPhase::Began && isOn(touch, button)) finger = touch.id;
    return finger.has_value();
  }
};

/// Asks in every frame for as long as the button exists, also while it is hidden and can't be held any longer.
template <class Holds>
void watch(Button& button, Action begun, Action going, Action ended) {
  struct State {
    Holds holds;
    bool before = false;
  };
  every(button, 0, [&button, begun, going, ended, state = std::make_shared<State>()] {
    if (button.object().isDying()) return;
    const bool now = state->holds(button), before = std::exchange(state->before, now);
    if (now && !before) call(begun);
    if (now) call(going);
    if (!now && before) call(ended);
  });
}

/// An action of a script, which must be running for it.
Action of(Component& mb, const Action& action) {
  return [script = Ref(mb), action] {
    if (script && script->isRunning()) call(action);
  };
}

// Presses with a delay

/// One registration: idle, waiting for the press to count as held, or repeating.
class Press {
public:
  Press(Owner owner, const RegistButtonOption& option) : owner_(std::move(owner)), option_(option) {}

  void begin() {
    phase_.end();
    call(option_.TapAct);
    phase_ = after(owner_, option_.LongTapTime, [this] {
      phase_ = every(owner_, option_.LongTapActTimeSpan, [this] { call(option_.LongTapAct); });
    });
  }

  void end() {
    call(option_.ReleaseAct);
    if (!phase_.isRunning()) return;
    phase_.end();
    call(option_.LongTapReleaseAct);
  }

private:
  Owner owner_;
  RegistButtonOption option_;
  Running phase_;
};

}  // namespace

void RegistNagaoshi(Component& mb, Button& oet, Action nagaoshiAct, Action releaseAct) {
  watch<Held>(oet, {}, of(mb, nagaoshiAct), releaseAct);
}

void RegistNagaoshiEnter(Component& mb, Button& oet, Action nagaoshiAct, Action releaseAct) {
  watch<Touched>(oet, {}, of(mb, nagaoshiAct), releaseAct);
}

void RegistNagaoshiAsEnter(Button& oet, const RegistButtonOption& rbo) {
  const auto press = std::make_shared<Press>(oet, rbo);
  watch<Touched>(
      oet, [press] { press->begin(); }, {}, [press] { press->end(); });
}

void RegistNagaoshiAsKey(Component& mb, const std::string& keyCode, const RegistButtonOption& rbo) {
  const auto press = std::make_shared<Press>(mb, rbo);
  eachFrame(mb, [press, keyCode] {
    if (Input::isPressed(keyCode)) press->begin();
    if (Input::isReleased(keyCode)) press->end();
  });
}

}  // namespace CommonFunc
