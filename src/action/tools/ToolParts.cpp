/*
 * Builds and equips the objects that tools put into the world. A shot is made by spawn(), given
 * its speed, life and damage by launch(), and then passed to one of the functions that add a
 * special behaviour. The boomerang has a longer path: steerBoomerang() ties the player's input to
 * it, swapWithBoomerang() exchanges the two and sets a timer to destroy it, and its destroy
 * callback gives the input back. The camera's monochrome effect is shared state, and while it is
 * on a swap is refused.
 */
#include "action/tools/ToolParts.h"

#include "core/CommonFunc.h"
#include "core/behaviours/ScreenEffects.h"
#include "field/FieldCameraScript.h"
#include "field/FieldControl.h"
#include "field/objects/FieldDamageScript.h"
#include "menu/AudioScript.h"

namespace tools {
namespace {

constexpr float steeringSpeed = 0.3f, steeringRange = 100;
constexpr double swapSeconds = 0.2;
constexpr int bubbleBounces = 30;

Ref<PostEffect> monochromeOf(const FieldControl& player) {
  // Without a map camera there is no effect, and the callers then skip it.
  return player.mapCamera ? player.mapCamera->get<PostEffect>() : nullptr;
}

}  // namespace

Ref<GameObject> spawn(const std::string& tool, Vec3 worldPosition, Vec3 scale) {
  const auto object = CommonFunc::createPrefab(World::find("BeamBox"), "ActionField/" + tool, worldPosition);
  if (object) object->setScale(scale);
  return object;
}

Ref<GameObject> attach(const std::string& tool, GameObject& player, Vec2 offset) {
  const auto object = CommonFunc::createPrefab(player, "ActionField/" + tool);
  object->setName(entityName(tool));
  // The object is already a child of the player, so this position is relative to him and follows
  // his scale.
  object->setPosition(offset);
  return object;
}

Ref<GameObject> leaveEffect(const std::string& path, const GameObject& object) {
  const auto box = World::find("BeamBox");
  return box ? CommonFunc::createPrefab(box, path, object.worldPosition(), object.worldScale()) : nullptr;
}

Ref<FieldBeamScript> launch(GameObject& shot, Vec2 speed, int lifeTicks, int damage) {
  // A damage source is optional on a shot, but the beam script below is required.
  if (const auto source = shot.get<FieldDamageScript>()) {
    source->damageValue = damage;
    source->team = FieldDamageScript::TEAM_MIKATA;
  }
  const auto beam = shot.get<FieldBeamScript>();
  beam->spdX = CommonFunc::castSpd(speed.x);
  beam->spdY = CommonFunc::castSpd(speed.y);
  beam->destroyTime = lifeTicks;
  return beam;
}

void makeIceShot(FieldBeamScript& beam) {
  beam.isMagicBeam = true;
  AudioScript::startSE_ice2();
}

void makeMeltShot(FieldBeamScript& beam) {
  beam.isMagicBeam = true;
  // The explosion is placed through the shot's own object, so it appears where the shot has got to
  // and not where it was fired.
  beam.destroyAct = [&shot = beam.object()] { leaveEffect("ActionField/メルトロッド爆発", shot); };
  AudioScript::startSE_MeltRod3();
}

void makeBubble(FieldBeamScript& beam) {
  beam.boundableCnt = bubbleBounces;
  AudioScript::startSE_Bubble2();
}

void steerBoomerang(FieldBeamScript& beam, FieldControl& player) {
  beam.isMagicBeam = true;
  AudioScript::startSE_Hyu1();
  player.setTransTarget(beam.object());
  player.setTransTargetSpd(steeringSpeed, steeringSpeed, 0);
  // Depth is left out of the distance. It is measured from the control target and ends the
  // boomerang beyond 100 units.
  beam.destroyCheckAct = [&player, &thrown = beam.object()] {
    return (player.controlTarget->worldPosition() - thrown.worldPosition()).xy().length() > steeringRange;
  };
  // The thrower is held as a Ref because he may be gone before the boomerang, in which case there
  // is nothing to restore.
  beam.destroyAct = [thrower = Ref<FieldControl>(player), &thrown = beam.object()] {
    if (!thrower) return;
    // This is the counterpart of swapWithBoomerang, which turns the effect on and leaves it on.
    setMonochrome(*thrower, false);
    thrower->setSlip(false);
    // A newer boomerang keeps the input.
    if (!thrower->transTarget || thrower->transTarget.get() == &thrown) thrower->initTransTarget();
  };
}

bool swapWithBoomerang(FieldControl& player, GameObject& thrown, Vec3 place) {
  // The effect serves as the lock: during the 0.2 seconds after a swap, or while a rod's field is
  // opening, it is on and no swap starts.
  if (const auto effect = monochromeOf(player); effect && effect->isEnabled()) return false;
  // The boomerang moves first, while the player's old position can still be read. `place` is a
  // copy, so it keeps the boomerang's former position.
  thrown.setWorldPosition(player.object().worldPosition());
  player.object().setWorldPosition(place);
  player.fieldCamera->initCameraTarget();
  AudioScript::startSE_PowerUp();
  setMonochrome(player, true);
  // The delay leaves the boomerang visible at his old place for a moment before it is destroyed.
  after(thrown, swapSeconds, [&thrown] { thrown.destroy(); });
  return true;
}

void setMonochrome(const FieldControl& player, bool isOn) {
  if (const auto effect = monochromeOf(player)) effect->setEnabled(isOn);
}

}  // namespace tools
