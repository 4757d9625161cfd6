#pragma once

#include <box2d/box2d.h>

#include <memory>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/physics/Overlaps.h"
#include "engine/physics/Touches.h"

namespace engine {

/// All active bodies and colliders, and the step that moves them.
class Space : b2ContactListener, b2ContactFilter {
public:
  static Space& get();

  void add(Body& body);
  void remove(Body& body);
  void add(Hinge& hinge);
  void remove(Hinge& hinge);
  void add(Collider& collider);
  void remove(Collider& collider);

  void step(float seconds);
  std::vector<Convex> obstacles(const Box& area, const GameObject& mover);

  Touches touches;
  std::unordered_set<const GameObject*> platforms;  // that hold only what comes from above

private:
  Space();
  static Mover* carrierOf(const GameObject& object);
  void countContacts();
  void freePressed(Mover& mover, Vec2 ownWay);
  bool isGround(const b2Fixture& fixture, const GameObject& mover) const;
  bool isGroundBetween(Vec2 from, Vec2 to, const GameObject& mover);
  void freeStuck(Mover& mover);
  void fitHinges();
  void moveObjects(bool isFirstTurn);
  void findOverlaps(bool ofAll);
  void findTiles(Shape& shape);

  // Called by Box2D.
  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;
  void PreSolve(b2Contact* contact, const b2Manifold*) override;
  bool passes(const Shape& platform, const Shape& other) const;
  bool isSeam(b2Contact& contact);
  bool isSolid(Vec2 point, b2Fixture* but, b2Fixture* forWhom);

  b2World world_{{0, 0}};  // gravity is a force like others: see Mover
  std::vector<std::unique_ptr<Mover>> movers_;
  std::unordered_map<const GameObject*, Mover*> carriers_;
  std::vector<std::unique_ptr<Shape>> shapes_;
  std::vector<Shape*> layers_;
  bool layersChanged_ = false;
  /// Set while there are too many contacts for a frame. In a large crowd Box2D doesn't look what lies on a body's way,
  /// and `freePressed` keeps bodies from being pressed through the ground. All but those that `meetsAll` also
  /// - meet only so many others; what only turns or stands meets nothing but loose bodies (`meetInACrowd`),
  /// - are slowed down, so that they slip through no floor (`Mover::slowDown`),
  /// - may catch where two solids meet (`PreSolve`).
  /// How many triggers meet is limited apart from that (`Overlaps`).
  bool isCrowd_ = false;
  struct Hung {
    Hinge* hinge;
    b2Joint* joint = nullptr;
    Mover *own = nullptr, *other = nullptr;
    Vec2 anchor = {};
  };
  std::vector<Hung> hinges_;
  b2Body* ground_ = nullptr;
  Overlaps overlaps_;
};

}  // namespace engine
