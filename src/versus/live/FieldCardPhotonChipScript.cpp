/*
 * Registers the card tile's template, which builds the room tile, gives it a network object and
 * adds this component last.
 */
#include "versus/live/FieldCardPhotonChipScript.h"

#include "versus/live/RoomTile.h"

static const Register<FieldCardPhotonChipScript> registered;

static const DefineTemplate tile("FieldPhoton/CardChip", [](GameObject& root) {
  roomTile::build(root, "card-tile");
  roomTile::addNetworkObject(root);
  root.add<FieldCardPhotonChipScript>();
});

void FieldCardPhotonChipScript::created() { roomTile::share(object()); }
