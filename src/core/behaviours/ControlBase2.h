#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/ui/Input.h"

/// Decodes a drag into one of eight directions, reported every frame, also while the finger rests.
class ControlBase2 : public OrvithMonoBehaviour {
public:
  static constexpr int MOVE_DIRECT_X_NONE = 0, MOVE_DIRECT_X_RIGHT = 1, MOVE_DIRECT_X_LEFT = 2;
  static constexpr int MOVE_DIRECT_Y_NONE = 0, MOVE_DIRECT_Y_UP = 1, MOVE_DIRECT_Y_DOWN = 2;

  float preTouchX = 0, preTouchY = 0, touchX = 0, touchY = 0;
  /// Pixels in a frame that make a direction; 0: 2.
  float moveBuffer = 0;
  /// How far it moved in the last frame, at most `distanceMax`; 0: 20.
  float moveXDistance = 0, moveYDistance = 0, distanceMax = 0;
  int moveDirectX = MOVE_DIRECT_X_NONE, moveDirectY = MOVE_DIRECT_Y_NONE;

  virtual void tap() {}
  virtual void moveDirectNone() {}
  virtual void moveDirectUp() {}
  virtual void moveDirectRight() {}
  virtual void moveDirectDown() {}
  virtual void moveDirectLeft() {}
  virtual void moveDirectRightAndUp() {}
  virtual void moveDirectRightAndDown() {}
  virtual void moveDirectLeftAndUp() {}
  virtual void moveDirectLeftAndDown() {}
  virtual void release() {}

  /// Call once a frame.
  void control();
  void settingCheck();

  bool isDoubleTap() const { return Input::touches().size() > 1; }
  bool isTap() const { return isSingle(TouchPhase::Began); }
  bool isTapping() const { return isSingle(TouchPhase::Moved); }
  bool isRelease() const { return isSingle(TouchPhase::Ended) || isSingle(TouchPhase::Cancelled); }
  /// Only while there is a touch.
  float getPositionX() const { return Input::touches().at(0).position.x; }
  float getPositionY() const { return Input::touches().at(0).position.y; }

  static void describe(Description& d);

private:
  static bool isSingle(TouchPhase phase) {
    const auto& touches = Input::touches();
    return touches.size() == 1 && touches[0].phase == phase;
  }
  void forget();
  void sample();
};
