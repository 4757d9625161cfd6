#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/sound/Synth.h"

namespace engine::sound {

/// A finished sound, one channel.
struct Clip {
  std::vector<float> samples;
  bool loops = false;
};

/// A value that glides from one to another.
struct Glide {
  float from = 0, to = 0;
  bool isSet() const { return from > 0; }
  /// In equal ratios, as the ear hears pitches; `part` goes from 0 to 1.
  float at(float part) const { return from == to ? from : from * std::pow(to / from, part); }
};

enum class Wave { Sine, Triangle, Square, Saw, Noise, Tune };

/// One sound of an effect. Times in seconds, pitches and filters in hertz.
struct Layer {
  Wave wave = Wave::Sine;
  std::vector<Glide> pitches;
  float every = 0;  // length of each pitch; 0: the first lasts
  float at = 0, length = 0.2f;
  float volume = 1;
  float attack = 0, fade = 2;  // fade 1 falls in a straight line, more falls faster, 0 stays
  Glide duty{0.5f, 0.5f}, low, high, band;
  float vibratoRate = 0, vibratoDepth = 0, tremoloRate = 0, tremoloDepth = 0;
  float modulatorRatio = 0;
  Glide modulatorDepth;

  // Further times: `count` in all, each `gap` later, `step` semitones higher and softer by the factor; or scattered
  // over `gap` with pitches up to `step` semitones apart.
  int count = 1;
  float gap = 0, step = 0, softer = 1;
  bool scattered = false;

  // A tune: one instrument, a note each `every`.
  Patch patch;
  std::vector<std::string> notes;
};

struct Recipe {
  std::vector<Layer> layers;
  float volume = 1;
  float echoAfter = 0, echoVolume = 0, room = 0, drive = 0;
  float semitones = 0, speed = 1;  // changes against the written layers
  bool loops = false;
};

/// The effect of that name in the files of assets/sound/; assets/sound.md describes the notation. Empty when there is
/// none.
const Recipe* recipe(const std::string& name);
std::vector<std::string> recipeNames();

/// The same from a text. `name` stands in the log lines.
void readRecipes(const std::string& name, const std::string& text, std::map<std::string, Recipe>& into);

/// Normalised to a common loudness, then scaled by the recipe's volume.
std::shared_ptr<const Clip> renderEffect(const Recipe& recipe);

}  // namespace engine::sound
