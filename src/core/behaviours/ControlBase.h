#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/ui/Input.h"

/// Decodes touches into gestures, one virtual function each, for swipe controls. Directions are those of positions
/// times `cameraOperation`: with -1 an upward finger reports "down".
///
/// A touch is locked to the axis on which it first moved far enough, until it ends.
class ControlBase : public OrvithMonoBehaviour {
public:
  static constexpr int DIRECTX_NONE = 0, DIRECTX_RIGHT = 1, DIRECTX_LEFT = 2;
  static constexpr int DIRECTY_NONE = 0, DIRECTY_UP = 1, DIRECTY_DOWN = 2;
  static constexpr int FLICK_DIRECT_NONE = 0, FLICK_DIRECT_RIGHT = 1, FLICK_DIRECT_LEFT = 2, FLICK_DIRECT_UP = 3,
                       FLICK_DIRECT_DOWN = 4;

  float dragBufferX2 = 10, dragBufferY2 = 10;  // from here on it is a drag
  float dragBufferX = 40, dragBufferY = 40;    // and from here on a flick
  float pinchBufferX = 5, pinchBufferY = 5;    // frames before two fingers can pinch
  float cameraOperation = -1;
  /// Reports every movement as a direction, without thresholds.
  bool flickOneFlg = false;

  // One finger. D is scaled, M is not.
  float startDx = 0, startDy = 0, preDx = 0, preDy = 0, newDx = 0, newDy = 0;
  float startMDx = 0, startMDy = 0, preMDx = 0, preMDy = 0, newMDx = 0, newMDy = 0, difMDx = 0, difMDy = 0;
  bool draggingX = false, draggingY = false;
  int directX = DIRECTX_NONE, directY = DIRECTY_NONE;
  int flickDirect = FLICK_DIRECT_NONE;
  bool tapFlg = false, mDraging = false;
  bool stopSceneReleseFlg = false;

  // Two fingers.
  float startPx1 = 0, startPy1 = 0, startPx2 = 0, startPy2 = 0;
  float prePx1 = 0, prePy1 = 0, prePx2 = 0, prePy2 = 0;
  float newPx1 = 0, newPy1 = 0, newPx2 = 0, newPy2 = 0;
  int pinchBufCnt = 0;
  bool pinchingX = false, pinchingY = false;

  virtual void tap() {}
  virtual void relese() {}
  /// Every movement; `difMDx` and `difMDy` tell how far.
  virtual void mFlick() {}
  virtual void flickStartRight() {}
  virtual void flickStartLeft() {}
  virtual void flickStartUp() {}
  virtual void flickStartDown() {}
  // While the finger moves that far away.
  virtual void sFlickUp() {}
  virtual void sFlickRight() {}
  virtual void sFlickDown() {}
  virtual void sFlickLeft() {}
  // In every frame from the flick to the end of the touch.
  virtual void flickUp() {}
  virtual void flickRight() {}
  virtual void flickDown() {}
  virtual void flickLeft() {}
  virtual void pinchInX() {}
  virtual void pinchOutX() {}
  virtual void pinchInY() {}
  virtual void pinchOutY() {}

  /// Call once a frame.
  void control();
  /// The same for the left button of the mouse alone.
  void mouseControl();
  void flick();
  void flickOne();

  /// Ends the gesture, even if the finger is still down.
  void releaseTap() { releseFlgSet(), relese(); }
  void releseFlgSet();
  /// Ignores the rest of the current touch.
  void stopSceneRelese() { stopSceneReleseFlg = true; }

  static void describe(Description& d);

private:
  void oneFinger(const Touch& touch);
  void twoFingers(const Touch& first, const Touch& second);
};
