// The side-view player with his probes and buttons, and the base of side-view maps.
#include "action/ActionFieldPlayerScript.h"
#include "action/Probes.h"
#include "action/blocks/ActionFieldUnitScript.h"
#include "action/menu/ActionButtons.h"
#include "core/status/Gravity.h"
#include "engine/physics/Contact.h"
#include "field/FieldAyeAtariScript.h"
#include "field/FieldBase.h"
#include "field/FieldCameraScript.h"
#include "field/FieldPlayerFootAtariScript.h"
#include "field/objects/FieldDamageScript.h"
#include "field/objects/FieldHeartsScript.h"
#include "field/objects/FieldTrapMoveGroundScript.h"
#include "field/objects/ObjectParts.h"

namespace {

using ArmType = ActionFieldArmScript::ArmType;
using fieldBase::addTrigger;

/// On the foot hitbox: tells units that the player is inside them.
class UnitPresence : public Component {
public:
  void contactEnter(const Contact& contact) override { tell(contact, true); }
  void contactExit(const Contact& contact) override { tell(contact, false); }

private:
  static void tell(const Contact& contact, bool isInside) {
    if (const auto unit = contact.get<ActionFieldUnitScript>()) unit->IsEnterPlayerBody = isInside;
  }
};

/// The slide knocks over what is in its way.
Ref<BoxCollider> addSlideHitbox(GameObject& player) {
  const auto hitbox = addTrigger(player, "GikoDashAtari", {1.1f, 0.4f}, {0, 0.05f});
  hitbox->add<FieldDamageScript>()->team = FieldDamageScript::TEAM_MIKATA;
  const auto punch = hitbox->add<ActionFieldBlockPunchScript>();
  punch->switchPanchLv = punch->breakPanchLv = punch->itemPanchLv = punch->parallelLv = 100;
  hitbox->setActive(false);
  return hitbox->get<BoxCollider>();
}

void buildPlayer(GameObject& player) {
  player.setName("Player");
  const auto body = player.add<Body>();
  body->gravityScale = CommonStatus::getGravityScale();
  body->freezeRotation = true;
  body->meetsAll = true;
  const auto script = player.add<ActionFieldPlayerScript>();
  script->playerObj = player;
  const auto unit = player.add<ActionFieldUnitScript>();
  unit->Content = ActionFieldUnitScript::ContentType::PlayerUnit;
  unit->Dimationable = ActionFieldUnitScript::DimationableType::Impossible;

  // Fits a gap of one cell. The cut corners slip past the edges of blocks, and without friction no wall holds him.
  script->playerAtari = player.add<PolygonCollider>();
  script->playerAtari->points = {{-0.2f, -chip::feet}, {0.2f, -chip::feet}, {0.27f, -0.3f}, {0.27f, 0.3f},
                                 {0.15f, 0.45f},       {-0.15f, 0.45f},     {-0.27f, 0.3f}, {-0.27f, -0.3f}};
  script->playerAtari->friction = 0;
  chip::addFigure(player, "PlayerImage")->order = 10;
  player.child("Shadow")->setActive(false);

  const auto foot = addTrigger(player, "PlayerFootAtari", {0.6f, 0.9f}, {0, 0.02f});
  foot->add<FieldPlayerFootAtariScript>();
  foot->add<UnitPresence>();
  script->footAtari = foot->get<BoxCollider>();
  const auto ground = addTrigger(player, "GroundAtari", {0.45f, 0.02f}, {0, -0.45f});
  ground->add<ActionFieldGroundAtariScript>()->afps = script;
  script->groundAtari = ground->get<BoxCollider>();
  const auto head = addTrigger(player, "HeadAtari", {0.34f, 0.1f}, {0, 0.47f});
  head->add<ActionFieldHeadAtariScript>()->afps = script;
  script->headAtari = head->get<BoxCollider>();
  script->gikoDashAtari = addSlideHitbox(player);
  // A little larger than the body, so that solid hazards hurt too: bodies stop 0.015 short of each other.
  addTrigger(player, "HeartsAtari", {0.6f, 0.92f}, {0, 0.025f})->add<FieldHeartsScript>();
  addTrigger(player, "AyeAtari", {1, 1})->add<FieldAyeAtariScript>();
}

const DefineTemplate player("ActionFieldPlayer/Player", buildPlayer);

/// Both kinds stay clear of a slope of 45 degrees, and of the ground during a slide.
auto arm(float side, ArmType type) {
  return [=](GameObject& root) {
    const float low = type == ArmType::Step ? -0.17f : -0.05f, high = 0.25f;
    objectParts::triggerBox(root, {0.06f, high - low})->offset = {side * 0.28f, (low + high) / 2};
    root.add<ActionFieldArmScript>()->armType = type;
  };
}

const DefineTemplate leftArm("ActionFieldPlayer/LeftArm", arm(-1, ArmType::Wall));
const DefineTemplate rightArm("ActionFieldPlayer/RightArm", arm(1, ArmType::Wall));
const DefineTemplate leftStepArm("ActionFieldPlayer/LeftArm_Step", arm(-1, ArmType::Step));
const DefineTemplate rightStepArm("ActionFieldPlayer/RightArm_Step", arm(1, ArmType::Step));

const DefineTemplate base("SideViewBase", [](GameObject& root) {
  buildPlayer(*GameObject::make("Player", fieldBase::build(root)));
  GameObject::make("CellBox", root);
  GameObject::make("Backdrop", root)->add(*Components::find("SideViewBackdrop"));
  Templates::create("ActionFieldPlayer/FieldButtons", root.child("Canvas/Boad"));
});

/// A board `width` cells wide along the top of its cell, which holds only what comes from above.
void buildPlank(GameObject& root, float width) {
  const auto picture = root.add<SpriteRenderer>();
  picture->sprite = sprites::get("Tiles/Side/plank");
  picture->size = {width, 1};
  picture->fill = Fill::Tiled;
  objectParts::solidBox(root, {width, 0.3f})->offset = {0, 0.35f};
  root.add<OneWayPlatform>();
}

const DefineTemplate plank("SideView/Plank", [](GameObject& root) { buildPlank(root, 1); });

const DefineTemplate lift("SideView/Lift", [](GameObject& root) {
  root.add<Body>()->type = BodyType::Kinematic;
  buildPlank(root, 3);
  root.add<FieldTrapMoveGroundScript>();
  root.add<ActionFieldUnitScript>();
});

}  // namespace
