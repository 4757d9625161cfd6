// Software drawing pays for every pixel of every layer, so clear and covered parts are left out.
#include "editor/Backdrop.h"

#include "core/art/Scenery.h"
#include "core/look/Palette.h"

namespace {

constexpr float viewWidth = 180, pixelsPerCell = 16;
// However high the stage, the nearest scenery stays within about this many pixels of its place.
constexpr float mostRise = 130;

struct Strip {
  Sprite sprite;
  /// The colours that go on above and below it.
  std::optional<Color> above, below;
  /// Areas that hold all that is drawn, in pixels from the upper left corner, with y up.
  std::vector<Rect> parts;
  /// From this row down nothing shows through.
  int solidFrom = 0;
};

std::optional<Color> colorOfRow(const art::Drawing& drawing, int y) {
  const char letter = drawing.at(0, y);
  for (int x = 1; x < drawing.width; x++)
    if (drawing.at(x, y) != letter) return {};
  for (const auto& entry : palette::entries)
    if (entry.letter == letter) return Color::rgb(entry.rgb);
  return {};
}

/// Runs of squares that are not blank.
std::vector<Rect> partsOf(const art::Drawing& drawing) {
  constexpr int side = 6;
  std::vector<Rect> parts;
  for (int y = 0; y < drawing.height; y += side)
    for (int x = 0; x < drawing.width; x += side) {
      const int width = std::min(side, drawing.width - x), height = std::min(side, drawing.height - y);
      if (drawing.part(x, y, width, height).blank()) continue;
      const Rect square{float(x), float(-y - height), float(x + width), float(-y)};
      if (!parts.empty() && parts.back().top == square.top && parts.back().right == square.left)
        parts.back().right = square.right;
      else
        parts.push_back(square);
    }
  return parts;
}

const Strip& stripOf(const std::string& name) {
  // Kept across scenes, so that a retry paints nothing anew.
  static std::map<std::string, Strip> strips;
  if (const auto found = strips.find(name); found != strips.end()) return found->second;
  const art::Drawing drawing = art::drawScenery(name);
  const size_t lastClear = drawing.cells.rfind('.');
  return strips[name] = {.sprite = sprites::get("Scenery/" + name),
                         .above = colorOfRow(drawing, 0),
                         .below = colorOfRow(drawing, drawing.height - 1),
                         .parts = partsOf(drawing),
                         .solidFrom = lastClear == std::string::npos ? 0 : int(lastClear) / drawing.width + 1};
}

/// The first repeat of a pattern that begins at or before `edge`.
float firstRepeat(float origin, float length, float edge) {
  return origin + std::floor((edge - origin) / length) * length;
}

/// A layer as one frame shows it.
class Placed {
public:
  Placed(const Backdrop::Layer& layer, const Rect& view, float seconds)
      : layer_(layer), strip_(stripOf(layer.strip)), view_(view), pixel_(view.width() / viewWidth) {
    Vec2 passed = view.middle() * pixelsPerCell * layer.pace;
    if (!layer.isTiled) passed.y = mostRise * std::tanh(passed.y * 0.6f / mostRise);
    const Vec2 offset = layer.drift * seconds - passed + Vec2{-viewWidth / 2, -layer.top};
    // In thirds of a pixel, which are whole ones on the screen; finer steps would shimmer.
    corner_ = view.middle() + Vec2{std::round(offset.x * 3), std::round(offset.y * 3)} * (pixel_ / 3);
    size_ = strip_.sprite.pixels() * pixel_;
  }

  /// The height up to which it hides all that is behind it.
  float coveredHeight() const {
    if (layer_.alpha < 1 || layer_.isTiled || !strip_.below) return view_.bottom;
    return corner_.y - float(strip_.solidFrom) * pixel_;
  }
  void hideBelow(float height) { view_.bottom = std::max(view_.bottom, height); }

  void draw(Painter& painter, const Mat4& world) const {
    if (layer_.isTiled) {
      for (float bottom = firstRepeat(corner_.y, size_.y, view_.bottom); bottom < view_.top; bottom += size_.y)
        drawRow(painter, world, bottom + size_.y);
      return;
    }
    drawRow(painter, world, corner_.y);
    fill(painter, strip_.above, corner_.y, view_.top);
    fill(painter, strip_.below, view_.bottom, corner_.y - size_.y);
  }

private:
  Rect visible(const Rect& area) const {
    return {std::max(area.left, view_.left), std::max(area.bottom, view_.bottom), std::min(area.right, view_.right),
            std::min(area.top, view_.top)};
  }

  void fill(Painter& painter, std::optional<Color> color, float bottom, float top) const {
    const Rect area = visible({view_.left, bottom, view_.right, top});
    if (color && area.height() > 0) painter.fill(area, color->withAlpha(layer_.alpha));
  }

  void drawRow(Painter& painter, const Mat4& world, float top) const {
    for (float left = firstRepeat(corner_.x, size_.x, view_.left); left < view_.right; left += size_.x)
      for (const Rect& part : strip_.parts) {
        const Rect area = visible({left + part.left * pixel_, top + part.bottom * pixel_, left + part.right * pixel_,
                                   top + part.top * pixel_});
        if (area.width() <= 0 || area.height() <= 0) continue;
        const Painter::At scope(painter, world);
        painter.clip(area);
        painter.sprite(strip_.sprite, {left, top - size_.y, left + size_.x, top},
                       {.color = Color().withAlpha(layer_.alpha)});
      }
  }

  const Backdrop::Layer& layer_;
  const Strip& strip_;
  Rect view_;
  float pixel_;
  Vec2 corner_, size_;
};

}  // namespace

void Backdrop::draw(Painter& painter) {
  const Rect view = widget ? Rect::around({}, widget->size()) : painter.seen();
  if (view.width() <= 0) return;
  if (color.a > 0) painter.fill(view, color);
  std::vector<Placed> placed;
  for (const Layer& layer : layers) {
    const Placed next(layer, view, seconds_);
    for (Placed& behind : placed) behind.hideBelow(next.coveredHeight());
    placed.push_back(next);
  }
  for (const Placed& layer : placed) layer.draw(painter, object().world());
}
