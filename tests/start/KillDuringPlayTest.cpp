// The game is killed while the player gains something: at random moments, of which KILLS sets the number, and after
// each write of a save file.
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <random>
#include <sstream>
#include <thread>

#include "community/boards/PracticeThread.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "drive/Command.h"
#include "engine/Folder.h"
#include "events/FieldEventBase.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"

/// How many files have been put in place, and after how many the process dies.
static std::atomic<int> writes = 0, lastWrite = -1;

/// Takes the place of the C library's.
extern "C" int rename(const char* from, const char* to) noexcept {
  // Goes through renameat, since a call to rename would end up in this function again.
  const int result = renameat(AT_FDCWD, from, AT_FDCWD, to);
  // The kill comes after the file is in place, so this write is kept and everything after it is
  // missing. The count is at least 1 here, so a lastWrite of -1 lets the process live.
  if (++writes == lastWrite) kill(getpid(), SIGKILL);
  return result;
}

namespace {

namespace fs = std::filesystem;
using Lines = std::vector<std::string>;

int64_t countOf(const std::string& className) {
  int64_t count = 0;
  // The same class can fill several entries, and an entry can be null.
  for (const auto& item : CommonStatus::itemBox->items)
    if (item && item->className == className) count += item->num;
  return count;
}

int64_t allItems() {
  int64_t count = 0;
  for (const auto& item : CommonStatus::itemBox->items)
    if (item) count += item->num;
  return count;
}

bool isOn(const std::string& flag, int group) { return FieldEventBase::isEventFlgCheck(flag, group); }

int64_t growth() {
  int64_t sum = 0;
  // The level weighs a million, so a level-up counts as growth even if the experience falls: level
  // 12 with 900 gives 12,000,900 and level 13 with 0 gives 13,000,000. Dividing by a million gives
  // back the sum of the levels as long as the experience adds up to less than that.
  for (const auto& chara : CommonStatus::charaBox->charas) sum += chara->lv * 1'000'000 + chara->exp;
  return sum;
}

/// Each further one of a kind raises its bonus.
int64_t creatures() {
  int64_t count = 0;
  for (const auto& chara : CommonStatus::charaBox->charas) count += 1 + chara->hosei;
  return count;
}

// One scene of play as script lines, with a measure of what the player owns. For a plain gain the
// measure must grow by at least 1. For a trade it adds up both sides so that it must not fall: a
// key counts 1 before the door is opened, and the door's flag counts 1 afterwards.
struct Case {
  const char* name;
  Lines setUp, approach, play;  // once; after each start; the part in which it is killed
  const char* shown;            // the text that tells the player of his gain
  // Called inside the child process, because only there is the game's state loaded.
  int64_t (*holdings)();
};

// GoogleTest builds the test's name from this output, so a case's name may hold only letters,
// digits and underscores.
void PrintTo(const Case& gain, std::ostream* out) { *out << gain.name; }

// clang-format off
const Case cases[] = {
    {"Chest", {}, {"field Field00003 466.5 9.5", "walk Item00050"}, {"talk Item00050"},
     "手に入れた", [] { return countOf("Item00050"); }},
    {"Event", {"join Chara00001 60"}, {"field Field00012", "walk FieldEvent00043"}, {"talk FieldEvent00043"},
     "ひろった", allItems},
    {"BattleEnd", {"join Chara00001 12"}, {"field Field00012"}, {"talk FieldEvent00037"},
     "経験値", growth},
    {"Craft", {"give Item10005 4", "give Item10102 1", "give Item10101 1"},
     {"scene ItemGousei", "frames 30", "press RecipeButton", "press GouseiButton"},
     {"press YesNoPopupYesButton", "until text が完成した！", "frames 10"},
     "が完成した！", allItems},  // the product and the materials would be too many
    {"Mail", {}, {"scene Hosyu", "frames 30", "press MailBoxButton", "until text x45", "press IkkatsuButton"},
     {"press YesNoPopupYesButton", "until text メールはありません"},
     "個増えました", [] { return int64_t(CommonStatus::itemBox->getIshiNum()); }},
    {"Draw", {}, {"scene Gacha", "frames 30", "press LeftButton", "press Gacha1Button"},
     {"press YesNoPopupYesButton", "until object ModoruButton", "press ModoruButton", "until scene Gacha"},
     "もどる", allItems},
};

/// Here one thing is given for another, or a flag for both. What the player can still get counts as held.
const Case trades[] = {
    {"Door", {"give Item00004 1"}, {"field Field10002 121.5 74.6"}, {"talk FieldEvent00261"},
     "扉を開けた", [] { return countOf("Item00004") + isOn("FieldEvent00261", 600003); }},
    {"Ruler", {"join Chara00200 99 alone"}, {"field Field00024 127.5 18.5"}, {"talk FieldEvent00125"},
     "手に入れた", [] { return countOf("Item00007") + !isOn("FieldEvent00125", 600002); }},
    {"Errand", {"give Item00007 1"}, {"field Field00013 5.5 13.6"}, {"talk FieldEvent00065"},
     "をもらった",
     [] { return countOf("Item01077") + (countOf("Item00007") > 0 && !isOn("FieldEvent00065", 600001)); }},
    {"LevelItem", {"give Item00063 1"},
     {"scene Item", "frames 30", "press TypeKaihuku", "row ミラクルドロップ UseButton", "press SelectButton"},
     {"press YesNoPopupYesButton", "until text レベルが１上がった！"},
     "レベルが１上がった！", [] { return growth() / 1'000'000 + countOf("Item00063"); }},
    {"TenDraws", {"stones 45"}, {"scene Gacha", "frames 30", "press Gacha10RenButton"},
     {"press YesNoPopupYesButton", "until object SkipButton", "frames 10"},
     "スキップ", [] { return creatures() + CommonStatus::itemBox->getIshiNum() / 45 * 10; }},
    {"Thread", {"readythread"}, {"scene KeijibanMenu", "frames 30", "press SureikuButton", "until object KaisyuButton"},
     {"press KaisyuButton", "frames 10"},
     "スレ力 +1", [] { return CommonStatus::getSureRyoku() + PracticeThread{}.isReady(); }},
};
// clang-format on

const DefineCommand readyThread("readythread", [](Script&, Words&) {
  // Starts a thread and gives it the highest number of replies, so that the Thread case can
  // collect it without waiting for them.
  PracticeThread{}.start("スレ", "本文");
  PracticeThread{}.setResuCount(PracticeThread::mostReplies);
});

/// A game in a process of its own, which reports numbers.
class Child {
public:
  using Report = std::function<void(int64_t)>;

  Child(const fs::path& data, const std::function<void(Script&, const Report&)>& play) {
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("no pipe");
    // The child goes into run(), which does not return, so only the parent carries on with the
    // test.
    if ((id_ = fork()) == 0) run(data, play, ends[1]);
    // The parent must give up its writing end, otherwise read() would wait forever once the child
    // is dead instead of reporting the end.
    close(ends[1]);
    in_ = ends[0];
  }
  ~Child() {
    kill();
    close(in_);
  }
  Child(const Child&) = delete;

  void kill() {
    // The id is replaced by 0 so that the destructor can call this again after an explicit kill;
    // signalling process 0 or -1 would hit other processes. Waiting for the end makes sure that
    // the child no longer writes to the data folder when the next one starts on it.
    if (id_ > 0 && ::kill(id_, SIGKILL) == 0) waitpid(std::exchange(id_, 0), nullptr, 0);
  }
  /// Nothing once it has ended.
  std::optional<int64_t> next() {
    // Blocks until a number arrives or the child has ended. Numbers that were reported before a
    // kill stay in the pipe and can still be read afterwards.
    int64_t value = 0;
    return read(in_, &value, sizeof value) == sizeof value ? std::optional(value) : std::nullopt;
  }

private:
  [[noreturn]] static void run(const fs::path& data, const std::function<void(Script&, const Report&)>& play, int out) {
    std::ostringstream unread;
    Script script(unread);
    script.options.data = data;
    try {
      // With a fixed seed and clock, each child begins under the same conditions, so holdings from
      // different runs can be compared.
      script.run("seed 1");
      script.run("clock 2026-01-31 12:00:00");
      play(script, [out](int64_t value) { std::ignore = write(out, &value, sizeof value); });
    } catch (const std::exception& error) {
      // The parent sees a failure only as missing reports, so the reason is printed here.
      fmt::print(stderr, "{}\n", error.what());
    }
    // Leaves without the exit handlers and destructors that were inherited from the test process.
    _exit(0);
  }

  pid_t id_ = 0;
  int in_ = -1;
};

void runAll(Script& script, const Lines& lines) {
  for (const std::string& line : lines) script.run(line);
}

class KillDuringPlay : public testing::TestWithParam<Case> {
protected:
  // Negative, so they cannot be mistaken for holdings or for a number of writes.
  static constexpr int64_t gainIsShown = -1, playIsOver = -2;

  void SetUp() override {
    Child child(data, [](Script& script, const Child::Report& report) {
      runAll(script, {"until scene AudioInit", "press YesNoPopupYesButton", "until scene MainMenu",
                      "press DouiPopupYesButton", "press YesNoPopupYesButton", "frames 120"});
      runAll(script, GetParam().setUp);
      // Must come before the report, because the parent copies the folder as soon as it has read
      // it.
      script.finish();
      report(playIsOver);
    });
    ASSERT_EQ(child.next(), playIsOver);
    fs::copy(data, pristine, fs::copy_options::recursive);
  }

  /// Reports the holdings before the play, then `gainIsShown`, `playIsOver` and how many files the play has written.
  std::unique_ptr<Child> startPlaying(int diesAfterWrite = -1) {
    // Each run starts from the state that SetUp prepared, whatever the run before it has left
    // behind.
    fs::remove_all(data);
    fs::copy(pristine, data, fs::copy_options::recursive);
    return std::make_unique<Child>(data, [=](Script& script, const Child::Report& report) {
      script.run("until scene MainMenu");
      runAll(script, GetParam().approach);
      report(GetParam().holdings());
      // Looks for the text whenever a frame is drawn and reports it only the first time, so the
      // order of the reports stays fixed.
      World::at(Phase::Draw, [&, wasShown = false]() mutable {
        if (!wasShown && (wasShown = script.driver().shows(GetParam().shown))) report(gainIsShown);
      });
      // Reset after the approach, so that only the writes of the play itself are counted.
      writes = 0;
      lastWrite = diesAfterWrite;
      runAll(script, GetParam().play);
      report(playIsOver);
      report(writes);
    });
  }

  /// What was cut off is finished by the screen where it happened.
  std::optional<int64_t> holdingsAtNextStart() {
    // Takes the first report and then destroys the child, which kills it. The result is empty if
    // the game ended before it could report.
    return Child(data,
                 [](Script& script, const Child::Report& report) {
                   runAll(script, {"until scene MainMenu", "frames 120", "scene ItemGousei", "frames 30"});
                   report(GetParam().holdings());
                 })
        .next();
  }

  const Folder folder;
  const fs::path data = folder.root / "data", pristine = folder.root / "pristine";
};

TEST_P(KillDuringPlay, WhatWasShownAsGainedIsKept) {
  const auto whole = startPlaying();
  const auto before = whole->next();
  // Timed from the report of the holdings, the same point from which the kills below are timed, so
  // loading and the approach are left out.
  const auto begin = std::chrono::steady_clock::now();
  ASSERT_EQ(whole->next(), gainIsShown);
  ASSERT_EQ(whole->next(), playIsOver);
  const auto length = std::chrono::steady_clock::now() - begin;
  whole->kill();
  const auto after = holdingsAtNextStart();
  // Without a measurable gain the bounds below would prove nothing.
  ASSERT_GT(after, before);

  const char* wanted = std::getenv("KILLS");
  const int kills = wanted ? std::atoi(wanted) : 3;
  std::mt19937 random(1);
  int shown = 0;
  // With 3 kills and a play of 6 seconds, they fall into seconds 0 to 2, 2 to 4 and 4 to 6.
  for (int i = 0; i < kills; i++) {
    const auto child = startPlaying();
    ASSERT_EQ(child->next(), before);
    // One kill in each equal part of the play.
    std::this_thread::sleep_for(length * (i + std::uniform_real_distribution()(random)) / kills);
    child->kill();
    // Read after the kill: the report is still in the pipe if the text was drawn in time, and
    // otherwise there is nothing.
    const bool wasShown = child->next() == gainIsShown;
    const auto kept = holdingsAtNextStart();
    ASSERT_TRUE(kept) << "the game did not start after kill " << i;
    // Once the text was shown, at least one more must have been kept. Before that, both the old
    // and the new state are allowed, but not more than a whole play yields, which would be a gain
    // paid twice.
    EXPECT_GE(*kept, *before + wasShown) << "kill " << i;
    EXPECT_LE(*kept, *after) << "kill " << i;
    shown += wasShown;
  }
  fmt::print("{} of {} kills came after the gain was shown\n", shown, kills);
}

INSTANTIATE_TEST_SUITE_P(Gain, KillDuringPlay, testing::ValuesIn(cases), testing::PrintToStringParamName());

using KillAfterEachWrite = KillDuringPlay;

TEST_P(KillAfterEachWrite, NothingIsLost) {
  const auto whole = startPlaying();
  const auto before = whole->next();
  ASSERT_EQ(whole->next(), gainIsShown);
  ASSERT_EQ(whole->next(), playIsOver);
  // The fourth report is the number of files written. With fewer than two there would be no moment
  // between writes to test.
  const auto last = whole->next();
  ASSERT_GE(last, 2);
  // The trade's own writes are the last ones; a battle has many before them.
  const int64_t first = std::max<int64_t>(1, *last - 4);
  // If the play writes 12 files, the kills follow writes 8 to 12; if it writes 3, they follow
  // writes 1 to 3.
  for (int64_t write = first; write <= *last; write++) {
    const auto child = startPlaying(int(write));
    // Reads until the pipe closes, which means that the child is dead and its folder can be used
    // again.
    while (child->next()) {
    }
    // An empty result compares as less than any number, so a game that no longer starts fails here
    // too.
    EXPECT_GE(holdingsAtNextStart(), before) << "after write " << write;
  }
  fmt::print("killed after each write from {} to {}\n", first, *last);
}

// The alias gives the trades a suite of their own, so they run only through the kills after writes
// and the plain gains only through the timed ones.
INSTANTIATE_TEST_SUITE_P(Gain, KillAfterEachWrite, testing::ValuesIn(trades), testing::PrintToStringParamName());

}  // namespace
