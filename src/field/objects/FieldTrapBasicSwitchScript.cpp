/*
 * Implements switches that shots, bodies, punches or photons can operate, and the templates built
 * from them. A contact passes judgeAtari and then reaches triggerEnter or collisionEnter, which
 * subclasses override to choose when to switch. switchOn and switchOff change the state in `ev`,
 * save it if the switch has a flag name, update the pictures and call the custom and sound hooks.
 * The water switch uses those hooks to move a surface to its own height.
 */
#include "field/objects/FieldTrapBasicSwitchScript.h"

#include "core/CommonFunc.h"
#include "core/behaviours/MoveScripts.h"
#include "engine/physics/Contact.h"
#include "field/FieldControl.h"
#include "field/Foothold.h"
#include "field/objects/ActionParts.h"
#include "field/objects/ObjectParts.h"
#include "menu/AudioScript.h"

using namespace objectParts;

namespace {

const Register<FieldTrapBasicSwitchScript> basicSwitch;
const Register<FieldTrapWaterSwitchScript> waterSwitch;

/// A button in the floor that the player steps on or shoots at.
template <class Script>
void buildSwitch(GameObject& root, const std::string& offPicture) {
  triggerBox(root, {0.6f, 0.6f});
  const auto script = root.add<Script>();
  script->offImageObj = lying(root, "OffImage", offPicture)->object();
  script->onImageObj = lying(root, "OnImage", "Tiles/Works/switch-on")->object();
  script->judgeBody = script->judgeBeam = true;
}

const DefineTemplate switchTemplate("Field/Switch", [](GameObject& root) {
  buildSwitch<FieldTrapBasicSwitchScript>(root, "Tiles/Works/switch");
});

const DefineTemplate waterSwitchTemplate("Field/WaterSwitch", [](GameObject& root) {
  buildSwitch<FieldTrapWaterSwitchScript>(root, "CustomMap/Image/水位スイッチ");
});

/// Stays on: a bubble that has passed it soon comes back.
class FieldTrapOrbScript : public FieldTrapBasicSwitchScript {
public:
  // The check makes further hits harmless: they neither switch, save nor play the sound again.
  void triggerEnter(GameObject&) override {
    if (getFlg()) return;
    switchOn();
    AudioScript::startSE_Nazotokion();
  }
  // The orb stands on a solid box, so a shot may arrive as a collision instead of a trigger; both
  // count the same.
  void collisionEnter(GameObject& other) override { triggerEnter(other); }
};

const Register<FieldTrapOrbScript> orbScript;

/// A switch on a pedestal that shots light.
const DefineTemplate orb("Field/Orb", [](GameObject& root) {
  solidBox(root, {0.8f, 0.8f});
  const auto script = root.add<FieldTrapOrbScript>();
  script->offImageObj = standing(root, "OffImage", "Tiles/Relics/orb")->object();
  script->onImageObj = standing(root, "OnImage", "Tiles/Relics/lit-orb")->object();
  script->judgeBeam = true;
});

/// A surface for water switches to move; it only shows.
const DefineTemplate water("Field/Water", [](GameObject& root) {
  // The water switch looks for this name when it has been given no target.
  root.setName("水面");
  const auto image = lying(root, "Image", "FieldObjects/water");
  image->size = {3, 0.5f};
  image->fill = Fill::Tiled;
  image->color.a = 0.8f;
});

/// What switches and plates open and close.
const DefineTemplate bars("Field/Bars", [](GameObject& root) {
  standing(root, "Image", "Tiles/Works/gate");
  solidBox(root, {1, 1});
});

void playClick() {
  AudioScript::startSE_karuiSelect2();
  AudioScript::startSE_Select1();
}

}  // namespace

void FieldTrapBasicSwitchScript::created() {
  ev = {.flgCode = flgName, .saveGroup = trapSaveGroup, .isFlg = defaultFlg, .defaultFlg = defaultFlg, .saveInfo = {}};
  // Without a flag name the state starts from `defaultFlg` and is never saved. Loading has to come
  // before applyImage and initCustom, which both read the state.
  if (!flgName.empty()) SaveManager::secureLoadForEventData(ev);
  applyImage();
  initCustom();
}

void FieldTrapBasicSwitchScript::contactEnter(const Contact& contact) {
  GameObject& other = contact.object();
  if (!judgeAtari(other)) return;
  contact.trigger ? triggerEnter(other) : collisionEnter(other);
}

bool FieldTrapBasicSwitchScript::judgeAtari(const GameObject& other) const {
  // Each kind of object counts only if its own `judge` field is set; with all four off, nothing
  // can operate the switch.
  return (judgeBeam && other.get<FieldProjectile>()) || (judgeBody && other.get<FieldControl>()) ||
         (judgePuhch && other.get<FieldPunch>()) || (judgePhoton && CommonFunc::isPhoton(other));
}

void FieldTrapBasicSwitchScript::switchOn() {
  // The group goes off before this switch goes on. The switch may itself be below the group
  // object, and in the other order it would put itself out again. Inactive members are left as
  // they are.
  if (switchGroupObj)
    for (const auto& member : switchGroupObj->getAllBelow<FieldTrapBasicSwitchScript>())
      if (member->object().isActiveInTree()) member->switchOff();
  setFlg(true);
  save();
  applyImage();
  switchOnCustom();
  startOnSE();
}

void FieldTrapBasicSwitchScript::switchOff() {
  // Saves only if the state really changes. The pictures and hooks below run in either case, so a
  // member of a group that was already off still gets its off hooks.
  if (std::exchange(ev.isFlg, false)) save();
  applyImage();
  switchOffCustom();
  startOffSE();
}

void FieldTrapBasicSwitchScript::save() {
  if (!flgName.empty()) SaveManager::secureSaveForEventData(ev, getFlg());
}

void FieldTrapBasicSwitchScript::applyImage() {
  show(onImageObj, getFlg());
  show(offImageObj, !getFlg());
}

void FieldTrapBasicSwitchScript::applyTargets() {
  // The two are opposites: `targetObj` shows while the switch is on, `OnObj` while it is off.
  show(targetObj, getFlg());
  show(OnObj, !getFlg());
}

void FieldTrapBasicSwitchScript::switchTargets() {
  if (flgName.empty()) Foothold::keep();
  applyTargets();
}

void FieldTrapBasicSwitchScript::startOnSE() {
  playClick();
  if (audioType != AudioType::SelectSE_AND_Water) return;
  // If the switch is used again within the second, the earlier timer has to end first, or it would
  // cut the new sound short.
  suiihendouSeDispo.end();
  AudioScript::startSE_suiihendou();
  suiihendouSeDispo = after(this, 1, AudioScript::stopSE_suiihendou, AudioScript::stopSE_suiihendou);
}

void FieldTrapBasicSwitchScript::describe(Description& d) {
  d.field("targetObj", &FieldTrapBasicSwitchScript::targetObj);
  d.field("OnObj", &FieldTrapBasicSwitchScript::OnObj);
  d.field("switchGroupObj", &FieldTrapBasicSwitchScript::switchGroupObj);
  d.field("offImageObj", &FieldTrapBasicSwitchScript::offImageObj);
  d.field("onImageObj", &FieldTrapBasicSwitchScript::onImageObj);
  d.field("defaultFlg", &FieldTrapBasicSwitchScript::defaultFlg);
  d.field("judgeBody", &FieldTrapBasicSwitchScript::judgeBody);
  d.field("judgeBeam", &FieldTrapBasicSwitchScript::judgeBeam);
  d.field("judgePuhch", &FieldTrapBasicSwitchScript::judgePuhch);
  d.field("judgePhoton", &FieldTrapBasicSwitchScript::judgePhoton);
  d.field("flgName", &FieldTrapBasicSwitchScript::flgName);
  d.field("audioType", &FieldTrapBasicSwitchScript::audioType);
}

void FieldTrapWaterSwitchScript::started() {
  if (!targetObj) targetObj = World::find("水面");
}

void FieldTrapWaterSwitchScript::initCustom() {
  if (!getFlg() || !targetObj) return;
  const Vec3 surface = targetObj->worldPosition();
  // A switch that begins in the on state sets the surface at once, without a movement. Only the
  // height changes.
  targetObj->setWorldPosition({surface.x, object().worldPosition().y, surface.z});
}

void FieldTrapWaterSwitchScript::triggerEnter(GameObject&) {
  if (!getFlg()) switchOn();
}

void FieldTrapWaterSwitchScript::collisionEnter(GameObject& other) {
  // Switching off first lets the player start the movement again from a switch that is already on.
  // Other objects that collide with it only switch it off.
  if (getFlg()) switchOff();
  if (other.get<FieldControl>()) switchOn();
}

void FieldTrapWaterSwitchScript::switchOnCustom() {
  // A user stage may have the switch without a surface.
  if (!targetObj) return;
  // The mover stays on the surface and is used again, so when several switches share a surface,
  // the last one pressed sets its course.
  auto move = targetObj->get<MoveStartScript>();
  if (!move) move = targetObj->add<MoveStartScript>();
  move->isFixedUpdate = true;
  move->startY = targetObj->worldPosition().y;
  move->endY = object().worldPosition().y;
  // With the surface at 1 and the switch at 3, `up` is set and upSpd applies. At equal heights
  // neither direction is set.
  move->up = move->endY > move->startY;
  move->down = move->endY < move->startY;
  move->spdY = move->up ? upSpd : downSpd;
  // Comes last, after all the values of the new course are set.
  move->init();
}

// Replaces the base version, so `audioType` has no effect on the sound of a water switch.
void FieldTrapWaterSwitchScript::startOnSE() { playClick(); }

void FieldTrapWaterSwitchScript::describe(Description& d) {
  FieldTrapBasicSwitchScript::describe(d);
  d.field("downSpd", &FieldTrapWaterSwitchScript::downSpd);
  d.field("upSpd", &FieldTrapWaterSwitchScript::upSpd);
}
