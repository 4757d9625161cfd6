/*
 * Moves and ages the shots of tools and traps and settles what they hit. Each tick advances a
 * shot, while each new contact goes through `beamCheck`, which looks at blocking colliders first,
 * then ice, tiles and objects. A hit on a wall passes through `hitWall` and `destroy`, which
 * either bounce the shot or set `nextFrameDestroy` for the next tick to act on. Shots also change
 * one another: `beamApply` turns a bubble into a frozen, melting or electric foothold. The trap
 * script at the end spawns such shots at an interval and hands them speeds and a lifetime already
 * converted to the running frame rate.
 */
#include "action/gimmicks/FieldBeamScript.h"

#include "action/blocks/Electric.h"
#include "action/blocks/FieldObjStatusScript.h"
#include "action/gimmicks/GimmickParts.h"
#include "core/CommonFunc.h"
#include "core/behaviours/LifetimeScripts.h"
#include "core/status/Field.h"
#include "engine/Numbers.h"
#include "engine/draw/SpriteAnimation.h"
#include "engine/physics/Contact.h"
#include "field/FieldCameraScript.h"
#include "field/FieldControl.h"
#include "field/FieldNpcScript.h"
#include "field/FieldPlayerFootAtariScript.h"
#include "field/GoFieldScript.h"
#include "field/objects/FieldEnemyScript.h"
#include "field/objects/TrapPieces.h"
#include "field/tiles/TileScripts.h"
#include "menu/AudioScript.h"

using CommonFunc::castSpd, CommonFunc::castTime, CommonFunc::getFloatColorFor255;

namespace {

const Register<FieldBeamScript> registeredBeam;
const Register<FieldBeamTrapScript> registeredTrap;

// This name doubles as state: `meltBubble` sets it and `beamApply` compares it, so both have to
// use the same string.
constexpr const char* meltBubbleName = "メルトバブル";

// Keeps a second component of the same type off an object that already carries one.
template <class T>
Ref<T> getOrAdd(GameObject& object) {
  const auto known = object.get<T>();
  return known ? known : object.add<T>();
}

/// The sight of a trainer who has not been beaten.
bool isWatchfulSight(GameObject& other) {
  const auto sight = other.get<FieldNpcBattleAyeScript>();
  // The name has to match as well as the component. A sight without an NPC or an event doesn't
  // count, so shots pass it.
  if (!sight || other.name() != "BattleAye") return false;
  const auto npc = sight->fieldNpcScript;
  if (!npc || !npc->fieldEvent) return false;
  // An unset flag is loaded again before each answer, while one that is already set is taken as it
  // stands.
  if (!npc->fieldEvent->isFlg) npc->fieldEvent->loadEventFlg();
  return !npc->fieldEvent->isFlg;
}

// The first match wins, so a solid's own type goes before that of a block or a tile. Empty means
// that nothing here gives the bounce a direction.
std::optional<int> boundTypeOf(const Contact& col) {
  if (const auto solid = col.get<ActionFieldJumpableScript>()) return solid->boundType;
  if (const auto block = col.get<FieldObjStatusScript>()) return block->boundType;
  if (const auto tile = col.behaviour<ActionFieldJumpableTileScript>()) return tile->boundType;
  if (const auto tile = col.behaviour<StatusTileScript>()) return tile->boundType;
  return {};
}

}  // namespace

void FieldBeamScript::started() {
  if (!beamObj) beamObj = object();
  if (destroyTime == 0) destroyTime = 120;
  // Without a renderer on this very object, the sensor is added so that `unseen` can still be
  // reported.
  if (isCameraOutDestroy && !get<Renderer>()) object().add<ViewSensor>();
}

void FieldBeamScript::unseen(Camera&) {
  if (isCameraOutDestroy) object().destroy();
}

void FieldBeamScript::destroyed() {
  if (destroyAct) destroyAct();
}

// `fieldStop` freezes age, movement and trail together, unless the shot ignores it. A shot marked
// by a hit goes before it can move again, so it doesn't travel further into what it struck.
void FieldBeamScript::tick() {
  if (CommonStatus::fieldStop && !ignoreFieldStop) return;
  if (nextFrameDestroy) return object().destroy();
  if (destroyCheckAct && destroyCheckAct()) object().destroy();
  // With a `destroyTime` of 120 the count rises for 120 ticks and the next one removes the shot.
  // That last tick still moves it and may leave a trail object.
  if (destroyTimeCnt < destroyTime)
    destroyTimeCnt++;
  else
    object().destroy();
  move();
  createEffect();
}

void FieldBeamScript::move() {
  if (stop) return;
  // The count stands still with `stop`, so the gap between two bounces is measured in ticks of
  // movement.
  boundAfterBufFrameCnt++;
  object().setWorldPosition(object().worldPosition() + object().worldRotation() * Vec3(spdX, spdY));
}

void FieldBeamScript::createEffect() {
  const std::string& path = isActionFieldBeam ? createActionFieldEffectPrefab : createEffectPrefab;
  // The counter is compared before it rises: with a `createEffectTime` of 3, three ticks pass and
  // the fourth spawns. With 0 every tick spawns. An empty path leaves the counter alone.
  if (path.empty() || createEffectTimeCnt++ < createEffectTime) return;
  createEffectTimeCnt = 0;
  gimmickParts::spawn(path, object().worldPosition());
}

// Contacts that begin during `fieldStop` are dropped, even for a shot with `ignoreFieldStop`.
void FieldBeamScript::contactEnter(const Contact& contact) {
  if (!CommonStatus::fieldStop) beamCheck(contact);
}

void FieldBeamScript::contactExit(const Contact&) {
  if (!CommonStatus::fieldStop) bounding = false;
}

void FieldBeamScript::beamCheck(const Contact& col) {
  // A shot that is already marked has no further effect on whatever else it touches before the
  // next tick.
  if (nextFrameDestroy) return;
  // This comes before all other reactions: the solid collider is neither melted nor affected in
  // another way. With `throughWall` the shot flies on, but the contact is still used up here.
  if (colliderStop && !col.other->trigger && !col.get<FieldControl>() && !col.get<FieldEnemyScript>()) {
    nextFrameDestroy = !throughWall;
    return;
  }
  // Melting uses up the contact but not the shot, which can go on to melt the next piece of ice.
  if (isMeltBeam && melt(col.object())) return;
  if (col.layer && !hitTile(col)) return;
  hitObject(col);
}

// An enemy with an ice body is killed through `death` instead of being destroyed as an object, so
// it is tested before the plain ice.
bool FieldBeamScript::melt(GameObject& other) const {
  if (const auto enemy = other.get<FieldEnemyScript>(); enemy && enemy->isIceBody) {
    enemy->death();
    AudioScript::startSE_MeltIce1();
    return true;
  }
  // The second test also finds bubbles frozen by `touketsu`, which appends that word to their
  // names.
  const bool isNamedIce = other.name() == "氷柱" || other.name().find("凍結") != std::string::npos;
  if (!isNamedIce && !other.get<FieldTrapIceBlockScript>()) return false;
  // Saved before the object goes. Only ice known by its name is recorded; a block known just by
  // its script is not.
  if (const auto record = other.get<FieldTrapSaveDestroyScript>(); record && isNamedIce) record->SaveFlg(true);
  other.destroy();
  AudioScript::startSE_MeltIce2();
  return true;
}

bool FieldBeamScript::hitTile(const Contact& col) {
  // A punch marker on the same shot may have broken the tile already.
  const bool isThere = col.layer->at(col.cell) == col.tile;
  if (const auto tile = col.behaviour<ActionFieldJumpableTileScript>()) {
    // Slippery ice is removed and the hit ends here, so the shot keeps flying and `hitObject`
    // isn't called.
    if (isMeltBeam && tile->iceSlipVelocity != 0) {
      tile->BreakeEffect(col.cell);
      col.layer->remove(col.cell);
      AudioScript::startSE_MeltIce2();
      return false;
    }
    if (!(isMagicBeam && tile->dontDestroyIceBeam)) hitWall(col);
  }
  // Calls `destroy` directly, so breaking a tile stops even a shot with `throughWall`. Only the
  // break effect depends on the tile still being there; the sound and the end of the shot don't.
  if (const auto tile = col.behaviour<ActionFieldBreakableTileScript>(); tile && tile->breakJudge(object())) {
    if (isThere) tile->BreakeEffect(col.cell);
    AudioScript::startSE_Bakuhatsu1();
    col.layer->remove(col.cell);
    destroy(col);
  }
  if (const auto tile = col.behaviour<StatusTileScript>()) {
    // Melting takes precedence over `beamStop`, so an ice tile doesn't block the shot that melts
    // it.
    if (tile->isIceBlock && isMeltBeam) {
      col.layer->remove(col.cell);
      AudioScript::startSE_MeltIce2();
    } else if (tile->beamStop) {
      hitWall(col);
    }
  }
  return true;
}

void FieldBeamScript::hitObject(const Contact& col) {
  if (const auto beam = col.get<FieldBeamScript>()) beamApply(*beam);
  // Skips `hitWall`, so `throughWall` doesn't carry a shot past this object.
  if (col.get<GoFieldScript>()) destroy(col);
  const auto block = col.get<FieldObjStatusScript>();
  // The freeze rod's shot passes a dry sponge; a wet one turns it into a pillar (`IceCheck`).
  const bool entersSponge = block && block->_SpongeBlock.isSpongeBlock && object().name() == "フリーズロッド";
  if (col.get<ActionFieldJumpableScript>() && !entersSponge) hitWall(col);
  if (block) {
    SpongeBlock& sponge = block->_SpongeBlock;
    // The sponge takes the shot in at once, whatever bounces are left and even with `nonDestory`.
    // A bubble changed by `meltBubble` counts as melt here, because `harden` has cleared
    // `isBubbleBeam`.
    if (sponge.isSpongeBlock && (isBubbleBeam || isMeltBeam)) {
      isBubbleBeam ? sponge.addBubble() : sponge.addMelt();
      object().destroy();
    }
    // Set directly instead of through `destroy`, so remaining bounces don't help against such a
    // block. Bubbles pass this test.
    if (block->beamStop && !isBubbleBeam && !throughWall) nextFrameDestroy = true;
  }
  if (const auto npc = col.get<FieldNpcScript>(); npc && npc->beamStop) hitWall(col);
  if (isWatchfulSight(col.object())) hitWall(col);
}

void FieldBeamScript::hitWall(const Contact& col) {
  if (!throughWall) destroy(col);
}

// Nothing is removed here. A shot with bounces left tries to bounce, and one with
// `notSyoutotsuDestroy` simply carries on.
void FieldBeamScript::destroy(const Contact& col) {
  if (nonDestory) return;
  if (boundableCnt > 0)
    bound(col);
  else if (!notSyoutotsuDestroy)
    nextFrameDestroy = true;
}

void FieldBeamScript::bound(const Contact& col) {
  // A hit that comes too soon, or before `contactExit` has cleared `bounding`, neither costs a
  // bounce nor ends the shot. Both counters start at 1, so a new shot can bounce at once with the
  // default gap.
  if (boundAfterBufFrameCnt < boundAfterBufFrame || bounding) return;
  boundAfterBufFrameCnt = 0;
  bounding = true;
  boundableCnt--;
  if (const auto type = boundTypeOf(col)) boundApply(*type);
}

void FieldBeamScript::boundApply(int boundType) {
  // An unknown type leaves the velocity as it is.
  if (boundType < BOUND_TYPE_NONE || boundType > BOUND_TYPE_LEFT_UP) return;
  // The way straight back is the default: it serves `BOUND_TYPE_NONE` and hits on a closed side of
  // a diagonal surface.
  Vec2 speed{-spdX, -spdY};
  if (boundType != BOUND_TYPE_NONE) {
    // A shot that comes in through one open side leaves through the other.
    const float openX = boundType == BOUND_TYPE_UP_RIGHT || boundType == BOUND_TYPE_RIGHT_DOWN ? 1 : -1;
    const float openY = boundType == BOUND_TYPE_UP_RIGHT || boundType == BOUND_TYPE_LEFT_UP ? 1 : -1;
    // With `BOUND_TYPE_UP_RIGHT` both signs are 1. A shot at (-3, 0) enters from the right and
    // leaves at (0, 3); one at (0, -3) enters from above and leaves at (3, 0). One at (3, 0) meets
    // a closed side and returns at (-3, 0).
    if (spdX * openX < 0)
      speed = {0, std::abs(spdX) * openY};
    else if (spdY * openY < 0)
      speed = {std::abs(spdY) * openX, 0};
  }
  spdX = speed.x;
  spdY = speed.y;
}

// Changes only the target. `harden` clears its `isBubbleBeam`, so at most one of the three
// conversions happens, with ice before melt and melt before plasma.
void FieldBeamScript::beamApply(FieldBeamScript& target) {
  if (isIceBeam && target.isBubbleBeam) target.touketsu();
  // The name test keeps a melt bubble from converting other bubbles, although it counts as a melt
  // beam itself.
  if (isMeltBeam && target.isBubbleBeam && object().name() != meltBubbleName) target.meltBubble();
  if (isMeltBeam && target.isIceBeam) {
    target.object().destroy();
    AudioScript::startSE_MeltIce2();
  }
  if (isPlazmaBeam && target.isBubbleBeam) target.plazmaBubble();
}

// Shared first step of the three conversions. Its own speed is zeroed so that `move` no longer
// carries the bubble, and clearing `isBubbleBeam` prevents a second conversion.
void FieldBeamScript::harden(float gravityScale, Color color) {
  if (isActionFieldBeam) {
    // Only in a stage does the bubble become solid and get gravity: 1 lets it fall, -1 lets it
    // rise and -2 pulls it up twice as strongly.
    if (const auto collider = carrier().get<CircleCollider>()) collider->trigger = false;
    if (const auto body = carrier().get<Body>()) body->gravityScale = gravityScale;
  }
  getOrAdd<ActionFieldJumpableScript>(object());
  if (const auto picture = object().getBelow<SpriteRenderer>()) {
    picture->material = gimmickParts::metalMaterial;
    picture->color = color;
  }
  spdX = spdY = 0;
  isBubbleBeam = false;
}

void FieldBeamScript::touketsu() {
  harden(1, getFloatColorFor255(200, 200, 200));
  if (const auto animation = object().getBelow<SpriteAnimeScript>()) animation->remove();
  if (const auto animation = object().getBelow<SpriteAnimation>()) animation->remove();
  // `remove` below takes this script and its age count away, so the limit takes over the lifetime:
  // 2000 frames at 60 a second, about 33 seconds.
  object().add<DestoryTimeLimit>()->time = castTime(2000);
  object().setName(object().name() + "_凍結");
  remove();
  AudioScript::startSE_garasu1();
}

// The script stays, so the bubble keeps ageing towards `destroyTime` and now melts ice that it
// touches.
void FieldBeamScript::meltBubble() {
  harden(-1, getFloatColorFor255(127, 24, 88));
  getOrAdd<ActionFieldBlockPunchScript>(object())->meltLv = 200;
  object().setName(meltBubbleName);
  isMeltBeam = true;
  AudioScript::startSE_Bubble2();
}

void FieldBeamScript::plazmaBubble() {
  const Color bright = getFloatColorFor255(168, 168, 0), dim = getFloatColorFor255(144, 144, 0);
  harden(-2, bright);
  object().add<ActionFieldElectricShockScript>();
  // The colour alternates each frame. `harden` has just set `bright`, so the first change goes to
  // `dim`.
  if (const auto picture = object().getBelow<SpriteRenderer>())
    eachFrame(picture, [=] { picture->color = picture->color == bright ? dim : bright; });
  object().setName("プラズマバブル");
  // There is no name test for plasma in `beamApply`, so this bubble can pass its state on to the
  // next one.
  isPlazmaBeam = true;
  AudioScript::startSE_Bubble2();
}

// Running state such as the counters, `nextFrameDestroy` and the two callbacks is left out.
void FieldBeamScript::describe(Description& d) {
  d.field("beamObj", &FieldBeamScript::beamObj);
  d.field("boundableCnt", &FieldBeamScript::boundableCnt);
  d.field("spdX", &FieldProjectile::spdX);
  d.field("spdY", &FieldProjectile::spdY);
  d.field("stop", &FieldBeamScript::stop);
  d.field("destroyTime", &FieldBeamScript::destroyTime);
  d.field("throughWall", &FieldBeamScript::throughWall);
  d.field("isBlockBreakable", &FieldProjectile::isBlockBreakable);
  d.field("isMagicBeam", &FieldBeamScript::isMagicBeam);
  d.field("isIceBeam", &FieldProjectile::isIceBeam);
  d.field("isMeltBeam", &FieldBeamScript::isMeltBeam);
  d.field("isPlazmaBeam", &FieldBeamScript::isPlazmaBeam);
  d.field("isBubbleBeam", &FieldBeamScript::isBubbleBeam);
  d.field("isEnemyFindable", &FieldBeamScript::isEnemyFindable);
  d.field("notSyoutotsuDestroy", &FieldProjectile::notSyoutotsuDestroy);
  d.field("isActionFieldBeam", &FieldBeamScript::isActionFieldBeam);
  d.field("mapChipBeamStop", &FieldBeamScript::mapChipBeamStop);
  d.field("colliderStop", &FieldBeamScript::colliderStop);
  d.field("isCameraOutDestroy", &FieldBeamScript::isCameraOutDestroy);
  d.field("createEffectTime", &FieldBeamScript::createEffectTime);
  d.field("createEffectPrefab", &FieldBeamScript::createEffectPrefab);
  d.field("createActionFieldEffectPrefab", &FieldBeamScript::createActionFieldEffectPrefab);
  d.field("ignoreFieldStop", &FieldBeamScript::ignoreFieldStop);
  d.field("cameraLockOnControlAfter", &FieldBeamScript::cameraLockOnControlAfter);
  d.field("nonDestory", &FieldBeamScript::nonDestory);
  d.field("boundAfterBufFrame", &FieldBeamScript::boundAfterBufFrame);
}

// Converts the fields in place, so it must run just once: a second pass would scale the values
// again.
void FieldBeamTrapScript::started() {
  beamCreateSpanTime = castTime(beamCreateSpanTime);
  beamCreateSpanPlusRandomRange = castTime(beamCreateSpanPlusRandomRange);
  beamDestroyTime = castTime(beamDestroyTime);
  beamSpdX = castSpd(beamSpdX);
  beamSpdY = castSpd(beamSpdY);
}

void FieldBeamTrapScript::frame() {
  // After `timeInit` a span of 60 without an extra fires on the first frame, then on every 61st.
  // An extra of 10 left from the last shot delays even the first one by 10 frames.
  if (!attackFlg || beamCreateSpanTimeCnt++ < beamCreateSpanTime + beamCreateSpanPlusRandomRangeNextValue) return;
  beamCreateSpanTimeCnt = 0;
  createBeam();
}

void FieldBeamTrapScript::sense(const Contact& contact, bool inside) {
  if (!contact.get<FieldPlayerFootAtariScript>()) return;
  attackFlg = inside;
  // Refills the counter on entering and on leaving, so a player who comes back doesn't wait out
  // the whole span.
  timeInit();
}

std::vector<Box> FieldBeamTrapScript::reach() const {
  constexpr float halfWidth = 0.5f;
  const Vec2 from = object().worldPosition().xy() + beamStartPositionBuf;
  Box lane;
  lane.add(from, halfWidth);
  // Speed times lifetime gives the far end: 0.1 a tick for 120 ticks reaches 12 units. A slanting
  // shot gets the whole rectangle between both ends.
  lane.add(from + Vec2{beamSpdX, beamSpdY} * float(beamDestroyTime), halfWidth);
  return {lane};
}

void FieldBeamTrapScript::createBeam() {
  const auto shot = gimmickParts::spawn(beamPrefabPath, object().worldPosition() + beamStartPositionBuf);
  if (!shot) return;
  // The template has to carry a `FieldBeamScript`, since the result is used without a test.
  const auto beam = shot->get<FieldBeamScript>();
  beam->spdX = beamSpdX;
  beam->spdY = beamSpdY;
  beam->destroyTime = beamDestroyTime;
  // The callback pushes before it counts down, so a take of 3 gives three pushes; the test for
  // more than 0 keeps a take of 0 from giving one.
  if (const auto body = shot->getBelow<Body>(); body && beamAddForceTake > 0)
    eachTick(body, [body, force = beamAddForce, left = beamAddForceTake]() mutable {
      body->addForce(force);
      return --left > 0;
    });
  if (const auto damage = shot->getBelow<FieldDamageScript>()) {
    damage->damageValue = damageValue;
    damage->team = FieldDamageScript::TEAM_ENEMY;
  }
  if (beamCreateSpanPlusRandomRange != 0)
    beamCreateSpanPlusRandomRangeNextValue = random::range(0, beamCreateSpanPlusRandomRange);
  if (trapSE == TrapSEType::ICE) AudioScript::startSE_ice2();
}

void FieldBeamTrapScript::describe(Description& d) {
  d.field("beamPrefabPath", &FieldBeamTrapScript::beamPrefabPath);
  d.field("isAutoCreate", &FieldBeamTrapScript::isAutoCreate);
  d.field("beamCreateSpanTime", &FieldBeamTrapScript::beamCreateSpanTime);
  d.field("beamCreateSpanPlusRandomRange", &FieldBeamTrapScript::beamCreateSpanPlusRandomRange);
  d.field("beamStartPositionBuf", &FieldBeamTrapScript::beamStartPositionBuf);
  d.field("beamSpdX", &FieldBeamTrapScript::beamSpdX);
  d.field("beamSpdY", &FieldBeamTrapScript::beamSpdY);
  d.field("beamAddForce", &FieldBeamTrapScript::beamAddForce);
  d.field("beamAddForceTake", &FieldBeamTrapScript::beamAddForceTake);
  d.field("beamDestroyTime", &FieldBeamTrapScript::beamDestroyTime);
  d.field("damageValue", &FieldBeamTrapScript::damageValue);
  d.field("trapSE", &FieldBeamTrapScript::trapSE);
}
