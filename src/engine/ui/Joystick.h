#pragma once

#include "engine/ui/TouchTarget.h"

namespace engine {

/// The stick on the screen: pushed away from its middle, it tells the way.
class Joystick : public TouchTarget {
public:
  /// How far from the middle is all the way, in canvas units.
  float reach = 110;
  /// Each part from -1 to 1; zero while nobody holds it.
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
