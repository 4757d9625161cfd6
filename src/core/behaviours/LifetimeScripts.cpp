/*
 * Ends, creates or toggles objects at set moments of their life. Some scripts decide once on
 * creation, from the platform or the items owned; others count ticks or frames from a start or an
 * activation. Times in the counting scripts based on started() are converted there in place, so
 * the fields no longer hold the configured numbers afterwards.
 */
#include "core/behaviours/LifetimeScripts.h"

#include "core/CommonFunc.h"
#include "core/CoreHooks.h"
#include "core/status/Version.h"

static const Register<DestoryTimeLimit> destoryTimeLimit;
static const Register<DestroyScript> destroyScript;
static const Register<DestroyTargetScript> destroyTargetScript;
static const Register<ItemExistsDestroy> itemExistsDestroy;
static const Register<OnEnableInstancePrefabScript> onEnableInstancePrefab;
static const Register<ChildrenActivityScript> childrenActivity;
static const Register<PrefabsScript> prefabsScript;

void DestoryTimeLimit::started() { time = CommonFunc::castTime(time == 0 ? 10 : time); }

void DestoryTimeLimit::tick() {
  // The test comes before the increment: a converted time of 3 is met on the fourth tick, when
  // timeCnt has gone 0, 1, 2, 3.
  if (time == timeCnt) object().destroy();
  timeCnt++;
}

void DestroyScript::created() {
  // Only one flag counts on a given platform; androidDestroy covers every case where isIphone() is
  // false.
  if (CommonStatus::isIphone() ? iosDestroy : androidDestroy) object().destroy();
}

void DestroyScript::describe(Description& d) {
  d.field("iosDestroy", &DestroyScript::iosDestroy);
  d.field("androidDestroy", &DestroyScript::androidDestroy);
}

void DestroyTargetScript::describe(Description& d) {
  d.field("target", &DestroyTargetScript::target);
  d.operation("destroyTarget", &DestroyTargetScript::destroyTarget);
}

void ItemExistsDestroy::created() {
  // The target must be assigned if the item can be owned, as it is used without a test.
  if (coreHooks.ownsItem(itemClassName)) target->destroy();
}

void ItemExistsDestroy::describe(Description& d) {
  d.field("target", &ItemExistsDestroy::target);
  d.field("itemClassName", &ItemExistsDestroy::itemClassName);
}

void OnEnableInstancePrefabScript::activated() {
  // A copy may already have been destroyed by other means, hence the test on each reference.
  for (const auto& old : createdPrefabs)
    if (old) old->destroy();
  createdPrefabs.clear();
  for (const int wait : createStartWaits)
    eachTick(this, [this, left = std::make_shared<int>(wait)] {
      if ((*left)-- > 0) return true;
      create();
      return false;
    });
}

void OnEnableInstancePrefabScript::create() {
  const auto copy = CommonFunc::createGameObject(World::find("EffectBox"), prefab);
  if (!copy) return;
  copy->setWorldPosition(createPosition->worldPosition());
  // Remembered so that the next activation can remove it.
  createdPrefabs.push_back(copy);
}

void OnEnableInstancePrefabScript::describe(Description& d) {
  d.field("createPosition", &OnEnableInstancePrefabScript::createPosition);
  d.field("prefab", &OnEnableInstancePrefabScript::prefab);
  d.field("createStartWaits", &OnEnableInstancePrefabScript::createStartWaits);
}

void ChildrenActivityScript::switchChildren(bool isActive) {
  for (const auto& child : children)
    if (child) child->setActive(isActive);
}

void ChildrenActivityScript::started() {
  activityBufTime = CommonFunc::castTime(activityBufTime);
  // The list is taken once, so children added later are not switched.
  children = CommonFunc::GetChildren(object());
  switchChildren(startActivityFlg);
}

void ChildrenActivityScript::frame() {
  if (endFlg) return;
  // A converted delay of 3 uses up three frames and switches on the fourth; endFlg then keeps
  // later frames from overriding changes made elsewhere.
  if (activityBufTimeCnt < activityBufTime) {
    activityBufTimeCnt++;
    return;
  }
  switchChildren(endActivityFlg);
  endFlg = true;
}

void ChildrenActivityScript::describe(Description& d) {
  d.field("activityBufTime", &ChildrenActivityScript::activityBufTime);
  d.field("startActivityFlg", &ChildrenActivityScript::startActivityFlg);
  d.field("endActivityFlg", &ChildrenActivityScript::endActivityFlg);
}
