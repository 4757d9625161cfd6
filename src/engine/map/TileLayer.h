#pragma once

#include <cstdint>
#include <vector>

#include "engine/map/TileMap.h"

namespace engine {

struct Cell {
  int x = 0, y = 0;
  auto operator<=>(const Cell&) const = default;
};

/// A grid of tile numbers; 0 is an empty cell. Cell (x, y) covers the square from (x, y) to (x + 1, y + 1) of the
/// object's space, so "cell + 0.5" is its middle.
class TileLayer : public Component {
public:
  /// Row by row, the lowest first.
  void fill(Cell low, int width, int height, std::vector<uint32_t> tiles);
  Cell low() const { return low_; }
  int width() const { return width_; }
  int height() const { return height_; }
  bool contains(Cell cell) const;

  int at(Cell cell) const { return int(stored(cell) & tile::number); }
  uint32_t stored(Cell cell) const;
  /// Only within the area that was filled.
  void set(Cell cell, uint32_t tile);
  void remove(Cell cell) { set(cell, 0); }

  Cell cellAt(Vec2 worldPoint) const;
  Vec3 middle(Cell cell) const;  // in the world

  TileMap& map() const {
    if (!map_) map_ = object().getUpwards<TileMap>();
    return *map_;
  }
  template <class T>
  Ref<T> behaviour(int tile) const {
    const auto holder = map().behaviours(tile);
    return holder ? holder->get<T>() : Ref<T>();
  }
  /// The closed parts of a stored tile, within a cell at (0, 0).
  std::vector<Convex> shapes(uint32_t tile) const {
    const TileKind* kind = map().kind(int(tile & tile::number));
    return kind ? kind->shapesOf(tile) : std::vector<Convex>();
  }

  /// Grows with each change.
  unsigned revision() const { return revision_; }

private:
  size_t index(Cell cell) const { return size_t(cell.y - low_.y) * size_t(width_) + size_t(cell.x - low_.x); }

  mutable Ref<TileMap> map_;
  Cell low_;
  int width_ = 0, height_ = 0;
  std::vector<uint32_t> tiles_;
  unsigned revision_ = 1;
};

}  // namespace engine
