/*
 * Plays a `Score` through a `Synth`, cutting the frames asked for into parts at whose borders
 * notes begin or end. Times are frames: `now_` is the present, and `passed_` is what repeats have
 * added to the score's times. `start` must come before `render`, which reads the score.
 */
#include "engine/sound/Sequencer.h"

namespace engine::sound {

void Sequencer::start(std::shared_ptr<const Score> score) {
  score_ = std::move(score);
  events_ = {};
  now_ = passed_ = 0;
  next_ = 0;
  echoes_.clear();
  synth_.reset();
  int channel = int(score_->voices.size());
  for (size_t i = 0; i < score_->voices.size(); i++) {
    const auto& voice = score_->voices[i];
    synth_.set(int(i), voice.patch);
    // Echoes use the synth channels left over after the voices. When none is left, -1 marks a
    // voice that plays without its echo.
    echoes_.push_back(voice.echoVolume > 0 && channel < Synth::channels ? channel++ : -1);
    if (echoes_.back() < 0) continue;
    Patch echo = voice.patch;
    echo.volume *= voice.echoVolume;
    echo.pan = -echo.pan;
    synth_.set(echoes_.back(), echo);
  }
}

void Sequencer::begin(const Score::Note& note) {
  // At least one frame, so that a note's end comes after its beginning. Velocity 0 marks the end.
  const long length = std::max(1L, frameOf(note.length));
  const auto add = [&](int channel, long at) {
    events_.push({at, channel, note.key, note.velocity});
    events_.push({at + length, channel, note.key, 0});
  };
  const auto voice = size_t(note.voice);
  add(note.voice, now_);
  if (echoes_[voice] >= 0) add(echoes_[voice], now_ + frameOf(score_->voices[voice].echoAfter));
}

/// When the next note begins, or the loop goes back.
long Sequencer::nextNote() const {
  return passed_ + frameOf(next_ < score_->notes.size() ? score_->notes[next_].at : score_->length);
}

void Sequencer::playDue() {
  while (nextNote() <= now_) {
    if (next_ < score_->notes.size()) {
      begin(score_->notes[next_++]);
      continue;
    }
    const auto& notes = score_->notes;
    // With a loop from 2 s to 10 s this adds 8 s, so a note at 2 s is due again exactly when the
    // track reaches 10 s.
    passed_ += frameOf(score_->length) - frameOf(score_->loop);
    // The small tolerance keeps a note at the loop's start from being skipped through rounding.
    next_ = size_t(std::lower_bound(notes.begin(), notes.end(), score_->loop,
                                    [](const Score::Note& note, double at) { return note.at < at - 1e-6; }) -
                   notes.begin());
  }
  // Comes after the notes, since `begin` may have queued events that are due now.
  for (; !events_.empty() && events_.top().at <= now_; events_.pop()) {
    const Event& event = events_.top();
    if (event.velocity)
      synth_.noteOn(event.channel, event.key, event.velocity);
    else
      synth_.noteOff(event.channel, event.key);
  }
}

void Sequencer::render(float* out, int frames) {
  while (frames > 0) {
    playDue();
    // `playDue` has dealt with all that is due, so the next border lies after `now_` and each part
    // has at least one frame.
    long until = nextNote();
    if (!events_.empty()) until = std::min(until, events_.top().at);
    const int part = int(std::min<long>(frames, until - now_));
    synth_.render(out, part);
    out += 2 * part;
    frames -= part;
    now_ += part;
  }
}

}  // namespace engine::sound
