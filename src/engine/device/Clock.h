#pragma once

#include <atomic>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// A time of day on a date, in whole seconds, without a time zone. An empty one is 0001/01/01 00:00:00.
class DateTime {
public:
  DateTime() = default;
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
  /// "yyyy/MM/dd" or "yyyy/MM/dd HH:mm:ss", also with "-" between the parts of the date.
  static std::optional<DateTime> parse(std::string_view text);
  static DateTime fromUnix(int64_t seconds);

  int year() const { return parts().year; }
  int month() const { return parts().month; }
  int day() const { return parts().day; }
  int hour() const { return int(secondOfDay() / 3600); }
  int minute() const { return int(secondOfDay() / 60 % 60); }
  int second() const { return int(secondOfDay() % 60); }
  /// 0 is Sunday.
  int weekday() const;

  DateTime plusSeconds(int64_t seconds) const;
  DateTime plusDays(int days) const { return plusSeconds(int64_t(days) * 86400); }
  /// Seconds from `b` to `a`.
  friend int64_t operator-(DateTime a, DateTime b) { return a.seconds_ - b.seconds_; }
  auto operator<=>(const DateTime&) const = default;

  /// "yyyy", "MM", "dd", "HH", "mm" and "ss" are filled in; the rest stays.
  std::string text(std::string_view pattern = "yyyy/MM/dd HH:mm:ss") const;

private:
  struct Parts {
    int year, month, day;
  };
  int64_t dayNumber() const;
  int64_t secondOfDay() const { return seconds_ - dayNumber() * 86400; }
  Parts parts() const;
  int64_t seconds_ = -62135596800;  // since 1970
};

/// The device's clock. Any thread may ask it.
class Clock {
public:
  static DateTime now();
  static DateTime utc();
  /// For tests and tools: this is the time now, and from here on it passes with the engine's frames.
  static void set(DateTime local);
  /// Back to the machine's clock.
  static void release();
  /// How many seconds a time that was set is ahead of UTC.
  static inline std::atomic<int64_t> zone = 0;
  /// The engine reports its real time once a frame; a clock that was set moves by it.
  static void followFrames(double seconds);
};

}  // namespace engine
