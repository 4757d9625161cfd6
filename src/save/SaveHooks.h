#pragma once

#include <functional>
#include <string>

/// What the save layer asks of the floors above it, which fill this at the start.
struct SaveHooks {
  /// A closable popup. With a name, it is shown only while no popup of that name stands.
  std::function<void(const std::string& message, const std::string& name)> popup = [](auto&, auto&) {};
  /// The popup after which the application can only be ended; one at a time.
  std::function<void(const std::string& message)> restartPopup = [](auto&) {};
  std::function<std::string()> playerId = [] { return std::string(); };
  std::function<bool()> isOnlineBattle = [] { return false; };
  /// The story mode, as `CommonStatus` numbers it.
  std::function<int()> storyMode = [] { return 0; };
};

inline SaveHooks saveHooks;
