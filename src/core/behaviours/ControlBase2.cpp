#include "core/behaviours/ControlBase2.h"

#include <algorithm>
#include <cmath>

static const Register<ControlBase2> registered;

void ControlBase2::settingCheck() {
  if (moveBuffer == 0) moveBuffer = 2;
  if (distanceMax == 0) distanceMax = 20;
}

void ControlBase2::forget() {
  moveDirectX = MOVE_DIRECT_X_NONE;
  moveDirectY = MOVE_DIRECT_Y_NONE;
  preTouchX = preTouchY = 0;
}

void ControlBase2::sample() {
  preTouchX = touchX;
  preTouchY = touchY;
  touchX = getPositionX();
  touchY = getPositionY();
}

void ControlBase2::control() {
  settingCheck();
  if (isDoubleTap()) return forget();
  if (isTap()) {
    sample();
    tap();
  }
  if (isTapping()) {
    sample();
    moveXDistance = std::min(std::abs(touchX - preTouchX), distanceMax);
    moveYDistance = std::min(std::abs(touchY - preTouchY), distanceMax);
    moveDirectX = touchX > preTouchX + moveBuffer   ? MOVE_DIRECT_X_RIGHT
                  : touchX < preTouchX - moveBuffer ? MOVE_DIRECT_X_LEFT
                                                    : MOVE_DIRECT_X_NONE;
    moveDirectY = touchY > preTouchY + moveBuffer   ? MOVE_DIRECT_Y_UP
                  : touchY < preTouchY - moveBuffer ? MOVE_DIRECT_Y_DOWN
                                                    : MOVE_DIRECT_Y_NONE;
  }
  if (isRelease()) {
    forget();
    return moveDirectNone();
  }

  using Hook = void (ControlBase2::*)();
  static constexpr Hook hooks[3][3] = {
      {&ControlBase2::moveDirectNone, &ControlBase2::moveDirectUp, &ControlBase2::moveDirectDown},
      {&ControlBase2::moveDirectRight, &ControlBase2::moveDirectRightAndUp, &ControlBase2::moveDirectRightAndDown},
      {&ControlBase2::moveDirectLeft, &ControlBase2::moveDirectLeftAndUp, &ControlBase2::moveDirectLeftAndDown}};
  if (moveDirectX >= 0 && moveDirectX < 3 && moveDirectY >= 0 && moveDirectY < 3)
    (this->*hooks[moveDirectX][moveDirectY])();
}

void ControlBase2::describe(Description& d) {
  d.field("moveBuffer", &ControlBase2::moveBuffer);
  d.field("distanceMax", &ControlBase2::distanceMax);
}
