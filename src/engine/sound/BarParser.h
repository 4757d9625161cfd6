#pragma once

#include <string>
#include <vector>

#include "engine/sound/TrackSource.h"

namespace engine::sound {

constexpr int ticksPerBeat = 48;

/// One word of a bar with its place in the section, in ticks.
struct Step {
  std::string word;
  int at, length;
};

struct Bars {
  std::vector<Step> steps;
  int count = 0;
};

/// The words of a bar share it evenly, words in brackets share one step: "| c4 - e4 (g4 a4) |". A bar "%" repeats the
/// one before it, "x4" makes it sound four times in all. A bar that can't be read stays empty.
Bars readBars(const std::vector<TrackSource::Row>& rows, int beats);

/// Fills a section of `count` bars by repeating; complains where that doesn't come out even.
void fill(Bars& bars, int count, int beats, const Place& place);

}  // namespace engine::sound
