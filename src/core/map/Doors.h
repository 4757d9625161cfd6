#pragma once

#include "core/map/Layout.h"
#include "engine/map/MapFile.h"

namespace textmap {

bool isDoor(const Item& item);
/// A door or an `arrival`, with the place and facing of one who comes in by it.
engine::MapEntrance entranceOf(const Area& area, const Placement& placement);
std::vector<engine::MapEntrance> entrancesOf(const Layout& layout);

/// Finds where the doors of a map lead.
class DoorTargets {
public:
  explicit DoorTargets(const Layout& layout) : scene_(layout.scene), known_{{layout.scene, entrancesOf(layout)}} {}
  /// Nothing for a door marked `later` whose scene is not built yet. Throws a MapError where the partner is missing.
  std::optional<engine::MapEntrance> find(const Area& area, const Placement& door);

private:
  const std::vector<engine::MapEntrance>& entrancesIn(const std::string& scene);

  std::string scene_;
  std::map<std::string, std::vector<engine::MapEntrance>> known_;
};

/// One line for each object and trigger tile that no entrance of the scene leads to.
std::vector<std::string> findUnreachable(const Layout& layout);

}  // namespace textmap
