#pragma once

#include <functional>

/// The counters of the running stage. Pickups raise them, key blocks spend keys, and the stage scene resets them.
struct ActionStage {
  static inline int CoinNum = 0, RedKeyNum = 0, BlueKeyNum = 0, YellowKeyNum = 0;

  static void resetCounters() { CoinNum = RedKeyNum = BlueKeyNum = YellowKeyNum = 0; }
};

/// What a stage's objects ask of the stage scene, a higher layer. The defaults serve side-view text maps.
struct ActionHooks {
  /// The stage scene shows its editor.
  std::function<bool()> isEditMode = [] { return false; };
  /// The player has touched the goal.
  std::function<void()> Goal = [] {};
};
inline ActionHooks actionHooks;
