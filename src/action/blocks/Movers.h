#pragma once

#include "field/objects/ActionParts.h"

/// Swings one part on sine curves and turns another, while a third stays upright.
class ActionFieldSinMoveScript : public OrvithMonoBehaviour {
public:
  Ref<GameObject> PositionTarget, KoutenParent, RotationLockTarget;
  bool RotationLockDisable = false;
  // Amplitudes in cells, speeds in radians a tick.
  float vertDist = 0, vertSpd = 0, horiDist = 0, horiSpd = 0;
  float koutenDist = 0, koutenSpd = 0;  // degrees a tick
  Vec3 startPosition, movePosition;
  Quat PositionTargetStartRotation;
  int fixedUpdateCnt = 0;

  void created() override;
  void started() override;
  void tick() override;
  static void describe(Description& d);
};

/// Moves straight towards a target.
class ActionFieldMoveToScript : public FieldPursuer {
public:
  Ref<GameObject> trans;  // the own object unless set
  Ref<GameObject> moveToTrans;
  float moveSpd = 0.05f;  // cells a tick

  void MoveToPlay(const Ref<GameObject>& target) override { moveToTrans = target; }

  void created() override;
  void tick() override;
  static void describe(Description& d);
};

/// Leaves an effect behind. Whoever destroys the object calls `DestroyAct` first.
class ActionFieldOnDestroyScript : public OrvithMonoBehaviour {
public:
  std::string createOnDestroyPrefab;            // a template's path
  Ref<GameObject> createOnDestroyPrefabParent;  // the object's parent unless set

  void DestroyAct();

  void created() override;
  static void describe(Description& d);
};
