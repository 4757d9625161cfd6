#include "drive/LoggedErrors.h"

#include <mutex>

#include "engine/Log.h"

// The service and the synthesiser log from their own threads.
struct ErrorListener {
  std::mutex mutex;
  std::vector<ExpectedError*> expected;
  std::string unexpected;

  void add(const std::string& error) {
    const std::lock_guard lock(mutex);
    bool isExpected = false;
    for (ExpectedError* one : expected) {
      if (error.find(one->text_) == std::string::npos) continue;
      one->count_++;
      isExpected = true;
    }
    if (!isExpected) unexpected += "\n  " + error;
  }
};

namespace {

/// Starts to listen at the first use, and is never destroyed: threads may log while the process ends.
ErrorListener& listener() {
  static ErrorListener& instance = *[] {
    auto* made = new ErrorListener;
    engine::log::listen([made](engine::log::Level level, const std::string& text) {
      if (level == engine::log::Level::Error) made->add(text);
    });
    return made;
  }();
  return instance;
}

}  // namespace

ExpectedError::ExpectedError(std::string text) : text_(std::move(text)) {
  const std::lock_guard lock(listener().mutex);
  listener().expected.push_back(this);
}

ExpectedError::~ExpectedError() {
  const std::lock_guard lock(listener().mutex);
  std::erase(listener().expected, this);
}

int ExpectedError::count() const {
  const std::lock_guard lock(listener().mutex);
  return count_;
}

std::string takeUnexpectedErrors() {
  const std::lock_guard lock(listener().mutex);
  return std::exchange(listener().unexpected, {});
}
