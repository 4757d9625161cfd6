#pragma once

#include "core/look/Skin.h"
#include "engine/draw/Text.h"

namespace look {

/// One pixel of the interface's frames and icons, in canvas units: two pixels of a window 540 wide.
inline constexpr float pixel = 10.0f / 3;

/// The frame of a window, row or button. On a button it shows the state, and sinks with its children when pressed.
///
/// Setting its image colour recolours the button; white keeps the skin's colours.
class Plate : public engine::Image {
public:
  Skin skin = Skin::Window;
  bool isRound = false;
  /// A button turns to gold, a card glows softly.
  bool isChosen = false;
  /// Suppresses the default tap sound, which otherwise plays when no listener played one.
  bool isSilent = false;

  void activated() override { isBack_ = true; }
  void draw(engine::Painter& painter) override;
  void late() override;
  static void describe(engine::Description& d);

private:
  const Frame& frameFor(const char* shape, const Tones& tones);
  struct {
    const char* shape = nullptr;
    Tones tones;
    Frame frame;
  } drawn_;
  float sunk_ = 0;
  float flash_ = 0;
  bool isBack_ = false;
};

/// Pixel art in the interface, in whole pixels of the screen so that it stays even.
class PixelImage : public engine::Image {
public:
  void draw(engine::Painter& painter) override;
  static void describe(engine::Description& d) { Image::describe(d); }
};

/// Maps an unrotated canvas object to screen pixels.
class PixelGrid {
public:
  PixelGrid(const engine::Painter& painter, const engine::GameObject& object);
  /// The nearest area of whole pixels.
  engine::Rect snap(const engine::Rect& area) const;
  /// Rounds a length to whole screen pixels, at least one.
  float whole(float units) const;
  /// The same for one pixel of a picture, unless that would change the picture's size by more than an eighth.
  float pictureUnit(float units) const;
  /// Rounds up, so that a view covers its area.
  float covering(float units) const;

private:
  engine::Vec2 origin_;  // of the object, in pixels
  float perUnit_ = 1;
  bool isUpright_ = true;
};

}  // namespace look
