#pragma once

#include "core/OrvithMonoBehaviour.h"

// What field objects need to know of tools and side-view stages, which lie in a higher layer and derive from these.

/// A beam or shot. With a `FieldDamageScript` beside it, it hurts what it enters.
class FieldProjectile : public OrvithMonoBehaviour {
public:
  float spdX = 0, spdY = 0;  // a tick at 60 frames per second
  bool isIceBeam = false, isMeltBeam = false;
  bool isBlockBreakable = false;
  /// Flies on after it has hit an enemy.
  bool notSyoutotsuDestroy = false;
};

/// A punching block, which works the switches that ask for one.
class FieldPunch : public OrvithMonoBehaviour {};

/// Tells a moving ground where it has to turn.
class FieldBlockSensor : public OrvithMonoBehaviour {
public:
  virtual bool IsTouchingWall() const = 0;
};

/// Moves a side-view enemy once its eye has found the player.
class FieldPursuer : public OrvithMonoBehaviour {
public:
  virtual void MoveToPlay(const Ref<GameObject>& target) = 0;
};

/// An enemy that can be made invulnerable.
class FieldEnemyBase : public OrvithMonoBehaviour {
public:
  bool muteki = false;
};

class FieldTrapMoveGroundScript;

/// On the trigger at a figure's feet: moving grounds carry the trigger's parent.
class FieldRider : public OrvithMonoBehaviour {
public:
  /// The last one carries.
  std::vector<Ref<FieldTrapMoveGroundScript>> onGrounds;
};

/// The feet of the side-view player.
class FieldGroundProbe : public FieldRider {
public:
  virtual bool facesRight() const = 0;
};
