#pragma once

/// Damage passes only between different teams.
struct TaviShotCommon {
  static constexpr int TEAM_TYPE_NONE = 0, TEAM_TYPE_MIKATA = 1, TEAM_TYPE_ENEMY = 2;
};
