#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Renderer.h"
#include "engine/physics/Collider.h"

/// Fades out and in on a fixed cycle, also while the field is stopped: a picture with its collider, or a tile map.
class ActionFieldKieruAshibaScript : public OrvithMonoBehaviour {
public:
  enum Phase { PHASE_DISPLAY, PHASE_KIERU, PHASE_HIDDEN, PHASE_DERU };

  /// Ticks at 60 a second: shown, fading out, hidden, fading in. With a `displayTime` of 0 it stays for good.
  int displayTime = 100, kieruTime = 20, hiddenTime = 100, deruTime = 20;
  int phase = PHASE_DISPLAY;
  float alpha = 1, alphaSpd = 0.05f;

  void started() override;
  void tick() override;
  static void describe(Description& d);

private:
  void countPhase(int length);

  int ticks_ = 0;
  std::vector<Ref<Renderer>> pictures_;
  std::vector<Ref<Collider>> colliders_;
};

/// Fades out when something touches it, and comes back after a time.
class ActionFieldCrescentBlockScript : public OrvithMonoBehaviour {
public:
  enum class Phase { View, Hidding, Hide, Viewing };

  int HideTime = 0, hideTimeCnt = 0;  // ticks
  Phase HidePhase = Phase::View;
  std::vector<Ref<SpriteRenderer>> spriteRendererList;
  std::vector<Ref<Collider>> colList;
  float AlphaSpd = 0.05f;

  void contactEnter(const Contact& contact) override;
  static void describe(Description& d);

private:
  void step();
  /// True when all pictures have reached the opacity.
  bool fadeTo(float opacity);
  void enter(Phase phase, bool isSolid);
};
