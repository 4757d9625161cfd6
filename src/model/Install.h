#pragma once

/// Fills the hooks through which the core reaches the player's creatures and items, and those that it answers itself.
void installModel();
