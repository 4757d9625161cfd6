#pragma once

#include <tuple>
#include <vector>

#include "engine/physics/Contact.h"
#include "engine/physics/Shape.h"

namespace engine {

/// Collects a step's contacts, compares them with the previous step's and notifies both sides.
class Touches {
public:
  void add(Shape& a, Shape& b);
  void add(Shape& a, const TileTouch& tile);
  /// Exits, then enters, then stays, each in the order in which the colliders came.
  void deliver();
  /// Sends the exits of a collider that is being destroyed, while it can still be inspected.
  void end(Collider& collider);

  /// Of the tick. What is touched first is told first; triggers that are touched in the first but not in the last one
  /// are only left.
  int step = 0;

private:
  struct Touch {
    // The contact's identity from step to step.
    unsigned long first = 0, second = 0;
    int tile = 0;
    Cell place;  // where each tile counts for itself
    auto key() const { return std::tie(first, second, tile, place); }

    Collider *a = nullptr, *b = nullptr;
    bool trigger = false;
    Cell cell;
    int step = 0;
    enum { NotYet, Now, Before } told[2] = {NotYet, NotYet};  // when each side was notified
  };
  void dropRepeated();
  using Handler = void (Component::*)(const Contact&);
  static bool tell(const Touch& touch, int side, Handler handler, const char* name);

  std::vector<Touch> now_, before_;
};

}  // namespace engine
