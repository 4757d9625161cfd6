/*
 * Keeps save failures from interrupting a battle: trySave() and saveMembers() catch them and pass
 * them to recordError(), which logs the message before trying to store it.
 */
#include "battle/BattleErrors.h"

#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "engine/Log.h"
#include "model/CharaBox.h"
#include "save/SaveException.h"

void battle::recordError(const std::exception& error) {
  log::error("battle: {}", error.what());
  try {
    CommonStatus::saveLastBattleErrorLog(error.what());
  } catch (const SaveException&) {
    // The save store has logged it and told the player.
  }
}

void battle::trySave(const std::function<void()>& step) {
  try {
    step();
  } catch (const SaveException& error) {
    // Other exception types pass through to the caller, unlike in saveMembers().
    recordError(error);
  }
}

void battle::saveMembers() {
  try {
    CommonStatus::charaBox->saveBattleMemberAndMochimono();
  } catch (const std::exception& error) {
    recordError(error);
  }
}
