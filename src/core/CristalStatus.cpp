#include "core/CristalStatus.h"

#include "core/CommonFunc.h"
#include "core/CoreDoors.h"

void CristalStatus::Win() {
  WinCount++;
  WinCountInFloor++;
  const int bp = CommonFunc::parApplyAsInt(5, float(coreDoors.towerFloor() * 100));
  GiveBp += bp;
  TotalGiveBp += bp;
  coreDoors.towerWon();
}

void CristalStatus::ResetCount() {
  Floor = GiveBp = TotalGiveBp = WinCount = WinCountInFloor = 0;
  nextRestoreEncountData = false;
  EncountIndeies.clear();
}
