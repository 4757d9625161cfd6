#pragma once

#include "engine/draw/Painter.h"

namespace engine {

/// What is drawn below its object in the tree is cut off at the object's edges. Usually together with `ClipsTouches`.
class ClipsDrawing : public Drawable {
public:
  void draw(Painter& painter) override { painter.clip(Rect::around({}, object().size())); }
};

/// Tints everything that is drawn below its object in the tree; an alpha below 1 fades it.
class Tint : public Drawable {
public:
  Color color;
  void draw(Painter& painter) override { painter.tint(color); }
  Color* animatedColor() override { return &color; }
  static void describe(Description& d) { d.field("color", &Tint::color); }
};

}  // namespace engine
