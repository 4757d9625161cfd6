#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <utility>

#include "engine/Timing.h"

namespace engine {

/// What a routine waits for; asked once a frame, from the next frame on.
struct Wait {
  std::function<bool()> over;
};
Wait frames(int count);
Wait seconds(double scaled);
Wait until(std::function<bool()> condition);

/// A function that waits between its steps:
///
///   Routine fall() {
///     for (int i = 0; i < 10; i++) { sink(); co_await frames(1); }
///     co_await seconds(0.5);
///     co_await shatter();  // another routine, to its end
///   }
///   run(this, fall());
///
/// Use member functions, or pass what is needed as arguments: a lambda's captures end before its routine does.
class Routine {
public:
  struct promise_type {
    std::function<bool()> over;
    std::coroutine_handle<promise_type> inner;
    std::exception_ptr error;

    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
    std::suspend_always await_transform(Wait wait) {
      over = std::move(wait.over);
      return {};
    }
    auto await_transform(Routine routine) {
      struct Awaiter {
        Routine routine;
        bool await_ready() { return false; }
        void await_suspend(std::coroutine_handle<promise_type> outer) { outer.promise().inner = routine.handle_; }
        void await_resume() {
          if (routine.handle_.promise().error) std::rethrow_exception(routine.handle_.promise().error);
        }
      };
      return Awaiter{std::move(routine)};
    }
  };

  explicit Routine(std::coroutine_handle<promise_type> handle) : handle_(handle) {}
  Routine(Routine&& o) noexcept : handle_(std::exchange(o.handle_, nullptr)) {}
  ~Routine() {
    if (handle_) handle_.destroy();
  }
  /// Runs to the next wait; false when the routine has ended. Rethrows its exceptions.
  bool resume();

private:
  std::coroutine_handle<promise_type> handle_;
};

/// Runs to the first wait at once, then goes on after the frame handlers until it ends or its owner does.
Running run(Owner owner, Routine routine);

}  // namespace engine
