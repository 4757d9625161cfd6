/*
 * Runs timers, coroutines, generators and signals against a world stepped by hand at 30 frames a
 * second. Most timer checks use mark(), which adds a line to the recorder, and framesOf(), which
 * steps the world and names the frames that added one. What is started gets an owner, and several
 * tests check that it pauses or ends with that owner. Generators and fired signals need no frame
 * and answer within the call.
 */
#include <gtest/gtest.h>

#include "Recorder.h"
#include "engine/Generator.h"

namespace {

class TimingTest : public testing::Test {
protected:
  void SetUp() override {
    World::reset();
    taken();
    Time::setFps(30);
    Time::setScale(1);
    owner = GameObject::make("owner");
  }
  /// The frames, counted from 1, in which `log` grew.
  std::string framesOf(int frames) {
    std::string result;
    for (int i = 1; i <= frames; i++) {
      World::step();
      // taken() also empties the log, so a frame counts only for marks made in it. Numbering
      // begins at 1 again with each call.
      if (!taken().empty()) result += std::to_string(i) + " ";
    }
    return result;
  }
  static void mark() { Recorder::lines.push_back("x"); }
  Ref<GameObject> owner;
};

TEST_F(TimingTest, TimersRunOnScaledTime) {
  after(owner, 0.1, mark);
  // 0.1 seconds are 3 frames at 30 a second, and 6 at half scale.
  EXPECT_EQ(framesOf(6), "3 ");
  Time::setScale(0.5);
  after(owner, 0.1, mark);
  EXPECT_EQ(framesOf(8), "6 ");
  Time::setScale(1);
  auto repeating = every(owner, 0.1, mark);
  EXPECT_EQ(framesOf(9), "3 6 9 ");
  // Without this the marks at 3, 6 and 9 would mix with the two calls below.
  repeating.end();
  nextFrame(owner, mark);
  afterTicks(owner, 2, mark);
  EXPECT_EQ(framesOf(9), "1 2 ");
}

TEST_F(TimingTest, WhatAFrameStartsRunsFromTheNextOneOn) {
  static int started;
  // The static outlives the test, so a repeated run has to start from 0 again.
  started = 0;
  World::at(Phase::Input, [] {
    if (started++ > 0) return;
    nextFrame(Owner::process(), mark);
    eachTick(Owner::process(), [] { return mark(), false; });
  });
  EXPECT_EQ(framesOf(1), "");
  // Both streams mark frame 1; the tick stream returns false and so doesn't reach frame 2.
  EXPECT_EQ(framesOf(2), "1 ");
}

TEST_F(TimingTest, TheEndHookAlsoRunsOnCancelAndOwnerDestruction) {
  int ended = 0;
  auto timer = after(owner, 1, mark, [&] { ended++; });
  timer.end();
  timer.end();
  EXPECT_EQ(ended, 1);
  after(owner, 1, mark, [&] { ended++; });
  after(Owner::process(), 0.1, mark);
  owner->destroy();
  // The mark comes from the timer owned by the process, which runs on after owner is destroyed.
  EXPECT_EQ(framesOf(5), "3 ");
  EXPECT_EQ(ended, 2);
}

TEST_F(TimingTest, StreamsPauseWithTheirObjectAndEndWhenToldSo) {
  int left = 3;
  eachFrame(owner, [&] { return mark(), --left > 0; });
  World::step();
  owner->setActive(false);
  taken();
  EXPECT_EQ(framesOf(2), "");
  owner->setActive(true);
  // The first step left 2 of the 3 rounds, and the two paused frames used none.
  EXPECT_EQ(framesOf(4), "1 2 ");
}

Routine inner(std::vector<std::string>& lines) {
  lines.push_back("inner");
  co_await frames(2);
  throw std::runtime_error("lost");
}

Routine outer(std::vector<std::string>& lines, const bool& ready) {
  lines.push_back("begin");
  co_await frames(1);
  co_await until([&ready] { return ready; });
  lines.push_back("ready");
  try {
    co_await inner(lines);
  } catch (const std::runtime_error&) {
    lines.push_back("caught");
  }
  co_await seconds(0.1);
  lines.push_back("end");
}

TEST_F(TimingTest, RoutinesWaitForFramesConditionsAndEachOther) {
  // The routines hold both by reference, so these must outlive them.
  bool ready = false;
  std::vector<std::string> lines;
  auto running = run(owner, outer(lines, ready));
  EXPECT_EQ(lines, (Lines{"begin"}));
  for (int i = 0; i < 3; i++) World::step();
  ready = true;
  World::step();
  EXPECT_EQ(lines, (Lines{"begin", "ready", "inner"}));
  for (int i = 0; i < 2; i++) World::step();
  EXPECT_EQ(lines.back(), "caught");
  EXPECT_TRUE(running.isRunning());
  // The wait of 0.1 seconds after the catch takes these three frames.
  for (int i = 0; i < 3; i++) World::step();
  EXPECT_EQ(lines.back(), "end");
  EXPECT_FALSE(running.isRunning());
}

Generator<int> failing(int last) {
  for (int i = 1; i <= last; i++) co_yield i;
  throw std::runtime_error("the end");
}
Generator<int> around(int last) {
  // The values of the inner generator come out one by one as if yielded here. Its error ends this
  // one too, so 99 is never reached.
  co_yield failing(last);
  co_yield 99;
}

TEST_F(TimingTest, AnErrorInAnInnerGeneratorEndsTheOuterOne) {
  auto numbers = around(2);
  EXPECT_EQ(numbers.next(), 1);
  EXPECT_EQ(numbers.next(), 2);
  EXPECT_THROW(numbers.next(), std::runtime_error);
  EXPECT_EQ(numbers.next(), std::nullopt);
}

TEST_F(TimingTest, SignalsRunTheirListenersAtOnce) {
  Signal<int> signal;
  int sum = 0;
  signal.listen(owner, [&](int value) { sum += value; });
  signal.once(owner, [&](int value) { sum += 100 * value; });
  signal.fire(1);
  signal.fire(2);
  // The first fire adds 1 and 100, the second only 2, since the once listener is gone.
  EXPECT_EQ(sum, 103);
  owner->destroy();
  World::step();
  signal.fire(1);
  EXPECT_EQ(sum, 103);
}

TEST_F(TimingTest, ASignalThatNeverFiresLetsGoOfDeadListeners) {
  Signal<> signal;
  const auto held = std::make_shared<int>();
  for (int i = 0; i < 50; i++) {
    const auto passing = GameObject::make("Passing");
    signal.listen(passing, [held] {});
    passing->destroy();
    World::step();
  }
  // Each listener holds a copy, so 50 kept ones would make the count 51.
  EXPECT_LT(held.use_count(), 5);
}

}  // namespace
