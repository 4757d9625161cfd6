#include "core/CommonFunc.h"
#include "engine/ui/Input.h"

namespace CommonFunc {
namespace {

void call(const Action& action) {
  if (action) action();
}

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

void RegistNagaoshiAsKey(Component& mb, const std::string& keyCode, const RegistButtonOption& rbo) {
  const auto press = std::make_shared<Press>(mb, rbo);
  eachFrame(mb, [press, keyCode] {
    if (Input::isPressed(keyCode)) press->begin();
    if (Input::isReleased(keyCode)) press->end();
  });
}

}  // namespace CommonFunc
