#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/physics/Body.h"

/// Moves a shot of either side and ends its life. Distances are per frame.
class TaviShotBeamScript : public OrvithMonoBehaviour {
public:
  float spdX = 0, spdY = 0;  // along its own axes
  /// On the body: in every frame, and at the start with `addForceOnce`.
  float forceX = 0, forceY = 0;
  /// With `addForceOnce`: the size of a single push in a random upward direction.
  float forceRandom = 0;
  bool addForceOnce = false;
  Ref<Body> rig;
  int destroyTime = 0, destroyTimeCnt = 0;  // frames; 0: 120
  bool throughWall = false;

  bool isDirectToPlayer = false;  // turns to the ship once
  bool isMoveToPlayer = false;    // homes on the ship
  float toPlayerSpd = 0;
  Ref<GameObject> directToTargetTrans, moveToTargetTrans;

  // An energising gimmick electrifies the beam.
  bool hiElectricable = false, isElectricking = false, electrickingStateToPlayer = false;
  std::vector<Ref<GameObject>> electrickOnObjs;

  void execEnter(GameObject& other);

  void created() override { rig = get<Body>(); }
  void started() override;
  void frame() override;
  void contactEnter(const Contact& contact) override;

private:
  void move();
};

/// An emitter: after a delay it fires a beam every `beamTimeSpan` + 1 frames while its window is open.
class TaviShotBeamBox : public OrvithMonoBehaviour {
public:
  std::string beamResourcePath;  // below "TaviShot/Beam/"
  int teamType = 0;
  int damage = 0;  // 0: 1
  float spdX = 0, spdY = 0;
  Vec3 scale{1, 1, 1};
  float plusRotationZ = 0;
  int beamTimeSpan = 0;  // 0: 6
  int beamStartTime = 0;
  int beamEndTime = 0;      // length of the window; 0: endless
  int beamDestroyTime = 0;  // 0 keeps the beam's own
  /// After the window: a pause of `loopBufTime` + 2 frames, then the delay and the window again.
  bool loop = false;
  int loopBufTime = 0;
  int beamStartTimeCnt = 0, beamEndTimeCnt = 0, loopBufTimeCnt = 0, beamTimeCnt = 0;
  Ref<GameObject> effectBox;

  void shootBeam();
  // These advance their counters.
  bool startTimeCheck();
  bool endTimeCheck();
  bool timeCheck() { return startTimeCheck() && endTimeCheck(); }
  void resetTimeCnt();

  void started() override;
  void frame() override;
};
