#pragma once

#include <string>
#include <string_view>

#include "engine/Picture.h"

namespace art {

/// Pixel art as letters of the palette, row by row; "." is clear, "_" a shadow on the ground. Capital letters are left
/// to be painted.
struct Drawing {
  int width = 0, height = 0;
  std::string cells;

  Drawing() = default;
  Drawing(int width, int height, char fill = '.')
      : width(width), height(height), cells(size_t(width) * size_t(height), fill) {}
  char& at(int x, int y) { return cells[size_t(y) * size_t(width) + size_t(x)]; }
  char at(int x, int y) const { return cells[size_t(y) * size_t(width) + size_t(x)]; }
  bool contains(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height; }
  bool blank() const { return cells.find_first_not_of('.') == std::string::npos; }

  /// Makes room on the right and below.
  void grow(int width, int height);
  /// What lies beyond the edges is cut off.
  void put(const Drawing& top, int x, int y);
  /// Adds a line around what is drawn, within the picture.
  void outline(char letter);

  Drawing mirrored() const;   // flipped horizontally
  Drawing turned() const;     // flipped vertically
  Drawing quartered() const;  // turned clockwise by a right angle
  Drawing part(int x, int y, int width, int height) const;
  /// Keeps the outer thirds and repeats the middle one.
  Drawing resized(int width, int height) const;
  /// "kj=cb" turns each k into c and each j into b.
  Drawing painted(std::string_view change) const;
};

/// The next darker or lighter tone of the palette's ramp.
char darker(char letter);
char lighter(char letter);

/// Throws for a letter that is no colour.
engine::Pixel colorOf(char letter);

}  // namespace art
