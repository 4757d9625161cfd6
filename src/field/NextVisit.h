#pragma once

#include <map>
#include <vector>

#include "engine/Engine.h"
#include "engine/map/TileLayer.h"
#include "engine/physics/Convex.h"

class FieldControl;

/// The field as the next visit finds it: walls are whole again, switches and foes wait anew, and no tool protects the
/// player. Make it before the first contacts of a visit change the field.
class NextVisit {
public:
  explicit NextVisit(const FieldControl& player);

  /// Could he begin there and stand still, free and unhurt?
  bool isSafe(Vec3 place) const;
  /// Where he comes down from there; from the side a place may lie in the air.
  Vec3 landing(Vec3 place) const;

private:
  struct Solid {
    Box box;
    bool isPlatform = false;  // holds only what comes from above
    bool isMovable = false;
  };
  struct Hazard {
    std::vector<Box> areas;
    float nearest, farthest;  // the z at which it counts
  };

  /// A copy, since tiles can be removed.
  struct Tiles {
    explicit Tiles(const TileLayer& layer);
    Ref<const TileLayer> layer;
    std::map<Cell, uint32_t> stored;
  };
  /// Does the box meet a tile for which `counts` holds?
  static bool meetAny(const std::vector<Tiles>& layers, const Box& box, bool (*counts)(const TileLayer&, int tile));

  bool isInWall(const Box& body) const;
  bool isOnHazardTile(Vec2 middle, const Box& touched) const;
  bool isInReach(const Box& touched, float z) const;
  bool hasGround(const Box& body) const;

  Box body_;  // of a player at 0, 0
  bool falls_;
  std::vector<Tiles> walls_, grounds_;
  std::vector<Solid> solids_;
  std::vector<Hazard> hazards_;
};
