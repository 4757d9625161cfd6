#pragma once

#include <functional>
#include <string>

/// What the save layer needs from higher layers, which fill these hooks at start-up.
struct SaveHooks {
  /// A popup that comes back in each scene until the player has closed it.
  std::function<void(const std::string& message)> notice = [](auto&) {};
  /// The popup after which the application can only be ended; one at a time.
  std::function<void(const std::string& message)> restartPopup = [](auto&) {};
  std::function<std::string()> playerId = [] { return std::string(); };
  std::function<bool()> isOnlineBattle = [] { return false; };
  /// The story mode, as `CommonStatus` numbers it.
  std::function<int()> storyMode = [] { return 0; };
};

inline SaveHooks saveHooks;
