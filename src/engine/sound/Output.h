#pragma once

#include "engine/sound/Mixer.h"

namespace engine::sound {

/// Nothing while no device is open.
Mixer* mixer();
/// Seconds on the clock that the sounds follow.
double now();

}  // namespace engine::sound
