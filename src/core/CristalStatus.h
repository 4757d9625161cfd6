#pragma once

#include <memory>
#include <vector>

class CrisUserDataTable;

/// A crystal tower run. It is stored only on the web service.
struct CristalStatus {
  bool IsDataLoaded = false;                  // uploads and purchases wait for this
  int Bp = 0;                                 // spendable points
  int Floor = 0;                              // the highest of this run
  int MaxBp = 0, MaxFoor = 0, MaxWinCnt = 0;  // the records
  int GiveBp = 0;                             // earned since the last upload
  int TotalGiveBp = 0;
  int WinCount = 0, WinCountInFloor = 0;
  std::vector<int> EncountIndeies;  // the remaining encounters of this floor
  bool nextRestoreEncountData = false;

  /// A battle was won.
  void Win();
  /// Ends the run. The balance and the records stay.
  void ResetCount();
};

/// An interrupted run that can be resumed.
struct RestoreCristalStatus {
  std::shared_ptr<CrisUserDataTable> RestoreTable;
};
