#pragma once

#include <string>

#include "engine/map/MapFile.h"

namespace textmap {

/// A map in the files that the Tiled editor works with.
struct TiledFiles {
  std::string map;    // <scene>.tmj
  std::string tiles;  // the pixel art of its tileset
};

/// `sheet` is the name under which the tiles will be found, such as "Maps/Field00003".
TiledFiles exportToTiled(const engine::MapFile& map, const std::string& sheet);

}  // namespace textmap
