/*
 * Remembers the pushes of the current frame, for all callers together, and adds a force only for a
 * new pair of body and direction.
 */
#include "field/objects/GroundPush.h"

#include <algorithm>
#include <vector>

#include "engine/Time.h"
#include "engine/physics/Body.h"

bool pushOnce(engine::Body& body, engine::Vec2 way, engine::Vec2 force) {
  struct Push {
    const engine::Body* body;
    engine::Vec2 way;
    bool operator==(const Push&) const = default;
  };
  static std::vector<Push> pushes;
  static long frame = -1;
  // std::exchange stores the new frame and returns the old one, so the first call in a frame
  // clears the list.
  if (std::exchange(frame, engine::Time::frame()) != engine::Time::frame()) pushes.clear();
  if (std::ranges::count(pushes, Push{&body, way})) return false;
  pushes.push_back({&body, way});
  body.addForce(force);
  return true;
}
