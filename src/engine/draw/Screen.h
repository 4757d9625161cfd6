#pragma once

#include "engine/Picture.h"

/// The whole picture of a frame: the cameras, above them the canvases, and the edges beside them.
namespace engine::screen {

void draw();
/// What was drawn last.
Picture read();

}  // namespace engine::screen
