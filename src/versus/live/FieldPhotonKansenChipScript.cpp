/*
 * Builds the spectator tile and recolours it each frame, so a change of kansenMyFoot needs no call
 * to show.
 */
#include "versus/live/FieldPhotonKansenChipScript.h"

#include "core/CommonFunc.h"
#include "versus/live/RoomTile.h"

static const Register<FieldPhotonKansenChipScript> registered;

static const DefineTemplate tile("FieldPhoton/KansenChip", [](GameObject& root) {
  roomTile::build(root, "spectator-tile");
  root.add<FieldPhotonKansenChipScript>();
});

void FieldPhotonKansenChipScript::updateTileSprite() {
  // Bright yellow (255, 237, 0) while kansenMyFoot is set, otherwise the dull (189, 184, 114).
  tileSpriteRenderer->color =
      kansenMyFoot ? CommonFunc::getFloatColorFor255(255, 237, 0) : CommonFunc::getFloatColorFor255(189, 184, 114);
}

void FieldPhotonKansenChipScript::describe(Description& d) {
  d.field("fptcs1", &FieldPhotonKansenChipScript::fptcs1);
  d.field("fptcs2", &FieldPhotonKansenChipScript::fptcs2);
}
