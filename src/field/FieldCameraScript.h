#pragma once

#include <optional>

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Camera.h"

class FieldCameraArea;

/// Follows the player, on "MapCamera". It looks along +z, so a greater z is closer.
class FieldCameraScript : public OrvithMonoBehaviour {
public:
  enum class FieldCameraType { None, Field, Rade };
  static constexpr float startZoom = -3;

  // Authored. The default distance shows 11.25 tiles across: three screen pixels to one at a width of 540.
  float cameraXBuf = 0, cameraYBuf = 0, cameraZBuf = -14.320508f;
  /// With both, the offsets are the camera's own place at the start.
  bool useCameraBuf = false, cameraPositionBufUsePreview = false;
  bool IsLockPosX = false, IsLockPosY = false, IsLockPosZ = false;
  bool isCameraStop = false;
  /// The lowest and the highest position on an axis. A range whose ends are the wrong way round leaves it free.
  Vec2 cameraXMinMax{1, 0}, cameraYMinMax{1, 0};
  FieldCameraType fct = FieldCameraType::Field;

  Ref<Camera> fieldCamera;
  Ref<GameObject> cameraObject, cameraTarget;
  Vec3 cameraPos;
  float cameraZoom = startZoom;
  /// The offsets of a camera zone and of a shake.
  Vec3 ctrlPosBuf, shakeBuf;
  /// Set by the edge markers in view.
  bool lockingPosX_Right = false, lockingPosX_Left = false, lockingPosY_Up = false, lockingPosY_Down = false;

  void setCameraTarget(const Ref<GameObject>& g) { cameraTarget = g; }
  void initCameraTarget() { cameraTarget = World::find("Player"); }
  /// Speeds are per frame and axis.
  void zoomInCtrl(Vec3 zoom, Vec3 zoomSpd);
  /// `zoom.z` is the distance to move away.
  void zoomOutCtrl(Vec3 zoom, Vec3 zoomSpd);
  void Shake(float shakeValue, int shakeFrame);

  /// The part of the map that may be seen now; none for a camera that is free.
  const std::optional<Rect>& bounds() const { return bounds_; }

  void created() override;
  void started() override;
  void tick() override;
  void late() override;
  static void describe(Description& d);

private:
  void easeZoneOffset();
  void findBounds(Vec2 place);
  Vec3 keptInBounds(Vec3 position) const;

  Vec3 ctrlZoom_, ctrlZoomSpd_;
  bool isEasing_ = false, isZoomingIn_ = false;
  Vec3 shaken_;
  Ref<FieldCameraArea> area_;
  std::optional<Rect> bounds_;
  Running shake_;
};

/// A trigger that moves the camera while the player is in it.
class FieldCameraCtrlScript : public OrvithMonoBehaviour {
public:
  bool zoomIn = false;
  Vec3 zoomValue, zoomSpd{0.1f, 0.1f, 0.1f};

  void contactEnter(const Contact& contact) override;
  void contactExit(const Contact& contact) override;
  static void describe(Description& d);
};

/// While it is in view, the camera goes no further to its side.
class FieldCameraStopper : public OrvithMonoBehaviour {
public:
  bool isRightStopper = false, isLeftStopper = false, isUpStopper = false, isDownStopper = false;
  bool inCamera = false;

  void created() override;
  void seen(Camera& camera) override { lock(camera, true); }
  void unseen(Camera& camera) override { lock(camera, false); }
  static void describe(Description& d);

private:
  void lock(Camera& camera, bool isLocked);
};

/// Keeps its object turned toward a target.
class FieldBoss3DScript : public OrvithMonoBehaviour {
public:
  Ref<GameObject> lookAtTarget;

  void tick() override;
  static void describe(Description& d) { d.field("lookAtTarget", &FieldBoss3DScript::lookAtTarget); }
};

class FieldBoss3DCameraScript : public FieldBoss3DScript {};

/// Draws nothing, but has its object told when it enters or leaves a camera's view.
class ViewSensor : public Renderer {
public:
  Rect area() const override { return Rect::around({}, {1, 1}); }
  void draw(Painter&) override {}
};
