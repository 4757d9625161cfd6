#pragma once

namespace engine::device {

/// How many times larger than usual the programs of this desktop show themselves. It is 1 where the desktop enlarges
/// their windows itself, as under Wayland.
float desktopScale();

struct WindowSize {
  int width, height;
};

/// Enlarges a window like the desktop's others, as far as it fits into the usable area with its title bar.
WindowSize fitWindow(WindowSize wanted, float scale, WindowSize usable);

}  // namespace engine::device
