/*
 * Drives the jukebox popup and the small music player panel by pressing their buttons, and
 * compares the titles they show with the track that the sound engine reports. The chosen track and
 * the playing mode are static, so both fixtures set them before they open a scene; otherwise a
 * test would start where the previous one stopped. Time passes by counted frames, except in the
 * spectrum test, which reopens the sound on the device's clock and waits in real time.
 */
#include <thread>

#include "engine/sound/Sound.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "screens/MenuTest.h"
#include "screens/music/JuceboxPCScript.h"
#include "screens/music/MusicPlayerScript.h"

namespace {

using sound::Music;

class Jukebox : public MenuTest {
protected:
  Jukebox() {
    JuceboxPCScript::PlayingBGMIndex = 0;
    open("ItemMenu");
  }
  void openBoard() {
    screens::openPopup("Jucebox/JuceboxPCBoad");
    driver.frames(15);
  }
  static std::string title() { return World::any<JuceboxPCScript>()->TitleText->text; }
};

TEST_F(Jukebox, PlaysEveryTrackButNamesOnlyThoseWhoseCartridgeIsOwned) {
  give("Item15004", 1);
  give("Item15003", 0);
  openBoard();
  EXPECT_EQ(title(), "1: ♪ ??? ♪\nComposer: ???");
  EXPECT_EQ(Music::name(), "BossaTaviBGM");
  driver.press("NextButton");
  EXPECT_EQ(title(), "2: ♪ 毎夜 ♪\nComposer: ORVITH");
  // From track 2 the first press leads to track 1 and the second wraps round to the last, whose
  // number equals the size of the list.
  driver.press("PrevButton");
  driver.press("PrevButton");
  EXPECT_TRUE(title().starts_with(fmt::format("{}: ", JuceboxPCScript::JuceBoxUnitList.size())));
  driver.press("CloseButton");
  driver.frames(60);
  openBoard();
  EXPECT_TRUE(title().starts_with(fmt::format("{}: ", JuceboxPCScript::JuceBoxUnitList.size())));
  // openBoard() runs 15 frames, so a track restarted by opening would still be near its start.
  EXPECT_GT(Music::position(), 2) << "the track went on";
}

TEST_F(Jukebox, EveryTitleFitsAndHasItsOwnTrack) {
  constexpr int first = 15001, last = 15033;
  for (int number = first; number <= last; number++) give("Item" + std::to_string(number), 1);
  openBoard();
  std::set<std::string> heard;
  int named = 0;
  for (size_t i = 0; i < JuceboxPCScript::JuceBoxUnitList.size(); i++) {
    heard.insert(Music::name());
    named += !title().ends_with("???");
    EXPECT_EQ(faults(), "") << title();
    driver.press("NextButton");
  }
  EXPECT_EQ(heard.size(), JuceboxPCScript::JuceBoxUnitList.size());
  EXPECT_EQ(named, last - first + 1) << "one for each cartridge";
}

TEST_F(Jukebox, TheSpectrumFollowsTheSound) {
  AudioScript::reset();
  sound::close();
  sound::open({.clock = sound::Options::Clock::Device});
  openBoard();
  const auto raisedBars = [] {
    return std::ranges::count_if(World::any<JuceboxPCScript>()->spectBars,
                                 [](const auto& bar) { return bar->scale().y > 0.2f; });
  };
  // Ends as soon as 8 bars are up, or after 3000 waits of 10 ms, which take at least 30 seconds.
  for (int i = 0; i < 3000 && raisedBars() < 8; i++) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    driver.frames(1);
  }
  EXPECT_GE(raisedBars(), 8);
}

class MusicPlayer : public MenuTest {
protected:
  MusicPlayer() {
    MusicPlayerScript::musicPlayerUnitIndex = 0;
    MusicPlayerScript::_MusicPlayerMode = MusicPlayerScript::MusicPlayerMode::Loop;
    open("ItemMenu");
    MusicPlayerScript::build(World::find("Boad"), {0, 0, 820, 300});
    driver.frames(2);
  }
  void seconds(double count) { driver.frames(int(count * Time::fps())); }
  // Counts the whole length of the track from now and 0.3 seconds more, so it belongs soon after
  // the start of a track. A failed ASSERT leaves just this helper, and the test goes on.
  void untilThePause() {
    seconds(Music::length(Music::name()) + 0.3);
    ASSERT_FALSE(Music::isPlaying());
  }
};

TEST_F(MusicPlayer, KeepsItsTrackThroughScenesUntilItIsStopped) {
  driver.press("MusicPrevButton");
  EXPECT_EQ(driver.text("MusicTitleText") + driver.text("MusicPlayButton"),
            fmt::format("♪ {} ♪■ 停止", JuceboxPCScript::JuceBoxUnitList.back().MusicShowTitle));
  const std::string last = Music::name();
  // While the player's track runs, a scene's request for its own music has no effect; the same
  // call works once the player is stopped.
  AudioScript::startBGM_Taisen();
  seconds(Music::length(last) + 5);
  EXPECT_EQ(Music::name(), last);
  EXPECT_TRUE(Music::isPlaying());
  driver.press("MusicPlayButton");
  EXPECT_FALSE(Music::isPlaying());
  AudioScript::startBGM_Taisen();
  EXPECT_EQ(Music::name(), "TaisenBGM");
}

TEST_F(MusicPlayer, GoesOnToTheNextTrackAlsoAfterItsPanelIsGone) {
  driver.press("MusicOptionButton");
  EXPECT_EQ(driver.text("MusicOptionButton"), "順番");
  EXPECT_EQ(driver.text("MusicPlayButton"), "▶ 再生");
  driver.press("MusicPlayButton");
  open("ItemMenu");
  untilThePause();
  seconds(1.5);
  EXPECT_TRUE(Music::isPlaying());
  EXPECT_EQ(Music::name(), "MaiyoruBGM");
}

TEST_F(MusicPlayer, ThePauseBetweenTwoTracksObeysStopAndMode) {
  driver.press("MusicOptionButton");
  driver.press("MusicPlayButton");
  untilThePause();
  driver.press("MusicPlayButton");
  seconds(3);
  EXPECT_FALSE(Music::isPlaying());

  driver.press("MusicPlayButton");
  untilThePause();
  // The mode at the end of the pause decides. Two presses leave the order mode 順番, so BossaTaviBGM
  // plays again instead of MaiyoruBGM.
  driver.press("MusicOptionButton");
  driver.press("MusicOptionButton");
  seconds(3);
  EXPECT_TRUE(Music::isPlaying());
  EXPECT_EQ(Music::name(), "BossaTaviBGM");
}

TEST_F(MusicPlayer, WithoutMusicItStaysOnItsTrack) {
  AudioScript::hasMusic = false;
  driver.press("MusicOptionButton");
  driver.press("MusicPlayButton");
  seconds(Music::length("BossaTaviBGM") + 5);
  EXPECT_EQ(driver.text("MusicTitleText") + driver.text("MusicPlayButton"), "♪ Bossa Tavi ♪■ 停止");
}

}  // namespace
