#pragma once

#include "engine/Picture.h"

/// The whole picture of a frame: the cameras, above them the canvases, and the edges beside them.
namespace engine::screen {

/// Into the window, or where that is hidden, into a picture of its size.
void draw(bool isHidden);
/// What was drawn last.
Picture read();

}  // namespace engine::screen
