#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/Engine.h"

class ItemBase;
class SyougouBase;

/// What the core asks of the floors above it, which fill this at the start.
struct CoreHooks {
  using Action = std::function<void()>;

  // Popups over the screen.
  /// Its one button closes it and then runs the action. An empty name keeps the button's own.
  std::function<Ref<GameObject>(const std::string& message, const std::string& button, Action closed)> popup =
      [](auto&, auto&, auto) { return Ref<GameObject>(); };
  /// Without a button: the game stays there.
  std::function<void(const std::string& message)> lockedPopup = [](auto&) {};
  /// Its button opens the store; it stays.
  std::function<void(const std::string& message)> updatePopup = [](auto&) {};

  /// By what follows "startSE_" and "startBGM_" in the name of the call.
  std::function<void(const std::string& name)> sound = [](auto&) {};
  std::function<void(const std::string& name)> music = [](auto&) {};

  /// Leaves the real-time room of a field, if the player is in one.
  Action leaveFieldRoom = [] {};
  /// Leaves the scene as usual and enters it again.
  Action reloadScene = [] {};
  /// The animation that opens or leaves a field is playing.
  std::function<bool()> isFieldAnimating = [] { return false; };
  /// Nothing where no title has that class name.
  std::function<std::shared_ptr<SyougouBase>(const std::string& className)> title = [](auto&) {
    return std::shared_ptr<SyougouBase>();
  };
  /// Takes away the player's items that belong to the story.
  Action deleteStoryItems = [] {};
  /// A new item, once.
  std::function<std::shared_ptr<ItemBase>(const std::string& className)> item = [](auto&) {
    return std::shared_ptr<ItemBase>();
  };
  std::function<bool(const std::string& className)> ownsItem = [](auto&) { return false; };
  /// What creatures and moves regain with real time.
  Action regenerate = [] {};
  /// The crystal tower: the floor on which the player stands, and that he has won a battle there.
  std::function<int()> towerFloor = [] { return 1; };
  Action towerWon = [] {};
};

inline CoreHooks coreHooks;
