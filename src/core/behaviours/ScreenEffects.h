#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/ScreenPass.h"

/// Applies a full-screen pass to the camera on its object while enabled.
class PassScript : public OrvithMonoBehaviour {
public:
  void activated() override;
  void deactivated() override;

protected:
  /// Which of the effects of `ScreenPass`.
  virtual const std::string& effect() const = 0;
  Ref<ScreenPass> pass_;
};

/// An old television whose picture tears.
class CRTScript : public PassScript {
public:
  std::string material = "CRT";
  float noiseX = 0, rgbNoise = 0;
  float sinNoiseScale = 0, sinNoiseWidth = 0, sinNoiseOffset = 0;
  Vec2 offset;
  float scanLineTail = 1.5f, scanLineSpeed = 10;

  void late() override;
  static void describe(Description& d);

protected:
  const std::string& effect() const override { return material; }
};

/// Makes the picture tear in bursts; each starts at full strength and fades.
class CRTRandomizer : public OrvithMonoBehaviour {
public:
  Ref<CRTScript> crt;

  /// Hands over the length of each burst when it begins.
  Routine RandomInterval(std::function<void(float)> observer);
  void started() override;
  void frame() override;
  static void describe(Description& d) { d.field("crt", &CRTRandomizer::crt); }

private:
  void begin(float seconds);
  float totalTime_ = 0, time_ = 0, noisePower_ = 0, baseNoisePower_ = 0;
  float noisyTime_ = 0;  // the part of the burst in which it fades
  Vec2 offset_, baseOffset_;
};

class PostEffect : public PassScript {
public:
  /// Whether the field camera's effect is on; the camera updates this every tick.
  static inline bool isOnInField = false;
  std::string monoTone = "Monochrome";
  static void describe(Description& d) { d.field("monoTone", &PostEffect::monoTone); }

protected:
  const std::string& effect() const override { return monoTone; }
};

class RerenderEffect : public PassScript {
public:
  std::string RerenderMat = "AfterRender";
  static void describe(Description& d) { d.field("RerenderMat", &RerenderEffect::RerenderMat); }

protected:
  const std::string& effect() const override { return RerenderMat; }
};

/// Shows some objects only while the field is monochrome, and others only while it isn't.
class PostEffectOnlyActiveScript : public Component {
public:
  std::vector<Ref<GameObject>> activeOnTarget, activeOffTarget;

  void tick() override;
  static void describe(Description& d);
};
