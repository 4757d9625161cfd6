/*
 * Turns a stretch of 2048 output samples into one level for each frequency band, the bands being
 * spaced by equal ratios from 50 Hz to 12 kHz. `spectrum` fades the samples out towards both ends,
 * `transform` replaces them in place by their frequencies, and the strongest frequency in a band
 * sets its level. Without a mixer every level is 0.
 */
#include <complex>

#include "engine/sound/Output.h"
#include "engine/sound/Sound.h"

namespace engine::sound {
namespace {

using Values = std::vector<std::complex<float>>;

/// In place; the size is a power of two.
void transform(Values& values) {
  const size_t size = values.size();
  // Puts the values in bit-reversed order, which the loops below need: `j` counts along with `i`
  // but carries from the top bit down. Of 8 values, 1 and 4 change places, and so do 3 and 6; `i <
  // j` keeps a pair from being swapped back.
  for (size_t i = 1, j = 0; i < size; i++) {
    size_t bit = size / 2;
    for (; j & bit; bit /= 2) j ^= bit;
    j ^= bit;
    if (i < j) std::swap(values[i], values[j]);
  }
  for (size_t length = 2; length <= size; length *= 2) {
    const auto turn = std::polar(1.0f, -6.2831853f / float(length));
    for (size_t start = 0; start < size; start += length) {
      std::complex<float> factor = 1;
      for (size_t i = start; i < start + length / 2; i++, factor *= turn) {
        const auto odd = values[i + length / 2] * factor;
        values[i + length / 2] = values[i] - odd;
        values[i] += odd;
      }
    }
  }
}

}  // namespace

std::vector<float> spectrum(int bands) {
  constexpr int size = 2048;
  constexpr float lowest = 50, highest = 12000, quietest = -66;  // hertz, decibels
  std::vector<float> levels(size_t(std::max(0, bands)));
  if (!mixer()) return levels;
  const auto heard = mixer()->heard(size);
  Values values(heard.begin(), heard.end());
  for (size_t i = 0; i < size; i++) values[i] *= 0.5f - 0.5f * std::cos(6.2831853f * float(i) / size);
  transform(values);
  const auto border = [&](int band) {
    return size_t(lowest * std::pow(highest / lowest, float(band) / float(bands)) * size / rate);
  };
  for (int band = 0; band < bands; band++) {
    float strongest = 0;
    // Low bands can be narrower than one step of 21.5 Hz. With 64 bands, the first has both
    // borders at 2, and the `max` still makes it read value 2.
    for (size_t i = border(band); i <= std::max(border(band), border(band + 1) - 1); i++)
      strongest = std::max(strongest, std::abs(values[i]) * 4 / size);
    // Full strength gives 1 and -66 dB gives 0; a strength of 0.1, which is -20 dB, gives about
    // 0.7. The tiny addend keeps the logarithm finite in silence.
    levels[size_t(band)] = std::clamp(1 - 20 * std::log10(strongest + 1e-9f) / quietest, 0.0f, 1.0f);
  }
  return levels;
}

}  // namespace engine::sound
