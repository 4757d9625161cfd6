/*
 * Plays single notes on a fixed pool of voices. A note's clip is rendered from a small recipe on
 * first use and kept; `play` then puts it in place of the quietest voice and returns its index in
 * the pool. Loudness and position are worked out from the clock, so volumes and fades can be asked
 * for without a mixer.
 */
#include "engine/sound/Output.h"
#include "engine/sound/Sound.h"

namespace engine::sound {
namespace {

struct Kind {
  std::string_view instrument;  // of the soundfont; empty for a plain wave
  Wave wave = Wave::Tune;
  float hold = 2.5f, tail = 0.5f;  // seconds
};
// Indexed by the value of `Instrument`, so the rows have to stand in the order of that enum.
const Kind kinds[] = {{"piano"},
                      {"music-box"},
                      {"e-piano"},
                      {"clavinet"},
                      {"organ"},
                      {"church-organ"},
                      {"acoustic-bass"},
                      {"synth-bass"},
                      {"nylon-guitar"},
                      {"clean-guitar"},
                      {"saw"},
                      {"drums"},
                      {"drums-808"},
                      {"oboe"},
                      {"flute"},
                      {"marimba"},
                      {"harmonica"},
                      {"strings"},
                      {"strings", Wave::Tune, 0.12f, 0.4f},
                      {"pizzicato"},
                      {"brass"},
                      {"timpani"},
                      {"drums-orchestra"},
                      {"harp"},
                      {"", Wave::Triangle},
                      {"", Wave::Square},
                      {"", Wave::Noise}};
// Notices a missing row, but not two that are swapped.
static_assert(std::size(kinds) == size_t(Instrument::NoiseDrums) + 1);

Recipe recipeFor(const Kind& kind, int key) {
  static const char* const names[] = {"c", "c#", "d", "d#", "e", "f", "f#", "g", "g#", "a", "a#", "b"};
  Layer layer;
  layer.wave = kind.wave;
  layer.length = kind.tail;
  if (kind.wave == Wave::Tune) {
    // Tells whether the patch is a drum kit, so it comes before the loops. They move drum keys by
    // octaves into 35 to 81: 28 becomes 40.
    setInstrument(layer.patch, kind.instrument);
    while (layer.patch.drums && key < 35) key += 12;
    while (layer.patch.drums && key > 81) key -= 12;
    layer.every = kind.hold;
    // Key 60 becomes "c4".
    layer.notes = {names[key % 12] + std::to_string(key / 12 - 1)};
  } else if (kind.wave == Wave::Noise) {
    // The pitch doubles every 9 keys, from 300 at key 28 to 600 at key 37, up to the cap.
    const float hertz = std::min(300 * std::exp2(float(key - 28) / 9), 22000.0f);
    layer.pitches = {{hertz, hertz * 0.7f}};
    // Higher drums are shorter; the highest key, 95, still gets 0.165 seconds.
    layer.length = 0.45f - float(key) * 0.003f;
    layer.fade = 3;
  } else {
    // Equal temperament from key 69 at 440 hertz: 12 keys more double it.
    const float hertz = 440 * std::exp2(float(key - 69) / 12);
    layer.pitches = {{hertz, hertz}};
    layer.length = kind.hold;
    layer.fade = 0.3f;
  }
  Recipe recipe;
  recipe.volume = 0.25f;  // as loud as the effects, which the game plays at a quarter of their volume
  recipe.layers = {layer};
  return recipe;
}

/// Empty where there is no such note.
std::optional<int> keyOf(int octave, int note) {
  // Octave 0 therefore begins at note 4, as 24 + 4 = 28; the top is octave 5, note 11, which is
  // key 95.
  constexpr int lowest = 28;
  const int key = 24 + 12 * octave + note;
  if (octave < 0 || octave > 5 || note < 0 || note > 11 || key < lowest) return {};
  return key;
}

struct Voice {
  int playing = 0;  // the mixer's number
  double began = 0, ends = 0;
  float volume = 0, fadeFrom = 0;
  double fadeBegan = 0, fadeSeconds = 0;

  // A fade is a line down to 0: from 0.8 over 2 seconds, 0.4 is left after one.
  float loudness() const {
    if (fadeSeconds <= 0) return volume;
    return fadeFrom * float(std::max(0.0, 1 - (now() - fadeBegan) / fadeSeconds));
  }
  /// How far into its sound; 0 at the end, like one that never began.
  double position() const { return now() < ends ? now() - began : 0; }
  // The smallest is replaced first: the quietest, and among equals one that has ended or has
  // sounded the shortest. The last entry puts an ended voice before one that has only just begun,
  // since both have position 0.
  auto order() const { return std::tuple(loudness(), position(), now() < ends); }
};
std::array<Voice, Notes::voices> pool;

}  // namespace

FutureClip noteClip(Instrument instrument, int octave, int note) {
  static auto& known = *new std::map<std::pair<Instrument, int>, FutureClip>;
  const auto key = keyOf(octave, note);
  if (!key) return {};
  auto& found = known[{instrument, *key}];
  // A new entry is an empty future, which marks a clip not asked for yet.
  if (!found.valid()) found = futureClip(recipeFor(kinds[size_t(instrument)], *key));
  return found;
}

// The index names a place in the pool, not a note: once a later call takes that place, it refers
// to the newer note.
int Notes::play(Instrument instrument, int octave, int note, float volume, float pan, std::optional<double> delay) {
  if (!keyOf(octave, note)) return -1;
  const auto quietest =
      std::min_element(pool.begin(), pool.end(), [](auto& a, auto& b) { return a.order() < b.order(); });
  double length = kinds[size_t(instrument)].hold;
  Voice next;
  if (mixer()) {
    // A place not used yet holds 0, which matches no voice, since the mixer numbers from 1.
    mixer()->stop(quietest->playing);
    const auto sound = noteClip(instrument, octave, note).get();
    length = double(sound->samples.size()) / rate;
    next.playing = mixer()->play(sound, volume, pan, delay);
  }
  next.began = now();
  next.ends = next.began + length;
  next.volume = volume;
  *quietest = next;
  return int(quietest - pool.begin());
}

void Notes::setVolume(int voice, float volume) {
  if (voice < 0) return;
  Voice& one = pool.at(size_t(voice));
  one.volume = volume;
  // Ends a running fade, or `loudness` would go on following it.
  one.fadeSeconds = 0;
  if (mixer()) mixer()->setVolume(one.playing, volume);
}

float Notes::volume(int voice) { return voice < 0 ? 0 : pool.at(size_t(voice)).loudness(); }

void Notes::fade(int voice, double seconds) {
  if (voice < 0) return;
  Voice& one = pool.at(size_t(voice));
  // Taken before the fields below change, so that a fade begun during another starts at the level
  // reached.
  one.fadeFrom = one.loudness();
  one.fadeBegan = now();
  // Not 0, which `loudness` takes for no fade at all.
  one.fadeSeconds = std::max(seconds, 0.01);
  if (mixer()) mixer()->setVolume(one.playing, 0, one.fadeSeconds);
}

void Notes::fadeAll(double seconds) {
  for (int voice = 0; voice < voices; voice++) fade(voice, seconds);
}

}  // namespace engine::sound
