#pragma once

// Battles over a field: the encounter mask, the battle overlay and the return to the field.

namespace battle {

/// Hides the field's canvas and opens the battle whose enemies `CharaBox::boukenEnemys` holds.
void openOverField();
/// Restores the field after a battle.
void backFieldScene();

}  // namespace battle
