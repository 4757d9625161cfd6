/*
 * Plays the "Music" stage frame by frame and checks which notes sound, when, with which instrument
 * and how loud. The fixture enters the stage on construction, so a test starts with the line and
 * notes in place. Most playback tests start the line and compare the text that `listen` collects;
 * `listen` also fills `times`, which the distance test reads afterwards. The volume tests count
 * mixer voices instead.
 */
#include "action/blocks/BlockTest.h"
#include "action/music/ActionFieldPlayLineScript.h"
#include "core/status/Settings.h"

namespace {

using Line = ActionFieldPlayLineScript;
using Note = ActionFieldOnpuScript;
using sound::Notes;

class Sequencer : public BlockTest {
protected:
  Sequencer() { enter("Music"); }

  static Line& line() { return *World::any<Line>(); }
  static int voicesAt(float volume) {
    int count = 0;
    // Each comparison adds 0 or 1; the tolerance absorbs rounding, as in 0.5 * 0.8 against 0.4.
    for (int voice = 0; voice < Notes::voices; voice++) count += std::abs(Notes::volume(voice) - volume) < 0.001f;
    return count;
  }
  /// The semitones above the C of octave 3 of the notes that begin to sound.
  std::string listen(int frames) {
    std::string heard;
    // Holds the notes whose colour differs from their default. A held note is heard once, and
    // again only after a sampled frame has shown its default colour. The set starts empty, so a
    // note already coloured at the call counts as new.
    std::set<Note*> sounding;
    for (int i = 0; i < frames; i++) {
      driver.frames(1);
      for (const auto& note : World::all<Note>()) {
        if (note->sprite->color == note->defaultColor)
          sounding.erase(note.get());
        else if (sounding.insert(note.get()).second) {
          // Octave 4 with index 2 gives 12 + 2 = 14.
          heard += std::to_string((note->Oct - 3) * 12 + note->OnteiIndex) + " ";
          // The clock moves in whole frames; the line's delay adds the offset at which the sound
          // is due.
          times.push_back(Time::realNow() + line().soundDelay());
        }
      }
    }
    return heard;
  }
  std::vector<double> times;  // of the notes that `listen` heard, in seconds
};

TEST_F(Sequencer, PlaysTheLoopTwiceAndThenTakesTheNewTempo) {
  EXPECT_EQ(listen(10), "");
  moveTo(placeOf("再生開始判定"), 1);
  // The first seven notes are the loop and come twice; after them the line runs on to 0 4 6 9.
  EXPECT_EQ(listen(170), "0 2 4 6 9 6 4 0 2 4 6 9 6 4 0 4 6 9 ");
  EXPECT_EQ(line().Tempo, 180);
}

TEST_F(Sequencer, NotesKeepTheirDistancesBetweenFramesAndOverLoops) {
  line().Play();
  listen(140);
  ASSERT_GE(times.size(), 14u);
  // 120 * 0.0675 is 8.1 cells a second, so two cells take about 0.247 s. Gap 7 joins the last note
  // of the first pass to the first of the second and lasts twice as long.
  constexpr double twoCells = 2 / (120 * 0.0675);
  for (size_t i = 1; i < 14; i++) EXPECT_NEAR(times[i] - times[i - 1], i == 7 ? 2 * twoCells : twoCells, 0.002) << i;
}

TEST_F(Sequencer, ControlsActOnTheirGroupOnly) {
  line().LineGroup = 2;
  moveTo(placeOf("再生開始判定"));
  EXPECT_FALSE(line().isPlaying);
  line().LineGroup = 1;
  // Far from the start, so that the position below 2 proves a rewind and not just a start.
  line().seekShaft->setPosition({20, 0});
  moveTo(placeOf("最初から再生判定"));
  EXPECT_TRUE(line().isPlaying);
  EXPECT_LT(line().seekShaft->position().x, 2);
  moveTo(placeOf("再生停止判定"));
  EXPECT_FALSE(line().isPlaying);
}

TEST_F(Sequencer, FastLineMissesNoShortNote) {
  for (const auto& note : World::all<Note>()) note->setLength(0.11f);
  // Without the loop and the tempo change there is one pass at 270, about 18 cells a second. That
  // is roughly 0.6 of a cell per frame at 30 frames a second, far more than the length 0.11.
  World::find("ループ接頭")->destroy();
  World::find("テンポチェンジ")->destroy();
  line().Tempo = 270;
  line().Play();
  EXPECT_EQ(listen(60), "0 2 4 6 9 6 4 0 4 6 9 ");
}

TEST_F(Sequencer, ModeChoosesTheInstrument) {
  // Silence is an empty optional, read here as -9 so that it equals neither instrument.
  constexpr int silent = -9, lines = 5, own = 7;
  const std::tuple<Line::InstMode, int, int> cases[] = {{Line::InstMode::OnlyVanillaChange, lines, own},
                                                        {Line::InstMode::AllChange, lines, lines},
                                                        {Line::InstMode::VanillaSolo, lines, silent},
                                                        {Line::InstMode::VanillaMute, silent, own},
                                                        {Line::InstMode::AllMute, silent, silent}};
  line().InstType = lines;
  for (const auto& [mode, vanilla, other] : cases) {
    line()._InstMode = mode;
    EXPECT_EQ(line().instrumentFor(InstScript::None).value_or(silent), vanilla);
    EXPECT_EQ(line().instrumentFor(own).value_or(silent), other);
  }
}

TEST_F(Sequencer, StaffTakesOptionsThatArriveAfterItsCreation) {
  const auto staff = place("Sound/線譜_詳細あり", {100, 100})->get<ActionFieldSenhuScript>();
  // Set after `place`, and the notes stand one unit apart around the right end that follows from
  // these values.
  staff->Hyoushi = 3;
  staff->SyousetsuNum = 4;
  const auto low = place("Sound/ノート_ハープ", {147, 65})->get<Note>();
  const auto outside = place("Sound/ノート_ハープ", {148, 65})->get<Note>();
  driver.frames(8);
  EXPECT_EQ(std::pair(low->Oct, low->OnteiIndex), std::pair(0, 1));
  EXPECT_FALSE(outside->currentSenhu);
}

TEST_F(Sequencer, NotesHaveTheStoredVolume) {
  CommonStatus::setGakkiVolume(50);
  // The constructor has already entered the stage, so it is entered again with the stored 50. With
  // velocity 80 the voice gets 0.5 * 0.8 = 0.4.
  enter("Music");
  const auto note = World::any<Note>();
  note->setVelocity(80);
  note->Play(0, 100, 0);
  EXPECT_EQ(voicesAt(0.4f), 1);
}

TEST_F(Sequencer, NoteWhoseVoiceWasTakenDoesNotFadeTheNewOne) {
  const auto note = World::any<Note>();
  note->Play(0, 10, 0);
  // As many sounds as there are voices, so the note's own voice is taken over too. Its `Stop` must
  // then leave all of them at full volume.
  for (int i = 0; i < Notes::voices; i++) InstScript::StaticPlay(0, 3, 0, 100, 100);
  note->Stop();
  driver.frames(10);
  EXPECT_EQ(voicesAt(InstScript::GakkiVoluime), Notes::voices);
}

}  // namespace
