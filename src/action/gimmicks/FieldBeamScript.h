#pragma once

#include <functional>

#include "engine/physics/Collider.h"
#include "field/FieldHazard.h"
#include "field/objects/ActionParts.h"

/// A projectile of a tool or trap: moves, ages, leaves a trail and reacts to what it hits.
/// Whoever sets `spdX`, `spdY` and `destroyTime` scales them to the running frame rate.
class FieldBeamScript : public FieldProjectile {
public:
  /// The diagonal kinds are named after the two sides on which the surface is open.
  enum BoundType {
    BOUND_TYPE_NONE,
    BOUND_TYPE_UP_RIGHT,
    BOUND_TYPE_RIGHT_DOWN,
    BOUND_TYPE_DOWN_LEFT,
    BOUND_TYPE_LEFT_UP
  };

  /// Has the collider and body that change with a bubble; the own object unless set.
  Ref<GameObject> beamObj;
  /// While above 0, a hit makes it bounce instead of ending it.
  int boundableCnt = 0;
  /// Doesn't move by itself.
  bool stop = false;
  int destroyTime = 0, destroyTimeCnt = 0;  // ticks; 0: 120
  bool throughWall = false;
  /// Passes the tiles that are marked `dontDestroyIceBeam`.
  bool isMagicBeam = false;
  bool isPlazmaBeam = false, isBubbleBeam = false;
  bool isActionFieldBeam = false;
  /// Any solid collider ends it, but for the player's and a field enemy's.
  bool colliderStop = false;
  bool isCameraOutDestroy = false;
  /// Ticks between two trail objects.
  int createEffectTime = 0, createEffectTimeCnt = 0;
  /// Template paths of the trail, on a field and in a stage.
  std::string createEffectPrefab, createActionFieldEffectPrefab;
  bool ignoreFieldStop = false;
  /// The camera follows it once the player steers it.
  bool cameraLockOnControlAfter = false;
  bool nextFrameDestroy = false;
  /// Hits never end it.
  bool nonDestory = false;
  /// Ticks from one bounce to the next, at least.
  int boundAfterBufFrame = 1, boundAfterBufFrameCnt = 1;
  bool bounding = false;
  /// Asked in each tick; true removes it.
  std::function<bool()> destroyCheckAct;
  /// Runs however it is removed, at the end of that frame.
  std::function<void()> destroyAct;
  // Templates may carry these two; nothing reads them.
  bool isEnemyFindable = false, mapChipBeamStop = false;

  void beamCheck(const Contact& col);
  /// A hit that would end it.
  void destroy(const Contact& col);
  void beamApply(FieldBeamScript& target);
  // What a bubble turns into.
  void touketsu();
  void meltBubble();
  void plazmaBubble();
  void bound(const Contact& col);
  void boundApply(int boundType);
  void move();
  void createEffect();

  void started() override;
  void tick() override;
  void destroyed() override;
  void contactEnter(const Contact& contact) override;
  void contactExit(const Contact& contact) override;
  void unseen(Camera&) override;
  static void describe(Description& d);

private:
  bool melt(GameObject& other) const;
  /// False where the tile has used the hit up.
  bool hitTile(const Contact& col);
  void hitObject(const Contact& col);
  void hitWall(const Contact& col);
  /// Makes a bubble something to stand on.
  void harden(float gravityScale, Color color);
  GameObject& carrier() const { return beamObj ? *beamObj : object(); }
};

/// Fires projectiles at an interval while the player's feet are in its trigger. Times and speeds are authored for 60
/// frames per second.
class FieldBeamTrapScript : public FieldHazard {
public:
  enum class TrapSEType { NONE, ICE };

  std::string beamPrefabPath;
  bool isAutoCreate = true;  // nothing reads it
  int beamCreateSpanTime = 0, beamCreateSpanTimeCnt = 0;
  /// Each interval is longer by a random number of frames below this.
  int beamCreateSpanPlusRandomRange = 0, beamCreateSpanPlusRandomRangeNextValue = 0;
  Vec2 beamStartPositionBuf;
  float beamSpdX = 0, beamSpdY = 0;
  /// Pushes the projectile's body in each of its first `beamAddForceTake` ticks.
  Vec2 beamAddForce;
  int beamAddForceTake = 0;
  int beamDestroyTime = 0;
  int damageValue = 0;
  bool attackFlg = false;
  TrapSEType trapSE = TrapSEType::NONE;

  /// The lane of its shots. Its trigger only wakes it.
  std::vector<Box> reach() const override;
  void createBeam();
  void timeInit() { beamCreateSpanTimeCnt = beamCreateSpanTime; }

  void started() override;
  void frame() override;
  void contactEnter(const Contact& contact) override { sense(contact, true); }
  void contactExit(const Contact& contact) override { sense(contact, false); }
  static void describe(Description& d);

private:
  void sense(const Contact& contact, bool inside);
};
