/*
 * Lays out and paints the battle view: the backdrop, the boards that carry both figures, and the
 * shadows under them. The stage script picks the backdrop once at the start, then recomputes the
 * layout at every late update before it offsets the view for the shake. The backdrop takes its
 * horizon from the script's constant, so both measure heights as fractions of the same view.
 * Shadows keep no state but a cache of foot positions, and read the figure's picture, place and
 * board scale at each draw.
 */
#include "battle/BattleStage.h"

#include <cmath>

#include "core/look/Look.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "engine/Picture.h"
#include "model/CharaBox.h"

void BattleGround::draw(Painter& painter) {
  if (!sprite) return;
  // Row 176 of the picture, counted from its top, is the horizon. In a view 1000 high, 400 lie
  // above it and 600 below, so that row lands at y = 100 from the centre, whatever the unit.
  constexpr float horizonRow = 176;
  const look::PixelGrid grid(painter, object());
  const Vec2 size = object().size(), own = sprite.pixels();
  const float above = size.y * (1 - BattleStageScript::horizon), below = size.y * BattleStageScript::horizon;
  // Scaled by whole screen pixels to cover the area, with a margin for the screen shake.
  const float need = std::max({(size.x + 80) / own.x, (above + 40) / horizonRow, (below + 40) / (own.y - horizonRow)});
  const float unit = grid.covering(need);
  const float top = -size.y / 2 + below + horizonRow * unit;
  const Rect area{-own.x * unit / 2, top - own.y * unit, own.x * unit / 2, top}, snapped = grid.snap(area);
  // The snapped rectangle only supplies a shift for the corner; the area keeps its size, so the
  // scale stays the chosen unit.
  painter.sprite(sprite, area + Vec2{snapped.left - area.left, snapped.bottom - area.bottom}, {color});
}

namespace {

/// Where a picture touches the ground, relative to its centre, as fractions of its width.
struct Feet {
  float middle = 0, width = 1;
};

Feet findFeet(const std::string& name) {
  const auto sheet = pictures::load(name);
  if (!sheet || !sheet->frames.empty()) return {};
  const Picture& picture = sheet->picture;
  int left = picture.width, right = -1, end = 0;
  // Rows are read from the bottom up. The first opaque pixel, met while `right` is still -1,
  // limits the search to an eighth of the height above it: in a picture 96 high with its lowest
  // pixel in row 90, rows 90 to 78 count. What sticks out further up doesn't widen the feet.
  for (int y = picture.height - 1; y >= end; y--)
    for (int x = 0; x < picture.width; x++) {
      if (picture.at(x, y).a < 128) continue;
      if (right < 0) end = std::max(y - picture.height / 8, 0);
      left = std::min(left, x), right = std::max(right, x);
    }
  if (right < left) return {};
  const float all = float(picture.width);
  // Opaque columns 30 to 49 of 100 give a middle of 80 / 2 / 100 - 0.5 = -0.1 and a width of 0.2.
  return {float(left + right + 1) / 2 / all - 0.5f, float(right - left + 1) / all};
}

const Feet& feetOf(const Sprite& sprite) {
  static std::map<std::string, Feet> known;
  // The pixels are scanned once for each sprite name. References into a std::map stay valid while
  // it grows, so the result may be returned by reference.
  const auto [feet, isNew] = known.try_emplace(sprite.name());
  if (isNew) feet->second = findFeet(sprite.name());
  return feet->second;
}

}  // namespace

void BattleShadow::draw(Painter& painter) {
  const auto figures = side->children();
  const auto picture = figures.empty() ? nullptr : figures.front()->get<Image>();
  if (!picture || !picture->sprite) return;
  const look::PixelGrid grid(painter, object());
  const Feet& feet = feetOf(picture->sprite);
  const Vec2 size = figures.front()->size();
  const float width = std::clamp(feet.width * size.x * 1.15f, 130.0f, 400.0f);
  // Figures lower than 150 get a proportionally smaller shadow, down to none at all once half its
  // height is below 1.
  const Vec2 half = Vec2{width, object().size().y} / 2 * board->scale().x * std::min(size.y / 150, 1.0f);
  if (half.y < 1) return;
  // The shadow follows a lunge but not a jump.
  const Vec3 way = side->position();
  // The upward share grows with the sideways way: at (20, 30) the shadow rises by 15, at (0, 30)
  // not at all.
  const Vec2 at{feet.middle * size.x + way.x, way.y * std::min(std::abs(way.x) / 40, 1.0f)};
  constexpr int rows = 7;
  for (int i = 0; i < rows; i++) {
    // An ellipse in bands: `y` is a band's middle from -6/7 to 6/7, and its half width is sqrt(1 -
    // y * y), full in the fourth band. Neighbours share an edge before snapping.
    const float y = (float(i) + 0.5f) / rows * 2 - 1, width = half.x * std::sqrt(1 - y * y);
    painter.fill(grid.snap(Rect{-width, half.y * (y - 1.0f / rows), width, half.y * (y + 1.0f / rows)} + at),
                 palette::ink.withAlpha(0.28f));
  }
}

void BattleStageScript::started() {
  // The default backdrop for each element.
  static constexpr const char* homes[] = {"meadow", "volcano", "shore", "forest", "heights", "snow", "ruins",
                                          "desert", "meadow",  "night", "forest", "moon",    "cave"};
  // The first that applies wins: the set scenery, the tower of that mode, the element of the first
  // enemy, the meadow.
  std::string place = scenery;
  if (place.empty() && CommonStatus::battleMode == CommonStatus::BATTLE_MODE_CRISTAL) place = "tower";
  if (place.empty() && CommonStatus::charaBox && !CommonStatus::charaBox->battleEnemys->empty())
    place = homes[size_t(CommonStatus::charaBox->battleEnemys->front()->ele) % std::size(homes)];
  view->child("Ground")->get<Image>()->sprite = sprites::get("Scenery/" + (place.empty() ? "meadow" : place));
  arrange();
}

// Runs every frame, so the boards' own positions and scales are overwritten here; movement has to
// happen on their children.
void BattleStageScript::arrange() {
  const Vec2 size = object().size();
  const float scale = std::clamp(size.y / 1160, 1.0f, 1.12f);
  view->setSize(size);
  for (const char* filling : {"Ground", "WeatherBox"}) view->child(filling)->setSize(size);
  const auto place = [&](const char* board, float x, float feet, float grown) {
    const auto found = view->child(board);
    found->setPosition({x, size.y * (feet - 0.5f)});
    found->setScale({grown, grown, 1});
  };
  constexpr float enemyX = 190, mikataX = -222;
  place("EnemyBoad", enemyX, enemyFeet, scale * 0.86f);
  // A wide figure grows only as far as it fits beside the edge.
  const auto figures = view->child("MikataBoad/MikataImageBoad/Mikata")->children();
  // `room` is twice the distance from the board's centre to the left edge: 720 - 444 = 276 in a
  // view 720 wide. A figure 260 wide may then grow to 1.06, but one wider than the room stays at
  // 1. The clamp needs `scale` to be at least 1, which its own clamp ensures.
  const float width = figures.empty() ? 0 : figures.front()->size().x, room = size.x + 2 * mikataX;
  place("MikataBoad", mikataX, mikataFeet, std::clamp(room / std::max(width, 1.0f), 1.0f, scale));
  place("EnemyFluctBoad", enemyX, enemyFeet, 0.86f);
  place("MikataFluctBoad", mikataX, mikataFeet, 1);
}

void BattleStageScript::late() {
  arrange();
  constexpr Vec2 ways[] = {{1, 0.4f}, {-0.8f, -0.6f}, {0.5f, 0.7f}, {-0.6f, 0.2f}};
  // Decays by frames, not by time, and before use: shake(50) moves the view by 39 at first, within
  // the 40 units of margin that the ground adds on each side. Below 1.5 it drops to 0, which puts
  // the view back exactly in the centre.
  shake_ = shake_ < 1.5f ? 0 : shake_ * 0.78f;
  view->setPosition(ways[size_t(frame_++) % std::size(ways)] * shake_);
}
