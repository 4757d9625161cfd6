/*
 * Carries out three hazards: a crusher that falls and climbs back, a spike that is launched, and a
 * bomb with a fuse. Each is set off from outside its own cycle: a sight trigger keeps calling the
 * crusher's drop(), the spike asks its search trigger, and the bomb waits for a contact. After
 * that, tick counts and fixed steps carry the motion or the fuse on. The crusher goes from Wait
 * through Drop, DropEnd and Up back to Wait, and a solid contact is what ends the fall. Spike and
 * bomb go off once and cannot be armed again.
 */
#include "action/gimmicks/Hazards.h"

#include "action/ActionFieldPlayerScript.h"
#include "action/blocks/FieldObjStatusScript.h"
#include "action/gimmicks/FieldBeamScript.h"
#include "action/gimmicks/GimmickParts.h"
#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "engine/physics/Contact.h"
#include "field/FieldCameraScript.h"
#include "menu/AudioScript.h"

static const Register<ActionFieldAramakiScript> registeredCrusher;
static const Register<ActionFieldAramakiAyeScript> registeredSight;
static const Register<ActionFieldHassyaHariScript> registeredSpike;
static const Register<ActionFieldBombScript> registeredBomb;

void ActionFieldAramakiScript::created() {
  // drop() needs inCamera, which seen() sets, so an object that draws nothing itself gets a
  // ViewSensor.
  if (!get<Renderer>()) object().add<ViewSensor>();
}

void ActionFieldAramakiScript::started() { basePos = object().position(); }

// Phase changes go through here so that ticks_ starts from zero in each phase; the limits in
// drop() and tick() rely on that.
void ActionFieldAramakiScript::enter(ActPhase phase, const Sprite& picture) {
  actPhase = phase;
  ticks_ = 0;
  if (sr) sr->sprite = picture;
}

void ActionFieldAramakiScript::drop() {
  // A climbing crusher can fall again after 20 ticks, which at the default UpSpd is 20 * 0.02 =
  // 0.4 units up. UpedWaitDrop rules this out.
  const bool mayTurnBack = actPhase == ActPhase::Up && !UpedWaitDrop && ticks_ >= 20;
  if (inCamera && (actPhase == ActPhase::Wait || mayTurnBack)) enter(ActPhase::Drop, dropSprite);
}

void ActionFieldAramakiScript::dropEnd() {
  // Contacts also arrive while it waits or climbs. Without this check they would replay the sound
  // and the shake.
  if (actPhase != ActPhase::Drop) return;
  enter(ActPhase::DropEnd, dropEndSprite);
  AudioScript::startSE_Attack1();
  if (fcs) fcs->Shake(0.2f, 5);
}

void ActionFieldAramakiScript::up() {
  if (actPhase == ActPhase::DropEnd) enter(ActPhase::Up, upSprite);
}

void ActionFieldAramakiScript::tick() {
  if (CommonStatus::fieldStop || actPhase == ActPhase::Wait) return;
  ticks_++;
  if (actPhase == ActPhase::DropEnd) {
    // With the default of 30 it rests for 30 ticks and starts to climb on the 31st.
    if (ticks_ > DropEndWait) up();
    return;
  }
  object().setPosition(object().position() + Vec3(0, actPhase == ActPhase::Drop ? -DropSpd : UpSpd));
  // The climb ends at the first step within 0.1 of the start, without snapping to it. As the limit
  // is measured from basePos, the resting place does not sink from cycle to cycle.
  if (actPhase == ActPhase::Up && object().position().y >= basePos.y - 0.1f) wait();
}

// Triggers and breakable blocks with a breakLv of up to 100 do not stop the fall; other solid
// contacts do.
void ActionFieldAramakiScript::contactEnter(const Contact& contact) {
  const auto block = contact.get<FieldObjStatusScript>();
  const bool givesWay = block && block->_BreakBlock.isBreakable && block->_BreakBlock.breakLv <= 100;
  if (!contact.trigger && !givesWay) dropEnd();
}

void ActionFieldAramakiScript::describe(Description& d) {
  d.field("DropSpd", &ActionFieldAramakiScript::DropSpd);
  d.field("UpSpd", &ActionFieldAramakiScript::UpSpd);
  d.field("DropEndWait", &ActionFieldAramakiScript::DropEndWait);
  d.field("UpedWaitDrop", &ActionFieldAramakiScript::UpedWaitDrop);
  d.field("sr", &ActionFieldAramakiScript::sr);
  d.field("waitSprite", &ActionFieldAramakiScript::waitSprite);
  d.field("dropSprite", &ActionFieldAramakiScript::dropSprite);
  d.field("dropEndSprite", &ActionFieldAramakiScript::dropEndSprite);
  d.field("upSprite", &ActionFieldAramakiScript::upSprite);
}

void ActionFieldAramakiAyeScript::contactStay(const Contact& contact) {
  if (!contact.get<ActionFieldPlayerScript>()) return;
  // Looked up before the drop, because dropEnd() skips the shake while fcs is empty.
  if (!aramaki->fcs) aramaki->fcs = World::any<FieldCameraScript>();
  aramaki->drop();
}

void ActionFieldHassyaHariScript::tick() {
  if (!CommonStatus::fieldStop && searchAfus->IsEnterPlayerBody) Hassya();
}

void ActionFieldHassyaHariScript::Hassya() {
  // The flag is set even if there is no target, so a later call does nothing either way.
  if (std::exchange(isHassyaed, true) || !hassyaTarget) return;
  // For example, a speed of 0.45 at 90 degrees in all gives a step of (-0.45, 0), which is to the
  // left.
  const Vec2 step = gimmickParts::turned({0, HassyaSpd}, HassyaAngle + HentekoAngle);
  // The step is worked out once, so later changes of angle or speed do not bend the flight.
  eachTick(hassyaTarget, [target = hassyaTarget, step] { target->setWorldPosition(target->worldPosition() + step); });
  if (hassyaAfterToTrigger) hassyaAfterToTrigger->trigger = true;
  SearchCollider->setEnabled(false);  // hundreds that fly together cost much time
}

void ActionFieldHassyaHariScript::describe(Description& d) {
  d.field("hassyaTarget", &ActionFieldHassyaHariScript::hassyaTarget);
  d.field("SearchCollider", &ActionFieldHassyaHariScript::SearchCollider);
  d.field("HassyaAngle", &ActionFieldHassyaHariScript::HassyaAngle);
  d.field("HentekoAngle", &ActionFieldHassyaHariScript::HentekoAngle);
  d.field("HassyaSpd", &ActionFieldHassyaHariScript::HassyaSpd);
  d.field("searchAfus", &ActionFieldHassyaHariScript::searchAfus);
  d.field("hassyaAfterToTrigger", &ActionFieldHassyaHariScript::hassyaAfterToTrigger);
}

void ActionFieldBombScript::created() { bombTime = CommonFunc::castTime(100); }

void ActionFieldBombScript::contactEnter(const Contact& contact) {
  const auto damage = contact.get<FieldDamageScript>();
  // Damage alone, such as that of a spike, does not light the bomb; the source must also be a
  // projectile.
  if (damage && damage->damageValue > 0 && contact.get<FieldBeamScript>()) bombOn();
}

void ActionFieldBombScript::bombOn() {
  // A second hit while it burns neither restarts the fuse nor swaps the look again.
  if (bombMode != BOMB_MODE_OFF) return;
  bombMode = BOMB_MODE_ON;
  if (bombAnimeObj) bombAnimeObj->destroy();
  bombAnimeObj = Templates::create(bombOnPrefab, object());
}

void ActionFieldBombScript::tick() {
  // The count is compared before it goes up, so a bombTime of 2 explodes on the third tick after
  // lighting.
  if (bombMode == BOMB_MODE_ON && bombTimeCnt++ >= bombTime) bomb();
}

void ActionFieldBombScript::bomb() {
  if (std::exchange(bombMode, BOMB_MODE_BOMB) == BOMB_MODE_BOMB) return;
  object().destroy();
  gimmickParts::spawn(bakuhatsuPrefab, object().worldPosition());
  AudioScript::startSE_Bakuhatsu1();
}

void ActionFieldBombScript::describe(Description& d) {
  d.field("bombAnimeObj", &ActionFieldBombScript::bombAnimeObj);
  d.field("bombOnPrefab", &ActionFieldBombScript::bombOnPrefab);
  d.field("bakuhatsuPrefab", &ActionFieldBombScript::bakuhatsuPrefab);
  d.operation("syougeki", &ActionFieldBombScript::syougeki);
}
