#pragma once

#include <iosfwd>

class GameDriver;

/// Plays the running battle to its end through its menus, and prints one line about it. Throws where it is lost.
void fight(GameDriver& driver, std::ostream& out);
