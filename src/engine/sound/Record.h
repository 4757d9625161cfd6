#pragma once

#include <filesystem>

#include "engine/sound/Score.h"

namespace engine::sound {

/// A track from its beginning, two samples a frame.
std::vector<float> record(std::shared_ptr<const Score> score, double seconds);

/// 16 bits a sample.
void writeWav(const std::filesystem::path& path, const std::vector<float>& samples, int channels);

float peak(const std::vector<float>& samples);
/// How loud it seems, in decibels below full scale; low and very high sounds count less. The mean of the whole, or of
/// its loudest part of `window` seconds.
double loudness(const std::vector<float>& samples, int channels, double window = 0);

}  // namespace engine::sound
