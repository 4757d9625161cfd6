#pragma once

#include "engine/draw/Painter.h"

namespace engine {

/// Text in the interface; it fills the object's size. Without a width it is set in one line around the position.
class Text : public Drawable, public TextStyle {
public:
  std::string text;
  /// How many UTF-16 units are shown, for texts that are typed; less than 0: all.
  int shownUnits = -1;
  /// Parts in colours of their own, and where they stand.
  std::vector<TextCache::Mark> marks;
  const std::vector<TextCache::Marked>& marked() const { return layout(), cache_.marked(); }

  const TextLayout& layout() const;
  /// In one line.
  float preferredWidth() const;
  /// In the lines that the object's width makes.
  float preferredHeight() const { return layout().height(); }

  void draw(Painter& painter) override;
  Color* animatedColor() override { return &color; }
  static void describe(Description& d);

private:
  mutable TextCache cache_;
};

/// A picture in the interface, or without a sprite a plain area; it fills the object's size.
class Image : public Drawable {
public:
  Sprite sprite;
  Color color;
  Fill fill = Fill::Stretched;
  /// Units of one pixel of the picture where it is sliced or tiled; 0: the sprite's own.
  float pixelSize = 0;
  bool keepsAspect = false;
  bool flipX = false, flipY = false;

  void draw(Painter& painter) override;
  Color* animatedColor() override { return &color; }
  Sprite* animatedSprite() override { return &sprite; }
  static void describe(Description& d);
};

}  // namespace engine
