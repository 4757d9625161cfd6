#pragma once

#include <vector>

#include "engine/Describe.h"
#include "engine/physics/Convex.h"

namespace engine {

/// Place and outline of an object of the editor. There y goes down from the top left, here up from the lower left.
struct MapShape {
  enum Kind { Point, Rectangle, Ellipse, Polygon, Line } kind = Point;
  Vec2 middle, size;
  float angle = 0;
  std::vector<Vec2> points;  // of a polygon or line, from the middle, before the turn

  /// `tile` is the size of a tile in pixels, `height` that of the whole in tiles.
  static MapShape read(const json& object, Vec2 tile, float height);
  std::vector<Convex> convexParts() const;
};

}  // namespace engine
