#pragma once

#include <vector>

#include "engine/GameObject.h"
#include "engine/draw/Rect.h"

namespace engine {

/// The tree below this object is the interface: its `Drawable`s are drawn depth first in sibling order, above all
/// cameras. A canvas inside another one is drawn on its own, by its own order.
class Canvas : public Component {
public:
  int order = 0;
  bool visible = true;

  static void describe(Description& d) {
    d.field("order", &Canvas::order);
    d.field("visible", &Canvas::visible);
  }
  /// The visible ones from the lowest to the topmost.
  static std::vector<Ref<Canvas>> inOrder();
  /// Increases with every canvas created or destroyed.
  static unsigned changes() { return changes_; }

  /// The object fills the canvas, also after the window has changed.
  void created() override;
  void frame() override;
  void destroyed() override { changes_++; }

private:
  static inline unsigned changes_ = 0;
};

/// The interface is 900 units wide and at least 1600 high, its origin in the middle, y up. A wider window gets side
/// bars.
namespace canvas {

inline constexpr float width = 900, minHeight = 1600;

Vec2 size();

/// Screen points are pixels of the window from its bottom left.
Vec2 fromScreen(Vec2 point);
Vec2 toScreen(Vec2 point);
/// The point of a mouse event, which counts from the top left.
Vec2 screenPoint(int x, int y);

/// Where the canvas lies on the screen.
Rect screenArea();
Vec2 windowSize();
/// For `App`: the window's size in pixels, and how many of them one step of a mouse event has.
void setWindow(int width, int height, float pixelsPerStep = 1);

}  // namespace canvas
}  // namespace engine
