/*
 * Checks which calls start, keep or stop the music and what a wrong name or a lock does to it. The
 * sound engine runs on the engine's clock, so a track advances only as the tests step the world.
 * AudioScript keeps its state in statics, which the fixture resets before and after each test.
 */
#include <gtest/gtest.h>

#include "drive/LoggedErrors.h"
#include "engine/Folder.h"
#include "engine/sound/Sound.h"
#include "menu/AudioScript.h"

namespace {

using engine::sound::Music;

class AudioTest : public testing::Test {
protected:
  AudioTest() {
    engine::sound::open({.clock = engine::sound::Options::Clock::Engine});
    AudioScript::reset();
  }
  ~AudioTest() override {
    AudioScript::reset();
    engine::sound::close();
  }
  static void frames(int count) {
    for (int i = 0; i < count; i++) World::step();
  }
  Folder folder;
};

TEST_F(AudioTest, ATrackGoesOnUntilAnotherOneOrAStop) {
  AudioScript::startBGM_MainMenu();
  frames(30);
  const double before = Music::position();
  EXPECT_GT(before, 0);
  // Starting the track that already plays must not rewind it, while after a stop it begins anew,
  // which the smaller position below shows.
  AudioScript::startBGM_MainMenu();
  EXPECT_GE(Music::position(), before);

  AudioScript::stopBGM(1.5f);
  EXPECT_FALSE(Music::isPlaying());
  AudioScript::startBGM_MainMenu();
  EXPECT_TRUE(Music::isPlaying());
  EXPECT_LT(Music::position(), before);

  AudioScript::startBGM_TaviHip();
  EXPECT_EQ(Music::name(), "TaviHipBGM");
  EXPECT_EQ(AudioScript::BgmVolumeBuf(), 2);
  AudioScript::startBGM_Mute();
  EXPECT_FALSE(Music::isPlaying());
  // Without a name it must not bring back the track that was muted.
  AudioScript::startBGM();
  EXPECT_FALSE(Music::isPlaying());
}

TEST_F(AudioTest, AnUnknownNameChangesNothing) {
  AudioScript::startBGM_Nami();
  const long played = engine::sound::Effects::played();
  AudioScript::startBGM("NoSuchBGM");
  AudioScript::startSE("ない音");
  EXPECT_TRUE(Music::isPlaying());
  EXPECT_EQ(Music::name(), "NamiBGM");
  EXPECT_EQ(engine::sound::Effects::played(), played);
}

// While the lock is set, starting, stopping and muting are all ignored, and the volume of the
// locked track stays as well.
TEST_F(AudioTest, TheMusicPlayersLockBlocksOtherTracks) {
  AudioScript::startBGM_Nami();
  AudioScript::musicPlayerBGMPlayLock = true;
  AudioScript::startBGM_Taisen();
  AudioScript::stopBGM(1);
  AudioScript::startBGM_Mute();
  EXPECT_TRUE(Music::isPlaying());
  EXPECT_EQ(Music::name(), "NamiBGM");
  EXPECT_EQ(AudioScript::BgmVolumeBuf(), 1.3f);
}

TEST_F(AudioTest, RulesCallSoundsByName) {
  const ExpectedError expected("there is no sound Nothing");
  // The rule's name gets a capital and the ending BGM: "wakingbase" becomes "WakingbaseBGM".
  AudioScript::music("wakingbase");
  EXPECT_EQ(Music::name(), "WakingbaseBGM");
  const long before = engine::sound::Effects::played();
  AudioScript::sound("gachaResult2");
  AudioScript::sound("TavilonTaoshita");
  AudioScript::sound("Nothing");
  // Three calls add only one played effect, and only "Nothing" may log an error.
  EXPECT_EQ(engine::sound::Effects::played(), before + 1);
}

TEST_F(AudioTest, WithoutMusicTheRestGoesOn) {
  AudioScript::hasMusic = false;
  AudioScript::startBGM_MainMenu();
  EXPECT_FALSE(Music::isPlaying());
  // The current track is still noted although nothing sounds.
  EXPECT_EQ(AudioScript::currentBGM(), "MainMenuBGM");
}

}  // namespace
