#pragma once

#include <set>

#include "core/OrvithMonoBehaviour.h"

/// On anything that hurts. Actors take the damage in their own contact handler; this one breaks wall tiles.
class TaviShotDamageScript : public OrvithMonoBehaviour {
public:
  int teamType = 0;
  int damage = 0;  // 0: 1
  /// Hurts each actor at most once.
  bool onceDamage = false;
  std::set<unsigned long> onceDamagedObjs;  // by object id
  /// Destroyed by hurting an actor or touching a wall tile.
  bool damageAfterDelete = false;

  void started() override;
  void contactEnter(const Contact& contact) override;
};

/// Destroys the beams that touch it, except those with `throughWall`.
class TaviShotWallScript : public OrvithMonoBehaviour {
public:
  void contactEnter(const Contact& contact) override;
};
