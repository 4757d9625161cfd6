/*
 * Paints each cell of an area as tiles of pixels, one per animation frame, split into what lies
 * under the figures and what covers them. The constructor prepares the shared data: one item per
 * wall name, grounds sorted by rank with a bit mask for each cell, and the stamps that touch each
 * cell. paint() then lays grounds, cliffs, walls and stamps over one another, and this order
 * decides what hides what. Masks of the nine cells around a place give the edges their shape.
 * frame_ and frameCount_ are shared while painting, so a painter works on one cell at a time.
 */
#include "core/map/AreaPainter.h"

namespace textmap {
namespace {

const Value& required(const Item& item, std::string_view key) {
  const Value* value = item.find(key);
  if (!value) throw MapError(item.at, item.kind + " needs the option " + std::string(key));
  return *value;
}

const Value& pictureNames(const Item& item) {
  return item.find("picture") ? *item.find("picture") : required(item, "name");
}

}  // namespace

Step pixelFootOf(const Placement& thing) {
  const Value* offset = thing.item->find("offset");
  const auto by = offset ? offset->numbers(2) : std::vector<float>{0, 0};
  const CellRect& r = thing.cells;
  // Offsets count in tiles and their second number points up: 0.5 and 1 move the foot half a tile
  // right and a whole tile up.
  return {r.x * tileSize + r.width * tileSize / 2 + int(std::lround(by[0] * tileSize)),
          (r.y + r.height) * tileSize - int(std::lround(by[1] * tileSize))};
}

AreaPainter::AreaPainter(const Area& area, const Legend& legend, MapPictures& pictures)
    : area_(area), legend_(legend), pictures_(pictures), stamps_(area.cells.size()) {
  for (const GridCell& cell : area.cells)
    cellWalls_.push_back(cell.wall && cell.wall->kind == "wall" ? wallLike(cell.wall) : nullptr);
  rankGrounds();
  addFlatThings();
  addForest();
}

/// A false wall is painted as one with the real ones of its name.
const Item* AreaPainter::wallLike(const Item* wall) {
  for (const Item* known : walls_)
    if (known == wall || known->text("name") == wall->text("name")) return known;
  return walls_.emplace_back(wall);
}

void AreaPainter::rankGrounds() {
  const auto placeOf = [&](const Item* item) {
    const auto same = std::ranges::find(grounds_, item, &Ground::item);
    if (same != grounds_.end()) return size_t(same - grounds_.begin());
    // Uses of one ground that differ only in what they do, such as water to wade in, have no edge between them.
    const Variants* pictures = &pictures_.find(pictureNames(*item));
    const auto looksAlike = [&](const Ground& known) {
      return known.pictures == pictures && known.item->text("name") == item->text("name");
    };
    // Without a match this gives grounds_.size(), which tells the loop below to add the ground.
    return size_t(std::ranges::find_if(grounds_, looksAlike) - grounds_.begin());
  };
  for (const GridCell& cell : area_.cells)
    if (placeOf(cell.ground) == grounds_.size())
      grounds_.push_back({cell.ground, &pictures_.find(pictureNames(*cell.ground)), &edgeOf(*cell.ground, "edge")});
  if (grounds_.size() > 64) throw MapError(area_.at, "an area can have 64 grounds");
  // This comes before ranks_ is filled, because from here on a ground's position is its rank.
  // Equal ranks keep the order in which the cells first named them.
  std::ranges::stable_sort(grounds_, {}, [](const Ground& ground) { return ground.item->number("rank", 0); });
  std::vector<uint64_t> carriers(grounds_.size());
  for (size_t upper = 0; upper < grounds_.size(); upper++)
    for (size_t lower = 0; lower < upper; lower++)
      if (grounds_[upper].item->text("on") == grounds_[lower].item->text("name")) carriers[upper] |= 1ull << lower;
  for (const GridCell& cell : area_.cells) ranks_.push_back(uint8_t(placeOf(cell.ground)));

  // A ground goes on beneath its higher neighbours, so that only these draw an edge.
  for (int y = 0; y < area_.height; y++)
    for (int x = 0; x < area_.width; x++) {
      const uint8_t own = ranks_[area_.index(x, y)];
      uint64_t& under = under_.emplace_back(carriers[own]);
      around(x, y, [&](int column, int row) {
        // A cell of rank 2 with neighbours of rank 0 and 3 gets bits 0 and 2, thus 5, besides the
        // bits of grounds it is laid `on`. The neighbour of rank 3 gets bit 2 in its turn.
        if (const uint8_t rank = ranks_[area_.index(column, row)]; rank <= own) under |= 1ull << rank;
        return false;
      });
    }
}

void AreaPainter::addFlatThings() {
  std::vector<const Placement*> things;
  for (const Placement& placement : area_.placements)
    if (placement.item->kind == "thing" && (placement.item->flag("flat") || placement.item->flag("overhead")))
      things.push_back(&placement);
  std::ranges::stable_sort(things, {}, [](const Placement* thing) { return thing->cells.y; });
  for (const Placement& placement : area_.placements)
    if (placement.item->flag("shadow")) addShadow(placement.cells);
  for (const Placement* thing : things) {
    const Variant& picture = pictures_.of(*thing->item, area_, thing->cells.x, thing->cells.y);
    const Step foot = pixelFootOf(*thing);
    const int top = foot.y - picture.frames[0].height;
    // An overhead thing covers figures down to its foot; for a flat one the limit is its own top,
    // so no row of it does.
    addStamp(
        {&picture, foot.x - picture.frames[0].width / 2, top, thing->item->flag("overhead") ? foot.y : top, false});
  }
}

/// The light comes from the upper left.
void AreaPainter::addShadow(const CellRect& foot) {
  const art::Drawing shade(foot.width * tileSize + 2, foot.height * tileSize + 2, '_');
  const int top = foot.y * tileSize + 1;
  // The stamp points into shadows_, so that container must not move its elements as it grows. The
  // shade ends 6 pixels right of the foot (4 + 2) and 3 below it (1 + 2).
  addStamp({&shadows_.emplace_back(Variant{"", 0, {shade}}), foot.x * tileSize + 4, top, top, false});
}

bool AreaPainter::isForest(int x, int y) const {
  const Item* wall = area_.nearest(x, y).wall;
  return wall && wall->kind == "forest";
}

/// A tree on every other cell, also beyond the border, whose crowns reach into the area.
void AreaPainter::addForest() {
  for (int y = 0; y < area_.height + 3; y++)
    for (int x = -1; x <= area_.width; x++) {
      // Cells with an odd sum stay empty only if forest is beside them, so a strip one cell wide
      // has a tree in every row. For x = -1 the remainder can be -1, which still counts as odd
      // here.
      if (!isForest(x, y) || ((x + y) % 2 && (isForest(x - 1, y) || isForest(x + 1, y)))) continue;
      const uint32_t chance = hashOf(x, y, 3);
      const Variants& trees = pictures_.find(pictureNames(*area_.nearest(x, y).wall));
      const Variant& tree = trees.at((x + int(chance % 3)) / 4, (y + int(chance / 3 % 3)) / 3);  // in groves
      const int left = x * tileSize + (tileSize - tree.frames[0].width) / 2 + int(chance / 16 % 5) - 2;
      const int top = (y + 1) * tileSize - tree.frames[0].height - int(chance / 256 % 4);
      addStamp({&tree, left, top, y * tileSize, true});
    }
}

void AreaPainter::addStamp(const Stamp& stamp) {
  // The first frame's size decides which cells get the stamp, so later frames must not reach
  // beyond it. The order of adding is the order of painting.
  const art::Drawing& drawing = stamp.picture->frames[0];
  for (int y = std::max(stamp.top, 0) / tileSize; y * tileSize < stamp.top + drawing.height; y++)
    for (int x = std::max(stamp.left, 0) / tileSize; x * tileSize < stamp.left + drawing.width; x++)
      if (area_.contains(x, y)) stamps_[area_.index(x, y)].push_back(stamp);
}

EdgeShape& AreaPainter::edgeOf(const Item& item, std::string_view key) {
  const Value* name = item.find(key);
  if (!name) return edges_[nullptr];
  const Item& edge = legend_.definition(*name, "edge");
  // The key is the definition, so items that name the same edge share one shape. rankGrounds keeps
  // pointers to these shapes, so they must stay where they are.
  return edges_.try_emplace(&edge, edge).first->second;
}

template <class Test>
Neighbourhood AreaPainter::around(int x, int y, Test test) const {
  Neighbourhood cells = 0;
  // Bits run row by row: 1 is above, 4 the cell itself, 7 below. Clamping repeats the border
  // cells, so shapes run on past the border.
  for (int i = 0; i < 9; i++)
    if (test(std::clamp(x + i % 3 - 1, 0, area_.width - 1), std::clamp(y + i / 3 - 1, 0, area_.height - 1)))
      cells |= 1u << i;
  return cells;
}

TilePixels AreaPainter::texture(const Variant& picture, int x, int y) {
  frameCount_ = std::max(frameCount_, picture.frames.size());
  return picture.tileAt(x, y, frame_);
}

AreaPainter::Frames AreaPainter::paint(int x, int y) {
  Frames frames;
  frameCount_ = 1;
  bool hasOverhead = false;
  // The textures and stamps raise frameCount_ while the loop runs. The longest animation sets it:
  // pictures of 2 and 3 frames give 3 tiles, not 6.
  for (frame_ = 0; frame_ < frameCount_; frame_++) {
    TilePixels& tile = frames.ground.emplace_back(paintGrounds(x, y));
    TilePixels& overhead = frames.overhead.emplace_back();
    overhead.fill('.');
    if (area_.cliff) paintCliffs(tile, x, y);
    paintWalls(tile, x, y);
    paintStamps(tile, overhead, x, y);
    hasOverhead |= std::string_view(overhead.data(), overhead.size()).find_first_not_of('.') != std::string_view::npos;
  }
  if (!hasOverhead) frames.overhead.clear();
  return frames;
}

TilePixels AreaPainter::paintGrounds(int x, int y) {
  size_t lowest = grounds_.size();
  uint64_t present = 0;
  around(x, y, [&](int column, int row) {
    lowest = std::min<size_t>(lowest, ranks_[area_.index(column, row)]);
    present |= under_[area_.index(column, row)];
    return false;
  });
  TilePixels tile = texture(grounds_[lowest].pictures->at(x, y), x, y);
  for (size_t rank = lowest + 1; rank < grounds_.size(); rank++) {
    // A ground that another is laid `on` is present through the masks even if no cell nearby has
    // it as its own.
    if (!(present >> rank & 1)) continue;
    const auto cells = around(x, y, [&](int column, int row) { return under_[area_.index(column, row)] >> rank & 1; });
    grounds_[rank].edge->paint(tile, texture(grounds_[rank].pictures->at(x, y), x, y), cells, x, y);
  }
  return tile;
}

/// The rock of each level is painted first, and the ground that was there goes on top of it again.
void AreaPainter::paintCliffs(TilePixels& tile, int x, int y) {
  const TilePixels ground = tile;
  const auto shapeOf = [&](int level) {
    return std::pair(around(x, y,
                            [&](int column, int row) {
                              const GridCell& cell = area_.nearest(column, row);
                              return std::max(cell.level, cell.cliffTop) >= level;
                            }),
                     around(x, y, [&](int column, int row) { return area_.nearest(column, row).level >= level; }));
  };
  for (int level = 1;; level++) {
    const auto [rock, top] = shapeOf(level);
    if (!rock) break;
    // Raised ground on all sides hides the rock. If the next level has the same shape it would
    // cover this one, so a plain drop from level 2 to 0 is painted once, at level 2.
    if (top == everyCell || shapeOf(level + 1) == std::pair(rock, top)) continue;
    const Variant& face = pictures_.find(required(*area_.cliff, "face")).at(x, y);
    edgeOf(*area_.cliff, "edge").paint(tile, texture(face, x, y), rock, x, y);
    edgeOf(*area_.cliff, "rim").paint(tile, ground, top, x, y);
  }
}

/// The lowest `high` cells of a wall are its face. Walls of different kinds join without one.
bool AreaPainter::isWallTop(const Item& wall, int x, int y) const {
  if (cellWalls_[area_.index(x, y)] != &wall) return false;
  // With `high` 2 and a wall in rows 0 to 4, row 2 finds walls in 3 and 4 and is top; row 3 misses
  // one in 5 and is face. At the area's lower border the wall counts as going on, so no face shows
  // there.
  for (int below = int(wall.number("high", 2)); below > 0; below--)
    if (!area_.nearest(x, y + below).wall || isForest(x, y + below)) return false;
  return true;
}

/// On a square wall the picture's lower end lies on the foot, so that a skirting board stays there.
TilePixels AreaPainter::faceTexture(const Item& wall, int x, int y) {
  const Variant& face = pictures_.find(required(wall, wall.find("face") ? "face" : "top")).at(x, y);
  const int rows = std::max(face.frames[0].height / tileSize, 1);
  int aboveFoot = 0;
  while (aboveFoot < rows && area_.nearest(x, y + aboveFoot + 1).wall) aboveFoot++;
  // With a picture of 3 rows the foot takes row 2 and the cell above it row 1. Higher up than the
  // picture reaches, or with an edge that is not square, the area's own row is used.
  const bool isAligned = aboveFoot < rows && edgeOf(wall, "edge").isSquare();
  return texture(face, x, isAligned ? rows - 1 - aboveFoot : y);
}

void AreaPainter::paintWalls(TilePixels& tile, int x, int y) {
  for (const Item* wall : walls_) {
    const auto whole = around(x, y, [&](int column, int row) { return cellWalls_[area_.index(column, row)] == wall; });
    if (!whole) continue;
    const auto top = around(x, y, [&](int column, int row) { return isWallTop(*wall, column, row); });
    // The face is laid over the whole wall and the top then covers its part, so the face is
    // skipped where the top would hide all of it.
    if (top != everyCell) edgeOf(*wall, "edge").paint(tile, faceTexture(*wall, x, y), whole, x, y);
    edgeOf(*wall, "rim").paint(tile, texture(pictures_.find(required(*wall, "top")).at(x, y), x, y), top, x, y);
  }
}

void AreaPainter::paintStamps(TilePixels& tile, TilePixels& overhead, int x, int y) {
  // A cell with forest in it and above it, and no passage, keeps its tree crowns in the ground
  // tile and needs no overhead pixels for them.
  const bool figuresComeNear = !isForest(x, y) || !isForest(x, y - 1) || area_.nearest(x, y).passage;
  for (const Stamp& stamp : stamps_[area_.index(x, y)]) {
    frameCount_ = std::max(frameCount_, stamp.picture->frames.size());
    const art::Drawing& drawing = stamp.picture->frame(frame_);
    const int left = stamp.left - x * tileSize, top = stamp.top - y * tileSize;
    for (int row = std::max(top, 0); row < std::min(top + drawing.height, tileSize); row++) {
      const bool isOverhead = y * tileSize + row < stamp.overheadEnd && (figuresComeNear || !stamp.isTree);
      char* pixels = &(isOverhead ? overhead : tile)[size_t(row * tileSize)];
      // A '.' is transparent and a '_' darkens what is there. On an empty overhead pixel there is
      // nothing to darken, so the '_' itself is stored.
      for (int column = std::max(left, 0); column < std::min(left + drawing.width, tileSize); column++)
        if (const char letter = drawing.at(column - left, row - top); letter != '.')
          pixels[column] = letter == '_' && pixels[column] != '.' ? art::darker(pixels[column]) : letter;
    }
  }
}

}  // namespace textmap
