#pragma once

#include "online/CommonRecords.h"

/// What the admin records say about this version of the game. Their order matters: a record "android_version" replaces
/// what those before it allowed, a record "android_version_2" only adds to it.
class VersionRule {
public:
  bool allowed = false;
  int64_t lastBundleCode = 0, maintenanceBundleCode = 0;

  /// Other records change nothing. Throws when a code is no number; what was read before stays.
  void read(const AdminData& record);

  /// Tells CommonStatus whether a newer version exists and whether this one is under maintenance.
  void apply() const;

  /// Says which of the two is outdated where this version isn't allowed: the game, or the service.
  void showRefusal(const std::string& place = "") const;
  static void showMaintenance();

private:
  std::vector<int> newest_;  // the parts of the newest version that the service knows
};
