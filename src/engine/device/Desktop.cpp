#include "engine/device/Desktop.h"

#include <SDL_video.h>
#include <X11/Xlib.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <string_view>

namespace engine::device {
namespace {

/// What the desktop's settings service tells all programs; 0 when it says nothing.
int windowScalingFactor(Display* display) {
  const Atom service = XInternAtom(display, "_XSETTINGS_S0", False);
  const Atom settings = XInternAtom(display, "_XSETTINGS_SETTINGS", False);
  // The service may end before its window is read, and by default Xlib would then end the game.
  const auto handler = XSetErrorHandler([](Display*, XErrorEvent*) { return 0; });
  unsigned char* data = nullptr;
  unsigned long length = 0, rest = 0;
  Atom type = None;
  int format = 0;
  if (const Window owner = XGetSelectionOwner(display, service))
    XGetWindowProperty(display, owner, settings, 0, 1 << 16, False, settings, &type, &format, &length, &rest, &data);
  XSetErrorHandler(handler);
  const std::unique_ptr<unsigned char, int (*)(void*)> owned(data, XFree);
  if (!data || format != 8) return 0;

  // A setting is its name, filled up to a multiple of four bytes, a serial number and the value.
  constexpr std::string_view name = "Gdk/WindowScalingFactor";
  const std::string_view all(reinterpret_cast<const char*>(data), length);
  const size_t found = all.find(name), value = found + name.size() + 1 + 4;
  if (found == all.npos || value + 4 > all.size()) return 0;
  int factor = 0;
  std::memcpy(&factor, all.data() + value, sizeof factor);
  return factor;
}

}  // namespace

float desktopScale() {
  const char* driver = SDL_GetCurrentVideoDriver();
  if (!driver || std::string_view(driver) != "x11") return 1;
  const std::unique_ptr<Display, int (*)(Display*)> display(XOpenDisplay(nullptr), XCloseDisplay);
  if (!display) return 1;
  const auto number = [](const char* text) { return text ? std::strtof(text, nullptr) : 0; };
  float scale = 1;
  // Each desktop sets another one of these, and some set several to the same scale.
  for (const float setting : {number(XGetDefault(display.get(), "Xft", "dpi")) / 96,
                              float(windowScalingFactor(display.get())), number(std::getenv("GDK_SCALE"))})
    if (setting <= 8) scale = std::max(scale, setting);  // more is a mistake, such as GDK_SCALE=96
  return scale;
}

WindowSize fitWindow(WindowSize wanted, float scale, WindowSize usable) {
  constexpr float titleBar = 48;
  int height = int(float(wanted.height) * scale);
  const int highest = std::min(usable.height - int(titleBar * scale), usable.width * wanted.height / wanted.width);
  if (highest > 0) height = std::min(height, highest);
  return {wanted.width * height / wanted.height, height};
}

}  // namespace engine::device
