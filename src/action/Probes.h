#pragma once

#include "engine/physics/Collider.h"
#include "field/objects/ActionParts.h"

// Stages find ground, walls and edges with small triggers. These are the triggers and the markers that they look for.

class ActionFieldPlayerScript;

/// The colliders that a probe overlapped in the last physics step. Readable during the whole next tick, in any order.
class TouchingList {
public:
  void add(const Ref<Collider>& collider);
  bool empty() const;
  void clear() { colliders_.clear(); }

private:
  std::vector<Ref<Collider>> colliders_;
  long frame_ = 0;
};

/// Tells the walking player that a wall is ahead.
class ActionFieldArmScript : public OrvithMonoBehaviour {
public:
  enum class ArmType { Wall, Step };
  ArmType armType = ArmType::Wall;
  TouchingList touchingList;

  bool IsTouchingWall() const { return !touchingList.empty(); }

  void contactEnter(const Contact& contact) override { contactStay(contact); }
  void contactStay(const Contact& contact) override;
  static void describe(Description& d) { d.field("armType", &ActionFieldArmScript::armType); }
};

/// Finds walls and ledges for moving grounds and walking enemies.
class ActionFieldBlockSensorScript : public FieldBlockSensor {
public:
  TouchingList touchingList;
  std::vector<Ref<Collider>> touchingIgnoreList;

  bool IsTouchingWall() const override { return !touchingList.empty(); }
  void TouchingListClear() { touchingList.clear(); }

  void contactEnter(const Contact& contact) override { contactStay(contact); }
  void contactStay(const Contact& contact) override;
  static void describe(Description& d);
};

/// "GroundAtari", under the player's feet: ends a jump, slides on ice and breaks tiles that give way to feet.
class ActionFieldGroundAtariScript : public FieldGroundProbe {
public:
  Ref<ActionFieldPlayerScript> afps;

  bool facesRight() const override;
  void refreshColider();

  void started() override;
  void contactEnter(const Contact& contact) override { contactStay(contact); }
  void contactStay(const Contact& contact) override;
};

/// "HeadAtari": breaks tiles and blocks and presses switches from below.
class ActionFieldHeadAtariScript : public OrvithMonoBehaviour {
public:
  Ref<ActionFieldPlayerScript> afps;

  void contactEnter(const Contact& contact) override;
};

/// Makes its object count as a wall for arms and block sensors.
class ActionFieldJumpableScript : public OrvithMonoBehaviour {
public:
  int boundType = 0;  // how projectiles bounce off
  /// The kind of arm that it stops. The step arms reach lower.
  ActionFieldArmScript::ArmType hiArmType = ActionFieldArmScript::ArmType::Wall;
  int InWaterCnt = 0;
  Ref<Body> r2d;
  float baseGravityScale = 3, baseLinearDrag = 3;

  bool InWater() const { return InWaterCnt > 0; }

  void created() override;
  static void describe(Description& d);
};

/// The strength of an attack, which blocks compare with their own levels. Breaks every breakable tile that it enters.
class ActionFieldBlockPunchScript : public FieldPunch {
public:
  int switchPanchLv = 0, breakPanchLv = 0, itemPanchLv = 0, meltLv = 0, parallelLv = 0;
  bool kantsu = false;

  void contactEnter(const Contact& contact) override;
  static void describe(Description& d);
};
