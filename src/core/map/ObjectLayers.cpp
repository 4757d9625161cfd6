/*
 * Turns the placements of a layout into map objects, grouped into layers by name. A first pass
 * gathers objects, children and doors as entries and numbers them, so that the second pass can
 * resolve references to objects that come later in the text. Then come the pictures of standing
 * things, and last the settings, which merge into the properties of the map itself. The steps
 * share ids, layers and picture tiles, and the layers move into the map at the end.
 */
#include "core/map/ObjectLayers.h"

#include "core/map/AreaPainter.h"
#include "core/map/Components.h"
#include "core/map/Doors.h"
#include "engine/Log.h"

namespace textmap {
namespace {

using namespace engine;

constexpr int flatOrder = -10;
// The box of a door is a little smaller than its cells, so that walking past doesn't open it.
constexpr float doorMargin = 0.2f;
// An object on a large thing is a little larger than its foot, so that it is touched first.
constexpr float footMargin = 0.1f;

Vec2 pairOf(const Value& value) {
  const auto numbers = value.numbers(2);
  return {numbers[0], numbers[1]};
}

Vec2 sizeOf(const Variant& picture) {
  return Vec2{float(picture.frames[0].width), float(picture.frames[0].height)} / tileSize;
}

std::string spriteName(const Variant& picture) { return fmt::format("{}#{}", picture.name, picture.index); }

// A picture p with index 0 and three frames lists p#0, p.2 and p.3: the first frame goes by its
// sprite name, the later ones count from 2. A single frame adds nothing.
void addAnimation(MapObject& object, const Variant& picture) {
  if (picture.frames.size() < 2) return;
  json frames = json::array({spriteName(picture)});
  for (size_t i = 2; i <= picture.frames.size(); i++) frames.push_back(fmt::format("{}.{}", picture.name, i));
  object.properties.parts.push_back(
      {"SpriteAnimation", "SpriteAnimation", {{"frames", frames}, {"framesPerSecond", 1.5f / secondsPerFrame}}});
}

class ObjectMaker {
public:
  ObjectMaker(MapFile& map, const Layout& layout, MapPictures& pictures, SceneTiles& tiles)
      : map_(map), layout_(layout), pictures_(pictures), tiles_(tiles), doors_(layout) {}

  void make() {
    for (const Area& area : layout_.areas)
      for (const Placement& placement : area.placements) collect(area, placement);
    // Ids up to here belong to the entries; standing counts on from this number, so it has to be
    // set before addObject makes the first picture.
    lastId_ = int(entries_.size());
    for (const Entry& entry : entries_) addObject(entry);
    for (const Area& area : layout_.areas)
      for (const Placement& placement : area.placements) addThing(area, placement);
    addSettings(layout_.settings, {});
    for (const Area& area : layout_.areas)
      for (const Placement& placement : area.placements)
        if (placement.item->kind == "scene") addSettings(*placement.item, area.middle(placement.cells));
    for (auto& [name, objects] : layers_) map_.layers.emplace_back(MapObjects{name, true, {}, std::move(objects)});
  }

private:
  struct Entry {
    int id, parent;
    const Area* area;
    Placement placement;
    std::optional<MapEntrance> target{};
  };

  void collect(const Area& area, const Placement& placement) {
    const Item& item = *placement.item;
    if (item.kind != "object" && item.kind != "child") return;
    Entry entry{int(entries_.size()) + 1, 0, &area, placement};
    if (item.kind == "child") {
      if (entries_.empty() || entries_.back().placement.group != placement.group)
        throw MapError(item.at, "a child needs an object before it");
      // Children don't nest: in object, child, child with the ids 1, 2 and 3, both children get
      // the parent 1.
      entry.parent = entries_.back().parent ? entries_.back().parent : entries_.back().id;
    }
    if (isDoor(item)) {
      try {
        entry.target = doors_.find(area, placement);
      } catch (const std::runtime_error& error) {
        map_.problems.push_back(error.what());
      }
      // The entry is dropped before it is stored, so its id goes to the next one and the ids stay
      // without gaps.
      if (!entry.target) return close(area, placement);
    }
    entries_.push_back(entry);
  }

  /// The legend's form "closed-door" takes the place of a door that leads nowhere, in each of its cells.
  void close(const Area& area, const Placement& door) {
    const auto& items = closedDoors_.emplace_back(layout_.legend.expand({{"closed-door", door.item->at}}));
    for (int y = 0; y < door.cells.height; y++)
      for (int x = 0; x < door.cells.width; x++)
        for (const Item& item : items) collect(area, {&item, {door.cells.x + x, door.cells.y + y}, door.group});
  }

  /// Of several objects of one name, the one of the same letter is meant, else the one in the same area.
  int idOf(const Value& reference, const Entry* from) const {
    // The test yields 0 or 1, so one leading @ is cut off if there is one: @guard and guard mean
    // the same.
    const std::string name = reference.text.substr(reference.text.starts_with('@'));
    // The keys are 0 for the same group, 1 for the same area and 2 for the rest; the map is
    // sorted, so begin() holds the nearest matches. One match in the area wins over two elsewhere,
    // but two in the area are an error. Without an entry to start from, the name must be unique in
    // the whole layout.
    std::map<int, std::vector<int>> byDistance;
    for (const Entry& entry : entries_) {
      if (entry.placement.item->text("name") != name) continue;
      const bool sameGroup = from && entry.placement.group == from->placement.group;
      byDistance[sameGroup ? 0 : from && entry.area == from->area ? 1 : 2].push_back(entry.id);
    }
    if (byDistance.empty()) throw MapError(reference.at, "no object is called " + name);
    if (byDistance.begin()->second.size() > 1) throw MapError(reference.at, "several objects are called " + name);
    return byDistance.begin()->second[0];
  }

  // Later options add to or replace what earlier ones set, so the order of the steps counts. A
  // single cell without span has the size {0, 0} and becomes a rectangle only through reach or
  // size. A foot of two cells by one becomes 2.1 by 1.1, a one-cell door with span 0.8 by 0.8.
  MapShape shapeOf(const Entry& entry) const {
    const Item& item = *entry.placement.item;
    const CellRect& cells = entry.placement.cells;
    MapShape shape;
    shape.middle = entry.area->middle(cells);
    if (item.flag("span") || cells.width * cells.height > 1) shape.size = {float(cells.width), float(cells.height)};
    if (!item.flag("span") && shape.size != Vec2()) shape.size += Vec2{footMargin, footMargin};
    if (isDoor(item) && item.flag("span")) shape.size -= Vec2{doorMargin, doorMargin};
    if (const Value* reach = item.find("reach")) {
      const Step step = steps[item.find("toward") ? directionOf(*item.find("toward")) : Down];
      // Cell rows count downwards but the map's y goes up, hence the minus. A reach of 3 moves the
      // middle by 2 and is 3 long, so it covers 0.5 to 3.5 from the old middle: the three cells in
      // front, without the object's own.
      shape.middle += Vec2{float(step.x), float(-step.y)} * ((reach->number() + 1) / 2);
      shape.size = step.x ? Vec2{reach->number(), 0.8f} : Vec2{0.8f, reach->number()};
    }
    if (const Value* size = item.find("size")) shape.size = pairOf(*size);
    if (const Value* offset = item.find("offset")) shape.middle += pairOf(*offset);
    if (shape.size != Vec2()) shape.kind = MapShape::Rectangle;
    return shape;
  }

  void addObject(const Entry& entry) {
    const Item& item = *entry.placement.item;
    MapObject object{entry.id, item.text("name"), item.text("template"), !item.flag("hidden"), 0, shapeOf(entry), {}};
    object.source = item.at.text();
    json& plain = object.properties.plain;
    for (const char* key : {"mass", "z", "order"})
      if (const Value* value = item.find(key)) plain[key] = value->number();
    if (item.find("body")) plain["body"] = item.text("body");
    if (item.find("trigger")) plain["trigger"] = item.flag("trigger");
    if (entry.parent) plain["parent"] = entry.parent;
    if (const Value* parent = item.find("parent")) plain["parent"] = idOf(*parent, &entry);
    auto& parts = object.properties.parts;
    parts = componentsOf(item, {layout_.legend, object.shape.middle, [&](const Value& v) { return idOf(v, &entry); }});
    if (const auto& to = entry.target) {
      if (parts.empty()) throw MapError(item.at, "a door needs a component that takes its target");
      // The target goes to the first component, which is parts[0] only until givePicture puts a
      // SpriteRenderer in front of it, so this has to happen earlier.
      parts[0].fields.update({{"nextSceneName", item.text("door")},
                              {"nextX", to->place.x},
                              {"nextY", to->place.y},
                              {"direct", to->direct}});
    }
    auto& layer = layers_[item.text("in", "OBJBox")];
    const auto image = item.find("picture") ? givePicture(object, entry) : std::nullopt;
    layer.push_back(std::move(object));
    if (image) layer.push_back(*image);
  }

  /// A picture as high as the object's cells is the object's own; any other becomes a child that stands on them.
  std::optional<MapObject> givePicture(MapObject& object, const Entry& entry) {
    const Item& item = *entry.placement.item;
    const CellRect& cells = entry.placement.cells;
    const Variant& picture = pictures_.of(item, *entry.area, cells.x, cells.y);
    json look = {{"sprite", spriteName(picture)}, {"stands", !item.flag("flat")}};
    if (item.flag("flat")) look["order"] = flatOrder;
    if (sizeOf(picture).y == float(cells.height)) {
      object.properties.parts.insert(object.properties.parts.begin(), {"SpriteRenderer", "SpriteRenderer", look});
      addAnimation(object, picture);
      return {};
    }
    MapObject image = standing(picture, object.shape.middle - Vec2{0, float(cells.height) / 2});
    image.name = "Picture";
    // This replaces the whole table that standing filled in, so "stands" is written again, as
    // false for a flat picture.
    image.properties.plain = {{"parent", object.id}, {"stands", look["stands"]}, {"order", look.value("order", 0)}};
    return image;
  }

  MapObject standing(const Variant& picture, Vec2 foot) {
    // Pictures are told apart by address, and 0 means that no tile has been made yet; objects with
    // the same Variant share one tile.
    uint32_t& tile = pictureTiles_[&picture];
    if (!tile) {
      TileKind kind;
      kind.looks = {{picture.name, picture.index}};
      tile = tiles_.add(std::move(kind));
    }
    // Without a slash rfind gives npos, and npos + 1 wraps round to 0, so the whole name is kept;
    // a/oak becomes oak.
    MapObject object{++lastId_, picture.name.substr(picture.name.rfind('/') + 1), "", true, tile, {}, {}};
    object.shape.kind = MapShape::Rectangle;
    object.shape.size = sizeOf(picture);
    object.shape.middle = foot + Vec2{0, object.shape.size.y / 2};
    object.properties.plain["stands"] = true;
    addAnimation(object, picture);
    return object;
  }

  void addThing(const Area& area, const Placement& thing) {
    const Item& item = *thing.item;
    if (item.kind != "thing" || item.flag("flat") || item.flag("overhead")) return;
    const Step foot = pixelFootOf(thing);
    // The foot counts pixels down from the top of the area, while the map counts cells upwards. In
    // an area at left 0 and bottom 0 with a height of 10, a foot 1.5 tiles across and 2 down lands
    // at {1.5, 8}.
    const Vec2 place{float(area.left) + float(foot.x) / tileSize,
                     float(area.bottom + area.height) - float(foot.y) / tileSize};
    layers_["Things"].push_back(standing(pictures_.of(item, area, thing.cells.x, thing.cells.y), place));
  }

  void addSettings(const Item& settings, Vec2 place) {
    if (!settings.text("base").empty()) map_.properties.plain["base"] = settings.text("base");
    auto& known = map_.properties.parts;
    for (MapPart& part : componentsOf(settings, {layout_.legend, place, [&](auto& v) { return idOf(v, nullptr); }})) {
      // A type that is already there keeps its part: fields that are written again win, the others
      // stay. So a scene item can change single fields of the layout's settings, which are added
      // before it.
      if (const auto same = std::ranges::find(known, part.type, &MapPart::type); same != known.end())
        same->fields.update(part.fields);
      else
        known.push_back(std::move(part));
    }
  }

  MapFile& map_;
  const Layout& layout_;
  MapPictures& pictures_;
  SceneTiles& tiles_;
  DoorTargets doors_;
  std::vector<Entry> entries_;
  // Owns the items that the entries of closed doors point to. A deque leaves its elements in place
  // when it grows, so the loop in close can go on even if collect comes back there and adds
  // another.
  std::deque<std::vector<Item>> closedDoors_;
  std::map<std::string, std::vector<MapObject>> layers_;
  std::map<const Variant*, uint32_t> pictureTiles_;
  int lastId_ = 0;
};

}  // namespace

void addObjectLayers(MapFile& map, const Layout& layout, MapPictures& pictures, SceneTiles& tiles) {
  ObjectMaker(map, layout, pictures, tiles).make();
}

}  // namespace textmap
