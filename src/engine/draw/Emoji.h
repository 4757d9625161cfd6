#pragma once

#include "engine/draw/Fonts.h"

namespace engine::fonts {

/// A picture, which keeps its own colours.
bool isEmoji(const Shape& shape);

}  // namespace engine::fonts
