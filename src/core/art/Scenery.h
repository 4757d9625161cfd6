#pragma once

#include <string>

#include "core/art/Drawing.h"

namespace art {

/// Is there a scene of that name in assets/art/scenery.txt or stage-scenery.txt?
bool hasScenery(const std::string& name);

/// A backdrop of 180 by 320 pixels for a battle or a menu, or a strip of a stage's background.
Drawing drawScenery(const std::string& name);

}  // namespace art
