/*
 * Paints the part of a layer that the painter sees, one sprite for each filled cell. draw() first
 * forgets which frames were due; spriteOf() then picks one when a kind first comes up and keeps
 * it, so its tiles stay in step. Sprites are fetched once for each tile number and kept.
 */
#include "engine/map/TileRenderer.h"

#include "engine/Time.h"

namespace engine {
namespace {

/// Which frame of an animation is due; all tiles of a kind move together.
size_t frameAt(const std::vector<TileKind::Look>& looks, double time) {
  double length = 0;
  for (const auto& look : looks) length += look.seconds;
  if (looks.size() < 2 || length <= 0) return 0;
  // With looks of 0.2 and 0.3 seconds, time 1.3 leaves 0.3; taking off the first 0.2 leads to
  // frame 1. The loop below stops at the last look even if rounding leaves a little time over.
  time = std::fmod(time, length);
  size_t i = 0;
  while (i + 1 < looks.size() && time >= looks[i].seconds) time -= looks[i++].seconds;
  return i;
}

/// From a cell drawn at (0, 0) to its place with x and y exchanged.
Mat4 exchanged(Vec2 cell) {
  Mat4 m;
  // Column by column, this takes (x, y) to (cell.x + 1 - y, cell.y + 1 - x), the same exchange as
  // in TileKind::shapesOf. The two must agree, or pictures and closed shapes drift apart.
  m.m[0] = m.m[5] = 0;
  m.m[1] = m.m[4] = -1;
  m.m[12] = cell.x + 1;
  m.m[13] = cell.y + 1;
  return m;
}

}  // namespace

Rect TileRenderer::area() const {
  const TileLayer& l = layer();
  const Vec2 low{float(l.low().x), float(l.low().y)};
  return {low.x, low.y, low.x + float(l.width()), low.y + float(l.height())};
}

const Sprite& TileRenderer::spriteOf(int number) {
  static const Sprite nothing;
  const TileMap& map = layer().map();
  const TileKind* kind = map.kind(number);
  if (!kind || kind->looks.empty()) return nothing;
  // Growing moves the entries, but their sprite lists keep their storage, so `now` pointers stay
  // valid.
  if (looks_.size() < map.kinds.size()) looks_.resize(map.kinds.size());
  Look& look = looks_[size_t(number)];
  if (look.sprites.empty())
    for (const auto& one : kind->looks)
      look.sprites.push_back(one.picture.empty() ? Sprite() : sprites::get(one.picture, one.frame));
  if (!look.now) look.now = &look.sprites[frameAt(kind->looks, Time::now())];
  return *look.now;
}

float TileRenderer::opacityAt(Vec2 point) {
  const Cell cell{int(std::floor(point.x)), int(std::floor(point.y))};
  const int number = layer().at(cell);
  const Sprite& sprite = spriteOf(number);
  // The sprite is asked by distance from the cell's upper edge: a point a quarter up the cell
  // gives y = 0.75.
  return number && sprite ? color.a * sprite.alphaAt({point.x - float(cell.x), float(cell.y + 1) - point.y}) : 0;
}

void TileRenderer::draw(Painter& painter) {
  const TileLayer& l = layer();
  const Rect all = area(), seen = painter.seen();
  // Cut to the layer as well as to the view, so a layer out of sight leaves an empty range and the
  // loops do nothing.
  const int left = int(std::floor(std::max(all.left, seen.left))),
            right = int(std::min(all.right, std::ceil(seen.right)));
  const int low = int(std::floor(std::max(all.bottom, seen.bottom))),
            high = int(std::min(all.top, std::ceil(seen.top)));
  for (Look& look : looks_) look.now = nullptr;
  for (int y = high - 1; y >= low; y--)
    for (int x = left; x < right; x++) {
      const uint32_t stored = l.stored({x, y});
      if (!stored) continue;
      const Sprite& sprite = spriteOf(int(stored & tile::number));
      if (!sprite) continue;
      const Vec2 cell{float(x), float(y)};
      SpriteLook how;
      how.color = color;
      how.flipX = stored & tile::mirrorX;
      how.flipY = stored & tile::mirrorY;
      // Exchange, then mirrorX, takes (x, y) to (y, 1 - x); so does mirrorY followed by the
      // exchange.
      if (stored & tile::swapXY) {
        // Mirrored after the exchange, so the other way round before it.
        std::swap(how.flipX, how.flipY);
        const Mat4 place = object().world() * exchanged(cell);
        const Painter::At at(painter, place);
        painter.sprite(sprite, {0, 0, 1, 1}, how);
      } else {
        painter.sprite(sprite, {cell.x, cell.y, cell.x + 1, cell.y + 1}, how);
      }
    }
}

}  // namespace engine
