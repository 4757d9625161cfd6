/*
 * Lets a stage object be halted and resumed as a whole, and names the settings that maps can
 * write.
 */
#include "action/blocks/ActionFieldUnitScript.h"

static const Register<ActionFieldUnitScript> registered;

// Empty references are skipped. Resuming activates every listed part, including one that was
// already inactive before the stop.
void ActionFieldUnitScript::StopMotion(bool isStop) {
  for (const auto& part : StoppedOffObjs)
    if (part) part->setActive(!isStop);
  for (const auto& animation : StoppedOffSpriteAnimes)
    if (animation) animation->IsStop = isStop;
}

void ActionFieldUnitScript::describe(Description& d) {
  d.field("Content", &ActionFieldUnitScript::Content);
  d.field("Dimationable", &ActionFieldUnitScript::Dimationable);
  d.field("Magneble", &ActionFieldUnitScript::Magneble);
  d.field("IsMagneStep", &ActionFieldUnitScript::IsMagneStep);
  d.field("StoppedOffObjs", &ActionFieldUnitScript::StoppedOffObjs);
  d.field("StoppedOffSpriteAnimes", &ActionFieldUnitScript::StoppedOffSpriteAnimes);
}
