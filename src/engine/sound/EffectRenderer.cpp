// Turns the recipe of an effect into samples.
#include <random>

#include "engine/sound/Chord.h"
#include "engine/sound/Recipe.h"
#include "engine/sound/Record.h"

namespace engine::sound {
namespace {

using Samples = std::vector<float>;
constexpr float turn = 6.2831853f;

/// Passes what is below, above or around a frequency.
class Filter {
public:
  enum Kind { Low, High, Band };
  // The damping is the inverse of the resonance. At 0.25 the band is narrow and rings, while 0.9
  // leaves low and high pass with a slight bump at the edge.
  explicit Filter(Kind kind) : kind_(kind), damping_(kind == Band ? 0.25f : 0.9f) {}
  void tune(float hertz) {
    // The clamp keeps the tangent finite, since it has its pole at half the sample rate.
    const float g = std::tan(turn / 2 * std::clamp(hertz, 10.0f, 0.45f * rate) / rate);
    a1_ = 1 / (1 + g * (g + damping_)), a2_ = g * a1_, a3_ = g * a2_;
  }
  float run(float x) {
    const float v3 = x - s2_, band = a1_ * s1_ + a2_ * v3, low = s2_ + a2_ * s1_ + a3_ * v3;
    // Both states are replaced only after band and low have been computed from the old ones.
    s1_ = 2 * band - s1_, s2_ = 2 * low - s2_;
    // At its centre the band output is 1 / damping times the input, so the factor makes the gain
    // there 2, whatever the damping.
    return kind_ == Low ? low : kind_ == High ? x - damping_ * band - low : band * damping_ * 2;
  }

private:
  Kind kind_;
  float damping_, a1_ = 0, a2_ = 0, a3_ = 0, s1_ = 0, s2_ = 0;
};

/// Band-limits the jump of a wave at phase 0.
float corner(float phase, float step) {
  // Within one step after the jump the correction rises from -1 to 0, and within one step before
  // it from 0 to 1. Added to a wave that jumps up from -1 to 1, it makes both sides meet at 0. A
  // step of 0 takes neither branch, so nothing is divided by it.
  if (phase < step) return phase /= step, phase + phase - phase * phase - 1;
  if (phase > 1 - step) return phase = (phase - 1) / step, phase * phase + phase + phase + 1;
  return 0;
}

/// One layer at one pitch.
class Voice {
public:
  // The layer is kept by reference and has to outlive the voice.
  Voice(const Layer& layer, float factor, uint32_t seed) : layer_(layer), factor_(factor), random_(seed) {}

  void add(Samples& out, size_t from, float volume) {
    const auto frames = size_t(layer_.length * rate);
    if (out.size() < from + frames) out.resize(from + frames);
    for (size_t i = 0; i < frames; i++) {
      const float time = float(i) / rate;
      // Pitch, duty and filters move every 16 samples, which saves most of the costly exp2 and tan
      // calls. The first pass is at sample 0, because the filters have no coefficients before
      // that.
      if (i % 16 == 0) steer(time);
      float sample = wave();
      if (layer_.low.isSet()) sample = low_.run(sample);
      if (layer_.high.isSet()) sample = high_.run(sample);
      if (layer_.band.isSet()) sample = band_.run(sample);
      out[from + i] += sample * volume * envelope(time);
    }
  }

private:
  void steer(float time) {
    const float part = time / layer_.length;
    // The first pitch is read in any case, so the list must not be empty.
    float hertz = layer_.pitches[0].at(part);
    if (layer_.every > 0) {
      // Steps through the pitches in turn, each curve running its full course within its turn.
      // With `every` at 0.1 and three pitches, time 0.25 is halfway through the third.
      const auto which = size_t(time / layer_.every) % layer_.pitches.size();
      hertz = layer_.pitches[which].at(std::fmod(time, layer_.every) / layer_.every);
    }
    if (layer_.vibratoRate > 0)
      hertz *= std::exp2(layer_.vibratoDepth / 12 * std::sin(turn * layer_.vibratoRate * time));
    // More than half a cycle per sample can't be represented.
    step_ = std::min(hertz * factor_ / rate, 0.5f);
    duty_ = layer_.duty.at(part);
    depth_ = layer_.modulatorRatio > 0 ? layer_.modulatorDepth.at(part) : 0;
    if (layer_.low.isSet()) low_.tune(layer_.low.at(part));
    if (layer_.high.isSet()) high_.tune(layer_.high.at(part));
    if (layer_.band.isSet()) band_.tune(layer_.band.at(part));
  }

  float wave() {
    phase_ += step_;
    const bool again = phase_ >= 1;
    phase_ -= std::floor(phase_);
    if (depth_ > 0) modulator_ = std::fmod(modulator_ + step_ * layer_.modulatorRatio, 1.0f);
    const float bend = depth_ > 0 ? depth_ * std::sin(turn * modulator_) : 0;
    switch (layer_.wave) {
      case Wave::Triangle:
        return 4 * std::abs(phase_ - 0.5f) - 1;
      case Wave::Square: {
        // Shifts the phase so that the falling edge lies at 0, where `corner` expects a jump: with
        // a duty of 0.25, phase 0.5 becomes 0.25.
        const float fall = phase_ + 1 - duty_;
        return (phase_ < duty_ ? 1.0f : -1.0f) + corner(phase_, step_) - corner(fall - std::floor(fall), step_);
      }
      case Wave::Saw:
        return 2 * phase_ - 1 - corner(phase_, step_);
      case Wave::Noise:
        // One random value is held for a whole cycle, so the pitch sets how coarse the noise is;
        // from 0.45 on each sample gets its own. The shift leaves 23 bits, which the division maps
        // to -1 up to just below 1.
        if (again || step_ >= 0.45f) held_ = float(random_() >> 8) / 4194304 - 1;
        return held_;
      default:
        // The modulator bends the sine alone; the other waves ignore it.
        return std::sin(turn * phase_ + bend);
    }
  }

  float envelope(float time) const {
    // At least a millisecond of attack avoids a click and a division by zero.
    const float attack = std::max(layer_.attack, 0.001f), left = layer_.length - time;
    float level = std::min(1.0f, time / attack);
    // A higher `fade` falls faster: halfway through the rest, 1 gives 0.5 and 3 gives 0.125. The
    // divisor is positive, as time is past the attack but still before the end.
    if (layer_.fade > 0 && time > attack) level *= std::pow(left / (layer_.length - attack), layer_.fade);
    if (layer_.tremoloRate > 0)
      level *= 1 - layer_.tremoloDepth * (0.5f - 0.5f * std::cos(turn * layer_.tremoloRate * time));
    // The last 4 ms run down to 0, so that a layer without a fade doesn't end in a click.
    return level * std::min(1.0f, left / 0.004f);
  }

  const Layer& layer_;
  float factor_;
  std::minstd_rand random_;
  Filter low_{Filter::Low}, high_{Filter::High}, band_{Filter::Band};
  float phase_ = 0, step_ = 0, duty_ = 0.5f, modulator_ = 0, depth_ = 0, held_ = 0;
};

// Plays the words of the notes one after another, each for `every` seconds, and adds the result to
// `out` as mono. Keys stay down until the next word that isn't "-", so "c4+e4 - g4" holds the
// chord for two steps.
void addTune(const Layer& layer, int semitones, Samples& out) {
  // One each for the game and its background, so that neither waits for the other.
  thread_local Synth synth(Synth::Load::AsNeeded);
  // The synth outlives the call, so what the previous tune left behind is cleared first.
  synth.reset();
  synth.set(0, layer.patch);
  const int step = int(layer.every * rate);
  Samples both(2 * size_t(step));
  std::vector<int> sounding;
  int octave = 4;
  size_t at = size_t(layer.at * rate);
  const auto play = [&](int frames, bool last = false) {
    both.resize(2 * size_t(frames));
    synth.render(both.data(), frames);
    out.resize(std::max(out.size(), at + size_t(frames)));
    for (int i = 0; i < frames; i++) {
      // The last stretch keeps its volume for two thirds and then falls in a line: of 300 frames,
      // frame 250 gets 0.5.
      const float fade = last ? std::min(1.0f, 3 * float(frames - i) / float(frames)) : 1;
      out[at + size_t(i)] += (both[size_t(2 * i)] + both[size_t(2 * i + 1)]) * layer.volume * fade;
    }
    at += size_t(frames);
  };
  const auto end = [&] {
    for (int key : sounding) synth.noteOff(0, key);
    sounding.clear();
  };
  for (const std::string& word : layer.notes) {
    if (word != "-") end();
    std::istringstream in(word);
    for (std::string one; std::getline(in, one, '+');)
      if (const auto key = readNote(one, octave))
        sounding.push_back(*key + semitones), synth.noteOn(0, sounding.back(), 105);
    play(step);
  }
  end();
  // The released keys ring out for `length` seconds.
  play(int(layer.length * rate), true);
}

void addLayer(Layer layer, const Recipe& recipe, Samples& out) {
  // The layer is a copy because its times are rescaled here: a speed of 2 halves them. Vibrato and
  // tremolo keep their rates.
  for (float* time : {&layer.every, &layer.at, &layer.length, &layer.attack, &layer.gap}) *time /= recipe.speed;
  if (layer.wave == Wave::Tune) return addTune(layer, int(recipe.semitones), out);
  // A fixed seed makes a scattered effect come out the same at each rendering; this also depends
  // on the order of the `chance` calls below.
  std::minstd_rand random(12345);
  const auto chance = [&] { return float(random() % 10000) / 10000; };
  float volume = layer.volume;
  for (int i = 0; i < layer.count; i++, volume *= layer.softer) {
    const float later = layer.scattered ? layer.gap * chance() : layer.gap * float(i);
    const float higher = layer.scattered ? layer.step * (2 * chance() - 1) : layer.step * float(i);
    const float loud = layer.scattered ? volume * (0.4f + 0.6f * chance()) : volume;
    // Each repeat has its own seed, so that its noise differs from that of the others.
    Voice(layer, std::exp2((higher + recipe.semitones) / 12), uint32_t(i + 1) * 7919)
        .add(out, size_t((layer.at + later) * rate), loud);
  }
}

void addEcho(Samples& samples, float after, float volume) {
  const auto gap = size_t(after * rate);
  // Makes room for the repeats until they fall below 0.02: at a volume of 0.5 that takes 6 gaps.
  // The limit of 0.8 keeps the logarithm away from 0 and the echo dying away.
  samples.resize(samples.size() + gap * size_t(std::ceil(std::log(0.02f) / std::log(std::min(volume, 0.8f)))));
  // Going forward in place reads samples that already hold their echo, so one pass yields the
  // whole series of repeats.
  for (size_t i = gap; i < samples.size(); i++) samples[i] += samples[i - gap] * std::min(volume, 0.8f);
}

void addRoom(Samples& samples, float volume) {
  samples.resize(samples.size() + size_t(0.9f * rate * std::sqrt(volume)));
  Samples wet(samples.size());
  // Four feedback delays side by side, averaged. Their gaps are primes, so that their repeats
  // rarely coincide.
  for (size_t gap : {1433u, 1601u, 1867u, 2053u}) {
    Samples comb(samples);
    for (size_t i = gap; i < comb.size(); i++) comb[i] = samples[i] + 0.78f * comb[i - gap];
    for (size_t i = gap; i < comb.size(); i++) wet[i] += comb[i - gap] / 4;
  }
  // These all-pass stages thicken the echoes without favouring a frequency. Each reads the
  // unchanged input beside its own output, hence the copy.
  for (size_t gap : {225u, 556u}) {
    Samples passed(wet);
    for (size_t i = gap; i < wet.size(); i++) passed[i] = -0.5f * wet[i] + wet[i - gap] + 0.5f * passed[i - gap];
    wet = std::move(passed);
  }
  for (size_t i = 0; i < samples.size(); i++) samples[i] += wet[i] * volume;
}

/// Blends the end into the beginning, so that the loop has no seam.
void closeLoop(Samples& samples) {
  // The last quarter is mixed into the first and then dropped: 1000 samples become a loop of 750.
  const size_t blend = samples.size() / 4, length = samples.size() - blend;
  for (size_t i = 0; i < blend; i++) {
    const float part = float(i) / float(blend) * turn / 4;
    // At i = 0 only the sample at `length` counts, which is the one that follows the loop's new
    // last sample. Sine and cosine keep the power even during the blend.
    samples[i] = samples[i] * std::sin(part) + samples[length + i] * std::cos(part);
  }
  samples.resize(length);
}

void trim(Samples& samples) {
  while (!samples.empty() && std::abs(samples.back()) < 0.0005f) samples.pop_back();
  // Cutting may leave a small step, so up to 10 ms are faded, down to 0 at the very last sample.
  // If nothing is left, the loop doesn't run.
  const size_t end = std::min(samples.size(), size_t(0.01f * rate));
  for (size_t i = 0; i < end; i++) samples[samples.size() - 1 - i] *= float(i) / float(end);
}

void level(Samples& samples, float volume) {
  constexpr double target = -13;
  // Decibels to a factor: a loudness of -19 is 6 below the target and gives about 2.
  float factor = float(std::pow(10, (target - loudness(samples, 1, 0.12)) / 20));
  const float highest = peak(samples);
  // Short peaks may forbid reaching the target; they stay at 0.9 before the recipe's volume is
  // applied.
  if (highest * factor > 0.9f) factor = 0.9f / highest;
  for (float& sample : samples) sample *= factor * volume;
}

}  // namespace

std::shared_ptr<const Clip> renderEffect(const Recipe& recipe) {
  auto clip = std::make_shared<Clip>();
  Samples& samples = clip->samples;
  clip->loops = recipe.loops;
  for (const Layer& layer : recipe.layers) addLayer(layer, recipe, samples);
  // Dividing by tanh(drive) keeps a sample of 1 at 1, while quieter ones are raised.
  if (recipe.drive > 0)
    for (float& sample : samples) sample = std::tanh(sample * recipe.drive) / std::tanh(recipe.drive);
  if (recipe.echoVolume > 0) addEcho(samples, recipe.echoAfter, recipe.echoVolume);
  if (recipe.room > 0) addRoom(samples, recipe.room);
  // Silence has no level to scale to, and `level` would divide by its peak.
  if (peak(samples) <= 0) return clip;
  level(samples, recipe.volume);
  if (recipe.loops)
    closeLoop(samples);
  else
    trim(samples);
  return clip;
}

}  // namespace engine::sound
