#pragma once

#include "engine/Picture.h"

/// The whole picture of a frame: the cameras, above them the canvases, and the edges beside them.
namespace engine::screen {

/// Into the window, or where that is hidden, into a picture of its size. Where the last picture is kept and the new one
/// would equal it, draws nothing and returns false.
bool draw(bool isHidden, bool isKept);
/// What was drawn last.
Picture read();

}  // namespace engine::screen
