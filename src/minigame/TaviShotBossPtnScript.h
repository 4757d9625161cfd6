#pragma once

#include "engine/Engine.h"
#include "engine/draw/Animator.h"

/// A spawner: creates a boss's shot, with a sound.
class TaviShotInstancePrefabScript : public Component {
public:
  enum class BeamSEType {
    None,
    Beam1,
    Beam2,
    Beam3,
    Beam4,
    Beam5,
    BeamOn1 = 100,
    BeamOn2,
    Scratch1 = 201,
    Scratch2,
    Scratch3,
    Scratch4,
    MeltRod,
    FreezeRod,
    Ice,
    Dimention,
    UtyuTemari,
    Bubble,
    Hyu1,
  };

  std::string prefab;  // a template
  Ref<GameObject> createPosition, effectBox, createdPrefab;
  BeamSEType beamSE = BeamSEType::None;
  float beamWaitTime = 0;  // seconds from the shot to its sound

  Ref<GameObject> Create();
  void AddRotateCreatedPrefab(Vec3 angles);
  void PlayBeamSE();

  void created() override;
};

/// What the events of a boss's animation call. Pattern N is the animator's state "PtnN". Options are joined by "/".
class TaviShotBossPtnScript : public Component {
public:
  std::vector<Ref<GameObject>> findTargets;
  Ref<Animator> anic;
  std::vector<Ref<TaviShotInstancePrefabScript>> shotPtns;
  int beginPtn = 0;
  /// Drawn from after the first; an entry that is repeated comes more often.
  std::vector<int> ptns;
  int beforePtn = -1;

  /// Starts another pattern, or the running one again where there is no other.
  void ChangePtn();
  void GameObjectActiveOn(const std::string& name) { switchTarget(name, true); }
  void GameObjectActiveOff(const std::string& name) { switchTarget(name, false); }

  Ref<GameObject> Shot(const std::string& name) { return spawner(name)->Create(); }
  /// "name/x1/x2/y1/y2"
  void RandomPopsitionShot(const std::string& option);
  void RandomPopsitionShotAllField(const std::string& name) { RandomPopsitionShot(name + "/3.5/16.5/42/25"); }
  void PlayerPopsitionShot(const std::string& name);
  /// "name/startRotation/endRotation/rotateSpd/spanTime"
  void RotationShot(const std::string& option);
  /// A fan of shots, one every `spanTime` ticks; without a span at once, and at most 100.
  void RotationShot(const std::string& name, float startRotation, float endRotation, float rotateSpd, int spanTime);

  static void describe(Description& d);

private:
  Ref<TaviShotInstancePrefabScript> spawner(const std::string& name) const;
  /// Logs an error where there is none.
  Ref<GameObject> target(const std::string& name) const;
  void switchTarget(const std::string& name, bool isActive);
};
