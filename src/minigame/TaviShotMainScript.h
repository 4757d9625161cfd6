#pragma once

#include "core/OrvithMonoBehaviour.h"

/// Sets the frame rate and the music of a shooter stage.
class TaviShotMainScript : public OrvithMonoBehaviour {
public:
  /// 0 keeps the music that is playing.
  int bgmIndex = 0;

  void updateBGM();
  void changeBGM(int index);

  void created() override;
  void started() override;
  static void describe(Description& d);
};

/// Keeps engine time, on which forces and timers run, in step with the logic, which counts frames.
class TaviShotTimeScaleManager : public OrvithMonoBehaviour {
public:
  float timeScale = 1, fps = 60;

  void frame() override;
  void destroyed() override { Time::setScale(1); }
};
