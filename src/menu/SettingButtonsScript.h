#pragma once

/// The player's settings that are read all the time.
class SettingButtonsScript {
public:
  enum MoveSettingType { Swipe, CrossRight, CrossLeft, StickRight, StickLeft };
  /// How the player walks.
  static inline int moveSettingType = StickRight;
  static void loadMoveSettingType();
};
