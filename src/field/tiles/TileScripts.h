#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "engine/map/TileLayer.h"

// What tiles mean. Whoever touches a tile looks its behaviours up (`Contact::behaviour`) and reads or calls them. One
// behaviour serves all tiles of its kind. Speeds are per tick.

class FieldControl;
namespace engine {
class Body;
}

/// What nobody can stand on for long: it hurts him, or takes him away.
class HazardTileScript : public TileBehaviour {
public:
  virtual bool isHazard() const { return true; }
};

/// The player slides on, the way he faces, until something stops him or the ice ends.
class IceTileScript : public TileBehaviour {
public:
  static constexpr int SLIP_DIRECT_NONE = 4;
  /// Units a second, of which the player's drag leaves a part.
  static constexpr float Velocity = 20;
  static inline bool slipFlg = false, moving = false;
  static inline int slipDirect = SLIP_DIRECT_NONE;

  /// A step of less than two thirds of this counts as blocked.
  float moveSpd = 0.1f;

  void touch(FieldControl& fc);
  void moveTarget(FieldControl& fc);
  void exit(FieldControl& fc) { push(fc); }
  static void describe(Description& d) { d.field("moveSpd", &IceTileScript::moveSpd); }

private:
  static void push(FieldControl& fc);
  std::optional<Vec2> before_;
};

/// Ends a slide in one of the listed directions at once, and any other when it has run out.
class IceStopTileScript : public TileBehaviour {
public:
  std::vector<int> stopPlayerDirects;

  void touch(FieldControl& fc);
  void enterApply(FieldControl& fc);
  void exist(FieldControl&) { before_.reset(); }
  static void describe(Description& d) { d.field("stopPlayerDirects", &IceStopTileScript::stopPlayerDirects); }

private:
  bool stopsFacing() const;
  std::optional<Vec2> before_;
  int slipingCnt_ = 0;
};

/// A conveyor.
class CharaMoveTileScript : public HazardTileScript {
public:
  int moveDirect = 0;
  float moveSpd = 0.04f;

  void moveTarget(GameObject& target) const;
  static void describe(Description& d);
};

/// A ledge: jumped over in one direction, a wall from the others.
class CharaJumpMoveTileScript : public TileBehaviour {
public:
  int moveDirect = 2;

  bool moveJude() const;
  void start(GameObject& target) const;
  static void describe(Description& d) { d.field("moveDirect", &CharaJumpMoveTileScript::moveDirect); }
};

/// Goes when the player walks into it with the item, or without any where none is named.
class BreakableTileScript : public TileBehaviour {
public:
  std::string breakItemClassName;

  /// Also plays the item's sound.
  bool breakJudge() const;
  static void describe(Description& d) { d.field("breakItemClassName", &BreakableTileScript::breakItemClassName); }
};

/// A stage block that breaks by a projectile, or by one part of the player.
class ActionFieldBreakableTileScript : public TileBehaviour {
public:
  enum Ptn { PTN_ALL, PTN_BODY, PTN_HEAD, PTN_FOOT };
  enum class BreakEffectType { None, BreakBlock };
  std::string breakItemClassName;
  int ptn = PTN_ALL;
  BreakEffectType breakEffectType = BreakEffectType::None;

  bool breakJudge(GameObject& g) const;
  void BreakeEffect(Cell cell) const;
  static void describe(Description& d);
};

/// An icy stage block.
class ActionFieldJumpableTileScript : public HazardTileScript {
public:
  enum class BreakEffectType { None, Ice };
  float iceSlipVelocity = 0;
  bool dontDestroyIceBeam = false;
  int boundType = 0;
  BreakEffectType breakEffectType = BreakEffectType::None;

  bool isHazard() const override { return iceSlipVelocity != 0; }
  /// Pushes the body of the player who stands on it the way he faces.
  void iceSlip(Body& player) const;
  void BreakeEffect(Cell cell) const;
  static void describe(Description& d);
};

class DamageTileScript : public HazardTileScript {
public:
  int damageValue = 0;
  static void describe(Description& d) { d.field("damageValue", &DamageTileScript::damageValue); }
};

/// Each tick of walking has a chance of `encountPar` in `encountParMax` - 1.
class FieldEncountTileScript : public TileBehaviour {
public:
  std::string encountClassName;
  int encountPar = 0, encountParMax = 0;
  static void describe(Description& d);
};

/// Leads to another field without a transition.
class GoFieldTileScript : public TileBehaviour {
public:
  std::string nextSceneName;
  float nextX = 0, nextY = 0;
  int direct = 0;

  void goNextScene() const;
  static void describe(Description& d);
};

/// Leads to a screen when the player walks into it.
class GoSceneTileScript : public TileBehaviour {
public:
  std::string nextSceneName;
  bool backable = false;

  void goNextScene() const;
  static void describe(Description& d);
};

class StatusTileScript : public HazardTileScript {
public:
  bool beamStop = false;
  bool cliff = false;  // whoever stands on it falls
  int boundType = 0;   // how projectiles bounce off
  bool isIceBlock = false;

  bool isHazard() const override { return cliff; }
  static void describe(Description& d);
};

// Maps may carry these two; nothing reacts to them.

class ShootDamageTileScript : public TileBehaviour {
public:
  int damageValue = 0;
  static void describe(Description& d) { d.field("damageValue", &ShootDamageTileScript::damageValue); }
};

class ChensoBreakableTileScript : public TileBehaviour {
public:
  std::string breakItemClassName;
  static void describe(Description& d) {
    d.field("breakItemClassName", &ChensoBreakableTileScript::breakItemClassName);
  }
};
