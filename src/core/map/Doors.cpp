/*
 * Works out where one comes into a scene and where its doors lead, and checks that objects and
 * trigger tiles can be walked to. entranceOf gives the place and facing of one entrance, and
 * DoorTargets compares such entrances to find a door's partner. findUnreachable has Reach sort the
 * entrances into starts, flood the cells from them and follow inner doors by way of DoorTargets;
 * then it lists what stayed untouched.
 */
#include "core/map/Doors.h"

#include "engine/Log.h"

namespace textmap {
namespace {

using engine::MapEntrance;
using engine::Vec2;

/// The side on which a door is left: away from the area's border, else the first that is free.
Direction wayOut(const Area& area, const Placement& door) {
  if (const Value* out = door.item->find("out")) return directionOf(*out);
  if (!isDoor(*door.item)) return Down;
  const CellRect& r = door.cells;
  // A door in the first or last column, or one taller than wide, tries the sides first. The test
  // for width comes last and wins: a door of 2 by 1 cells in column 0 still tries Down first.
  std::vector<Direction> order = {Down, Up, Right, Left};
  if (r.x == 0 || r.x + r.width == area.width || r.height > r.width) order = {Right, Left, Down, Up};
  if (r.width > r.height) order = {Down, Up, Right, Left};
  for (const Direction side : order) {
    // Tests one cell, in the middle of that side. For a door 3 wide at x = 4 this is column 5 when
    // it looks up or down.
    const int x = side == Left ? r.x : side == Right ? r.x + r.width - 1 : r.x + r.width / 2;
    const int y = side == Up ? r.y : side == Down ? r.y + r.height - 1 : r.y + r.height / 2;
    if (area.canStep(x, y, side)) return side;
  }
  return Down;
}

bool isEntrance(const Item& item) { return isDoor(item) || item.kind == "arrival"; }

/// Which cells a walker gets to from the entrances of the scene, also through inner doors.
class Reach {
public:
  // Sorts the entrances into doors_ and others_. An arrival that an inner door names is no start
  // of its own, for then it would count as reached even if nobody can get to that door. Doors with
  // `arrive` are left out as well, since entrancesOf doesn't offer them as a partner.
  explicit Reach(const Layout& layout) : layout_(layout), targets_(layout) {
    std::set<std::string> innerTargets;
    for (const Area& area : layout.areas) {
      reached_[&area].resize(area.cells.size());
      for (const Placement& placement : area.placements)
        if (isInnerDoor(*placement.item) && placement.item->find("arrive"))
          innerTargets.insert(placement.item->text("arrive"));
    }
    for (const Area& area : layout.areas)
      for (const Placement& placement : area.placements) {
        const Item& item = *placement.item;
        const Vec2 place = entranceOf(area, placement).place;
        if (isDoor(item) && !isInnerDoor(item) && !item.find("arrive"))
          (item.flag("unreached") ? others_ : doors_).push_back(place);
        if (item.kind == "pin" || (item.kind == "arrival" && !innerTargets.contains(item.text("label"))))
          others_.push_back(place);
      }
  }

  /// Where the doors from other scenes come in.
  const std::vector<Vec2>& doors() const { return doors_; }
  /// Starts, pins, arrivals, and doors that are meant to lie apart.
  const std::vector<Vec2>& others() const { return others_; }

  // Forgets the last result, then floods from the starts. A flood may reach further inner doors,
  // so the passes repeat until one takes no new door; `taken` has each door followed once, which
  // also ends loops between doors.
  void spreadFrom(const std::vector<Vec2>& starts) {
    for (auto& [area, reached] : reached_) reached.assign(reached.size(), false);
    for (const Vec2 start : starts) flood(start);
    std::set<const Placement*> taken;
    for (size_t before = 1; before != taken.size();) {
      before = taken.size();
      for (const Area& area : layout_.areas)
        for (const Placement& door : area.placements)
          if (isInnerDoor(*door.item) && touches(area, door.cells, 0) && taken.insert(&door).second) follow(area, door);
    }
  }

  /// A reached cell within the rectangle, or up to `margin` cells straight beside it.
  bool touches(const Area& area, const CellRect& r, int margin) const {
    for (int y = r.y - margin; y < r.y + r.height + margin; y++)
      for (int x = r.x - margin; x < r.x + r.width + margin; x++) {
        // Corners don't count: around a single cell with a margin of 1, five cells are tested, not
        // nine.
        const bool isCorner = (x < r.x || x >= r.x + r.width) && (y < r.y || y >= r.y + r.height);
        if (!isCorner && area.contains(x, y) && reached_.at(&area)[area.index(x, y)]) return true;
      }
    return false;
  }

private:
  bool isInnerDoor(const Item& item) const { return item.text("door") == layout_.scene; }

  void follow(const Area& area, const Placement& door) {
    try {
      flood(targets_.find(area, door).value().place);
    } catch (const MapError&) {
      // Reported where the door is made.
    }
  }

  // The place is in scene units with y upwards, while rows count downwards. In an area of height
  // 10 with bottom 0, y = 2.5 lies in row 0 + 10 - 1 - 2 = 7. Areas that don't contain the place
  // are skipped.
  void flood(Vec2 from) {
    for (const Area& area : layout_.areas) {
      const Step first{int(std::floor(from.x)) - area.left, area.bottom + area.height - 1 - int(std::floor(from.y))};
      if (!area.contains(first.x, first.y)) continue;
      auto& reached = reached_[&area];
      for (std::vector<Step> open{first}; !open.empty();) {
        const auto [x, y] = open.back();
        open.pop_back();
        // A cell can be pushed from several neighbours before it is taken up, so the test belongs
        // here.
        if (reached[area.index(x, y)]) continue;
        reached[area.index(x, y)] = true;
        // The new cell is used as an index without another check, so canStep has to refuse steps
        // out of the area.
        for (int side = 0; side < 4; side++)
          if (area.canStep(x, y, side)) open.push_back({x + steps[side].x, y + steps[side].y});
      }
    }
  }

  const Layout& layout_;
  DoorTargets targets_;
  std::vector<Vec2> doors_, others_;
  std::map<const Area*, std::vector<bool>> reached_;
};

std::vector<std::string> unreachedBy(const Reach& reach, const Layout& layout) {
  std::vector<std::string> problems;
  const auto report = [&](const Item& item, const Area& area, const CellRect& cells) {
    problems.push_back(fmt::format("{}: no way leads to column {}, row {} of {}", item.at.text(), cells.x + 1,
                                   cells.y + 1, area.name));
  };
  for (const Area& area : layout.areas) {
    for (const Placement& placement : area.placements) {
      const Item& item = *placement.item;
      if (item.kind != "object" || item.flag("unreached")) continue;
      // A door must be stepped on, hence no margin; for other objects it is enough to stand beside
      // them.
      if (!reach.touches(area, placement.cells, isDoor(item) ? 0 : 1)) report(item, area, placement.cells);
    }
    std::map<const Item*, std::optional<CellRect>> unreached;  // by kind of tile; empty once one is reached
    for (int y = 0; y < area.height; y++)
      for (int x = 0; x < area.width; x++)
        for (const Item* cover : area.nearest(x, y).covers) {
          if (cover->kind != "tile" || layerOf(*cover) == solidLayer) continue;
          // try_emplace keeps the first cell met, which is the one reported. Once reset, the entry
          // stays in the map empty, so later unreached cells of the same tile can't bring it back.
          auto& where = unreached.try_emplace(cover, CellRect{x, y}).first->second;
          if (reach.touches(area, {x, y}, 0)) where.reset();
        }
    for (const auto& [tile, where] : unreached)
      if (where) report(*tile, area, *where);
  }
  return problems;
}

}  // namespace

bool isDoor(const Item& item) { return item.find("door"); }

MapEntrance entranceOf(const Area& area, const Placement& placement) {
  const Item& item = *placement.item;
  const Direction out = wayOut(area, placement);
  Vec2 place = area.middle(placement.cells);
  if (isDoor(item)) {
    // Moves from the middle of the door to the middle of the cell in front of it: half the door
    // and half a cell. A door 1 wide gives (1 + 1) / 2 = 1 cell, one 3 wide gives 2. The y is
    // subtracted because steps count rows downwards.
    place.x += float(steps[out].x * (placement.cells.width + 1)) / 2;
    place.y -= float(steps[out].y * (placement.cells.height + 1)) / 2;
    if (out == Up) place.y += 0.15f;  // the feet are below the middle, and must not touch the door
  }
  return {item.text("label"), item.text("door"), place, out};
}

std::vector<MapEntrance> entrancesOf(const Layout& layout) {
  std::vector<MapEntrance> all;
  // A door with `arrive` leads out but is no place to come in by, so it can't be found as a
  // partner.
  for (const Area& area : layout.areas)
    for (const Placement& placement : area.placements)
      if (isEntrance(*placement.item) && !placement.item->find("arrive")) all.push_back(entranceOf(area, placement));
  return all;
}

const std::vector<MapEntrance>& DoorTargets::entrancesIn(const std::string& scene) {
  // Each scene is worked out once. Its map source is preferred and laid out afresh; without one,
  // the entrances come from the map file. The scene at hand is put in by the constructor.
  if (!known_.contains(scene))
    known_[scene] =
        engine::mapText(scene + ".map") ? entrancesOf(Layout(scene)) : engine::MapFile::read(scene).entrances;
  return known_[scene];
}

std::optional<MapEntrance> DoorTargets::find(const Area& area, const Placement& door) {
  const Item& item = *door.item;
  const MapEntrance own = entranceOf(area, door);
  if (!engine::MapFile::exists(own.scene)) {
    if (item.flag("later")) return {};
    throw MapError(item.at, "there is no map " + own.scene + "; mark the door later if it is not built yet");
  }
  const Value* arrive = item.find("arrive");
  std::vector<MapEntrance> partners;
  for (const MapEntrance& other : entrancesIn(own.scene)) {
    // Matters for doors within one scene, where the list also holds the door itself. Two such
    // doors with the same label are each other's partners.
    const bool isItself = own.scene == scene_ && other.place == own.place;
    // With `arrive` the label alone decides. Otherwise the partner must lead back to this scene
    // and bear the same label.
    if (arrive ? other.label == arrive->text : other.scene == scene_ && other.label == own.label && !isItself)
      partners.push_back(other);
  }
  if (partners.size() == 1) return partners[0];
  const std::string wanted =
      arrive ? "arrivals called " + arrive->text : fmt::format("other doors to {} labelled \"{}\"", scene_, own.label);
  throw MapError(item.at,
                 fmt::format("the door needs one partner, but {} has {} {}", own.scene, partners.size(), wanted));
}

std::vector<std::string> findUnreachable(const Layout& layout) {
  Reach reach(layout);
  if (reach.doors().empty()) {
    if (reach.others().empty()) return {layout.scene + ".map: the scene has no door, start or arrival"};
    // Without a door from another scene, the starts, pins and arrivals together have to reach
    // everything.
    reach.spreadFrom(reach.others());
    return unreachedBy(reach, layout);
  }
  // One of the doors must lead to everything, the other doors included: two halves that don't join are a fault.
  std::optional<std::vector<std::string>> fewest;
  for (const Vec2 door : reach.doors()) {
    // The other starts join in with every door tried, so what they reach is not held against it.
    // The door that leaves the fewest problems gives the report, and a door that leaves none ends
    // the search.
    std::vector<Vec2> starts = reach.others();
    starts.push_back(door);
    reach.spreadFrom(starts);
    if (auto problems = unreachedBy(reach, layout); !fewest || problems.size() < fewest->size()) fewest = problems;
    if (fewest->empty()) break;
  }
  return *fewest;
}

}  // namespace textmap
