/*
 * Registers the wall tile's behaviour with the engine and binds its fields to names; the code here
 * gives it no logic.
 */
#include "minigame/ShootWallTileScript.h"

static const Register<ShootWallTileScript> registered;

void ShootWallTileScript::describe(Description& d) {
  d.field("teamType", &ShootWallTileScript::teamType);
  d.field("isBreakble", &ShootWallTileScript::isBreakble);
  d.field("hp", &ShootWallTileScript::hp);
  d.field("damage", &ShootWallTileScript::damage);
  d.field("point", &ShootWallTileScript::point);
  d.field("dropItem", &ShootWallTileScript::dropItem);
}
