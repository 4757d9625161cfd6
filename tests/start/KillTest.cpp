/*
 * Kills a playing game with SIGKILL and checks at the next start that its data folder still
 * serves. Each round forks a child that plays on a folder shared by all rounds of the test. In the
 * first test the child tells over a pipe the volume it has loaded and then each one after saving
 * it, and the last number heard is what the next round must load.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include "core/status/Player.h"
#include "core/status/Settings.h"
#include "drive/GameDriver.h"
#include "engine/Folder.h"

namespace {

/// Plays for ever: tells which volume it has found, and then each one that it has saved.
[[noreturn]] void play(const std::filesystem::path& data, int out) {
  const auto tell = [out](int value) {
    // _exit leaves out the exit handlers and destructors that the child has inherited from the
    // test process.
    if (write(out, &value, sizeof value) != sizeof value) _exit(1);
  };
  GameDriver driver({.data = data});
  while (Scenes::active() != "MainMenu") {
    driver.frames(1);
    if (World::find("YesNoPopupYesButton")) driver.press("YesNoPopupYesButton");
  }
  tell(CommonStatus::getBgmVolumeAsInt());
  for (int volume = CommonStatus::getBgmVolumeAsInt();;) {
    // Runs from 0 to 100 and begins again, as (100 + 1) % 101 = 0, so two successive values always
    // differ.
    volume = (volume + 1) % 101;
    CommonStatus::setBgmVolume(volume);
    tell(volume);
  }
}

TEST(Kill, NothingThatWasSavedIsLost) {
  const Folder folder;
  int saved = 50;
  for (const int length : {1, 40, 2, 333, 1000}) {
    int pipe[2];
    ASSERT_EQ(::pipe(pipe), 0);
    const pid_t player = fork();
    if (player == 0) play(folder.root / "data", pipe[1]);
    // While the parent holds a write end, the draining loop below would never see the end of the
    // pipe.
    close(pipe[1]);
    int value = -1;
    ASSERT_EQ(read(pipe[0], &value, sizeof value), ssize_t(sizeof value)) << "the game did not start again";
    // It may have been killed between saving and telling.
    EXPECT_TRUE(value == saved || value == (saved + 1) % 101) << value << " instead of " << saved;
    for (int i = 0; i < length; i++) ASSERT_EQ(read(pipe[0], &value, sizeof value), ssize_t(sizeof value));
    kill(player, SIGKILL);
    waitpid(player, nullptr, 0);
    // Takes in what was told before the kill. At the end read returns 0 and leaves the last number
    // in value.
    while (read(pipe[0], &value, sizeof value) > 0) {
    }
    close(pipe[0]);
    saved = value;
  }
}

/// Also in the middle of the start, before anything was answered.
TEST(Kill, AnInterruptedStartIsRepeated) {
  const Folder folder;
  for (const int milliseconds : {20, 60, 120, 200, 350}) {
    const pid_t player = fork();
    if (player == 0) {
      const int nowhere = open("/dev/null", O_WRONLY);
      play(folder.root / "data", nowhere);
    }
    usleep(useconds_t(milliseconds) * 1000);
    kill(player, SIGKILL);
    waitpid(player, nullptr, 0);
  }
  GameDriver driver({.data = folder.root / "data"});
  driver.untilScene("Init");
  driver.frames(2);
  EXPECT_EQ(CommonStatus::getId().size(), 16u);
}

}  // namespace
