/*
 * Turns a direction into input, with a finger on the stick or cross keys if controlFor finds one
 * and an arrow key otherwise; held_ and finger_ remember what was sent, so hold acts on changes
 * and release knows what to undo.
 */
#include "drive/play/Steering.h"

#include "drive/InputEvents.h"
#include "engine/ui/Joystick.h"
#include "field/FieldControl.h"

namespace {

using inputEvents::FingerAct;

// Indexed by direction, in the same order as padButtons.
constexpr const char* keys[] = {"up", "right", "down", "left"};

/// Where a finger walks him that way.
std::optional<Vec2> controlFor(int direct) {
  constexpr const char* padButtons[] = {"UpButton", "RightButton", "DownButton", "LeftButton"};
  constexpr float lean = 0.75f;
  if (const auto stick = World::any<Joystick>())
    return stick->object().worldPosition().xy() + direction::vector(direct) * (stick->reach * lean);
  if (const auto pad = World::find("JujiButtons"))
    for (const auto& button : pad->descendants())
      if (button->name() == padButtons[direct]) return button->worldPosition().xy();
  return {};
}

}  // namespace

void Steering::hold(int direct) {
  if (FieldControl::find()->reverseControl) direct = direction::opposite(direct);
  // held_ is kept as mirrored, so a field that turns round under the same order still sends the
  // change.
  if (held_ == direct) return;
  if (const auto point = controlFor(direct)) {
    inputEvents::finger(finger_ ? FingerAct::Move : FingerAct::Down, *point);
    finger_ = point;
  } else {
    release();
    inputEvents::key(keys[direct], true);
  }
  held_ = direct;
}

void Steering::release() {
  if (finger_)
    inputEvents::finger(FingerAct::Up, *finger_);
  else if (held_)
    inputEvents::key(keys[*held_], false);
  held_.reset();
  finger_.reset();
}
