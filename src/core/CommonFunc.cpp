/*
 * Scales times and speeds written for 60 frames per second to the rate in FPS, and computes
 * percentages, gauge values and colours.
 */
#include "core/CommonFunc.h"

#include "core/status/Battle.h"
#include "engine/Numbers.h"
#include "engine/ui/Input.h"

namespace CommonFunc {

bool singleTouchCheck() { return CommonStatus::kansenFlg || Input::touches().size() < 2; }

void setFPS(int fps) {
  FPS = fps;
  Time::setFps(fps);
}

int castTime(int val) {
  // At 30 frames per second 1 would become 50 / 100 = 0, so -1 to 1 pass unchanged, while 60
  // becomes 30.
  const bool isSingle = val >= -1 && val <= 1;
  return isSingle ? val : int(castTime(float(val)));
}
int64_t castTime(float val) { return parApply(val, FPS == 30 ? 50 : 100); }
float castSpd(float val) { return parApplyAsFloat(val, FPS == 30 ? 200 : 100); }

int64_t parApply(float targetValue, float targetPar) { return numbers::percentOf(targetValue, targetPar); }
int parApplyAsInt(float targetValue, float targetPar) { return numbers::toInt(double(targetValue * targetPar)) / 100; }
float parApplyAsFloat(float targetValue, float targetPar) { return targetValue * targetPar / 100; }

float getValueForBar(int64_t value, int64_t maxValue) {
  // Whole-number division cuts: 1 of 3 gives 0.33 and 999 of 1000 gives 0.99, so only a full gauge
  // reaches 1.
  return maxValue == 0 ? 0 : float(value * 100 / maxValue) / 100;
}

Color getFloatColorFor255(int r, int g, int b, int a) {
  return {float(r) / 255, float(g) / 255, float(b) / 255, float(a) / 255};
}
Color getFloatColorFor255(float fR, float fG, float fB, int a) { return {fR, fG, fB, float(a) / 255}; }

}  // namespace CommonFunc
