/*
 * Turns pairs of button signals, or a key, into actions that repeat while the press lasts.
 * repeat() acts at once and then in every frame, Press after a delay and at intervals; both keep
 * the running timer in shared state that the begin and end handlers reach.
 */
#include "core/CommonFunc.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"

namespace CommonFunc {
namespace {

void call(const Action& action) {
  if (action) action();
}

/// Runs every frame between two signals of the button. Ends silently when the button is destroyed.
void repeat(Component& mb, Button& button, Signal<>& begin, Signal<>& end, const Action& act,
            const Action& releaseAct) {
  const auto running = std::make_shared<Running>();
  const auto once = [script = Ref(mb), act] {
    // While the script of mb is not running, act is skipped, but releaseAct below still comes.
    if (script && script->isRunning()) call(act);
  };
  begin.listen(button, [&button, running, once] {
    once();
    *running = eachFrame(button, once);
  });
  end.listen(button, [running, releaseAct] {
    running->end();
    call(releaseAct);
  });
}

/// One registration with a delay: idle, waiting for the press to count as held, or repeating.
class Press {
public:
  Press(Owner owner, const RegistButtonOption& option) : owner_(std::move(owner)), option_(option) {}

  void begin() {
    // A second begin without an end between them must not leave the first timer going.
    phase_.end();
    call(option_.TapAct);
    // phase_ holds first the wait and then the repetition: with 0.5 and 0.1 seconds, LongTapAct
    // first runs at about 0.6.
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
  repeat(mb, oet, oet.onDown, oet.onUp, nagaoshiAct, releaseAct);
}

void RegistNagaoshiEnter(Component& mb, Button& oet, Action nagaoshiAct, Action releaseAct) {
  repeat(mb, oet, oet.onEnter, oet.onExit, nagaoshiAct, releaseAct);
}

void RegistNagaoshiAsEnter(Button& oet, const RegistButtonOption& rbo) {
  // The timers capture the bare Press, so the listeners' shared pointer has to keep it alive.
  const auto press = std::make_shared<Press>(oet, rbo);
  oet.onEnter.listen(oet, [press] { press->begin(); });
  oet.onExit.listen(oet, [press] { press->end(); });
}

void RegistNagaoshiAsKey(Component& mb, const std::string& keyCode, const RegistButtonOption& rbo) {
  const auto press = std::make_shared<Press>(mb, rbo);
  eachFrame(mb, [press, keyCode] {
    if (Input::isPressed(keyCode)) press->begin();
    if (Input::isReleased(keyCode)) press->end();
  });
}

}  // namespace CommonFunc
