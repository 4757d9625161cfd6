#pragma once

#include <string>

// Battles over a field: the encounter mask, the battle overlay and the return to the field.

namespace battle {

/// Hides the field's canvas and opens the battle whose enemies `CharaBox::boukenEnemys` holds.
void openOverField();
/// Restores the field after a battle.
void backFieldScene();
/// Leaves the field for the menu, behind a fade that tells the player why.
void leaveBeaten(const std::string& words);

}  // namespace battle
