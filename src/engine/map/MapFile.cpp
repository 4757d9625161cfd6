/*
 * Reads maps and answers questions about places in them. A name with a ".map" text goes to the
 * text reader, if one is set; otherwise Reader parses the ".tmj" JSON, taking size and origin
 * before the layers, whose cells and objects need them. Texts come from the supplied ones first,
 * then from the function that was set or, without one, from the assets. These sources and the text
 * reader are shared by the whole program, so they have to be set before a map is read.
 */
#include "engine/map/MapFile.h"

#include <filesystem>

#include "engine/Resources.h"
#include "engine/map/Tileset.h"

namespace fs = std::filesystem;

namespace engine {
namespace {

MapTexts otherTexts;
std::map<std::string, std::string> supplied;
MapFile (*textReader)(const std::string&) = nullptr;

// The search goes without the extension, which is compared afterwards: for tiles/Meadow.tsj it
// looks for tiles/Meadow, and a file found with another extension counts as missing.
std::optional<fs::path> assetOf(const std::string& name) {
  const fs::path path(name);
  const auto file = resources::file("maps", (path.parent_path() / path.stem()).generic_string());
  if (!file || file->extension() != path.extension()) return {};
  return file;
}

// Has to look in the same places as mapText(), or a map could exist that can't be read.
bool hasFile(const std::string& file) {
  return supplied.contains(file) || (otherTexts ? bool(otherTexts(file)) : bool(assetOf(file)));
}

json parsed(const std::string& file) {
  const auto text = mapText(file);
  if (!text) throw std::runtime_error(file + " is missing");
  try {
    return json::parse(*text);
  } catch (const json::exception& error) {
    throw std::runtime_error(file + ": " + error.what());
  }
}

/// Reads one map.
class Reader {
public:
  explicit Reader(const std::string& name) : file(name + ".tmj") { map.name = name; }

  MapFile read() {
    const json root = parsed(file);
    map.width = root.at("width");
    map.height = root.at("height");
    tile = {root.at("tilewidth"), root.at("tileheight")};
    // A negative size would turn huge when tilesOf() converts it to size_t, so it is refused here.
    if (map.width < 1 || map.height < 1 || map.width > 10000 || map.height > 10000 || tile.x <= 0 || tile.y <= 0)
      throw std::runtime_error("impossible size");
    if (root.value("infinite", false) || root.value("orientation", "orthogonal") != "orthogonal")
      throw std::runtime_error("only finite orthogonal maps can be read");
    map.properties = MapProperties(root);
    const float x = map.properties.get("originX", 0.0f), y = map.properties.get("originY", 0.0f);
    // The origin is stored as a whole cell, and isSolid() takes the fraction of a place as the
    // position within a tile, so 0.5 is refused instead of cut to 0.
    if (x != std::round(x) || y != std::round(y)) throw std::runtime_error("the origin lies between two cells");
    map.origin = {int(x), int(y)};
    // The entrances are a JSON list kept inside a text property, hence the second parse.
    for (const json& one : json::parse(map.properties.get<std::string>("entrances", "[]")))
      map.entrances.push_back({one.at("label"), one.at("scene"), one.at("place").get<Vec2>(), one.at("direct")});
    for (const json& tileset : root.value("tilesets", json::array())) addTileset(tileset);
    for (const json& layer : root.at("layers")) addLayer(layer);
    return std::move(map);
  }

private:
  void addTileset(const json& tileset) {
    const auto first = tileset.at("firstgid").get<size_t>();
    const std::string source = tileset.value("source", "");
    // A source is relative to the map's own file: for caves/Deep.tmj, ../tiles/Meadow.tsj becomes
    // tiles/Meadow.tsj, the form in which mapText() looks it up.
    const fs::path path = (fs::path(file).parent_path() / source).lexically_normal();
    auto kinds = readTileset(source.empty() ? tileset : parsed(path.generic_string()));
    if (first < 1 || first > 1000000) throw std::runtime_error("a tileset begins at an impossible number");
    // Tile numbers index the list directly: three tiles from number 1 on need four entries, and 0
    // stays empty. The list only grows, so a tileset with lower numbers may come later.
    if (map.kinds.size() < first + kinds.size()) map.kinds.resize(first + kinds.size());
    std::move(kinds.begin(), kinds.end(), map.kinds.begin() + long(first));
  }

  void addLayer(const json& layer) {
    const std::string type = layer.at("type"), name = layer.value("name", "");
    if (type == "group") {
      for (const json& inner : layer.at("layers")) addLayer(inner);
    } else if (type == "tilelayer") {
      map.layers.push_back(MapTiles{name, layer.value("visible", true), MapProperties(layer), tilesOf(layer)});
    } else if (type == "objectgroup") {
      MapObjects objects{name, layer.value("visible", true), MapProperties(layer), {}};
      for (const json& object : layer.at("objects")) objects.objects.push_back(objectOf(object));
      map.layers.push_back(std::move(objects));
    } else {
      throw std::runtime_error("the layer " + name + " is of a kind that can't be read: " + type);
    }
  }

  std::vector<uint32_t> tilesOf(const json& layer) const {
    const json& data = layer.at("data");
    const size_t width = size_t(map.width), height = size_t(map.height);
    if (!data.is_array()) throw std::runtime_error("save the tile layers as CSV");
    if (data.size() != width * height) throw std::runtime_error("a tile layer of the wrong size");
    std::vector<uint32_t> tiles(data.size());
    // The file begins with the top row, the map with the lowest. In a map 4 wide and 3 high, row 0
    // goes to entries 8 to 11 and row 2 to entries 0 to 3.
    for (size_t row = 0; row < height; row++)
      for (size_t x = 0; x < width; x++) tiles[(height - 1 - row) * width + x] = data[row * width + x];
    return tiles;
  }

  MapObject objectOf(const json& object) const {
    MapShape shape = MapShape::read(object, tile, float(map.height));
    // The origin moves the shape from its place in the map to its place in the scene.
    shape.middle += {float(map.origin.x), float(map.origin.y)};
    return {object.at("id"),         object.value("name", ""), object.value("type", ""), object.value("visible", true),
            object.value("gid", 0u), std::move(shape),         MapProperties(object)};
  }

  std::string file;
  Vec2 tile;
  MapFile map;
};

}  // namespace

// Properties of a class type become parts, in file order and with an empty object where no value
// is given; the others become plain values by name.
MapProperties::MapProperties(const json& owner) {
  const auto list = owner.find("properties");
  if (list == owner.end()) return;
  for (const json& property : *list) {
    const std::string name = property.at("name");
    if (property.value("type", "string") == "class")
      parts.push_back({name, property.at("propertytype"), property.value("value", json::object())});
    else
      plain[name] = property.at("value");
  }
}

MapFile MapFile::read(const std::string& name) {
  try {
    return textReader && hasFile(name + ".map") ? textReader(name) : Reader(name).read();
  } catch (const std::exception& error) {
    throw std::runtime_error("the map " + name + " can't be read: " + error.what());
  }
}

bool MapFile::exists(const std::string& name) { return hasFile(name + ".map") || hasFile(name + ".tmj"); }

void MapFile::setTextReader(MapFile (*reader)(const std::string&)) { textReader = reader; }

// The left and lower edges belong to the map, the right and upper ones don't: with origin 0 and
// width 10, x = 10 is outside.
bool MapFile::contains(Vec2 place) const {
  const Vec2 inside = place - Vec2{float(origin.x), float(origin.y)};
  return inside.x >= 0 && inside.y >= 0 && inside.x < float(width) && inside.y < float(height);
}

// Compares the fields written in the map, so a value that a component has by default isn't found.
std::optional<Vec2> MapFile::placeOf(const std::string& field, const json& value) const {
  for (const auto& layer : layers)
    if (const auto* objects = std::get_if<MapObjects>(&layer))
      for (const MapObject& object : objects->objects)
        for (const MapPart& part : object.properties.parts)
          if (part.fields.contains(field) && part.fields[field] == value) return object.shape.middle;
  return {};
}

bool MapFile::isSolid(Vec2 place) const {
  if (!contains(place)) return false;
  // floor() and not a cast, which would round negative places towards 0: with x = -2.25 and an
  // origin of -5 the cell is 2 and the place within it 0.75. The test with contains() keeps the
  // cell inside the layer.
  const Cell cell{int(std::floor(place.x)) - origin.x, int(std::floor(place.y)) - origin.y};
  const Vec2 within = place - Vec2{std::floor(place.x), std::floor(place.y)};
  for (const auto& layer : layers) {
    const auto* tiles = std::get_if<MapTiles>(&layer);
    if (!tiles || tiles->properties.text("collider") != "solid") continue;
    const uint32_t stored = tiles->tiles[size_t(cell.y) * size_t(width) + size_t(cell.x)];
    const size_t number = stored & tile::number;
    if (!number || number >= kinds.size() || !kinds[number]) continue;
    for (const Convex& shape : kinds[number]->shapesOf(stored))
      if (shape.contains(within)) return true;
  }
  return false;
}

std::optional<std::string> mapText(const std::string& name) {
  if (const auto found = supplied.find(name); found != supplied.end()) return found->second;
  if (otherTexts) return otherTexts(name);
  const auto file = assetOf(name);
  if (!file) return {};
  return resources::read(*file);
}

SuppliedMap::SuppliedMap(const std::string& scene, std::string text) : file_(scene + ".map") {
  supplied[file_] = std::move(text);
}

// From here on the scene's usual text counts again.
SuppliedMap::~SuppliedMap() { supplied.erase(file_); }

void setMapTexts(MapTexts newTexts) { otherTexts = std::move(newTexts); }

}  // namespace engine
