#pragma once

#include "engine/draw/Canvas.h"

/// How much higher the screen is than the least one, for which popups are laid out. A popup with a list adds it to its
/// own height and the list's, and moves what stands above and below the list apart by half of it each.
inline float tallExtra() { return engine::canvas::size().y - engine::canvas::minHeight; }
