#pragma once

#include "engine/Engine.h"
#include "engine/draw/Camera.h"

/// The stage camera, which only shakes. Like every camera of the engine it keeps its width on tall screens.
class TaviShotCamera : public Component {
public:
  Ref<Camera> shotCamera;
  Vec3 shakeBuf;

  /// Offsets add up during a shake; the camera then returns to where the shake began.
  void Shake(float shakeValue, int shakeFrame);
  void created() override { shotCamera = get<Camera>(); }
};

/// Lets animation events shake the camera.
class TaviShotCameraShakerScript : public Component {
public:
  Ref<TaviShotCamera> taviShotCamera;
  float shakeValue = 0.5f;
  int shakeFrame = 10;

  void Shake() { taviShotCamera->Shake(shakeValue, shakeFrame); }
  /// "0.3/20": value and frames.
  void ShakeWithOption(const std::string& option);
  void SetShakeValue(int value) { shakeValue = float(value); }
  void SetShakeFrame(int frames) { shakeFrame = frames; }

  void created() override;
  static void describe(Description& d);
};
