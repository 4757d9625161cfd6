/*
 * Builds the objects of a map: first the base template if one is named, then the map's own parts,
 * the tile map, and the layers in their order. On the way, give() just finds or adds components
 * and notes them with their parts. Their fields and the parents of objects are set at the very
 * end, because they can refer to objects that are made later. given_ keeps two parts from sharing
 * one component.
 */
#include "engine/map/MapBuilder.h"

#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/World.h"
#include "engine/map/Fields.h"
#include "engine/map/TileCollider.h"
#include "engine/map/TileRenderer.h"

namespace engine {
namespace {

// Tile layers without an order lie below everything else, one above the other.
constexpr int belowAll = -1000;

/// The object's collider of this shape; one that the template has in another shape gives way to it.
template <class T>
T& colliderOf(GameObject& object) {
  if (const auto known = object.get<T>()) return *known;
  const auto other = object.get<Collider>();
  T& made = *object.add<T>();
  // Of the old collider only `trigger` lives on, and it has to be read before the removal.
  if (other) {
    made.trigger = other->trigger;
    other->remove();
  }
  return made;
}

/// What covers this much of the scene, in the units of the object.
Vec2 inside(const GameObject& object, Vec2 size) {
  // A size of 4 in an object scaled by 2 becomes 2. A scale of 0 counts as 1, to avoid dividing by
  // it.
  const Vec3 scale = object.worldScale();
  return {size.x / (scale.x != 0 ? scale.x : 1), size.y / (scale.y != 0 ? scale.y : 1)};
}

}  // namespace

void MapBuilder::build() {
  // Lives until build() returns, so it spans writeAll() as well.
  World::Building building;
  if (const std::string base = file_.properties.text("base"); !base.empty()) base_ = Templates::create(base);
  addMapParts();
  addTileMap();
  for (const auto& layer : file_.layers) {
    if (const auto* tiles = std::get_if<MapTiles>(&layer))
      addTiles(*tiles);
    else
      addObjects(std::get<MapObjects>(layer));
  }
  writeAll();
}

void MapBuilder::addMapParts() {
  for (const MapPart& part : file_.properties.parts) {
    const auto* type = Components::find(part.type);
    // A part goes to the base if a component of its type is still free there, otherwise to a new
    // object with the part's name.
    give(type && known(base_, *type) ? *base_ : *GameObject::make(part.name), part);
  }
}

// Tiles

void MapBuilder::addTileMap() {
  if (base_) tileMap_ = base_->getBelow<TileMap>();
  if (!tileMap_) tileMap_ = GameObject::make("Map")->add<TileMap>();
  tileMap_->kinds = file_.kinds;
}

void MapBuilder::addTiles(const MapTiles& tiles) {
  const auto object = GameObject::make(tiles.name, tileMap_->object());
  const MapProperties& p = tiles.properties;
  object->setPosition({0, 0, p.get("z", 0.0f)});
  object->setActive(tiles.visible);
  object->add<TileLayer>()->fill(file_.origin, file_.width, file_.height, tiles.tiles);
  // The default is worked out for every tile layer, so the count also goes on past one with an
  // order of its own.
  object->add<TileRenderer>()->order = p.get("order", belowAll + tileLayers_++);
  if (const std::string collides = p.text("collider"); collides == "solid" || collides == "trigger") {
    const auto collider = object->add<TileCollider>();
    collider->trigger = collides == "trigger";
    // Unless the author says otherwise, a trigger has its contacts with the layer and a solid
    // collider with the single tiles.
    collider->eachTile = p.get<std::string>("contact", collider->trigger ? "layer" : "tile") == "tile";
  }
  for (const MapPart& part : p.parts) give(*object, part);
  std::vector<bool> seen(file_.kinds.size());
  for (const uint32_t stored : tiles.tiles)
    if (const size_t number = stored & tile::number; number < seen.size() && !seen[number]) {
      seen[number] = true;
      tileMap_->behaviours(int(number));
    }
}

// Objects

void MapBuilder::addObjects(const MapObjects& layer) {
  Ref<GameObject> box;
  if (base_)
    for (const auto& object : base_->descendants())
      if (!box && object->name() == layer.name) box = object;
  // An object of the base with the layer's name serves as its box and keeps its own position and
  // state. Only a new box takes them from the layer.
  if (!box) {
    box = GameObject::make(layer.name);
    box->setPosition({0, 0, layer.properties.get("z", 0.0f)});
    box->setActive(layer.visible);
  }
  for (const MapPart& part : layer.properties.parts) give(*box, part);
  for (const MapObject& object : layer.objects)
    guarded(fmt::format("{}: {} {}", file_.name, object.name, object.id), "map",
            [&] { addObject(object, layer, box); });
}

void MapBuilder::addObject(const MapObject& object, const MapObjects& layer, const Ref<GameObject>& box) {
  Ref<GameObject> made = object.type.empty() ? nullptr : Templates::create(object.type, box);
  if (!made) {
    made = GameObject::make(object.name, box);
    if (!object.type.empty()) made->add<SpriteRenderer>()->sprite = sprites::standIn(object.type);
  }
  if (!object.name.empty()) made->setName(object.name);
  // Entered before the steps that can throw, so that references to this object are found even if
  // its picture fails.
  objects_[object.id] = made;
  const MapProperties& p = object.properties;
  made->setWorldPosition({object.shape.middle, box->worldPosition().z + p.get("z", 0.0f)});
  if (object.shape.angle != 0) made->setAngle(object.shape.angle);
  giveBody(p, *made);
  if (object.tile)
    givePicture(object, *made);
  else
    giveShape(object, *made);
  // Has to follow the shapes and pictures above, so that it reaches the colliders they have just
  // made.
  if (p.plain.contains("trigger"))
    for (const auto& collider : made->getAll<Collider>()) collider->trigger = p.plain["trigger"];
  // The object's order replaces the layer's, and the result is added to what the template's
  // renderers have: 2 there and 5 here make 7.
  const int order = p.get("order", layer.properties.get("order", 0));
  const bool stands = p.get("stands", layer.properties.get("stands", false));
  // Listed before the parts are given, to tell the renderers that these add from the ones already
  // there.
  const auto renderers = made->getAllBelow<Renderer>();
  for (const auto& renderer : renderers) renderer->order += order, renderer->stands |= stands;
  for (const MapPart& part : p.parts) give(*made, part);
  // The object's own order also holds for a renderer that is one of its components.
  for (const auto& renderer : made->getAll<Renderer>())
    if (std::ranges::find(renderers, renderer) == renderers.end()) renderer->order += p.get("order", 0);
  // A visible object isn't switched on here, so a template that is inactive stays so.
  if (!object.visible) made->setActive(false);
}

void MapBuilder::giveShape(const MapObject& object, GameObject& made) {
  const MapShape& shape = object.shape;
  const Vec2 size = inside(made, shape.size);
  std::vector<Vec2> points;
  for (const Vec2 point : shape.points) points.push_back(inside(made, point));
  if (shape.kind == MapShape::Rectangle) colliderOf<BoxCollider>(made).size = size;
  // A circle has a single radius, so the longer side decides: 4 x 2 gives 2.
  if (shape.kind == MapShape::Ellipse) colliderOf<CircleCollider>(made).radius = std::max(size.x, size.y) / 2;
  if (shape.kind == MapShape::Polygon) colliderOf<PolygonCollider>(made).points = points;
  if (shape.kind == MapShape::Line) colliderOf<EdgeCollider>(made).points = points;
}

void MapBuilder::givePicture(const MapObject& object, GameObject& made) {
  const size_t number = object.tile & tile::number;
  const TileKind* kind = number < file_.kinds.size() ? file_.kinds[number].get() : nullptr;
  // Ends the building of this object; addObjects runs each one in a guard of its own.
  if (!kind) throw std::runtime_error("its picture is in no tileset");
  if (const TileKind::Look& look = kind->looks.at(0); !look.picture.empty()) {
    auto renderer = made.getBelow<SpriteRenderer>();
    if (!renderer) renderer = made.add<SpriteRenderer>();
    renderer->sprite = sprites::get(look.picture, look.frame);
    // The renderer may belong to an object below, so the size is worked out for that one's scale.
    renderer->size = inside(renderer->object(), object.shape.size);
    renderer->flipX = object.tile & tile::mirrorX;
    renderer->flipY = object.tile & tile::mirrorY;
  }
  // A collider that the object already has, say from its template, takes the place of the tile's
  // shapes.
  if (!made.get<Collider>()) givePictureShapes(object, *kind, made);
}

/// A picture collides as its tile does; one without shapes of its own only where the author says how.
void MapBuilder::givePictureShapes(const MapObject& object, const TileKind& kind, GameObject& made) {
  const Vec2 size = inside(made, object.shape.size);
  if (kind.isWhole) {
    if (object.properties.plain.contains("trigger") || object.properties.plain.contains("body"))
      made.add<BoxCollider>()->size = size;
    return;
  }
  // Tile shapes run from 0 to 1 from a corner, while the object's origin is its middle: (1, 0.5)
  // at a size of 2 x 2 becomes (1, 0).
  const auto place = [&](Vec2 point) { return (point - Vec2{0.5f, 0.5f}) * size; };
  for (const Convex& part : kind.shapesOf(object.tile)) {
    // A single point with a radius is a circle. It grows with the longer side: 0.5 at 2 x 4 gives
    // 2.
    if (part.count == 1) {
      const auto collider = made.add<CircleCollider>();
      collider->offset = place(part.points[0]);
      collider->radius = part.radius * std::max(size.x, size.y);
    } else {
      const auto collider = made.add<PolygonCollider>();
      for (const Vec2 point : part.corners()) collider->points.push_back(place(point));
    }
  }
}

void MapBuilder::giveBody(const MapProperties& properties, GameObject& made) {
  const std::string type = properties.text("body");
  auto body = made.get<Body>();
  if (type == "none" && body) body->remove();
  if (!type.empty() && type != "none") {
    if (!body) body = made.add<Body>();
    // Any other word makes a dynamic body.
    body->type = type == "static" ? BodyType::Static : type == "kinematic" ? BodyType::Kinematic : BodyType::Dynamic;
  }
  // Also holds for a body of the template where the author names no type.
  if (properties.plain.contains("mass") && body) body->mass = properties.plain["mass"];
}

// Components

Component* MapBuilder::known(const Ref<GameObject>& top, const ComponentType& type) const {
  // Searches the object's own components before those of its children, and passes over what a part
  // has already been given.
  if (!top) return nullptr;
  for (const auto& component : top->components())
    if (&component->type() == &type && !given_.contains(component.get())) return component.get();
  for (const auto& child : top->children())
    if (auto* found = known(child, type)) return found;
  return nullptr;
}

void MapBuilder::give(GameObject& object, const MapPart& part) {
  const auto* type = Components::find(part.type);
  if (!type) {
    log::error("{}: there is no component {} for {}", file_.name, part.type, object.name());
    return;
  }
  Component* component = known(object, *type);
  if (!component) component = &object.add(*type);
  given_.insert(component);
  // Keeps a pointer to the part, so the parts of the file must stay where they are until
  // writeAll() has run.
  parts_.emplace_back(component, &part);
}

void MapBuilder::writeAll() {
  const ObjectById find = [this](const json& id) -> Ref<GameObject> {
    const auto found = objects_.find(id.get<int>());
    // An id that no object has gives an empty reference.
    return found == objects_.end() ? Ref<GameObject>() : found->second;
  };
  for (const auto& [component, part] : parts_) writeFields(*component, part->fields, find);
  for (const auto& layer : file_.layers) {
    const auto* objects = std::get_if<MapObjects>(&layer);
    if (!objects) continue;
    // A parent of 0 means none. Objects that were not entered in objects_ are left out, as the
    // index below would add an empty entry for them.
    for (const MapObject& object : objects->objects)
      if (const int parent = object.properties.get("parent", 0); parent && objects_.contains(object.id))
        objects_[object.id]->setParent(find(parent), true);
  }
}

}  // namespace engine
