// Turns a text map into the structure that the loader builds scenes from.
#include "core/map/AreaPainter.h"
#include "core/map/Components.h"
#include "core/map/Doors.h"
#include "core/map/ObjectLayers.h"
#include "core/map/Sights.h"
#include "engine/map/MapChecker.h"

namespace textmap {
namespace {

using namespace engine;

const std::string groundLayer = "地面", overheadLayer = "屋根";
const std::string triggerLayers[] = {"ギミックマップ", "イベントマップ", "エンカウントマップ"};
constexpr int overheadOrder = 100;
constexpr float rimThickness = 0.2f;

// Shapes are written in pixels from the upper left corner with y downwards; the result is in parts
// of a cell with y upwards. A box over the upper half of a tile has top 0 and a height of half a
// tile, and gives {0, 0.5} to {1, 1}. No item, or one without shape or box, fills the whole cell.
Convex boxOf(const Item* item) {
  if (const Value* shape = item ? item->find("shape") : nullptr) {
    const auto pixels = shape->numbers(6);  // three corners, counter-clockwise
    Convex triangle{.points = {}, .count = 3};
    for (size_t i = 0; i < 3; i++) triangle.points[i] = Vec2{pixels[2 * i], tileSize - pixels[2 * i + 1]} / tileSize;
    return triangle;
  }
  const Value* box = item ? item->find("box") : nullptr;
  if (!box) return Convex::box({0, 0}, {1, 1});
  const auto pixels = box->numbers(4);  // left, top, width, height
  return Convex::box(Vec2{pixels[0], tileSize - pixels[1] - pixels[3]} / tileSize,
                     Vec2{pixels[0] + pixels[2], tileSize - pixels[1]} / tileSize);
}

// The strip lies inside the cell: Right gives {0.8, 0} to {1, 1}.
Convex rimOf(int side) {
  return Convex::box({side == Right ? 1 - rimThickness : 0, side == Up ? 1 - rimThickness : 0},
                     {side == Left ? rimThickness : 1, side == Down ? rimThickness : 1});
}

/// What a cell holds in one layer with a collider.
struct Content {
  const Item* item = nullptr;  // gives the behaviours and the shape
  const Variant* picture = nullptr;
  bool isWhole = false;
  unsigned rims = 0;
  // Makes a content usable as the key of known_; the pointers compare by address, not by what they
  // point to.
  auto operator<=>(const Content&) const = default;
};

class TileLayers {
public:
  TileLayers(MapFile& map, const Layout& layout, MapPictures& pictures, SceneTiles& tiles)
      : map_(map), layout_(layout), pictures_(pictures), tiles_(tiles) {
    // Making the layers here fixes their order in the map: ground, solid, triggers, overhead. A
    // layer that an item names beyond these is added behind them.
    layer(groundLayer);
    layer(solidLayer).properties.plain["collider"] = "solid";
    for (const std::string& name : triggerLayers) layer(name).properties.plain["collider"] = "trigger";
    layer(overheadLayer).properties.plain["order"] = overheadOrder;
  }

  void add(const Area& area) {
    AreaPainter painter(area, layout_.legend, pictures_);
    for (int y = -1; y <= area.height; y++)
      for (int x = -1; x <= area.width; x++) {
        // Row 0 of the map is the solid row below the area, while y counts down from the top. With
        // an area 10 high that starts in column 1 of a map 12 wide, the cell x = 0, y = 9 is in
        // row 1 and has the index 13.
        const size_t index = size_t((area.height - y) * map_.width + area.left + x - map_.origin.x);
        if (!area.contains(x, y)) {
          layer(solidLayer).tiles[index] = tileOf({.isWhole = true});
          continue;
        }
        const auto frames = painter.paint(x, y);
        layer(groundLayer).tiles[index] = tiles_.plain(frames.ground);
        if (!frames.overhead.empty()) layer(overheadLayer).tiles[index] = tiles_.plain(frames.overhead);
        for (const auto& [name, content] : contentsOf(area, x, y)) layer(name).tiles[index] = tileOf(content);
      }
  }

  void finish() {
    for (MapTiles& one : layers_) map_.layers.emplace_back(std::move(one));
  }

private:
  // The reference holds only until the next new layer, which can move the vector's elements. The
  // size of the map must be set before the first call, since each layer takes its cell count from
  // it.
  MapTiles& layer(const std::string& name) {
    const auto known = std::ranges::find(layers_, name, &MapTiles::name);
    if (known != layers_.end()) return *known;
    return layers_.emplace_back(MapTiles{name, true, {}, std::vector<uint32_t>(size_t(map_.width * map_.height))});
  }

  // Fills the layers in the order ground, terrain, covers, rims. A later cover takes the place of
  // an earlier item in its layer, but isWhole stays set, so a cover on solid terrain changes the
  // behaviours and not the shape.
  std::map<std::string, Content> contentsOf(const Area& area, int x, int y) {
    const GridCell& cell = area.nearest(x, y);
    std::map<std::string, Content> contents;
    if (const std::string name = layerOf(*cell.ground); !name.empty() && !cell.passage && !cell.wall && !cell.cliffTop)
      contents[name].item = cell.ground;
    if (cell.isTerrainSolid()) {
      contents[solidLayer].isWhole = true;
      if (cell.wall || cell.cliffTop) contents[solidLayer].item = cell.wall ? cell.wall : area.cliff;
    }
    for (const Item* cover : cell.covers) {
      const std::string name = layerOf(*cover);
      if (name.empty() || (name == solidLayer && cell.isOpenedThrough(*cover))) continue;
      const bool isDrawn = cover->kind == "tile" && (cover->find("name") || cover->find("picture"));
      contents[name].item = cover;
      contents[name].picture = isDrawn ? &pictures_.of(*cover, area, x, y) : nullptr;
    }
    for (int side = 0; side < 4 && !cell.isTerrainSolid(); side++)
      if (area.hasRim(x, y, side)) contents[solidLayer].rims |= 1u << side;
    if (const auto solid = contents.find(solidLayer); solid != contents.end()) checkRemovable(solid->second, x, y);
    return contents;
  }

  /// A cell has one solid tile, so removing it would take the cliff or the water with it.
  void checkRemovable(const Content& content, int x, int y) {
    if (content.item && content.item->flag("removable") && (content.rims || content.isWhole))
      map_.problems.push_back(fmt::format("{}: the removable tile in column {}, row {} is on a rim or on solid terrain",
                                          content.item->at.text(), x + 1, y + 1));
  }

  uint32_t tileOf(const Content& content) {
    // 0 marks a content that has no tile so far; equal contents share the one that is made first.
    uint32_t& number = known_[content];
    if (number) return number;
    TileKind kind;
    if (content.isWhole || content.item) kind.shapes.push_back(boxOf(content.isWhole ? nullptr : content.item));
    // An item without shape or box also comes out as the full cell. Rims would lie inside it, so
    // they are left out then.
    kind.isWhole = kind.shapes == std::vector{boxOf(nullptr)};
    for (int side = 0; side < 4 && !kind.isWhole; side++)
      if (content.rims >> side & 1) kind.shapes.push_back(rimOf(side));
    if (content.item) kind.behaviours = componentsOf(*content.item, {layout_.legend});
    if (content.picture) {
      std::vector<TilePixels> frames;
      for (size_t i = 0; i < content.picture->frames.size(); i++) frames.push_back(content.picture->tileAt(0, 0, i));
      kind.looks = tiles_.looks(frames);
    }
    return number = tiles_.add(std::move(kind));
  }

  MapFile& map_;
  const Layout& layout_;
  MapPictures& pictures_;
  SceneTiles& tiles_;
  std::vector<MapTiles> layers_;
  std::map<Content, uint32_t> known_;
};

MapFile readTextMap(const std::string& scene) {
  const Layout layout(scene);
  MapFile map;
  map.name = scene;
  map.problems = layout.problems;
  map.entrances = entrancesOf(layout);
  // One solid cell lies around each area, so that nobody walks out of it.
  map.origin = {layout.areas[0].left - 1, layout.areas[0].bottom - 1};
  // Needs the areas in order from left to right. Areas at 0 with a width of 20 and at 30 with a
  // width of 10 give an origin of -1 and a width of 42, for the columns -1 to 40.
  map.width = layout.areas.back().left + layout.areas.back().width + 1 - map.origin.x;
  for (const Area& area : layout.areas) map.height = std::max(map.height, area.height + 2);

  MapPictures pictures(layout.legend);
  SceneTiles tiles;
  TileLayers layers(map, layout, pictures, tiles);
  for (const Area& area : layout.areas) layers.add(area);
  layers.finish();
  addObjectLayers(map, layout, pictures, tiles);
  // Both the tile layers and the objects add kinds, so publishing has to wait for them; it uses up
  // the tiles.
  map.kinds = std::move(tiles).publish(scene);
  return map;
}

std::vector<std::string> checkWays(const MapFile& map) {
  // A map without a text has no layout to check.
  if (!mapText(map.name + ".map")) return {};
  const Layout layout(map.name);
  auto problems = findUnreachable(layout);
  std::ranges::move(findBlockedSights(layout), std::back_inserter(problems));
  return problems;
}

// Nothing here reads this constant; its initialiser, which runs as the program starts, hooks in
// the reader and the check.
const bool registered = [] {
  MapFile::setTextReader(readTextMap);
  maps::addCheck(checkWays);
  return true;
}();

}  // namespace
}  // namespace textmap
