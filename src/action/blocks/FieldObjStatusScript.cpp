/*
 * Hands each contact of a stage object to the behaviours it carries, in a fixed order, and
 * separates those that need a solid contact from those that need a trigger. Creation sets the
 * default `topObj` and binds the pickup handlers; the start then hides item blocks and lets switch
 * blocks follow their switches. Contacts are dropped while the field is stopped. The hop of a
 * knocked block runs as a stream, and a set of block ids shared by all blocks keeps two hops of
 * one block apart.
 */
#include "action/blocks/FieldObjStatusScript.h"

#include <unordered_set>

#include "action/ActionFieldPlayerScript.h"
#include "action/blocks/Pickups.h"
#include "action/blocks/Switches.h"
#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "engine/physics/Contact.h"

static const Register<FieldObjStatusScript> registered;

namespace {

/// By object id. Never destroyed, since streams end after the statics.
auto& blockKnockingHash = *new std::unordered_set<unsigned long>;

/// Marks a block as knocking for as long as the stream that holds it lives.
struct Knock {
  explicit Knock(unsigned long blockId) : id(blockId) { blockKnockingHash.insert(id); }
  ~Knock() { blockKnockingHash.erase(id); }
  // A copy would erase the id on its own death while the hop still runs, so the stream shares a
  // single one through a `shared_ptr`.
  Knock(const Knock&) = delete;

  unsigned long id;
  int step = 0;
};

bool isIgnored(const Contact& contact) { return CommonStatus::fieldStop || CommonFunc::isPhoton(contact.object()); }

}  // namespace

void FieldObjStatusScript::BlockKnockAnimPlay(GameObject& block, const Ref<GameObject>& itemObj) {
  constexpr int steps = 10;
  constexpr float stepSize = 0.05f;
  if (blockKnockingHash.contains(block.id())) return;
  const auto box = block.get<BoxCollider>();
  eachTick(block, [&block, itemObj, box, knock = std::make_shared<Knock>(block.id())] {
    // Leaves `step` alone, so a hop that is halted in mid-air goes on from the same height.
    if (CommonStatus::fieldStop) return true;
    // Steps 0 to 4 rise and 5 to 9 fall: the block climbs 5 * 0.05 = 0.25 and ends where it began.
    // The moves are relative, so the item and the box height come back as well.
    const float rise = knock->step < steps / 2 ? stepSize : -stepSize;
    block.setPosition(block.position() + Vec3{0, rise});
    if (itemObj) itemObj->setPosition(itemObj->position() + Vec3{0, rise});
    if (box) box->size.y += rise;
    return ++knock->step < steps;
  });
}

void FieldObjStatusScript::created() {
  if (!topObj) topObj = object();
  // The kind must be set by now, since `bind` leaves both handlers empty for `None`.
  pickups::bind(*this);
}

void FieldObjStatusScript::started() {
  if (_ItemBlock.startsHidden) _ItemBlock.hide(object());
  if (_SwitchBlock.isSwichOnOffBlock || _SwitchBlock.isSwichHiddenBlock)
    switches::follow(this, [this] { _SwitchBlock.RefleshSwichBlock(); });
  if (_PressSwitchBlock.isPressBlock || _PressSwitchBlock.isHiddenBlock)
    switches::follow(this, [this] { _PressSwitchBlock.RefleshSwichBlock(); });
}

void FieldObjStatusScript::contactEnter(const Contact& contact) {
  if (isIgnored(contact)) return;
  GameObject &block = object(), &other = contact.object();
  _SpringBlock.Spring(block, other);
  _KeyBlock.OnTrigger(other);
  _SwitchBlock.OnTrigger(block, other);
  _PressSwitchBlock.OnTrigger(block, other);
  _ItemBlock.Push(block, other);
  _KururinBlock.Push(block, other);
  _ParallelBlock.Push(block, other);
  if (!contact.trigger) wallJump(other);
  _BreakBlock.Break(block, other);
  if (contact.trigger) _SpongeBlock.IceCheck(other);
  _IceBlock.Melt(block, other);
  if (!contact.trigger) _OnpuBlock.OnpuPlay(block, other);
}

void FieldObjStatusScript::contactStay(const Contact& contact) {
  const bool isInterested = _MoveBlock.isMoveBlock || _MoveTrigger.isMoveTrigger || _IceBlock.isIceBlock ||
                            _PressSwitchBlock.isElectroPressBlock;
  if (!isInterested || isIgnored(contact)) return;
  GameObject& other = contact.object();
  // A solid contact concerns only the belt; the three calls below are for triggers.
  if (!contact.trigger) return _MoveBlock.MoveTarget(object(), other);
  _MoveTrigger.MoveTarget(object(), other);
  _IceBlock.Slip(other);
  _PressSwitchBlock.OnTriggerStay(object(), other);
}

void FieldObjStatusScript::wallJump(GameObject& target) const {
  const auto player = isWallJumpable ? target.get<ActionFieldPlayerScript>() : nullptr;
  if (!player) return;
  player->jumpStatusReset();
  // Cancels a fall but keeps a rise: -3 becomes 0, while 2 stays 2.
  if (player->rig) player->rig->velocity.y = std::max(player->rig->velocity.y, 0.0f);
}
