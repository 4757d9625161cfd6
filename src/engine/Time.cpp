/*
 * Counts engine time in nominal steps: next() adds 1/rate to the real time and the same,
 * multiplied by the scale, to the scaled time, then hands the real time to Clock::followFrames().
 */
#include "engine/Time.h"

#include <algorithm>

#include "engine/device/Clock.h"

namespace engine {
namespace {
int rate = 30;
float timeScale = 1;
double scaledNow = 0, clockNow = 0;
long frameCount = 0;
}  // namespace

int Time::fps() { return rate; }
// At least 1, since the frame lengths divide by it.
void Time::setFps(int fps) { rate = std::max(fps, 1); }
float Time::scale() { return timeScale; }
void Time::setScale(float scale) { timeScale = std::max(scale, 0.0f); }
float Time::delta() { return timeScale / float(rate); }
float Time::realDelta() { return 1 / float(rate); }
double Time::now() { return scaledNow; }
double Time::realNow() { return clockNow; }
long Time::frame() { return frameCount; }

void Time::next() {
  frameCount++;
  scaledNow += double(timeScale) / rate;
  clockNow += 1.0 / rate;
  Clock::followFrames(clockNow);
}

}  // namespace engine
