/*
 * Remembers which advert network is in use, Admob until another is saved, and swaps it when a
 * network fails.
 */
#include "core/status/Koukoku.h"

#include "core/CoreHooks.h"
#include "core/SavedValue.h"

static constexpr SavedValue<std::string> koukokuMode{"KoukokuMode", CommonStatus::KOUKOKU_MODE_ADMOB, SG_SETTING};

std::string CommonStatus::getKoukokuMode() { return koukokuMode.load(); }
void CommonStatus::setKoukokuMode(const std::string& mode) { koukokuMode.save(mode); }

void CommonStatus::koukokuError(const std::string& mode) {
  // The tests read the failed mode passed in, not the saved one, so Admob moves to Applovin
  // without falling on to UnityAds. Nend changes nothing.
  if (mode == KOUKOKU_MODE_ADMOB || mode == KOUKOKU_MODE_UNITY_ADS) setKoukokuMode(KOUKOKU_MODE_APPLOVIN);
  if (mode == KOUKOKU_MODE_APPLOVIN) setKoukokuMode(KOUKOKU_MODE_UNITY_ADS);
  if (mode == KOUKOKU_MODE_ADMOB) coreHooks.reloadScene();
}
