#pragma once

#include <cmath>
#include <numbers>

namespace engine {

struct Vec2 {
  float x = 0, y = 0;
  Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  Vec2 operator*(float f) const { return {x * f, y * f}; }
  Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
  Vec2 operator/(float f) const { return {x / f, y / f}; }
  Vec2 operator-() const { return {-x, -y}; }
  Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  Vec2& operator-=(Vec2 o) { return *this = *this - o; }
  bool operator==(const Vec2&) const = default;
  float length() const { return std::sqrt(x * x + y * y); }
};

struct Vec3 {
  float x = 0, y = 0, z = 0;
  Vec3() = default;
  Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
  Vec2 xy() const { return {x, y}; }
  Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
  Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
  Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
  Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
  Vec3& operator+=(Vec3 o) { return *this = *this + o; }
  bool operator==(const Vec3&) const = default;
  float length() const { return std::sqrt(x * x + y * y + z * z); }
};

/// Channels above 1 are allowed: they brighten what is drawn.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  Color withAlpha(float alpha) const { return {r, g, b, alpha}; }
  bool operator==(const Color&) const = default;
  /// From 0xRRGGBB.
  static constexpr Color rgb(unsigned hex, float alpha = 1) {
    return {float(hex >> 16 & 255) / 255, float(hex >> 8 & 255) / 255, float(hex & 255) / 255, alpha};
  }
  static Color mix(Color a, Color b, float t) {
    return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
  }
};

constexpr float radians(float degrees) { return degrees * std::numbers::pi_v<float> / 180; }
constexpr float degrees(float radians) { return radians * 180 / std::numbers::pi_v<float>; }

struct Quat {
  float x = 0, y = 0, z = 0, w = 1;
  bool operator==(const Quat&) const = default;
  Quat operator*(Quat o) const;
  Vec3 operator*(Vec3 v) const;
  Quat inverse() const { return {-x, -y, -z, w}; }
  /// A zero quaternion is treated as no rotation.
  Quat normalized() const;
  /// Turns about z, then x, then y, in degrees.
  static Quat euler(float x, float y, float z);
  static Quat turn(float zDegrees) { return euler(0, 0, zDegrees); }
  /// In degrees, each from 0 up to 360.
  Vec3 eulerAngles() const;
};

/// Column-major, as OpenGL takes it.
struct Mat4 {
  float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
  Mat4 operator*(const Mat4& o) const;
  Vec3 point(Vec3 p) const;
  Vec3 direction(Vec3 d) const;
  /// A singular matrix gives the identity.
  Mat4 inverse() const;
  static Mat4 place(Vec3 position, Quat rotation, Vec3 scale);
  static Mat4 orthographic(float left, float right, float bottom, float top, float near, float far);
  /// Looks along +z, with y up and x to the right; `fov` is the vertical angle in degrees.
  static Mat4 perspective(float fov, float aspect, float near, float far);
  bool operator==(const Mat4&) const = default;
};

}  // namespace engine
