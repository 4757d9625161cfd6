#pragma once

#include "engine/draw/Renderer.h"
#include "engine/physics/Body.h"
#include "field/FieldHazard.h"
#include "field/objects/ActionParts.h"

class FieldCharaAnimeScript;

/// Leaves a copy of a dying enemy's picture behind, which burns away.
void burnAway(const SpriteRenderer& image, Color color);

/// An enemy that lives on the map. Damage sources that enter its trigger hurt it; at 0 it dies and may drop a pick-up.
class FieldEnemyScript : public FieldEnemyBase {
public:
  enum class DeathEffectType { None, Burn };
  static constexpr int DEATH_AUDIO_BAKUHATSU = 1;

  int hp = 3;
  bool knockBackable = false;
  /// Ice beams pass through it, and melting beams kill it.
  bool isIceBody = false;
  float knockBackSec = 0.1f;
  std::string deathPrefabPath;
  int deathAudio = 0;
  /// The death effect takes the enemy's colour.
  bool deathPrefabColorExtend = false;
  DeathEffectType deathEffectType = DeathEffectType::None;
  std::string FieldDropClassName;

  Ref<SpriteRenderer> image;
  Ref<Body> r2d;
  bool damaging = false, deathed = false;

  /// Call it after changing `hp`.
  void updateHp();
  /// Happens once, however often it is called.
  void death();

  void created() override;
  void started() override;
  void frame() override;
  void contactEnter(const Contact& contact) override;
  static void describe(Description& d);

private:
  void knockBack(Vec2 position);
  void createDeathEffect();
  void drop();

  Color basicColor;
  int damageAnimCnt = 0;
};

/// The trigger with which an enemy notices the player, or a lure.
class FieldEnemyEyeScript : public FieldHazard {
public:
  Ref<FieldCharaAnimeScript> fcas;  // both are looked for on the parents
  Ref<FieldPursuer> moveToScript;
  Ref<GameObject> foundActiveObj, foundHiddenObj;
  /// Invulnerable until the player is found.
  Ref<FieldEnemyBase> foundEnableEnemyScript;
  bool playerFound = false;

  /// Some only stare.
  bool isHazard() const override;
  void created() override;
  void contactEnter(const Contact& contact) override { look(contact); }
  void contactExit(const Contact& contact) override { look(contact); }
  static void describe(Description& d);

private:
  void look(const Contact& contact);
  void found();
};

/// The trigger that lets an enemy fall off cliffs.
class FieldEnemyFootScript : public OrvithMonoBehaviour {
public:
  void contactStay(const Contact& contact) override;
};

/// Fires projectiles on timers, the way the enemy faces.
class FieldEnemyAttackScript : public Component {
public:
  struct PrefabInfo {
    std::string Prefab;                            // a template's path
    float CreateStartBuf = 0, CreateTimeSpan = 1;  // seconds
    Vec2 MoveSpd, CreatePositionBuf;               // x counts to the left and right, y up and down
    int Damage = 1;
    bool IsPlayerFoundAttack = true;
    int team = 2;
    bool createBeamBox = true;
  };
  std::vector<PrefabInfo> prefabInfos;

  void started() override;
  static void describe(Description& d);

private:
  void fire(const PrefabInfo& info);

  Ref<FieldCharaAnimeScript> fcas;
  Ref<FieldEnemyScript> fes;
  Ref<FieldEnemyEyeScript> feys;
};
