/*
 * Animates scale, size and rotation, and fits widgets to narrow screens. The animated scripts
 * convert times and speeds and set a starting state in started(), then advance by one step in each
 * frame(), reading the present value back from the object. As the conversion overwrites the
 * fields, started() must not run twice on the same values. The fitting to the screen is done once,
 * at the start.
 */
#include "core/behaviours/ScaleScripts.h"

#include "core/CommonFunc.h"
#include "core/status/Field.h"
#include "engine/draw/Canvas.h"

static const Register<ScaleStartScript> scaleStart;
static const Register<SizeDeltaChangeScript> sizeDeltaChange;
static const Register<RotateScript> rotate;
static const Register<ScaleChangeScript> scaleChange;
static const Register<CameraScaleScript> cameraScale;

using CommonFunc::castSpd, CommonFunc::castTime;

void ScaleStartScript::started() {
  startBufTime = castTime(startBufTime);
  xSpd = castSpd(xSpd);
  ySpd = castSpd(ySpd);
  zSpd = castSpd(zSpd);
  object().setScale({startScaleX, startScaleY, startScaleZ});
  // The direction of each axis follows from its two ends; equal ends set neither flag, and that
  // axis stays as it is.
  openScaleX = startScaleX < endScaleX;
  closeScaleX = startScaleX > endScaleX;
  openScaleY = startScaleY < endScaleY;
  closeScaleY = startScaleY > endScaleY;
  openScaleZ = startScaleZ < endScaleZ;
  closeScaleZ = startScaleZ > endScaleZ;
}

void ScaleStartScript::frame() {
  if (startBufTimeCnt < startBufTime) {
    startBufTimeCnt++;
    return;
  }
  // The flags are references, so reaching the end switches the axis off for good. From 0 to 1 at
  // speed 0.4 the scale goes 0.4, 0.8, and then 1.2 is cut to 1. With both flags off the scale
  // passes through unchanged.
  const auto step = [](float scale, float end, float speed, bool& opens, bool& closes) {
    if (opens) {
      scale += speed;
      if (end <= scale) {
        scale = end;
        opens = false;
      }
    }
    if (closes) {
      scale -= speed;
      if (end >= scale) {
        scale = end;
        closes = false;
      }
    }
    return scale;
  };
  const Vec3 now = object().scale();
  object().setScale({step(now.x, endScaleX, xSpd, openScaleX, closeScaleX),
                     step(now.y, endScaleY, ySpd, openScaleY, closeScaleY),
                     step(now.z, endScaleZ, zSpd, openScaleZ, closeScaleZ)});
}

void ScaleStartScript::describe(Description& d) {
  d.field("startBufTime", &ScaleStartScript::startBufTime);
  d.field("startScaleX", &ScaleStartScript::startScaleX);
  d.field("startScaleY", &ScaleStartScript::startScaleY);
  d.field("startScaleZ", &ScaleStartScript::startScaleZ);
  d.field("endScaleX", &ScaleStartScript::endScaleX);
  d.field("endScaleY", &ScaleStartScript::endScaleY);
  d.field("endScaleZ", &ScaleStartScript::endScaleZ);
  d.field("xSpd", &ScaleStartScript::xSpd);
  d.field("ySpd", &ScaleStartScript::ySpd);
  d.field("zSpd", &ScaleStartScript::zSpd);
}

void SizeDeltaChangeScript::started() {
  widthSpd = castSpd(widthSpd);
  heightSpd = castSpd(heightSpd);
  if (startSizeUse) object().setSize({startWidth, startHeight});
  // The next size begins as the present one, so an axis with zero speed is written back unchanged.
  nextWidth = width = object().size().x;
  nextHeight = height = object().size().y;
}

void SizeDeltaChangeScript::frame() {
  const auto step = [](float now, float end, float speed, bool expands, float& next) {
    // Speeds are amounts and the expand flag gives the direction. Growing from 90 to 100 by 8
    // gives 98 and 106; then the test fails and next keeps its last value.
    if (expands ? end > now : end < now) next = now + (expands ? speed : -speed);
  };
  width = object().size().x;
  height = object().size().y;
  if (widthSpd != 0) step(width, widthEnd, widthSpd, expandWidth, nextWidth);
  if (heightSpd != 0) step(height, heightEnd, heightSpd, expandHeight, nextHeight);
  object().setSize({nextWidth, nextHeight});
}

void SizeDeltaChangeScript::describe(Description& d) {
  d.field("startSizeUse", &SizeDeltaChangeScript::startSizeUse);
  d.field("startWidth", &SizeDeltaChangeScript::startWidth);
  d.field("startHeight", &SizeDeltaChangeScript::startHeight);
  d.field("expandWidth", &SizeDeltaChangeScript::expandWidth);
  d.field("expandHeight", &SizeDeltaChangeScript::expandHeight);
  d.field("widthEnd", &SizeDeltaChangeScript::widthEnd);
  d.field("widthSpd", &SizeDeltaChangeScript::widthSpd);
  d.field("heightSpd", &SizeDeltaChangeScript::heightSpd);
  d.field("heightEnd", &SizeDeltaChangeScript::heightEnd);
}

void RotateScript::started() {
  rotateSpdX = castSpd(rotateSpdX);
  rotateSpdY = castSpd(rotateSpdY);
  rotateSpdZ = castSpd(rotateSpdZ);
  startBufTime = castTime(startBufTime);
  rotateTime = castTime(rotateTime);
  object().setRotation({startRotateX, startRotateY, startRotateZ, 0});
}

void RotateScript::frame() {
  // Tested before the wait below, so a stopped field holds up the starting delay as well as the
  // turning.
  if (isFieldStopable && CommonStatus::fieldStop) return;
  if (startBufTimeCnt < startBufTime) {
    startBufTimeCnt++;
    return;
  }
  // A rotateTime of 3 turns on counts 0, 1 and 2, then stops. Resetting the count keeps it from
  // growing without limit. Looping skips the counter altogether.
  if (!loopFlg && rotateTimeCnt++ >= rotateTime) {
    rotateTimeCnt = rotateTime;
    return;
  }
  // Multiplying on the right turns the object about its own axes rather than those of its parent.
  object().setRotation(object().rotation() * Quat::euler(rotateSpdX, rotateSpdY, rotateSpdZ));
}

void RotateScript::describe(Description& d) {
  d.field("startRotateX", &RotateScript::startRotateX);
  d.field("startRotateY", &RotateScript::startRotateY);
  d.field("startRotateZ", &RotateScript::startRotateZ);
  d.field("rotateSpdX", &RotateScript::rotateSpdX);
  d.field("rotateSpdY", &RotateScript::rotateSpdY);
  d.field("rotateSpdZ", &RotateScript::rotateSpdZ);
  d.field("loopFlg", &RotateScript::loopFlg);
  d.field("startBufTime", &RotateScript::startBufTime);
  d.field("rotateTime", &RotateScript::rotateTime);
  d.field("isFieldStopable", &RotateScript::isFieldStopable);
}

void ScaleChangeScript::started() {
  const Vec2 screen = canvas::windowSize();
  // The ratio of the width to that of a 9:16 screen of the same height, capped at 1. A 1080 by
  // 2400 window gives 1920 / 2400 = 0.8, which also sets isTallHeight; a 900 by 1600 one gives 1.
  const float r = std::min(screen.x * 1600 / 900 / screen.y, 1.0f);
  // The flag is static and is not cleared here, so it keeps its value after this object is gone.
  if (r < 0.85f) isTallHeight = true;
  object().setScale({r, r, 1});
}

void ScaleChangeScript::describe(Description& d) {
  d.field("iPhoneXHeightNotDown", &ScaleChangeScript::iPhoneXHeightNotDown);
}
