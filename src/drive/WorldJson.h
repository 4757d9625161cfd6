#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

/// What the map of a scene places, whatever the player has done there: `scene` and the sorted lists `events`, `tables`,
/// `gates`, `chests`, `titles`, `objects` and `doors`. The game must be running, since templates are built for it.
nlohmann::ordered_json sceneJson(const std::string& scene);
/// The same for every field of the game.
nlohmann::ordered_json worldJson();
/// The fields that a player can visit, sorted. The maps without a number are for developers.
std::vector<std::string> worldScenes();
