/*
 * Emits beams and flies them. TaviShotBeamBox counts through a delay, a firing window and an
 * optional pause, and for a shot it creates a template and writes speed, lifetime, team and damage
 * into its scripts. From then on TaviShotBeamScript moves the beam by itself, towards a target or
 * by force and speed, until its lifetime is over or it finds no target. Touching an energising
 * object can turn it into a homing beam in mid-flight.
 */
#include "minigame/TaviShotBeamScript.h"

#include "core/CommonFunc.h"
#include "engine/Json.h"
#include "engine/Numbers.h"
#include "engine/draw/Renderer.h"
#include "engine/map/Fields.h"
#include "engine/physics/Contact.h"
#include "minigame/TaviShotDamageScript.h"

namespace {

/// The gimmick belongs to a higher layer, so it is read by name.
bool energises(const GameObject& object) {
  constexpr int energization = 1;
  for (const auto& part : object.components()) {
    if (part->type().name != "ActionFieldElectricShockScript") continue;
    const Field* kind = fieldOf(part->type(), "ElectricShockType");
    // The first part of that type decides: without the field, or with another value, the object
    // does not count as energising.
    return kind && fieldValue(*kind, *part) == energization;
  }
  return false;
}

void flicker(GameObject& bubble) {
  eachFrame(bubble, [sprite = bubble.getBelow<SpriteRenderer>(), isBright = false]() mutable {
    isBright = !isBright;
    const int level = isBright ? 168 : 144;
    if (sprite) sprite->color = CommonFunc::getFloatColorFor255(level, level, 0);
  });
}

/// False when there is no target and no ship to become one.
bool acquire(Ref<GameObject>& target) {
  if (!target) target = World::find("Player");
  return bool(target);
}

}  // namespace

void TaviShotBeamScript::started() {
  if (destroyTime == 0) destroyTime = 120;
  if (!addForceOnce) return;
  if (forceRandom != 0) {
    const float side = float(random::range(0, 360) - 180) / 180;
    forceX = forceRandom * side;
    forceY = forceRandom * (1 - side);
  }
  rig->addForce({forceX, forceY});
}

void TaviShotBeamScript::frame() {
  // Runs in every frame of a homing beam, so one whose target has gone looks for the ship again
  // and ends itself if there is none.
  if (isMoveToPlayer && !acquire(moveToTargetTrans)) return object().destroy();
  if (isDirectToPlayer) {
    if (!acquire(directToTargetTrans)) return object().destroy();
    const Vec3 way = directToTargetTrans->worldPosition() - object().worldPosition();
    // Angle 0 points up the y axis, hence the swapped arguments. A target straight to the right,
    // way (1, 0), gives atan2(-1, 0), which is -90 degrees.
    object().setAngle(degrees(std::atan2(-way.x, way.y)));
    isDirectToPlayer = false;
  }
  move();
  // The count is compared before it goes up: with a destroyTime of 120, the beam still moves in
  // frame 121 and is destroyed at its end.
  if (destroyTimeCnt++ >= destroyTime) object().destroy();
}

void TaviShotBeamScript::move() {
  GameObject& beam = object();
  // A target takes over the movement completely; force and speed are left out while there is one.
  if (moveToTargetTrans) {
    const Vec3 way = moveToTargetTrans->worldPosition() - beam.worldPosition();
    const float distance = way.length();
    // At distance 10 and speed 4 the beam covers 0.4 of the way, which is 4. At distance 3 the
    // factor is 1, so it lands on the target without overshooting. A distance of 0 also takes this
    // branch, which avoids a division by zero.
    beam.setWorldPosition(beam.worldPosition() + way * (distance > toPlayerSpd ? toPlayerSpd / distance : 1));
    return;
  }
  // With forceRandom set, the push was given in started() and is not repeated here.
  if (forceRandom == 0 && (forceX != 0 || forceY != 0)) rig->addForce({forceX, forceY});
  if (spdX != 0 || spdY != 0) beam.setPosition(beam.position() + beam.rotation() * Vec3{spdX, spdY, 0});
}

void TaviShotBeamScript::contactEnter(const Contact& contact) { execEnter(contact.object()); }

void TaviShotBeamScript::execEnter(GameObject& other) {
  if (!hiElectricable || !energises(other)) return;
  isElectricking = true;
  if (electrickingStateToPlayer) isMoveToPlayer = true;
  for (const auto& part : electrickOnObjs) part->setActive(true);
  for (const auto& bubble : CommonFunc::GetChildren(object(), "バブル")) {
    flicker(*bubble);
    bubble->setName("プラズマバブル");
  }
}

// The emitter

void TaviShotBeamBox::started() {
  if (!effectBox) effectBox = World::find("EffectBox");
  if (beamTimeSpan == 0) beamTimeSpan = 6;
  if (damage == 0) damage = 1;
  // The conversion follows the defaults, so a beamTimeSpan of 6 filled in above is converted like
  // a configured one.
  for (float* speed : {&spdX, &spdY, &plusRotationZ}) *speed = CommonFunc::castSpd(*speed);
  for (int* count : {&beamStartTime, &beamEndTime, &beamDestroyTime, &loopBufTime, &beamTimeSpan})
    *count = CommonFunc::castTime(*count);
}

void TaviShotBeamBox::frame() {
  if (timeCheck() && !object().isDying()) shootBeam();
}

bool TaviShotBeamBox::startTimeCheck() {
  if (beamStartTimeCnt >= beamStartTime) return true;
  beamStartTimeCnt++;
  return false;
}

bool TaviShotBeamBox::endTimeCheck() {
  if (beamEndTime == 0) return true;
  if (beamEndTimeCnt < beamEndTime) {
    beamEndTimeCnt++;
    return true;
  }
  // With a loopBufTime of 3, the count passes the test at 4, in the fifth frame of the pause. That
  // frame still returns false; the delay starts in the next one.
  if (loop && loopBufTimeCnt++ > loopBufTime) resetTimeCnt();
  return false;
}

// beamTimeCnt is left alone, so the spacing between shots carries over from one window to the
// next.
void TaviShotBeamBox::resetTimeCnt() { beamStartTimeCnt = beamEndTimeCnt = loopBufTimeCnt = 0; }

void TaviShotBeamBox::shootBeam() {
  if (beamTimeCnt++ < beamTimeSpan) return;
  beamTimeCnt = 0;
  const auto shot =
      CommonFunc::createPrefab(effectBox, "TaviShot/Beam/" + beamResourcePath, object().worldPosition(), scale);
  shot->setRotation(object().rotation() * Quat::turn(plusRotationZ));
  // The template has to carry both a TaviShotBeamScript and a TaviShotDamageScript; the emitter's
  // values replace their own.
  const auto beam = shot->get<TaviShotBeamScript>();
  beam->spdX = spdX;
  beam->spdY = spdY;
  if (beamDestroyTime != 0) beam->destroyTime = beamDestroyTime;
  const auto carrier = shot->get<TaviShotDamageScript>();
  carrier->teamType = teamType;
  carrier->damage = damage;
}
