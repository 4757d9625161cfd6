#pragma once

#include <string>
#include <vector>

/// An error in the log fails the test or `drive` script in which it occurs, unless one of these is alive and its text
/// is part of the error's:
///
///   const ExpectedError expected("there is no template");
class ExpectedError {
public:
  explicit ExpectedError(std::string text);
  ~ExpectedError();
  ExpectedError(const ExpectedError&) = delete;

  const std::string& text() const { return text_; }
  /// How often it has been logged.
  int count() const;

private:
  friend struct ErrorListener;
  std::string text_;
  int count_ = 0;
};

/// The errors that were logged since the last call and that nobody expected, one a line; empty when there are none.
/// The first call starts the watch.
std::string takeUnexpectedErrors();
