/*
 * Finds the StatusUpdateScript on the shared scripts object and runs it, or does nothing without
 * either.
 */
#include "core/status/Possessions.h"

#include "core/behaviours/TimerScript.h"

void CommonStatus::updateTimerScript() {
  const auto scripts = World::find("CommonScripts_DontDestroyOnLoad");
  if (const auto script = scripts ? scripts->get<StatusUpdateScript>() : nullptr) script->statusUpdate();
}
