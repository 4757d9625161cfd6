#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/Picture.h"

/// A contact sheet: many pictures side by side, for artists.
namespace art {

struct ContactSheet {
  int zoom = 4;      // of pixel art
  int shrink = 3;    // of smooth pictures
  int width = 1500;  // pixels of the whole sheet
  bool labels = true;
  bool frames = true;  // each frame by itself; else the whole picture
};

/// Writes the named pictures side by side as a PNG. A missing one leaves its label alone.
bool writeContactSheet(const std::vector<std::string>& names, const std::filesystem::path& file, ContactSheet how = {});

bool writePng(const engine::Picture& picture, const std::filesystem::path& file);

}  // namespace art
