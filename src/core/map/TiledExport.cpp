/*
 * Writes a finished map as two texts, the JSON of a Tiled map and a drawing of its scene tiles in
 * palette letters. The tiles come first: scene tiles and then pictures get consecutive numbers,
 * which gids_ keeps by the map's own tile numbers. The layers follow, because they look their
 * tiles up there, and they in turn yield the highest object id for the header. An exporter gathers
 * its results in its members and so serves for one export.
 */
#include "core/map/TiledExport.h"

#include "core/art/Drawing.h"
#include "core/look/Palette.h"
#include "core/map/EdgeShape.h"
#include "engine/Log.h"

namespace textmap {
namespace {

using namespace engine;

constexpr int sheetColumns = 16;

/// The editor shows PNG files, which `tavilon-art sheets` writes.
std::string imageOf(const std::string& picture) { return "../../build/art/" + picture + ".png"; }

// What is neither a bool nor a string counts as a float, except parent: it holds an object's id,
// so the editor gets it as a reference.
json propertiesOf(const json& plain, const std::vector<MapPart>& parts) {
  json list = json::array();
  for (const auto& [name, value] : plain.items()) {
    const char* type = value.is_boolean() ? "bool" : value.is_string() ? "string" : "float";
    list.push_back({{"name", name}, {"type", name == "parent" ? "object" : type}, {"value", value}});
  }
  for (const MapPart& part : parts) {
    json fields = part.fields;
    // A list or an object inside a component is flattened to its JSON text, so a list of frames
    // becomes one string.
    for (json& field : fields)
      if (field.is_structured()) field = field.dump();
    list.push_back({{"name", part.name}, {"type", "class"}, {"propertytype", part.type}, {"value", fields}});
  }
  return list;
}

// Clear pixels become a dot and partly clear ones an underscore, whatever their colour; an opaque
// one has to match a palette entry exactly, or the export stops with an exception.
char letterOf(Pixel pixel) {
  if (pixel.a < 255) return pixel.a ? '_' : '.';
  for (const palette::Entry& entry : palette::entries)
    if (art::colorOf(entry.letter) == pixel) return entry.letter;
  throw std::runtime_error("a colour outside the palette");
}

class Exporter {
public:
  // gids_ starts as zeros and the loops over the kinds begin at 1, so number 0, the empty cell,
  // keeps gid 0, which Tiled reads as no tile.
  Exporter(const MapFile& map, std::string sheet) : map_(map), sheet_(std::move(sheet)), gids_(map.kinds.size()) {}

  TiledFiles files() {
    addSceneTiles();
    addPictures();
    json layers = json::array();
    for (const auto& layer : map_.layers) {
      layers.push_back(std::visit([&](const auto& one) { return layerOf(one); }, layer));
      layers.back().update({{"id", layers.size()}, {"opacity", 1}, {"x", 0}, {"y", 0}});
    }
    json plain = map_.properties.plain, entrances = json::array();
    for (const MapEntrance& e : map_.entrances)
      entrances.push_back({{"label", e.label}, {"scene", e.scene}, {"place", e.place}, {"direct", e.direct}});
    plain.update({{"originX", map_.origin.x}, {"originY", map_.origin.y}, {"entrances", entrances.dump()}});
    const json root = {{"type", "map"},
                       {"version", "1.8"},
                       {"orientation", "orthogonal"},
                       {"renderorder", "right-down"},
                       {"infinite", false},
                       {"width", map_.width},
                       {"height", map_.height},
                       {"tilewidth", tileSize},
                       {"tileheight", tileSize},
                       {"nextlayerid", layers.size() + 1},
                       {"nextobjectid", lastId_ + 1},
                       {"properties", propertiesOf(plain, map_.properties.parts)},
                       {"tilesets", tilesets_},
                       {"layers", layers}};
    return {root.dump() + "\n",
            fmt::format("# The tiles of {}.tmj, in the order of their numbers.\n{}", map_.name, art_)};
  }

private:
  // A kind needs at least one look here. One with an empty picture name doesn't count as a picture
  // and goes into the scene sheet as a clear tile.
  static bool isPicture(const TileKind& kind) {
    return !kind.looks[0].picture.empty() && !kind.looks[0].picture.starts_with("MapTiles/");
  }

  int addFrame(const TileKind::Look& look) {
    // Loaded once, from the first look that has a picture, and used for the later ones too, so the
    // scene tiles have to share one picture.
    if (!painted_ && !look.picture.empty()) painted_ = pictures::load(look.picture);
    art_ += "\nframe tile\n";
    for (int y = 0; y < tileSize; y++) {
      for (int x = 0; x < tileSize; x++) {
        const auto* frame = look.picture.empty() ? nullptr : &painted_->frames.at(size_t(look.frame));
        art_ += frame ? letterOf(painted_->picture.at(frame->x + x, frame->y + y)) : '.';
      }
      art_ += '\n';
    }
    return count_++;
  }

  void addSceneTiles() {
    json tiles = json::array();
    for (size_t number = 1; number < map_.kinds.size(); number++) {
      const TileKind& kind = *map_.kinds[number];
      if (isPicture(kind)) continue;
      // Taken before the frames are added, so it points to the first of them. If the first kind
      // has three frames, it gets the ids 0 to 2 and gid 1, and the next one starts at id 3 with
      // gid 4.
      gids_[number] = uint32_t(count_ + 1);
      json tile = {{"id", count_}};
      for (const auto& look : kind.looks) {
        const int frame = addFrame(look);
        if (kind.looks.size() > 1)
          tile["animation"].push_back({{"tileid", frame}, {"duration", int(look.seconds * 1000)}});
      }
      if (!kind.behaviours.empty()) tile["properties"] = propertiesOf(json::object(), kind.behaviours);
      // Only shapes that differ from the full cell are written, each as its bounding box, even a
      // triangle.
      for (const Convex& shape : kind.isWhole ? std::vector<Convex>() : kind.shapes) {
        const Box box = shape.bounds();
        tile["objectgroup"]["type"] = "objectgroup";
        tile["objectgroup"]["objects"].push_back(rectangle({box.low.x, 1 - box.high.y}, box.size()));
      }
      // A tile with nothing but its id needs no entry.
      if (tile.size() > 1) tiles.push_back(tile);
    }
    addTileset(sheet_, 1, count_, sheetColumns, {tileSize, tileSize})["tiles"] = tiles;
  }

  /// Each picture of a standing thing is a tileset of its own, since their sizes differ.
  void addPictures() {
    // The numbers go on where the scene tiles ended, so those have to be added first. After 40 of
    // them a picture with four frames gets firstgid 41; a look at frame 2 has gid 43, and count_
    // becomes 44.
    for (size_t number = 1; number < map_.kinds.size(); number++) {
      if (!isPicture(*map_.kinds[number])) continue;
      const TileKind::Look& look = map_.kinds[number]->looks[0];
      const auto frames = pictures::load(look.picture).value().frames;
      const int count = int(frames.size());
      addTileset(look.picture, count_ + 1, count, count, {float(frames[0].width), float(frames[0].height)});
      gids_[number] = uint32_t(count_ + 1 + look.frame);
      count_ += count;
    }
  }

  json& addTileset(const std::string& picture, int first, int count, int columns, Vec2 size) {
    return tilesets_.emplace_back(json{{"firstgid", first},
                                       {"name", picture},
                                       {"image", imageOf(picture)},
                                       {"tilecount", count},
                                       {"columns", columns},
                                       {"tilewidth", int(size.x)},
                                       {"tileheight", int(size.y)}});
  }

  static json rectangle(Vec2 corner, Vec2 size) {
    return {{"x", corner.x * tileSize},
            {"y", corner.y * tileSize},
            {"width", size.x * tileSize},
            {"height", size.y * tileSize}};
  }

  template <class Layer>
  static json headOf(const Layer& layer, const char* type) {
    return {{"type", type},
            {"name", layer.name},
            {"visible", layer.visible},
            {"properties", propertiesOf(layer.properties.plain, layer.properties.parts)}};
  }

  json layerOf(const MapTiles& layer) const {
    json result = headOf(layer, "tilelayer");
    result.update({{"width", map_.width}, {"height", map_.height}});
    // Row 0 is the lowest one in the map, but the editor reads the rows from the top.
    for (int y = map_.height - 1; y >= 0; y--)
      for (int x = 0; x < map_.width; x++) result["data"].push_back(gids_[layer.tiles[size_t(y * map_.width + x)]]);
    return result;
  }

  json layerOf(const MapObjects& layer) {
    json result = headOf(layer, "objectgroup");
    for (const MapObject& object : layer.objects) {
      // On a map 10 high with its origin at 0, an object 2 high around y = 3 is placed at 8 if it
      // has a picture, its lower edge, and otherwise at 6, its upper edge, before rectangle turns
      // cells into pixels.
      const Vec2 size = object.shape.size,
                 middle = object.shape.middle - Vec2{float(map_.origin.x), float(map_.origin.y)};
      // The editor places a picture by its lower left corner, anything else by its upper left one.
      json one = rectangle(
          {middle.x - size.x / 2, float(map_.height) - middle.y + (object.tile ? size.y : -size.y) / 2}, size);
      one.update({{"id", object.id},
                  {"name", object.name},
                  {"type", object.type},
                  {"visible", object.visible},
                  {"properties", propertiesOf(object.properties.plain, object.properties.parts)}});
      if (object.tile) one["gid"] = gids_[object.tile];
      if (object.shape.kind == MapShape::Point) one["point"] = true;
      result["objects"].push_back(one);
      lastId_ = std::max(lastId_, object.id);
    }
    return result;
  }

  const MapFile& map_;
  std::string sheet_, art_;
  std::optional<Sheet> painted_;
  std::vector<uint32_t> gids_;  // by the number in the text map
  json tilesets_ = json::array();
  int count_ = 0, lastId_ = 0;
};

}  // namespace

TiledFiles exportToTiled(const MapFile& map, const std::string& sheet) { return Exporter(map, sheet).files(); }

}  // namespace textmap
