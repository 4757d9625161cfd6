/*
 * Checks music, effects and notes in two ways. The Silent tests let the sound run on the engine's
 * clock, so stepping frames moves it by exact times. The others mostly open an SDL device, which
 * plays on its own, so they wait in real time with a limit on the tries. Several choose the device
 * through SDL's environment variables, which stay set for the tests that follow in the same
 * process.
 */
#include "engine/sound/Sound.h"

#include <SDL.h>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <thread>

#include "engine/Engine.h"
#include "engine/sound/Output.h"

namespace sound = engine::sound;
using sound::Effects;
using sound::Instrument;
using sound::Music;
using sound::Notes;

namespace {

void frames(int count) {
  for (int i = 0; i < count; i++) World::step();
}

/// Sounds on the engine's clock.
class Silent : public testing::Test {
protected:
  void SetUp() override {
    Time::setFps(30);
    sound::open({.clock = sound::Options::Clock::Engine});
  }
  void TearDown() override { sound::close(); }
};

// At 30 frames a second, 30 frames are one second. Playing the current track again leaves its
// position alone, while restart() goes to 0. After stop() the track counts as not playing at once,
// even though its fade takes 1.5 s, so the next play() begins anew.
TEST_F(Silent, TheTrackThatPlaysGoesOn) {
  Music::play("TaisenBGM");
  frames(30);
  Music::play("TaisenBGM");
  EXPECT_NEAR(Music::position(), 1, 1e-4);
  Music::restart("TaisenBGM");
  EXPECT_EQ(Music::position(), 0);
  frames(30);
  Music::stop(1.5);
  EXPECT_FALSE(Music::isPlaying());
  Music::play("TaisenBGM");
  EXPECT_EQ(Music::position(), 0);
}

TEST_F(Silent, ThePositionStandsInAPauseAndJumpsBackWithTheLoop) {
  Music::play("TaisenBGM");
  frames(30);
  Music::pause();
  frames(30);
  Music::resume();
  EXPECT_NEAR(Music::position(), 1, 1e-4);
  const double length = Music::length("TaisenBGM");
  // From second 1 a whole length runs past the end by 1 s, so the position is 1 s after the loop's
  // start. That it is more than 1 shows that the loop doesn't start at 0.
  frames(int(std::lround(length * 30)));
  EXPECT_GT(Music::position(), 1);
  EXPECT_LT(Music::position(), length);
}

TEST_F(Silent, NotesTakeTheQuietestVoice) {
  // Lets go of what other tests left sounding, so that the loop below can get each voice once.
  Notes::fadeAll(0.01);
  frames(1);
  std::set<int> taken;
  for (int i = 0; i < Notes::voices; i++) taken.insert(Notes::play(Instrument::Piano, 3, 0, i == 5 ? 0.2f : 0.5f));
  EXPECT_EQ(int(taken.size()), Notes::voices);
  const int stolen = Notes::play(Instrument::Flute, 3, 4, 0.5f);
  // Three frames are 0.1 s, half of this fade. The voice falls below 0.3 and is then the quietest,
  // so the next note has to take it again.
  Notes::fade(stolen, 0.2);
  frames(3);
  EXPECT_LT(Notes::volume(stolen), 0.3f);
  EXPECT_EQ(Notes::play(Instrument::Flute, 3, 4, 0.5f), stolen);
}

TEST_F(Silent, NotesEndAtTheLowestE) {
  EXPECT_EQ(Notes::play(Instrument::Piano, 0, 3, 1), -1);
  EXPECT_GE(Notes::play(Instrument::Piano, 0, 4, 1), 0);
  EXPECT_EQ(Notes::play(Instrument::Piano, 6, 0, 1), -1);
  // The -1 of a refused note may be handed on to fade() without a check.
  Notes::fade(-1);
}

TEST(Notes, EveryInstrumentHasASoundOfItsOwn) {
  std::set<std::vector<float>> heard;
  // Runs from 0 to NoiseDrums, so an instrument numbered after that one would not be covered. The
  // set refuses a clip whose samples equal an earlier one.
  for (int number = 0; number <= int(Instrument::NoiseDrums); number++) {
    const std::vector<float>& samples = sound::noteClip(Instrument(number), 1, 2).get()->samples;
    EXPECT_GT(std::ranges::max(samples), 0.01f) << number;
    EXPECT_TRUE(heard.insert(samples).second) << number;
  }
}

TEST(Sound, PlaysOnADevice) {
  sound::open();
  Music::play("TaisenBGM");
  Effects::play("決定音1");
  Effects::play("決定音1");
  Effects::play("潜水中");
  Notes::play(Instrument::Piano, 3, 0, 1, -1);
  // No frame is stepped here: the position moves because the device asks for sound. The wait ends
  // after about 2 s at the latest.
  for (int i = 0; i < 200 && Music::position() < 0.3; i++) std::this_thread::sleep_for(std::chrono::milliseconds(10));
  EXPECT_GE(Music::position(), 0.3);
  const auto bands = sound::spectrum(16);
  EXPECT_EQ(bands.size(), 16u);
  EXPECT_GT(*std::max_element(bands.begin(), bands.end()), 0.3f);
  Effects::stop("潜水中");
  sound::close();
  // Once closed, the spectrum still has the number of bands asked for, with zeros in them.
  EXPECT_EQ(sound::spectrum(4), std::vector<float>(4));
}

TEST(Sound, TheSameEffectStartsAgainAndOthersOverlap) {
  // Waits up to about 2 s for the mixer to reach the count, since starts and stops don't show
  // there at once. It returns the last count, so a failed check prints what was really playing.
  const auto soon = [](size_t playing) {
    for (int i = 0; i < 200 && sound::mixer()->playing() != playing; i++)
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    return sound::mixer()->playing();
  };
  sound::open();
  Effects::play("潜水中");
  Effects::play("潜水中");
  Effects::play("水位変動");
  // Three plays make two sounds: the second play of the same effect replaces the first, and the
  // other effect runs beside it.
  EXPECT_EQ(soon(2), 2u);
  Effects::stop("潜水中");
  EXPECT_EQ(soon(1), 1u);
  Effects::stopAll();
  EXPECT_EQ(soon(0), 0u);
  sound::close();
}

/// The device writes to a pipe, whose other end this returns.
int openOnAPipe() {
  const std::string pipe = testing::TempDir() + "tavilon-sound-" + std::to_string(getpid());
  EXPECT_EQ(mkfifo(pipe.c_str(), 0600), 0);
  // The reading end has to be open before the sound is, as opening a pipe for writing waits for a
  // reader. O_NONBLOCK lets this open return while there is no writer yet.
  const int reader = ::open(pipe.c_str(), O_RDONLY | O_NONBLOCK);
  // Writing to a pipe without a reader raises SIGPIPE, which would end the test program. Ignored,
  // it leaves just a failed write.
  signal(SIGPIPE, SIG_IGN);
  setenv("SDL_DISKAUDIOFILE", pipe.c_str(), 1);
  setenv("SDL_AUDIODRIVER", "disk", 1);
  sound::open();
  // Only the name goes; the pipe lives on as long as its ends are open.
  std::filesystem::remove(pipe);
  // SDL_OpenAudioDevice numbers its devices from 2, as 1 is kept for the older SDL_OpenAudio.
  EXPECT_EQ(SDL_GetAudioDeviceStatus(2), SDL_AUDIO_PLAYING);
  return reader;
}

TEST(Sound, OpensAnotherDeviceWhenOneIsLost) {
  const int reader = openOnAPipe();
  ::close(reader);
  Music::play("TaisenBGM");
  for (int i = 0; i < 500 && SDL_GetAudioDeviceStatus(2) == SDL_AUDIO_PLAYING; i++)
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  // Asked before the driver changes. The change itself comes before the skip, so that later tests
  // don't open the disk driver again.
  const bool isLost = SDL_GetAudioDeviceStatus(2) == SDL_AUDIO_STOPPED;
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  if (!isLost) GTEST_SKIP() << "this SDL keeps a device that can't write";
  // Unlike the wait before, this one also steps the engine while the device is down.
  for (int i = 0; i < 500 && SDL_GetAudioDeviceStatus(2) != SDL_AUDIO_PLAYING; i++) {
    frames(1);
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  const double before = Music::position();
  for (int i = 0; i < 500 && Music::position() == before; i++)
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  EXPECT_GT(Music::position(), before);
  EXPECT_STREQ(SDL_GetCurrentAudioDriver(), "dummy");
  sound::close();
}

TEST(Sound, PlaysOnWhileTheServerAsksForNoSound) {
  SDL_version version;
  SDL_GetVersion(&version);
  if (version.patch >= 50) GTEST_SKIP() << "this SDL runs on SDL 3, which is locked while its disk driver writes";
  // Nobody reads from this pipe, so once it is full the driver's write blocks. The device must
  // still count as playing after 400 rounds of at least 10 ms.
  const int reader = openOnAPipe();
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  for (int i = 0; i < 400; i++) {
    frames(1);
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  EXPECT_EQ(SDL_GetAudioDeviceStatus(2), SDL_AUDIO_PLAYING);
  sound::close();
  ::close(reader);
}

TEST(Sound, IsHarmlessWithoutADeviceAndHeardOnceThereIsOne) {
  // SDL knows no such driver, so no device opens. The music's position must then follow the
  // engine's frames: Time::fps() of them are one second.
  setenv("SDL_AUDIODRIVER", "none such", 1);
  sound::open();
  Music::play("TaisenBGM");
  Effects::play("決定音1");
  Notes::play(Instrument::Organ, 3, 0, 1);
  frames(Time::fps());
  EXPECT_NEAR(Music::position(), 1, 1e-4);

  setenv("SDL_AUDIODRIVER", "dummy", 1);
  const auto isHeard = [] { return std::ranges::max(sound::spectrum(16)) > 0.3f; };
  for (int i = 0; i < 500 && !isHeard(); i++) {
    frames(1);
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  EXPECT_TRUE(isHeard());
  sound::close();
}

TEST(Sound, AMissingEffectIsLoggedOnce) {
  std::vector<std::string> lines;
  const auto end = engine::log::listen([&](auto, const std::string& text) { lines.push_back(text); });
  Effects::play("ない音");
  Effects::play("ない音");
  // The listener writes into a local vector, so it is ended before that goes out of scope.
  end();
  EXPECT_EQ(lines, std::vector<std::string>{"there is no effect ない音"});
}

}  // namespace
