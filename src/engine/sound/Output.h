#pragma once

#include "engine/sound/Mixer.h"
#include "engine/sound/RenderQueue.h"
#include "engine/sound/Sound.h"

namespace engine::sound {

/// Nothing until a device is open.
Mixer* mixer();
/// Seconds on the clock that the sounds follow.
double now();
/// In the background, once a device is open.
void renderSoon(const FutureClip& clip);
void renderEffects();
/// Begins the current track for a device that came later.
void startMusic();
/// Invalid where there is no such note.
FutureClip noteClip(Instrument instrument, int octave, int note);

}  // namespace engine::sound
