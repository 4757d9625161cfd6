/*
 * Compares a saved stamp with the clock as read at construction, so minutes() doesn't advance
 * while the object lives, and restart saves that same moment.
 */
#include "model/RealTime.h"

#include "model/ModelHooks.h"
#include "save/SaveGroups.h"
#include "save/SaveManager.h"

RealTime::RealTime(std::string key) : key_(std::move(key)), now_(modelHooks.now()) {
  // The clock may once have been ahead.
  if (const auto stored = engine::DateTime::parse(SaveManager::secureLoadString(key_, SG_TIME_MEMORY));
      stored && *stored <= now_)
    last_ = *stored;
  else
    restart();
}

// Rounds down: 119 seconds give 1.
int64_t RealTime::minutes() const { return (now_ - last_) / 60; }

void RealTime::restart() {
  last_ = now_;
  SaveManager::secureSave(key_, now_.text(), SG_TIME_MEMORY);
  SaveManager::saveExec(SG_TIME_MEMORY);
}
