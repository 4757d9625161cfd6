#pragma once

#include <string_view>

#include "model/Name.h"

class CharaBase;

/// What stands behind `modelHooks.popup` in the game: the template over the creature, or nothing where it has no place
/// on the screen.
void createBattlePopup(CharaBase& over, Name path, std::string_view text, Name className);
