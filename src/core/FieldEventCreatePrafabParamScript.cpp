/*
 * Ends the event behind a screen when the screen closes, whether through an operation or by plain
 * destruction. Each way goes through `endEvent`, which lets the event end only once.
 */
#include "core/FieldEventCreatePrafabParamScript.h"

static const Register<FieldEventCreatePrafabParamScript> registered;

void FieldEventCreatePrafabParamScript::destoryPrefabAndEventEnd() {
  endEvent();
  destoryPrefab();
}

void FieldEventCreatePrafabParamScript::destoryPrefab() {
  // Without a set parent, the script's own object is the screen.
  if (!prefabParent) prefabParent = object();
  prefabParent->destroy();
}

void FieldEventCreatePrafabParamScript::destroyed() {
  // The player is not found while the whole scene goes.
  if (World::find("Player")) endEvent();
}

void FieldEventCreatePrafabParamScript::endEvent() {
  // The pointer is emptied before `end` runs, so a later `destroyed` finds no event to end again.
  if (const auto event = std::exchange(fieldEvent, nullptr)) event->end();
}

void FieldEventCreatePrafabParamScript::describe(Description& d) {
  d.field("prefabParent", &FieldEventCreatePrafabParamScript::prefabParent);
  d.operation("destoryPrefabAndEventEnd", &FieldEventCreatePrafabParamScript::destoryPrefabAndEventEnd);
  d.operation("destoryPrefab", &FieldEventCreatePrafabParamScript::destoryPrefab);
}
