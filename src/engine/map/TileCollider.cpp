/*
 * Gives physics the closed tiles of a layer in two forms. parts() merges them into few large
 * shapes for solid collision, block by block through Merger, while find() goes back to the single
 * tiles to report which were touched. Both work in the layer's own space, so find() first brings
 * the other side's shapes there. changed() compares the layer's revision to tell when the merged
 * shapes are out of date.
 */
#include "engine/map/TileCollider.h"

#include <algorithm>
#include <unordered_map>

#include "engine/physics/Shape.h"

namespace engine {
namespace {

// Merged shapes stay within blocks of so many cells a side, so that a removed tile changes few of them.
constexpr int block = 16;
// What covers more cells a side is an area, not a thing, and touches no single tiles.
constexpr float most = 32;

Convex shifted(Convex shape, Cell to) {
  for (Vec2& p : shape.points) p += {float(to.x), float(to.y)};
  return shape;
}

// Tiles with a `box` can be merged; those without one are passed on shape by shape.
struct Closed {
  std::vector<Convex> shapes;
  std::optional<Box> box;  // where that is all of it
};

Closed closedPart(const TileLayer& layer, uint32_t tile) {
  Closed result{layer.shapes(tile), {}};
  if (result.shapes.size() != 1 || result.shapes[0].count != 4) return result;
  const Box box = result.shapes[0].bounds();
  // A rectangle along the axes has each corner on the bounds in both x and y. A diamond fails at
  // (0.5, 0), whose x is neither 0 nor 1. Exact comparison works because the bounds are taken from
  // these same corners.
  for (const Vec2 p : result.shapes[0].corners())
    if ((p.x != box.low.x && p.x != box.high.x) || (p.y != box.low.y && p.y != box.high.y)) return result;
  result.box = box;
  return result;
}

/// Merges the tiles of one block into few large shapes.
class Merger {
public:
  Merger(const TileLayer& layer, std::vector<Convex>& parts) : layer_(layer), parts_(parts) {}

  // Takes cells from `low` up to but without `high`. They must lie in one aligned block, as
  // `done_` has room for no more.
  void add(Cell low, Cell high) {
    high_ = high;
    std::fill(std::begin(done_), std::end(done_), false);
    for (int y = low.y; y < high.y; y++)
      for (int x = low.x; x < high.x; x++)
        if (const uint32_t tile = layer_.stored({x, y}); tile && !done({x, y})) start({x, y}, closed(tile));
  }

private:
  // Greedy: grows from the lowest left cell to the right first, then upwards by whole rows, and
  // marks what it covered so that no tile is used twice.
  void start(Cell from, const Closed& closed) {
    if (!closed.box) {
      for (const Convex& shape : closed.shapes) parts_.push_back(shifted(shape, from));
      return;
    }
    const Box box = *closed.box;
    Cell to{from.x + 1, from.y + 1};
    // Growing sideways needs a box over the full width; otherwise the merged shape would also
    // close the gaps between the tiles.
    if (box.low.x == 0 && box.high.x == 1)
      while (to.x < high_.x && fits({to.x, from.y}, box)) to.x++;
    if (box.low.y == 0 && box.high.y == 1)
      while (to.y < high_.y && rowFits(from.x, to.x, to.y, box)) to.y++;
    for (int y = from.y; y < to.y; y++)
      for (int x = from.x; x < to.x; x++) done({x, y}) = true;
    // The first cell gives the lower edges, the last one the upper. Half-high tiles in cells 3 to
    // 5 of row 0 have to.x = 6 and become (3, 0) to (6, 0.5).
    parts_.push_back(Convex::box({float(from.x) + box.low.x, float(from.y) + box.low.y},
                                 {float(to.x - 1) + box.high.x, float(to.y - 1) + box.high.y}));
  }
  bool rowFits(int from, int to, int y, const Box& box) {
    for (int x = from; x < to; x++)
      if (!fits({x, y}, box)) return false;
    return true;
  }
  bool fits(Cell cell, const Box& box) {
    const uint32_t tile = layer_.stored(cell);
    if (!tile || done(cell)) return false;
    const auto& other = closed(tile).box;
    return other && other->low == box.low && other->high == box.high;
  }
  // The mask gives the place within the block for negative cells too: -1 becomes 15 and -16
  // becomes 0.
  bool& done(Cell cell) { return done_[(cell.y & (block - 1)) * block + (cell.x & (block - 1))]; }
  // Keyed by the stored value with its mirror bits, since a mirrored tile can have another box.
  const Closed& closed(uint32_t tile) {
    const auto known = closed_.find(tile);
    return known != closed_.end() ? known->second : closed_.emplace(tile, closedPart(layer_, tile)).first->second;
  }

  const TileLayer& layer_;
  std::vector<Convex>& parts_;
  std::unordered_map<uint32_t, Closed> closed_;
  Cell high_;
  bool done_[block * block] = {};
};

}  // namespace

void TileCollider::describe(Description& d) {
  Collider::describe(d);
  d.field("eachTile", &TileCollider::eachTile);
}

// Remembers what it saw, so a change is reported once. The layer's revision starts at 1 and
// `revision_` at 0, which makes the first call report one.
bool TileCollider::changed() {
  const unsigned revision = object().get<TileLayer>()->revision();
  const bool same = revision == revision_ && trigger == wasTrigger_;
  revision_ = revision;
  wasTrigger_ = trigger;
  return !same;
}

std::vector<Convex> TileCollider::parts() const {
  std::vector<Convex> parts;
  const auto layer = object().get<TileLayer>();
  if (trigger || !layer) return parts;  // triggers look at single tiles only
  Merger merger(*layer, parts);
  const Cell low = layer->low(), high{low.x + layer->width(), low.y + layer->height()};
  // Rounds down to a multiple of 16, for negatives too: from low.x = -5 the first block is -16 to
  // 0, clipped to -5 to 0. Blocks follow the grid and not the layer's corner.
  for (int y = low.y & -block; y < high.y; y += block)
    for (int x = low.x & -block; x < high.x; x += block)
      merger.add({std::max(x, low.x), std::max(y, low.y)}, {std::min(x + block, high.x), std::min(y + block, high.y)});
  return parts;
}

void TileCollider::find(const std::vector<Convex>& parts, const Box& box, float reach, std::vector<TileTouch>& found) {
  const auto layer = object().get<TileLayer>();
  const Affine inward = Affine::of(object()).inverse();
  const Vec2 middle = inward(box.centre());
  // Here the middle of the other side decides alone; `reach` and `parts` play no role.
  if (trigger && !eachTile) {
    const Cell cell{int(std::floor(middle.x)), int(std::floor(middle.y))};
    const uint32_t tile = layer->stored(cell);
    if (!tile) return;
    for (const Convex& shape : layer->shapes(tile))
      if (shifted(shape, cell).contains(middle)) return found.push_back({this, layer->at(cell), cell});
    return;
  }

  std::vector<Convex> shapes;
  Box area;
  for (const Convex& part : parts) {
    shapes.push_back(inward(part));
    const Box bounds = shapes.back().bounds();
    // A negative reach must not shrink the searched area; it takes effect in the gap test below.
    area.add(bounds.low, std::max(reach, 0.0f));
    area.add(bounds.high, std::max(reach, 0.0f));
  }
  if (area.empty() || std::max(area.size().x, area.size().y) > most) return;
  const auto touches = [&](const Convex& tile) {
    return std::any_of(shapes.begin(), shapes.end(), [&](const Convex& shape) { return gap(shape, tile) < reach; });
  };
  std::optional<TileTouch> nearest;
  float least = 0;
  // Includes the cell that begins exactly at the upper edge: an area from 1.2 to 3.0 visits rows
  // 1, 2 and 3.
  for (int y = int(std::floor(area.low.y)); float(y) <= area.high.y; y++)
    for (int x = int(std::floor(area.low.x)); float(x) <= area.high.x; x++) {
      const Cell cell{x, y};
      const uint32_t tile = layer->stored(cell);
      if (!tile) continue;
      const auto closed = layer->shapes(tile);
      if (std::none_of(closed.begin(), closed.end(), [&](const Convex& c) { return touches(shifted(c, cell)); }))
        continue;
      const TileTouch touch{this, layer->at(cell), cell};
      // Measured from the middle of `box` to that of the cell. On a tie the earlier cell stays,
      // which is the lower one, then the left one.
      const float distance = (Vec2{float(x) + 0.5f, float(y) + 0.5f} - middle).length();
      if (eachTile)
        found.push_back(touch);
      else if (!nearest || distance < least)
        nearest = touch, least = distance;
    }
  if (nearest) found.push_back(*nearest);
}

std::optional<Vec2> TileCollider::wayOut(Vec2 worldPoint) const {
  const auto layer = object().get<TileLayer>();
  const Cell from = layer->cellAt(worldPoint);
  if (trigger || !layer->at(from)) return {};
  constexpr int farthest = 64;
  // Searches square rings outwards. The ring decides first; the squared distance chooses between
  // cells of the same ring.
  for (int far = 1; far <= farthest; far++) {
    std::optional<Cell> nearest;
    const auto distance = [&](Cell c) { return (c.x - from.x) * (c.x - from.x) + (c.y - from.y) * (c.y - from.y); };
    // The top and bottom rows of a ring are walked in full, the others only at their two ends: for
    // far = 2 and y = 1, x is -2 and 2.
    for (int y = -far; y <= far; y++)
      for (int x = -far; x <= far; x += std::abs(y) == far ? 1 : 2 * far)
        if (const Cell cell{from.x + x, from.y + y}; layer->contains(cell) && !layer->at(cell))
          if (!nearest || distance(cell) < distance(*nearest)) nearest = cell;
    if (!nearest) continue;
    // A free cell right beside the point, even diagonally, means that it isn't deep inside, so
    // there is no way out to offer.
    if (far == 1) return {};
    return layer->middle(*nearest).xy();
  }
  return {};
}

}  // namespace engine
