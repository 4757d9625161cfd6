/*
 * Calculates with dates as one count of seconds since 1970 and tells the present time. DateTime
 * splits that count into calendar parts on demand, with the calendar of std::chrono. Clock either
 * reads the machine's time or, after `set`, derives the time from the engine seconds that
 * followFrames reports. The state between them is atomic, because other threads may ask while the
 * engine's frame moves it on.
 */
#include "engine/device/Clock.h"

#include <chrono>
#include <ctime>

#include "engine/Numbers.h"

namespace engine {

using namespace std::chrono;

namespace {

year_month_day dateOf(int y, int m, int d) { return year(y) / m / d; }

}  // namespace

// Nothing is checked here, and excess carries over: hour 25 is 01:00 of the next day. 1970/01/02
// 01:00:00 becomes 1 * 86400 + 3600 = 90000.
DateTime::DateTime(int year, int month, int day, int hour, int minute, int second)
    : seconds_(int64_t(sys_days(dateOf(year, month, day)).time_since_epoch().count()) * 86400 + hour * 3600 +
               minute * 60 + second) {}

DateTime DateTime::fromUnix(int64_t seconds) {
  DateTime result;
  result.seconds_ = seconds;
  return result;
}

std::optional<DateTime> DateTime::parse(std::string_view text) {
  // Positions of the parts, in either length.
  static constexpr struct {
    size_t at, length;
  } places[] = {{0, 4}, {5, 2}, {8, 2}, {11, 2}, {14, 2}, {17, 2}};
  if (text.size() != 10 && text.size() != 19) return {};
  int parts[6] = {};
  // A text of 10 characters has only a date; its other parts stay 0, which is midnight.
  for (size_t i = 0; i < (text.size() == 10 ? 3 : 6); i++) {
    const auto digits = text.substr(places[i].at, places[i].length);
    // Signs and blanks are refused here, so readInt gets nothing but digits.
    if (digits.find_first_not_of("0123456789") != std::string_view::npos) return {};
    parts[i] = *numbers::readInt(digits);
  }
  const char mark = text[4];
  if ((mark != '/' && mark != '-') || text[7] != mark) return {};
  if (text.size() == 19 && (text[10] != ' ' || text[13] != ':' || text[16] != ':')) return {};
  // ok() knows the length of months and leap years: 2024-02-29 passes, 2023-02-29 doesn't.
  const bool exists = parts[0] > 0 && dateOf(parts[0], parts[1], parts[2]).ok();
  if (!exists || parts[3] > 23 || parts[4] > 59 || parts[5] > 59) return {};
  return DateTime(parts[0], parts[1], parts[2], parts[3], parts[4], parts[5]);
}

// Rounds down, also before 1970: second -1 is in day -1, which leaves 86399 for secondOfDay, or
// 23:59:59. Plain division would give day 0 and a negative time.
int64_t DateTime::dayNumber() const { return floor<days>(seconds(seconds_)).count(); }

DateTime::Parts DateTime::parts() const {
  const year_month_day date{sys_days(days(dayNumber()))};
  return {int(date.year()), int(unsigned(date.month())), int(unsigned(date.day()))};
}

int DateTime::weekday() const { return int(std::chrono::weekday(sys_days(days(dayNumber()))).c_encoding()); }

DateTime DateTime::plusSeconds(int64_t more) const { return fromUnix(seconds_ + more); }

std::string DateTime::text(std::string_view pattern) const {
  const Parts date = parts();
  const struct {
    std::string_view name;
    int value;
  } places[] = {{"yyyy", date.year}, {"MM", date.month}, {"dd", date.day},
                {"HH", hour()},      {"mm", minute()},   {"ss", second()}};
  std::string result;
  for (size_t i = 0; i < pattern.size();) {
    const auto* place = std::find_if(std::begin(places), std::end(places),
                                     [&](const auto& p) { return pattern.substr(i).starts_with(p.name); });
    if (place == std::end(places)) {
      result += pattern[i++];
      continue;
    }
    // Filled up with zeros to the length of the name, so month 3 is "03" under "MM".
    result += fmt::format("{:0{}}", place->value, place->name.size());
    i += place->name.size();
  }
  return result;
}

namespace {

constexpr int64_t machine = INT64_MIN;
std::atomic<int64_t> start = machine;              // the local time that was set
std::atomic<double> startedAt = 0, frameTime = 0;  // engine seconds; other threads can't ask Time

// Whole seconds since `set`: from 5.0 to 7.5 the clock gains 2. The small addend keeps a
// difference such as 2.9999999 from counting as 2.
int64_t setTime() { return start + int64_t(frameTime - startedAt + 1e-6); }

}  // namespace

DateTime Clock::now() {
  if (start != machine) return DateTime::fromUnix(setTime());
  const std::time_t utc = std::time(nullptr);
  std::tm local{};
  localtime_r(&utc, &local);
  // The count holds local time as if it were UTC: an offset of 3600 turns 12:00 into 13:00.
  return DateTime::fromUnix(utc + local.tm_gmtoff);
}

DateTime Clock::utc() { return DateTime::fromUnix(start == machine ? std::time(nullptr) : setTime() - zone); }

void Clock::set(DateTime local) {
  // Stored before `start`, so a thread that sees the clock leave the machine's time already counts
  // from the right moment.
  startedAt = frameTime.load();
  start = local - DateTime::fromUnix(0);
}

void Clock::followFrames(double seconds) { frameTime = seconds; }

void Clock::release() { start = machine; }

}  // namespace engine
