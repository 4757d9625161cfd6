/*
 * Stores one battle error text under a single settings key, so each new one replaces the last.
 */
#include "core/status/Battle.h"

#include "core/SavedValue.h"

static constexpr SavedValue<std::string> lastBattleError{"LastBattleErrorLog", "", SG_SETTING};

std::string CommonStatus::getLastBattleErrorLog() { return lastBattleError.load(); }
void CommonStatus::saveLastBattleErrorLog(const std::string& error) {
  if (!error.empty()) lastBattleError.save(error);
}
