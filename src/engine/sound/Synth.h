#pragma once

#include <memory>
#include <string_view>

namespace engine::sound {

/// Samples a second of everything that sounds.
constexpr int rate = 44100;

/// An instrument of the soundfont and how it is set up.
struct Patch {
  int program = 0;
  bool drums = false;
  float volume = 1;   // 0 to 1, as a factor
  float pan = 0;      // -1 left to 1 right
  float room = 0.3f;  // share sent to the reverb
  float vibrato = 0;
};

/// "flute", "slow-strings", "drums-808": sets the program of the patch; false when no instrument has the name.
bool setInstrument(Patch& patch, std::string_view name);

/// Plays the instruments of the soundfont. Renders only when asked to, on whatever thread.
class Synth {
public:
  static constexpr int channels = 32;

  /// The whole soundfont takes a while. Without it, each instrument takes a moment when it is set.
  enum class Load { AtOnce, AsNeeded };
  explicit Synth(Load load = Load::AtOnce);
  ~Synth();
  Synth(const Synth&) = delete;

  /// All notes end at once, without a tail.
  void reset();
  void set(int channel, const Patch& patch);
  void noteOn(int channel, int key, int velocity);
  void noteOff(int channel, int key);
  /// Two samples a frame, left and right; replaces what is in `out`.
  void render(float* out, int frames);

private:
  struct Fluid;
  std::unique_ptr<Fluid> fluid_;  // nothing without a soundfont: silence
};

}  // namespace engine::sound
