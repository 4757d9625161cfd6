#pragma once

#include "core/map/MapSyntax.h"
#include "engine/Math.h"

namespace textmap {

/// Up, right, down, left, as steps in a grid whose rows go down.
inline constexpr struct Step {
  int x, y;
} steps[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};
enum Direction { Up, Right, Down, Left };
Direction directionOf(const Value& value);

/// Columns and rows of an area, from its top left.
struct CellRect {
  int x = 0, y = 0, width = 1, height = 1;
};

struct GridCell {
  const Item* ground = nullptr;
  const Item* wall = nullptr;       // or forest
  std::vector<const Item*> covers;  // tiles, and things whose foot is here
  int level = 0;
  int cliffTop = 0;  // above 0: the cell shows the face of a cliff of that level
  bool passage = false, steps = false;

  /// By wall, cliff or ground.
  bool isTerrainSolid() const;
  /// A door or passage in this cell takes away the collider of what else stands here.
  bool isOpenedThrough(const Item& cover) const;
  /// Also by what stands here for good.
  bool isBlocked() const;
};

/// A thing, object or arrival at its place.
struct Placement {
  const Item* item;
  CellRect cells;
  int group;  // shared by what one letter put at one place
};

/// One island of a map.
struct Area {
  std::string name;
  Position at;
  int width = 0, height = 0;
  int left = 0, bottom = 0;     // in the scene
  const Item* cliff = nullptr;  // the wall that raised ground is made of
  std::vector<GridCell> cells{};
  std::vector<Placement> placements{};

  bool contains(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height; }
  size_t index(int x, int y) const { return size_t(y * width + x); }
  GridCell& cell(int x, int y) { return cells[index(x, y)]; }
  /// Beyond its border an area goes on as it ends.
  const GridCell& nearest(int x, int y) const {
    return cells[index(std::clamp(x, 0, width - 1), std::clamp(y, 0, height - 1))];
  }
  engine::Vec2 middle(const CellRect& rect) const;

  /// Whether the cell is raised above its neighbour on that side, with no steps between them.
  bool hasRim(int x, int y, int direction) const;
  /// Whether a walker gets to the neighbouring cell.
  bool canStep(int x, int y, int direction) const;

  /// Gives the cells that name no ground that of their neighbours.
  void spreadGrounds();
  /// Marks the cells below raised ground as cliff faces, one for each level of difference.
  void addCliffFaces();
  /// A door in the face of a wall is drawn on the wall, not in a gap of it.
  void closeWallsAroundDoors();
};

inline const std::string solidLayer = "物マップ";
/// The layer in which a ground, thing or tile collides or has its behaviours; empty for none.
std::string layerOf(const Item& item);

}  // namespace textmap
