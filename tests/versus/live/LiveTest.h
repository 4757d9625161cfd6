#pragma once

#include <fcntl.h>
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <chrono>
#include <list>
#include <optional>
#include <thread>

#include "drive/GameDriver.h"
#include "service/Program.h"

/// A game in a process of its own, which takes the commands of `drive` and runs on between them.
class RemoteGame {
public:
  RemoteGame() {
    const auto path = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "tavilon-drive";
    int commands[2], answers[2];
    if (pipe2(commands, O_CLOEXEC) != 0 || pipe2(answers, O_CLOEXEC) != 0) throw DriveError("no pipe can be made");
    signal(SIGPIPE, SIG_IGN);
    id_ = fork();
    if (id_ == 0) {
      dup2(commands[0], STDIN_FILENO);
      dup2(answers[1], STDOUT_FILENO);
      execl(path.c_str(), path.c_str(), "--remote", nullptr);
      _exit(1);
    }
    close(commands[0]);
    close(answers[1]);
    commands_ = commands[1];
    answers_ = answers[0];
  }
  RemoteGame(const RemoteGame&) = delete;
  ~RemoteGame() {
    kill();
    close(commands_);
    close(answers_);
  }

  /// What the command printed. Throws when it fails, or when the game has logged an error since the last one.
  std::string run(const std::string& command) {
    start(command);
    return finish();
  }
  /// The two halves of `run`, for games that must act at the same time.
  void start(const std::string& command) {
    command_ = command;
    const std::string line = command + "\n";
    if (write(commands_, line.data(), line.size()) < 0) throw DriveError(command + ": the game has ended");
  }
  std::string finish() {
    std::string output, line;
    for (char c = 0; read(answers_, &c, 1) == 1;) {
      line += c;
      if (c != '\n') continue;
      if (line == "ok\n") return output;
      if (line == "failed\n") throw DriveError(command_ + ": " + output);
      output += std::exchange(line, "");
    }
    throw DriveError(command_ + ": the game has ended\n" + output);
  }

  /// Repeats a command until what it prints contains a text.
  testing::AssertionResult shows(const std::string& command, const std::string& wanted, int seconds = 20) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
    for (;; std::this_thread::sleep_for(std::chrono::milliseconds(20))) {
      const std::string output = run(command);
      if (output.find(wanted) != std::string::npos) return testing::AssertionSuccess();
      if (std::chrono::steady_clock::now() > end)
        return testing::AssertionFailure() << command << " never showed " << wanted << ":\n" << output;
    }
  }

  /// Without a goodbye to the service, which notices after ten seconds.
  void kill() {
    if (!id_) return;
    ::kill(id_, SIGKILL);
    waitpid(std::exchange(id_, 0), nullptr, 0);
  }

private:
  pid_t id_ = 0;
  int commands_ = -1, answers_ = -1;
  std::string command_;
};

/// One service, and as many games as the test starts against it:
///
///   RemoteGame &giko = start("ギコ"), &shi = start("しぃ");
///   enter(giko, "Field10001 21 26");
///   enter(shi, "Field10001 19 26");
///   EXPECT_TRUE(giko.shows("room", "players=2"));
class LiveTest : public testing::Test {
protected:
  ~LiveTest() override {
    games_.clear();
    stopService();
    std::filesystem::remove_all(folder);
  }

  /// A player in the main menu. A name that was used before is the same device again.
  RemoteGame& start(const std::string& name) {
    // The service's settings hold its access codes.
    std::filesystem::create_directory(folder / name);
    std::filesystem::copy_file(folder / "Orvith/Tavilon/settings.json", folder / name / "settings.json",
                               std::filesystem::copy_options::skip_existing);
    RemoteGame& game = games_.emplace_back();
    game.run(fmt::format("data \"{}\"", (folder / name).string()));
    game.run("service " + service->url);
    game.run("name " + name);
    game.run("scene MainMenu");
    game.run(fmt::format("pace {}", pace));
    return game;
  }
  /// `place` is "SCENE X Y".
  static void enter(RemoteGame& game, const std::string& place) {
    game.run("field " + place);
    ASSERT_TRUE(game.shows("room", "\nme "));
  }
  void stopService(int signal = SIGKILL) {
    if (service) service->end(signal);
    service.reset();
  }

  /// How many times faster than real time the games run that are started from now on.
  float pace = 3;
  const std::filesystem::path folder = makeTemporaryFolder();
  std::optional<Program> service{folder};

private:
  std::list<RemoteGame> games_;
};
