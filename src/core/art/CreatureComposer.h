#pragma once

#include <string>
#include <vector>

#include "core/art/TextArt.h"

namespace art {

/// Composes a text-art figure from a creature's name, deterministically. The parts and the keywords that select them
/// are in assets/art/creature-parts.txt.
std::vector<Run> composeCreature(const std::string& name);

}  // namespace art
