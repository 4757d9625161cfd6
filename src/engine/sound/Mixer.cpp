/*
 * Adds music and clips into stereo blocks. A mutex guards the voices and the music, since the game
 * changes them while the sound device calls `mix`. Changes of volume are ramps that advance sample
 * by sample during mixing, so a stopped voice or track is dropped only once it is silent. The sum
 * then passes the gain and the limiter, and the result is remembered for `heard`.
 */
#include "engine/sound/Mixer.h"

namespace engine::sound {
namespace {

constexpr double quick = 0.012;  // seconds; the shortest fade without a click
constexpr float ceiling = 0.96f;

}  // namespace

void Ramp::go(float target, double seconds, long wait) {
  wait_ = wait;
  // At least one sample, so that the step below isn't divided by zero. The line starts at the
  // present value, even in the middle of another ramp.
  left_ = std::max(1L, std::lround(seconds * rate));
  target_ = target;
  step_ = (target - value_) / float(left_);
}

// The gain runs in straight lines from block to block, and at each of their borders it is low enough for both sides.
void Limiter::turn() {
  float peak = 0;
  for (float sample : coming_) peak = std::max(peak, std::abs(sample));
  const float allowed = peak > ceiling ? ceiling / peak : 1;
  // Takes the lower limit of the waiting and the coming block, and rises by at most 0.002 a block.
  // A coming peak of 1.92 allows 0.5, so the gain slides to 0.5 during the block before it; the
  // way back to 1 takes at least 250 blocks.
  const float next = std::min({allowed, allowed_, gain_ + 0.002f});
  for (int i = 0; i < block; i++) {
    const float gain = gain_ + (next - gain_) * float(i) / block;
    ready_[size_t(2 * i)] = waiting_[size_t(2 * i)] * gain;
    ready_[size_t(2 * i + 1)] = waiting_[size_t(2 * i + 1)] * gain;
  }
  waiting_ = coming_;
  allowed_ = allowed;
  gain_ = next;
  filled_ = 0;
}

// The sound comes out two blocks, or 128 frames, late. `filled_` carries over between calls, so
// `frames` needn't be a multiple of the block.
void Limiter::apply(float* samples, int frames) {
  for (int i = 0; i < 2 * frames; i++) {
    const auto at = size_t(filled_++);
    coming_[at] = samples[i];
    samples[i] = ready_[at];
    if (filled_ == 2 * block) turn();
  }
}

double Mixer::sinceMix() const {
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - lastMix_.load()).count();
}

/// How much of the last block has passed on the clock.
long Mixer::samplesSinceBlock() const { return std::min<long>(lastFrames_, std::lround(sinceMix() * rate)); }

int Mixer::play(std::shared_ptr<const Clip> clip, float volume, float pan, std::optional<double> delay) {
  std::lock_guard lock(mutex_);
  // Adding the time since the last block keeps the distance between calls: two made 100 samples
  // apart within one block also begin 100 apart.
  const long wait = delay ? samplesSinceBlock() + std::lround(*delay * rate) : 0;
  // A pan lowers the far side only: 0.5 gives 0.5 left and 1 right.
  voices_.push_back({++numbers_, std::move(clip), -wait, Ramp(volume), std::min(1.0f, 1 - pan), std::min(1.0f, 1 + pan),
                     wait, false});
  return numbers_;
}

void Mixer::setVolume(int voice, float volume, double seconds) {
  std::lock_guard lock(mutex_);
  // A voice that is fading out is left alone, or it would become loud again and not end.
  for (Voice& one : voices_)
    if (one.number == voice && !one.ends) one.volume.go(volume, seconds, one.delay);
}

void Mixer::stop(int voice) {
  std::lock_guard lock(mutex_);
  // One that hasn't begun yet would sound for as long as the fade lasts, together with what replaces it.
  std::erase_if(voices_, [voice](const Voice& one) { return one.number == voice && one.at <= 0; });
  for (Voice& one : voices_)
    if (one.number == voice) one.volume.go(0, quick), one.ends = true;
}

size_t Mixer::playing() const {
  std::lock_guard lock(mutex_);
  return voices_.size();
}

void Mixer::playMusic(std::shared_ptr<const Score> score, double fadeIn) {
  std::lock_guard lock(mutex_);
  // While the music is held nothing is rendered and `fade_` stands still, so the old track would
  // not fade; it is dropped at once.
  if (hold_.isSilent()) playing_.reset();
  following_ = std::move(score);
  followingFade_ = fadeIn;
  fade_.go(0, quick);
  hold_.go(1, quick);
}

void Mixer::stopMusic(double fade) {
  std::lock_guard lock(mutex_);
  if (hold_.isSilent()) playing_.reset();
  following_.reset();
  fade_.go(0, std::max(fade, quick));
}

void Mixer::holdMusic(bool hold) {
  std::lock_guard lock(mutex_);
  hold_.go(hold ? 0 : 1, quick);
}

void Mixer::setMusicVolume(float volume) {
  std::lock_guard lock(mutex_);
  musicVolume_.go(volume, 0.03);
}

/// Ends the faded track and starts the one that follows.
bool Mixer::hasMusic() {
  // The old track goes first, so that the next can start in the same block. A fade-in that is
  // still at 0 doesn't count as silent, because its target is 1.
  if (playing_ && fade_.isSilent()) playing_.reset();
  if (!playing_ && following_) {
    playing_ = std::move(following_);
    band_.get()->sequencer.start(playing_);
    fade_ = Ramp(followingFade_ > 0 ? 0 : 1);
    fade_.go(1, followingFade_);
  }
  return playing_ && !hold_.isSilent();
}

void Mixer::mixMusic(float* out, int frames) {
  if (!hasMusic()) return;
  music_.resize(size_t(2 * frames));
  band_.get()->sequencer.render(music_.data(), frames);
  for (size_t i = 0; i < music_.size(); i += 2) {
    const float gain = playing_->volume * musicVolume_.next() * fade_.next() * hold_.next();
    out[i] += music_[i] * gain;
    out[i + 1] += music_[i + 1] * gain;
  }
}

bool Mixer::mixVoice(Voice& voice, float* out, int frames) {
  const auto& samples = voice.clip->samples;
  for (int i = 0; i < frames; i++) {
    // Advances before the voice begins too, as the wait of a delayed change is counted here.
    const float volume = voice.volume.next();
    if (voice.at < 0) {
      voice.at++;
      continue;
    }
    if (voice.at >= long(samples.size())) {
      if (!voice.clip->loops || samples.empty()) return false;
      voice.at = 0;
    }
    const float sample = samples[size_t(voice.at++)] * volume;
    out[2 * i] += sample * voice.left;
    out[2 * i + 1] += sample * voice.right;
  }
  return !voice.ends || !voice.volume.isSilent();
}

void Mixer::remember(const float* out, int frames) {
  // The frame count is also the position in the ring, which `heard` relies on.
  for (int i = 0; i < frames; i++) heard_[size_t(frames_ + i) % heard_.size()] = (out[2 * i] + out[2 * i + 1]) / 2;
  frames_ += frames;
}

void Mixer::mix(float* out, int frames) {
  std::lock_guard lock(mutex_);
  lastMix_ = std::chrono::steady_clock::now();
  lastFrames_ = frames;
  std::fill_n(out, 2 * frames, 0.0f);
  mixMusic(out, frames);
  std::erase_if(voices_, [&](Voice& voice) { return !mixVoice(voice, out, frames); });
  for (int i = 0; i < 2 * frames; i++) out[i] *= gain_;
  limiter_.apply(out, frames);
  // Comes after the limiter, so that `heard` returns what was really put out.
  remember(out, frames);
}

std::vector<float> Mixer::heard(int frames) const {
  std::lock_guard lock(mutex_);
  std::vector<float> result;
  // Frames before the clock's beginning are 0. The ring holds 4096 frames, the most that can be
  // asked for.
  for (long i = frames_ - frames; i < frames_; i++) result.push_back(i < 0 ? 0 : heard_[size_t(i) % heard_.size()]);
  return result;
}

}  // namespace engine::sound
