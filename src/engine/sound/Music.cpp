/*
 * Keeps track of which music plays and since when, and passes each change on to the mixer if there
 * is one. The position is computed from the clock rather than asked of the mixer, so it is known
 * without a device as well. `startMusic` restarts the current track from its beginning and pauses
 * it again if it was paused.
 */
#include "engine/sound/Output.h"
#include "engine/sound/Sound.h"

namespace engine::sound {
namespace {

struct State {
  std::string name;
  std::shared_ptr<const Score> score;  // nothing when stopped
  double began = 0;                    // on the clock of the sounds, later by all pauses
  std::optional<double> held;          // since when it is paused
  float volume = 1;
};
State& state() {
  static State& s = *new State;
  return s;
}

}  // namespace

void startMusic() {
  if (!Music::isPlaying()) return;
  // Read first, because `restart` clears the pause.
  const bool isHeld = state().held.has_value();
  Music::restart(state().name);
  if (isHeld) Music::pause();
}

void Music::play(const std::string& name, double fadeIn) {
  if (!isPlaying() || state().name != name) restart(name, fadeIn);
}

void Music::restart(const std::string& name, double fadeIn) {
  State& s = state();
  s.name = name;
  s.score = score(name);
  s.began = now();
  s.held.reset();
  if (!mixer()) return;
  mixer()->setMusicVolume(s.volume);
  if (s.score)
    mixer()->playMusic(s.score, fadeIn);
  else
    mixer()->stopMusic(0);
}

void Music::stop(double fade) {
  state().score.reset();
  if (mixer()) mixer()->stopMusic(fade);
}

void Music::pause() {
  if (!isPlaying() || state().held) return;
  state().held = now();
  if (mixer()) mixer()->holdMusic(true);
}

void Music::resume() {
  State& s = state();
  if (!s.held) return;
  // Begun at 10, paused at 15 and resumed at 20, it now counts as begun at 15 and goes on at
  // position 5.
  s.began += now() - *s.held;
  s.held.reset();
  if (mixer()) mixer()->holdMusic(false);
}

void Music::setVolume(float volume) {
  state().volume = volume;
  if (mixer()) mixer()->setMusicVolume(volume);
}

bool Music::isPlaying() { return state().score != nullptr; }

const std::string& Music::name() { return state().name; }

double Music::position() {
  const State& s = state();
  if (!s.score) return 0;
  const double passed = s.held.value_or(now()) - s.began, loop = s.score->length - s.score->loop;
  // After the end it returns to the loop point: with a length of 60 and a loop at 20, 70 seconds
  // give 20 + 50 mod 40 = 30.
  return passed < s.score->length ? passed : s.score->loop + std::fmod(passed - s.score->loop, loop);
}

double Music::length(const std::string& name) {
  const auto found = score(name);
  return found ? found->length : 0;
}

}  // namespace engine::sound
