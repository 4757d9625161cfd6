/*
 * Paints the loaded scene into a picture in memory. The visible part is worked out first, in world
 * units where a cell is 1 by 1; then the renderers are painted from back to front, and the
 * colliders' marks over them. MapCanvas keeps the picture and the sheets it has loaded, and its
 * drawing methods all end in paint, which does the scaling, clipping and blending.
 */
#include "drive/MapPicture.h"

#include "engine/Engine.h"
#include "engine/draw/Canvas.h"
#include "engine/map/TileCollider.h"
#include "engine/map/TileRenderer.h"
#include "field/FieldVistaScript.h"

namespace {

constexpr float pixelsPerTile = 16;

Rect rectOf(const Box& box) { return {box.low.x, box.low.y, box.high.x, box.high.y}; }
// Cell (3, -2) covers 3 to 4 across and -2 to -1 upwards.
Rect rectOf(Cell cell) { return Rect{0, 0, 1, 1} + Vec2{float(cell.x), float(cell.y)}; }

// Visits only the cells that hold a tile; 0 stands for none.
template <class Visit>
void eachTile(const TileLayer& layer, Visit visit) {
  for (int y = 0; y < layer.height(); y++)
    for (int x = 0; x < layer.width(); x++)
      if (const Cell cell{layer.low().x + x, layer.low().y + y}; layer.at(cell)) visit(cell);
}

class MapCanvas {
public:
  // A view of 20 by 15 cells at scale 2 gives 640 by 480 pixels, opaque black where nothing is
  // painted.
  MapCanvas(const Rect& view, int scale)
      : picture(int(view.width() * pixelsPerTile) * scale, int(view.height() * pixelsPerTile) * scale, {0, 0, 0, 255}),
        view_(view),
        pixels_(pixelsPerTile * float(scale)) {}

  void fill(const Rect& area, Pixel color) {
    paint(area, {}, [&](float, float) { return color; });
  }

  void outline(const Rect& r, Pixel color) {
    // One pixel of the unscaled map, so the line grows with the scale. The strips overlap at the
    // corners, which would show with a translucent colour.
    constexpr float line = 1 / pixelsPerTile;
    fill({r.left, r.bottom, r.left + line, r.top}, color);
    fill({r.right - line, r.bottom, r.right, r.top}, color);
    fill({r.left, r.bottom, r.right, r.bottom + line}, color);
    fill({r.left, r.top - line, r.right, r.top}, color);
  }

  void sprite(const std::string& name, int index, const Rect& area, bool flipX = false, Color tint = {}) {
    if (name.empty()) return;
    // A sheet that can't be loaded is kept as empty too, so it is not tried again for each tile;
    // its places are filled with magenta.
    if (!sheets_.contains(name)) sheets_[name] = pictures::load(name);
    const auto& sheet = sheets_[name];
    if (!sheet) return fill(area, {255, 0, 255, 255});
    // A sheet without frames counts as one frame, whatever the index. Otherwise an index out of
    // range throws.
    const Sheet::Frame frame = sheet->frames.empty() ? Sheet::Frame{0, 0, sheet->picture.width, sheet->picture.height}
                                                     : sheet->frames.at(size_t(index));
    paint(area, tint, [&](float u, float v) {
      return sheet->picture.at(frame.x + int((flipX ? 1 - u : u) * float(frame.width)),
                               frame.y + int(v * float(frame.height)));
    });
  }

  /// As it lies while the camera looks at its object.
  void vista(const FieldVistaScript& layer) {
    // The layer's cover works relative to its object, so the view is shifted there and the
    // resulting areas are shifted back.
    const Vec2 place = layer.object().worldPosition().xy();
    const auto plain = [&](const Rect& area, Color color) {
      paint(area + place, color, [](float, float) { return Pixel{255, 255, 255, 255}; });
    };
    const auto copy = [&](const Rect& area) { sprite(layer.picture.name(), layer.picture.index(), area + place); };
    layer.cover(view_ + place * -1.0f, {}, plain, copy);
  }

  Picture picture;

private:
  /// `colorAt` takes a place within the area, from 0 to 1 and from the top left.
  template <class ColorAt>
  void paint(const Rect& area, Color tint, ColorAt colorAt) {
    // World heights grow upwards and picture rows downwards, so rows are measured from the view's
    // top: at 32 pixels a cell, an area whose top is 1 below it starts in row 32.
    const auto round = [&](float units) { return int(std::lround(units * pixels_)); };
    const int left = round(area.left - view_.left), top = round(view_.top - area.top);
    const int width = round(area.width()), height = round(area.height());
    // Only the loops are clipped. The fractions still refer to the whole area, so a sprite cut by
    // the edge is not squeezed.
    for (int y = std::max(top, 0); y < std::min(top + height, picture.height); y++)
      for (int x = std::max(left, 0); x < std::min(left + width, picture.width); x++) {
        // Half a pixel is added to sample at its middle, which keeps the fractions below 1: the
        // last of 32 pixels over a 16 wide frame reads column 15.
        const Pixel over = colorAt((float(x - left) + 0.5f) / float(width), (float(y - top) + 0.5f) / float(height));
        Pixel& under = picture.at(x, y);
        const float alpha = float(over.a) / 255 * tint.a;
        // A tint above 1 could exceed what a byte holds, hence the limit.
        const auto mix = [&](float a, float b) { return uint8_t(std::min(std::lerp(a, b, alpha), 255.0f)); };
        under = {mix(under.r, over.r * tint.r), mix(under.g, over.g * tint.g), mix(under.b, over.b * tint.b), 255};
      }
  }

  Rect view_;
  float pixels_;
  std::map<std::string, std::optional<Sheet>> sheets_;
};

Rect worldArea(const Renderer& renderer) {
  Box box;
  const Rect area = renderer.area();
  for (const Vec2 corner : {Vec2{area.left, area.bottom}, Vec2{area.right, area.top}})
    box.add(renderer.object().world().point(corner).xy());
  return rectOf(box);
}

Rect viewOf(const MapPictureOptions& options) {
  Box drawn;
  for (const auto& layer : World::all<TileLayer>())
    eachTile(*layer, [&](Cell cell) {
      // Other layers' tiles without a picture would widen the view with empty space.
      const bool isGround = layer->object().name() == "地面";  // also where it is clear
      if (!isGround && layer->map().kind(layer->at(cell))->looks.at(0).picture.empty()) return;
      drawn.add(rectOf(cell).middle(), 0.5f);
    });
  if (drawn.empty()) throw std::runtime_error("the scene has no tiles to draw");
  Rect view = rectOf(drawn);
  if (!options.area.empty()) {
    const auto area = World::find("area " + options.area);
    if (!area) throw std::runtime_error("the map has no area " + options.area);
    view = Rect::around(area->worldPosition().xy(), area->get<BoxCollider>()->size);
  }
  // Rows are counted downwards: with the view's left at -5 and top at 10, a crop of left 2, right
  // 12, bottom 0, top 8 gives -3 to 7 across and 2 to 10 upwards.
  if (const auto& crop = options.crop)
    view = {view.left + crop->left, view.top - crop->top, view.left + crop->right, view.top - crop->bottom};
  return view;
}

void drawRenderers(MapCanvas& canvas) {
  std::vector<Renderer*> renderers;
  for (Renderer* renderer : Renderer::all())
    if (renderer->isRunning() && !renderer->object().getUpwards<Canvas>()) renderers.push_back(renderer);
  // Lower order first, then greater z, then what doesn't stand. Among those that stand, a bottom
  // at 5 comes before one at 3, so the figure further down covers the one behind it. Ties keep the
  // order of Renderer::all.
  std::ranges::stable_sort(renderers, {}, [](const Renderer* r) {
    return std::tuple(r->order, -r->object().worldPosition().z, r->stands, r->stands ? -worldArea(*r).bottom : 0);
  });
  for (const Renderer* renderer : renderers) {
    if (const auto* one = dynamic_cast<const SpriteRenderer*>(renderer); one && one->sprite)
      canvas.sprite(one->sprite.name(), one->sprite.index(), worldArea(*one), one->flipX, one->color);
    if (const auto* layer = dynamic_cast<const FieldVistaScript*>(renderer)) canvas.vista(*layer);
    if (!dynamic_cast<const TileRenderer*>(renderer)) continue;
    const TileLayer& layer = *renderer->get<TileLayer>();
    eachTile(layer, [&](Cell cell) {
      const TileKind::Look& look = layer.map().kind(layer.at(cell))->looks.at(0);
      canvas.sprite(look.picture, look.frame, rectOf(cell));
    });
  }
}

void drawMarks(MapCanvas& canvas) {
  constexpr Pixel solid{255, 0, 0, 100}, trigger{0, 60, 255, 255};
  constexpr Pixel kinds[] = {{255, 255, 0, 130}, {255, 0, 255, 110}, {0, 255, 255, 130}, {255, 255, 255, 140},
                             {255, 140, 0, 140}, {90, 0, 200, 120},  {0, 0, 0, 110}};
  std::map<int, Pixel> colors;
  for (const auto& collider : World::all<Collider>()) {
    const auto layer = collider->get<TileLayer>();
    if (!layer) {
      canvas.outline(rectOf(collider->bounds()), collider->trigger ? trigger : Pixel{255, 0, 0, 255});
      continue;
    }
    eachTile(*layer, [&](Cell cell) {
      // A tile value seen for the first time takes the next colour and keeps it in all trigger
      // layers; the eighth value shares the first one's colour.
      const Pixel color =
          collider->trigger ? colors.try_emplace(layer->at(cell), kinds[colors.size() % std::size(kinds)]).first->second
                            : solid;
      // A shape is marked by its bounding rectangle, so a slope appears as a full box.
      for (const Convex& shape : layer->shapes(layer->stored(cell)))
        canvas.fill(rectOf(shape.bounds()) + Vec2{float(cell.x), float(cell.y)}, color);
    });
  }
}

}  // namespace

Picture drawLoadedMap(const MapPictureOptions& options) {
  MapCanvas canvas(viewOf(options), options.scale);
  drawRenderers(canvas);
  if (options.marks) drawMarks(canvas);
  // A member of a local variable is not moved by itself, and without this the whole picture would
  // be copied.
  return std::move(canvas.picture);
}
