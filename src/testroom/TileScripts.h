#pragma once

#include "core/CommonStatus.h"
#include "engine/Engine.h"
#include "engine/map/TileMap.h"

/// Whoever steps on it slides on until something stops him.
class IceTileScript : public TileBehaviour {
public:
  float moveSpd = 6;
  static void describe(Description& d) { d.field("moveSpd", &IceTileScript::moveSpd); }
};

/// Carries what stands on it.
class CharaMoveTileScript : public TileBehaviour {
public:
  CommonStatus::Direct moveDirect = CommonStatus::DIRECT_UP;
  float moveSpd = 2;
  static void describe(Description& d) {
    d.field("moveDirect", &CharaMoveTileScript::moveDirect);
    d.field("moveSpd", &CharaMoveTileScript::moveSpd);
  }
};

/// A ledge that can be jumped down in one direction.
class CharaJumpMoveTileScript : public TileBehaviour {
public:
  CommonStatus::Direct moveDirect = CommonStatus::DIRECT_DOWN;
  static void describe(Description& d) { d.field("moveDirect", &CharaJumpMoveTileScript::moveDirect); }
};

class StatusTileScript : public TileBehaviour {
public:
  /// Nobody can stand here without a ground that carries him.
  bool cliff = false;
  static void describe(Description& d) { d.field("cliff", &StatusTileScript::cliff); }
};

/// Breaks when a shot hits it.
class BreakableTileScript : public TileBehaviour {};
