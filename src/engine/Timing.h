#pragma once

#include <functional>
#include <memory>

#include "engine/Owner.h"

namespace engine {

/// A handle to a stream, timer or routine. Dropping it does not cancel; `end` does.
class Running {
public:
  struct Task;
  Running() = default;
  explicit Running(std::shared_ptr<Task> task) : task_(std::move(task)) {}
  /// Harmless when it has ended.
  void end();
  bool isRunning() const;

private:
  std::shared_ptr<Task> task_;
};

namespace detail {

using Step = std::function<bool()>;  // false ends the stream
Running stream(Owner owner, bool ticks, Step step);
void runTicks();
void runFrames();
void endAll();

template <class F>
Step stepOf(F call) {
  if constexpr (std::is_same_v<std::invoke_result_t<F>, bool>)
    return call;
  else
    return [call = std::move(call)]() mutable { return call(), true; };
}

}  // namespace detail

/// Every frame, or every tick, from the next one on. Pauses while the owner's object is inactive and ends with it, or
/// when the call returns false.
template <class F>
Running eachFrame(Owner owner, F call) {
  return detail::stream(std::move(owner), false, detail::stepOf(std::move(call)));
}
template <class F>
Running eachTick(Owner owner, F call) {
  return detail::stream(std::move(owner), true, detail::stepOf(std::move(call)));
}

/// Timers count scaled time, also while the object is inactive. `atEnd` runs however the timer ends.
Running after(Owner owner, double seconds, std::function<void()> call, std::function<void()> atEnd = {});
Running every(Owner owner, double seconds, std::function<void()> call, std::function<void()> atEnd = {});
Running nextFrame(Owner owner, std::function<void()> call);
Running afterFrames(Owner owner, int frames, std::function<void()> call);
Running afterTicks(Owner owner, int ticks, std::function<void()> call);

}  // namespace engine
