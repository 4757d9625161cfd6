/*
 * Measures gaps between convex shapes and cuts arbitrary outlines into such shapes. A shape with
 * one corner is a circle around it; others are polygons whose corners run counterclockwise, on
 * which the outward normals and all inside tests rest. `convexParts` sets that direction before
 * `cut` splits the outline recursively, and `cleaned` drops pieces too small to use. `gap` takes
 * the largest separation found along the candidate directions.
 */
#include "engine/physics/Convex.h"

#include <algorithm>

namespace engine {
namespace {

// Corners no further apart than this merge, and circles no larger than this vanish.
constexpr float tiny = 0.005f;

float dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
float cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
/// Above zero where c lies to the left of the way from a to b.
float side(Vec2 a, Vec2 b, Vec2 c) { return cross(b - a, c - a); }

/// The largest gap along the sides of a polygon.
float sideGap(const Convex& polygon, const Convex& other) {
  // Each side counts with the other shape's corner that reaches furthest in. One positive result
  // proves the shapes apart; if all are negative, the largest belongs to the side with the least
  // overlap.
  float largest = -std::numeric_limits<float>::max();
  for (int i = 0; i < polygon.count; i++) {
    const Vec2 normal = polygon.normal(i);
    float nearest = std::numeric_limits<float>::max();
    for (const Vec2 p : other.corners()) nearest = std::min(nearest, dot(normal, p - polygon.points[size_t(i)]));
    largest = std::max(largest, nearest);
  }
  return largest;
}

/// The gap between a point and the corner nearest to it.
float cornerGap(Vec2 point, const Convex& other) {
  Vec2 way{std::numeric_limits<float>::max(), 0};
  for (const Vec2 p : other.corners())
    if ((point - p).length() < way.length()) way = point - p;
  const float length = way.length();
  if (length == 0) return 0;
  float gap = std::numeric_limits<float>::max();
  for (const Vec2 p : other.corners()) gap = std::min(gap, dot(way / length, point - p));
  return gap;
}

/// Does the line from corner i to corner j run inside the outline?
bool isInside(const std::vector<Vec2>& p, size_t i, size_t j) {
  const size_t n = p.size();
  // Does the way start out into the inside? At a convex corner it must run between both
  // neighbouring sides; at a reflex one, being within either bound is enough.
  const auto leaves = [&](size_t from, size_t to) {
    const Vec2 at = p[from], before = p[(from + n - 1) % n], after = p[(from + 1) % n];
    const bool left = side(at, p[to], before) > 0, right = side(at, p[to], after) < 0;
    return side(before, at, after) > 0 ? left && right : left || right;
  };
  if (!leaves(i, j) || !leaves(j, i)) return false;
  for (size_t a = 0; a < n; a++) {
    const size_t b = (a + 1) % n;
    // These sides meet the line at its ends, which `leaves` has already judged.
    if (a == i || a == j || b == i || b == j) continue;
    if ((side(p[i], p[j], p[a]) >= 0) != (side(p[i], p[j], p[b]) > 0) &&
        (side(p[a], p[b], p[i]) >= 0) != (side(p[a], p[b], p[j]) > 0))
      return false;
  }
  return true;
}

// Cuts from a reflex corner to the nearest corner visible from it. The L of (0, 0), (2, 0), (2,
// 1), (1, 1), (1, 2), (0, 2) is cut from (1, 1) to (0, 0), into two pieces of four corners.
void cut(const std::vector<Vec2>& p, std::vector<Convex>& parts) {
  const size_t n = p.size();
  if (n < 3) return;
  // Both pieces keep corners i and j. As these are never neighbours, each piece has fewer corners
  // than before and the recursion ends.
  const auto split = [&](size_t i, size_t j) {
    if (i > j) std::swap(i, j);
    std::vector<Vec2> rest(p.begin(), p.begin() + long(i) + 1);
    rest.insert(rest.end(), p.begin() + long(j), p.end());
    cut({p.begin() + long(i), p.begin() + long(j) + 1}, parts);
    cut(rest, parts);
  };
  for (size_t i = 0; i < n; i++) {
    if (side(p[(i + n - 1) % n], p[i], p[(i + 1) % n]) >= 0) continue;
    size_t best = n;
    for (size_t j = 0; j < n; j++) {
      if (j == i || (j + 1) % n == i || (i + 1) % n == j || !isInside(p, i, j)) continue;
      if (best == n || (p[j] - p[i]).length() < (p[best] - p[i]).length()) best = j;
    }
    if (best != n) return split(i, best);
  }
  // Convex by now, but too many corners for the fixed array: nine would become five and six.
  if (n > Convex::most) return split(0, n / 2);
  Convex part;
  part.count = int(n);
  std::copy(p.begin(), p.end(), part.points.begin());
  if (part = part.cleaned(); part.count) parts.push_back(part);
}

}  // namespace

void Box::add(Vec2 p, float radius) {
  low = {std::min(low.x, p.x - radius), std::min(low.y, p.y - radius)};
  high = {std::max(high.x, p.x + radius), std::max(high.y, p.y + radius)};
}

// Points outwards: the bottom side from (0, 0) to (1, 0) gives (0, -1). The side must not have
// length zero.
Vec2 Convex::normal(int i) const {
  const Vec2 way = next(i) - points[size_t(i)];
  return Vec2{way.y, -way.x} / way.length();
}

// The edge counts as inside; an empty shape contains nothing.
bool Convex::contains(Vec2 p) const {
  if (count == 1) return (p - points[0]).length() <= radius;
  for (int i = 0; i < count; i++)
    if (side(points[size_t(i)], next(i), p) < 0) return false;
  return count > 0;
}

Box Convex::bounds() const {
  Box box;
  for (const Vec2 p : corners()) box.add(p, radius);
  return box;
}

// Returns an empty shape where too little is left. Corners are compared with the last one kept,
// then the end with the start, since the outline is closed.
Convex Convex::cleaned() const {
  if (count == 1) return radius > tiny ? *this : Convex();
  Convex result;
  const auto add = [&](Vec2 p) { result.points[size_t(result.count++)] = p; };
  for (const Vec2 p : corners())
    if (!result.count || (p - result.points[size_t(result.count - 1)]).length() > tiny) add(p);
  while (result.count > 1 && (result.points[0] - result.points[size_t(result.count - 1)]).length() <= tiny)
    result.count--;
  float area = 0;
  for (int i = 0; i < result.count; i++) area += cross(result.points[size_t(i)], result.next(i)) / 2;
  // A clockwise outline has a negative area and is dropped too.
  return result.count > 2 && area > tiny * tiny ? result : Convex();
}

// Order matters: the same square listed from another corner is unequal.
bool Convex::operator==(const Convex& o) const {
  return radius == o.radius && std::equal(corners().begin(), corners().end(), o.corners().begin(), o.corners().end());
}

// Negative when they overlap. Between two polygons only side normals are tried, so corner to
// corner the result can be less than the true distance.
float gap(const Convex& a, const Convex& b) {
  float largest = -std::numeric_limits<float>::max();
  if (a.count > 1) largest = std::max(largest, sideGap(a, b));
  if (b.count > 1) largest = std::max(largest, sideGap(b, a));
  if (a.count == 1)
    largest = std::max(largest, cornerGap(a.points[0], b));
  else if (b.count == 1)
    largest = std::max(largest, cornerGap(b.points[0], a));
  return largest - a.radius - b.radius;
}

std::vector<Convex> convexParts(std::vector<Vec2> outline) {
  float area = 0;
  for (size_t i = 0; i < outline.size(); i++) area += cross(outline[i], outline[(i + 1) % outline.size()]) / 2;
  // Clockwise outlines have a negative area: (0, 0), (0, 1), (1, 0) gives -0.5.
  if (area < 0) std::reverse(outline.begin(), outline.end());
  std::vector<Convex> parts;
  cut(outline, parts);
  return parts;
}

}  // namespace engine
