/*
 * Turns contacts into stage events: clearing the stage, saving a checkpoint, warping, kicking,
 * destroying, and telling a pickup that it was run into. The handlers first drop the contacts that
 * don't concern them and then act at once; goal and checkpoint destroy their own object at the
 * end, so they work a single time. Warps work in groups: one moves the traveller and enters it in
 * its partner's list, and the partner holds it back until it has left. The coin script needs no
 * contact and adds to a total when it starts.
 */
#include "action/gimmicks/ContactScripts.h"

#include "action/ActionFieldPlayerScript.h"
#include "action/ActionStage.h"
#include "action/Probes.h"
#include "action/blocks/FieldObjStatusScript.h"
#include "action/gimmicks/ActionFieldEnemyScript.h"
#include "action/gimmicks/FieldBeamScript.h"
#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "core/status/Position.h"
#include "engine/physics/Contact.h"
#include "field/Direction.h"
#include "field/objects/FieldTrapMoveGroundScript.h"
#include "field/objects/FieldTrapSwitchScript.h"
#include "field/objects/ObjectParts.h"
#include "field/objects/SmallObjects.h"
#include "menu/AudioScript.h"

namespace {

const Register<ActionFieldGoalScript> registeredGoal;
const Register<ActionFieldTyukanScript> registeredCheckpoint;
const Register<ActionFieldWarpScript> registeredWarp;
const Register<ActionFieldKickScript> registeredKick;
const Register<ActionFieldBlackHoleScript> registeredBlackHole;
const Register<ActionFieldItemScript> registeredItem;
const Register<ActionFieldAutoStartObjScript> registeredCoins;

/// What a warp moves when `touched` meets it; empty for what it leaves alone.
Ref<GameObject> travellerOf(GameObject& touched) {
  // A beam or a hit area stands for another object, and that one is moved; a beam without beamObj
  // moves itself. Enter and exit both ask here, so the object looked for in WarpedObjList is the
  // same one that was put in.
  if (touched.get<FieldControl>()) return touched;
  if (const auto beam = touched.get<FieldBeamScript>()) return beam->beamObj ? beam->beamObj : Ref(touched);
  const auto hitArea = touched.get<FieldObjAtariScript>();
  return hitArea ? hitArea->obj : nullptr;
}

bool canKick(GameObject& other) {
  const auto enemy = other.get<ActionFieldEnemyScript>();
  // An enemy counts only with isKickable set; the other three scripts count by being there.
  return (enemy && enemy->isKickable) || other.get<FieldTrapSwitchPushScript>() ||
         other.get<ActionFieldBlockPunchScript>() || other.get<ActionFieldPlayerScript>();
}

}  // namespace

void ActionFieldGoalScript::contactEnter(const Contact& contact) {
  if (!contact.get<ActionFieldPlayerScript>()) return;
  AudioScript::startSE_RapaFanfare1();
  actionHooks.Goal();
  object().destroy();
}

void ActionFieldTyukanScript::contactEnter(const Contact& contact) {
  if (!contact.get<ActionFieldPlayerScript>()) return;
  log::info("checkpoint reached");
  IsTyukanSaved = true;
  CommonStatus::saveFieldCustomPosition("FieldCustom");
  AudioScript::startSE_ZirinPiano();
  CommonFunc::ViewTyukanNotification("中間地点がセーブされました");
  object().destroy();
}

void ActionFieldWarpScript::contactEnter(const Contact& contact) {
  // A trigger contact needs IsTrigger, a solid one IsCollider. With neither set, the warp sends
  // nothing away but can still receive.
  if (!CommonStatus::fieldStop && (contact.trigger ? IsTrigger : IsCollider)) enter(contact.object());
}

void ActionFieldWarpScript::contactExit(const Contact& contact) {
  if (!CommonStatus::fieldStop) std::erase(WarpedObjList, travellerOf(contact.object()));
}

void ActionFieldWarpScript::enter(GameObject& target) {
  // Only a target with a FieldControl makes the sound; beams and carried objects warp silently.
  if (const auto traveller = travellerOf(target)) warp(*traveller, bool(target.get<FieldControl>()));
}

void ActionFieldWarpScript::warp(GameObject& target, bool SEPlay) {
  // Without this, arriving at the partner would start a warp straight back.
  if (std::ranges::count(WarpedObjList, Ref(target))) return;
  // Takes the first other warp of the group in the order of the world's list. If A, B and C share
  // a group and come in that order, A leads to B, while B and C both lead to A. Without a partner
  // nothing happens.
  for (const auto& partner : World::all<ActionFieldWarpScript>()) {
    if (partner.get() == this || partner->WarpGroup != WarpGroup) continue;
    target.setWorldPosition(partner->object().worldPosition());
    partner->WarpedObjList.push_back(target);
    if (const auto body = target.get<Body>()) {
      constexpr float atRest = 0.00001f;
      const float speed = body->velocity.length();
      // Leaves just a hint of the horizontal direction: {3, 4} has length 5 and becomes {0.6, 0}.
      // A body at rest gets 0, which avoids a division by zero.
      body->velocity = {speed > atRest ? body->velocity.x / speed : 0, 0};
    }
    if (SEPlay) AudioScript::startSE_PowerUp();
    return;
  }
}

void ActionFieldWarpScript::describe(Description& d) {
  d.field("IsCollider", &ActionFieldWarpScript::IsCollider);
  d.field("IsTrigger", &ActionFieldWarpScript::IsTrigger);
  d.field("WarpGroup", &ActionFieldWarpScript::WarpGroup);
}

// Runs on the first contact too, since contactEnter forwards to it, and is tried again as long as
// the contact lasts. It relies on ftmgs being set.
void ActionFieldKickScript::contactStay(const Contact& contact) {
  // A sliding object carries a punch marker of its own.
  if (CommonStatus::fieldStop || contact.object().isBelow(ftmgs->object()) || !canKick(contact.object())) return;
  if (fromRightKick) kick(direction::left, AudioScript::startSE_ButsukaruOto);
  if (fromLeftKick) kick(direction::right, AudioScript::startSE_ButsukaruOto2);
  // Runs even when headFor has refused the direction.
  showKicked();
}

void ActionFieldKickScript::showKicked() const {
  for (const auto& shown : kickedActiveObjs) objectParts::show(shown, true);
  for (const auto& hidden : kickedHideObjs) objectParts::show(hidden, false);
}

void ActionFieldKickScript::kick(int direct, void (*sound)()) {
  // A refused direction changes no speed and makes no sound.
  if (!ftmgs->headFor(direct)) return;
  // Tested before the speed is set, so the sound comes when a standing object starts and not again
  // while the contact lasts.
  if (ftmgs->moveSpd == 0) sound();
  ftmgs->moveSpd = kickedMoveSpd;
}

void ActionFieldKickScript::describe(Description& d) {
  d.field("ftmgs", &ActionFieldKickScript::ftmgs);
  d.field("fromRightKick", &ActionFieldKickScript::fromRightKick);
  d.field("fromLeftKick", &ActionFieldKickScript::fromLeftKick);
  d.field("kickedMoveSpd", &ActionFieldKickScript::kickedMoveSpd);
  d.field("kickedActiveObjs", &ActionFieldKickScript::kickedActiveObjs);
  d.field("kickedHideObjs", &ActionFieldKickScript::kickedHideObjs);
}

void ActionFieldBlackHoleScript::contactEnter(const Contact& contact) {
  // A tile layer is the ground of a whole map.
  if (CommonStatus::fieldStop || contact.trigger || contact.layer) return;
  const std::string& name = contact.object().name();
  // The first two names have to match in full; ground is recognised by a part anywhere in its
  // name.
  if (name == "アダマンタイト" || name == "Player" || name.find("グラウンド") != std::string::npos) return;
  contact.object().destroy();
  AudioScript::startSE_Bakuhatsu1();
}

void ActionFieldItemScript::contactEnter(const Contact& contact) {
  // The pickup needs both a status script and a handler in EnemyEnterAct, which is tested before
  // the call because it may be empty.
  if (CommonStatus::fieldStop || contact.trigger || !foss || !foss->EnemyEnterAct) return;
  if (contact.get<ActionFieldEnemyScript>() || contact.get<ActionFieldPlayerScript>())
    foss->EnemyEnterAct(object(), contact.object());
}

void ActionFieldItemScript::describe(Description& d) { d.field("foss", &ActionFieldItemScript::foss); }

// The name on the right is this script's own field, the one on the left the stage's total. Several
// such objects add up.
void ActionFieldAutoStartObjScript::started() { ActionStage::CoinNum += CoinNum; }
