/*
 * Draws the texts and pictures of the interface in the size of their object. Drawing and measuring
 * a text both ask its cache for the layout, so a change of text, style, size or marks takes effect
 * at the next request.
 */
#include "engine/draw/Text.h"

namespace engine {

static const Register<Text> registeredText;
static const Register<Image> registeredImage;

const TextLayout& Text::layout() const { return cache_.of(text, *this, object().size(), marks); }

float Text::preferredWidth() const {
  // Laid out from a copy of the style, past the cache, at every call.
  TextStyle inOneLine = *this;
  inOneLine.wraps = false;
  return TextLayout(text, inOneLine).width();
}

void Text::draw(Painter& painter) { painter.text(layout(), {}, shownUnits < 0 ? 1 << 30 : shownUnits); }

void Text::describe(Description& d) {
  d.field("text", &Text::text);
  d.field("shownUnits", &Text::shownUnits);
  TextStyle::describe<Text>(d);
}

void Image::draw(Painter& painter) {
  Vec2 size = object().size();
  if (!sprite) {
    painter.fill(Rect::around({}, size), color);
    return;
  }
  const Vec2 own = sprite.pixels();
  // The smaller ratio fits both sides: 100 x 50 in 200 x 200 becomes 200 x 100.
  if (keepsAspect) size = own * std::min(size.x / own.x, size.y / own.y);
  painter.sprite(sprite, Rect::around({}, size), {color, fill, flipX, flipY, pixelSize});
}

void Image::describe(Description& d) {
  d.field("sprite", &Image::sprite);
  d.field("color", &Image::color);
  d.field("fill", &Image::fill);
  d.field("pixelSize", &Image::pixelSize);
  d.field("keepsAspect", &Image::keepsAspect);
  d.field("flipX", &Image::flipX);
  d.field("flipY", &Image::flipY);
}

}  // namespace engine
