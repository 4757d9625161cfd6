#pragma once

#include "engine/draw/Painter.h"

namespace engine {

/// What cameras draw: ordered by `order`, then from far to near, then as `stands` says, then by the age of the objects.
/// Below a `Canvas` it is drawn in its place in the tree instead.
class Renderer : public Drawable {
public:
  Renderer();
  ~Renderer() override;

  int order = 0;
  /// Drawn above flat pictures, and sorted by the lower edge: the lower one is in front.
  bool stands = false;

  /// What the picture covers, in the object's units.
  virtual Rect area() const = 0;
  /// Whether it is drawn after the other and lies over it, for a camera that looks along z.
  bool covers(Renderer& other);

  static void describe(Description& d) {
    d.field("order", &Renderer::order);
    d.field("stands", &Renderer::stands);
  }

  /// All of them, in order of creation; also those that are not running.
  static const std::vector<Renderer*>& all();

private:
  friend class Camera;
  /// Kept from frame to frame while the object stands still.
  struct Place {
    unsigned version = ~0u, canvases = 0;
    Rect area;          // in the object's units
    Vec3 middle, half;  // of the box around the picture, in the world
    bool isInCanvas = false;
  };
  const Place& place();
  /// The greater is drawn later.
  struct Turn {
    int order;
    float nearness, line;
    unsigned long age;
    auto operator<=>(const Turn&) const = default;
  };
  Turn turn(float depth);
  size_t index_;
  Place place_;
  std::vector<Ref<Camera>> seenBy_;
};

class SpriteRenderer : public Renderer {
public:
  Sprite sprite;
  Color color;
  /// Units that the sprite fills, apart from the object's scale; zero: as many as its pixels make.
  Vec2 size;
  Fill fill = Fill::Stretched;
  bool flipX = false, flipY = false;

  /// One of `materials`, and its named values.
  std::string material;
  void setValue(const std::string& name, float value) { values_[name] = {value, 0, 0, 0}; }
  void setValue(const std::string& name, Color value) { values_[name] = value; }
  /// Zero where it was never set.
  Color value(std::string_view name) const;

  Rect area() const override;
  /// How much it hides at a point of the object's space, from 0 to 1.
  float opacityAt(Vec2 point) const;
  void draw(Painter& painter) override;
  Color* animatedColor() override { return &color; }
  Sprite* animatedSprite() override { return &sprite; }
  static void describe(Description& d);

private:
  gl::Values values_;
};

/// Text in the world. Sizes are world units.
class TextMesh : public Renderer, public TextStyle {
public:
  TextMesh() { size = 0.5f, align = Align::Center, rise = Rise::Middle; }
  std::string text;

  const TextLayout& layout() const;
  Rect area() const override { return layout().area(); }
  void draw(Painter& painter) override { painter.text(layout()); }
  Color* animatedColor() override { return &color; }
  static void describe(Description& d);

private:
  mutable TextCache cache_;
};

}  // namespace engine
