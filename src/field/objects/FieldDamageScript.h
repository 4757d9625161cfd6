#pragma once

#include <optional>

#include "engine/physics/Body.h"
#include "field/FieldHazard.h"

/// Makes the colliders of its object hurt the player and field enemies.
class FieldDamageScript : public FieldHazard {
public:
  /// The player's attacks never hurt him, nor do an enemy's hurt other enemies.
  enum Team { TEAM_NONE, TEAM_MIKATA, TEAM_ENEMY, TEAM_ELECTRIC };

  int damageValue = 1;
  int team = TEAM_NONE;
  /// Hits until the object goes; below 1: no limit.
  int damagedDestroyCnt = 0;
  /// Hurts only while `movingR2d` is faster than `movingDamageRange` on one axis.
  bool isMovingOnlyDamage = false;
  Ref<Body> movingR2d;
  Vec2 movingDamageRange;
  bool isDamageStop = false;

  bool isHazard() const override { return team != TEAM_MIKATA; }
  /// Whether it hurts now.
  bool DamageCheck() const;
  /// Counts a hit that it has dealt.
  void DamagedCnt();

  static void describe(Description& d);
};

/// What a contact with a damage source or a damage tile does to the one who touches it.
struct FieldHit {
  int damage = 0;
  Vec2 from;
  Ref<FieldDamageScript> source;  // none for a tile

  static std::optional<FieldHit> of(const Contact& contact);
  int team() const { return source ? source->team : int(FieldDamageScript::TEAM_NONE); }
};
