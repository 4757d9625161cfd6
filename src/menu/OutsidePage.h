#pragma once

#include <string>

/// Whether somebody has set this address. The game ships with stand-ins.
bool isOutsidePageSet(const std::string& address);

/// Opens a page in the player's browser. While its address isn't set, he is told that there is none yet.
void openOutsidePage(const std::string& address);
