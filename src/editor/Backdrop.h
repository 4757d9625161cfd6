#pragma once

#include "engine/Engine.h"
#include "engine/draw/Renderer.h"

/// The component of the templates under "CustomMap/BG/": layers of scenery that fill the view and pass at their own
/// paces. Their size on the screen is the same at any zoom. The object's height is where the camera sees them at rest.
class Backdrop : public Renderer {
public:
  /// Lengths are pixels of the art, of which the view is 180 wide.
  struct Layer {
    /// A strip of assets/art/stage-scenery.txt. An upper or lower edge of one colour goes on for ever.
    std::string strip;
    /// From the middle of the view down to the strip's upper edge.
    float top = 0;
    /// 0 stays with the camera, 1 moves with the ground.
    float pace = 0;
    float alpha = 1;
    /// Its own movement in a second.
    Vec2 drift{};
    /// Repeats upwards and downwards too.
    bool isTiled = false;
  };

  /// From far to near.
  std::vector<Layer> layers;
  /// Beneath the layers.
  Color color{0, 0, 0, 0};
  /// In the interface: the object to fill, in place of the camera's view.
  Ref<GameObject> widget;

  Rect area() const override { return Rect::around({}, {100000, 100000}); }
  void draw(Painter& painter) override;
  void frame() override { seconds_ += Time::delta(); }

private:
  float seconds_ = 0;
};
