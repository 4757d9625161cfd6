#pragma once

/// Fills the hooks through which lower layers reach the party, creature and item screens.
void installScreens();
