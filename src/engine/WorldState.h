#pragma once

#include <map>
#include <unordered_map>

#include "engine/World.h"

namespace engine {

/// All objects and what is due for them. Only World, GameObject and Component use it.
struct WorldState {
  struct NameHash {
    using is_transparent = void;
    size_t operator()(std::string_view s) const { return std::hash<std::string_view>()(s); }
  };

  /// Never destroyed: objects held by statics may end after everything else.
  static WorldState& get();

  std::unordered_map<std::string, std::vector<GameObject*>, NameHash, std::equal_to<>> byName;  // in creation order
  std::map<const ComponentType*, std::vector<Component*>> byType;
  std::vector<Component*> tickers, framers, laters;
  std::vector<Ref<Component>> fresh;  // their activated or started handler is due
  std::vector<Ref<GameObject>> built;
  int building = 0;
  std::vector<std::shared_ptr<GameObject>> dying;
  std::vector<Ref<Component>> removed;
  std::vector<std::function<void()>> work[4];
  unsigned long nextId = 0;
  size_t count = 0;
};

}  // namespace engine
