/*
 * Looks up what tiles of a number share: their closed shapes, turned as the stored bits say, and
 * an object with their behaviours, which is made on first request and then kept by tile number.
 */
#include "engine/map/TileMap.h"

#include "engine/Log.h"
#include "engine/World.h"
#include "engine/map/Fields.h"
#include "engine/map/TileLayer.h"

namespace engine {

std::vector<Convex> TileKind::shapesOf(uint32_t stored) const {
  const int turns = bool(stored & tile::swapXY) + bool(stored & tile::mirrorX) + bool(stored & tile::mirrorY);
  if (!turns) return shapes;
  std::vector<Convex> result = shapes;
  for (Convex& shape : result) {
    for (Vec2& p : shape.points) {
      // The exchange comes before the mirroring, and TileRenderer draws by the same rule. (0.25,
      // 0) becomes (1, 0.75), and with mirrorX then (0, 0.75).
      if (stored & tile::swapXY) p = {1 - p.y, 1 - p.x};
      if (stored & tile::mirrorX) p.x = 1 - p.x;
      if (stored & tile::mirrorY) p.y = 1 - p.y;
    }
    // Each mirroring reverses the direction of the corners and two cancel out, so after an odd
    // number the order is turned back.
    if (turns % 2) std::reverse(shape.points.begin(), shape.points.begin() + shape.count);
  }
  return result;
}

const TileKind* TileMap::kind(int tile) const {
  return tile > 0 && size_t(tile) < kinds.size() ? kinds[size_t(tile)].get() : nullptr;
}

Ref<GameObject> TileMap::behaviours(int tile) {
  const TileKind* known = kind(tile);
  if (!known || known->behaviours.empty()) return {};
  // Follows `kinds`, which anyone may have extended since; `tile` is a valid index because kind()
  // found it.
  holders_.resize(kinds.size());
  Ref<GameObject>& holder = holders_[size_t(tile)];
  if (holder) return holder;
  World::Building building;
  holder = GameObject::make("tile " + std::to_string(tile), object());
  for (const MapPart& part : known->behaviours) {
    if (const auto* type = Components::find(part.type))
      writeFields(holder->add(*type), part.fields, [](const json&) { return Ref<GameObject>(); });
    else
      log::error("there is no component {} for a tile", part.type);
  }
  return holder;
}

Ref<TileLayer> TileMap::layer(std::string_view name) const {
  const auto found = object().child(name);
  return found ? found->get<TileLayer>() : Ref<TileLayer>();
}

// Works because TileMap::behaviours makes the holder as a child of the map's object.
GameObject& TileBehaviour::map() const { return *object().parent(); }

}  // namespace engine
