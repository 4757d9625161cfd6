#pragma once

#include <string>
#include <vector>

#include "core/art/Drawing.h"

namespace art {

/// The frames of a walking figure, 16 by 20 each: three for each of up, right, down, left with the standing one in the
/// middle; one unused; jump right and left; fall right and left; two of swimming right, two of swimming left.
/// Parts stand in assets/art/CharacterParts.txt, who wears which in assets/art/character-list.txt; others are dressed
/// by their name.
std::vector<Drawing> drawCharacterSprites(const std::string& name);
/// False for a figure that is only made up from its name.
bool isCharacterListed(const std::string& name);

}  // namespace art
