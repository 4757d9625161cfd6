#pragma once

#include "engine/sound/Mixer.h"
#include "engine/sound/RenderQueue.h"
#include "engine/sound/Sound.h"

namespace engine::sound {

/// Nothing while no device is open.
Mixer* mixer();
/// Seconds on the clock that the sounds follow.
double now();
/// In the background, while a device is open.
void renderSoon(const FutureClip& clip);
void renderEffects();
/// Invalid where there is no such note.
FutureClip noteClip(Instrument instrument, int octave, int note);

}  // namespace engine::sound
