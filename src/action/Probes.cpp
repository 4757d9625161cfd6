/*
 * Turns the contacts of probe colliders into what the side-view player and his tools know of their
 * surroundings, and into broken or switched blocks. The arms and the block sensor only collect
 * walls in a TouchingList, which others ask later. The ground and head probes and the punch act at
 * once: they end a jump, let ice slip, or break what they meet. Nothing is removed from a list
 * when a contact ends; a list goes stale by its frame number unless contacts are reported again.
 */
#include "action/Probes.h"

#include "action/ActionFieldPlayerScript.h"
#include "action/blocks/FieldObjStatusScript.h"
#include "core/status/Field.h"
#include "engine/physics/Contact.h"
#include "field/tiles/TileScripts.h"
#include "menu/AudioScript.h"

namespace {

const Register<ActionFieldArmScript> registeredArm;
const Register<ActionFieldBlockSensorScript> registeredSensor;
const Register<ActionFieldJumpableScript> registeredSolid;
const Register<ActionFieldBlockPunchScript> registeredPunch;

void breakTile(const Contact& contact, const ActionFieldBreakableTileScript& tile) {
  // Two probes can meet the same tile in one step.
  if (contact.layer->at(contact.cell) != contact.tile) return;
  tile.BreakeEffect(contact.cell);
  AudioScript::startSE_Bakuhatsu1();
  contact.layer->remove(contact.cell);
}

// For probes that need the tile's consent. The punch below skips breakJudge and breaks such a tile
// directly.
void breakTileThatYields(const Contact& contact, GameObject& probe) {
  if (const auto tile = contact.behaviour<ActionFieldBreakableTileScript>(); tile && tile->breakJudge(probe))
    breakTile(contact, *tile);
}

/// Tiles of trigger layers, such as encounter areas, are no walls.
bool isSolidTile(const Contact& contact) { return contact.layer && !contact.other->trigger; }

}  // namespace

void TouchingList::add(const Ref<Collider>& collider) {
  // The first contact of a new frame drops those of the older one, so the list never mixes frames.
  if (std::exchange(frame_, Time::frame()) != Time::frame()) colliders_.clear();
  if (!std::ranges::count(colliders_, collider)) colliders_.push_back(collider);
}

// Contacts of the last frame still count, as those of this one may not be in yet. What was added
// in frame 10 holds in 10 and 11 and is gone in 12.
bool TouchingList::empty() const { return colliders_.empty() || frame_ < Time::frame() - 1; }

void ActionFieldArmScript::contactStay(const Contact& contact) {
  const auto solid = contact.get<ActionFieldJumpableScript>();
  // A platform that he passes through, or a block that is switched to a trigger, is no wall either.
  const bool isWall = solid && solid->hiArmType == armType && !contact.other->trigger && !contact.get<OneWayPlatform>();
  // A solid tile stops whichever arm meets it, while a marked object stops only arms of its own
  // `hiArmType`.
  if (isWall || isSolidTile(contact)) touchingList.add(contact.other);
}

void ActionFieldBlockSensorScript::contactStay(const Contact& contact) {
  const bool isMarked = contact.get<ActionFieldJumpableScript>() && !contact.other->trigger;
  // The ignore list applies to marked objects only; solid tiles are always added.
  if (isSolidTile(contact) || (isMarked && !std::ranges::count(touchingIgnoreList, contact.other)))
    touchingList.add(contact.other);
}

void ActionFieldBlockSensorScript::describe(Description& d) {
  d.field("touchingIgnoreList", &ActionFieldBlockSensorScript::touchingIgnoreList);
}

bool ActionFieldGroundAtariScript::facesRight() const { return afps->directRight; }

void ActionFieldGroundAtariScript::started() { refreshColider(); }

void ActionFieldGroundAtariScript::refreshColider() {
  const auto box = get<BoxCollider>();
  if (afps->playerChip == PlayerChipType::YOUKANMAN)
    box->offset = {0, -0.37f};
  else
    box->size = {0.45f, 0.02f};  // the physics drops a shape that is 0.005 thin
}

void ActionFieldGroundAtariScript::contactStay(const Contact& contact) {
  // His own body would otherwise count as ground and end each jump.
  if (contact.other == afps->playerAtari) return;
  // He has not landed on a platform that he is still rising through.
  if (contact.get<OneWayPlatform>() && afps->jumping && afps->rig->velocity.y > 1) return;
  // A trigger carries nobody, so it ends no jump, but its tile may still slip or break below.
  if (!contact.other->trigger) afps->jumpStatusReset();
  if (const auto ice = contact.behaviour<ActionFieldJumpableTileScript>()) ice->iceSlip(*afps->rig);
  // Asked at every contact, so a tile he already stands on breaks as soon as it agrees.
  breakTileThatYields(contact, object());
}

// Runs when a contact begins, so a head that stays against a block switches it once. A block can
// be both switched and broken by the same bump.
void ActionFieldHeadAtariScript::contactEnter(const Contact& contact) {
  breakTileThatYields(contact, object());
  const auto block = contact.get<FieldObjStatusScript>();
  if (!block) return;
  if (block->_SwitchBlock.isSwichOnOffBlock && !block->_SwitchBlock.isBeamOnly)
    block->_SwitchBlock.PushSwichOnOffBlock(contact.object());
  if (block->_BreakBlock.isBreakable) block->_BreakBlock.Break(contact.object(), object());
}

void ActionFieldJumpableScript::created() {
  if (!r2d) r2d = get<Body>();
  if (!r2d) return;
  // The values at creation, kept so that later changes to the body can be undone. An object
  // without a body keeps the defaults.
  baseGravityScale = r2d->gravityScale;
  baseLinearDrag = r2d->drag;
}

void ActionFieldJumpableScript::describe(Description& d) {
  d.field("boundType", &ActionFieldJumpableScript::boundType);
  d.field("hiArmType", &ActionFieldJumpableScript::hiArmType);
  d.field("r2d", &ActionFieldJumpableScript::r2d);
}

void ActionFieldBlockPunchScript::contactEnter(const Contact& contact) {
  if (CommonStatus::fieldStop) return;
  if (const auto tile = contact.behaviour<ActionFieldBreakableTileScript>()) breakTile(contact, *tile);
}

void ActionFieldBlockPunchScript::describe(Description& d) {
  d.field("switchPanchLv", &ActionFieldBlockPunchScript::switchPanchLv);
  d.field("breakPanchLv", &ActionFieldBlockPunchScript::breakPanchLv);
  d.field("itemPanchLv", &ActionFieldBlockPunchScript::itemPanchLv);
  d.field("meltLv", &ActionFieldBlockPunchScript::meltLv);
  d.field("parallelLv", &ActionFieldBlockPunchScript::parallelLv);
  d.field("kantsu", &ActionFieldBlockPunchScript::kantsu);
}
