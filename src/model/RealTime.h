#pragma once

#include <cstdint>
#include <string>

#include "engine/device/Clock.h"

/// A time stamp in the save store, from which something regenerates while real time passes.
class RealTime {
public:
  /// Begins now where there is no readable stamp.
  explicit RealTime(std::string key);
  /// Whole ones since the stamp.
  int64_t minutes() const;
  void restart();

private:
  std::string key_;
  engine::DateTime now_, last_;
};
