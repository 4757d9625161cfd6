#pragma once

#include <string>

#include "engine/Engine.h"

/// The parts that the versus, spectator and card tiles share.
namespace roomTile {

/// The tile's picture, a frame of "Tiles/Lounge", and the trigger that avatars meet.
void build(GameObject& root, const std::string& picture);
/// In the template: makes the tile an object of the room's scene.
void addNetworkObject(GameObject& root);
/// Once it is placed: its id follows from its cell, so every device gives it the same.
void share(GameObject& tile);

}  // namespace roomTile
