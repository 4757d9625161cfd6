/*
 * Kills the game a growing number of frames after a confirmed draw and checks that the next start
 * finds either the stones unspent or the results stored. A forked child plays on a data folder
 * that the runs share, sends its counts through a pipe and dies by SIGKILL. The test compares what
 * one run held before its draw with what the following run finds at its start, so each run both
 * checks the last kill and makes the next.
 */
#include <sys/wait.h>
#include <unistd.h>

#include "engine/Folder.h"
#include "gacha/GachaTest.h"

namespace {

struct Case {
  const char *name, *button;
  int page, cost, results;
};

void PrintTo(const Case& draw, std::ostream* out) { *out << draw.name; }

struct Holdings {
  int64_t stones = 0, winnings = 0;
};

// Crosses the pipe as raw bytes, so it must stay trivially copyable: no strings, containers or
// pointers.
struct Report {
  Holdings atStart, beforeDraw;
  bool wasResumed = false, isBack = false;
};

/// Starts the game, confirms a draw, and dies so many frames later. It skips the animation, in which nothing is stored.
[[noreturn]] void play(const std::filesystem::path& data, const Case& draw, int frames, int out) try {
  GameDriver driver({.data = data});
  for (int i = 0; i < GameDriver::patience && Scenes::active() != "MainMenu"; i++) {
    driver.frames(1);
    if (Scenes::active() == "AudioInit" && World::find("YesNoPopupYesButton")) driver.press("YesNoPopupYesButton");
  }
  driver.frames(20);
  Report report{.atStart = {stones(), winnings()}, .beforeDraw = {}, .wasResumed = bool(World::find("TojiruPopup"))};

  GachaSelectButtontScript::index = draw.page;
  Scenes::load("Gacha");
  driver.frames(3);
  if (stones() < draw.cost) addStones(driver, 2000);
  report.beforeDraw = {stones(), winnings()};
  // Clicks without running a frame, so that with 0 frames the kill falls right after the
  // confirmation.
  const auto click = [](const char* name) {
    const auto button = World::find(name);
    if (button) button->get<Button>()->click();
    return bool(button);
  };
  click(draw.button);
  click("YesNoPopupYesButton");
  bool isLeaving = false;
  for (int i = 0; i < frames; i++) {
    driver.frames(1);
    if (isLeaving || click("SkipButton")) continue;
    if (const auto area = World::find("TapArea")) area->get<TouchTarget>()->clicked({});
    isLeaving = click("ModoruButton");
  }
  report.isBack = isLeaving && Scenes::active() == "Gacha";
  // SIGKILL runs no destructors or exit handlers, so nothing can be saved on the way out. The
  // parent takes a short or absent report for a failed run.
  if (write(out, &report, sizeof report) == sizeof report) raise(SIGKILL);
  _exit(1);
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  _exit(1);
}

Report run(const std::filesystem::path& data, const Case& draw, int frames) {
  int ends[2];
  if (pipe(ends) != 0) throw std::runtime_error("no pipe");
  const pid_t player = fork();
  if (player == 0) play(data, draw, frames, ends[1]);
  // With this copy of the writing end open, read would wait forever for a child that died without
  // a report.
  close(ends[1]);
  Report report;
  const bool isRead = read(ends[0], &report, sizeof report) == sizeof report;
  close(ends[0]);
  waitpid(player, nullptr, 0);
  if (!isRead) throw std::runtime_error("the game did not get to the draw");
  return report;
}

class GachaKill : public testing::TestWithParam<Case> {};

TEST_P(GachaKill, AtAnyFrameTheNextStartHasTheStonesOrTheResults) {
  const Case& draw = GetParam();
  const Folder folder;
  int unpaid = 0, resumed = 0;
  Report killed = run(folder.root / "data", draw, 0);
  for (int frames = 1; !killed.isBack; frames++) {
    ASSERT_LT(frames, 40) << "the draw does not end";
    const Report next = run(folder.root / "data", draw, frames);
    // Run N judges the kill of run N - 1, hence the frames - 1 in the messages. With 100 stones
    // before a single draw, the next start may find 100 and nothing won, or 95 and one result.
    const int64_t paid = killed.beforeDraw.stones - next.atStart.stones;
    const int64_t won = next.atStart.winnings - killed.beforeDraw.winnings;
    EXPECT_TRUE(paid == 0 || paid == draw.cost) << paid << " stones after " << frames - 1 << " frames";
    EXPECT_EQ(won, paid ? draw.results : 0) << "after " << frames - 1 << " frames";
    unpaid += paid == 0;
    resumed += next.wasResumed;
    killed = next;
  }
  EXPECT_GT(unpaid, 0);
  EXPECT_GT(resumed, 0) << "no kill fell between the payment and the results";
}

INSTANTIATE_TEST_SUITE_P(Draws, GachaKill,
                         testing::Values(Case{"OneCreature", "Gacha1Button", 0, 5, 1},
                                         Case{"TenCreatures", "Gacha10RenButton", 0, 45, 10},
                                         Case{"TenItems", "Gacha10RenButton", 3, 45, 10}));

}  // namespace
