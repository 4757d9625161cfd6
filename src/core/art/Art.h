#pragma once

#include <string>
#include <vector>

/// Makes every picture of the game known to engine::pictures.
void registerArt();

namespace art {

/// The text art of a creature's picture, such as "AA/タビー", for the clipboard.
std::string creatureText(const std::string& picture);

/// The names of the frames in a sheet such as "Tiles/Meadow", by their index. Frames of one name follow each other.
std::vector<std::string> frameNames(const std::string& sheet);

}  // namespace art
