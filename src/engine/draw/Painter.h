#pragma once

#include <vector>

#include "engine/GameObject.h"
#include "engine/draw/Batch.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/TextLayout.h"
#include "engine/draw/View.h"

namespace engine {

/// Sliced: the sprite's border keeps its size, the middle is stretched.
enum class Fill { Stretched, Sliced, Tiled };

struct SpriteLook {
  Color color;
  Fill fill = Fill::Stretched;
  bool flipX = false, flipY = false;
  /// Units that one pixel of the picture takes where it is sliced or tiled; 0: the sprite's `pixelSize`.
  float pixelSize = 0;
};

/// Draws in the local units of the current object. `tint` and `clip` apply to the rest of that object and to its
/// descendants.
class Painter {
public:
  Painter(Batch& batch, const View& view);

  void fill(const Rect& area, Color color);
  void gradient(const Rect& area, Color top, Color bottom);
  void line(Vec2 from, Vec2 to, float width, Color color);
  /// Any four corners, one after the other.
  void shape(const Vec2 (&corners)[4], Color color);
  void sprite(const Sprite& sprite, const Rect& area, const SpriteLook& look = {});
  /// The first `units` of the text, or all of it.
  void text(const TextLayout& layout, Vec2 at = {}, int units = 1 << 30);

  void tint(Color color) { state_.color = state_.color * color; }
  void clip(const Rect& area);

  /// How the picture is drawn; see `materials`.
  void material(const std::string& name, const gl::Values& values) { batch_.setMaterial(name, values); }

  const View& view() const { return view_; }
  /// The visible part of the object's plane, in local units. Only for unrotated objects.
  Rect seen() const;

  /// Sets the current object for a scope, and restores the painter's state afterwards.
  class At {
  public:
    At(Painter& painter, const Mat4& world);
    ~At();
    At(const At&) = delete;

  private:
    Painter& painter_;
    const Mat4* place_;
    Color color_;
    size_t edges_;
  };

private:
  /// One side of a clip area: inside where the distance is not below 0.
  struct Edge {
    float x, y, offset;
    float distance(float px, float py) const { return px * x + py * y + offset; }
  };
  struct State {
    const Mat4* place;
    Color color;
  };
  struct Point {
    Vec2 at, texel;
    Color color;
  };
  void piece(const Texture* texture, bool sharp, const Point (&points)[4]);
  void picture(const Texture* texture, bool sharp, const Rect& area, const Rect& texels, Color color);
  void emit(const Texture* texture, const Batch::Corner (&corners)[4]);
  void clipped(const Texture* texture, const Batch::Corner (&corners)[4]);
  int halvings(const Sprite& sprite, const Rect& area) const;
  void tiles(const Sprite& sprite, const Rect& area, const Rect& texels, Vec2 tile, Color color);
  void slices(const Sprite& sprite, const Rect& area, const Rect& texels, float pixel, Color color);
  bool isHidden(const Rect& area) const;
  struct TextScale;
  TextScale scaleOf(const TextLayout& layout, Vec2 at) const;
  void glyphs(const TextLayout& layout, const TextScale& scale, Vec2 at, int units, int outline, const Color* color);

  Batch& batch_;
  const View view_;
  State state_;
  std::vector<Edge> edges_;
};

/// What is drawn in the tree of a `Canvas`: a widget, or a part of one.
class Drawable : public Component {
public:
  virtual void draw(Painter& painter) = 0;
  /// The colour that animations tint, if there is one.
  virtual Color* animatedColor() { return nullptr; }
  virtual Sprite* animatedSprite() { return nullptr; }
};

}  // namespace engine
