#include "engine/ui/Button.h"

#include "engine/Guard.h"
#include "engine/Log.h"

namespace engine {

static const Register<Button> registered;

void Button::calls(const Ref<Component>& component, const std::string& operation, const Argument& argument) {
  listen([component, operation, argument] {
    if (!component->call(operation, argument))
      log::error("{} has no operation {}", component->type().name, operation);
  });
}

Button::State Button::state() const {
  if (!interactable) return State::Disabled;
  return isHeld_ && isOver_ ? State::Pressed : State::Normal;
}

void Button::click() {
  if (!interactable) return;
  if (onAnyClick) guarded(*this, "click", [&] { onAnyClick(*this); });
  const auto self = hold(this);  // a listener may replace them all
  const auto now = listeners_;
  for (const auto& listener : now) guarded(*this, "click", listener);
}

}  // namespace engine
