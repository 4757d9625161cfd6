#pragma once

#include "engine/draw/Renderer.h"
#include "engine/physics/Body.h"
#include "field/objects/ActionParts.h"

/// The hit points, hit flash and death of a side-view enemy. Other components move it.
class ActionFieldEnemyScript : public FieldEnemyBase {
public:
  enum class DeathMotionType { None, Dropout, DarkBurn };

  int hp = 3;
  bool knockBackable = false;
  /// Unless set, the first picture below the enemy.
  Ref<SpriteRenderer> image;
  Color basicColor;
  /// Flashes white instead of transparent.
  bool useNoAlphaShader = false;
  std::string dropPrefab, deathEffectPrefab;  // template paths
  DeathMotionType deathMotionType = DeathMotionType::None;
  /// It kicks the curling stones that it walks into.
  bool isKickable = false;
  Ref<Body> nockbackTarget;  // the own body unless set
  bool damaging = false;
  int damageAnimCnt = 0, damageAnimCntMax = 0, knockBackAnimTime = 0;
  /// It has taken a star: only damage tiles hurt it.
  bool Stawaring = false;
  int StawerTime = 0, StawerTimeCnt = 0;
  /// Blocks that it carries and drops at its death; their masses, and whether they stay upright then.
  std::vector<Ref<GameObject>> blockObjs;
  std::vector<float> blockTransMass;
  std::vector<int> blockTransFreezeRotation;
  bool deathed = false;

  void damageEnter(GameObject& other);
  void knockBack(Vec2 point);
  void knockBackEnd();
  /// Call it after changing `hp`.
  void updateHp();
  /// Happens once, however often it is called.
  void death();
  void SetDeathMotionType(DeathMotionType type) { deathMotionType = type; }

  void started() override;
  void frame() override;
  void contactEnter(const Contact& contact) override;
  static void describe(Description& d);

private:
  void takeHit(int damage, Vec2 from);
  Ref<Body> pushedBody() const;
  void releaseBlocks();
  void dropOut();
};

/// Shows a walking sheet that faces the way its object moves.
class ActionFieldCharaAnimScript : public OrvithMonoBehaviour {
public:
  /// Three frames each for back, right, front and left.
  std::string chipFilePath;
  /// Smaller moves in a frame don't turn it.
  float beforePositionBuffer = 0;
  Ref<SpriteRenderer> charaSpriteRenderer;  // the first one below unless set
  int walkAnimeSpeed = 0;                   // frames a step; 0: 10
  int direct = 0;
  bool walkAnime = false, inCamera = false;

  void created() override;
  void started() override;
  void frame() override;
  void seen(Camera&) override { inCamera = true; }
  void unseen(Camera&) override { inCamera = false; }
  static void describe(Description& d);

private:
  void checkMovement();
  void turn(Vec2 step);
  void animate();

  std::vector<Sprite> sprites;
  Vec2 beforePosition;
  int isWalkBufferTimeCnt = 0, walkAnimeIndex = 0, walkAnimeCnt = 0;
};
