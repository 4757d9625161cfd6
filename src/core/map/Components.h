#pragma once

#include "core/map/Legend.h"
#include "engine/map/TileMap.h"

namespace textmap {

/// What the words in the fields of a component stand for.
struct FieldContext {
  const Legend& legend;
  engine::Vec2 place{};                         // $x and $y
  std::function<int(const Value&)> objectId{};  // @name
};

/// The components that an item names, with their fields as JSON.
std::vector<engine::MapPart> componentsOf(const Item& item, const FieldContext& context);

}  // namespace textmap
