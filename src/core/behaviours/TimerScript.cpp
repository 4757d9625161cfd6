/*
 * Reads the device's clock to trigger regeneration, and adjusts the engine's time scale to the
 * frame rate. The common template puts the clock watcher and the regeneration script on one
 * object, which the watcher keeps alive across scenes. The time scale manager works independently
 * of both.
 */
#include "core/behaviours/TimerScript.h"

#include "core/CoreHooks.h"
#include "core/SceneChanger.h"
#include "core/behaviours/TouchEffectScript.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "core/status/Settings.h"
#include "engine/Strings.h"
#include "engine/device/Clock.h"

static const Register<TimerScript> timer;
static const Register<TimeScaleManager> timeScaleManager;
static const Register<StatusUpdateScript> statusUpdateScript;

/// The scripts that survive all scene changes.
static const DefineTemplate commonScripts("CommonScripts", [](GameObject& root) {
  root.add<DontDestroyScript>();
  root.add<StatusUpdateScript>();
  root.add<TimerScript>();
  TouchEffectScript::addTo(root);
});

void TimerScript::started() {
  update10minTimes = 10;
  object().surviveScenes();
}

/// True once a value of 59 was followed by one of 00.
static bool passes(const std::string& value, bool& was59, bool& was0) {
  if (value == "59") {
    was59 = true;
    // Frames later in second 00 set was0 again after a pass. Without clearing it here, 59 itself
    // would already count as the change. From 12:04:59 to 12:05:00 this gives true once, on the
    // first frame that reads 00.
    was0 = false;
  } else if (value == "00") {
    was0 = true;
  }
  if (!was59 || !was0) return false;
  was59 = was0 = false;
  return true;
}

void TimerScript::frame() {
  time = text::split(Clock::now().text("HH:mm:ss"), ':');
  const bool isNewMinute = passes(time[2], update1minTiming59s, update1minTiming0s);
  passes(time[1], update1hourTiming59s, update1hourTiming0s);
  if (!isNewMinute) return;
  update10minTimesCnt = update10minTimesCnt < update10minTimes ? update10minTimesCnt + 1 : 0;
  // No regeneration during a battle; the next minute afterwards catches up.
  if (!CommonStatus::battleFlg) CommonStatus::updateTimerScript();
}

void TimeScaleManager::started() { fps = float(CommonStatus::getFPS()); }

void TimeScaleManager::frame() {
  // A zero delta would be a division by zero below.
  if (Time::delta() <= 0) return;  // stands still
  // Dividing by the scale in force gives the real rate: scale 1 and delta 1/30 give 30. Against a
  // target of 60 the scale becomes 0.5, so an equally long frame then counts as 1/60.
  fps = timeScale / Time::delta();
  timeScale = fps / float(CommonStatus::getFPS());
  Time::setScale(timeScale);
}

void StatusUpdateScript::statusUpdate() {
  // A call that arrives while regeneration is running returns at once instead of nesting.
  if (updating) return;
  updating = true;
  guarded(*this, "statusUpdate", [] { coreHooks.regenerate(); });
  updating = false;
}
