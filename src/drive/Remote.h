#pragma once

#include <iosfwd>

/// Plays as one of several people: the game runs on in real time between the commands, which come from standard input.
/// Each is answered by its output and the line "ok" or "failed". Returns when the input ends.
void runRemote(std::ostream& out);
