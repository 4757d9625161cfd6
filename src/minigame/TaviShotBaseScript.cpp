/*
 * Takes the hits for anything with HP and carries out its death. A contact leads to the
 * applyDamage overloads, which lower currentHp, start the hit flash and raise deathFlg once less
 * than 1 HP is left. The death waits for damageEffect, the step of the frame, which also ends the
 * flash. The sprites have to be gathered by init() first, or the flash has nothing to colour.
 */
#include "minigame/TaviShotBaseScript.h"

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "engine/physics/Contact.h"
#include "menu/AudioScript.h"
#include "minigame/ShootWallTileScript.h"
#include "minigame/TaviShotCamera.h"
#include "minigame/TaviShotClearPopupScript.h"
#include "minigame/TaviShotCommon.h"
#include "minigame/TaviShotDamageScript.h"
#include "minigame/TaviShotPlayerScript.h"

void TaviShotBaseScript::init() {
  // An hp of 0 counts as unset and gives 10 here; hp itself stays as it is.
  currentHp = hp != 0 ? hp : 10;
  childSpriteRenderers.clear();
  for (const auto& child : CommonFunc::GetChildren(object()))
    if (const auto sprite = child->get<SpriteRenderer>()) childSpriteRenderers.push_back(sprite);
}

void TaviShotBaseScript::contactEnter(const Contact& contact) {
  // Comes before the trigger test, so a damage carrier hurts both as a trigger and as a solid
  // body. Wall tiles are looked at only for solid contacts.
  applyDamage(contact.get<TaviShotDamageScript>());
  if (contact.trigger) return itemGet(contact.get<TaviShotItemScript>());
  const auto tile = contact.behaviour<ShootWallTileScript>();
  if (tile && tile->teamType != teamType) applyDamage(*tile);
}

void TaviShotBaseScript::applyDamage(const Ref<TaviShotDamageScript>& carrier) {
  if (!carrier || carrier->teamType == teamType) return;
  // The insert fails for an id that is already in the set, so such a carrier hurts the same actor
  // once, however often they touch.
  if (carrier->onceDamage && !carrier->onceDamagedObjs.insert(object().id()).second) return;
  currentHp -= carrier->damage;
  damaged();
  hidamageSE();
  damageEffectStart();
  if (carrier->damageAfterDelete) carrier->object().destroy();
  if (currentHp < 1) deathFlg = true;
}

// Unlike a carrier, a tile keeps no record of whom it has hit, so touching it anew hurts again.
// The damaged() hook is not called here.
void TaviShotBaseScript::applyDamage(const ShootWallTileScript& tile) {
  currentHp -= tile.damage;
  AudioScript::startSE_Attack1();
  damageEffectStart();
  if (currentHp < 1) deathFlg = true;
}

void TaviShotBaseScript::itemGet(const Ref<TaviShotItemScript>& item) {
  if (!item || teamType != TaviShotCommon::TEAM_TYPE_MIKATA) return;
  item->exec();
  item->object().destroy();
}

void TaviShotBaseScript::hidamageSE() { AudioScript::startSE_BeamOn2(); }

void TaviShotBaseScript::damageEffectStart() {
  damageEffectFlg = true;
  damageEffectTime = CommonFunc::castTime(2);
  // A hit during a flash starts the count again, so the flash runs its full length from the latest
  // hit.
  damageEffectTimeCnt = 0;
  changeChildSpriteColor(flashTint, flashTint, flashTint);
}

void TaviShotBaseScript::damageEffect() {
  // With a damageEffectTime of 2, two calls count and the third restores the colour.
  if (damageEffectFlg && damageEffectTimeCnt < damageEffectTime) {
    damageEffectTimeCnt++;
  } else if (damageEffectFlg) {
    changeChildSpriteColor(restingTint, restingTint, restingTint);
    damageEffectTimeCnt = 0;
    damageEffectFlg = false;
  }
  // The isDying test keeps death() from running a second time on an actor that is already being
  // destroyed.
  if (deathFlg && !object().isDying()) death();
}

void TaviShotBaseScript::changeChildSpriteColor(float r, float g, float b) {
  for (const auto& sprite : childSpriteRenderers)
    if (sprite) sprite->color = {r, g, b, 1};
}

// The actor goes last, because the steps before it still read its position, scale and settings.
void TaviShotBaseScript::death() {
  deathMethod();
  showDeath();
  for (const auto& other : groupObjects)
    if (other) other->destroy();
  callEvent();
  object().destroy();
}

void TaviShotBaseScript::showDeath() {
  const auto box = World::find("EffectBox");
  const Vec3 place = object().worldPosition();
  if (!deathPrefab.empty()) {
    CommonFunc::createPrefab(box, deathPrefab, place);
    if (taviShotCamera) taviShotCamera->Shake(0.5f, 10);
    // A custom effect replaces the standard explosion unless deathPrefabWithBakuhatsu asks for
    // both.
    if (!deathPrefabWithBakuhatsu) return AudioScript::startSE_Sindou();
  }
  AudioScript::startSE_Bakuhatsu1();
  CommonFunc::createPrefab(box, "TaviShot/Effect/爆発", place, object().scale() * 2);
}

void TaviShotBaseScript::callEvent() {
  if (goalScript) goalScript->exec();
  if (deathedNextSceneName.empty()) return;
  // The timer must outlive the actor, but not the stage.
  after(GameObject::make("NextSceneTimer"), 3, [scene = deathedNextSceneName] { SceneChanger::goScene(scene); });
}
