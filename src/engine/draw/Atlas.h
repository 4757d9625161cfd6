#pragma once

#include <cstddef>

#include "engine/Picture.h"

namespace engine {

struct Texture {
  unsigned id = 0;
  int width = 0, height = 0;
};

/// Pictures and glyphs share a few large textures, so that most of a frame is drawn at once.
namespace atlas {

/// A place in a texture, in its pixels from the top left.
struct Slot {
  const Texture* texture = nullptr;
  int x = 0, y = 0, width = 0, height = 0;
};

/// The padding around a picture: its edge pixels repeated, or transparent.
enum class Edge { Repeated, Clear };

/// Premultiplies alpha. Needs the window.
Slot add(const Pixel* pixels, int width, int height, int stride, Edge edge);
void release(const Slot& slot);
/// Increases with every picture added, which may take the place of a released one.
unsigned changes();

/// Some texture of the atlas. The middle of each one's first pixels is white.
const Texture* any();
bool hasWhite(const Texture* texture);
inline constexpr float white = 2;

}  // namespace atlas
}  // namespace engine
