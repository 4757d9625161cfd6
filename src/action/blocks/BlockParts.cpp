/*
 * Builds objects for stage blocks by adding pictures, colliders, bodies and triggers to them. The
 * helpers stack: `block` uses `picture` and `solid`, and `solid` fetches the status and unit
 * components through `getOrAdd`, so later calls adjust the same component. Order matters, since
 * `unit` lists the animations that exist when it is called and `solid` sets `beamStop` anew.
 */
#include "action/blocks/BlockParts.h"

#include "action/Probes.h"
#include "action/blocks/AnimateInView.h"
#include "field/objects/FieldDamageScript.h"
#include "field/objects/FieldTrapMoveGroundScript.h"
#include "field/objects/ObjectParts.h"

namespace blockParts {
namespace {

/// Shifts the riders of a ground that another script moves.
class RiderCarrier : public Component {
public:
  void tick() override {
    const Vec2 now = object().worldPosition().xy();
    // The first tick has no earlier position and only records one, so riders are not thrown by the
    // ground's whole distance from the origin.
    if (last_) get<FieldTrapMoveGroundScript>()->carry(now - *last_);
    last_ = now;
  }

private:
  std::optional<Vec2> last_;
};

template <class T>
T& getOrAdd(GameObject& object) {
  const auto known = object.get<T>();
  return known ? *known : *object.add<T>();
}

}  // namespace

void defineCell(const std::string& path, Templates::Builder builder) {
  Templates::define("CustomMap/Cell/" + path, std::move(builder));
}

Ref<SpriteRenderer> picture(GameObject& object, const std::string& name, int order, int changeTime) {
  const auto renderer = object.add<SpriteRenderer>();
  renderer->sprite = sprites::get(name);
  renderer->order = order;
  if (auto frames = sprites::all(name); frames.size() > 1) {
    const auto animation = object.add<SpriteAnimeScript>();
    animation->sprites = std::move(frames);
    animation->changeTime = changeTime;
    object.add<AnimateInView>();
  }
  return renderer;
}

Ref<SpriteRenderer> childPicture(GameObject& parent, const std::string& child, const std::string& name, int order) {
  return picture(*GameObject::make(child, parent), name, order);
}

void paletteIcon(GameObject& root) { picture(root, icon(root.name()))->setEnabled(false); }

FieldObjStatusScript& status(GameObject& object) { return getOrAdd<FieldObjStatusScript>(object); }

ActionFieldUnitScript& unit(GameObject& object) {
  auto& made = getOrAdd<ActionFieldUnitScript>(object);
  // The list is replaced at each call. After adding animations below an object, call this again or
  // they are missing from it.
  made.StoppedOffSpriteAnimes = object.getAllBelow<SpriteAnimeScript>();
  return made;
}

Ref<BoxCollider> solid(GameObject& object, Vec2 size) {
  const auto box = object.add<BoxCollider>();
  box->size = size;
  object.add<ActionFieldJumpableScript>();
  status(object).beamStop = true;
  unit(object);
  return box;
}

FieldObjStatusScript& block(GameObject& object, const std::string& name) {
  // Comes before `solid`, whose call of `unit` collects the animations.
  picture(object, name);
  solid(object);
  return status(object);
}

Ref<Body> falling(GameObject& object, float mass) {
  const auto body = object.add<Body>();
  body->mass = mass;
  body->gravityScale = 3;
  body->freezeRotation = true;
  return body;
}

GameObject& hazard(GameObject& parent, const std::string& child, Vec2 size, int damage, int team) {
  GameObject& area = *GameObject::make(child, parent);
  objectParts::triggerBox(area, size);
  const auto source = area.add<FieldDamageScript>();
  source->damageValue = damage;
  source->team = team;
  return area;
}

void carryRiders(GameObject& object, Vec2 size) {
  constexpr float height = 0.3f;
  GameObject& top = *GameObject::make("Top", object);
  // The trigger straddles the top edge. For a height of 0.375 its centre is 0.1875 + 0.075 =
  // 0.2625, so it spans 0.1125 to 0.4125, from 0.075 below the edge to 0.225 above it.
  objectParts::triggerBox(top, {size.x, height})->offset.y = size.y / 2 + height / 4;
  // As a child, "Top" moves with the object, so its own world position yields the shift for the
  // riders.
  carryRiders(top);
}

void carryRiders(GameObject& ground) {
  ground.add<FieldTrapMoveGroundScript>()->moveDirect.clear();
  ground.add<RiderCarrier>();
}

}  // namespace blockParts
