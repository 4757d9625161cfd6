#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/sound/Synth.h"

namespace engine::sound {

/// A track ready to play: every note with its time in seconds. `loop` is where the part that repeats begins, `length`
/// where it goes back there.
struct Score {
  struct Voice {
    std::string name;
    Patch patch;
    float echoAfter = 0, echoVolume = 0;  // seconds, and a factor
  };
  struct Note {
    double at, length;
    int voice, key, velocity;
  };
  std::vector<Voice> voices;
  std::vector<Note> notes;  // by their time
  double loop = 0, length = 0;
  float volume = 1;
};

/// The track assets/music/<name>.txt, kept once read; assets/music.md describes the notation. What is wrong in it
/// is logged with its place, and the rest plays. No such file: one log line, and nothing.
std::shared_ptr<const Score> score(const std::string& name);

/// What `score` reads: a text that was provided, or the file's. Empty when there is no such track.
std::optional<std::string> trackText(const std::string& name);

/// The same from a text. `name` stands in the log lines.
std::shared_ptr<const Score> readScore(const std::string& name, const std::string& text);

}  // namespace engine::sound
