#pragma once

#include <iosfwd>
#include <string>

/// Plays a script, one command a line; what it prints goes to `out`. "#" begins a comment, names with blanks stand in
/// "quotes". False, with the reason printed, when a command could not be done.
///
/// The game starts with the first command that needs it; `data`, `size`, `service` and `clock` come before.
bool runScript(std::istream& in, std::ostream& out);
