#pragma once

#include <string>
#include <vector>

#include "engine/Math.h"

/// The drawn map of the land, from assets/art/world-map.txt.
namespace worldMap {

inline const std::string picture = "WorldMap";
/// In pixels of the picture.
inline constexpr engine::Vec2 size{248, 312};

struct Place {
  std::string name;
  std::string label;  // shown on the whole map; empty: the name appears only when the map is enlarged
  engine::Vec2 foot;  // of its landmark, in pixels from the picture's middle, y up
  float height = 0;   // of its landmark, in pixels
};
const std::vector<Place>& places();
const Place* findPlace(const std::string& name);

/// Makes the picture known to engine::pictures.
void registerPicture();

}  // namespace worldMap
