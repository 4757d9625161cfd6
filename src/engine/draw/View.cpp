#include "engine/draw/View.h"

namespace engine {
namespace {

/// The homogeneous w of a point: its depth in a perspective view, 1 in an orthographic one.
float depthOf(const Mat4& m, Vec3 p) { return m.m[3] * p.x + m.m[7] * p.y + m.m[11] * p.z + m.m[15]; }

}  // namespace

Vec3 View::toPixel(Vec3 world) const {
  const float depth = depthOf(matrix, world);
  const Vec3 p = matrix.point(world) * (1 / (std::abs(depth) < 1e-6f ? 1e-6f : depth));
  return {(p.x + 1) / 2 * pixels.x, (p.y + 1) / 2 * pixels.y, depth};
}

Vec3 View::fromPixel(Vec3 pixel) const {
  // Clip space has z = a * depth + b.
  const float* m = matrix.m;
  const float slope = m[3] * m[3] + m[7] * m[7] + m[11] * m[11];
  const float a = slope > 0 ? (m[2] * m[3] + m[6] * m[7] + m[10] * m[11]) / slope : 0;
  const float b = slope > 0 ? m[14] - a * m[15] : 0, depth = slope > 0 ? pixel.z : 1;
  const Mat4 back = matrix.inverse();
  const Vec3 clip{(pixel.x / pixels.x * 2 - 1) * depth, (pixel.y / pixels.y * 2 - 1) * depth, a * depth + b};
  return back.direction(clip) + Vec3{back.m[12], back.m[13], back.m[14]} * depth;
}

float View::pixelsPerUnit(Vec3 at) const {
  const Vec3 scale{matrix.m[1], matrix.m[5], matrix.m[9]};  // how the height on the picture grows
  return scale.length() * pixels.y / 2 / std::max(std::abs(depthOf(matrix, at)), 1e-6f);
}

Rect View::seenAt(float z) const {
  const float depth = depthOf(matrix, {0, 0, z});
  const Vec3 a = fromPixel({0, 0, depth}), b = fromPixel({pixels.x, pixels.y, depth});
  const Vec3 c = fromPixel({pixels.x, 0, depth}), d = fromPixel({0, pixels.y, depth});
  return {std::min({a.x, b.x, c.x, d.x}), std::min({a.y, b.y, c.y, d.y}), std::max({a.x, b.x, c.x, d.x}),
          std::max({a.y, b.y, c.y, d.y})};
}

}  // namespace engine
