/*
 * Moves a ground step by step and shifts its riders by the same step. A tick asks isMovable(),
 * advances moveDirectIndex if hasToTurn() says so, then moves the object and passes the step to
 * carry(). A contact enters the rider in two lists, onObjList here and onGrounds at the rider, and
 * exitGround() clears both. The two have to agree, since carry() reads the last entry of onGrounds
 * without checking that there is one.
 */
#include "field/objects/FieldTrapMoveGroundScript.h"

#include "core/status/Field.h"
#include "engine/physics/Contact.h"
#include "field/Direction.h"
#include "field/FieldCameraScript.h"
#include "field/objects/ObjectParts.h"

namespace {

const Register<FieldTrapMoveGroundScript> registered;

/// Goes three cells to the right and back unless the map says otherwise.
const DefineTemplate movingGround("Field/MovingGround", [](GameObject& root) {
  objectParts::lying(root, "Image", "FieldObjects/moving-ground");
  objectParts::triggerBox(root, {1.6f, 1.4f});
  const auto script = root.add<FieldTrapMoveGroundScript>();
  script->moveSpd = 0.05f;
  script->moveValue = 3;
  script->moveDirect = {direction::right, direction::left};
});

bool touches(const Ref<FieldBlockSensor>& sensor) { return sensor && sensor->IsTouchingWall(); }

/// A wall is ahead, or the ground ends there.
bool isBlocked(const Ref<FieldBlockSensor>& wallAhead, const Ref<FieldBlockSensor>& groundAhead,
               const Ref<FieldBlockSensor>& groundBehind) {
  // The ground counts as ended only if the sensor behind still feels some: with neither touching,
  // as in mid-air, there is no turn.
  return touches(wallAhead) || (groundAhead && !touches(groundAhead) && touches(groundBehind));
}

void shift(GameObject& object, Vec2 step) { object.setWorldPosition(object.worldPosition() + step); }

}  // namespace

void FieldTrapMoveGroundScript::created() {
  // Only objects with a renderer learn that they are in view.
  if (!get<Renderer>()) object().add<ViewSensor>();
}

bool FieldTrapMoveGroundScript::isMovable() const {
  // The check for an empty list also protects the index lookup and the modulo in tick().
  if (CommonStatus::fieldStop || IsTimeStop || moveDirect.empty()) return false;
  if (movableType == MovableType::InCameraOnly) return inCamera;
  return movableType != MovableType::InCameraStart || inCameraOned;
}

bool FieldTrapMoveGroundScript::hasToTurn() const {
  // Tested before the step, so it can overshoot: at moveSpd 0.4 and moveValue 1 it covers 0.4,
  // 0.8, 1.2 and turns on the fourth tick.
  if (moveType == MoveType::MoveValue) return moveValue <= movedValue;
  if (moveType != MoveType::UseSensor) return false;
  const int direct = moveDirect.at(moveDirectIndex);
  if (direct == direction::right) return isBlocked(wallRightSensor, groundRightSensor, groundLeftSensor);
  return direct == direction::left && isBlocked(wallLeftSensor, groundLeftSensor, groundRightSensor);
}

// Leaves movedValue alone, so the distance already covered counts towards the new direction.
bool FieldTrapMoveGroundScript::headFor(int direct) {
  for (size_t i = moveDirect.size(); i-- > 0;) {
    if (moveDirect[i] != direct) continue;
    moveDirectIndex = i;
    return true;
  }
  return false;
}

void FieldTrapMoveGroundScript::tick() {
  if (!isMovable()) return;
  // Overwrites the speed, so leaving NoMove later takes a new moveSpd as well.
  if (moveType == MoveType::NoMove) moveSpd = 0;
  if (hasToTurn()) {
    movedValue = 0;
    moveDirectIndex = (moveDirectIndex + 1) % moveDirect.size();
  }
  if (const Vec2 way = direction::vector(moveDirect.at(moveDirectIndex)); way != Vec2()) trans = way * moveSpd;
  shift(object(), trans);
  carry(trans);
  // Absolute, so that a negative speed also uses up the distance.
  if (moveType == MoveType::MoveValue) movedValue += std::abs(moveSpd);
}

// Where two grounds overlap, both would shift the rider in one tick; only the one entered last
// does. The parent is moved because the rider component sits on a child object.
void FieldTrapMoveGroundScript::carry(Vec2 step) const {
  for (const auto& rider : onObjList)
    if (rider && rider->onGrounds.back().get() == this) shift(*rider->object().parent(), step);
}

void FieldTrapMoveGroundScript::contactEnter(const Contact& contact) {
  const auto rider = contact.get<FieldRider>();
  if (!rider || isMoveOnlyComponent || isNotGround || std::ranges::count(onObjList, rider)) return;
  onObjList.push_back(rider);
  rider->onGrounds.push_back(this);
}

void FieldTrapMoveGroundScript::contactExit(const Contact& contact) { exitGround(contact.get<FieldRider>()); }

void FieldTrapMoveGroundScript::exitGround(const Ref<FieldRider>& rider) {
  if (rider) std::erase(rider->onGrounds, Ref(this));
  std::erase(onObjList, rider);
}

void FieldTrapMoveGroundScript::exitGroundAllObj() {
  // Goes over a copy, since exitGround() erases from onObjList.
  for (const auto& rider : std::vector(onObjList)) exitGround(rider);
}

// A player let go while still in the trigger is carried again only after a new contactEnter().
void FieldTrapMoveGroundScript::PlayerExitGround() {
  for (const auto& rider : std::vector(onObjList))
    if (rider && rider->object().parent()->name() == "Player") exitGround(rider);
}

void FieldTrapMoveGroundScript::describe(Description& d) {
  d.field("isMoveOnlyComponent", &FieldTrapMoveGroundScript::isMoveOnlyComponent);
  d.field("movableType", &FieldTrapMoveGroundScript::movableType);
  d.field("moveType", &FieldTrapMoveGroundScript::moveType);
  d.field("moveSpd", &FieldTrapMoveGroundScript::moveSpd);
  d.field("moveValue", &FieldTrapMoveGroundScript::moveValue);
  d.field("moveDirect", &FieldTrapMoveGroundScript::moveDirect);
  d.field("wallRightSensor", &FieldTrapMoveGroundScript::wallRightSensor);
  d.field("wallLeftSensor", &FieldTrapMoveGroundScript::wallLeftSensor);
  d.field("groundRightSensor", &FieldTrapMoveGroundScript::groundRightSensor);
  d.field("groundLeftSensor", &FieldTrapMoveGroundScript::groundLeftSensor);
  d.field("isNotGround", &FieldTrapMoveGroundScript::isNotGround);
}
