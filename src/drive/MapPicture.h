#pragma once

#include <optional>
#include <string>

#include "engine/Picture.h"
#include "engine/draw/Rect.h"

struct MapPictureOptions {
  bool marks = false;  // solid shapes red, encounter tiles in a colour for each kind, trigger boxes blue
  int scale = 2;
  std::string area;                  // only this one
  std::optional<engine::Rect> crop;  // cells from the top left of what would be drawn; `bottom` is the first row
};

/// Draws the running scene's tile layers and sprites, without a camera or a window.
engine::Picture drawLoadedMap(const MapPictureOptions& options);
