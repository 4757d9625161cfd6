#pragma once

/// Sets up the pictures and the look, and fills the hooks of the saves.
void installCore();
