/*
 * Makes the player wait between two uses of an ad, measured by the server's clock. A passed check
 * doesn't save the time unless none usable was stored, so the caller does that with
 * saveKoukokuLastTime.
 */
#include "core/CoreHooks.h"
#include "core/status/Koukoku.h"
#include "online/DateFunc.h"
#include "save/SaveManager.h"

static constexpr const char* lastTime = "koukokuLastTime";

void CommonStatus::saveKoukokuLastTime() {
  SaveManager::secureSave(lastTime, DateFunc::Now.text(), SG_TIME_MEMORY);
  SaveManager::saveExec(SG_TIME_MEMORY);
}

bool CommonStatus::koukokuTimeCheck() {
  const auto last = DateTime::parse(SaveManager::secureLoadString(lastTime, SG_TIME_MEMORY));
  // More than a day ahead: the clock was wrong when it was saved.
  if (!last || *last > DateFunc::Now.plusDays(1)) {
    saveKoukokuLastTime();
    return true;
  }
  // Whole minutes, rounded down: with a span of 30, after 29 minutes and 59 seconds 1 minute is
  // left.
  const int64_t minutes = (DateFunc::Now - *last) / 60;
  if (minutes >= koukokuTimeCheckSpanMin) return true;
  const int64_t left = koukokuTimeCheckSpanMin - minutes;
  coreHooks.popup("広告を再使用するには\nあと" + std::to_string(left) + "分間待ってください", "", {});
  return false;
}
