#pragma once

#include "engine/ui/TouchTarget.h"

namespace engine {

/// The on-screen joystick.
class Joystick : public TouchTarget {
public:
  /// The distance of full deflection, in canvas units.
  float reach = 110;
  /// Each axis from -1 to 1; zero while it is not held.
  Vec2 value() const { return value_; }
  /// The part that moves under the finger.
  Ref<GameObject> knob;

  void pressed(const Finger& finger) override { push(finger); }
  bool wantsDrag(Vec2) const override { return true; }
  void dragged(const Finger& finger) override { push(finger); }
  void dragEnded(const Finger&) override { letGo(); }
  void released(const Finger&) override { letGo(); }
  void deactivated() override { letGo(); }

  static void describe(Description& d) {
    d.field("reach", &Joystick::reach);
    d.field("knob", &Joystick::knob);
  }

private:
  void push(const Finger& finger);
  void letGo();
  Vec2 value_;
};

}  // namespace engine
