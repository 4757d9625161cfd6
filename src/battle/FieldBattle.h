#pragma once

// Battles over a field: the mask that covers it, the battle above it, and the way back.

namespace battle {

/// Hides the field's canvas and opens the battle whose enemies `CharaBox::boukenEnemys` holds.
void openOverField();
/// The field stands as before.
void backFieldScene();
/// An error is kept and stops nothing.
void saveMembers();

}  // namespace battle
