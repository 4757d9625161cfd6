/*
 * Checks the minute clock that lets creatures regain, and the script that sets the engine's time
 * scale. The fixture counts calls of the regenerate hook, creates the clock from its template and
 * sets a fixed time before each step.
 */
#include "core/behaviours/TimerScript.h"

#include "core/BehaviourTest.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "drive/LoggedErrors.h"
#include "engine/device/Clock.h"

namespace {

class TimerScriptTest : public BehaviourTest {
protected:
  TimerScriptTest() {
    coreHooks.regenerate = [this] { regenerations++; };
    Templates::create("CommonScripts");
    steps(1);
    clock = World::any<TimerScript>();
  }
  // Gives the clock back its own time, so that no later test runs at the time set here.
  ~TimerScriptTest() override { Clock::release(); }
  void at(int hour, int minute, int second) {
    Clock::set(DateTime(2026, 1, 31, hour, minute, second));
    steps(1);
  }
  Ref<TimerScript> clock;
  int regenerations = 0;
};

TEST_F(TimerScriptTest, CreaturesRegainAtEachNewMinute) {
  at(10, 41, 59);
  at(10, 41, 59);
  EXPECT_EQ(regenerations, 0);
  at(10, 42, 0);
  at(10, 42, 0);
  EXPECT_EQ(regenerations, 1);
  EXPECT_EQ(clock->update10minTimesCnt, 1);
  // Each pair adds one minute. The jump from 10:42:00 to 11:00:59 adds nothing, or there would be
  // more than ten in all. The counter reaches 10 and returns to 0 with the eleventh.
  for (int i = 0; i < 9; i++) at(11, i, 59), at(11, i + 1, 0);
  EXPECT_EQ(clock->update10minTimesCnt, 10);
  at(11, 10, 59), at(11, 11, 0);
  EXPECT_EQ(clock->update10minTimesCnt, 0);
  EXPECT_EQ(regenerations, 11);
  CommonStatus::battleFlg = true;
  at(11, 11, 59), at(11, 12, 0);
  CommonStatus::battleFlg = false;
  EXPECT_EQ(regenerations, 11);
}

TEST_F(TimerScriptTest, LivesOnceAndThroughScenes) {
  Scenes::define("TimerNext", [] { Templates::create("CommonScripts"); });
  Scenes::load("TimerNext");
  steps(3);
  EXPECT_TRUE(clock);
  EXPECT_EQ(World::all<TimerScript>().size(), 1u);
  CommonStatus::updateTimerScript();
  EXPECT_EQ(regenerations, 1);
}

TEST_F(TimerScriptTest, AStepInsideTheStepIsLeftOutAndAnErrorEndsIt) {
  const ExpectedError expected("no box yet");
  coreHooks.regenerate = [this] {
    // If this inner call ran, the count would already be 2 after the first step. The second call
    // below shows that the error has not left the step locked.
    if (++regenerations == 1) CommonStatus::updateTimerScript();
    throw std::runtime_error("no box yet");
  };
  CommonStatus::updateTimerScript();
  EXPECT_EQ(regenerations, 1);
  CommonStatus::updateTimerScript();
  EXPECT_EQ(regenerations, 2);
}

TEST_F(TimerScriptTest, EngineTimeFollowsTheGamesOwnRate) {
  CommonFunc::setFPS(60);
  const auto manager = GameObject::make("time");
  manager->add<TimeScaleManager>();
  steps(3);
  EXPECT_FLOAT_EQ(Time::scale(), 2);
  EXPECT_FLOAT_EQ(Time::delta(), 1 / 30.0f);
  // A scale of 0 set from elsewhere must stay, or the manager would undo a pause.
  Time::setScale(0);
  steps(2);
  EXPECT_EQ(Time::scale(), 0);
  manager->destroy();
  steps(1);
  EXPECT_EQ(Time::scale(), 1);
}

}  // namespace
