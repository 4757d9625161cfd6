// Item, turn, parallel, breakable and ice blocks.
#include "action/ActionFieldPlayerScript.h"
#include "action/Probes.h"
#include "action/blocks/AnimateInView.h"
#include "action/blocks/FieldObjStatusScript.h"
#include "action/gimmicks/ActionFieldEnemyScript.h"
#include "action/gimmicks/FieldBeamScript.h"
#include "core/status/Field.h"
#include "field/objects/FieldDamageScript.h"
#include "field/objects/GroundPush.h"
#include "field/objects/ObjectParts.h"
#include "menu/AudioScript.h"

namespace {

/// The hardest block that a head can strike.
constexpr int headLv = 100;

// Head and punch are tested separately, and a thing that carries both must pass both tests. A
// block of level 120 ignores a head, whose limit is 100, but yields to a punch whose itemPanchLv
// is 120 or more.
bool strikes(const GameObject& other, int panchLv) {
  const auto head = other.get<ActionFieldHeadAtariScript>();
  const auto punch = other.get<ActionFieldBlockPunchScript>();
  if (!head && !punch) return false;
  return (!head || panchLv <= headLv) && (!punch || punch->itemPanchLv >= panchLv);
}

// The speed is read from the rig of the head's player, or else from a body found below the probe.
// Without a body the head counts as rising; with one it must be faster than 5, so exactly 5 fails.
bool isRisingHead(const GameObject& other) {
  constexpr float leastSpeed = 5;
  const auto head = other.get<ActionFieldHeadAtariScript>();
  if (!head) return false;
  const auto body = head->afps && head->afps->rig ? head->afps->rig : other.getBelow<Body>();
  return !body || body->velocity.y > leastSpeed;
}

void disableColliders(const GameObject& block) {
  for (const auto& collider : block.getAllBelow<Collider>()) collider->setEnabled(false);
}

/// At the root of the scene, at the block's place and size.
Ref<GameObject> createAt(const GameObject& block, const std::string& prefab) {
  // An empty name never reaches the template store. Callers must test the result, since an empty
  // name and a failed creation both give an empty reference.
  const auto made = prefab.empty() ? nullptr : Templates::create(prefab);
  if (!made) return {};
  made->setPosition(block.worldPosition());
  made->setScale(block.scale());
  return made;
}

void hurtWhatStandsOn(GameObject& block, const std::string& damagePrefab) {
  const auto damage = createAt(block, damagePrefab);
  if (!damage) return;
  // The damage object lives for two ticks. Ticks in which the field is stopped are not counted, so
  // a pause cannot use up its time.
  eachTick(damage, [damage, ticks = 0]() mutable {
    if (!CommonStatus::fieldStop && ++ticks == 2) damage->destroy();
  });
}

}  // namespace

// Item block

void ItemBlock::Push(GameObject& block, GameObject& other) {
  if (itemPrefab.empty() || isEmpty) return;
  const auto wall = block.child("Collider");
  // An inactive child "Collider" marks a block that hide() has hidden. Such a block reacts only to
  // a head on its way up, so falling or walking through it does not reveal it. A block without
  // that child counts as visible.
  if (wall && !wall->isActive() && !isRisingHead(other)) return;
  if (!strikes(other, panchLv)) return;

  // The count stops at one above the maximum, and that extra value means "nothing left". With a
  // maximum of 3, hits 1 to 3 release an item and the third sets isEmpty. If isNotEmptyable is
  // set, hit 4 and later ones still knock the block but release nothing.
  if (panchableCnt <= panchableCntMax) panchableCnt++;
  reveal(block);
  const auto released = panchableCnt <= panchableCntMax ? release(block) : nullptr;
  isEmpty = panchableCnt >= panchableCntMax && !isNotEmptyable;
  if (isEmpty && emptySprite && blockSpriteRenderer) {
    AnimateInView::stop(blockSpriteRenderer->object());
    blockSpriteRenderer->sprite = emptySprite;
  }
  FieldObjStatusScript::BlockKnockAnimPlay(block);
  // A head also hurts what is at the block, but not when an enemy has just come out, as the enemy
  // could be hurt by the same blow. A punch alone makes no damage object.
  const bool isEnemy = released && released->getBelow<ActionFieldEnemyScript>();
  if (other.get<ActionFieldHeadAtariScript>() && !isEnemy) hurtWhatStandsOn(block, damagePrefab);
}

// Push tells a hidden block by the inactive child, so hide and reveal must keep picture, trigger
// flag and child in step.
void ItemBlock::hide(GameObject& block) {
  if (blockSpriteRenderer) blockSpriteRenderer->color = {0, 0, 0, 0};
  if (const auto collider = block.get<Collider>()) collider->trigger = true;
  objectParts::show(block.child("Collider"), false);
}

void ItemBlock::reveal(GameObject& block) {
  if (blockSpriteRenderer) blockSpriteRenderer->color = {};
  if (const auto collider = block.get<Collider>()) collider->trigger = false;
  objectParts::show(block.child("Collider"), true);
}

// The result is empty if the item cannot be made, and then no sound plays. The hit has been
// counted by Push all the same.
Ref<GameObject> ItemBlock::release(GameObject& block) {
  const auto item = Templates::create(itemPrefab);
  if (!item) return {};
  item->setPosition(block.worldPosition() + Vec3{0, 1.25f});
  if (const auto body = item->get<Body>()) body->addForce(AddForceValue);
  if (item->name() == "モララコイン_自動取得")
    AudioScript::startSE_CoinyouPikoponPiano();
  else
    AudioScript::startSE_Akuoto();
  return item;
}

// Turn block

void KururinBlock::Push(GameObject& block, GameObject& other) {
  if (!isKururinBlock || isKururining || !strikes(other, panchLv)) return;
  isKururining = true;
  const auto animation = block.get<SpriteAnimeScript>();
  if (animation) {
    animation->setEnabled(true);
    animation->Play();
  }
  // A field stop delays only the first count; after that the turn runs on. With kururinTime 3, the
  // collider stays on in tick 1, is off in ticks 2 and 3, and returns in tick 4 together with the
  // reset of the animation. isKururining blocks new hits until then.
  eachTick(block, [this, animation, collider = block.get<Collider>(), ticks = 0]() mutable {
    if (ticks == 0 && CommonStatus::fieldStop) return true;
    isKururining = ticks++ < kururinTime;
    if (collider) collider->setEnabled(ticks < 2 || !isKururining);
    if (animation && !isKururining) {
      animation->ResetAndStop();
      animation->setEnabled(false);
    }
    return isKururining;
  });
}

// Parallel block

void ParallelBlock::Push(GameObject& block, GameObject& other) {
  const int count = int(paralellObjList.size());
  // The size test comes first because the code below indexes the list and takes a remainder by its
  // size.
  if (!isParallelBlock || count < 2 || (isParallelTerminated && !isParallelLoop)) return;
  const auto punch = other.get<ActionFieldBlockPunchScript>();
  if (!punch || punch->parallelLv < parallelLv) return;
  objectParts::show(paralellObjList.at(size_t(paralellObjListIndex)), false);
  paralellObjListIndex = (paralellObjListIndex + 1) % count;
  // Without a loop the last object is final. With three objects, starting from index 0, two hits
  // show 1 and then 2, and later hits return early.
  isParallelTerminated = !isParallelLoop && paralellObjListIndex == count - 1;
  objectParts::show(paralellObjList.at(size_t(paralellObjListIndex)), true);
  FieldObjStatusScript::BlockKnockAnimPlay(block);
  AudioScript::startSE_HontouniKoredeiinokaPiano();
}

// Breakable block

void BreakBlock::Break(GameObject& block, GameObject& col) {
  if (!isBreakable) return;
  // Ivy gives way only to the one object of this name, and that object still needs a sufficient
  // punch below. Elements other than Impact and Ivy do not break here.
  if (_BreakEle != BreakEle::Impact && (_BreakEle != BreakEle::Ivy || col.name() != "鉄の剣_実体")) return;
  const bool isHeadBreak = _BreakEle == BreakEle::Impact && breakLv <= headLv && col.get<ActionFieldHeadAtariScript>();
  // The test for an existing component keeps repeated head hits from adding a second one.
  if (isHeadBreak && !block.get<FieldDamageScript>()) {
    const auto damage = block.add<FieldDamageScript>();
    damage->team = FieldDamageScript::TEAM_MIKATA;
    damage->damageValue = 10;
    hurtWhatStandsOn(block, "CustomMap/Effect/Bump");  // the component hurts only what comes
  }
  const auto punch = col.get<ActionFieldBlockPunchScript>();
  // For a block of level 50, a punch of 60 clears the colliders and destroys it at once, so it no
  // longer stands in the way. A punch of 50, or a head, leaves it solid until the next frame, and
  // a punch of 40 does nothing.
  if (punch && punch->breakPanchLv > breakLv) {
    disableColliders(block);
    destroy(block);
  } else if (isHeadBreak || (punch && punch->breakPanchLv == breakLv)) {
    nextFrame(block, [this, &block] { destroy(block); });
  }
}

void BreakBlock::destroy(GameObject& block) {
  // Several hits in one frame can each queue a destruction; the flag lets only the first make
  // fragments and sound.
  if (std::exchange(destroyed, true)) return;
  const auto picture = block.getBelow<SpriteRenderer>();
  // The fragments take the block's present sprite, so this must happen before the block is
  // destroyed.
  if (const auto effect = createAt(block, breakEffectPrefab); effect && picture)
    for (const auto& fragment : effect->getAllBelow<SpriteRenderer>()) fragment->sprite = picture->sprite;
  if (_BreakSE == BreakSE::Bakuhatsu) AudioScript::startSE_Bakuhatsu1();
  if (_BreakSE == BreakSE::Garasu) AudioScript::startSE_garasu2();
  if (_BreakSE == BreakSE::Sword) AudioScript::startSE_Attack8();
  block.destroy();
}

// Ice block

void IceBlock::Melt(GameObject& block, GameObject& other) {
  const auto punch = isIceBlock ? other.get<ActionFieldBlockPunchScript>() : nullptr;
  if (!punch || punch->meltLv < meltLv) return;
  createAt(block, meltEffectPrefab);
  // An equal melt level leaves the block in place until the next frame. A higher one removes it
  // now and clears nextFrameDestroy on a beam, which an equal beam keeps.
  if (punch->meltLv == meltLv) {
    nextFrame(block, [this, &block] { destroy(block); });
    return;
  }
  disableColliders(block);
  if (const auto beam = other.get<FieldBeamScript>()) beam->nextFrameDestroy = false;
  destroy(block);
}

void IceBlock::destroy(GameObject& block) {
  if (std::exchange(destroyed, true)) return;
  AudioScript::startSE_MeltIce2();
  block.destroy();
}

void IceBlock::Slip(GameObject& other) const {
  // The thing that touches the ice is the ground probe, a child of the player, so the script and
  // the body are looked up on its parent.
  if (!isIceBlock || isNonSlip || !other.get<ActionFieldGroundAtariScript>() || !other.parent()) return;
  const auto player = other.parent()->get<ActionFieldPlayerScript>();
  const auto body = other.parent()->get<Body>();
  if (!player || !body) return;
  const float way = player->directRight ? 1 : -1;
  // Half of it slides as fast as he walks.
  pushOnce(*body, {way, 0}, {way * ICE_SLIP_VELOCITY / 2, 0});
  // Multiplying by the facing direction gives the forward speed. With a limit of 8, facing left at
  // -10 gives 10 and is cut to -8, while sliding right at 10 gives -10 and is left alone.
  if (body->velocity.x * way > ICE_SLIP_VELOCITY) body->velocity.x = way * ICE_SLIP_VELOCITY;
}
