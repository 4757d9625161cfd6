#pragma once

#include <functional>
#include <iosfwd>
#include <list>
#include <memory>
#include <string>

#include "drive/GameDriver.h"
#include "drive/LoggedErrors.h"

/// The words of one line. `what` names the expected word in the DriveError for a missing or wrong one.
class Words {
public:
  explicit Words(std::string line) : line_(std::move(line)) { skip(); }
  bool more() const { return at_ < line_.size(); }

  std::string text(const char* what);
  float number(const char* what);
  /// An optional whole number.
  int count(const char* what, int otherwise) { return more() ? int(number(what)) : otherwise; }
  Vec2 point();
  std::string rest();

private:
  void skip();
  std::string line_;
  size_t at_ = 0;
};

/// What the commands of one script share.
class Script {
public:
  explicit Script(std::ostream& out) : out(out) {}

  /// Throws where the command can't be done, or an unexpected error is logged meanwhile.
  void run(const std::string& line);
  /// Ends the game. Throws where an expected error never came.
  void finish();

  /// Starts the game at the first use.
  GameDriver& driver();
  bool hasStarted() const { return bool(driver_); }

  std::ostream& out;
  GameDriver::Options options;
  std::list<ExpectedError> expectedErrors;

private:
  std::unique_ptr<GameDriver> driver_;
};

/// Adds a command to `drive`, from a static object in any file of this folder:
///
///   const DefineCommand frames("frames", [](Script& s, Words& w) { s.driver().frames(int(w.number("N"))); });
struct DefineCommand {
  DefineCommand(const std::string& name, std::function<void(Script&, Words&)> run);
};
