#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/map/TileMap.h"

namespace engine {

/// The kinds of tiles of one of the editor's tilesets, by their number in it. Raises an error that says what is wrong.
/// Its picture is named by the image file's path behind "art/", without the ending.
std::vector<std::shared_ptr<const TileKind>> readTileset(const json& tileset);

}  // namespace engine
