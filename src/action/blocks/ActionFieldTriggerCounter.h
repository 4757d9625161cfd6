#pragma once

#include <vector>

#include "core/OrvithMonoBehaviour.h"

/// A sensor area. Each list holds an object once.
class ActionFieldTriggerCounter : public OrvithMonoBehaviour {
public:
  using Objects = std::vector<Ref<GameObject>>;

  Objects IgnoreList;
  bool IsPlayerSensor = false, IsAnyCollisionObjSensor = false, IsJumpableObjSensor = false;
  Objects PlayerList, AnyCollisionObjList, JumpableObjList;

  void contactEnter(const Contact& contact) override;
  void contactExit(const Contact& contact) override;
  static void describe(Description& d);

private:
  void recount();

  struct Touch {
    Ref<GameObject> object;
    const void* collider;
    bool isSolid;
  };
  /// One for each contact: a tile layer or an object with several colliders is inside until the last one ends.
  std::vector<Touch> touches_;
};
