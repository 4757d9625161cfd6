/*
 * Judges whether the player could begin at a place the next time he visits the field. The
 * constructor takes a snapshot of walls, grounds, solids and hazards, and isSafe() tests a body
 * against it, so solids that move and tiles that change afterwards don't count. The tile layers
 * themselves are still asked for shapes and behaviours and have to outlive this object. In side
 * view a place also needs ground below it, which landing() searches for.
 */
#include "field/NextVisit.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "field/DepthRange.h"
#include "field/FieldControl.h"
#include "field/FieldHazard.h"
#include "field/tiles/TileScripts.h"

namespace {

/// From the side, a saved place may lie so far above its ground.
constexpr float drop = 0.25f;
/// And so much of each side needs no ground. At the rim of a ledge he slips off.
constexpr float rim = 0.1f;

// A negative amount shrinks the box: 0 to 1 by -0.1 becomes 0.1 to 0.9.
Box grown(const Box& box, float by) { return {box.low - Vec2{by, by}, box.high + Vec2{by, by}}; }

constexpr auto isAny = [](const TileLayer&, int) { return true; };

// Boxes that only touch don't overlap: 0 to 1 and 1 to 2 are apart.
bool overlap(const Box& a, const Box& b) {
  return a.low.x < b.high.x && a.high.x > b.low.x && a.low.y < b.high.y && a.high.y > b.low.y;
}

}  // namespace

// Copies the stored tiles; a 0 is an empty cell and is left out, so meetAny() skips it.
NextVisit::Tiles::Tiles(const TileLayer& layer) : layer(&layer) {
  const Cell low = layer.low();
  for (int y = low.y; y < low.y + layer.height(); y++)
    for (int x = low.x; x < low.x + layer.width(); x++)
      if (const uint32_t tile = layer.stored({x, y})) stored[{x, y}] = tile;
}

bool NextVisit::meetAny(const std::vector<Tiles>& layers, const Box& box, bool (*counts)(const TileLayer&, int tile)) {
  for (const auto& [layer, stored] : layers) {
    const Cell low = layer->cellAt(box.low), high = layer->cellAt(box.high);
    for (int y = low.y; y <= high.y; y++)
      for (int x = low.x; x <= high.x; x++) {
        const auto found = stored.find({x, y});
        if (found == stored.end() || !counts(*layer, int(found->second & tile::number))) continue;
        // Shapes count from their cell's lower left corner, so the box is moved there: 3.2 to 3.9
        // in the cell that begins at 3 becomes 0.2 to 0.9. Only a gap below 0, a real overlap,
        // counts.
        const Vec2 corner = layer->middle({x, y}).xy() - Vec2{0.5f, 0.5f};
        const Convex area = Convex::box(box.low - corner, box.high - corner);
        for (const Convex& shape : layer->shapes(found->second))
          if (gap(area, shape) < 0) return true;
      }
  }
  return false;
}

NextVisit::NextVisit(const FieldControl& player) : falls_(player.isSideView()) {
  const Box body = player.get<Collider>()->bounds();
  const Vec2 place = player.object().worldPosition().xy();
  // Relative to his position, so that the same body can be tried at any place.
  body_ = {body.low - place, body.high - place};

  for (const auto& collider : World::all<Collider>()) {
    GameObject& object = collider->object();
    // Leaves out his own colliders and whatever his layer doesn't collide with. Triggers without
    // tiles are also ignored below.
    if (object.getUpwards<FieldControl>() || !Physics::collide(object.layer, player.object().layer)) continue;
    if (const auto layer = object.get<TileLayer>()) {
      (collider->trigger ? grounds_ : walls_).emplace_back(*layer);
    } else if (!collider->trigger) {
      const auto carrier = collider->body();
      solids_.push_back({.box = collider->bounds(),
                         .isPlatform = bool(object.get<OneWayPlatform>()),
                         .isMovable = carrier && carrier->type != BodyType::Static});
    }
  }
  for (const auto& hazard : World::all<FieldHazard>()) {
    if (!hazard->isHazard() || hazard->object().getUpwards<FieldControl>()) continue;
    // Without a depth range a hazard reaches him at every depth.
    constexpr float endless = std::numeric_limits<float>::max();
    const auto range = hazard->object().getUpwards<FieldDepthRangeScript>();
    hazards_.push_back({hazard->reach(), range ? range->from : -endless, range ? range->to : endless});
  }
}

bool NextVisit::isSafe(Vec3 place) const {
  const Box body{body_.low + place.xy(), body_.high + place.xy()};
  Box touched = grown(body, 0.1f);
  // Reaches down to the ground he would drop to: with his feet at 2 it begins at 1.75 instead of
  // 1.9.
  if (falls_) touched.low.y = body.low.y - drop;
  return !isInWall(body) && !isOnHazardTile(body.centre(), touched) && !isInReach(touched, place.z) &&
         (!falls_ || hasGround(body));
}

Vec3 NextVisit::landing(Vec3 place) const {
  constexpr float farthest = 150;
  if (!falls_) return place;
  // hasGround() looks one step down, so the steps leave no gap between them. With feet at 4.1 and
  // a floor at 3, the fifth try finds it and returns 3.1. Without any ground the place comes back
  // unchanged, and isSafe() then refuses it.
  for (float fall = 0; fall < farthest; fall += drop) {
    const Vec3 at = place - Vec3{0, fall};
    if (hasGround({body_.low + at.xy(), body_.high + at.xy()})) return at;
  }
  return place;
}

bool NextVisit::isInWall(const Box& body) const {
  constexpr float yielding = 0.1f;  // physics frees a body that is no deeper in
  const Box core = grown(body, -yielding);
  // One-way platforms don't block him, but movable solids do.
  const auto isThere = [&](const Solid& solid) { return !solid.isPlatform && overlap(solid.box, core); };
  return std::ranges::any_of(solids_, isThere) || meetAny(walls_, core, isAny);
}

/// Of a ground without walls only the tile under his middle counts, as in contacts. But what a conveyor carries also
/// hits who stands beside it.
bool NextVisit::isOnHazardTile(Vec2 middle, const Box& touched) const {
  const auto isHazard = [](const TileLayer& layer, int tile) {
    const auto behaviour = layer.behaviour<HazardTileScript>(tile);
    return behaviour && behaviour->isHazard();
  };
  const auto isConveyor = [](const TileLayer& layer, int tile) {
    return bool(layer.behaviour<CharaMoveTileScript>(tile));
  };
  // The first test is a box of 0.1 around his middle; the other two take everything he touches.
  return meetAny(grounds_, grown({middle, middle}, 0.05f), isHazard) || meetAny(grounds_, touched, isConveyor) ||
         meetAny(walls_, touched, isHazard);
}

bool NextVisit::isInReach(const Box& touched, float z) const {
  constexpr float margin = 0.1f;
  return std::ranges::any_of(hazards_, [&](const Hazard& hazard) {
    // A range from 2 to 5 still counts at 1.95, but not at 1.8.
    return z > hazard.nearest - margin && z < hazard.farthest + margin &&
           std::ranges::any_of(hazard.areas, [&](const Box& area) { return overlap(area, touched); });
  });
}

bool NextVisit::hasGround(const Box& body) const {
  // For a body 0.8 wide with its feet at 5, this strip runs from 0.1 to 0.7 across and from 4.75
  // to 5 in height. Movable solids don't count as ground, since they may be elsewhere by then.
  const Box below{{body.low.x + rim, body.low.y - drop}, {body.high.x - rim, body.low.y}};
  const auto holds = [&](const Solid& solid) {
    return !solid.isMovable && overlap(solid.box, below) && (!solid.isPlatform || Physics::holds(solid.box, body));
  };
  return std::ranges::any_of(solids_, holds) || meetAny(walls_, below, isAny);
}
