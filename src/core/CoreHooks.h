#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/Engine.h"

class ItemBase;
class SyougouBase;

/// What the core needs from higher layers, which fill these hooks at start-up.
struct CoreHooks {
  using Action = std::function<void()>;

  // Popups over the screen.
  /// Its one button closes it and then runs the action. An empty name keeps the button's own.
  std::function<Ref<GameObject>(const std::string& message, const std::string& button, Action closed)> popup =
      [](auto&, auto&, auto) { return Ref<GameObject>(); };
  /// A popup without a button, which blocks the game.
  std::function<void(const std::string& message)> lockedPopup = [](auto&) {};
  /// A popup that can't be closed; its button opens the store.
  std::function<void(const std::string& message)> updatePopup = [](auto&) {};

  /// Named by the suffix of "startSE_" and "startBGM_".
  std::function<void(const std::string& name)> sound = [](auto&) {};
  std::function<void(const std::string& name)> music = [](auto&) {};

  /// Leaves the real-time room of a field, if the player is in one.
  Action leaveFieldRoom = [] {};
  /// Leaves the scene as usual and enters it again.
  Action reloadScene = [] {};
  /// The animation that opens or leaves a field is playing.
  std::function<bool()> isFieldAnimating = [] { return false; };
  /// Null when no title has that class name.
  std::function<std::shared_ptr<SyougouBase>(const std::string& className)> title = [](auto&) {
    return std::shared_ptr<SyougouBase>();
  };
  /// Takes away the player's items that belong to the story.
  Action deleteStoryItems = [] {};
  /// A new item with a count of 1.
  std::function<std::shared_ptr<ItemBase>(const std::string& className)> item = [](auto&) {
    return std::shared_ptr<ItemBase>();
  };
  std::function<bool(const std::string& className)> ownsItem = [](auto&) { return false; };
  /// Regenerates HP and PP by elapsed real time.
  Action regenerate = [] {};
  /// The crystal tower: the current floor, and the notice of a won battle.
  std::function<int()> towerFloor = [] { return 1; };
  Action towerWon = [] {};
};

inline CoreHooks coreHooks;
