/*
 * Reacts to the player entering a trigger area, by granting a title or announcing a place, as
 * eventType says.
 */
#include "field/FieldTriggerEventScript.h"

#include "core/CommonFunc.h"
#include "engine/physics/Contact.h"

static const Register<FieldTriggerEventScript> registered;

static const DefineTemplate trigger("Field/Trigger", [](GameObject& root) {
  root.add<BoxCollider>()->trigger = true;
  root.add<FieldTriggerEventScript>();
});

void FieldTriggerEventScript::contactEnter(const Contact& contact) {
  if (contact.object().name() != "Player") return;
  if (eventType == EventType::Syougou && !syougouClassName.empty()) CommonFunc::GetSyoutou(syougouClassName);
  // The last name is shared by all areas, so two areas of one place announce it once in a row;
  // going from A to B and back announces A again. Creating an area forgets it.
  if (eventType == EventType::MapName && !FreeValue.empty() && FreeValue != lastMapNameEventValue) {
    CommonFunc::ViewMapNameNotification(FreeValue);
    lastMapNameEventValue = FreeValue;
  }
}

void FieldTriggerEventScript::describe(Description& d) {
  d.field("eventType", &FieldTriggerEventScript::eventType);
  d.field("FreeValue", &FieldTriggerEventScript::FreeValue);
  d.field("syougouClassName", &FieldTriggerEventScript::syougouClassName);
}
