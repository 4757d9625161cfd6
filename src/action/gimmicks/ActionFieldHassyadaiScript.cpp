/*
 * Fires shots from either end of a turnable shaft, at a steady interval while the player is in
 * reach. Each tick counts up to the interval, then picks a side, clears finished shots from
 * `hassyaObjs` and either fires or, for `IsTekkyu` at the limit, removes the oldest. The flags of
 * the one entry picked at the start decide how a shot moves, and several may apply at once. A shot
 * whose time is up is first switched off; a later clearing has it destroyed.
 */
#include "action/gimmicks/ActionFieldHassyadaiScript.h"

#include "action/ActionFieldPlayerScript.h"
#include "action/gimmicks/ContactScripts.h"
#include "action/gimmicks/GimmickParts.h"
#include "action/gimmicks/Hazards.h"
#include "core/status/Field.h"
#include "engine/Json.h"
#include "field/Direction.h"

// A key that the JSON lacks keeps the member's default, so an entry need only name what differs.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(ActionFieldHassyadaiScript::HassyaInfo, HassyaPrefab, IsTekkyu,
                                                HasRigid, IsKick, IsBombChaka)

static const Register<ActionFieldHassyadaiScript> registered;

// Copies the chosen entry, so changing `hassyaInfos` or the index later has no effect. An index
// outside the list, a negative one included, makes `at` throw.
void ActionFieldHassyadaiScript::started() {
  if (angle != 0) AngleShaft->setAngle(angle);
  if (!player) player = ActionFieldPlayerScript::find();
  info_ = hassyaInfos.at(size_t(hassyaPrefabIndex));
}

void ActionFieldHassyadaiScript::tick() {
  if (CommonStatus::fieldStop || info_.HassyaPrefab.empty()) return;
  // With a span of 3 the counter goes from 0 to 4 in four ticks and the fifth may fire. It stays
  // full while no side is chosen, so the next shot then comes without a new wait.
  if (hassyaTimeSpanCnt <= HassyaTimeSpan) {
    hassyaTimeSpanCnt++;
    return;
  }
  const int side = Unit->IsEnterPlayerBody ? chooseSide() : 0;
  if (side == 0) return;
  hassyaTimeSpanCnt = 0;
  forgetSpentShots();
  if (std::ssize(hassyaObjs) < DoujiKosu) {
    fire(side);
  } else if (info_.IsTekkyu && !hassyaObjs.empty()) {
    // Only makes room: the counter is already back at 0, so the next shot comes a whole interval
    // later.
    hassyaObjs.front()->destroy();
    hassyaObjs.erase(hassyaObjs.begin());
  }
}

int ActionFieldHassyadaiScript::chooseSide() const {
  if (_HassyaPtn == HassyaPtn::OnlyLeft) return -1;
  if (_HassyaPtn == HassyaPtn::OnlyRight) return 1;
  if (!player) return 0;
  const Vec3 away = player->object().worldPosition() - object().worldPosition();
  const bool isUpright = AngleShaft->angle() > 80 && AngleShaft->angle() < 100;
  // An upright shaft has its right end on top, so height decides: at 90 degrees a player 2 above
  // gives 1. Less than 0.5 either way gives 0.
  const float distance = isUpright ? away.y : away.x;
  if (distance <= -0.5f) return _HassyaPtn == HassyaPtn::ToRight ? 0 : -1;
  return distance >= 0.5f && _HassyaPtn != HassyaPtn::ToLeft ? 1 : 0;
}

// Dropping a shot from the list at once frees its place and keeps its delayed destruction from
// being ordered twice.
void ActionFieldHassyadaiScript::forgetSpentShots() {
  for (const auto& shot : hassyaObjs)
    if (shot && !shot->isActive()) after(shot, 5, [shot] { shot->destroy(); });
  std::erase_if(hassyaObjs, [](const auto& shot) { return !shot || !shot->isActive(); });
}

void ActionFieldHassyadaiScript::fire(int side) {
  const auto shot = Templates::create(info_.HassyaPrefab);
  if (!shot) return;
  hassyaObjs.push_back(shot);
  shot->setWorldPosition((side > 0 ? RightOut : LeftOut)->worldPosition());
  launch(*shot, side);
  if (SeizonJikan != 0) limitLifetime(*shot);
  gimmickParts::spawn(outEffectPrefab, shot->worldPosition());
}

void ActionFieldHassyadaiScript::launch(GameObject& shot, int side) const {
  const Vec2 thrust = gimmickParts::turned({float(side) * Power, 0}, AngleShaft->angle());
  // A `Power` of 100 gives a speed of 300 here, but a step of 4 a tick for `IsTekkyu`.
  if (info_.HasRigid)
    for (const auto& body : shot.getAllBelow<Body>()) body->velocity = thrust * 3;
  if (info_.IsTekkyu)
    eachTick(shot, [&shot, step = thrust * 0.04f] {
      if (!CommonStatus::fieldStop) shot.setWorldPosition(shot.worldPosition() + step);
    });
  // By direction and not by a negative speed, with which a mover would watch for walls behind itself.
  for (const auto& mover : shot.getAllBelow<FieldTrapMoveGroundScript>()) {
    mover->headFor(side > 0 ? direction::right : direction::left);
    if (info_.IsKick) mover->moveSpd = Power * 0.05f;
  }
  if (const auto kick = shot.getBelow<ActionFieldKickScript>(); kick && info_.IsKick) kick->showKicked();
  if (const auto bomb = shot.getBelow<ActionFieldBombScript>(); bomb && info_.IsBombChaka) bomb->bombOn();
}

void ActionFieldHassyadaiScript::limitLifetime(GameObject& shot) {
  eachTick(this, [this, shot = Ref(shot), ticks = 0]() mutable {
    if (!shot || !shot->isActive()) return false;
    // While the field is stopped `ticks` isn't counted, so the stop doesn't use up the lifetime.
    if (CommonStatus::fieldStop || ticks++ < SeizonJikan) return true;
    Trash(*shot);
    return false;
  });
}

// Leaves the shot inactive and not destroyed, which is how `forgetSpentShots` recognises it.
void ActionFieldHassyadaiScript::Trash(GameObject& shot) const {
  for (const auto& ground : shot.getAllBelow<FieldTrapMoveGroundScript>()) ground->exitGroundAllObj();
  shot.setActive(false);
  const auto unit = shot.getBelow<ActionFieldUnitScript>();
  gimmickParts::spawn(trashEffectPrefab, (unit ? unit->object() : shot).worldPosition());
}

void ActionFieldHassyadaiScript::describe(Description& d) {
  d.field("AngleShaft", &ActionFieldHassyadaiScript::AngleShaft);
  d.field("angle", &ActionFieldHassyadaiScript::angle);
  d.field("LeftOut", &ActionFieldHassyadaiScript::LeftOut);
  d.field("RightOut", &ActionFieldHassyadaiScript::RightOut);
  d.field("outEffectPrefab", &ActionFieldHassyadaiScript::outEffectPrefab);
  d.field("trashEffectPrefab", &ActionFieldHassyadaiScript::trashEffectPrefab);
  d.field("hassyaInfos", &ActionFieldHassyadaiScript::hassyaInfos);
  d.field("hassyaPrefabIndex", &ActionFieldHassyadaiScript::hassyaPrefabIndex);
  d.field("HassyaTimeSpan", &ActionFieldHassyadaiScript::HassyaTimeSpan);
  d.field("Power", &ActionFieldHassyadaiScript::Power);
  d.field("_HassyaPtn", &ActionFieldHassyadaiScript::_HassyaPtn);
  d.field("DoujiKosu", &ActionFieldHassyadaiScript::DoujiKosu);
  d.field("SeizonJikan", &ActionFieldHassyadaiScript::SeizonJikan);
  d.field("Unit", &ActionFieldHassyadaiScript::Unit);
  d.field("SearchTrigger", &ActionFieldHassyadaiScript::SearchTrigger);
}
