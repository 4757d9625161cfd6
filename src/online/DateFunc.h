#pragma once

#include "engine/Engine.h"
#include "engine/device/Clock.h"

/// The server's clock, on the object "DateFuncScript" from start-up to the end of the process. The time changes only
/// with a fetch, of which there is at least one a minute.
class DateFunc : public Component {
public:
  using Action = std::function<void()>;

  static inline DateTime Now;
  /// The time was fetched at least once.
  static inline bool nowTimeLoadComplete = false;

  /// Fired once a minute, for checks that are limited to that rate.
  static inline Signal<> onMinute;
  /// With the first fetch after each minute.
  static inline Signal<> onMinuteJob;

  /// Fetches the time behind an overlay, then runs the action. A failure offers a retry.
  void getTime(Action updatedAct);
  void updateDate(Action updatedAct) { getTime(std::move(updatedAct)); }
  static void updateDateForStatic(Action updatedAct);
  /// Grows the replies of the threads that the player keeps on this device.
  static void updateKeijibanDataForStatic();

  static DateTime getNow() { return Now; }
  static int getYearInt() { return Now.year(); }
  static int getMonthInt() { return Now.month(); }
  static std::string getYearStr() { return Now.text("yyyy"); }
  static std::string getYearMonthStr() { return Now.text("yyyy/MM"); }
  /// The key of everything that is limited by the day.
  static std::string getTodayStr() { return Now.text("yyyy/MM/dd"); }
  static std::string getTodayStr_MMdd() { return Now.text("MM/dd"); }
  static std::string getYesterdayStr() { return Now.plusDays(-1).text("yyyy/MM/dd"); }

  void created() override;

private:
  void minutePassed();
  void read(const std::string& reply);
  bool stac1Min = true;  // the minute job is due
};
