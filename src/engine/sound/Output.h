#pragma once

#include "engine/sound/Mixer.h"
#include "engine/sound/Sound.h"

namespace engine::sound {

/// Nothing while no device is open.
Mixer* mixer();
/// Seconds on the clock that the sounds follow.
double now();
/// Rendered at the first call and kept; nothing where there is no such note.
std::shared_ptr<const Clip> noteClip(Instrument instrument, int octave, int note);

}  // namespace engine::sound
