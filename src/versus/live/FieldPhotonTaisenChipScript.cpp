#include "versus/live/FieldPhotonTaisenChipScript.h"

#include "core/CommonFunc.h"
#include "engine/net/NetworkObject.h"
#include "versus/live/RoomTile.h"

static const Register<FieldPhotonTaisenChipScript> registered;

static const DefineTemplate tile("FieldPhoton/TaisenChip", [](GameObject& root) {
  roomTile::build(root, "versus-red");
  root.add<NetworkObject>();
  root.add<FieldPhotonTaisenChipScript>();
});

void FieldPhotonTaisenChipScript::created() {
  tileSpriteRenderer = get<SpriteRenderer>();
  roomTile::share(object());
}

void FieldPhotonTaisenChipScript::updateTileSprite() {
  const float light = isClaimed() ? 255 : 150;
  tileSpriteRenderer->color = CommonFunc::getFloatColorFor255(light, light, light);
}

void FieldPhotonTaisenChipScript::describe(Description& d) {
  d.field("enemyChip", &FieldPhotonTaisenChipScript::enemyChip);
  d.field("override_chara_lv", &FieldPhotonTaisenChipScript::override_chara_lv);
  d.field("isDisableHosei", &FieldPhotonTaisenChipScript::isDisableHosei);
}
