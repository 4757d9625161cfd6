/*
 * Answers what blocks a walker and which steps are possible on a grid of cells, and completes that
 * grid from its items. Three passes write into the cells: missing grounds, faces below raised
 * ground, and walls behind doors. isTerrainSolid reads `ground` without a null check, so the tests
 * for blocking, rims and steps need spreadGrounds to have run first.
 */
#include "core/map/Area.h"

namespace textmap {
namespace {

std::optional<Direction> jumpOf(const GridCell& cell) {
  for (const Item* cover : cell.covers)
    if (const Value* jump = cover->find("jump")) return directionOf(*jump);
  return {};
}

/// The most frequent ground around a cell. What stands on the shore stands on the land.
const Item* groundAround(const Area& area, int x, int y) {
  const GridCell& own = area.nearest(x, y);
  const Item* best = nullptr;
  float bestScore = 0;
  for (const Step step : steps) {
    const Item* ground = area.nearest(x + step.x, y + step.y).ground;
    if (!ground) continue;
    // Open ground starts at 10 and solid ground at 1, so one open neighbour (10 + 1 for itself)
    // beats four solid ones (1 + 4). In a wall or cliff face all start at 10 and the count
    // decides; the lower rank breaks ties.
    float score = (own.wall || own.cliffTop || !ground->flag("solid") ? 10 : 1) - ground->number("rank", 0) / 1000;
    for (const Step other : steps) score += area.nearest(x + other.x, y + other.y).ground == ground;
    if (score > bestScore) {
      best = ground;
      bestScore = score;
    }
  }
  return best;
}

}  // namespace

Direction directionOf(const Value& value) {
  constexpr std::string_view names[] = {"up", "right", "down", "left"};
  const auto found = std::ranges::find(names, value.text);
  if (found == std::end(names)) throw MapError(value.at, "expected up, right, down or left");
  // The names stand in the order of the enum, so the position found is the Direction.
  return Direction(found - names);
}

std::string layerOf(const Item& item) {
  if (const Value* layer = item.find("layer")) return layer->text;
  const bool solid = item.kind == "ground" ? item.flag("solid") : !item.flag("open");
  return solid ? solidLayer : "";
}

bool GridCell::isTerrainSolid() const { return !passage && (wall || cliffTop || ground->flag("solid")); }

bool GridCell::isOpenedThrough(const Item& cover) const { return passage && cover.kind == "thing"; }

bool GridCell::isBlocked() const {
  return isTerrainSolid() || std::ranges::any_of(covers, [&](const Item* cover) {
           return layerOf(*cover) == solidLayer && !isOpenedThrough(*cover) && !cover->flag("removable") &&
                  !cover->find("jump");
         });
}

engine::Vec2 Area::middle(const CellRect& rect) const {
  return {float(left + rect.x) + float(rect.width) / 2, float(bottom + height - rect.y) - float(rect.height) / 2};
}

bool Area::hasRim(int x, int y, int direction) const {
  const GridCell &own = nearest(x, y), &other = nearest(x + steps[direction].x, y + steps[direction].y);
  return own.level > other.level && !own.steps && !other.steps && !other.isTerrainSolid();
}

bool Area::canStep(int x, int y, int direction) const {
  const int toX = x + steps[direction].x, toY = y + steps[direction].y, back = (direction + 2) % 4;
  if (!contains(toX, toY) || nearest(toX, toY).isBlocked()) return false;
  const auto ledge = jumpOf(nearest(toX, toY)), ledgeHere = jumpOf(nearest(x, y));
  // A ledge can be entered and left only in its own direction. The rims are then checked from both
  // cells, which bars climbing as well as dropping.
  if ((ledge && *ledge != direction) || (ledgeHere && *ledgeHere != direction)) return false;
  return !hasRim(x, y, direction) && !hasRim(toX, toY, back);
}

void Area::spreadGrounds() {
  while (true) {
    // Finds are kept apart until the round ends, so ground grows one cell per round, whatever the
    // scan order.
    std::vector<std::pair<size_t, const Item*>> found;
    for (int y = 0; y < height; y++)
      for (int x = 0; x < width; x++)
        if (const Item* ground = cell(x, y).ground ? nullptr : groundAround(*this, x, y))
          found.emplace_back(index(x, y), ground);
    if (found.empty()) break;
    for (const auto& [where, ground] : found) cells[where].ground = ground;
  }
  if (!cells[0].ground) throw MapError(at, "the area has no ground");
}

void Area::addCliffFaces() {
  for (int y = 0; y < height; y++)
    for (int x = 0; x < width; x++) {
      const int top = cell(x, y).level;
      // Level 2 above level 0 marks two cells: 2 >= 1 and 2 >= 2 hold, 2 >= 3 does not. Where
      // cliffs overlap, the highest stays.
      for (int below = 1; y + below < height && top - cell(x, y + below).level >= below; below++)
        cell(x, y + below).cliffTop = std::max(cell(x, y + below).cliffTop, top);
    }
  // A ledge takes the place of the face: the raised ground runs up to it.
  for (GridCell& one : cells)
    if (one.cliffTop && jumpOf(one)) one.level = std::exchange(one.cliffTop, 0);
}

void Area::closeWallsAroundDoors() {
  for (int y = 0; y < height; y++)
    for (int x = 0; x < width; x++) {
      const Item* wall = y > 0 ? cell(x, y - 1).wall : nullptr;
      if (!wall || wall->kind != "wall" || cell(x, y).wall || !cell(x, y).passage) continue;
      int end = x;
      while (end < width && cell(end, y).passage) end++;
      // This relies on going left to right: with walls at 3 and 6 and a door at 4 and 5, cell 4 is
      // filled first and then serves as the left wall of cell 5.
      if (nearest(x - 1, y).wall == wall && nearest(end, y).wall == wall) cell(x, y).wall = wall;
    }
}

}  // namespace textmap
