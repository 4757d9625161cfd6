#pragma once

#include "engine/draw/Atlas.h"

namespace engine {

/// Characters that a font lacks come from the others.
enum class Font { Reading, Bold, Art };

namespace fonts {

/// A character of a font, in parts of the font's size.
struct Shape {
  uint8_t face = 0;        // 0: no font has it, and a box stands for it
  bool thickened = false;  // the bold face lacks it
  char32_t character = 0;  // the one that is drawn: full-width letters are the plain ones in a wide place
  float advance = 0.5f, shift = 0;
};
const Shape& shape(Font font, char32_t character);

/// Its pixels at one size; `left` and `top` lead from the pen on the baseline to the upper left pixel.
struct Raster {
  atlas::Slot slot;  // without a texture: nothing to draw
  int left = 0, top = 0;
};
const Raster& raster(const Shape& shape, int pixels, int outline = 0);

/// Frees glyphs that were not drawn recently.
void freeUnused();

}  // namespace fonts
}  // namespace engine
