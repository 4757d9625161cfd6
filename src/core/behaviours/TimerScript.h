#pragma once

#include <string>
#include <vector>

#include "core/OrvithMonoBehaviour.h"

/// Survives scene changes and detects new minutes and hours on the device's clock. Each new minute regenerates HP and
/// PP.
class TimerScript : public OrvithMonoBehaviour {
public:
  std::vector<std::string> time;  // hours, minutes, seconds
  bool update1minTiming59s = false, update1minTiming0s = false;
  int update10minTimes = 10, update10minTimesCnt = 0;
  bool update1hourTiming59s = false, update1hourTiming0s = false;

  void started() override;
  void frame() override;
  static void describe(Description&) {}
};

/// Makes every frame last as long in engine time as one at the game's own rate.
class TimeScaleManager : public OrvithMonoBehaviour {
public:
  float timeScale = 1;
  float fps = 60;

  void started() override;
  void frame() override;
  void destroyed() override { Time::setScale(1); }
  static void describe(Description&) {}
};

/// On the object "CommonScripts_DontDestroyOnLoad"; see `CommonStatus::updateTimerScript`.
class StatusUpdateScript : public OrvithMonoBehaviour {
public:
  bool updating = false;

  void statusUpdate();
  static void describe(Description& d) { d.operation("statusUpdate", &StatusUpdateScript::statusUpdate); }
};
