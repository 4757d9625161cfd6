#pragma once

#include "engine/draw/Renderer.h"

namespace engine {

/// How much of a picture is hidden by the sprites and tiles that are drawn over it, from 0 to 1. What is below its
/// object doesn't count, and the camera looks along z.
float hiddenPart(SpriteRenderer& picture);

}  // namespace engine
