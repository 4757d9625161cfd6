#pragma once

#include <string>

#include "engine/Math.h"

/// Puts input into the window's event queue; the game reads it in its next frame.
namespace inputEvents {

enum class FingerAct { Down, Move, Up };

/// In canvas units.
void finger(FingerAct act, engine::Vec2 point, int id = 0);
/// Throws where there is no key of that name.
void key(const std::string& name, bool isDown);
/// As much of the text as one event holds, and at once; returns how many bytes that is.
size_t text(std::string_view text);

}  // namespace inputEvents
