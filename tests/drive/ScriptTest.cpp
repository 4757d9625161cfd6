/*
 * Runs whole scripts from a string and checks the outcome together with the text they print. Three
 * small scenes are registered when the program starts: two whose object throws in each frame and
 * one whose object slides along. They give the scripts errors and movements that can be foretold,
 * next to the Gallery scene, which is defined elsewhere. A failing script must name the line, the
 * command and the reason, so the cases compare the beginning of the output and a part of it.
 */
#include "drive/Script.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <sstream>

#include "engine/Engine.h"

namespace {

// The exception doesn't end the run. It is logged with the object, the component and the method,
// as in "Broken.Thrower in frame: out of order", and a script fails on it unless it expects it.
struct Thrower : Component {
  void frame() override { throw std::runtime_error("out of order"); }
};
const DefineScene broken("Broken", [] { GameObject::make("Broken")->add<Thrower>(); });
const DefineScene broken2("Broken2", [] { GameObject::make("Broken2")->add<Thrower>(); });

struct Slider : Component {
  void frame() override { object().setPosition(object().position() + Vec2{0.1f, 0}); }
};
const DefineScene sliding("Sliding", [] { GameObject::make("Lift")->add<Slider>(); });

struct Result {
  bool isDone;
  std::string out;
};

// Each call has its own streams and its own Resume, so nothing of these is carried from one script
// to the next. An outcome other than Done counts as not done, and the reason is then in the text.
Result run(const std::string& script) {
  std::istringstream in(script);
  std::ostringstream out;
  Resume resume;
  const bool isDone = runScript(in, out, resume) == Outcome::Done;
  return {isDone, out.str()};
}

TEST(Drive, FailuresNameTheLineAndTheReason) {
  const struct {
    const char *script, *line, *contains;
  } cases[] = {
      {"dance", "line 1, dance: ", "there is no command dance"},
      {"\n# a remark\nscene Nowhere", "line 3, scene Nowhere: ", "there is no scene Nowhere"},
      {"scene Gallery\npress Nobody", "line 2, press Nobody: ", "no active object Nobody"},
      {"scene Gallery\npress Nobody", "line 2, press Nobody: ", "\n  NextPage"},
      {"scene Gallery\npress NextPage 2", "line 2, ", "there are only 1 active objects NextPage"},
      {"scene Gallery\npress NextPage\npress Locked", "line 3, ", "Locked is switched off"},
      {"scene Gallery\npress Windows\npress OpenMessage\npress NextPage", "line 4, ",
       "NextPage is covered by PopupGround"},
      {"scene Gallery\nuntil text こんにちは 5", "line 2, ", "no text こんにちは within 5 frames"},
      {"scene Sliding\nawait Lift 5 0\nawait Lift 4 0 10", "line 3, ", "within 10 frames; they are at: (5.90 0.00)"},
      {"scene Gallery\ntype NextPage a", "line 2, ", "NextPage takes no text"},
      {"scene Gallery\nstick 1 0 5", "line 2, ", "there is no joystick"},
      {"scene Gallery\nframes", "line 2, ", "it lacks N"},
      {"scene Gallery\nframes many", "line 2, ", "N should be a number, not many"},
      {"scene Gallery\nframes 1 2", "line 2, ", "it does not take \"2\""},
      {"scene Gallery\ndata /tmp", "line 2, ", "it must come before the game starts"},
      {"scene Broken\nframes 1", "line ", "errors were logged:\n  Broken.Thrower in frame: out of order"},
      {"expect error never\nscene Gallery", "line 2, the end: ", "no error was logged that contains never"},
      {"clock today", "line 1, ", "a time looks like 2026-01-31 12:00:00, not today"},
  };
  for (const auto& [script, line, contains] : cases) {
    // The scripts run one after the other in one process, so a case must set up its own scene and
    // not rely on the one before.
    const Result result = run(script);
    EXPECT_FALSE(result.isDone) << script;
    EXPECT_TRUE(result.out.starts_with(line)) << result.out;
    EXPECT_NE(result.out.find(contains), std::string::npos) << result.out;
  }
}

TEST(Drive, AnExpectedErrorDoesNotFailTheScript) {
  // The component throws in both frames. The expectation has to come before the scene, and a part
  // of the logged text is enough for it.
  const Result result = run("expect error out of order\nscene Broken2\nframes 2");
  EXPECT_TRUE(result.isDone) << result.out;
}

TEST(Drive, AnswersAndTakesPictures) {
  // The process id keeps runs apart that happen at the same time and share the temporary folder.
  const auto picture = std::filesystem::temp_directory_path() / ("drive-" + std::to_string(::getpid()) + ".png");
  const Result result = run("size 270 480\nscene Gallery\ntext A\nstatus\ntree Parts\nshot " + picture.string());
  EXPECT_TRUE(result.isDone);
  // The answers come in the order of the commands: first the text of A, then the status as JSON on
  // a line of its own.
  EXPECT_TRUE(result.out.starts_with("タビーの冒険\n{\"scene\":\"Gallery\"")) << result.out;
  EXPECT_NE(result.out.find("\n  Text (0, -34) Text Shrinks \"部品\"\n"), std::string::npos) << result.out;
  // The size only shows that a real picture was written and not an empty file. Its content isn't
  // compared.
  EXPECT_GT(std::filesystem::file_size(picture), 1000u);
  std::filesystem::remove(picture);
}

}  // namespace
