/*
 * Runs streams, timers and routines as tasks in lists: runTicks() works through one list,
 * runFrames() through three others in a fixed order. The public functions wrap their callbacks in
 * a step that returns whether to go on, start() appends the task, and runTasks() calls the steps
 * and drops ended tasks. The Running handed out refers to the same task and can end it early.
 * Routine::resume() drives nested coroutines from a single step.
 */
#include "engine/Timing.h"

#include <cmath>
#include <vector>

#include "engine/Guard.h"
#include "engine/Routine.h"
#include "engine/Time.h"

namespace engine {

struct Running::Task {
  Owner owner;
  detail::Step step;
  std::function<void()> atEnd = {};
  bool pauses = false;
  bool ended = false;
  long born = Time::frame();

  void end() {
    // The mark is set before atEnd runs, so an atEnd that ends the same task again does nothing.
    // It also runs when the owner is gone or endAll() is called.
    if (ended) return;
    ended = true;
    step = {};
    if (atEnd) guarded(owner.name(), "end of timer", std::exchange(atEnd, {}));
  }
};

namespace {

using Tasks = std::vector<std::shared_ptr<Running::Task>>;

// Never destroyed, since their owners may be static.
Tasks& ticks() {
  static Tasks& t = *new Tasks;
  return t;
}
// In the order in which they run: streams, timers, routines.
Tasks (&frameLists())[3] {
  static auto& t = *new Tasks[1][3];
  return t;
}

void runTasks(Tasks& tasks) {
  // Tasks added meanwhile wait for the next run; the second test below covers a step that calls
  // endAll() and so empties the list.
  const size_t count = tasks.size();
  for (size_t i = 0; i < count && i < tasks.size(); i++) {
    const auto task = tasks[i];
    // No task runs in the frame that made it: afterFrames with 1, called in frame 7, fires in
    // frame 8.
    if (task->ended || task->born == Time::frame()) continue;
    if (task->owner.isGone()) {
      task->end();
      continue;
    }
    // Only streams set `pauses`; timers and routines go on while their owner is paused.
    if (task->pauses && task->owner.isPaused()) continue;
    bool goesOn = true;
    // Moved out, since it may end its own task; and back, since it may have state.
    detail::Step step = std::move(task->step);
    guarded(task->owner.name(), "stream", [&] { goesOn = step(); });
    if (!goesOn) task->end();
    if (!task->ended) task->step = std::move(step);
  }
  std::erase_if(tasks, [](const auto& task) { return task->ended; });
}

Running start(Tasks& tasks, Running::Task task) {
  tasks.push_back(std::make_shared<Running::Task>(std::move(task)));
  return Running(tasks.back());
}

Running timer(Owner owner, double seconds, std::function<void()> call, std::function<void()> atEnd, bool repeats) {
  // A small tolerance, so that 0.5 s at 30 frames per second are 15 frames.
  auto left = std::make_shared<double>(seconds - 1e-6);
  auto step = [=, who = owner.name()] {
    *left -= Time::delta();
    if (*left > 0) return true;
    // Adding keeps the overshoot, so the calls don't drift: at 30 frames per second, every 0.05 s
    // means frames 2, 3, 5 and 6. There is at most one call a frame, however short the time.
    if (repeats) *left += std::max(seconds, 1e-6);
    guarded(who, "timer", call);
    return repeats;
  };
  return start(frameLists()[1], {std::move(owner), std::move(step), std::move(atEnd)});
}

Running countdown(Tasks& tasks, Owner owner, int count, std::function<void()> call) {
  auto step = [left = std::make_shared<int>(count), call = std::move(call), who = owner.name()] {
    if (--*left > 0) return true;
    guarded(who, "timer", call);
    return false;
  };
  return start(tasks, {std::move(owner), std::move(step)});
}

}  // namespace

void Running::end() {
  if (task_) task_->end();
}
bool Running::isRunning() const { return task_ && !task_->ended && !task_->owner.isGone(); }

namespace detail {

Running stream(Owner owner, bool eachTick, Step step) {
  return start(eachTick ? ticks() : frameLists()[0], {std::move(owner), std::move(step), {}, true});
}

void runTicks() { runTasks(ticks()); }

void runFrames() {
  for (Tasks& tasks : frameLists()) runTasks(tasks);
}

void endAll() {
  // Each list is emptied before its tasks end, so an atEnd that starts a task doesn't change the
  // list being walked.
  for (Tasks* tasks : {&ticks(), &frameLists()[0], &frameLists()[1], &frameLists()[2]})
    for (const auto& task : std::exchange(*tasks, {})) task->end();
}

}  // namespace detail

Running after(Owner owner, double seconds, std::function<void()> call, std::function<void()> atEnd) {
  return timer(std::move(owner), seconds, std::move(call), std::move(atEnd), false);
}
Running every(Owner owner, double seconds, std::function<void()> call, std::function<void()> atEnd) {
  return timer(std::move(owner), seconds, std::move(call), std::move(atEnd), true);
}
Running nextFrame(Owner owner, std::function<void()> call) { return afterFrames(std::move(owner), 1, std::move(call)); }
Running afterFrames(Owner owner, int frames, std::function<void()> call) {
  return countdown(frameLists()[1], std::move(owner), frames, std::move(call));
}
Running afterTicks(Owner owner, int count, std::function<void()> call) {
  return countdown(ticks(), std::move(owner), count, std::move(call));
}

// Routines

Wait frames(int count) {
  return {[left = count]() mutable { return --left <= 0; }};
}
Wait seconds(double scaled) {
  return {[left = scaled - 1e-6]() mutable { return (left -= Time::delta()) <= 0; }};
}
Wait until(std::function<bool()> condition) { return {std::move(condition)}; }

bool Routine::resume() {
  // Each round goes to the innermost routine. When that has ended, the one around it goes on in
  // the same call, and its co_await rethrows the error. A routine just awaited also starts in the
  // same call, so only a Wait lets a frame pass.
  while (true) {
    std::coroutine_handle<promise_type> outer, now = handle_;
    while (now.promise().inner) outer = std::exchange(now, now.promise().inner);
    if (now.done()) {
      if (!outer) {
        if (now.promise().error) std::rethrow_exception(now.promise().error);
        return false;
      }
      // Unlinked before the outer routine resumes, since the inner coroutine is then destroyed
      // together with its awaiter.
      outer.promise().inner = nullptr;
      now = outer;
    } else if (now.promise().over) {
      if (!now.promise().over()) return true;
      now.promise().over = nullptr;
    }
    now.resume();
    if (!now.done() && !now.promise().inner) return true;
  }
}

Running run(Owner owner, Routine routine) {
  // A std::function must be copyable and a Routine can only be moved, so the step shares it.
  const auto shared = std::make_shared<Routine>(std::move(routine));
  const auto step = [shared, who = owner.name()] {
    // Stays false if resume() throws, so that the routine counts as ended.
    bool goesOn = false;
    guarded(who, "routine", [&] { goesOn = shared->resume(); });
    return goesOn;
  };
  if (!step()) return {};
  return start(frameLists()[2], {std::move(owner), step});
}

}  // namespace engine
