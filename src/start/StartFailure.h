#pragma once

#include <string>

/// Loads a scene that shows why the game can't start, with a button that ends it. It touches no save.
void showStartFailure(const std::string& message);
