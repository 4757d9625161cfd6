#pragma once

/// Fills the hooks for popups and sound.
void installMenu();
