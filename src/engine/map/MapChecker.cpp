/*
 * Finds faults in maps without running them and gathers them as lines of text. One Checker goes
 * through the maps, the arrival points, the warp gates and the content checks, and caches the maps
 * it reads, as warps lead from one to another. Plain properties are compared with tables; a
 * component is made afresh, filled through its own fields and read back to judge what its values
 * mean. Higher layers add rules through the functions at the end, before complaints() is called. A
 * check sets where_ before it complains, since that begins the message.
 */
#include "engine/map/MapChecker.h"

#include <map>
#include <set>

#include "engine/Resources.h"
#include "engine/Scenes.h"
#include "engine/map/Fields.h"
#include "engine/map/MapFile.h"
#include "engine/map/MapLoader.h"

namespace engine::maps {
namespace {

// Fields that mean the same in every component.
constexpr const char *targetScene = "nextSceneName", *targetX = "nextX", *targetY = "nextY", *gate = "warpGateId";
constexpr const char* chestFlag = "takaraFlgName";
// The smallest value allowed, by field name: an encountParMax of 1 draws a complaint, 2 passes.
const std::pair<const char*, double> least[] = {{"encountParMax", 2}};

// Who jumps over a ledge must not land on it.
constexpr const char* ledge = "CharaJumpMoveTileScript";
constexpr float thickestLedge = 0.2f;

// Where a warp ends.
constexpr float belowGate = 0.6f;

// Half of what a walker takes.
constexpr float room = 0.3f;

using Known = std::function<bool(const std::string&)>;
// One field name may have several tests, and a value has to pass each. The list is made on first
// use and not destroyed, so the statics of other files can fill it too.
std::multimap<std::string, Known>& names() {
  static auto& n = *new std::multimap<std::string, Known>;
  return n;
}
std::vector<std::pair<std::string, Vec2>>& arrivals() {
  static auto& a = *new std::vector<std::pair<std::string, Vec2>>;
  return a;
}

using Check = std::function<std::vector<std::string>(const MapFile&)>;
std::vector<Check>& checks() {
  static auto& c = *new std::vector<Check>;
  return c;
}

using ContentCheck = std::function<std::vector<std::string>()>;
std::vector<ContentCheck>& contentChecks() {
  static auto& c = *new std::vector<ContentCheck>;
  return c;
}

using Values = std::map<std::string, std::vector<std::string>>;
// An empty list of values lets any value pass; a name that isn't in the table is a complaint.
const Values mapValues = {{"originX", {}}, {"originY", {}}, {"base", {}}, {"entrances", {}}};
const Values layerValues = {{"collider", {"none", "solid", "trigger"}},
                            {"contact", {"tile", "layer"}},
                            {"order", {}},
                            {"z", {}},
                            {"stands", {}}};
const Values objectValues = {{"body", {"none", "static", "kinematic", "dynamic"}},
                             {"parent", {}},
                             {"trigger", {}},
                             {"mass", {}},
                             {"z", {}},
                             {"order", {}},
                             {"stands", {}}};

class Checker {
public:
  std::vector<std::string> complaints;

  void checkMap(const std::string& name) {
    where_ = name;
    const MapFile* map = mapOf(name);
    if (!map) return;
    // These lines and those of the added checks go in as they are, without the prefix of
    // complain().
    complaints.insert(complaints.end(), map->problems.begin(), map->problems.end());
    for (const Check& check : checks())
      for (std::string& line : check(*map)) complaints.push_back(std::move(line));
    // Ids are collected from the whole map before its parts are checked, so an object may refer to
    // one that comes later or lies in another layer. The flags start empty, so the same flag in
    // two maps is no complaint.
    ids_.clear();
    chestFlags_.clear();
    for (const auto& layer : map->layers)
      if (const auto* objects = std::get_if<MapObjects>(&layer))
        for (const MapObject& object : objects->objects) ids_.insert(object.id);

    checkPlain(map->properties, mapValues);
    checkTemplate(map->properties.text("base"));
    checkParts(map->properties.parts);
    // A kind's behaviours are checked once here, however many cells show the tile.
    for (size_t i = 0; i < map->kinds.size(); i++)
      if (map->kinds[i] && !map->kinds[i]->behaviours.empty()) {
        where_ = fmt::format("{}, tile {}", name, i);
        checkKind(*map->kinds[i]);
      }
    for (const auto& layer : map->layers) std::visit([&](const auto& l) { checkLayer(*map, l); }, layer);
  }

  void checkArrival(const std::string& scene, Vec2 place) {
    where_ = fmt::format("arrival point {}, {}", place.x, place.y);
    checkTarget(scene, place);
  }

  void checkGates() {
    for (const auto& [id, target] : gates().items()) {
      where_ = "warps.json, gate " + id;
      // A gate without a scene, or with one that isn't text, throws; caught here, it costs one
      // complaint and the other gates are still checked.
      try {
        checkGate(id, target.at("scene"));
      } catch (const json::exception& error) {
        complain(error.what());
      }
    }
  }

private:
  void complain(const std::string& what) { complaints.push_back(where_ + ": " + what); }

  // Reads a map at most once. The entry is made before reading, so a map that fails stays in the
  // cache as null and its error is reported a single time; callers have to test for null.
  const MapFile* mapOf(const std::string& name) {
    const auto known = maps_.find(name);
    if (known != maps_.end()) return known->second.get();
    auto& map = maps_[name];
    try {
      map = std::make_unique<MapFile>(MapFile::read(name));
    } catch (const std::exception& error) {
      complaints.push_back(error.what());
    }
    return map.get();
  }

  /// A gate's place is that of its object. One whose field has no map yet is not offered.
  void checkGate(const std::string& id, const std::string& scene) {
    const MapFile* map = MapFile::exists(scene) ? mapOf(scene) : nullptr;
    if (!map) return;
    // The arrival is tested below the gate's object: for one at y = 4 the walker stands at 3.4 and
    // reaches from 3.1 to 3.7.
    if (const auto place = map->placeOf(gate, id))
      checkTarget(scene, *place - Vec2{0, belowGate});
    else
      complain(scene + " doesn't place it");
  }

  const json& gates() {
    if (gates_.is_null()) {
      // An empty object replaces the null first, so a missing warps.json isn't looked for again.
      gates_ = json::object();
      if (const auto text = mapText("warps.json")) gates_ = json::parse(*text);
    }
    return gates_;
  }

  void checkLayer(const MapFile& map, const MapTiles& layer) {
    where_ = map.name + ", " + layer.name;
    checkPlain(layer.properties, layerValues);
    checkParts(layer.properties.parts);
    // A set, so that a wrong number is reported once for the layer and not for each cell. The mask
    // takes the tile number out of the stored value; 0 is an empty cell.
    std::set<size_t> unknown;
    for (const uint32_t stored : layer.tiles)
      if (const size_t n = stored & tile::number; n && (n >= map.kinds.size() || !map.kinds[n])) unknown.insert(n);
    for (const size_t n : unknown) complain(fmt::format("tile {} is in no tileset", n));
  }

  void checkLayer(const MapFile& map, const MapObjects& layer) {
    where_ = map.name + ", " + layer.name;
    checkPlain(layer.properties, layerValues);
    checkParts(layer.properties.parts);
    for (const MapObject& object : layer.objects) {
      where_ = fmt::format("{}, {}, {} ({})", map.name, layer.name, object.name, object.id);
      if (!object.source.empty()) where_ = object.source;
      const size_t number = object.tile & tile::number;
      if (number && (number >= map.kinds.size() || !map.kinds[number])) complain("its picture is in no tileset");
      checkPlain(object.properties, objectValues);
      checkTemplate(object.type);
      if (const auto parent = object.properties.plain.find("parent"); parent != object.properties.plain.end())
        checkReference(*parent);
      checkParts(object.properties.parts);
    }
  }

  // The smaller side of a shape's bounds counts as its thickness. The extra 0.001 lets a ledge of
  // 0.2 pass despite rounding, while one of 0.25 is reported.
  void checkKind(const TileKind& kind) {
    checkParts(kind.behaviours);
    for (const MapPart& part : kind.behaviours)
      for (const Convex& shape : kind.shapes)
        if (const Vec2 size = shape.bounds().size();
            part.type == ledge && std::min(size.x, size.y) > thickestLedge + 0.001f)
          complain(fmt::format("a ledge thicker than {}", thickestLedge));
  }

  void checkPlain(const MapProperties& properties, const Values& known) {
    for (const auto& [name, value] : properties.plain.items()) {
      const auto found = known.find(name);
      if (found == known.end()) {
        complain("unknown property " + name);
        continue;
      }
      const auto& values = found->second;
      const auto isValue = [&value = value](const std::string& one) { return value == one; };
      if (!values.empty() && std::none_of(values.begin(), values.end(), isValue))
        complain(fmt::format("{} can't be {}", name, value.dump()));
    }
  }

  void checkTemplate(const std::string& path) {
    if (!path.empty() && !Templates::exists(path)) complain("there is no template " + path);
  }

  // 0 stands for no object; other numbers have to be among the ids that checkMap() collected.
  void checkReference(const json& id) {
    if (!id.is_number_integer())
      complain(id.dump() + " is no reference to an object");
    else if (id != 0 && !ids_.contains(id))
      complain(fmt::format("there is no object {}", id.get<int>()));
  }

  void checkParts(const std::vector<MapPart>& parts) {
    for (const MapPart& part : parts) {
      if (const auto* type = Components::find(part.type))
        checkPart(*type, part.fields);
      else
        complain("there is no component " + part.type);
    }
  }

  // Tries the values out on a component made just for this: a field that refuses its value throws,
  // which becomes a complaint, and the remaining fields are still written.
  void checkPart(const ComponentType& type, const json& fields) {
    const auto component = type.make();
    // No game objects exist here, so a reference is checked by its id and an empty one is handed
    // back.
    const ObjectById find = [this](const json& id) {
      checkReference(id);
      return Ref<GameObject>();
    };
    for (const auto& [name, value] : fields.items()) {
      const Field* field = fieldOf(type, name);
      if (!field) {
        complain(fmt::format("{} has no field {}", type.name, name));
        continue;
      }
      try {
        field->write(*component, plainValue(*field, value), find);
      } catch (const std::exception& error) {
        complain(fmt::format("{} of {} can't be {}: {}", name, type.name, value.dump(), error.what()));
      }
    }
    checkMeaning(type, *component);
  }

  /// The values are those of the component, so that missing members count with their defaults.
  void checkMeaning(const ComponentType& type, const Component& component) {
    // Null stands for a field this type doesn't have, and the tests below pass over it.
    const auto value = [&](const char* name) {
      const Field* field = fieldOf(type, name);
      return field ? fieldValue(*field, component) : json();
    };
    for (const Field& field : type.description().fields)
      for (auto [entry, end] = names().equal_range(field.name); entry != end; ++entry)
        checkName(field.name, fieldValue(field, component), entry->second);
    for (const auto& [name, low] : least)
      if (const json number = value(name); number.is_number() && number < low)
        complain(fmt::format("{} of {} must be at least {}", name, type.name, low));
    // insert() tells whether the flag was new to this map. Empty flags are left out, so several
    // chests may go without one.
    if (const json flag = value(chestFlag); flag.is_string() && flag != "" && !chestFlags_.insert(flag).second)
      complain("two chests have the flag " + flag.get<std::string>());
    if (const json id = value(gate); !id.is_null()) {
      // Text is taken bare because dump() would put quotes around it; the number 7 and the text 7
      // give the same key.
      const std::string key = id.is_string() ? id.get<std::string>() : id.dump();
      if (!gates().contains(key)) complain("there is no warp gate " + key);
    }
    const json scene = value(targetScene), x = value(targetX), y = value(targetY);
    if (!scene.is_string() || scene == "") return;
    if (x.is_number() && y.is_number())
      checkTarget(scene, Vec2{x, y});
    else
      checkTarget(scene, {});
  }

  // Lists are searched entry by entry, nested ones too. Values that are neither list nor text
  // pass.
  void checkName(const std::string& field, const json& value, const Known& known) {
    if (value.is_array())
      for (const json& one : value) checkName(field, one, known);
    if (value.is_string() && value != "" && !known(value))
      complain(fmt::format("{} names {}, which nobody knows", field, value.get<std::string>()));
  }

  void checkTarget(const std::string& scene, std::optional<Vec2> place) {
    if (!MapFile::exists(scene)) {
      if (isMissing(scene) || !Scenes::exists(scene)) complain("there is no scene " + scene);
      return;
    }
    const MapFile* map = place ? mapOf(scene) : nullptr;
    if (!map) return;
    // The walker's four corners have to be inside the map and off solid tiles: around 5, 1 they
    // run from 4.7 to 5.3 and from 0.7 to 1.3. The first bad corner ends the test, so a target
    // yields one such complaint at most.
    for (const Vec2 corner : {Vec2{-room, -room}, {room, -room}, {room, room}, {-room, room}}) {
      const Vec2 at = *place + corner;
      // contains() goes first, since isSolid() answers false outside the map.
      const char* problem = !map->contains(at) ? "outside of" : map->isSolid(at) ? "inside a wall of" : nullptr;
      if (problem) return complain(fmt::format("{}, {} lies {} {}", place->x, place->y, problem, scene));
    }
  }

  std::string where_;
  std::set<int> ids_;
  std::set<std::string> chestFlags_;
  std::map<std::string, std::unique_ptr<MapFile>> maps_;
  json gates_;
};

}  // namespace

std::vector<std::string> all() {
  std::vector<std::string> result;
  // The folder holds more than maps, such as warps.json, so names without a map file are dropped.
  for (const std::string& name : resources::names("maps"))
    if (MapFile::exists(name)) result.push_back(name);
  return result;
}

std::vector<std::string> complaints(const std::vector<std::string>& maps) {
  Checker checker;
  for (const std::string& map : maps) checker.checkMap(map);
  for (const auto& [scene, place] : arrivals()) checker.checkArrival(scene, place);
  checker.checkGates();
  for (const ContentCheck& check : contentChecks())
    for (std::string& line : check()) checker.complaints.push_back(std::move(line));
  return checker.complaints;
}

// Calls for the same field add up; a later one doesn't replace an earlier one.
void checkNames(std::string field, Known known) { names().emplace(std::move(field), std::move(known)); }
void addCheck(Check check) { checks().push_back(std::move(check)); }
void checkContent(ContentCheck check) { contentChecks().push_back(std::move(check)); }
void checkArrival(std::string scene, Vec2 place) { arrivals().emplace_back(std::move(scene), place); }

}  // namespace engine::maps
