#pragma once

#include "engine/draw/Renderer.h"
#include "engine/map/TileLayer.h"

namespace engine {

/// Draws the tiles of its object's layer that are in sight.
class TileRenderer : public Renderer {
public:
  Color color;

  Color* animatedColor() override { return &color; }
  Rect area() const override;
  /// How much a tile hides at a point of the object's space, from 0 to 1, as if none were mirrored.
  float opacityAt(Vec2 point);
  void draw(Painter& painter) override;

private:
  /// One kind of tile, and which of its pictures is due.
  struct Look {
    std::vector<Sprite> sprites;
    const Sprite* now = nullptr;
  };
  const Sprite& spriteOf(int number);

  std::vector<Look> looks_;  // by tile number
  mutable Ref<TileLayer> layer_;
  TileLayer& layer() const {
    if (!layer_) layer_ = get<TileLayer>();
    return *layer_;
  }
};

}  // namespace engine
