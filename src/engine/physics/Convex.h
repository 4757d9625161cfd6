#pragma once

#include <array>
#include <limits>
#include <span>
#include <vector>

#include "engine/Math.h"

namespace engine {

struct Box {
  Vec2 low{std::numeric_limits<float>::max(), std::numeric_limits<float>::max()};
  Vec2 high{-std::numeric_limits<float>::max(), -std::numeric_limits<float>::max()};
  void add(Vec2 p, float radius = 0);
  bool empty() const { return low.x > high.x; }
  Vec2 centre() const { return (low + high) / 2; }
  Vec2 size() const { return high - low; }
};

/// A convex polygon with its corners counter-clockwise, or a circle: one point with a radius.
struct Convex {
  static constexpr int most = 8;
  std::array<Vec2, most> points;
  int count = 0;
  float radius = 0;

  static Convex box(Vec2 low, Vec2 high) { return {{low, {high.x, low.y}, high, {low.x, high.y}}, 4, 0}; }
  static Convex circle(Vec2 centre, float radius) { return {{centre}, 1, radius}; }

  std::span<const Vec2> corners() const { return {points.data(), size_t(count)}; }
  /// Out of the side between corner i and the next one, with length 1.
  Vec2 normal(int i) const;
  Vec2 next(int i) const { return points[size_t(i + 1 == count ? 0 : i + 1)]; }
  bool contains(Vec2 p) const;
  Box bounds() const;
  /// Without corners that coincide; nothing is left of one that has no area.
  Convex cleaned() const;
  bool operator==(const Convex& o) const;
};

/// How far two shapes are apart; below zero: how deep they overlap.
float gap(const Convex& a, const Convex& b);

/// Cuts a simple outline of any size and direction into convex parts. One without area gives none.
std::vector<Convex> convexParts(std::vector<Vec2> outline);

}  // namespace engine
