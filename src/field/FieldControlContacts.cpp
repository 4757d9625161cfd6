// What happens when the player's body runs into something.
#include "core/status/Field.h"
#include "engine/physics/Contact.h"
#include "field/FieldAyeAtariScript.h"
#include "field/FieldControl.h"
#include "field/FieldNpcScript.h"
#include "field/FieldPause.h"
#include "field/FieldPushScript.h"
#include "field/tiles/TileScripts.h"
#include "menu/AudioScript.h"

namespace {

/// Of a tile layer, only the touched tile counts.
Box boundsOfOther(const Contact& contact) {
  // A contact without a layer is a plain object, whose whole bounds count. A layer's own bounds
  // would span the whole map, so the box is built from one cell instead.
  if (!contact.layer) return contact.other->bounds();
  // A cell is one unit wide, so half a unit off its middle gives its lower left corner: middle
  // (3.5, 2.5) gives (3, 2), and a shape point (1, 0.5) then lands at (4, 2.5).
  const Vec2 corner = contact.layer->middle(contact.cell).xy() - Vec2{0.5f, 0.5f};
  Box box;
  for (const Convex& shape : contact.layer->shapes(contact.layer->stored(contact.cell)))
    for (const Vec2 point : shape.corners()) box.add(corner + point, shape.radius);
  return box;
}

}  // namespace

bool FieldControl::takesContacts() const { return colliderStarted_ && fieldRuns(); }

void FieldControl::contactEnter(const Contact& contact) {
  // Triggers do nothing on entry; the one kind that matters to him is handled in `contactStay`.
  if (contact.trigger || !takesContacts()) return;
  // Before the guard, since he is never controllable while he slides.
  if (const auto stopTile = contact.behaviour<IceStopTileScript>()) stopTile->touch(*this);
  if (checkControlable()) bump(contact);
}

void FieldControl::contactStay(const Contact& contact) {
  if (!takesContacts()) return;
  if (contact.trigger) {
    // Both flags must be set, his own and the NPC's, so that a bystander's trigger doesn't begin a
    // meeting.
    const auto npc = battleAyeMoveFlg ? contact.get<FieldNpcScript>() : nullptr;
    if (npc && npc->battleAyeWalking) npc->meet(*this);
    return;
  }
  if (const auto stopTile = contact.behaviour<IceStopTileScript>()) stopTile->enterApply(*this);
  // `bump` clears `hasRested_` when it meets an NPC, so leaning on against that NPC doesn't begin
  // its event again at once. `contactEnter` has no such check.
  if (!hasRested_ && contact.get<FieldNpcScript>()) return;
  // He may have come along its side, or stood next to it, and only now turns against it.
  if (walking && checkControlable() && isAhead(contact)) bump(contact);
}

bool FieldControl::isAhead(const Contact& contact) const {
  const Box own = contact.own->bounds(), other = boundsOfOther(contact);
  // The comparisons are strict, so boxes that merely share an edge don't overlap. With his right
  // edge and a wall's left edge both at 4, facing right gives 4.1 > 4, while facing up leaves 4 >
  // 4, which fails.
  const Vec2 shift = direction::vector(CommonStatus::playerDirect) * 0.1f;
  return own.low.x + shift.x < other.high.x && own.high.x + shift.x > other.low.x &&
         own.low.y + shift.y < other.high.y && own.high.y + shift.y > other.low.y;
}

void FieldControl::bump(const Contact& contact) {
  if (jumpFlg) return;
  if (contact.layer) return bumpTile(contact);
  if (const auto npc = contact.get<FieldNpcScript>(); npc && npc->fieldEvent && (walking || npc->npcTouchToPlayer)) {
    hasRested_ = false;
    npc->meet(*this);
  }
  if (const auto block = contact.get<FieldPushScript>()) block->exec(object());
}

void FieldControl::bumpTile(const Contact& contact) {
  if (const auto sceneTile = contact.behaviour<GoSceneTileScript>()) {
    const auto eye = ayeAtari ? ayeAtari->get<FieldAyeAtariScript>() : nullptr;
    // Three things must agree: his body touches the tile, his eye hitbox touches the same layer,
    // and the tile lies the way he faces. Brushing past an exit doesn't change the scene.
    if (eye && eye->touches(contact.other) && isAhead(contact)) sceneTile->goNextScene();
  }
  // A ledge that he has just jumped down touches his back.
  if (const auto ledge = contact.behaviour<CharaJumpMoveTileScript>(); ledge && isAhead(contact))
    ledge->start(object());
  if (const auto rock = contact.behaviour<BreakableTileScript>(); rock && rock->breakJudge())
    contact.layer->remove(contact.cell);
  if (const auto block = contact.behaviour<ActionFieldBreakableTileScript>(); block && block->breakJudge(object())) {
    // The effect is given the cell before the tile is taken out of the layer.
    block->BreakeEffect(contact.cell);
    AudioScript::startSE_Bakuhatsu1();
    contact.layer->remove(contact.cell);
  }
}
