#pragma once

#include <vector>

#include "engine/physics/Body.h"
#include "engine/physics/Convex.h"

namespace engine {

struct Shape;

/// A closed shape that follows its object's transform. Solid ones keep bodies apart, triggers only report overlaps.
/// Without a body on its object or a parent it is static. Every field can be changed at any time.
class Collider : public Component {
public:
  bool trigger = false;
  Vec2 offset;
  float friction = 0.4f, bounce = 0;

  /// The one that carries it, if any.
  Ref<Body> body() const;
  /// The axis-aligned bounding box in world space.
  Box bounds() const;

  void activated() override;
  void deactivated() override;
  void destroyed() override;
  static void describe(Description& d);

protected:
  /// Takes over the authored shape; true when it has changed.
  virtual bool changed() = 0;
  /// In the space of the object.
  virtual std::vector<Convex> parts() const = 0;

private:
  friend struct Shape;
  friend class Space;
  friend class Touches;
  Shape* shape_ = nullptr;  // while active
  int touches_ = 0;         // as of the last tick
};

class BoxCollider : public Collider {
public:
  Vec2 size{1, 1};
  static void describe(Description& d);

private:
  bool changed() override { return std::exchange(known_, size) != size; }
  std::vector<Convex> parts() const override;
  Vec2 known_;
};

/// Stays round on a stretched object: its larger scale counts.
class CircleCollider : public Collider {
public:
  float radius = 0.5f;
  static void describe(Description& d);

private:
  bool changed() override { return std::exchange(known_, radius) != radius; }
  std::vector<Convex> parts() const override;
  float known_ = 0;
};

class PolygonCollider : public Collider {
public:
  std::vector<Vec2> points;
  static void describe(Description& d);

private:
  bool changed() override { return std::exchange(known_, points) != points; }
  std::vector<Convex> parts() const override;
  std::vector<Vec2> known_;
};

/// A wall along a line, as thick as `thickness`.
class EdgeCollider : public Collider {
public:
  std::vector<Vec2> points;
  float thickness = 0.1f;
  static void describe(Description& d);

private:
  bool changed() override {
    const bool thicker = std::exchange(knownThickness_, thickness) != thickness;
    return std::exchange(known_, points) != points || thicker;
  }
  std::vector<Convex> parts() const override;
  std::vector<Vec2> known_;
  float knownThickness_ = 0;
};

/// Makes the solid colliders of its object hold only what comes from above.
class OneWayPlatform : public Component {
public:
  void activated() override;
  void deactivated() override;
};

}  // namespace engine
