/*
 * Keeps a rectangle of tile numbers that may begin at any cell, negative ones included. Reading
 * outside it gives 0, writing there is logged and ignored. Changes raise the revision, by which
 * users such as TileCollider notice them.
 */
#include "engine/map/TileLayer.h"

#include "engine/Log.h"

namespace engine {

void TileLayer::fill(Cell low, int width, int height, std::vector<uint32_t> tiles) {
  if (tiles.size() != size_t(width) * size_t(height)) throw std::invalid_argument("a tile layer of the wrong size");
  low_ = low;
  width_ = width;
  height_ = height;
  tiles_ = std::move(tiles);
  revision_++;
}

bool TileLayer::contains(Cell cell) const {
  return cell.x >= low_.x && cell.y >= low_.y && cell.x < low_.x + width_ && cell.y < low_.y + height_;
}

uint32_t TileLayer::stored(Cell cell) const { return contains(cell) ? tiles_[index(cell)] : 0; }

void TileLayer::set(Cell cell, uint32_t tile) {
  if (!contains(cell)) {
    log::warning("{} has no cell {}, {}", object().name(), cell.x, cell.y);
    return;
  }
  // Writing the value that is already there leaves the revision alone, so the collider doesn't
  // merge its shapes again for nothing.
  if (std::exchange(tiles_[index(cell)], tile) != tile) revision_++;
}

Cell TileLayer::cellAt(Vec2 worldPoint) const {
  const Vec3 p = object().world().inverse().point(worldPoint);
  // A cast alone would round towards zero and put -0.3 into cell 0 instead of -1.
  return {int(std::floor(p.x)), int(std::floor(p.y))};
}

Vec3 TileLayer::middle(Cell cell) const { return object().world().point({float(cell.x) + 0.5f, float(cell.y) + 0.5f}); }

}  // namespace engine
