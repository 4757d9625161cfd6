#pragma once

#include <functional>
#include <string>

namespace look {

/// Installs the default tap sounds and the named text colours. Called once at start-up.
void setup();

/// Plays interface sounds; the game replaces it to apply its volume and mute settings.
extern std::function<void(const std::string& effect)> playEffect;

}  // namespace look
