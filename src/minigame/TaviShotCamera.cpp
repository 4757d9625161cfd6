/*
 * Shakes the stage camera by adding random offsets to its position frame by frame. The shaker
 * component passes requests from animation events on to it, with stored or given values.
 */
#include "minigame/TaviShotCamera.h"

#include "engine/Numbers.h"
#include "engine/Strings.h"

void TaviShotCamera::Shake(float shakeValue, int shakeFrame) {
  eachFrame(this, [this, shakeValue, shakeFrame, base = object().position(), count = 0]() mutable {
    shakeBuf = {};
    if (count >= shakeFrame) {
      object().setPosition(base);
      return false;
    }
    // Every second frame draws a new offset and the others add zero. A shakeFrame of 10 thus gives
    // five offsets, and the eleventh call restores the position.
    if (count++ % 2 == 0) {
      shakeBuf.x = random::range(-shakeValue, shakeValue);
      shakeBuf.y = random::range(-shakeValue, shakeValue);
    }
    object().setPosition(object().position() + shakeBuf);
    return true;
  });
}

void TaviShotCameraShakerScript::created() {
  // Without an assigned camera, the scene needs a "MapCamera" that carries a TaviShotCamera.
  if (!taviShotCamera) taviShotCamera = World::find("MapCamera")->get<TaviShotCamera>();
}

void TaviShotCameraShakerScript::ShakeWithOption(const std::string& option) {
  const auto parts = text::split(option, '/');
  taviShotCamera->Shake(numbers::readFloat(parts.at(0)).value(), numbers::readInt(parts.at(1)).value());
}

void TaviShotCameraShakerScript::describe(Description& d) {
  d.operation("Shake", &TaviShotCameraShakerScript::Shake);
  d.operation("ShakeWithOption", &TaviShotCameraShakerScript::ShakeWithOption);
  d.operation("SetShakeValue", &TaviShotCameraShakerScript::SetShakeValue);
  d.operation("SetShakeFrame", &TaviShotCameraShakerScript::SetShakeFrame);
}
