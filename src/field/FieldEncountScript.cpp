/*
 * Starts battles from things that stand on the field. Two templates share one script: a plain
 * trigger area, whose rolls are left to the player's foot, and a visible foe, which acts on
 * contact. Both ways come together in `encount`, which asks the foot hitbox to begin the battle
 * and clears the foe away only if that succeeds.
 */
#include "field/FieldEncountScript.h"

#include "core/behaviours/LifetimeScripts.h"
#include "engine/physics/Contact.h"
#include "field/FieldCharaAnimeScript.h"
#include "field/FieldControl.h"
#include "field/FieldPause.h"
#include "field/FieldPlayerFootAtariScript.h"

static const Register<FieldEncountScript> registered;

static const DefineTemplate area("Field/EncountArea", [](GameObject& root) {
  root.add<BoxCollider>()->trigger = true;
  root.add<FieldEncountScript>();
});

static const DefineTemplate symbol("Field/EncountSymbol", [](GameObject& root) {
  chip::addFigure(root);
  root.add<FieldCharaAnimeScript>();
  // The trigger sits on a child, because `encount` takes the parent for the foe's body.
  const auto touch = GameObject::make("Encount", root);
  touch->add<BoxCollider>()->trigger = true;
  const auto script = touch->add<FieldEncountScript>();
  script->isSymbolEncount = true;
  script->encountParMax = 100;
});

void FieldEncountScript::contactStay(const Contact& contact) {
  if (!isSymbolEncount) return;
  const auto foot = contact.get<FieldPlayerFootAtariScript>();
  // Either his foot or his body may touch the foe; both lead to the same player.
  const auto player = foot ? foot->fieldControl : contact.get<FieldControl>();
  if (!player || !player->fpfas || player->slip) return;
  // While nothing can begin, `await` is renewed with each tick of contact.
  fieldCanBegin() ? encount(*player->fpfas) : player->await();
}

void FieldEncountScript::encount(FieldPlayerFootAtariScript& fpfas) {
  // A refused encounter leaves the foe in place, so a later contact tries again.
  if (!fpfas.encountExec(encountClassName, nigerarenai)) return;
  if (GameObject* body = object().parent()) body->add<DestoryTimeLimit>()->time = 50;
  remove();
}

void FieldEncountScript::describe(Description& d) {
  d.field("encountClassName", &FieldEncountScript::encountClassName);
  d.field("encountPar", &FieldEncountScript::encountPar);
  d.field("encountParMax", &FieldEncountScript::encountParMax);
  d.field("isSymbolEncount", &FieldEncountScript::isSymbolEncount);
  d.field("nigerarenai", &FieldEncountScript::nigerarenai);
}
