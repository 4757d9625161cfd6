#pragma once

#include <functional>

#include "engine/draw/Renderer.h"

/// One layer of a distant view, seen where a map's ground is clear. It passes more slowly than the ground.
class FieldVistaScript : public engine::Renderer {
public:
  enum class Repeat { None, Across, Both };

  engine::Sprite picture;
  /// 1 moves with the ground, 0 stays with the camera.
  engine::Vec2 pace{0.1f, 0.1f};
  /// Where the picture's middle is on the screen while the camera looks at this object.
  engine::Vec2 shift;
  /// Units a second, to the right.
  float wind = 0;
  Repeat repeat = Repeat::Across;
  /// Letters of the palette that go on above and below the picture.
  std::string above, below;

  /// Covers `seen` with fills and copies of the picture. All places count from this object.
  void cover(const engine::Rect& seen, engine::Vec2 camera,
             const std::function<void(const engine::Rect&, engine::Color)>& fill,
             const std::function<void(const engine::Rect&)>& copy) const;

  engine::Rect area() const override { return engine::Rect::around({}, {100000, 100000}); }
  void frame() override;
  void draw(engine::Painter& painter) override;
  static void describe(engine::Description& d);

private:
  float blown_ = 0;
};
