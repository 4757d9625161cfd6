#pragma once

#include <string_view>

#include "model/Name.h"

class CharaBase;

/// The game's `modelHooks.popup`: creates the template over the creature, if that is on screen.
void createBattlePopup(CharaBase& over, Name path, std::string_view text, Name className);
