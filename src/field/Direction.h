#pragma once

#include "engine/Math.h"

/// Directions are ints, as saves and maps store them: 0 up, 1 right, 2 down, 3 left.
namespace direction {

inline constexpr int up = 0, right = 1, down = 2, left = 3;

constexpr bool isValid(int direct) { return direct >= up && direct <= left; }
constexpr bool isHorizontal(int direct) { return direct == right || direct == left; }
constexpr int opposite(int direct) { return (direct + 2) % 4; }

/// Of length 1; zero for an invalid direction.
constexpr engine::Vec2 vector(int direct) {
  constexpr engine::Vec2 vectors[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
  return isValid(direct) ? vectors[direct] : engine::Vec2();
}

/// How a figure at `from` faces one at `to`: sideways only when they are within half a tile in height.
constexpr int toward(engine::Vec2 from, engine::Vec2 to) {
  if (from.y - 0.5f > to.y) return down;
  if (to.y > from.y + 0.5f) return up;
  return from.x < to.x ? right : left;
}

}  // namespace direction
