/*
 * Keeps a list of the "物マップ" colliders that the probe is touching, extended on each contact and
 * shortened when one ends.
 */
#include "field/FieldAyeAtariScript.h"

#include "engine/physics/Contact.h"

static const Register<FieldAyeAtariScript> registered;

bool FieldAyeAtariScript::touches(const Ref<Collider>& collider) const {
  return std::ranges::find(monoSessyokuList, collider) != monoSessyokuList.end();
}

void FieldAyeAtariScript::contactEnter(const Contact& contact) {
  if (contact.object().name() == "物マップ") monoSessyokuList.push_back(contact.other);
}

void FieldAyeAtariScript::contactExit(const Contact& contact) {
  // Removes a single entry, so the collider still counts as touched while the probe is in another
  // of its tiles.
  const auto found = std::ranges::find(monoSessyokuList, contact.other);
  if (found != monoSessyokuList.end()) monoSessyokuList.erase(found);
}
