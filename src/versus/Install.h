#pragma once

/// Fills the hooks by which lower layers reach the arena and the registered parties.
void installVersus();
