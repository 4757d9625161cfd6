#pragma once

#include "engine/Engine.h"
#include "engine/map/TileMap.h"

/// A wall tile of the shooter. Actors and damage carriers read it; it does nothing itself.
class ShootWallTileScript : public TileBehaviour {
public:
  enum DropItem { DROP_ITEM_NONE, DROP_ITEM_LIFE, DROP_ITEM_POWER, DROP_ITEM_BOMB };
  int teamType = 0;
  bool isBreakble = false;
  int hp = 0, damage = 0, point = 0;
  int dropItem = DROP_ITEM_NONE;
  static void describe(Description& d);
};
