#pragma once

#include <array>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/sound/LineReader.h"
#include "engine/sound/Score.h"

namespace engine::sound {

/// A track as it is written, line by line; a track can begin as another one and change it.
struct TrackSource {
  struct Row {
    Place place;
    std::string bars;
  };
  struct Voice {
    std::string name;
    Patch patch;
    int low = 60;                         // where chords and degrees begin
    bool close = false;                   // digits count the tones of the close chord
    float gate = 0.92f;                   // sounding part of a note's length
    float echoAfter = 0, echoVolume = 0;  // in steps of a sixteenth
  };
  struct Section {
    double tempo = 0;                              // 0: the track's
    std::map<std::string, std::vector<Row>> rows;  // by voice, and "chords"
  };
  struct Part {
    std::string section;
    int shift = 0;  // semitones
  };

  double tempo = 120;
  int beats = 4;
  float level = 0;  // decibels
  int transpose = 0;
  std::array<int, 12> retune{};  // semitones for each tone from c on
  int swingSteps = 0;            // 8 or 16
  double swing = 0.5;            // share of the first of two steps
  std::vector<Voice> voices;
  std::map<std::string, Section> sections;
  std::vector<Part> order;
  size_t loopFrom = 0;  // index in `order`

  Voice* find(const std::string& voice);
  void read(const std::string& file, const std::string& text, int depth = 0);

private:
  struct Reader;
};

std::shared_ptr<const Score> build(const TrackSource& track);

}  // namespace engine::sound
