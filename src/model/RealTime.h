#pragma once

#include <cstdint>
#include <string>

#include "engine/device/Clock.h"

/// A saved time stamp for regeneration by real time.
class RealTime {
public:
  /// Begins now where there is no readable stamp, or one in the future.
  explicit RealTime(std::string key);
  /// Whole minutes since the stamp.
  int64_t minutes() const;
  void restart();

private:
  std::string key_;
  engine::DateTime now_, last_;
};
