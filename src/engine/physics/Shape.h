#pragma once

#include <box2d/box2d.h>

#include <vector>

#include "engine/map/TileCollider.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Mover.h"

namespace engine {

/// Triggers see what overlaps by more than this: shapes that lie side by side don't.
constexpr float leastOverlap = 0.005f;

/// Does it handle contacts?
bool listens(const GameObject& object);

/// The part of a transform that lies in the plane.
struct Affine {
  Vec2 x{1, 0}, y{0, 1}, origin;
  static Affine of(const GameObject& object);
  Vec2 operator()(Vec2 p) const { return x * p.x + y * p.y + origin; }
  Convex operator()(const Convex& shape) const;
  Affine inverse() const;
  /// The same seen from a body.
  Affine from(const b2Transform& body) const;
  bool isNear(const Affine& o) const;
};

/// A tile under a collider.
struct TileTouch {
  TileCollider* layer;
  int tile;
  Cell cell;
};

/// An active collider, as the physics sees it.
struct Shape {
  explicit Shape(Collider& collider);
  ~Shape();

  /// Before the step: applies changes and rebuilds the Box2D fixtures. False if nothing changed.
  bool fit(b2World& world, Mover* (*carrierOf)(const GameObject&));
  /// Destroys its Box2D fixtures.
  void release();
  /// Updates its world transform; true if that changed.
  bool see();
  /// Leaves only the way of its middle since it was last seen, until it is seen again: what a fast body merely grazes
  /// between two ticks doesn't touch it.
  void narrowToWay();
  /// Since it was last seen.
  bool hasMoved() const { return seen_ != object->version(); }
  bool isOn() const { return collider && (!mover || mover->body.simulated); }

  Collider* collider;  // none once it was switched off
  GameObject* object;
  TileCollider* tiles;
  unsigned long serial;  // a new one where it turns from solid to trigger or back
  Mover* mover = nullptr;
  bool trigger = false;
  bool stale = true;      // its carrier may have changed
  bool listened = false;  // its object handles contacts, or did once

  std::vector<Convex> parts;  // in the world
  Box box;
  float least = leastOverlap;  // that counts
  int proxy = -1;              // of the overlap pass
  unsigned long proxySerial = 0;
  /// By what carried it when its proxy was made: who goes first in a crowd.
  enum Rank { Standing, Carried, MeetsAll } rank = Standing;
  bool moved = false;
  std::vector<TileTouch> under;

private:
  bool takeValues();
  void build(b2World& world);
  void stand(b2World& world);
  b2Fixture* make(const Convex& part);

  std::vector<Convex> own_;  // in the space of the object
  std::vector<std::pair<Convex, b2Fixture*>> fixtures_;
  b2Body* inner_ = nullptr;  // of its mover, or its own
  Affine built_;
  Vec2 offset_;
  float friction_ = 0, bounce_ = 0;
  unsigned fitted_ = 0, seen_ = 0;
  bool known_ = false;
  bool fresh_ = true;  // not seen since its values changed
  Vec2 middle_, lastMiddle_;
};

}  // namespace engine
