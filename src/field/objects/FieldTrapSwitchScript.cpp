/*
 * Plates, the blocks that press them, and the rewards. A block that enters or leaves a plate's
 * trigger changes ftwpsList, and updateSwitch() derives flg and the picture from that list. A
 * pressed plate then reads the flg of its brothers, and giveHousyu() runs if all are set. Only the
 * plate that changes looks, so each plate of a puzzle has to list the others.
 */
#include "field/objects/FieldTrapSwitchScript.h"

#include "engine/physics/Contact.h"
#include "field/Foothold.h"
#include "field/objects/ObjectParts.h"
#include "field/objects/SmallObjects.h"
#include "field/objects/TrapPieces.h"
#include "menu/AudioScript.h"

using namespace objectParts;

namespace {

const Register<FieldTrapSwitchScript> plateScript;
const Register<FieldTrapSwitchPushScript> blockScript;
const Register<FieldTrapHousyuScript> rewardScript;

const DefineTemplate plate("Field/Plate", [](GameObject& root) {
  // Against the 0.9 box of a block this touches once the centres are within 0.45 + 0.15 = 0.6 on
  // both axes.
  triggerBox(root, {0.3f, 0.3f});
  const auto script = root.add<FieldTrapSwitchScript>();
  script->image = lying(root, "Image", "FieldObjects/plate");
  script->offImage = script->image->sprite;
  script->onImage = sprites::get("FieldObjects/plate-down");
});

/// Returns the trigger that feels the tile beneath the block.
GameObject& buildBlock(GameObject& root, const std::string& picture) {
  standing(root, "Image", picture);
  topDownBody(root, 2);
  solidBox(root, {0.9f, 0.9f});
  root.add<FieldTrapSwitchPushScript>();
  const auto foot = GameObject::make("Foot", root);
  triggerBox(*foot, {0.2f, 0.2f});
  return *foot;
}

const DefineTemplate crate("Field/Crate",
                           [](GameObject& root) { buildBlock(root, "FieldObjects/crate").add<FieldObjAtariScript>(); });

/// Moves only for a player who owns the power glove.
const DefineTemplate jar("Field/Jar", [](GameObject& root) {
  buildBlock(root, "FieldObjects/jar").add<FieldCllifDestroyScript>();
  const auto weight = root.add<FieldTrapBreceletScript>();
  weight->itemClassName = "Item00015";
  weight->baseBodyType = int(BodyType::Static);
});

}  // namespace

void FieldTrapSwitchPushScript::created() { dampTopDownBody(object()); }

void FieldTrapHousyuScript::started() {
  // syutsugen() may come before started(); without the flag the object would then be hidden again.
  if (!revealed_) object().setActive(false);
}

void FieldTrapHousyuScript::syutsugen() {
  // Asked before the object is switched on, so a reward that already shows makes no second sound.
  if (!object().isActiveInTree()) AudioScript::startSE_Nazotokion();
  revealed_ = true;
  object().setActive(true);
}

void FieldTrapSwitchScript::started() { updateSwitch(); }

void FieldTrapSwitchScript::contactEnter(const Contact& contact) {
  const auto block = contact.get<FieldTrapSwitchPushScript>();
  if (!block || std::ranges::count(ftwpsList, block)) return;
  ftwpsList.push_back(block);
  updateSwitch();
}

void FieldTrapSwitchScript::contactExit(const Contact& contact) {
  if (std::erase(ftwpsList, contact.get<FieldTrapSwitchPushScript>())) updateSwitch();
}

void FieldTrapSwitchScript::updateSwitch() {
  flg = !ftwpsList.empty();
  if (image) image->sprite = flg ? onImage : offImage;
  // all_of is true for an empty list, so a plate without brothers gives at once; an empty
  // reference among the brothers holds the reward back.
  if (flg && std::ranges::all_of(brothersTrap, [](const auto& brother) { return brother && brother->flg; }))
    giveHousyu();
}

void FieldTrapSwitchScript::giveHousyu() {
  // A reward that has been taken is gone.
  for (const auto& reward : housyuObjs)
    if (reward) reward->syutsugen();
  // With rewards alone, syutsugen() has already seen to the sound.
  if (housyuHideObjs.empty() && housyuShowObjs.empty()) return;
  // Hiding goes first, so an object in both lists ends up shown.
  for (const auto& hidden : housyuHideObjs) show(hidden, false);
  for (const auto& shown : housyuShowObjs) show(shown, true);
  Foothold::keep();
  AudioScript::startSE_Nazotokion();
}

void FieldTrapSwitchScript::describe(Description& d) {
  d.field("image", &FieldTrapSwitchScript::image);
  d.field("offImage", &FieldTrapSwitchScript::offImage);
  d.field("onImage", &FieldTrapSwitchScript::onImage);
  d.field("housyuObjs", &FieldTrapSwitchScript::housyuObjs);
  d.field("housyuHideObjs", &FieldTrapSwitchScript::housyuHideObjs);
  d.field("housyuShowObjs", &FieldTrapSwitchScript::housyuShowObjs);
  d.field("brothersTrap", &FieldTrapSwitchScript::brothersTrap);
}
