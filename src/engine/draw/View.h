#pragma once

#include "engine/draw/Rect.h"

namespace engine {

/// The projection from the world to the pixels of a picture.
struct View {
  Mat4 matrix;           // from the world to the clip space of the picture
  Vec2 pixels;           // size of the picture
  bool straight = true;  // looks along z, so that every plane across it is seen at one scale

  /// Pixels from the picture's bottom left; z is the depth, negative behind the camera.
  Vec3 toPixel(Vec3 world) const;
  /// Back, for a depth that `toPixel` gave.
  Vec3 fromPixel(Vec3 pixel) const;
  float pixelsPerUnit(Vec3 at) const;
  /// The box around what is seen of the plane at z, in a straight view.
  Rect seenAt(float z) const;
};

}  // namespace engine
