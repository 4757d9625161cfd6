#pragma once

#include "engine/ui/TouchTarget.h"

namespace engine {

/// Dispatches touches to the interface's targets.
class Pointers {
public:
  /// The topmost target at a point of the canvas; nothing when none is.
  static Ref<TouchTarget> targetAt(Vec2 point);
  /// Is there a place where a finger would find it? A key that clicks must ask, since it only reaches what is on top.
  static bool isReachable(const TouchTarget& target);
  /// Once a frame, before its scripts.
  static void handOut();
  /// The finger that lifted last: where, and when in `Time::realNow`.
  struct Tap {
    Vec2 point;
    double time = -1e9;
  };
  static Tap lastTap();
  /// True while a finger that came down on the interface is still there; fields then leave it alone.
  static bool isTaken(int touchId);
};

}  // namespace engine
