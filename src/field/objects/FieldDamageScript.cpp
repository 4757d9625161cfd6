/*
 * Decides whether a contact hurts and packs the result into a FieldHit. A source is asked through
 * DamageCheck() first, and a contact without a source that hurts now can still hit through a
 * damage tile. Building the hit counts nothing, so DamagedCnt() has to be called separately.
 */
#include "field/objects/FieldDamageScript.h"

#include "engine/physics/Contact.h"
#include "field/objects/ObjectParts.h"
#include "field/tiles/TileScripts.h"

static const Register<FieldDamageScript> registered;

static const DefineTemplate thorns("Field/Thorns", [](GameObject& root) {
  objectParts::standing(root, "Image", "FieldObjects/thorns");
  objectParts::triggerBox(root, {0.8f, 0.7f});
  root.add<FieldDamageScript>();
});

bool FieldDamageScript::DamageCheck() const {
  if (isDamageStop) return false;
  if (!isMovingOnlyDamage) return true;
  // A missing body counts as standing still. With a range of (1, 1), a velocity of (0.5, -2) hurts
  // because of its y.
  const Vec2 velocity = movingR2d ? movingR2d->velocity : Vec2();
  return std::abs(velocity.x) > movingDamageRange.x || std::abs(velocity.y) > movingDamageRange.y;
}

void FieldDamageScript::DamagedCnt() {
  // From 3, two hits count down to 1 and the third destroys the object.
  if (damagedDestroyCnt == 1) object().destroy();
  if (damagedDestroyCnt > 1) damagedDestroyCnt--;
}

void FieldDamageScript::describe(Description& d) {
  d.field("damageValue", &FieldDamageScript::damageValue);
  d.field("team", &FieldDamageScript::team);
  d.field("damagedDestroyCnt", &FieldDamageScript::damagedDestroyCnt);
  d.field("isMovingOnlyDamage", &FieldDamageScript::isMovingOnlyDamage);
  d.field("movingR2d", &FieldDamageScript::movingR2d);
  d.field("movingDamageRange", &FieldDamageScript::movingDamageRange);
  d.field("isDamageStop", &FieldDamageScript::isDamageStop);
}

std::optional<FieldHit> FieldHit::of(const Contact& contact) {
  if (const auto source = contact.get<FieldDamageScript>(); source && source->DamageCheck())
    return FieldHit{source->damageValue, contact.object().worldPosition().xy(), source};
  if (const auto tile = contact.behaviour<DamageTileScript>())
    return FieldHit{tile->damageValue, contact.layer->middle(contact.cell).xy(), {}};
  return {};
}
