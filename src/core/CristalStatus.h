#pragma once

#include <memory>
#include <vector>

class CrisUserDataTable;

/// A climb through the crystal tower. Only the web service keeps it.
struct CristalStatus {
  bool IsDataLoaded = false;                  // nothing is sent or bought before
  int Bp = 0;                                 // what can be spent
  int Floor = 0;                              // the highest of this climb
  int MaxBp = 0, MaxFoor = 0, MaxWinCnt = 0;  // the records
  int GiveBp = 0;                             // earned since the last upload
  int TotalGiveBp = 0;
  int WinCount = 0, WinCountInFloor = 0;
  std::vector<int> EncountIndeies;  // whom the player will still meet on this floor
  bool nextRestoreEncountData = false;

  /// A battle was won.
  void Win();
  /// Ends the climb. The balance and the records stay.
  void ResetCount();
};

/// A climb that was broken off and can be resumed.
struct RestoreCristalStatus {
  std::shared_ptr<CrisUserDataTable> RestoreTable;
};
