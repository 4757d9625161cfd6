/*
 * Flips a state and its mark on a click, and on coming on switches off the other toggles of the
 * same group.
 */
#include "engine/ui/Toggle.h"

namespace engine {

Ref<ToggleGroup> Toggle::group() const { return object().getUpwards<ToggleGroup>(); }

void Toggle::setOn(bool on) {
  if (mark) mark->setActive(on);
  if (on == isOn_) return;
  isOn_ = on;
  const auto self = hold(this);
  if (const auto common = group(); on && common)
    for (const auto& other : common->object().getAllBelow<Toggle>())
      if (other != Ref<Toggle>(this) && other->group() == common) other->setOn(false);
  onChanged.fire(on);
}

void Toggle::click() {
  if (!interactable) return;
  const auto common = group();
  // Where the group doesn't allow none, clicking the toggle that is on leaves it on, yet still
  // counts as a click.
  if (!isOn_ || !common || common->allowsNone) setOn(!isOn_);
  Button::click();
}

void Toggle::activated() {
  if (mark) mark->setActive(isOn_);
}

void Toggle::describe(Description& d) {
  Button::describe(d);
  d.field("isOn", &Toggle::isOn_);
  d.field("mark", &Toggle::mark);
}

}  // namespace engine
