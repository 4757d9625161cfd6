/*
 * Moves parts of stage objects tick by tick, and leaves an effect where an object is destroyed.
 * The sine mover computes each position from a tick counter and the start position, so errors
 * don't add up, whereas the pursuer steps on from wherever its part is now. References left unset
 * either get a default at creation or switch off the step that needs them.
 */
#include "action/blocks/Movers.h"

#include "core/status/Field.h"

static const Register<ActionFieldSinMoveScript> registeredSinMove;
static const Register<ActionFieldMoveToScript> registeredMoveTo;
static const Register<ActionFieldOnDestroyScript> registeredOnDestroy;

void ActionFieldSinMoveScript::created() {
  // Taken before the first tick turns anything; `tick` restores this rotation again and again.
  if (RotationLockTarget) PositionTargetStartRotation = RotationLockTarget->worldRotation();
}

// Not at creation: the options raise the part by the orbit's radius after that.
void ActionFieldSinMoveScript::started() {
  if (PositionTarget) startPosition = PositionTarget->position();
}

void ActionFieldSinMoveScript::tick() {
  if (CommonStatus::fieldStop) return;
  // The counter stands still with the field, so the swing resumes without a jump. With `horiDist`
  // 2 and `horiSpd` 0.1, the fifth tick gives sin(0.5) * 2, about 0.96 to the right of the start.
  const auto n = float(++fixedUpdateCnt);
  if (PositionTarget) {
    movePosition = {std::sin(n * horiSpd) * horiDist, std::sin(n * vertSpd) * vertDist};
    PositionTarget->setPosition(startPosition + movePosition);
  }
  if (KoutenParent && koutenSpd != 0) KoutenParent->setRotation(KoutenParent->rotation() * Quat::turn(koutenSpd));
  // Has to follow the turn above: a part that hangs below `KoutenParent` is carried round by it
  // and is set upright again within the same tick.
  if (PositionTarget && RotationLockTarget && !RotationLockDisable)
    RotationLockTarget->setWorldRotation(PositionTargetStartRotation);
}

void ActionFieldSinMoveScript::describe(Description& d) {
  d.field("PositionTarget", &ActionFieldSinMoveScript::PositionTarget);
  d.field("KoutenParent", &ActionFieldSinMoveScript::KoutenParent);
  d.field("RotationLockTarget", &ActionFieldSinMoveScript::RotationLockTarget);
  d.field("RotationLockDisable", &ActionFieldSinMoveScript::RotationLockDisable);
  d.field("vertDist", &ActionFieldSinMoveScript::vertDist);
  d.field("vertSpd", &ActionFieldSinMoveScript::vertSpd);
  d.field("horiDist", &ActionFieldSinMoveScript::horiDist);
  d.field("horiSpd", &ActionFieldSinMoveScript::horiSpd);
  d.field("koutenDist", &ActionFieldSinMoveScript::koutenDist);
  d.field("koutenSpd", &ActionFieldSinMoveScript::koutenSpd);
}

void ActionFieldMoveToScript::created() {
  if (!trans) trans = object();
}

void ActionFieldMoveToScript::tick() {
  if (!trans || !moveToTrans) return;
  // Read anew each tick, so a moving target is followed.
  const Vec3 from = trans->worldPosition(), to = moveToTrans->worldPosition();
  const float distance = (to - from).length();
  // Lands exactly on the target when one step would reach it, which prevents overshooting and also
  // a division by a distance of zero. Otherwise it goes a fraction of the way: at distance 0.2 and
  // speed 0.05, a quarter.
  trans->setWorldPosition(distance <= moveSpd ? to : from + (to - from) * (moveSpd / distance));
}

void ActionFieldMoveToScript::describe(Description& d) {
  d.field("trans", &ActionFieldMoveToScript::trans);
  d.field("moveToTrans", &ActionFieldMoveToScript::moveToTrans);
  d.field("moveSpd", &ActionFieldMoveToScript::moveSpd);
}

void ActionFieldOnDestroyScript::created() {
  if (!createOnDestroyPrefabParent) createOnDestroyPrefabParent = object().parent();
}

void ActionFieldOnDestroyScript::DestroyAct() {
  if (createOnDestroyPrefab.empty()) return;
  const auto effect = createOnDestroyPrefabParent
                          ? Templates::create(createOnDestroyPrefab, createOnDestroyPrefabParent)
                          : Templates::create(createOnDestroyPrefab);
  // Set in world space, since the parent may itself be moved or turned.
  if (effect) effect->setWorldPosition(object().worldPosition());
}

void ActionFieldOnDestroyScript::describe(Description& d) {
  d.field("createOnDestroyPrefab", &ActionFieldOnDestroyScript::createOnDestroyPrefab);
  d.field("createOnDestroyPrefabParent", &ActionFieldOnDestroyScript::createOnDestroyPrefabParent);
  d.operation("DestroyAct", &ActionFieldOnDestroyScript::DestroyAct);
}
