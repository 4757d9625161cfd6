/*
 * Turns the touches of several fingers into the events of one button. `over_` and `held_` count
 * fingers, and only the first to come and the last to go fire an event. The `told` flags remember
 * which beginnings were announced, so that each gets its end even if `interactable` changes in
 * between. `LongPress` listens to these events and fires `onHeld` while the button stays down.
 */
#include "engine/ui/Button.h"

#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/Time.h"

namespace engine {

static const Register<Button> registered;

void Button::calls(const Ref<Component>& component, const std::string& operation, const Argument& argument) {
  listen([component, operation, argument] {
    if (!component->call(operation, argument)) log::error("{} has no operation {}", component->type().name, operation);
  });
}

Button::State Button::state() const {
  if (!interactable) return State::Disabled;
  return held_ > 0 && over_ > 0 ? State::Pressed : State::Normal;
}

void Button::click() {
  if (!interactable) return;
  const auto self = hold(this);
  if (onAnyClick) guarded(*this, "click", [&] { onAnyClick(*this); });
  const auto now = listeners_;  // a listener may replace them all
  // Asked just before each call, because an earlier listener may have ended the owner of a later
  // one.
  for (const auto& listener : now)
    if (!listener.owner.isGone()) guarded(*this, "click", listener.call);
  if (afterAnyClick) guarded(*this, "click", [&] { afterAnyClick(*this); });
}

void Button::entered(const Finger&) {
  if (over_++ == 0 && interactable) toldEnter_ = true, onEnter.fire();
}

void Button::exited(const Finger&) {
  over_ = std::max(over_ - 1, 0);
  if (over_ == 0 && std::exchange(toldEnter_, false)) onExit.fire();
}

void Button::pressed(const Finger&) {
  skips_ = false;
  if (held_++ == 0 && interactable) toldDown_ = true, onDown.fire();
}

void Button::released(const Finger&) {
  held_ = std::max(held_ - 1, 0);
  if (held_ == 0 && std::exchange(toldDown_, false)) onUp.fire();
}

void Button::deactivated() {
  // Counts and flags are cleared before anything fires, so listeners find the button at rest. A
  // release that arrives later fires nothing more, and the counts stop at 0.
  held_ = over_ = 0;
  const bool wasEntered = std::exchange(toldEnter_, false), wasDown = std::exchange(toldDown_, false);
  if (object().isDying()) return;
  if (wasEntered) onExit.fire();
  if (wasDown) onUp.fire();
}

void Button::describe(Description& d) {
  TouchTarget::describe(d);
  d.field("interactable", &Button::interactable);
  d.field("takesBackKey", &Button::takesBackKey);
}

void LongPress::created() {
  const auto button = get<Button>();
  button->onDown.listen(this, [this] { held_ = 0, next_ = seconds; });
  // -1 means that nothing is held; `frame` then returns at once.
  const auto end = [this] { held_ = -1; };
  button->onUp.listen(this, end);
  button->onExit.listen(this, end);
}

void LongPress::frame() {
  if (held_ < 0) return;
  held_ += Time::realDelta();
  if (held_ + 1e-4f < next_) return;
  // Counts on from the time that was due, so late frames don't add up. Without an interval the
  // next time is out of reach, and `onHeld` fires once for each press.
  next_ = interval > 0 ? next_ + interval : 1e9f;
  get<Button>()->skipClick();
  onHeld.fire();
}

void LongPress::describe(Description& d) {
  d.field("seconds", &LongPress::seconds);
  d.field("interval", &LongPress::interval);
}

}  // namespace engine
