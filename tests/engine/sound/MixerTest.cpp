/*
 * Runs the mixer without a sound device: sounds or music are started, blocks are mixed into a
 * buffer, and its samples are checked for peaks, jumps and silence. Time passes only through
 * mixed(), so a call made between two of them takes effect in the block that follows. Steady clips
 * serve as effects because any step in their output must come from the mixer and not from the
 * sound.
 */
#include "engine/sound/Mixer.h"

#include <gtest/gtest.h>

#include "engine/sound/Record.h"

using namespace engine::sound;

namespace {

std::shared_ptr<const Clip> steady(float level, double seconds, bool loops = false) {
  return std::make_shared<Clip>(Clip{std::vector<float>(size_t(seconds * rate), level), loops});
}

std::vector<float> mixed(Mixer& mixer, double seconds) {
  std::vector<float> out(2 * size_t(seconds * rate));
  // The buffer holds left and right in turn, so a block of 512 samples is 256 for each side. The
  // last block may be shorter, and mix() must not be asked to write beyond the end.
  for (size_t i = 0; i < out.size(); i += 512) mixer.mix(&out[i], int(std::min<size_t>(512, out.size() - i)) / 2);
  return out;
}

float largestStep(const std::vector<float>& samples, size_t from = 2) {
  float largest = 0;
  // Compares with the sample two places back, the one before it on the same side. That is why
  // counting can't begin below 2.
  for (size_t i = std::max<size_t>(from, 2); i < samples.size(); i++)
    largest = std::max(largest, std::abs(samples[i] - samples[i - 2]));
  return largest;
}

TEST(Mixer, KeepsLoudSumsBelowFullScale) {
  Mixer mixer(2);
  // Six voices of 0.8 would add up to 4.8. The sum must stay below 1 without becoming much quieter
  // than full scale allows.
  for (int i = 0; i < 6; i++) mixer.play(steady(0.8f, 0.5), 1, 0);
  const auto out = mixed(mixer, 0.6);
  EXPECT_LT(peak(out), 1);
  EXPECT_GT(peak(out), 0.9f);
}

TEST(Mixer, StopsWithoutAClick) {
  Mixer mixer(1);
  const int voice = mixer.play(steady(0.8f, 0.1, true), 1, 0);
  // Only moves the time on, so that the voice is stopped while it sounds at its full level. A hard
  // cut would be a step of up to 0.8.
  mixed(mixer, 0.5);
  mixer.stop(voice);
  const auto out = mixed(mixer, 0.1);
  EXPECT_LT(largestStep(out), 0.01f);
  EXPECT_EQ(out.back(), 0);
}

TEST(Mixer, AnEffectStartedSeveralTimesInABlockCountsOnce) {
  Mixer mixer(1);
  int voice = 0;
  for (int i = 0; i < 8; i++) {
    // Each round stops the voice of the one before, which has not been mixed yet, so one of the
    // eight is heard: 0.1 and not 0.8. The first stop gets 0, before anything has been started.
    mixer.stop(voice);
    voice = mixer.play(steady(0.1f, 0.1), 1, 0);
  }
  EXPECT_NEAR(peak(mixed(mixer, 0.05)), 0.1f, 1e-4);
}

TEST(Mixer, DelayedSoundsBeginWithinABlock) {
  Mixer mixer(1);
  std::vector<int> voices;
  // Each clip lasts 0.02 seconds and is over before the next begins. The silence between them lets
  // the loop below recognise a start as a sample that follows a zero.
  for (const double delay : {0.01, 0.0525, 0.11}) voices.push_back(mixer.play(steady(0.1f, 0.02), 1, 0, delay));
  const auto out = mixed(mixer, 0.15);
  std::vector<long> starts;
  for (size_t i = 2; i < out.size(); i += 2)
    if (out[i] != 0 && out[i - 2] == 0) starts.push_back(long(i / 2));
  ASSERT_EQ(starts.size(), voices.size());
  EXPECT_NEAR(double(starts[1] - starts[0]) / rate, 0.0425, 1e-4);
  EXPECT_NEAR(double(starts[2] - starts[1]) / rate, 0.0575, 1e-4);
}

// The tail of the last note and the pulse both go on over the seam.
TEST(Mixer, LoopsWithoutAGap) {
  const auto score = readScore("test", "tempo 120\nvoice a organ gate 100\n[A]\na | c4 - - - - - - - |\nplay A");
  // Twice the length of the score puts the seam in the middle of the recording. Parts of 25
  // milliseconds around it may be at most 8 below the loudness of a passage well inside the note.
  const auto out = record(score, 2 * score->length);
  const auto at = [&](double seconds) { return 2 * size_t(seconds * rate); };
  const auto part = [&](double from, double to) {
    return std::vector(out.begin() + long(at(from)), out.begin() + long(at(to)));
  };
  const double before = loudness(part(1, 1.5), 2);
  for (double seam = score->length - 0.05; seam < score->length + 0.1; seam += 0.025)
    EXPECT_GT(loudness(part(seam, seam + 0.025), 2), before - 8) << seam;
  EXPECT_LT(largestStep(part(score->length - 0.1, score->length + 0.1)), 2 * largestStep(part(0.2, 1.5)) + 0.02f);
}

TEST(Mixer, ChangesTheMusicAtOnceAndFadesItOut) {
  const auto score = readScore("test", "tempo 120\nvoice a organ\n[A]\na | c4 |\nplay A");
  Mixer mixer(1);
  mixer.playMusic(score, 0);
  EXPECT_GT(peak(mixed(mixer, 0.3)), 0.01f);
  mixer.playMusic(score, 0);
  const auto next = mixed(mixer, 0.3);
  EXPECT_GT(peak({next.end() - 2000, next.end()}), 0.01f);
  mixer.stopMusic(0.5);
  const auto fading = mixed(mixer, 0.7);
  // With two samples for each moment, rate / 2 samples are the first quarter of a second, well
  // within the fade of 0.5. The last rate / 10 are the final 0.05 seconds, after its end.
  EXPECT_GT(peak({fading.begin(), fading.begin() + rate / 2}), 0.01f);
  EXPECT_EQ(peak({fading.end() - rate / 10, fading.end()}), 0);
}

}  // namespace
