#include "editor/Backdrop.h"

#include "core/art/Scenery.h"
#include "core/look/Palette.h"

namespace {

constexpr float viewWidth = 180, pixelsPerCell = 16;
// However high the stage, the nearest scenery stays within about this many pixels of its place.
constexpr float mostRise = 130;

std::optional<Color> colorOfRow(const art::Drawing& drawing, int y) {
  const char letter = drawing.at(0, y);
  for (int x = 1; x < drawing.width; x++)
    if (drawing.at(x, y) != letter) return {};
  for (const auto& entry : palette::entries)
    if (entry.letter == letter) return Color::rgb(entry.rgb);
  return {};
}

/// The last repeat of a pattern that begins at or before `edge`.
float firstRepeat(float origin, float length, float edge) {
  return origin + std::floor((edge - origin) / length) * length;
}

}  // namespace

const Backdrop::Strip& Backdrop::stripOf(const std::string& name) {
  // Kept across scenes, so that a retry paints nothing anew.
  static std::map<std::string, Strip> strips;
  const auto [found, isNew] = strips.try_emplace(name);
  if (isNew) {
    const art::Drawing drawing = art::drawScenery(name);
    found->second = {sprites::get("Scenery/" + name), colorOfRow(drawing, 0), colorOfRow(drawing, drawing.height - 1)};
  }
  return found->second;
}

void Backdrop::draw(Painter& painter) {
  const Rect view = widget ? Rect::around({}, widget->size()) : painter.seen();
  if (widget) painter.clip(view);
  if (color.a > 0) painter.fill(view, color);
  const Vec2 middle{(view.left + view.right) / 2, (view.bottom + view.top) / 2};
  for (const Layer& layer : layers) drawLayer(painter, layer, view, middle);
}

void Backdrop::drawLayer(Painter& painter, const Layer& layer, const Rect& view, Vec2 camera) const {
  const Strip& strip = stripOf(layer.strip);
  const float pixel = view.width() / viewWidth;
  const Vec2 size = strip.sprite.pixels() * pixel;
  Vec2 passed = camera * pixelsPerCell * layer.pace;
  if (!layer.isTiled) passed.y = mostRise * std::tanh(passed.y * 0.6f / mostRise);
  const Vec2 offset = layer.drift * seconds_ - passed + Vec2{-viewWidth / 2, -layer.top};
  // In thirds of a pixel, which are whole ones on the screen; finer steps would shimmer.
  const Vec2 corner = camera + Vec2{std::round(offset.x * 3), std::round(offset.y * 3)} * (pixel / 3);

  const Color tint = Color().withAlpha(layer.alpha);
  const auto drawRow = [&](float bottom) {
    for (float left = firstRepeat(corner.x, size.x, view.left); left < view.right; left += size.x)
      painter.sprite(strip.sprite, {left, bottom, left + size.x, bottom + size.y}, {.color = tint});
  };
  if (layer.isTiled) {
    for (float bottom = firstRepeat(corner.y, size.y, view.bottom); bottom < view.top; bottom += size.y)
      drawRow(bottom);
    return;
  }
  const float bottom = corner.y - size.y;
  drawRow(bottom);
  if (strip.above && corner.y < view.top)
    painter.fill({view.left, corner.y, view.right, view.top}, *strip.above * tint);
  if (strip.below && bottom > view.bottom)
    painter.fill({view.left, view.bottom, view.right, bottom}, *strip.below * tint);
}
