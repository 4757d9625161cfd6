/*
 * Turns rectangles, lines, sprites and text into quads for a Batch. Shapes in an object's local
 * units go through piece, which moves them to the world, applies the tint and measures the texels
 * of sharp pictures; emit then drops them, cuts them or adds them whole, depending on the clip
 * edges. Place, tint and edges are state shared by these calls; an At saves and restores it, so
 * such scopes have to be nested. Text is culled and scaled first, then drawn as shadow, outline
 * and letters along the same path.
 */
#include "engine/draw/Painter.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Emoji.h"

namespace engine {
namespace {

const Mat4 nowhere;

/// Converts to the vertex format: premultiplied, with 65535 as the brightest value.
void paint(Batch::Corner& corner, Color c) {
  const float alpha = std::clamp(c.a, 0.0f, 1.0f), scale = 65535 / Batch::brightest;
  const auto part = [&](float v) { return uint16_t(std::clamp(v * alpha, 0.0f, Batch::brightest) * scale + 0.5f); };
  corner.r = part(c.r), corner.g = part(c.g), corner.b = part(c.b);
  corner.a = uint16_t(alpha * scale + 0.5f);
}

Batch::Corner between(const Batch::Corner& a, const Batch::Corner& b, float t) {
  // Calculates in float and converts back to the field's own type, as the colour parts are whole
  // numbers.
  const auto mix = [t](auto from, auto to) { return decltype(from)(float(from) + (float(to) - float(from)) * t); };
  return {mix(a.x, b.x), mix(a.y, b.y), mix(a.z, b.z), mix(a.u, b.u),           mix(a.v, b.v),      mix(a.r, b.r),
          mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a), mix(a.across, b.across), mix(a.down, b.down)};
}

}  // namespace

Painter::Painter(Batch& batch, const View& view) : batch_(batch), view_(view), state_{&nowhere, {}} {}

// Only the place changes; the tint and clip edges of the enclosing scope stay in force. The matrix
// is kept by address and has to outlive the scope.
Painter::At::At(Painter& painter, const Mat4& world)
    : painter_(painter), place_(painter.state_.place), color_(painter.state_.color), edges_(painter.edges_.size()) {
  painter.state_.place = &world;
}

Painter::At::~At() {
  painter_.state_ = {place_, color_};
  // Edges are only appended, so the old length removes just those added in this scope.
  painter_.edges_.resize(edges_);
}

// Pieces

void Painter::piece(const Texture* texture, bool sharp, const Point (&points)[4]) {
  Batch::Corner corners[4];
  for (int i = 0; i < 4; i++) {
    const Vec3 at = state_.place->point(points[i].at);
    corners[i] = {at.x, at.y, at.z, points[i].texel.x, points[i].texel.y, 0, 0, 0, 0, 1, 1};
    if (i > 0 && points[i].color == points[i - 1].color) {
      const Batch::Corner& same = corners[i - 1];
      corners[i].r = same.r, corners[i].g = same.g, corners[i].b = same.b, corners[i].a = same.a;
    } else {
      paint(corners[i], points[i].color * state_.color);
    }
  }
  if (sharp) {
    const auto length = [&](int a, int b) {
      return Vec3{corners[a].x - corners[b].x, corners[a].y - corners[b].y, corners[a].z - corners[b].z}.length();
    };
    // World units per texel, multiplied below by pixels per unit: 2 units over 16 texels at 64
    // pixels per unit make 0.125 * 64 = 8 pixels per texel. This needs u to change from corner 0
    // to 1, and v from 1 to 2.
    const float across = length(0, 1) / std::abs(points[1].texel.x - points[0].texel.x);
    const float down = length(1, 2) / std::abs(points[2].texel.y - points[1].texel.y);
    for (auto& c : corners) {
      const float unit = view_.pixelsPerUnit({c.x, c.y, c.z});
      c.across = across * unit, c.down = down * unit;
    }
  }
  emit(texture, corners);
}

void Painter::emit(const Texture* texture, const Batch::Corner (&corners)[4]) {
  bool isCut = false;
  for (const Edge& edge : edges_) {
    int outside = 0;
    for (const auto& c : corners) outside += edge.distance(c.x, c.y) < 0;
    // Four corners beyond one edge prove that nothing is visible. A quad diagonally off the area
    // may pass this test for each edge; clipped then finds that nothing remains.
    if (outside == 4) return;
    isCut |= outside > 0;
  }
  if (isCut)
    clipped(texture, corners);
  else
    std::copy(corners, corners + 4, batch_.add(texture));
}

// Cuts the polygon by one edge after another: corners inside are kept, and a side that crosses the
// edge adds the crossing point.
void Painter::clipped(const Texture* texture, const Batch::Corner (&corners)[4]) {
  std::vector<Batch::Corner> shape(corners, corners + 4), rest;
  for (const Edge& edge : edges_) {
    rest.clear();
    for (size_t i = 0; i < shape.size(); i++) {
      const auto &a = shape[i], &b = shape[(i + 1) % shape.size()];
      const float da = edge.distance(a.x, a.y), db = edge.distance(b.x, b.y);
      if (da >= 0) rest.push_back(a);
      // The distances lie on different sides of 0, so the divisor isn't 0. With da = 3 and db =
      // -1, the crossing is 3 / 4 of the way from a to b.
      if ((da >= 0) != (db >= 0)) rest.push_back(between(a, b, da / (da - db)));
    }
    shape.swap(rest);
    if (shape.size() < 3) return;
  }
  // Fans out from corner 0, two triangles to a quad. Five corners give the quads 0 1 2 3 and 0 3 4
  // 4, where the repeated corner leaves a single triangle.
  for (size_t i = 1; i + 1 < shape.size(); i += 2) {
    const size_t last = std::min(i + 2, shape.size() - 1);
    const Batch::Corner piece[] = {shape[0], shape[i], shape[i + 1], shape[last]};
    std::copy(piece, piece + 4, batch_.add(texture));
  }
}

void Painter::clip(const Rect& area) {
  const Vec2 corners[] = {
      {area.left, area.bottom}, {area.right, area.bottom}, {area.right, area.top}, {area.left, area.top}};
  const Vec3 middle = state_.place->point(area.middle());
  for (int i = 0; i < 4; i++) {
    const Vec3 a = state_.place->point(corners[i]), b = state_.place->point(corners[(i + 1) % 4]);
    // The distance comes out multiplied by the side's length: for a side from (0, 0) to (4, 0),
    // the point (2, 1) gets 4. Only signs and ratios are used, so nothing is normalised.
    Edge edge{a.y - b.y, b.x - a.x, 0};
    edge.offset = -edge.distance(a.x, a.y);
    // The middle has to count as inside; a mirrored object reverses the order of the corners and
    // with it the sign.
    if (edge.distance(middle.x, middle.y) < 0) edge = {-edge.x, -edge.y, -edge.offset};
    if (area.width() <= 0 || area.height() <= 0) edge = {0, 0, -1};  // nothing is inside
    edges_.push_back(edge);
  }
}

// True only if all corners lie beyond the same edge or the same side of the screen, so false
// doesn't prove that something is visible.
bool Painter::isHidden(const Rect& area) const {
  const Vec2 corners[] = {
      {area.left, area.bottom}, {area.right, area.bottom}, {area.right, area.top}, {area.left, area.top}};
  Vec3 world[4], pixel[4];
  for (int i = 0; i < 4; i++) pixel[i] = view_.toPixel(world[i] = state_.place->point(corners[i]));
  const auto allBeyond = [](const auto& points, const auto& isBeyond) {
    return std::all_of(std::begin(points), std::end(points), isBeyond);
  };
  for (const Edge& edge : edges_)
    if (allBeyond(world, [&](Vec3 p) { return edge.distance(p.x, p.y) < 0; })) return true;
  return allBeyond(pixel, [](Vec3 p) { return p.x < 0; }) || allBeyond(pixel, [](Vec3 p) { return p.y < 0; }) ||
         allBeyond(pixel, [&](Vec3 p) { return p.x > view_.pixels.x; }) ||
         allBeyond(pixel, [&](Vec3 p) { return p.y > view_.pixels.y; }) ||
         allBeyond(pixel, [](Vec3 p) { return p.z <= 0; });
}

Rect Painter::seen() const {
  const Mat4& place = *state_.place;
  constexpr float all = 1e9f;
  // Elements 2 and 6 are the depth parts of the object's x and y axes. For a tilted plane, the
  // huge area makes callers leave out nothing.
  if (!view_.straight || place.m[2] != 0 || place.m[6] != 0) return {-all, -all, all, all};
  const Rect seen = view_.seenAt(place.m[14]);
  const Mat4 back = place.inverse();
  Rect result{all, all, -all, -all};
  for (const Vec2 corner :
       {Vec2{seen.left, seen.bottom}, {seen.right, seen.bottom}, {seen.right, seen.top}, {seen.left, seen.top}}) {
    const Vec3 p = back.point({corner, place.m[14]});
    result = {std::min(result.left, p.x), std::min(result.bottom, p.y), std::max(result.right, p.x),
              std::max(result.top, p.y)};
  }
  return result;
}

// Plain shapes

void Painter::fill(const Rect& area, Color color) { gradient(area, color, color); }

void Painter::gradient(const Rect& area, Color top, Color bottom) {
  const Vec2 white{batch_.white(), batch_.white()};
  piece(nullptr, false,
        {{{area.left, area.top}, white, top},
         {{area.right, area.top}, white, top},
         {{area.right, area.bottom}, white, bottom},
         {{area.left, area.bottom}, white, bottom}});
}

void Painter::shape(const Vec2 (&c)[4], Color color) {
  const Vec2 white{batch_.white(), batch_.white()};
  piece(nullptr, false, {{c[0], white, color}, {c[1], white, color}, {c[2], white, color}, {c[3], white, color}});
}

void Painter::line(Vec2 from, Vec2 to, float width, Color color) {
  const Vec2 along = to - from;
  const float length = along.length();
  if (length == 0) return;
  // At a right angle to the line and half its width long: for (4, 0) and a width of 2 it is (0, 4)
  // * 0.25 = (0, 1).
  const Vec2 side = Vec2{-along.y, along.x} * (width / 2 / length);
  shape({from + side, to + side, to - side, from - side}, color);
}

// Sprites

void Painter::picture(const Texture* texture, bool sharp, const Rect& area, const Rect& texels, Color color) {
  piece(texture, sharp,
        {{{area.left, area.top}, {texels.left, texels.top}, color},
         {{area.right, area.top}, {texels.right, texels.top}, color},
         {{area.right, area.bottom}, {texels.right, texels.bottom}, color},
         {{area.left, area.bottom}, {texels.left, texels.bottom}, color}});
}

/// The mipmap level for a smooth picture, so that thin lines survive when it is drawn small.
int Painter::halvings(const Sprite& sprite, const Rect& area) const {
  const Vec3 middle = state_.place->point(area.middle());
  const float height = state_.place->direction({0, area.height(), 0}).length() * view_.pixelsPerUnit(middle);
  // A picture 256 pixels high, drawn at 64, gives log2(4) = 2. The 0.2 picks the smaller level a
  // little early: at 70 pixels, 1.87 + 0.2 still gives 2. Enlarged pictures are held at 0.
  return std::clamp(int(std::log2(sprite.pixels().y / std::max(height, 1.0f)) + 0.2f), 0, 8);
}

void Painter::sprite(const Sprite& sprite, const Rect& area, const SpriteLook& look) {
  if (!sprite || look.color.a * state_.color.a <= 0) return;
  const bool isWhole = look.fill == Fill::Stretched || (look.fill == Fill::Sliced && sprite.border() == 0);
  const atlas::Slot& slot = sprite.slot(isWhole && sprite.isSmooth() ? halvings(sprite, area) : 0);
  // The bottom has the larger y, as texel rows count downwards here. A flip swaps these sides and
  // leaves the area alone.
  Rect texels{float(slot.x), float(slot.y + slot.height), float(slot.x + slot.width), float(slot.y)};
  const float pixel = look.pixelSize > 0 ? look.pixelSize : sprite.pixelSize();
  if (look.flipX) std::swap(texels.left, texels.right);
  if (look.flipY) std::swap(texels.bottom, texels.top);
  if (look.fill == Fill::Sliced && sprite.border() > 0)
    slices(sprite, area, texels, pixel, look.color);
  else if (look.fill == Fill::Tiled)
    tiles(sprite, area, texels, sprite.pixels() * pixel, look.color);
  else
    picture(slot.texture, !sprite.isSmooth(), area, texels, look.color);
}

void Painter::slices(const Sprite& sprite, const Rect& area, const Rect& texels, float pixel, Color color) {
  const auto cuts = [](float from, float to, float border, float(&cut)[4]) {
    // At most half the length, so that opposite borders don't overlap, and signed, since y falls
    // from top to bottom and texels may be flipped. From 10 to 0 with a border of 3, the cuts are
    // 10, 7, 3 and 0.
    const float kept = std::min(border, std::abs(to - from) / 2) * (to < from ? -1 : 1);
    cut[0] = from, cut[1] = from + kept, cut[2] = to - kept, cut[3] = to;
  };
  const auto border = float(sprite.border());
  float x[4], y[4], u[4], v[4];
  cuts(area.left, area.right, border * pixel, x);
  cuts(area.top, area.bottom, border * pixel, y);
  cuts(texels.left, texels.right, border, u);
  cuts(texels.top, texels.bottom, border, v);
  for (int row = 0; row < 3; row++)
    for (int column = 0; column < 3; column++) {
      const Rect part{x[column], y[row + 1], x[column + 1], y[row]};
      if (part.width() <= 0 || part.height() <= 0) continue;
      picture(sprite.slot().texture, !sprite.isSmooth(), part, {u[column], v[row + 1], u[column + 1], v[row]}, color);
    }
}

void Painter::tiles(const Sprite& sprite, const Rect& area, const Rect& texels, Vec2 tile, Color color) {
  // From the top left on; only those in sight.
  const Rect sight = seen();
  // Index of the first tile in sight: 25 units into the area, with tiles of 10, it is 2, the tile
  // from 20 to 30.
  const auto first = [](float distance, float step) { return std::max(std::floor(distance / step), 0.0f); };
  const float left = std::max(area.left, sight.left), right = std::min(area.right, sight.right);
  const float top = std::min(area.top, sight.top), bottom = std::max(area.bottom, sight.bottom);
  // With more tiles than this, one stretched picture stands for them all, which bounds the work.
  if ((right - left) / tile.x * ((top - bottom) / tile.y) > 50000) {
    picture(sprite.slot().texture, !sprite.isSmooth(), area, texels, color);
    return;
  }
  for (float row = first(area.top - top, tile.y); area.top - row * tile.y > bottom; row++)
    for (float column = first(left - area.left, tile.x); area.left + column * tile.x < right; column++) {
      const float x = area.left + column * tile.x, y = area.top - row * tile.y;
      // Tiles at the right and bottom are cut, and their texels in proportion: with 5 units left
      // for a tile of 10, across is 0.5.
      const float across = std::min(1.0f, (area.right - x) / tile.x), down = std::min(1.0f, (y - area.bottom) / tile.y);
      const Rect part{x, y - down * tile.y, x + across * tile.x, y};
      const Rect cut{texels.left, texels.top + (texels.bottom - texels.top) * down,
                     texels.left + (texels.right - texels.left) * across, texels.top};
      picture(sprite.slot().texture, !sprite.isSmooth(), part, cut, color);
    }
}

// Text

/// Glyphs are snapped to whole pixels while the text is still and unrotated, so that it is crisp.
struct Painter::TextScale {
  Vec2 pixels;  // of one unit of the object
  Vec2 snap;    // from the origin to the nearest whole pixel
  bool isExact = false;
  float raster = 1;  // pixels of one unit at which glyphs are made
};

Painter::TextScale Painter::scaleOf(const TextLayout& layout, Vec2 at) const {
  const Mat4& place = *state_.place;
  const Vec3 origin = place.point(at);
  const float unit = view_.pixelsPerUnit(origin);
  const float up = place.direction({0, 1, 0}).length() * unit;
  TextScale scale{{place.m[0] * unit, place.m[5] * unit}, {}, false, up};
  const bool isStill = std::abs(layout.drawnScale_ - up) <= up * 1e-3f;
  // The base for the steps of two below. With usual = 2 and up = 3, log2(1.5) - 0.3 rounds up to
  // 1, so glyphs are made at 4 and drawn smaller. The 0.3 allows enlarging by up to about 1.23
  // before the next step.
  const float usual = canvas::screenArea().width() / canvas::width;
  layout.drawnScale_ = up;
  // While the size changes, a few sizes serve for all.
  if (!isStill && std::abs(up - usual) > usual * 1e-3f)
    scale.raster = usual * std::exp2(std::ceil(std::log2(std::max(up, 1e-3f) / usual) - 0.3f));
  const auto isUnturned = [](const Mat4& m) { return std::abs(m.m[1]) + std::abs(m.m[4]) < 1e-5f; };
  const bool isUpright =
      view_.straight && isUnturned(view_.matrix) && isUnturned(place) && place.m[0] > 0 && place.m[5] > 0;
  // The raster is a plain copy of up unless a step was chosen above, so comparing the floats for
  // equality works.
  scale.isExact = isUpright && scale.raster == up && std::abs(scale.pixels.x - scale.pixels.y) < up * 1e-3f;
  const Vec3 pixel = view_.toPixel(origin);
  if (scale.isExact) scale.snap = {std::round(pixel.x) - pixel.x, std::round(pixel.y) - pixel.y};
  return scale;
}

void Painter::glyphs(const TextLayout& layout, const TextScale& scale, Vec2 at, int units, int outline,
                     const Color* color) {
  const Rect sight = seen();
  for (const TextLayout::Glyph& glyph : layout.glyphs()) {
    // A character above 0xffff takes two units and isn't drawn by halves: starting at unit 4, it
    // needs units to be at least 6.
    if (glyph.unit + (glyph.character > 0xffff ? 2 : 1) > units) break;
    if (glyph.advance == 0 || glyph.character == ' ' || glyph.character == 0x3000) continue;
    // A long text is much larger than the screen; pictures are made only of what is read.
    const Vec2 middle = at + glyph.pen;
    const float reach = 2 * glyph.size + layout.style().outline;
    if (middle.x + reach < sight.left || middle.x - reach > sight.right || middle.y + reach < sight.bottom ||
        middle.y - reach > sight.top)
      continue;
    const fonts::Shape& shape = fonts::shape(glyph.font, glyph.character);
    const int pixels = std::clamp(int(std::lround(glyph.size * scale.raster)), 1, 400);
    const fonts::Raster& raster = fonts::raster(shape, pixels, outline);
    if (!raster.slot.texture) continue;
    Vec2 pen = glyph.pen + Vec2{shape.shift * glyph.size, 0};
    // Dividing by the rounded and limited count keeps the glyph's size in units, whatever raster
    // is used.
    Vec2 pixel{glyph.size / float(pixels), glyph.size / float(pixels)};
    if (scale.isExact) {
      pixel = {1 / scale.pixels.x, 1 / scale.pixels.y};
      // Makes the position on the screen whole. With 2 pixels per unit and the origin at pixel
      // 10.3, snap is -0.3; a pen at 3.2 gives 6 - 0.3 = 5.7, and 10.3 + 5.7 = 16.
      pen = (Vec2{std::round(pen.x * scale.pixels.x), std::round(pen.y * scale.pixels.y)} + scale.snap) * pixel;
    }
    const atlas::Slot& slot = raster.slot;
    const Vec2 corner = at + pen + Vec2{float(raster.left), float(raster.top)} * pixel;
    const Rect area{corner.x, corner.y - float(slot.height) * pixel.y, corner.x + float(slot.width) * pixel.x,
                    corner.y};
    const Rect texels{float(slot.x), float(slot.y + slot.height), float(slot.x + slot.width), float(slot.y)};
    // Emoji keep their own colours and take only the alpha, but the colour of a shadow or outline
    // pass replaces this one.
    const Color own = fonts::isEmoji(shape) ? Color{1, 1, 1, glyph.color.a} : glyph.color;
    picture(slot.texture, false, area, texels, color ? *color : own);
  }
}

void Painter::text(const TextLayout& layout, Vec2 at, int units) {
  const TextStyle& style = layout.style();
  if (isHidden(layout.area().inset(-style.size) + at) || state_.color.a <= 0) return;
  const TextScale scale = scaleOf(layout, at);
  if (style.shadow != Vec2()) {
    // Rounded to whole pixels of the raster, so that the snap found for the text also fits its
    // shadow.
    const Vec2 whole{std::round(style.shadow.x * scale.raster), std::round(style.shadow.y * scale.raster)};
    glyphs(layout, scale, at + whole / scale.raster, units, 0, &style.shadowColor);
  }
  if (style.outline > 0) {
    // At least one pixel, so that a thin outline doesn't vanish. The outlines form a pass of their
    // own before the letters; otherwise one could cover the letter beside it.
    const int pixels = std::clamp(int(std::lround(style.outline * scale.raster)), 1, 30);
    glyphs(layout, scale, at, units, pixels, &style.outlineColor);
  }
  glyphs(layout, scale, at, units, 0, nullptr);
}

}  // namespace engine
