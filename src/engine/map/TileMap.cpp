#include "engine/map/TileMap.h"

#include "engine/Guard.h"
#include "engine/World.h"
#include "engine/map/Fields.h"
#include "engine/map/TileLayer.h"

namespace engine {

const TileKind* TileMap::kind(int tile) const {
  return tile > 0 && size_t(tile) < kinds.size() ? kinds[size_t(tile)].get() : nullptr;
}

Ref<GameObject> TileMap::behaviours(int tile) {
  const TileKind* known = kind(tile);
  if (!known || known->behaviours.empty()) return {};
  holders_.resize(kinds.size());
  Ref<GameObject>& holder = holders_[size_t(tile)];
  if (holder) return holder;
  World::Building building;
  holder = GameObject::make("tile " + std::to_string(tile), object());
  for (const auto& [type, fields] : known->behaviours) {
    Component& behaviour = holder->add(*type);
    guarded(behaviour, "tile", [&] { writeFields(behaviour, fields, [](const json&) { return Ref<GameObject>(); }); });
  }
  return holder;
}

Ref<TileLayer> TileMap::layer(std::string_view name) const {
  const auto found = object().child(name);
  return found ? found->get<TileLayer>() : Ref<TileLayer>();
}

GameObject& TileBehaviour::map() const { return *object().parent(); }

}  // namespace engine
