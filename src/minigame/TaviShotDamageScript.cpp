/*
 * Breaks wall tiles that a damage carrier touches, and destroys beams that touch a wall object.
 * contactEnter decides whether the tile gives way, then breakTile plays the sound and effect,
 * creates the drop, adds the score and empties the cell.
 */
#include "minigame/TaviShotDamageScript.h"

#include "core/CommonFunc.h"
#include "engine/physics/Contact.h"
#include "menu/AudioScript.h"
#include "minigame/ShootWallTileScript.h"
#include "minigame/TaviShotBeamScript.h"
#include "minigame/TaviShotPlayerScript.h"

namespace {

const char* dropOf(const ShootWallTileScript& tile) {
  switch (tile.dropItem) {
    case ShootWallTileScript::DROP_ITEM_LIFE:
      return "TaviShot/Item/LifeItem";
    case ShootWallTileScript::DROP_ITEM_POWER:
      return "TaviShot/Item/PowerItem";
    case ShootWallTileScript::DROP_ITEM_BOMB:
      return "TaviShot/Item/BombItem";
    default:
      return nullptr;
  }
}

// A drop needs a trigger contact. A tile broken by a solid contact still gives its points but
// leaves no item.
void breakTile(const Contact& contact, const ShootWallTileScript& tile) {
  GameObject& map = contact.layer->map().object();
  const Vec3 place = contact.layer->middle(contact.cell);
  AudioScript::startSE_Bakuhatsu1();
  CommonFunc::createPrefab(map, "TaviShot/Effect/爆発", place);
  if (const char* drop = contact.trigger ? dropOf(tile) : nullptr) CommonFunc::createPrefab(map, drop, place);
  if (const auto ship = TaviShotPlayerScript::find()) ship->score += tile.point;
  // Empties the cell, which is what makes a second carrier's contactEnter return early, so points
  // and drop come once.
  contact.layer->remove(contact.cell);
}

}  // namespace

void TaviShotDamageScript::started() {
  if (damage == 0) damage = 1;
}

void TaviShotDamageScript::contactEnter(const Contact& contact) {
  const auto tile = contact.behaviour<ShootWallTileScript>();
  // Another carrier may have broken the tile in this same tick.
  if (!tile || contact.layer->at(contact.cell) == 0) return;
  if (tile->teamType != teamType && (contact.trigger || tile->isBreakble)) breakTile(contact, *tile);
  // Also reached when the tile holds, so a carrier of the tile's own team is used up by it too.
  if (damageAfterDelete) object().destroy();
}

void TaviShotWallScript::contactEnter(const Contact& contact) {
  const auto beam = contact.get<TaviShotBeamScript>();
  if (beam && !beam->throughWall) beam->object().destroy();
}
