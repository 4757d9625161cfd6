#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/Json.h"
#include "engine/map/MapShape.h"
#include "engine/map/TileLayer.h"

namespace engine {

/// What the editor calls custom properties.
class MapProperties {
public:
  MapProperties() = default;
  explicit MapProperties(const json& owner);

  std::vector<MapPart> parts;
  json plain = json::object();

  template <class T>
  T get(const char* name, T otherwise) const {
    const auto found = plain.find(name);
    return found == plain.end() ? otherwise : found->get<T>();
  }
  std::string text(const char* name) const { return get(name, std::string()); }
};

struct MapTiles {
  std::string name;
  bool visible;
  MapProperties properties;
  std::vector<uint32_t> tiles;  // row by row, the lowest first
};

struct MapObject {
  int id;
  std::string name, type;
  bool visible;
  uint32_t tile;   // of its picture; 0 for none
  MapShape shape;  // its middle is a place in the scene
  MapProperties properties;
  std::string source{};  // file, line and column, where it comes from a text map
};

struct MapObjects {
  std::string name;
  bool visible;
  MapProperties properties;
  std::vector<MapObject> objects;
};

/// Where a door of another map can come in.
struct MapEntrance {
  std::string label;
  std::string scene;  // that its own door leads to, if it has one
  Vec2 place;
  int direct;
};

/// A text map or a map of the Tiled editor, in the units of the scene: one tile is one unit, y goes up.
struct MapFile {
  std::string name;
  int width = 0, height = 0;
  Cell origin;  // where its lower left corner lies in the scene
  MapProperties properties;
  std::vector<std::shared_ptr<const TileKind>> kinds;  // by tile number
  std::vector<std::variant<MapTiles, MapObjects>> layers;
  std::vector<MapEntrance> entrances;
  /// Faults that leave the map playable; the checker reports them.
  std::vector<std::string> problems;

  /// Raises an error that says what is wrong with the file.
  static MapFile read(const std::string& name);
  static bool exists(const std::string& name);
  /// Reads the maps that are written as "<name>.map". It needs the game's art, so a higher layer provides it.
  static void setTextReader(MapFile (*reader)(const std::string& name));

  bool contains(Vec2 place) const;
  /// Is there a tile of a solid layer?
  bool isSolid(Vec2 place) const;
  /// Of the first object with a component whose field has that value.
  std::optional<Vec2> placeOf(const std::string& field, const json& value) const;
};

/// Where the texts of maps ("Field00003.tmj") and tilesets ("tiles/Meadow.tsj") come from: assets/maps, unless a test
/// brings its own; an empty function ends that.
using MapTexts = std::function<std::optional<std::string>(const std::string& file)>;
void setMapTexts(MapTexts texts);
std::optional<std::string> mapText(const std::string& file);

/// For tests: while it lives, the scene has this text map. Legends and other maps still come from assets/maps.
class SuppliedMap {
public:
  SuppliedMap(const std::string& scene, std::string text);
  ~SuppliedMap();
  SuppliedMap(const SuppliedMap&) = delete;

private:
  std::string file_;
};

}  // namespace engine
