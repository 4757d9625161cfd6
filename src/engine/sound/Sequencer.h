#pragma once

#include <queue>

#include "engine/sound/Score.h"

namespace engine::sound {

/// Plays a score on a synthesiser, for ever. Notes and echoes that reach over the end of the loop sound on into its
/// beginning.
class Sequencer {
public:
  explicit Sequencer(Synth& synth) : synth_(synth) {}
  void start(std::shared_ptr<const Score> score);
  /// Two samples a frame.
  void render(float* out, int frames);

private:
  struct Event {
    long at;
    int channel, key, velocity;  // 0 ends the note
    bool operator>(const Event& o) const { return std::tie(at, velocity) > std::tie(o.at, o.velocity); }
  };
  long frameOf(double seconds) const { return std::lround(seconds * rate); }
  void begin(const Score::Note& note);
  long nextNote() const;
  void playDue();

  Synth& synth_;
  std::shared_ptr<const Score> score_;
  std::vector<int> echoes_;  // the echo's channel of each voice, or -1
  std::priority_queue<Event, std::vector<Event>, std::greater<>> events_;
  long now_ = 0;     // frames since the start
  long passed_ = 0;  // frames that the loops so far have taken
  size_t next_ = 0;
};

}  // namespace engine::sound
