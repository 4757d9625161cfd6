#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/map/TileMap.h"

namespace engine {

/// The kinds of tiles of one of the editor's tilesets, by their number in it. Raises an error that says what is wrong.
///
/// Its picture is named by the image file's path behind "art/", without the ending, and each tile is the frame of its
/// number. Any other image is for the editor only: such tiles are marks that the game doesn't draw. A tile with the
/// property `picture` ("Tiles/Meadow/grass#2") shows that one, however the sheet grows.
std::vector<std::shared_ptr<const TileKind>> readTileset(const json& tileset);

}  // namespace engine
