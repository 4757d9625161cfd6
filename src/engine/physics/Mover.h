#pragma once

#include <box2d/box2d.h>

#include <array>
#include <vector>

#include "engine/physics/Body.h"

namespace engine {

struct Shape;

inline b2Vec2 toBox2d(Vec2 v) { return {v.x, v.y}; }
inline Vec2 fromBox2d(b2Vec2 v) { return {v.x, v.y}; }

/// An active body and its Box2D counterpart.
struct Mover {
  Mover(Body& body, b2World& world);
  Mover(const Mover&) = delete;
  /// The body was deactivated; its colliders attach to another one.
  void end();

  /// Before the tick: copies the object's position to Box2D, ...
  void place();
  /// ... and, once the colliders are built, all other values.
  void load(float seconds, bool isCrowd);
  /// Begins the turn of those that need so many steps. The others rest, and move only when something pushes them.
  void begin(int turn, float seconds);
  /// Where the step began, and the way that its speed would take it if nothing pushed it.
  Vec2 start() const { return fromBox2d(centre_); }
  Vec2 ownWay(float seconds) const { return (body.velocity - restVelocity_) * (seconds / turn_); }
  /// After each step: goes that way instead of the one that Box2D found, ...
  void goInstead(Vec2 way);
  /// ... reads the velocity back; true when the body moved.
  bool takeBack();
  /// Moves the object by the next of the step's `parts`, each no longer than a cell. Parents come before their
  /// children.
  void movePart();
  int depth() const;
  bool isLoose() const { return body.type == BodyType::Dynamic && !body.isPinned(); }

  Body& body;
  b2World& world;
  b2Body* inner;  // none after its end
  std::vector<Shape*> shapes;
  bool massDue = true;
  /// In how many steps a body can go its way in a tick, and in how many this one does.
  static constexpr std::array turns = {1, 2, 4, 16};
  int steps = 1;
  int parts = 1;  // of the last step's way that are left
  Vec2 before;    // its velocity before the tick
  /// Contacts with what stands, and with other dynamic bodies. Counted only in a crowd.
  int footholds = 0, neighbours = 0;

private:
  void refuseNonNumbers();
  float wayAhead(float seconds) const;
  void slowDown(float seconds);
  int countSteps(float seconds) const;
  void loadMass(bool stuck);
  void loadRail();
  void notePlace();

  bool placed_ = false;
  unsigned version_ = 0;  // of the object, when both agreed on its place
  b2Vec2 centre_{0, 0}, origin_{0, 0};
  float angle_ = 0, mass_ = 0;
  bool stuck_ = false;
  Vec2 force_;
  float torque_ = 0;
  // Each step lasts a whole tick, at a speed that is divided by their number.
  float turn_ = 1;
  Vec2 restVelocity_;  // of one that rests in this turn
  float restAngularVelocity_ = 0;
  // Keeps a body with one frozen axis on its line.
  b2Body* rail_ = nullptr;
  b2Joint* joint_ = nullptr;
  bool railX_ = false;
};

}  // namespace engine
