#pragma once

#include <SDL_events.h>

#include <filesystem>
#include <string>

#include "engine/Signal.h"

namespace engine {

struct AppOptions {
  std::string title;
  /// In steps of a mouse event, which are pixels on most screens.
  int width = 540, height = 960;
  /// Runs without a screen.
  bool hidden = false;
  /// False: nothing is drawn, except for `capture`.
  bool pictures = true;
};

/// The window, and the frames of the game in it.
class App {
public:
  /// False, with a line in the log, where no window is possible. A further call changes the open one.
  static bool open(const AppOptions& options);
  /// One frame, as fast as it goes.
  static void step();
  /// Frames at the pace of `Time::fps`, until `device::quit` or the window's end.
  static void run();
  static void resize(int width, int height);
  /// The whole window as it was drawn last, as a PNG file; false, with a line in the log, where that fails.
  static bool capture(const std::filesystem::path& file);

  /// Every event of the window, before the frame's scripts.
  static Signal<const SDL_Event&> onEvent;
};

}  // namespace engine
