#pragma once

#include <box2d/box2d.h>

#include <array>
#include <functional>
#include <unordered_set>
#include <vector>

#include "engine/physics/Shape.h"

namespace engine {

/// Finds what triggers overlap, whatever the bodies are: Box2D looks only at pairs with a dynamic one.
class Overlaps {
public:
  /// After each move or change of the shape.
  void put(Shape& shape);
  void take(Shape& shape);
  /// Reports every overlap of a trigger. Removed shapes may be freed afterwards.
  void update(const std::function<void(Shape&, Shape&)>& overlap);

  void AddPair(void* a, void* b);  // called by the broad phase

private:
  struct Pair {
    Shape *a, *b;
    unsigned long serialA, serialB;
    Shape::Rank rank;  // the higher one
    bool fresh = true, touching = false;
  };

  b2BroadPhase space_;
  std::vector<Pair> pairs_;
  std::array<size_t, 3> counts_{};  // by rank
  std::unordered_set<uint64_t> known_;
};

}  // namespace engine
