#pragma once

#include <iosfwd>
#include <string>
#include <vector>

/// Where a script stands at a `restart`.
struct Resume {
  int line = 0;
  std::vector<std::string> setup{};  // commands that set up the next process: its folder, window and clock
};

enum class Outcome { Done, Failed, Restart };

/// Plays a script, one command a line; what it prints goes to `out`, and so does the reason of a failure. "#" begins a
/// comment, names with blanks stand in "quotes". The game starts with the first command that needs it; `data`, `size`,
/// `service` and `clock` come before.
///
/// At `restart` it ends the game and returns. The caller goes on with `resume` in a new process, so that no static
/// outlives the game. `device NAME` does the same, but goes on as another device that uses the same service; the one
/// that the script began with is named "first".
Outcome runScript(std::istream& in, std::ostream& out, Resume& resume);
