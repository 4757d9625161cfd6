#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/physics/Collider.h"

class ActionFieldPlayerScript;

/// A magnetic field. Like poles are pushed along `MagneDirect`; unlike poles and iron are pulled against it. The field
/// of the player's rod moves the player instead where the body can't move.
class ActionFieldMagneScript : public OrvithMonoBehaviour {
public:
  enum class MagneDirectType { None, Up, Right, Down, Left };
  /// Of the rod's two fields, the second acts on high-voltage blocks and the first on all others.
  enum class MagneType { Normal, MagneRod, HiMagneRod };

  bool useCollisionStay = true, useTriggerStay = true;
  Ref<ActionFieldPlayerScript> shotPlayer;
  int magneSN = 1;  // 1: S, -1: N
  float force = 100;
  MagneDirectType MagneDirect = MagneDirectType::None;
  MagneType _MagneType = MagneType::Normal;
  /// A rod's field with this, or one that meets a magnet with this, always moves the player.
  bool isPlayerSuction = false;

  void exec(const Collider& collider);

  void contactStay(const Contact& contact) override;
  static void describe(Description& d);

private:
  void magneForce(const Collider& collider, Body& body);
  void movePlayer(const Collider& collider, float push);
};
