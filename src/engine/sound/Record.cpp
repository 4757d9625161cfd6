/*
 * Renders a track into memory, writes samples as a WAV file and measures their peak and loudness.
 * `record` drives a `Sequencer` and its `Synth` without an audio device. `loudness` filters each
 * channel through an `Ear` and compares sums of squares.
 */
#include "engine/sound/Record.h"

#include "engine/sound/Sequencer.h"

namespace engine::sound {
namespace {

// Lowest byte first, as WAV files need it.
void put(std::ostream& out, uint32_t value, int bytes) {
  for (int i = 0; i < bytes; i++) out.put(char(value >> (8 * i)));
}

/// The two filters of the common loudness measure at 44100 Hz: lift from 1.5 kHz on, cut below 60 Hz.
class Ear {
public:
  double hear(double x) { return cut_.run(lift_.run(x)); }

private:
  struct Filter {
    double b0, b1, b2, a1, a2, s1 = 0, s2 = 0;
    double run(double x) {
      const double y = b0 * x + s1;
      s1 = b1 * x - a1 * y + s2;
      s2 = b2 * x - a2 * y;
      return y;
    }
  };
  Filter lift_{1.53090959, -2.65116903, 1.16916686, -1.66375011, 0.71265753};
  Filter cut_{1, -2, 1, -1.98916967, 0.98919159};
};

}  // namespace

std::vector<float> record(std::shared_ptr<const Score> score, double seconds) {
  Synth synth;
  Sequencer sequencer(synth);
  std::vector<float> samples(2 * size_t(seconds * rate));
  // Read before the score is moved into the sequencer, which leaves this pointer empty.
  const float volume = score->volume;
  sequencer.start(std::move(score));
  sequencer.render(samples.data(), int(samples.size() / 2));
  for (float& sample : samples) sample *= volume;
  return samples;
}

void writeWav(const std::filesystem::path& path, const std::vector<float>& samples, int channels) {
  std::ofstream out(path, std::ios::binary);
  const auto bytes = uint32_t(2 * samples.size());
  // The first size counts what follows it: 36 bytes of header and the samples.
  out << "RIFF", put(out, 36 + bytes, 4), out << "WAVEfmt ", put(out, 16, 4), put(out, 1, 2);
  put(out, uint32_t(channels), 2), put(out, rate, 4), put(out, uint32_t(rate * 2 * channels), 4);
  put(out, uint32_t(2 * channels), 2), put(out, 16, 2), out << "data", put(out, bytes, 4);
  // Full scale becomes 32767 or -32767. The conversion to unsigned wraps negative values, and
  // their low two bytes are the 16-bit sample.
  for (float sample : samples) put(out, uint32_t(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767)), 2);
  if (!out.flush()) throw std::runtime_error("can't write " + path.string());
}

float peak(const std::vector<float>& samples) {
  float result = 0;
  for (float sample : samples) result = std::max(result, std::abs(sample));
  return result;
}

double loudness(const std::vector<float>& samples, int channels, double window) {
  const size_t frames = samples.size() / size_t(channels);
  std::vector<double> sums(frames + 1);
  for (int channel = 0; channel < channels; channel++) {
    // The filters remember earlier samples, so each channel needs its own.
    Ear ear;
    double sum = 0;
    for (size_t i = 0; i < frames; i++) {
      const double heard = ear.hear(samples[i * size_t(channels) + size_t(channel)]);
      sum += heard * heard;
      // `sums[n]` ends up as the energy of the first n frames over all channels. Any window is
      // then one subtraction.
      sums[i + 1] += sum;
    }
  }
  const size_t part = window > 0 ? std::min(frames, size_t(window * rate)) : frames;
  if (!part) return -100;
  double most = 0;
  for (size_t i = part; i <= frames; i++) most = std::max(most, sums[i] - sums[i - part]);
  // The tiny addend keeps the logarithm finite: silence gives about -120, which is raised to -100.
  return std::max(-100.0, 10 * std::log10(most / double(part) + 1e-12) - 0.691);
}

}  // namespace engine::sound
