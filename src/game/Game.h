#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/App.h"
#include "engine/device/FolderLock.h"

namespace service {
class Service;
}

/// The whole game in this process: window, sound, embedded service and all layers.
class Game {
public:
  struct Options {
    engine::AppOptions app{.title = "タビロン"};
    /// Run by a tool, faster than life: time passes with the frames, and frames wait for replies.
    bool driven = false;
    std::string firstScene = "RezodeInit";
  };
  /// Throws when no window can be opened.
  explicit Game(const Options& options);
  ~Game();

private:
  /// Returns what to tell the player when the data folder can't be used.
  std::optional<std::string> openData();

  std::optional<engine::FolderLock> lock_;
  std::unique_ptr<service::Service> service_;
};
