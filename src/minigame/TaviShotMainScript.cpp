/*
 * Sets 60 frames a second, picks the stage music and scales engine time to the measured frame
 * rate.
 */
#include "minigame/TaviShotMainScript.h"

#include "core/CommonFunc.h"
#include "menu/BgmIndex.h"

void TaviShotMainScript::created() { CommonFunc::setFPS(60); }

void TaviShotMainScript::started() { updateBGM(); }

void TaviShotMainScript::updateBGM() {
  constexpr int lastTrack = 27;
  // An index above 27 falls back to track 1.
  startBGMOfIndex(bgmIndex <= lastTrack ? bgmIndex : 1);
}

void TaviShotMainScript::changeBGM(int index) {
  bgmIndex = index;
  updateBGM();
}

void TaviShotMainScript::describe(Description& d) {
  d.field("bgmIndex", &TaviShotMainScript::bgmIndex);
  d.operation("changeBGM", &TaviShotMainScript::changeBGM);
}

void TaviShotTimeScaleManager::frame() {
  if (Time::delta() <= 0) return;
  // At scale 1 a delta of 1/30 gives 30 fps and a new scale of 0.5, so a frame then advances time
  // by 1/60.
  fps = timeScale / Time::delta();
  timeScale = fps / 60;
  Time::setScale(timeScale);
}
