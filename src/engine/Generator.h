#pragma once

#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <utility>

namespace engine {

/// A function that hands out its values one by one and goes on when the next is asked for:
///
///   Generator<int> upTo(int last) { for (int i = 1; i <= last; i++) co_yield i; }
///   Generator<int> twice(int last) { co_yield upTo(last); co_yield upTo(last); }
///   for (auto numbers = twice(3); const auto number = numbers.next();) print(*number);
///
/// As with a `Routine`, use member functions, or pass what is needed as arguments.
template <class T>
class Generator {
public:
  struct promise_type {
    std::optional<T> value;
    std::unique_ptr<Generator> inner;
    std::exception_ptr error;

    /// Keeps it from being an aggregate, which would take the function's arguments as its first members.
    promise_type() = default;
    Generator get_return_object() { return Generator(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    std::suspend_always yield_value(T given) {
      value = std::move(given);
      return {};
    }
    std::suspend_always yield_value(Generator given) {
      inner = std::make_unique<Generator>(std::move(given));
      return {};
    }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
  };

  explicit Generator(std::coroutine_handle<promise_type> handle) : handle_(handle) {}
  Generator(Generator&& o) noexcept : handle_(std::exchange(o.handle_, nullptr)) {}
  Generator& operator=(Generator&& o) noexcept {
    std::swap(handle_, o.handle_);
    return *this;
  }
  ~Generator() {
    if (handle_) handle_.destroy();
  }

  /// Empty at the end. Rethrows the function's exceptions, which end it.
  std::optional<T> next() {
    while (handle_ && !handle_.done()) {
      promise_type& promise = handle_.promise();
      if (promise.inner) {
        if (auto value = nextOfInner()) return value;
        promise.inner = nullptr;
      }
      handle_.resume();
      if (const auto error = std::exchange(promise.error, nullptr)) std::rethrow_exception(error);
      if (promise.value) return std::exchange(promise.value, std::nullopt);
    }
    return {};
  }

private:
  std::optional<T> nextOfInner() {
    try {
      return handle_.promise().inner->next();
    } catch (...) {
      std::exchange(handle_, nullptr).destroy();
      throw;
    }
  }

  std::coroutine_handle<promise_type> handle_;
};

}  // namespace engine
