#pragma once

#include <optional>

#include "engine/map/TileLayer.h"
#include "engine/physics/Collider.h"

namespace engine {

struct TileTouch;

/// Makes the tiles of its object's layer solid, or a trigger.
class TileCollider : public Collider {
public:
  /// A contact for every touched tile. Otherwise the layer counts as one collider, with one tile at a time: of a
  /// trigger the one under the middle of the other side, else the nearest.
  bool eachTile = true;
  static void describe(Description& d);

  /// Adds the tiles that are nearer than `reach` to a shape in the world.
  void find(const std::vector<Convex>& parts, const Box& box, float reach, std::vector<TileTouch>& found);
  /// For a point deep inside solid tiles: the middle of the nearest free cell of the map.
  std::optional<Vec2> wayOut(Vec2 worldPoint) const;

private:
  bool changed() override;
  std::vector<Convex> parts() const override;

  unsigned revision_ = 0;
  bool wasTrigger_ = false;
};

}  // namespace engine
