/*
 * An axis-aligned rectangle stored as its four edges, with size and middle worked out from them on
 * each call.
 */
#pragma once

#include <algorithm>

#include "engine/Math.h"

namespace engine {

/// y up.
struct Rect {
  float left = 0, bottom = 0, right = 0, top = 0;

  static Rect around(Vec2 middle, Vec2 size) {
    // A middle of (1, 2) and a size of (4, 2) give left -1, bottom 1, right 3 and top 3.
    return {middle.x - size.x / 2, middle.y - size.y / 2, middle.x + size.x / 2, middle.y + size.y / 2};
  }
  float width() const { return right - left; }
  float height() const { return top - bottom; }
  Vec2 size() const { return {width(), height()}; }
  Vec2 middle() const { return {(left + right) / 2, (bottom + top) / 2}; }
  bool contains(Vec2 p) const { return p.x >= left && p.x <= right && p.y >= bottom && p.y <= top; }
  bool overlaps(const Rect& o) const {
    // Touching edges count as an overlap, as in `contains`.
    return left <= o.right && right >= o.left && bottom <= o.top && top >= o.bottom;
  }
  Rect inset(float by) const { return {left + by, bottom + by, right - by, top - by}; }
  Rect operator+(Vec2 by) const { return {left + by.x, bottom + by.y, right + by.x, top + by.y}; }
  bool operator==(const Rect&) const = default;
};

}  // namespace engine
