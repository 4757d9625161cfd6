#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Camera.h"

// Times are in frames and speeds per frame, both at 60 frames a second.

/// Grows or shrinks its object from one scale to another, each axis on its own.
class ScaleStartScript : public OrvithMonoBehaviour {
public:
  int startBufTime = 0, startBufTimeCnt = 0;
  bool openScaleX = false, openScaleY = false, openScaleZ = false;
  bool closeScaleX = false, closeScaleY = false, closeScaleZ = false;
  float startScaleX = 0, startScaleY = 0, startScaleZ = 0;
  float endScaleX = 0, endScaleY = 0, endScaleZ = 0;
  float xSpd = 0, ySpd = 0, zSpd = 0;

  void started() override;
  void frame() override;
  static void describe(Description& d);
};

/// Grows or shrinks a widget's size. The last step may go a little too far.
class SizeDeltaChangeScript : public OrvithMonoBehaviour {
public:
  bool startSizeUse = false;
  float startWidth = 0, startHeight = 0;
  float width = 0, height = 0;
  bool expandWidth = false, expandHeight = false;
  float widthEnd = 0, widthSpd = 0, heightSpd = 0, heightEnd = 0;
  float nextWidth = 0, nextHeight = 0;

  void started() override;
  void frame() override;
  static void describe(Description& d);
};

/// Turns its object, for ever or for a time.
class RotateScript : public OrvithMonoBehaviour {
public:
  /// Parts of a quaternion without w: (0, 0, 1) is half a turn.
  float startRotateX = 0, startRotateY = 0, startRotateZ = 0;
  float rotateSpdX = 0, rotateSpdY = 0, rotateSpdZ = 0;  // degrees
  bool loopFlg = false;
  int startBufTime = 0, startBufTimeCnt = 0;
  int rotateTime = 0, rotateTimeCnt = 0;
  /// Pauses while the field is stopped.
  bool isFieldStopable = false;

  void started() override;
  void frame() override;
  static void describe(Description& d);
};

/// Makes a widget smaller on screens that are narrower than 9:16.
class ScaleChangeScript : public OrvithMonoBehaviour {
public:
  /// Such a screen was found to be much narrower.
  static inline bool isTallHeight = false;
  static inline bool isIPhoneXHeight = false;
  bool iPhoneXHeightNotDown = false;

  void started() override;
  static void describe(Description& d);
};

/// Marks a camera that must keep its width on tall screens. Every camera of the engine does, so it has nothing to do.
class CameraScaleScript : public Component {
public:
  enum class BufType { Size, PosZ };
  BufType bufType = BufType::Size;

  static void describe(Description& d) { d.field("bufType", &CameraScaleScript::bufType); }
};
