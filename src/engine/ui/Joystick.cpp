/*
 * Turns the finger's local position into a deflection of length 1 at most, and moves the knob
 * along with it.
 */
#include "engine/ui/Joystick.h"

namespace engine {

static const Register<Joystick> registered;

void Joystick::push(const Finger& finger) {
  value_ = toLocal(finger.point) / reach;
  // Caps the length and keeps the direction: (3, 4) becomes (0.6, 0.8).
  if (value_.length() > 1) value_ = value_ / value_.length();
  if (knob) knob->setPosition(value_ * reach);
}

void Joystick::letGo() {
  value_ = {};
  if (knob) knob->setPosition({});
}

}  // namespace engine
