/*
 * Moves objects by small steps on each frame or fixed tick. The scripts differ in what ends the
 * motion: reaching a coordinate, using up a frame count, jumping back to repeat, falling far below
 * the world, or nothing at all when following a target. Most convert their configured times and
 * speeds in started(), in place, so this must happen once per set of values; MoveScript uses its
 * numbers as they are. Positions are local or world ones depending on the script.
 */
#include "core/behaviours/MoveScripts.h"

#include <algorithm>
#include <cmath>

#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "engine/Json.h"
#include "engine/draw/Canvas.h"

static const Register<MoveStartScript> moveStart;
static const Register<MoveScript> moveScript;
static const Register<LoopMoveScript> loopMove;
static const Register<PopJumpScript> popJump;
static const Register<PositionTargetScript> positionTarget;

using CommonFunc::castSpd, CommonFunc::castTime;

// The choice between local and world coordinates is made once, so moving the object into or out of
// a canvas later does not change it.
void MoveStartScript::created() { isInInterface_ = bool(object().getUpwards<Canvas>()); }

void MoveStartScript::started() {
  // init() may already have been called from outside; running it again would convert the time and
  // speeds twice.
  if (!inited) init();
}

void MoveStartScript::tick() {
  if (isFixedUpdate) updateExec();
}
void MoveStartScript::frame() {
  if (!isFixedUpdate) updateExec();
}

Vec3 MoveStartScript::position() const { return isInInterface_ ? object().position() : object().worldPosition(); }

void MoveStartScript::setPosition(float x, float y, float z) {
  isInInterface_ ? object().setPosition({x, y, z}) : object().setWorldPosition({x, y, z});
}

void MoveStartScript::init() {
  inited = true;
  startBufTime = castTime(startBufTime);
  spdX = castSpd(spdX);
  spdY = castSpd(spdY);
  const Vec3 at = position();
  // An axis without a direction keeps its present coordinate, and z is kept in either case.
  setPosition(right || left ? startX : at.x, up || down ? startY : at.y, at.z);
  endFlg = false;
  startBufTimeCnt = 0;
}

// Arrival is noticed one update after the end is reached or passed. From 0 to 10 at speed 4 the
// values are 4, 8, 12 and then 10, and only that last call returns true.
bool MoveStartScript::step(float& at, float end, float speed, bool grows) {
  const bool isOnTheWay = grows ? at < end : at > end;
  at = !isOnTheWay ? end : grows ? at + speed : at - speed;
  return !isOnTheWay;
}

void MoveStartScript::updateExec() {
  if (startBufTimeCnt < startBufTime) {
    startBufTimeCnt++;
    return;
  }
  if (endFlg) return;
  Vec3 at = position();
  // Both axes still step in the update where one arrives. After that endFlg holds the other
  // wherever it is, even short of its own end, so diagonal moves need matching distances and
  // speeds.
  if ((right || left) && step(at.x, endX, spdX, right)) endFlg = true;
  if ((up || down) && step(at.y, endY, spdY, up)) endFlg = true;
  if (right || left || up || down) setPosition(at.x, at.y, at.z);
}

void MoveStartScript::describe(Description& d) {
  d.field("isFixedUpdate", &MoveStartScript::isFixedUpdate);
  d.field("startBufTime", &MoveStartScript::startBufTime);
  d.field("startX", &MoveStartScript::startX);
  d.field("endX", &MoveStartScript::endX);
  d.field("startY", &MoveStartScript::startY);
  d.field("endY", &MoveStartScript::endY);
  d.field("right", &MoveStartScript::right);
  d.field("left", &MoveStartScript::left);
  d.field("up", &MoveStartScript::up);
  d.field("down", &MoveStartScript::down);
  d.field("spdX", &MoveStartScript::spdX);
  d.field("spdY", &MoveStartScript::spdY);
}

void to_json(json& j, const MoveScript::Move& move) {
  j = {{"frameTimeStartBuf", move.frameTimeStartBuf},
       {"frameTimeStartBufCnt", move.frameTimeStartBufCnt},
       {"frameTime", move.frameTime},
       {"frameTimeCnt", move.frameTimeCnt},
       {"MoveValue", move.MoveValue}};
}

// Missing keys become zero. The reset also clears isMoving and isDone, which are not part of the
// JSON, so a loaded move starts as unfinished.
void from_json(const json& j, MoveScript::Move& move) {
  move = {};
  move.frameTimeStartBuf = j.value("frameTimeStartBuf", 0);
  move.frameTimeStartBufCnt = j.value("frameTimeStartBufCnt", 0);
  move.frameTime = j.value("frameTime", 0);
  move.frameTimeCnt = j.value("frameTimeCnt", 0);
  if (j.contains("MoveValue")) move.MoveValue = j["MoveValue"].get<Vec3>();
}

void MoveScript::created() {
  // Unset references fall back to the script's own object, so with endDestroy alone the object
  // removes itself.
  if (!moveTarget) moveTarget = object();
  if (!destroyTarget) destroyTarget = object();
}

void MoveScript::frame() {
  // An empty list never counts as finished; without this test all_of would be true for it and
  // end() would run at once.
  if (CommonStatus::fieldStop || MoveList.empty() || isEnded_) return;
  for (Move& move : MoveList)
    if (!move.isDone) advance(move);
  if (std::all_of(MoveList.begin(), MoveList.end(), [](const Move& move) { return move.isDone; })) end();
}

void MoveScript::advance(Move& move) {
  // The counter is compared before it grows, so a move waits one frame more than
  // frameTimeStartBuf: a value of 2 waits three frames. Once isMoving is set the counter is left
  // alone.
  if (!move.isMoving && move.frameTimeStartBufCnt++ <= move.frameTimeStartBuf) return;
  move.isMoving = true;
  // The value is added to the current local position, so moves running at the same time add up.
  moveTarget->setPosition(moveTarget->position() + move.MoveValue);
  // Also compared before the increment: a frameTime of 3 gives five steps, with the counter at 0
  // to 4, so the whole way is MoveValue times frameTime + 2.
  move.isDone = move.frameTimeCnt++ > move.frameTime;
}

void MoveScript::end() {
  isEnded_ = true;
  if (!endDestroy || !destroyTarget) return;
  // The component is found by type name and told to act first, while the object and its parts
  // still exist.
  for (const auto& part : destroyTarget->components())
    if (part->type().name == "ActionFieldOnDestroyScript") {
      part->call("DestroyAct");
      break;
    }
  destroyTarget->destroy();
}

void MoveScript::describe(Description& d) {
  d.field("moveTarget", &MoveScript::moveTarget);
  d.field("MoveList", &MoveScript::MoveList);
  d.field("endDestroy", &MoveScript::endDestroy);
  d.field("destroyTarget", &MoveScript::destroyTarget);
}

void LoopMoveScript::started() {
  // The lengths and the distances already covered get the same conversion as the speeds, so that
  // frame() compares like with like.
  for (float* value : {&moveXSpd, &moveYSpd, &moveXVal, &moveYVal, &movedXVal, &movedYVal}) *value = castSpd(*value);
  const Vec3 at = object().worldPosition();
  x = at.x;
  y = at.y;
  z = at.z;
}

void LoopMoveScript::frame() {
  if (stopFlg) return;
  const auto drift = [](float& at, float& moved, float speed, float length) {
    // With speed 2 and length 5, moved goes 2, 4, 6, and the next step is -6, back to 0. Absolute
    // values let negative speeds work too. A preset moved of 3 starts the object partway, so its
    // jump ends 3 before the starting point.
    const float step = std::abs(length) < std::abs(moved) ? -moved : speed;
    moved += step;
    at += step;
  };
  drift(x, movedXVal, moveXSpd, moveXVal);
  drift(y, movedYVal, moveYSpd, moveYVal);
  // The position comes from x, y and z, so a change made to the object from outside is overwritten
  // here.
  updateMyPosition();
}

void LoopMoveScript::describe(Description& d) {
  d.field("moveXSpd", &LoopMoveScript::moveXSpd);
  d.field("moveYSpd", &LoopMoveScript::moveYSpd);
  d.field("moveXVal", &LoopMoveScript::moveXVal);
  d.field("moveYVal", &LoopMoveScript::moveYVal);
  d.field("movedXVal", &LoopMoveScript::movedXVal);
  d.field("movedYVal", &LoopMoveScript::movedYVal);
  d.operation("stop", &LoopMoveScript::stop);
  d.operation("play", &LoopMoveScript::play);
}

void PopJumpScript::started() {
  popUpTime = castTime(popUpTime);
  popX = castSpd(popX);
  popY = castSpd(popY);
  popZ = castSpd(popZ);
  up = true;
}

void PopJumpScript::move(Vec3 way) {
  // The offset is turned by the object's rotation, so a tilted object rises along its own up axis.
  object().setWorldPosition(object().worldPosition() + object().worldRotation() * way);
}

void PopJumpScript::frame() {
  // A popUpTime of 3 rises for three frames and falls from the fourth on, at constant speed; popX
  // and popZ go on unchanged throughout.
  if (popUpCnt < popUpTime) {
    up = true;
    popUpCnt++;
    move({popX, popY, popZ});
  } else {
    up = false;
    down = true;
  }
  if (down) move({popX, -popY, popZ});
  if (object().worldPosition().y < -10000) object().destroy();
}

void PopJumpScript::describe(Description& d) {
  d.field("popUpTime", &PopJumpScript::popUpTime);
  d.field("popX", &PopJumpScript::popX);
  d.field("popY", &PopJumpScript::popY);
  d.field("popZ", &PopJumpScript::popZ);
}

void PositionTargetScript::started() { updatePosition(); }

void PositionTargetScript::updatePosition() {
  const Vec3 own = object().worldPosition();
  const Vec3 other = target ? target->worldPosition() : Vec3(x, y, z);
  // The result is stored back in x, y and z. If the target reference becomes empty, the object
  // therefore stays at the last position it followed, and a locked axis takes over the object's
  // own coordinate.
  x = xLock ? own.x : other.x;
  y = yLock ? own.y : other.y;
  z = zLock ? own.z : other.z;
  object().setWorldPosition({x, y, z});
}

void PositionTargetScript::describe(Description& d) {
  d.field("x", &PositionTargetScript::x);
  d.field("y", &PositionTargetScript::y);
  d.field("z", &PositionTargetScript::z);
  d.field("target", &PositionTargetScript::target);
  d.field("xLock", &PositionTargetScript::xLock);
  d.field("yLock", &PositionTargetScript::yLock);
  d.field("zLock", &PositionTargetScript::zLock);
}
