#pragma once

#include <array>
#include <atomic>
#include <chrono>
#include <future>
#include <mutex>

#include "engine/sound/Recipe.h"
#include "engine/sound/Sequencer.h"

namespace engine::sound {

/// A factor that moves in a straight line, so that nothing clicks.
class Ramp {
public:
  explicit Ramp(float value = 0) : value_(value), target_(value) {}
  /// `wait` is in samples.
  void go(float target, double seconds, long wait = 0);
  float next() {
    if (wait_ > 0) return --wait_, value_;
    if (left_ > 0) value_ = --left_ ? value_ + step_ : target_;
    return value_;
  }
  bool isSilent() const { return value_ == 0 && target_ == 0; }

private:
  float value_, target_, step_ = 0;
  long left_ = 0, wait_ = 0;
};

/// Keeps the peaks below full scale by turning the whole mix down for a moment, a little ahead of them.
class Limiter {
public:
  void apply(float* samples, int frames);

private:
  static constexpr int block = 64;
  using Block = std::array<float, 2 * block>;
  void turn();

  Block coming_{}, waiting_{}, ready_{};
  int filled_ = 0;
  float allowed_ = 1;  // the highest gain that the pending block allows
  float gain_ = 1;     // at its beginning
};

/// Everything that sounds, mixed into one output. Called by the game and by the thread of the sound device.
class Mixer {
public:
  /// `now` is where its clock begins.
  explicit Mixer(float gain, double now = 0) : gain_(gain), frames_(std::lround(now * rate)) {}

  /// The number of the voice that plays it. It begins with the next block. With a `delay`, in seconds, it begins within
  /// a block, so that such sounds keep their distances; later changes of its volume are delayed as much.
  int play(std::shared_ptr<const Clip> clip, float volume, float pan, std::optional<double> delay = {});
  void setVolume(int voice, float volume, double seconds = 0.02);
  void stop(int voice);
  /// How many clips sound, music apart.
  size_t playing() const;

  void playMusic(std::shared_ptr<const Score> score, double fadeIn);
  void stopMusic(double fade);
  void holdMusic(bool hold);
  void setMusicVolume(float volume);

  /// Two samples a frame.
  void mix(float* out, int frames);
  /// Seconds, as far as mixed.
  double now() const { return double(frames_) / rate; }
  /// Seconds since `mix` was last called, by the clock on the wall.
  double sinceMix() const;
  /// The latest sound, oldest first.
  std::vector<float> heard(int frames) const;

private:
  struct Voice {
    int number;
    std::shared_ptr<const Clip> clip;
    long at;  // below 0 until it begins
    Ramp volume;
    float left, right;
    long delay;  // in samples
    bool ends;
  };
  long samplesSinceBlock() const;
  void mixMusic(float* out, int frames);
  bool hasMusic();
  /// False once it has ended.
  static bool mixVoice(Voice& voice, float* out, int frames);
  void remember(const float* out, int frames);

  mutable std::mutex mutex_;
  float gain_;
  std::atomic<long> frames_ = 0;
  std::atomic<std::chrono::steady_clock::time_point> lastMix_ = std::chrono::steady_clock::now();
  int lastFrames_ = 0;
  std::vector<Voice> voices_;
  int numbers_ = 0;

  struct Band {
    Synth synth;
    Sequencer sequencer{synth};
  };
  /// Loaded in the background at start-up, since the soundfont is slow. The first track waits for it.
  std::shared_future<std::unique_ptr<Band>> band_ =
      std::async(std::launch::async, [] { return std::make_unique<Band>(); }).share();
  std::shared_ptr<const Score> playing_, following_;  // the following one starts when the old one is silent
  double followingFade_ = 0;
  Ramp musicVolume_{1}, fade_{1}, hold_{1};
  std::vector<float> music_;

  Limiter limiter_;
  std::array<float, 4096> heard_{};
};

}  // namespace engine::sound
