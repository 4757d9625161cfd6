#include "core/map/Sights.h"

#include <cstdlib>

namespace textmap {
namespace {

/// The trainer who looks out of this sight box: the one it names, or the one who stands where it does.
const Placement* watcherOf(const Area& area, const Placement& sight) {
  const Value* parent = sight.item->find("parent");
  const std::string name = parent ? parent->text.substr(parent->text.starts_with('@')) : "";
  const Placement* found = nullptr;
  for (const Placement& other : area.placements) {
    if (&other == &sight || other.item->text("in") != "NPCBox" || other.item->text("template") == "Field/BattleAye")
      continue;
    if (parent ? other.item->text("name") != name : other.group != sight.group) continue;
    if (!found || other.group == sight.group) found = &other;
  }
  return found;
}

std::vector<CellRect> cellsOf(const Placement& sight, const CellRect& watcher) {
  std::vector<CellRect> cells;
  if (const Value* reach = sight.item->find("reach")) {
    const Step step = steps[sight.item->find("toward") ? directionOf(*sight.item->find("toward")) : Down];
    for (int i = 1; i <= int(reach->number()); i++) cells.push_back({watcher.x + i * step.x, watcher.y + i * step.y});
    return cells;
  }
  for (int y = 0; y < sight.cells.height; y++)
    for (int x = 0; x < sight.cells.width; x++) cells.push_back({sight.cells.x + x, sight.cells.y + y});
  return cells;
}

/// Trainers walk straight up to the player, the longer way first, and don't go round what stands between.
bool canWalkTo(const Area& area, CellRect from, const CellRect& to) {
  while (std::abs(to.x - from.x) + std::abs(to.y - from.y) > 1) {
    const bool isSideways = std::abs(to.x - from.x) > std::abs(to.y - from.y);
    from.x += isSideways ? (to.x > from.x ? 1 : -1) : 0;
    from.y += isSideways ? 0 : (to.y > from.y ? 1 : -1);
    if (area.nearest(from.x, from.y).isBlocked()) return false;
  }
  return true;
}

/// The way in which a cell carries the player, or lets him jump down.
std::optional<Direction> currentOf(const GridCell& cell) {
  std::vector<const Item*> items = cell.covers;
  items.push_back(cell.ground);
  for (const Item* item : items)
    for (const Value& part : item->arguments)
      for (const Value& field : part.items)
        if (part.isComponent() && field.key == "moveDirect") return directionOf(field);
  return {};
}

/// Whether a slide, a jet or a ledge brings the player to this cell.
bool endsCurrent(const Area& area, const CellRect& cell) {
  if (currentOf(area.nearest(cell.x, cell.y))) return false;
  for (int side = 0; side < 4; side++)
    if (currentOf(area.nearest(cell.x - steps[side].x, cell.y - steps[side].y)) == Direction(side)) return true;
  return false;
}

}  // namespace

std::vector<std::string> findBlockedSights(const Layout& layout) {
  std::vector<std::string> problems;
  for (const Area& area : layout.areas)
    for (const Placement& sight : area.placements) {
      if (sight.item->text("template") != "Field/BattleAye") continue;
      const Placement* watcher = watcherOf(area, sight);
      if (!watcher) continue;
      for (const CellRect& cell : cellsOf(sight, watcher->cells)) {
        if (!area.contains(cell.x, cell.y) || area.nearest(cell.x, cell.y).isBlocked()) continue;
        const char* fault = !canWalkTo(area, watcher->cells, cell) ? "would walk into something on the way there"
                            : endsCurrent(area, cell) ? "would stand in the way of all who slide or jump down to it"
                                                      : nullptr;
        if (!fault) continue;
        problems.push_back(
            fmt::format("{}: {} sees column {}, row {} of the area {}, but {}; shorten the sight or "
                        "clear the way",
                        sight.item->at.text(), watcher->item->text("name"), cell.x + 1, cell.y + 1, area.name, fault));
        break;
      }
    }
  return problems;
}

}  // namespace textmap
