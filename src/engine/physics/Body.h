#pragma once

#include "engine/GameObject.h"

namespace engine {

struct Mover;

enum class BodyType { Dynamic, Kinematic, Static };

/// Moves its object. It carries all colliders on and below the object that have no body nearer to them; objects with
/// bodies of their own below it go along when it moves.
/// Every field can be read and written at any time and counts from the next step on. So do written positions.
class Body : public Component {
public:
  BodyType type = BodyType::Dynamic;
  Vec2 velocity;              // units a second
  float angularVelocity = 0;  // degrees a second
  float mass = 1, gravityScale = 1, drag = 0, angularDrag = 0.05f;
  bool freezeX = false, freezeY = false, freezeRotation = false;
  /// It can turn, but not move.
  bool isPinned() const { return freezeX && freezeY; }
  /// Also in a crowd, where others pass through some of it.
  bool meetsAll = false;
  bool simulated = true;  // false: neither moves nor touches anything

  // For the next step only.
  void addForce(Vec2 force) { force_ += force; }
  void addTorque(float torque) { torque_ += torque; }

  void activated() override;
  void deactivated() override;
  static void describe(Description& d);

private:
  friend struct Mover;
  friend class Space;
  Mover* mover_ = nullptr;  // while active
  Vec2 force_;
  float torque_ = 0;
};

/// Ties the body of its object to another one, or to the place where it hangs, so that it can only turn about `anchor`.
class Hinge : public Component {
public:
  Vec2 anchor;  // from the middle of its own object
  Ref<Body> connected;

  void activated() override;
  void deactivated() override;
  static void describe(Description& d);
};

}  // namespace engine
