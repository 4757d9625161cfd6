#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/Math.h"

namespace engine {
struct MapFile;
}

namespace engine::maps {

/// The names of all maps.
std::vector<std::string> all();
/// Everything that is wrong with these maps, with the warp gates and with the arrival points, one line each.
std::vector<std::string> complaints(const std::vector<std::string>& maps);

// What the higher layers tell the checker.

/// Fields of this name hold a name, or a list of them, that `known` has to know. Empty ones are allowed.
void checkNames(std::string field, std::function<bool(const std::string& name)> known);
/// A further check of every map; it returns its complaints.
void addCheck(std::function<std::vector<std::string>(const MapFile& map)> check);
/// A check of what belongs to no single map.
void checkContent(std::function<std::vector<std::string>()> check);
/// The game sends the player here.
void checkArrival(std::string scene, Vec2 place);

}  // namespace engine::maps
