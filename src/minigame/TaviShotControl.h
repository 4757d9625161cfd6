#pragma once

#include "core/behaviours/ControlBase2.h"
#include "engine/draw/Text.h"

/// Moves the ship, on "Script". Each direction hook steps from the position stored in the last frame, so of two calls
/// in one frame only the later counts.
class TaviShotControl : public ControlBase2 {
public:
  Ref<GameObject> controlTarget;
  float x = 0, y = 0, z = 0;
  float spd = 0;  // 0: 0.015
  int spdLevel = 0;
  Ref<Text> spdText;

  void moveDirectUp() override { trancelatePosition(0, getYSpd(), 0); }
  void moveDirectRight() override { trancelatePosition(getXSpd(), 0, 0); }
  void moveDirectDown() override { trancelatePosition(0, -getYSpd(), 0); }
  void moveDirectLeft() override { trancelatePosition(-getXSpd(), 0, 0); }
  void moveDirectRightAndUp() override { trancelatePosition(getXSpd(), getYSpd(), 0); }
  void moveDirectRightAndDown() override { trancelatePosition(getXSpd(), -getYSpd(), 0); }
  void moveDirectLeftAndUp() override { trancelatePosition(-getXSpd(), getYSpd(), 0); }
  void moveDirectLeftAndDown() override { trancelatePosition(-getXSpd(), -getYSpd(), 0); }

  float getXSpd() const { return moveXDistance * spd; }
  float getYSpd() const { return moveYDistance * spd; }
  void trancelatePosition(float byX, float byY, float byZ);
  void setPosition();

  void pushSpeedPlusButton();
  void pushSpeedMinusButton();
  void pushJibakuButton();
  void updateSpdText();

  void started() override;
  void frame() override { setPosition(); }
};
