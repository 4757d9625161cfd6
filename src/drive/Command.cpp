/*
 * Runs a script line by line. Static DefineCommand objects fill a table of commands, and
 * Script::run looks up the first word there and hands the remaining ones to the command as Words.
 * A line succeeds only if the command uses up its words and no unexpected error is logged; finish
 * then ends the game and checks the expected errors.
 */
#include "drive/Command.h"

#include "engine/Numbers.h"

namespace {

// The map is built at its first use, because static objects of different files are initialised in
// no fixed order and register through it.
auto& commands() {
  static std::map<std::string, std::function<void(Script&, Words&)>> all;
  return all;
}

void failOnLoggedErrors() {
  if (const std::string errors = takeUnexpectedErrors(); !errors.empty())
    throw DriveError("errors were logged:" + errors);
}

}  // namespace

DefineCommand::DefineCommand(const std::string& name, std::function<void(Script&, Words&)> run) {
  if (!commands().emplace(name, std::move(run)).second) throw std::logic_error("two commands are named " + name);
}

std::string Words::text(const char* what) {
  if (!more()) throw DriveError(std::string("it lacks ") + what);
  std::string word;
  if (line_[at_] == '"') {
    // There is no escape for a quote. In `"a b" 7` the closing quote is at 4, the word is the 3
    // characters from 1, and skip moves on to the 7.
    const size_t end = line_.find('"', at_ + 1);
    if (end == std::string::npos) throw DriveError("a quote does not end");
    word = line_.substr(at_ + 1, end - at_ - 1);
    at_ = end + 1;
  } else {
    const size_t end = std::min(line_.find_first_of(" \t", at_), line_.size());
    word = line_.substr(at_, end - at_);
    at_ = end;
  }
  skip();
  return word;
}

float Words::number(const char* what) {
  const std::string word = text(what);
  const auto value = numbers::readFloat(word);
  if (!value) throw DriveError(fmt::format("{} should be a number, not {}", what, word));
  return *value;
}

Vec2 Words::point() {
  const float x = number("X");
  return {x, number("Y")};
}

// Moves to the end while returning the remainder, so more() is false afterwards.
std::string Words::rest() { return line_.substr(std::exchange(at_, line_.size())); }

void Words::skip() { at_ = std::min(line_.find_first_not_of(" \t", at_), line_.size()); }

void Script::run(const std::string& line) {
  Words words(line);
  const std::string command = words.text("a command");
  const auto found = commands().find(command);
  if (found == commands().end()) throw DriveError("there is no command " + command);
  found->second(*this, words);
  // Surplus words are noticed only after the command has run, so its effects remain.
  if (words.more()) throw DriveError("it does not take \"" + words.rest() + "\"");
  failOnLoggedErrors();
}

void Script::finish() {
  // The game ends first so that errors logged while it shuts down count in both checks below.
  driver_.reset();
  failOnLoggedErrors();
  for (const ExpectedError& error : expectedErrors)
    if (error.count() == 0) throw DriveError("no error was logged that contains " + error.text());
}

GameDriver& Script::driver() {
  if (!driver_) driver_ = std::make_unique<GameDriver>(options);
  return *driver_;
}
