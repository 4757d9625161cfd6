/*
 * Tracks which objects are inside a sensor area. Enter and exit events edit one list of touches,
 * and after each event the three public lists are rebuilt from it, so they change only when a
 * contact begins or ends.
 */
#include "action/blocks/ActionFieldTriggerCounter.h"

#include "action/Probes.h"
#include "engine/physics/Contact.h"

static const Register<ActionFieldTriggerCounter> registered;

void ActionFieldTriggerCounter::contactEnter(const Contact& contact) {
  const Ref<GameObject> other = contact.object();
  if (std::ranges::find(IgnoreList, other) != IgnoreList.end()) return;
  // Solidity is noted once, on entry; a collider that turns into a trigger while inside keeps its
  // old mark.
  touches_.push_back({other, contact.other.get(), !contact.other->trigger});
  recount();
}

void ActionFieldTriggerCounter::contactExit(const Contact& contact) {
  // The collider serves only as an address to compare, so it is never dereferenced here. An
  // ignored object has no entry, and nothing is erased.
  const auto ended = std::ranges::find(touches_, contact.other.get(), &Touch::collider);
  if (ended != touches_.end()) touches_.erase(ended);
  recount();
}

void ActionFieldTriggerCounter::recount() {
  // Entries whose object is gone must go first, since the loop below dereferences each one.
  std::erase_if(touches_, [](const Touch& touch) { return !touch.object; });
  PlayerList = AnyCollisionObjList = JumpableObjList = {};
  for (const Touch& touch : touches_) {
    const auto addTo = [&](Objects& list) {
      if (std::ranges::find(list, touch.object) == list.end()) list.push_back(touch.object);
    };
    if (IsJumpableObjSensor && touch.object->get<ActionFieldJumpableScript>()) addTo(JumpableObjList);
    if (IsAnyCollisionObjSensor && touch.isSolid) addTo(AnyCollisionObjList);
    if (IsPlayerSensor && touch.object->name() == "Player") addTo(PlayerList);
  }
}

void ActionFieldTriggerCounter::describe(Description& d) {
  d.field("IgnoreList", &ActionFieldTriggerCounter::IgnoreList);
  d.field("IsPlayerSensor", &ActionFieldTriggerCounter::IsPlayerSensor);
  d.field("IsAnyCollisionObjSensor", &ActionFieldTriggerCounter::IsAnyCollisionObjSensor);
  d.field("IsJumpableObjSensor", &ActionFieldTriggerCounter::IsJumpableObjSensor);
}
