/*
 * Counts a won battle, adding its points to both the unsent and the total sum before the hook
 * hears of it, and clears a run.
 */
#include "core/CristalStatus.h"

#include "core/CommonFunc.h"
#include "core/CoreHooks.h"

void CristalStatus::Win() {
  WinCount++;
  WinCountInFloor++;
  const int bp = CommonFunc::parApplyAsInt(5, float(coreHooks.towerFloor() * 100));
  GiveBp += bp;
  TotalGiveBp += bp;
  coreHooks.towerWon();
}

void CristalStatus::ResetCount() {
  Floor = GiveBp = TotalGiveBp = WinCount = WinCountInFloor = 0;
  nextRestoreEncountData = false;
  EncountIndeies.clear();
}
