/*
 * Small builders that put gimmicks together from components, so that their parts are set up alike.
 * Most add one component or child and return it for further settings. `patrols` goes furthest and
 * surrounds a box with sensors for a moving object. `spawn` is the way in for objects made during
 * play, such as shots and their trails.
 */
#include "action/gimmicks/GimmickParts.h"

#include "core/status/Gravity.h"
#include "engine/draw/Batch.h"
#include "field/Direction.h"
#include "field/objects/SmallObjects.h"

namespace gimmickParts {
namespace {

// The constant exists for its initialiser, which defines the material at program start. The sixth
// power limits the gleam to bright spots: a red value of 1 adds 0.3 at full opacity, 0.5 only
// about 0.005. The cap at `color.a` keeps transparent pixels dark.
const bool metalDefined = [] {
  materials::define(metalMaterial, {}, R"(
    float gleam = pow(texture(picture, place * pixel).r, 6.0) * 0.3 * color.a;
    return vec4(min(color.rgb * 2.0 + gleam, color.a), color.a);)");
  return true;
}();

Ref<FieldBlockSensor> blockSensor(BoxCollider& outline, const char* name, Vec2 size, Vec2 position) {
  const auto sensor =
      area(outline.object(), name, size, outline.offset + position)->add<ActionFieldBlockSensorScript>();
  // The sensor overlaps the box it belongs to and would otherwise report that box as an obstacle.
  sensor->touchingIgnoreList = {outline};
  return sensor;
}

}  // namespace

// The position is relative to the parent, unlike the one `spawn` takes.
Ref<GameObject> child(GameObject& parent, const std::string& name, Vec2 position) {
  const auto object = GameObject::make(name, parent);
  object->setPosition(position);
  return object;
}

Ref<BoxCollider> box(GameObject& object, Vec2 size, Vec2 offset) {
  const auto collider = object.add<BoxCollider>();
  collider->size = size;
  collider->offset = offset;
  return collider;
}

Ref<CircleCollider> circle(GameObject& object, float radius) {
  const auto collider = object.add<CircleCollider>();
  collider->radius = radius;
  return collider;
}

Ref<GameObject> area(GameObject& parent, const std::string& name, Vec2 size, Vec2 position) {
  const auto object = child(parent, name, position);
  objectParts::triggerBox(*object, size);
  return object;
}

Ref<ActionFieldUnitScript> markSolid(GameObject& object) {
  object.add<ActionFieldJumpableScript>();
  return blockParts::unit(object);
}

Ref<ActionFieldUnitScript> sensePlayer(GameObject& trigger) {
  const auto unit = trigger.add<ActionFieldUnitScript>();
  unit->Dimationable = ActionFieldUnitScript::DimationableType::Impossible;
  return unit;
}

Ref<Body> fallingBody(GameObject& object, float mass) {
  const auto body = blockParts::falling(object, mass);
  // The scale is read once, when the body is made.
  body->gravityScale = CommonStatus::getGravityScale();
  body->drag = 3;
  return body;
}

// Physics can neither move nor turn this body, so any motion has to come from setting its
// position.
Ref<Body> pinnedBody(GameObject& object) {
  const auto body = object.add<Body>();
  body->gravityScale = 0;
  body->freezeX = body->freezeY = body->freezeRotation = true;
  return body;
}

Ref<FieldDamageScript> hurts(GameObject& object, int damage, int team) {
  const auto source = object.add<FieldDamageScript>();
  source->damageValue = damage;
  source->team = team;
  return source;
}

Ref<ActionFieldBlockPunchScript> punches(GameObject& object, int level) {
  const auto punch = object.add<ActionFieldBlockPunchScript>();
  punch->switchPanchLv = punch->breakPanchLv = punch->itemPanchLv = level;
  return punch;
}

void markLoose(GameObject& object) { object.add<FieldObjAtariScript>()->obj = object; }

// Size and offset of the outline must be final before the call, since the sensors are placed from
// them once.
Ref<FieldTrapMoveGroundScript> patrols(BoxCollider& outline, float speed, bool turnsAtLedges) {
  const auto mover = outline.object().add<FieldTrapMoveGroundScript>();
  mover->moveType = FieldTrapMoveGroundScript::MoveType::UseSensor;
  mover->moveSpd = speed;
  mover->moveDirect = {direction::right, direction::left};
  const Vec2 half = outline.size / 2;
  // For a box of 1 by 1 the wall sensors are 0.5 high and centred on the sides, so they stay clear
  // of the floor. The ground sensors sit at x 0.4 and -0.4 and reach from y -0.45 to -0.75, across
  // the lower edge at -0.5.
  const Vec2 wall{0.1f, half.y}, ground{0.1f, 0.3f};
  mover->wallRightSensor = blockSensor(outline, "WallRight", wall, {half.x, 0});
  mover->wallLeftSensor = blockSensor(outline, "WallLeft", wall, {-half.x, 0});
  // Without this the ground sensors stay unset.
  if (turnsAtLedges) {
    mover->groundRightSensor = blockSensor(outline, "GroundRight", ground, {half.x - 0.1f, -half.y - 0.1f});
    mover->groundLeftSensor = blockSensor(outline, "GroundLeft", ground, {0.1f - half.x, -half.y - 0.1f});
  }
  return mover;
}

Ref<GameObject> spawn(const std::string& path, Vec3 worldPosition) {
  if (path.empty()) return {};
  // New objects are gathered under "BeamBox" where the scene has one. The world position is set
  // after that, so the parent's own place doesn't shift them.
  const auto beamBox = World::find("BeamBox");
  const auto object = beamBox ? Templates::create(path, beamBox) : Templates::create(path);
  if (object) object->setWorldPosition(worldPosition);
  return object;
}

Vec2 turned(Vec2 v, float degrees) { return (Quat::turn(degrees) * Vec3(v)).xy(); }

}  // namespace gimmickParts
