#pragma once

#include "core/map/Layout.h"
#include "core/map/MapPictures.h"
#include "engine/map/MapFile.h"

namespace textmap {

/// Adds the standing things, the objects and the settings of the scene to a map.
void addObjectLayers(engine::MapFile& map, const Layout& layout, MapPictures& pictures, SceneTiles& tiles);

}  // namespace textmap
