#pragma once

#include <SDL_events.h>

#include <filesystem>
#include <string>

#include "engine/Signal.h"

namespace engine {

struct AppOptions {
  std::string title;
  /// In window coordinates, which are pixels on most screens. A scaled desktop enlarges a visible window.
  int width = 540, height = 960;
  /// Runs without a screen.
  bool hidden = false;
  /// False: nothing is drawn, except by `draw` and `capture`.
  bool pictures = true;
};

/// The window and the main loop.
class App {
public:
  /// Logs an error and returns false when no window can be opened. A second call reconfigures the open one.
  static bool open(const AppOptions& options);
  /// A square picture of pixel art for title bars and task lists.
  static void setIcon(const std::string& picture);
  /// One frame, as fast as it goes.
  static void step();
  /// Frames at the pace of `Time::fps`, until `device::quit` or the window's end.
  static void run();
  static void resize(int width, int height);
  /// Draws the last frame, unless it is drawn already. Logs an error and returns false when there is no window.
  static bool draw();
  /// Saves the last frame as a PNG file; logs an error and returns false on failure.
  static bool capture(const std::filesystem::path& file);

  /// Every event of the window, before the frame's scripts.
  static Signal<const SDL_Event&> onEvent;
};

}  // namespace engine
