/*
 * Changes how bodies move in water, drives floats and tells the surface's renderer its size.
 * `waterIn` and `waterOut` switch gravity, jump force and sounds and must stay in balance: a
 * player keeps a list of his waters and a jumpable object a count, so where volumes overlap only
 * the first entry and the last exit change how they move. A float asks two jumpables, its body's
 * and that of a sensor which follows it, whether they are in water, and sets the gravity from the
 * answers. The surface works apart from both and passes on its share of the screen each frame.
 */
#include "action/gimmicks/ActionFieldWaterScript.h"

#include "action/ActionFieldPlayerScript.h"
#include "action/blocks/FieldObjStatusScript.h"
#include "action/gimmicks/FieldBeamScript.h"
#include "action/gimmicks/GimmickParts.h"
#include "core/CommonFunc.h"
#include "core/behaviours/ScaleScripts.h"
#include "core/status/Field.h"
#include "core/status/Gravity.h"
#include "engine/physics/Contact.h"
#include "field/FieldCameraScript.h"
#include "menu/AudioScript.h"

namespace {

const Register<ActionFieldWaterScript> registeredWater;
const Register<ActionFieldUkiScript> registeredFloat;
const Register<Water_R> registeredSurface;

/// Empty for what water does not move.
Ref<Body> swimmingBody(GameObject& g) {
  const auto body = g.get<Body>();
  return body && body->type == BodyType::Dynamic && !CommonFunc::isPhoton(g) ? body : Ref<Body>();
}

SpongeBlock* spongeOf(GameObject& g) {
  const auto block = g.get<FieldObjStatusScript>();
  return block && block->_SpongeBlock.isSpongeBlock ? &block->_SpongeBlock : nullptr;
}

// On any other star the scale stays as it is, on the way in and out alike.
void setGravity(Body& body, float gravityScale) {
  const int star = CommonStatus::starIs;
  if (star == CommonStatus::STAR_IS_EARTH || star == CommonStatus::STAR_IS_MOON) body.gravityScale = gravityScale;
}

void stopUnderwaterSound() {
  AudioScript::stopSE_sensuityu();
  AudioScript::updateNowBGMVolume();
}

}  // namespace

void ActionFieldWaterScript::started() { beforePosition = object().worldPosition(); }

void ActionFieldWaterScript::contactEnter(const Contact& contact) {
  waterIn(contact.object());
  if (contact.trigger && contact.object().name() == "フリーズロッド") createIce(contact.object());
}

void ActionFieldWaterScript::contactExit(const Contact& contact) { waterOut(contact.object(), false); }

void ActionFieldWaterScript::waterIn(GameObject& g) {
  // Water ignores beams on entry and exit, and with them its own bubbles, to which `createBubble`
  // gives this component.
  if (g.get<FieldBeamScript>()) return;
  const auto player = g.get<ActionFieldPlayerScript>();
  const auto body = swimmingBody(g);
  const auto jumpable = body ? g.get<ActionFieldJumpableScript>() : nullptr;
  if (player || jumpable) {
    // An object counts once, however many colliders it has.
    if (std::ranges::count(inWarterObjList, Ref(g))) return;
    inWarterObjList.push_back(g);
  }
  if (player) {
    player->inWarterCnt.push_back(this);
    // In a second water the player skips the count below as well; `waterOut` returns at the
    // matching point, so `InWaterCnt` stays balanced.
    if (player->inWarterCnt.size() > 1) return;
    player->jumpForce = ActionFieldPlayerScript::waterJumpForce;
    player->jumpForceDecValue = ActionFieldPlayerScript::waterJumpDecay;
    splash();
    AudioScript::startSE_sensuityu();
    AudioScript::updateNowBGMVolumeInWater();
  }
  // The count goes up even when the rest is skipped: in two overlapping waters it goes from 0 to 1
  // to 2, and only the first step gets past here.
  if (!body || (jumpable && jumpable->InWaterCnt++ > 0)) return;
  if (SpongeBlock* sponge = spongeOf(g)) sponge->waterIn();
  if (g.name() == "氷柱") return setGravity(*body, CommonStatus::GRAVITY_SCALE_EARTH_ICE_IN_WATER);
  // Replaces the whole velocity, sideways speed included, which is why a barrel has to restore its
  // launch. In sinking water the body starts at -5.
  body->velocity = {0, movingDown ? -5.0f : 0.0f};
  setGravity(*body, CommonStatus::getGravityScale(true));
}

// Undoes `waterIn`. A player or jumpable object that is no longer in the list has left already, so
// a second report does nothing. With `ondestory` that test is skipped, because `destroyed` has
// emptied the list beforehand.
void ActionFieldWaterScript::waterOut(GameObject& g, bool ondestory) {
  if (g.get<FieldBeamScript>()) return;
  const auto player = g.get<ActionFieldPlayerScript>();
  const auto jumpable = g.get<ActionFieldJumpableScript>();
  // A barrel takes the player out before the end of his contact is reported.
  if ((player || jumpable) && !ondestory && std::erase(inWarterObjList, Ref(g)) == 0) return;
  if (player) {
    std::erase(player->inWarterCnt, Ref<Component>(this));
    if (!player->inWarterCnt.empty()) return;
    player->jumpForce = ActionFieldPlayerScript::landJumpForce;
    player->jumpForceDecValue = ActionFieldPlayerScript::landJumpDecay;
    if (!g.isDying()) splash();
    stopUnderwaterSound();
  }
  if (jumpable) {
    jumpable->InWaterCnt = std::max(jumpable->InWaterCnt - 1, 0);
    if (jumpable->InWater()) return;
  }
  const auto body = swimmingBody(g);
  if (!body) return;
  if (SpongeBlock* sponge = spongeOf(g)) sponge->waterOut();
  setGravity(*body, CommonStatus::getGravityScale(false));
}

void ActionFieldWaterScript::destroyed() {
  for (const auto& g : std::exchange(inWarterObjList, {}))
    if (g)
      waterOut(*g, true);
    else if (!ActionFieldPlayerScript::find())
      stopUnderwaterSound();  // the scene ends, and the swimmer has gone first
  if (suiihendouSEFlg) AudioScript::stopSE_suiihendou();
}

void ActionFieldWaterScript::splash() const {
  // Silent for the first `muteSeTime` ticks, so what starts out in the water makes no splash.
  if (muteSeTimeCnt >= muteSeTime) AudioScript::startSE_sensui();
}

void ActionFieldWaterScript::createIce(GameObject& g) {
  if (const auto pillar = gimmickParts::spawn("ActionField/氷柱", g.worldPosition())) pillar->setScale(g.scale());
  g.destroy();
  AudioScript::startSE_garasu1();
}

void ActionFieldWaterScript::tick() {
  if (CommonStatus::fieldStop) return;
  if (muteSeTimeCnt < muteSeTime)
    muteSeTimeCnt++;
  else
    suiihendouSE();
  // With a time of 3 the counter passes 0 to 3 and a bubble comes at 4, on every fifth tick. A
  // time of 0 or less makes none.
  if (isBubbleCreator && bubbleCreateTime > 0 && bubbleCreateTimeCnt++ > bubbleCreateTime) {
    bubbleCreateTimeCnt = 0;
    createBubble();
  }
  const Vec3 position = object().worldPosition();
  // Set after the sound has been dealt with, which therefore follows a movement one tick later.
  movingDown = position.y < beforePosition.y;
  movingUp = position.y > beforePosition.y;
  beforePosition = position;
}

void ActionFieldWaterScript::suiihendouSE() {
  const bool isMoving = movingUp || movingDown;
  // Acts only when the state changes, so a long movement starts the sound once.
  if (notUseSuiihendouSE || std::exchange(suiihendouSEFlg, isMoving) == isMoving) return;
  isMoving ? AudioScript::startSE_suiihendou() : AudioScript::stopSE_suiihendou();
}

void ActionFieldWaterScript::createBubble() {
  const auto bubble = gimmickParts::spawn(bubblePrefab.empty() ? "FieldTrap/シャボン玉" : bubblePrefab,
                                          object().worldPosition() + bubbleCreatePosition);
  if (!bubble) return;
  // The default bubble keeps its own order and colour; these settings apply only to a
  // `bubblePrefab`.
  if (const auto picture = bubble->getBelow<SpriteRenderer>(); picture && !bubblePrefab.empty()) {
    picture->order = bubbleOrder;
    picture->color = bubbleColor;
  }
  const auto growth = bubble->add<ScaleStartScript>();
  growth->xSpd = growth->ySpd = growth->zSpd = 0.1f;
  growth->endScaleX = bubbleSize.x;
  growth->endScaleY = bubbleSize.y;
  growth->endScaleZ = 1;
  const auto beam = bubble->add<FieldBeamScript>();
  beam->spdX = bubbleMoveSpd.x;
  beam->spdY = bubbleMoveSpd.y;
  beam->destroyTime = bubbleDestroyTime;
}

void ActionFieldWaterScript::describe(Description& d) {
  d.field("isBubbleCreator", &ActionFieldWaterScript::isBubbleCreator);
  d.field("bubbleCreateTime", &ActionFieldWaterScript::bubbleCreateTime);
  d.field("bubbleSize", &ActionFieldWaterScript::bubbleSize);
  d.field("bubbleDestroyTime", &ActionFieldWaterScript::bubbleDestroyTime);
  d.field("bubbleMoveSpd", &ActionFieldWaterScript::bubbleMoveSpd);
  d.field("bubbleCreatePosition", &ActionFieldWaterScript::bubbleCreatePosition);
  d.field("bubbleColor", &ActionFieldWaterScript::bubbleColor);
  d.field("bubbleOrder", &ActionFieldWaterScript::bubbleOrder);
  d.field("bubblePrefab", &ActionFieldWaterScript::bubblePrefab);
  d.field("notUseSuiihendouSE", &ActionFieldWaterScript::notUseSuiihendouSE);
  d.field("muteSeTime", &ActionFieldWaterScript::muteSeTime);
}

void ActionFieldUkiScript::created() {
  // `tick` divides by it; 1 gives the full scale from the first tick.
  if (upperTime == 0) upperTime = 1;
}

void ActionFieldUkiScript::tick() {
  Body& body = *gravityScaleChangeAfjs->r2d;
  inWaterSencorAfjs->object().setWorldPosition(body.object().worldPosition());
  const float base = gravityScaleChangeAfjs->baseGravityScale;
  if (!gravityScaleChangeAfjs->InWater()) {
    body.gravityScale = base;
    return;
  }
  const bool isSubmerged = inWaterSencorAfjs->InWater();
  // One counter runs while the other is cleared, so each crossing of the surface starts a new ramp
  // and first stops the vertical speed.
  float& ticks = isSubmerged ? waterInCnt : waterOutCnt;
  (isSubmerged ? waterOutCnt : waterInCnt) = 0;
  if (ticks == 0) body.velocity.y = 0;
  if (ticks < upperTime) ticks++;
  // With an `upperTime` of 10 and a lift of 2 the scale goes from -0.2 at the first tick to -2 at
  // the tenth. Once the sensor is out of the water, `base` builds up the same way.
  body.gravityScale = (isSubmerged ? -upperInWatergravityScale : base) * ticks / upperTime;
}

void ActionFieldUkiScript::describe(Description& d) {
  d.field("inWaterSencorAfjs", &ActionFieldUkiScript::inWaterSencorAfjs);
  d.field("gravityScaleChangeAfjs", &ActionFieldUkiScript::gravityScaleChangeAfjs);
  d.field("upperInWatergravityScale", &ActionFieldUkiScript::upperInWatergravityScale);
  d.field("upperTime", &ActionFieldUkiScript::upperTime);
}

void Water_R::started() {
  SpriteRef = get<SpriteRenderer>();
  if (const auto script = MainCamera ? nullptr : World::any<FieldCameraScript>()) MainCamera = script->fieldCamera;
  frame();
}

void Water_R::frame() {
  if (!MainCamera) return;
  const Vec3 position = object().worldPosition();
  // Projects the position and a point one scale away and takes the difference: 480 pixels in a
  // window of 1920 give a width of 0.25.
  const Vec2 pixels =
      (MainCamera->toScreen(position + object().worldScale().xy()) - MainCamera->toScreen(position)).xy();
  const Vec2 window = MainCamera->view().pixels;
  TempWaterWidth = pixels.x / window.x;
  TempWaterHeight = pixels.y / window.y;
  SpriteRef->setValue("_WaterWidth", TempWaterWidth);
  SpriteRef->setValue("_WaterHeight", TempWaterHeight);
}
