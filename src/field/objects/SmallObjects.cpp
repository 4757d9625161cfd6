/*
 * Gives loose field objects their reactions to cliffs, conveyors, touches and owned items, and
 * registers the templates that put them together. A wall or door is built as a closed and an open
 * half. When it starts, it hangs a relay on the collider of the closed half, and the relay passes
 * the player's contact on to the script that swaps the halves. Cargo carries its contact script on
 * its own root, which is also the object that gets moved or destroyed.
 */
#include "field/objects/SmallObjects.h"

#include "core/CommonFunc.h"
#include "core/status/Battle.h"
#include "engine/physics/Contact.h"
#include "field/FieldControl.h"
#include "field/objects/FieldDamageScript.h"
#include "field/objects/ObjectParts.h"
#include "field/tiles/TileScripts.h"
#include "menu/AudioScript.h"

using namespace objectParts;

namespace {

const Register<FieldObjAtariScript> objAtari;
const Register<FieldCllifDestroyScript> cliffDestroy;
const Register<FieldDestroyScript> destroyWithItem;
const Register<HibiwareScript> hibiware;
const Register<FieldAudioAyeScript> audioAye;

/// Contacts reach only the collider's own object, which need not be that of the script.
class HibiwareTouch : public Component {
public:
  Ref<HibiwareScript> script;

  void contactEnter(const Contact& contact) override {
    // Trigger contacts and anything without a FieldControl are ignored, so cargo or a projectile
    // can't use up the one try that touch allows.
    if (script && !contact.trigger && contact.get<FieldControl>()) script->touch();
  }
};

// Builds what both kinds share. The picture and the solid box both hang under Close, so setOpen
// handles them as one. The caller still has to set openObj.
Ref<HibiwareScript> buildHibiware(GameObject& root, const std::string& closedPicture) {
  const auto script = root.add<HibiwareScript>();
  script->closeObj = GameObject::make("Close", root);
  standing(*script->closeObj, "Image", closedPicture);
  script->hibiwareCollider = solidBox(*script->closeObj, {1, 1});
  return script;
}

// The type stays at its default, NitoroBomb, so touch looks for Item00049 and plays the explosion
// sound.
const DefineTemplate crackedWall("Field/CrackedWall", [](GameObject& root) {
  const auto script = buildHibiware(root, "FieldObjects/cracked-wall");
  script->openObj = lying(root, "Open", "FieldObjects/rubble")->object();
  script->openEffectPrefab = "FieldEffect/Blast";
});

const DefineTemplate ironDoor("Field/IronDoor", [](GameObject& root) {
  const auto script = buildHibiware(root, "FieldObjects/iron-door");
  script->openObj = standing(root, "Open", "FieldObjects/iron-door-open")->object();
  // Makes touch look for Item00082 and play the door sound. No effect path is set, so the halves
  // are swapped without an effect.
  script->hibiwareType = HibiwareScript::HibiwareType::KouryuRoom;
});

const DefineTemplate blast("FieldEffect/Blast", [](GameObject& root) { playOnce(root, "blast", 2); });

const DefineTemplate soundArea("Field/SoundArea", [](GameObject& root) {
  triggerBox(root, {1, 1});
  root.add<FieldAudioAyeScript>()->audioType = FieldAudioAyeScript::CAR;
});

/// Rides conveyors and hurts who is in its way.
void makeCargo(GameObject& root, const std::string& picture, Vec2 size) {
  standing(root, "Image", picture);
  root.add<Body>()->type = BodyType::Kinematic;
  triggerBox(root, size);
  root.add<FieldDamageScript>();
  // The script sits on the root itself, so obj has to be set here. Otherwise created would take
  // the parent, and a cliff would destroy what holds the crate.
  root.add<FieldObjAtariScript>()->obj = root;
}

const DefineTemplate factoryBox("Field/FactoryBox",
                                [](GameObject& root) { makeCargo(root, "FieldObjects/steel-crate", {0.8f, 0.8f}); });
const DefineTemplate wreck("Field/Wreck",
                           [](GameObject& root) { makeCargo(root, "Tiles/DuskCaves/wreck", {2.2f, 0.7f}); });

}  // namespace

void FieldObjAtariScript::created() {
  if (!obj) obj = object().parent();
}

void FieldObjAtariScript::contactStay(const Contact& contact) {
  // After a cliff has destroyed obj, further contacts may still arrive while it is dying. They
  // must not play the sound again.
  if (!obj || obj->isDying()) return;
  if (isCliff(contact)) {
    obj->destroy();
    AudioScript::startSE_Syoumetsu2();
  } else if (const auto conveyor = contact.behaviour<CharaMoveTileScript>()) {
    conveyor->moveTarget(*obj);
  }
}

void FieldObjAtariScript::describe(Description& d) {
  d.field("obj", &FieldObjAtariScript::obj);
  d.field("switchImpactLv", &FieldObjAtariScript::switchImpactLv);
}

void FieldCllifDestroyScript::created() {
  if (!obj) obj = object().parent();
}

void FieldCllifDestroyScript::contactStay(const Contact& contact) {
  if (obj && isCliff(contact)) obj->destroy();
}

void FieldDestroyScript::created() {
  // Looked up once, at creation. An item gained later leaves an object that already exists in
  // place.
  if (ownsItem(itemClassName)) object().destroy();
}

// The opening isn't stored here, so a newly created object starts out closed.
void HibiwareScript::created() { setOpen(false); }

// hibiwareCollider must be set by now, as it is used without a check.
void HibiwareScript::started() { hibiwareCollider->object().add<HibiwareTouch>()->script = this; }

void HibiwareScript::touch() {
  // The mark is set before the item is looked up, so a first touch without the item uses up the
  // try as well.
  if (std::exchange(touched_, true)) return;
  const bool isCrack = hibiwareType == HibiwareType::NitoroBomb;
  if (!ownsItem(isCrack ? "Item00049" : "Item00082")) return;
  isCrack ? AudioScript::startSE_Bakuhatsu1() : AudioScript::startSE_OpenDoor();
  setOpen(true);
  if (!openEffectPrefab.empty()) CommonFunc::createPrefab(object(), openEffectPrefab);
}

void HibiwareScript::setOpen(bool open) {
  show(openObj, open);
  show(closeObj, !open);
}

void HibiwareScript::describe(Description& d) {
  d.field("closeObj", &HibiwareScript::closeObj);
  d.field("openObj", &HibiwareScript::openObj);
  d.field("openEffectPrefab", &HibiwareScript::openEffectPrefab);
  d.field("hibiwareType", &HibiwareScript::hibiwareType);
  d.field("hibiwareCollider", &HibiwareScript::hibiwareCollider);
}

void FieldAudioAyeScript::contactEnter(const Contact& contact) {
  // With a playCountMax of 1, the first entry plays and raises playCount to 1, and the second ends
  // here. Entries during a battle or by an object of another name don't count.
  if (playCountMax != 0 && playCount >= playCountMax) return;
  if (contact.object().name() != targetGameObjName || CommonStatus::battleFlg) return;
  if (audioType == CAR) AudioScript::startSE_car1();
  if (audioType == BEAM) AudioScript::startSE_Beam3();
  playCount++;
}

void FieldAudioAyeScript::describe(Description& d) {
  d.field("audioType", &FieldAudioAyeScript::audioType);
  d.field("targetGameObjName", &FieldAudioAyeScript::targetGameObjName);
  d.field("playCountMax", &FieldAudioAyeScript::playCountMax);
}
