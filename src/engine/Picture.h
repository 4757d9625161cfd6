#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/Math.h"

namespace engine {

/// Not premultiplied.
struct Pixel {
  uint8_t r = 0, g = 0, b = 0, a = 0;
  bool operator==(const Pixel&) const = default;
};

/// Pixels in memory, from the top left.
struct Picture {
  int width = 0, height = 0;
  std::vector<Pixel> pixels;

  Picture() = default;
  Picture(int width, int height, Pixel fill = {})
      : width(width), height(height), pixels(size_t(width) * size_t(height), fill) {}
  Pixel& at(int x, int y) { return pixels.at(size_t(y) * size_t(width) + size_t(x)); }
  Pixel at(int x, int y) const { return pixels.at(size_t(y) * size_t(width) + size_t(x)); }
  bool contains(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height; }
};

/// A picture with the frames that lie in it and how it is drawn.
struct Sheet {
  struct Frame {
    int x = 0, y = 0, width = 0, height = 0;
  };
  Picture picture;
  std::vector<Frame> frames;  // none: the whole picture is the only one
  float pixelsPerUnit = 32;   // in fields and stages
  int border = 0;             // pixels at each edge that keep their size when the picture is stretched
  bool smooth = false;        // false: pixel art, drawn with even, sharp pixels
};

/// Where pictures come from. Sources are asked in order for a name such as "CharaChip/しぃチップ".
namespace pictures {
using Source = std::function<std::optional<Sheet>(const std::string& name)>;
void addSource(Source source);
std::optional<Sheet> load(const std::string& name);
}  // namespace pictures

}  // namespace engine
