#pragma once

#include <string>
#include <vector>

#include "core/art/TextArt.h"

namespace art {

/// A figure of text art made up from a creature's name: the same name always gives the same one. Its parts and the
/// words that choose them stand in assets/art/creature-parts.txt.
std::vector<Run> composeCreature(const std::string& name);

}  // namespace art
