#pragma once

#include <string>

/// Opens a page in the player's browser. While its address is still the stand-in that the game ships with, he is told
/// that there is none yet.
void openOutsidePage(const std::string& address);
