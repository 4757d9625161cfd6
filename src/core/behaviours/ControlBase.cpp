#include "core/behaviours/ControlBase.h"

static const Register<ControlBase> registered;

static bool isOver(const Touch& touch) {
  return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
}

void ControlBase::control() {
  const auto& touches = Input::touches();
  if (touches.size() == 1 && stopSceneReleseFlg) {
    if (isOver(touches[0])) stopSceneReleseFlg = false;
    return;
  }
  if (touches.size() == 1) oneFinger(touches[0]);
  if (touches.size() == 2) twoFingers(touches[0], touches[1]);
  switch (flickDirect) {
    case FLICK_DIRECT_RIGHT:
      return flickRight();
    case FLICK_DIRECT_LEFT:
      return flickLeft();
    case FLICK_DIRECT_UP:
      return flickUp();
    case FLICK_DIRECT_DOWN:
      return flickDown();
  }
}

void ControlBase::oneFinger(const Touch& touch) {
  const Vec2 at = touch.position;
  if (isOver(touch)) return releaseTap();
  if (touch.phase == TouchPhase::Began) {
    startDx = at.x * cameraOperation;
    startDy = at.y * cameraOperation;
    startMDx = preMDx = at.x;
    startMDy = preMDy = at.y;
    difMDx = difMDy = 0;
    mDraging = tapFlg = true;
    tap();
  } else if (touch.phase == TouchPhase::Moved && tapFlg) {
    newMDx = at.x;
    newMDy = at.y;
    difMDx = newMDx - preMDx;
    difMDy = newMDy - preMDy;
    newDx = at.x * cameraOperation;
    newDy = at.y * cameraOperation;
    flickOneFlg ? flickOne() : flick();
    mFlick();
    preDx = newDx;
    preDy = newDy;
    preMDx = newMDx;
    preMDy = newMDy;
  }
}

void ControlBase::mouseControl() {
  const auto touch = Input::touch(0);
  if (!touch) return;
  if (stopSceneReleseFlg) {
    if (isOver(*touch)) stopSceneReleseFlg = false;
    return;
  }
  if (isOver(*touch)) return releaseTap();
  const Vec2 at = touch->position * cameraOperation;
  if (touch->phase == TouchPhase::Began) {
    startDx = at.x;
    startDy = at.y;
    tapFlg = true;
    tap();
  }
  if (!tapFlg) return;
  newDx = at.x;
  newDy = at.y;
  flickOneFlg ? flickOne() : flick();
  preDx = newDx;
  preDy = newDy;
}

void ControlBase::flick() {
  directX = DIRECTX_NONE;
  directY = DIRECTY_NONE;
  // Either decides a flick or begins a drag.
  const auto decide = [this](float way, float drag, float flick, bool& dragging, int& direct, int decided,
                             void (ControlBase::*begin)()) {
    if (way > flick) {
      dragging = true;
      direct = decided;
    } else if (way > drag) {
      dragging = true;
      (this->*begin)();
    }
  };

  // A finger that reverses starts a new gesture from there.
  if (!draggingY) {
    if (newDx < startDx) {
      if (newDx > preDx) startDx = newDx;
      decide(startDx - newDx, dragBufferX2, dragBufferX, draggingX, directX, DIRECTX_RIGHT,
             &ControlBase::flickStartRight);
    }
    if (newDx > startDx) {
      if (newDx < preDx) startDx = newDx;
      decide(newDx - startDx, dragBufferX2, dragBufferX, draggingX, directX, DIRECTX_LEFT,
             &ControlBase::flickStartLeft);
    }
  }
  if (!draggingX) {
    if (newDy < startDy) {
      if (newDy > preDy) {
        startDy = newDy;
        return;
      }
      decide(startDy - newDy, dragBufferY2, dragBufferY, draggingY, directY, DIRECTY_DOWN,
             &ControlBase::flickStartDown);
    }
    if (newDy > startDy) {
      if (newDy < preDy) startDy = newDy;
      decide(newDy - startDy, dragBufferY2, dragBufferY, draggingY, directY, DIRECTY_UP, &ControlBase::flickStartUp);
    }
  }

  const auto report = [this](int direct, void (ControlBase::*hook)()) {
    flickDirect = direct;
    (this->*hook)();
  };
  if (directX == DIRECTX_RIGHT) report(FLICK_DIRECT_RIGHT, &ControlBase::sFlickRight);
  if (directX == DIRECTX_LEFT) report(FLICK_DIRECT_LEFT, &ControlBase::sFlickLeft);
  if (directY == DIRECTY_DOWN) report(FLICK_DIRECT_DOWN, &ControlBase::sFlickDown);
  if (directY == DIRECTY_UP) report(FLICK_DIRECT_UP, &ControlBase::sFlickUp);
}

void ControlBase::flickOne() {
  directX = newDx > preDx ? DIRECTX_RIGHT : newDx < preDx ? DIRECTX_LEFT : DIRECTX_NONE;
  directY = newDy > preDy ? DIRECTY_DOWN : newDy < preDy ? DIRECTY_UP : DIRECTY_NONE;
  if (directX == DIRECTX_LEFT) flickLeft();
  if (directX == DIRECTX_RIGHT) flickRight();
  if (directY == DIRECTY_DOWN) flickDown();
  if (directY == DIRECTY_UP) flickUp();
}

void ControlBase::twoFingers(const Touch& first, const Touch& second) {
  const Vec2 a = first.position, b = second.position;
  if (second.phase == TouchPhase::Began) {
    pinchBufCnt = 0;
    startPx1 = a.x;
    startPy1 = a.y;
    startPx2 = b.x;
    startPy2 = b.y;
  } else if (!isOver(first) && !isOver(second) && first.phase != TouchPhase::Began) {
    pinchBufCnt++;
    newPx1 = a.x;
    newPy1 = a.y;
    newPx2 = b.x;
    newPy2 = b.y;
    // `low` and `high` are how far the fingers moved, the one first that began at the smaller coordinate.
    const auto pinch = [this](float start1, float start2, float move1, float move2, bool& pinching,
                              void (ControlBase::*in)(), void (ControlBase::*out)()) {
      if (start1 == start2) {
        pinching = false;
        return;
      }
      const float low = start1 < start2 ? move1 : move2, high = start1 < start2 ? move2 : move1;
      const bool closes = low > 0 && high < 0, opens = low < 0 && high > 0;
      if (!closes && !opens) return;
      pinching = true;
      (this->*(closes ? in : out))();
    };
    if (float(pinchBufCnt) > pinchBufferX)
      pinch(startPx1, startPx2, newPx1 - prePx1, newPx2 - prePx2, pinchingX, &ControlBase::pinchInX,
            &ControlBase::pinchOutX);
    if (float(pinchBufCnt) > pinchBufferY)
      pinch(startPy1, startPy2, newPy1 - prePy1, newPy2 - prePy2, pinchingY, &ControlBase::pinchInY,
            &ControlBase::pinchOutY);
  }
  prePx1 = a.x;
  prePy1 = a.y;
  prePx2 = b.x;
  prePy2 = b.y;
}

void ControlBase::releseFlgSet() {
  tapFlg = draggingX = draggingY = mDraging = false;
  flickDirect = FLICK_DIRECT_NONE;
  startDx = startDy = preDx = preDy = newDx = newDy = 0;
  startMDx = startMDy = preMDx = preMDy = newMDx = newMDy = difMDx = difMDy = 0;
}

void ControlBase::describe(Description& d) {
  d.field("dragBufferX", &ControlBase::dragBufferX);
  d.field("dragBufferY", &ControlBase::dragBufferY);
  d.field("dragBufferX2", &ControlBase::dragBufferX2);
  d.field("dragBufferY2", &ControlBase::dragBufferY2);
  d.field("pinchBufferX", &ControlBase::pinchBufferX);
  d.field("pinchBufferY", &ControlBase::pinchBufferY);
  d.field("cameraOperation", &ControlBase::cameraOperation);
  d.field("flickOneFlg", &ControlBase::flickOneFlg);
}
