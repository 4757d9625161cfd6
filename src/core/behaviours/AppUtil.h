#pragma once

#include "engine/Engine.h"
#include "engine/draw/Camera.h"

enum class TouchInfo { Began, Moved, Stationary, Ended, Canceled, None = 99 };

/// The first touch; in the editor the mouse stands for it.
class AppUtil {
public:
  static inline Vec3 TouchPosition;

  static TouchInfo GetTouch();
  /// In pixels of the screen; zero without a touch.
  static Vec3 GetTouchPosition();
  static Vec3 GetTouchWorldPosition(const Camera& camera) { return camera.toWorld(GetTouchPosition()); }
};
