/*
 * Estimates the hidden share of a sprite from a grid of points. The sprites and tiles that cover
 * it are gathered once, with their inverse matrices, and each point is then taken through the
 * world into their coordinates.
 */
#include "engine/map/HiddenPart.h"

#include "engine/map/TileRenderer.h"

namespace engine {
namespace {

// At least one of the two pointers is set; coversOf drops the rest.
struct Cover {
  SpriteRenderer* sprite;
  TileRenderer* tiles;
  Mat4 fromWorld;

  float opacityAt(Vec3 place) const {
    const Vec2 point = fromWorld.point(place).xy();
    return sprite ? sprite->opacityAt(point) : tiles->opacityAt(point);
  }
};

std::vector<Cover> coversOf(SpriteRenderer& picture) {
  std::vector<Cover> covers;
  for (Renderer* r : Renderer::all()) {
    if (!r->covers(picture) || r->object().isBelow(picture.object())) continue;
    const Cover cover{dynamic_cast<SpriteRenderer*>(r), dynamic_cast<TileRenderer*>(r), r->object().world().inverse()};
    if (cover.sprite || cover.tiles) covers.push_back(cover);
  }
  return covers;
}

}  // namespace

float hiddenPart(SpriteRenderer& picture) {
  const std::vector<Cover> covers = coversOf(picture);
  if (covers.empty()) return 0;
  constexpr int steps = 10;
  // Smoke and glass hide nothing.
  constexpr float opaque = 0.8f;
  const Rect area = picture.area();
  int points = 0, hidden = 0;
  for (int i = 0; i < steps * steps; i++) {
    // The middle of a cell: i = 23 is column 3, row 2, so (0.35, 0.25).
    const Vec2 part = Vec2{float(i % steps) + 0.5f, float(i / steps) + 0.5f} / steps;
    const Vec2 point = Vec2{area.left, area.bottom} + area.size() * part;
    // Where the picture itself is transparent, there is nothing to hide, so the point isn't
    // counted.
    if (picture.opacityAt(point) == 0) continue;
    const Vec3 place = picture.object().world().point(Vec3(point));
    points++;
    hidden += std::ranges::any_of(covers, [&](const Cover& cover) { return cover.opacityAt(place) >= opaque; });
  }
  return points == 0 ? 0 : float(hidden) / float(points);
}

}  // namespace engine
