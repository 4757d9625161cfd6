#pragma once

#include <functional>
#include <string>

namespace look {

/// Gives taps their sounds and the names of colours their tones. Called once, at the start.
void setup();

/// Plays the effects of the interface; the game puts its own volume and mute here.
extern std::function<void(const std::string& effect)> playEffect;

}  // namespace look
