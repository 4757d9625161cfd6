/*
 * Draws the interface's frames and pixel pictures on whole screen pixels. Each such draw builds a
 * PixelGrid from the painter and the object and rounds lengths and edges with it. A plate paints
 * gradient, frame and glow in that order, in colours chosen from skin, image colour and button
 * state. Plate::late() watches the same button state, moves the children and sets the flash that a
 * later draw shows.
 */
#include "core/look/Plate.h"

#include <cmath>

#include "engine/GameObject.h"
#include "engine/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"

using namespace engine;

namespace look {

// The pixel grid

PixelGrid::PixelGrid(const Painter& painter, const GameObject& object) {
  const Mat4& world = object.world();
  // The lower limit keeps the divisions by perUnit_ finite for an object scaled to nothing.
  perUnit_ = std::max(std::abs(world.m[0]) * painter.view().pixelsPerUnit({}), 1e-3f);
  origin_ = painter.view().toPixel(object.worldPosition()).xy();
  // Rotated, sheared or mirrored objects do not count as upright, and snap() returns their areas
  // unchanged.
  isUpright_ = std::abs(world.m[1]) + std::abs(world.m[4]) < 1e-4f && world.m[0] > 0 && world.m[5] > 0;
}

Rect PixelGrid::snap(const Rect& area) const {
  if (!isUpright_) return area;
  // Rounds on the screen, then maps back: with 0.5 pixels per unit and the origin at 100.3, an
  // edge at 10 lies at 105.3, goes to 105 and becomes 9.4.
  const auto near = [this](float units, float origin) {
    return (std::round(units * perUnit_ + origin) - origin) / perUnit_;
  };
  return {near(area.left, origin_.x), near(area.bottom, origin_.y), near(area.right, origin_.x),
          near(area.top, origin_.y)};
}

float PixelGrid::whole(float units) const { return std::max(std::round(units * perUnit_), 1.0f) / perUnit_; }

float PixelGrid::pictureUnit(float units) const {
  const float rounded = whole(units);
  // With 0.5 pixels per unit, 3.6 units are 1.8 pixels and become 4 units, 11% more. But 3 units
  // would also become 4, 33% more, and so stay 3.
  return std::abs(rounded / units - 1) < 0.14f ? rounded : units;
}

float PixelGrid::covering(float units) const {
  constexpr float rounding = 0.001f;  // of the numbers; a picture has hundreds of pixels, so more would leave gaps
  return std::ceil(units * perUnit_ - rounding) / perUnit_;
}

// Frames

namespace {

void glow(Painter& painter, const Rect& area, float unit) {
  using namespace palette;
  static const Tones tones{ink, butter, gold, ink, ink, ink, ink, ink};
  // Swings between 0.4 and 1, once in about 1.8 seconds.
  const float breath = 0.7f + 0.3f * float(std::sin(Time::realNow() * 3.5));
  painter.sprite(frame("glow", tones).sprite, area, {{1, 1, 1, breath}, Fill::Sliced, false, false, unit});
}

}  // namespace

const Frame& Plate::frameFor(const char* shape, const Tones& tones) {
  // Shapes are compared by pointer, not by text; the same text at another address only costs a new
  // lookup of the frame.
  if (drawn_.shape != shape || drawn_.tones != tones) drawn_ = {shape, tones, look::frame(shape, tones)};
  return drawn_.frame;
}

void Plate::draw(Painter& painter) {
  if (sprite) return Image::draw(painter);
  const auto button = get<Button>();
  const auto state = button ? button->state() : Button::State::Normal;
  // Alpha is left out of the test for white, so a half faded button keeps the colours of its skin.
  const bool isDown = state == Button::State::Pressed, isWhite = color.withAlpha(1) == Color();
  if (state == Button::State::Disabled) painter.tint({0.55f, 0.55f, 0.62f, 1});
  if (flash_ > 0) painter.tint({1 + flash_, 1 + flash_, 1 + flash_, 1});

  const PixelGrid grid(painter, object());
  const float unit = grid.whole(pixel), alpha = color.a;
  const Rect area = grid.snap(Rect::around({}, object().size()));
  const bool isButton =
      isRound || skin == Skin::Normal || skin == Skin::Quiet || skin == Skin::Primary || skin == Skin::Danger;
  const char* shape = isRound ? (isDown ? "round-down" : "round") : look::shape(skin, isDown);
  const Tones& used = isWhite ? tones(isChosen && isButton ? Skin::Chosen : skin) : tinted(color);
  const Frame& frame = frameFor(shape, used);
  // The gradient stays inside the frame's margins and is painted first, so that the frame covers
  // its edges.
  painter.gradient({area.left + frame.left * unit, area.bottom + frame.bottom * unit, area.right - frame.right * unit,
                    area.top - frame.top * unit},
                   used.top.withAlpha(used.top.a * alpha), used.bottom.withAlpha(used.bottom.a * alpha));
  painter.sprite(frame.sprite, area, {{1, 1, 1, alpha}, Fill::Sliced, false, false, unit});
  const auto written = InputField::focused();
  // A chosen button already shows the Chosen tones; the glow is for other chosen plates and for
  // the input field being written in.
  if ((isChosen && !isButton) || (written && &written->object() == &object())) glow(painter, area, unit);
}

void Plate::late() {
  const auto button = get<Button>();
  if (!button) return;
  const bool isDown = button->state() == Button::State::Pressed;
  const float sink = isDown ? 2 * pixel : 0;
  if (sink != sunk_) {
    // Moves children by the difference from the last sink, which keeps their own positions intact:
    // 6.67 units down on a press, the same back up on release.
    for (const auto& child : object().rawChildren())
      if (!child->isDying()) child->setPosition(child->position() + Vec3{0, sunk_ - sink, 0});
    flash_ = sink > 0 ? 0 : 0.5f;
    sunk_ = sink;
  }
  // A button that is shown again must not flash for the tap that hid it.
  if (std::exchange(isBack_, false)) flash_ = 0;
  // A flash of 0.5 fades out in an eighth of a second.
  flash_ = std::max(flash_ - Time::realDelta() * 4, 0.0f);
}

void Plate::describe(Description& d) {
  Image::describe(d);
  d.field("skin", &Plate::skin);
  d.field("isRound", &Plate::isRound);
  d.field("isChosen", &Plate::isChosen);
}

// Pictures

void PixelImage::draw(Painter& painter) {
  if (!sprite || sprite.isSmooth()) return Image::draw(painter);
  const PixelGrid grid(painter, object());
  const Vec2 own = sprite.pixels(), size = object().size();
  const float unit = grid.pictureUnit(std::min(size.x / own.x, size.y / own.y));
  const Rect area = Rect::around({}, own * unit), snapped = grid.snap(area);
  // Shifts the picture as a whole. Snapping its edges one by one could change its size and make
  // its pixels uneven.
  painter.sprite(sprite, area + Vec2{snapped.left - area.left, snapped.bottom - area.bottom},
                 {color, fill, flipX, flipY, 0});
}

}  // namespace look
