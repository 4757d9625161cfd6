/*
 * Turns scene maps into JSON that lists what each one places. A collector walks the layers of a
 * map: tile layers add the behaviours of the tile kinds they use, object layers add their objects,
 * the parts on these and what their templates contain. Everything ends in one map from list name
 * to sorted set, which is then copied into ordered JSON for a single scene or for all numbered
 * ones.
 */
#include "drive/WorldJson.h"

#include <regex>
#include <set>

#include "engine/Engine.h"
#include "engine/map/MapChecker.h"
#include "engine/map/MapFile.h"

namespace {

/// Each list, and the authored field whose values it holds.
constexpr struct {
  const char *list, *field;
} sources[] = {{"events", "eventClassName"}, {"tables", "encountClassName"}, {"gates", "warpGateId"},
               {"chests", "itemClassName"},  {"titles", "syougouClassName"}, {"objects", ""},
               {"doors", "nextSceneName"}};

class Contents {
public:
  explicit Contents(const MapFile& map) {
    for (const auto& layer : map.layers)
      if (const auto* tiles = std::get_if<MapTiles>(&layer))
        addTiles(map, *tiles);
      else
        for (const MapObject& object : std::get<MapObjects>(layer).objects) addObject(object);
  }

  std::map<std::string, std::set<std::string>> lists;

private:
  void addTiles(const MapFile& map, const MapTiles& layer) {
    // The set visits each distinct stored value once, however large the layer is. Numbers without
    // a kind are skipped.
    for (const uint32_t stored : std::set(layer.tiles.begin(), layer.tiles.end()))
      if (const size_t number = stored & tile::number; number < map.kinds.size() && map.kinds[number])
        for (const MapPart& part : map.kinds[number]->behaviours) addFields(part.type, part.fields);
  }

  void addObject(const MapObject& object) {
    if (!object.name.empty()) lists["objects"].insert(object.name);
    for (const MapPart& part : object.properties.parts) addFields(part.type, part.fields);
    // The insert succeeds only the first time, so a template is built once per map, however many
    // objects use it.
    if (Templates::exists(object.type) && templates_.insert(object.type).second) addTemplate(object.type);
  }

  /// A template may bring content of its own, as the rest stand does its bench.
  void addTemplate(const std::string& path) {
    const auto holder = GameObject::make("Holder");
    holder->setActive(false);  // so that no handler runs
    const auto root = Templates::create(path, holder);
    for (const auto& component : root->getAllBelow<Component>()) {
      json fields = json::object();
      // Brings the live component's string fields into the same JSON shape as the parts of a map,
      // so that addFields serves both.
      for (const Field& field : component->type().description().fields)
        if (field.type == "string") field.read(*component, fields[field.name]);
      addFields(component->type().name, fields);
      if (component->type().name == "FieldNpcScript" && &component->object() != root.get())
        lists["objects"].insert(component->object().name());
    }
    holder->destroy();
  }

  void addFields(const std::string& type, const json& fields) {
    if (!fields.is_object() || fields.value("noSave", false)) return;  // a door within the scene
    for (const auto& [list, field] : sources) {
      // Other lists take their field from any component type, but an item class counts as a chest
      // only on this one.
      if (list == std::string_view("chests") && type != "FieldTakarabakoScript") continue;
      if (const std::string value = fields.value(field, ""); !value.empty()) lists[list].insert(value);
    }
  }

  std::set<std::string> templates_;
};

}  // namespace

nlohmann::ordered_json sceneJson(const std::string& scene) {
  Contents contents(MapFile::read(scene));
  nlohmann::ordered_json entry{{"scene", scene}};
  // Indexing creates an empty set where nothing was found, so an entry has all the lists, in the
  // order of `sources`.
  for (const auto& source : sources) entry[source.list] = contents.lists[source.list];
  return entry;
}

std::vector<std::string> worldScenes() {
  // The whole name must match: "Field12b" stays, "FieldTest" goes.
  const std::regex numbered("(Field|Cris)[0-9].*");
  std::vector<std::string> scenes = maps::all();
  std::erase_if(scenes, [&](const std::string& scene) { return !std::regex_match(scene, numbered); });
  std::ranges::sort(scenes);
  return scenes;
}

nlohmann::ordered_json worldJson() {
  auto entries = nlohmann::ordered_json::array();
  for (const std::string& scene : worldScenes()) entries.push_back(sceneJson(scene));
  return entries;
}
