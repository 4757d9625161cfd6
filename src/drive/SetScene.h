#pragma once

#include <cstdint>
#include <string>

#include "drive/GameDriver.h"

// Shortcuts that put the game into a state without playing up to it. Each first passes the start-up where no player is
// loaded yet, and saves what it changes.

void passStartUp(GameDriver& driver);
/// Runs until the player can walk. An empty party is the saved one, or else the creatures he owns.
void enterField(GameDriver& driver, const std::string& scene, Vec2 place);
/// The same at one of the map's entrances, counted round; a map without any is entered at its start.
void enterFieldAt(GameDriver& driver, const std::string& scene, int entrance);
/// The same at the place that was saved last.
void enterSavedField(GameDriver& driver);
void giveItem(GameDriver& driver, const std::string& className, int64_t count);
/// Owned and in the party; a creature that is there already gets the level.
void joinParty(GameDriver& driver, const std::string& className, int64_t level);
void setFlag(GameDriver& driver, const std::string& code, int group);
