/*
 * Fills two field hooks: one resets the switches, the other runs `EnterAct` when a foot touches an
 * object that has one.
 */
#include "action/blocks/Install.h"

#include "action/blocks/FieldObjStatusScript.h"
#include "action/blocks/Switches.h"
#include "field/FieldHooks.h"

void installBlocks() {
  fieldHooks.resetSwitches = switches::reset;
  fieldHooks.footEnters = [](GameObject& touched, GameObject& foot) {
    if (const auto status = touched.get<FieldObjStatusScript>(); status && status->EnterAct)
      status->EnterAct(touched, foot);
  };
}
