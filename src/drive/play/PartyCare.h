#pragma once

#include <string>

class GameDriver;

// What a player does for his party on the status screen. Each starts and ends on a field, with the menu closed.

/// Taps each member up to that level. Returns the number of taps.
int trainParty(GameDriver& driver, int level);
/// Gives a piece of equipment to the member at that place, counted from 1.
void equipMember(GameDriver& driver, int place, const std::string& itemClassName);
