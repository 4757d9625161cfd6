/*
 * Does the longer calculations for rotations and 4x4 matrices. Products apply their right side
 * first, for quaternions and matrices alike. Matrix elements are found at column * 4 + row, and
 * the projections keep +z pointing away from the viewer.
 */
#include "engine/Math.h"

#include <algorithm>

namespace engine {

Quat Quat::operator*(Quat o) const {
  return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
          w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
}

// Expands q * v * inverse(q) into two cross products. It holds only for a unit quaternion; another
// length would distort the vector.
Vec3 Quat::operator*(Vec3 v) const {
  const Vec3 u{x, y, z};
  const auto cross = [](Vec3 a, Vec3 b) {
    return Vec3{a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
  };
  const Vec3 t = cross(u, v) * 2;
  return v + t * w + cross(u, t);
}

Quat Quat::normalized() const {
  const float length = std::sqrt(x * x + y * y + z * z + w * w);
  // Dividing by a length near zero would give infinities or NaN.
  if (length < 1e-12f) return {};
  return {x / length, y / length, z / length, w / length};
}

Quat Quat::euler(float x, float y, float z) {
  const auto half = [](float angle) { return radians(angle) / 2; };
  const Quat qx{std::sin(half(x)), 0, 0, std::cos(half(x))};
  const Quat qy{0, std::sin(half(y)), 0, std::cos(half(y))};
  const Quat qz{0, 0, std::sin(half(z)), std::cos(half(z))};
  // The rightmost turn comes first, so eulerAngles must take the angles apart in this same order.
  return qy * qx * qz;
}

Vec3 Quat::eulerAngles() const {
  // Rounding can push the sine just past 1, where asin gives NaN.
  const float sinX = std::clamp(2 * (w * x - y * z), -1.0f, 1.0f);
  Vec3 angles;
  if (std::abs(sinX) > 0.99999f) {  // looks straight up or down: y and z turn about the same axis
    // Only the combined turn is known here, so y takes all of it and z stays 0.
    angles = {std::asin(sinX), std::atan2(-2 * (x * z - w * y), 1 - 2 * (y * y + z * z)), 0};
  } else {
    angles = {std::asin(sinX), std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)),
              std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z))};
  }
  const auto positive = [](float radian) {
    const float angle = degrees(radian);
    // -90 becomes 270.
    return angle < 0 ? angle + 360 : angle;
  };
  return {positive(angles.x), positive(angles.y), positive(angles.z)};
}

Mat4 Mat4::operator*(const Mat4& o) const {
  Mat4 r;
  for (int c = 0; c < 4; c++)
    for (int row = 0; row < 4; row++) {
      float sum = 0;
      for (int k = 0; k < 4; k++) sum += m[k * 4 + row] * o.m[c * 4 + k];
      r.m[c * 4 + row] = sum;
    }
  return r;
}

Vec3 Mat4::point(Vec3 p) const {
  return {m[0] * p.x + m[4] * p.y + m[8] * p.z + m[12], m[1] * p.x + m[5] * p.y + m[9] * p.z + m[13],
          m[2] * p.x + m[6] * p.y + m[10] * p.z + m[14]};
}

// Leaves out the last column, so moving a matrix doesn't change directions.
Vec3 Mat4::direction(Vec3 d) const {
  return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
          m[2] * d.x + m[6] * d.y + m[10] * d.z};
}

Mat4 Mat4::inverse() const {
  // Gauss-Jordan with the largest pivot.
  double a[4][8];
  for (int r = 0; r < 4; r++)
    for (int c = 0; c < 4; c++) {
      // Rows come first in the work array, unlike in m; the right half starts as the identity and
      // ends as the inverse.
      a[r][c] = m[c * 4 + r];
      a[r][c + 4] = r == c;
    }
  for (int c = 0; c < 4; c++) {
    int pivot = c;
    for (int r = c + 1; r < 4; r++)
      if (std::abs(a[r][c]) > std::abs(a[pivot][c])) pivot = r;
    // No usable pivot in this column means the matrix is singular.
    if (std::abs(a[pivot][c]) < 1e-12) return {};
    std::swap(a[c], a[pivot]);
    const double by = a[c][c];
    for (double& v : a[c]) v /= by;
    for (int r = 0; r < 4; r++) {
      if (r == c) continue;
      const double f = a[r][c];
      for (int k = 0; k < 8; k++) a[r][k] -= f * a[c][k];
    }
  }
  Mat4 result;
  for (int r = 0; r < 4; r++)
    for (int c = 0; c < 4; c++) result.m[c * 4 + r] = float(a[r][c + 4]);
  return result;
}

// Scales, then rotates, then moves: the columns are the turned and scaled axes, followed by the
// position.
Mat4 Mat4::place(Vec3 p, Quat q, Vec3 s) {
  const Vec3 x = q * Vec3{s.x, 0, 0}, y = q * Vec3{0, s.y, 0}, z = q * Vec3{0, 0, s.z};
  return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, p.x, p.y, p.z, 1}};
}

// Maps the box to -1 to 1 on each axis, with n at -1 and f at 1.
Mat4 Mat4::orthographic(float l, float r, float b, float t, float n, float f) {
  return {{2 / (r - l), 0, 0, 0, 0, 2 / (t - b), 0, 0, 0, 0, 2 / (f - n), 0, -(r + l) / (r - l), -(t + b) / (t - b),
           -(f + n) / (f - n), 1}};
}

Mat4 Mat4::perspective(float fov, float aspect, float n, float f) {
  const float y = 1 / std::tan(radians(fov) / 2);
  // The 1 in the third column copies z into w, so the later division by w shrinks what is far. At
  // z = n the depth is -n / n = -1, at z = f it is f / f = 1.
  return {{y / aspect, 0, 0, 0, 0, y, 0, 0, 0, 0, (f + n) / (f - n), 1, 0, 0, -2 * f * n / (f - n), 0}};
}

}  // namespace engine
