#include "engine/App.h"

#include <SDL.h>
#include <SDL_image.h>
#include <X11/Xlib.h>
#include <malloc.h>

#include <chrono>
#include <thread>

#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/device/Desktop.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Screen.h"

namespace engine {

Signal<const SDL_Event&> App::onEvent;

namespace {

AppOptions options;
SDL_Window* window = nullptr;
bool isDrawn = false, isMinimized = false;
bool isKept = false;  // the window still shows what was drawn last

void measure() {
  isDrawn = false;
  int width = options.width, height = options.height, pixels = width;
  if (window && !options.hidden) {
    SDL_GetWindowSize(window, &width, &height);
    SDL_GL_GetDrawableSize(window, &pixels, &height);
  }
  canvas::setWindow(pixels, height, float(pixels) / float(std::max(width, 1)));
}

bool startVideo() {
  // A hidden window needs no display, unless the environment names a video driver.
  if (options.hidden && !SDL_getenv("SDL_VIDEODRIVER")) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) return true;
    SDL_SetHint(SDL_HINT_VIDEODRIVER, nullptr);
  }
  // In Debian 14, SDL 2 runs on SDL 3 and turns this on: sizes would count in pixels, and a scaled desktop under
  // Wayland would show a small window.
  SDL_SetHintWithPriority("SDL_VIDEO_WAYLAND_SCALE_TO_DISPLAY", "0", SDL_HINT_OVERRIDE);
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
  // SDL falls back to this driver when there is no display.
  if (options.hidden || SDL_getenv("SDL_VIDEODRIVER") || SDL_strcmp(SDL_GetCurrentVideoDriver(), "offscreen") != 0)
    return true;
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  SDL_SetError("there is no screen");
  return false;
}

void fitToDisplay() {
  SDL_Rect usable;
  if (SDL_GetDisplayUsableBounds(0, &usable) != 0) return;
  const auto size = device::fitWindow({options.width, options.height}, device::desktopScale(), {usable.w, usable.h});
  options.width = size.width;
  options.height = size.height;
}

SDL_Window* createWindow() {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  const unsigned flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                         (options.hidden ? SDL_WINDOW_HIDDEN : SDL_WINDOW_SHOWN);
  return SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.width,
                          options.height, flags);
}

bool openDrawable() {
  window = createWindow();
  if (window && SDL_GL_CreateContext(window)) return true;
  if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
  return false;
}

bool reopen() {
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  return startVideo() && openDrawable();
}

bool openWindow() {
  if (window) return true;
  const auto fail = [](const char* what) {
    log::error("{}: {}", what, SDL_GetError());
    return false;
  };
  if (!startVideo()) return fail("no window is possible here");
  if (!options.hidden) fitToDisplay();
  // Software rendering allocates much memory each frame; returning it to the system costs a third of the frame time.
  mallopt(M_TRIM_THRESHOLD, 256 << 20);
  if (!openDrawable()) {
    // An X server without any client would start anew and refuse the next.
    const std::unique_ptr<Display, int (*)(Display*)> kept(XOpenDisplay(nullptr), XCloseDisplay);
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");  // some X servers, such as remote ones, have no GLX
    if (!reopen()) {
      SDL_setenv("LIBGL_ALWAYS_SOFTWARE", "1", 1);  // some graphics chips have no OpenGL ES 3
      if (!reopen()) return fail("no window can be opened");
    }
  }
  SDL_GL_SetSwapInterval(0);  // `run` keeps the pace
  // SDL starts with text input on, and an input method would then take the keys of the game.
  if (!options.hidden) SDL_StopTextInput();
  gl::setReady(true);
  measure();
  return true;
}

using Surface = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;

/// Valid as long as the picture.
Surface surfaceOf(Picture& picture) {
  return {SDL_CreateRGBSurfaceWithFormatFrom(picture.pixels.data(), picture.width, picture.height, 32,
                                             picture.width * 4, SDL_PIXELFORMAT_RGBA32),
          SDL_FreeSurface};
}

void windowChanged(int change) {
  isKept = false;
  if (change == SDL_WINDOWEVENT_SIZE_CHANGED) measure();
  if (change == SDL_WINDOWEVENT_MINIMIZED) isMinimized = true;
  if (change == SDL_WINDOWEVENT_RESTORED || change == SDL_WINDOWEVENT_MAXIMIZED || change == SDL_WINDOWEVENT_SHOWN)
    isMinimized = false;
}

void takeEvents() {
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    if (event.type == SDL_QUIT) device::quit();
    if (event.type == SDL_WINDOWEVENT) windowChanged(event.window.event);
    App::onEvent.fire(event);
  }
}

/// Before `Input::listen`, whoever calls it: the frame's input comes from these events.
const bool takesEvents = (World::at(Phase::Input, takeEvents), true);

void freeUnused() {
  fonts::freeUnused();
  static long changes = 0;
  if (std::exchange(changes, Scenes::changes()) != Scenes::changes()) sprites::freeUnused();
}

void drawFrame() {
  isDrawn = false;
  freeUnused();
  Camera::notifySeen();
  if (!options.pictures || !window || isMinimized) return;
  const bool isNew = screen::draw(options.hidden, isKept);
  isKept = true;
  // A swapped buffer can't be read back; a hidden one can.
  if (options.hidden)
    isDrawn = true;
  else if (isNew)
    SDL_GL_SwapWindow(window);
}

}  // namespace

bool App::open(const AppOptions& wanted) {
  static const bool hooked = [] {
    SDL_SetMainReady();
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    World::at(Phase::Draw, drawFrame);
    return true;
  }();
  (void)hooked;
  options = wanted;
  if (window) SDL_SetWindowTitle(window, options.title.c_str());
  resize(options.width, options.height);
  return !options.pictures || openWindow();
}

void App::setIcon(const std::string& name) {
  if (!window || options.hidden) return;
  auto sheet = pictures::load(name);
  if (!sheet) return;
  // Desktops shrink it without blur to all usual sizes: 16, 24, 32 and 48 pixels.
  constexpr int size = 96;
  Picture icon(size, size);
  const Surface small = surfaceOf(sheet->picture), large = surfaceOf(icon);
  if (!small || !large) return;
  SDL_SetSurfaceBlendMode(small.get(), SDL_BLENDMODE_NONE);
  SDL_BlitScaled(small.get(), nullptr, large.get(), nullptr);
  SDL_SetWindowIcon(window, large.get());
}

void App::step() { World::step(); }

void App::run() {
  using Clock = std::chrono::steady_clock;
  auto next = Clock::now();
  while (!device::isQuitting()) {
    step();
    // A slow frame is not made up for.
    next = std::max(next + std::chrono::nanoseconds(1'000'000'000 / Time::fps()), Clock::now());
    std::this_thread::sleep_until(next);
  }
  if (window) SDL_HideWindow(window);
}

void App::resize(int width, int height) {
  options.width = std::max(width, 1);
  options.height = std::max(height, 1);
  if (window) SDL_SetWindowSize(window, options.width, options.height);
  measure();
}

bool App::draw() {
  if (!openWindow()) return false;
  if (isDrawn) return true;
  screen::draw(options.hidden, false);
  isKept = false;  // a window doesn't show this picture
  return true;
}

bool App::capture(const std::filesystem::path& file) {
  if (!draw()) return false;
  Picture picture = screen::read();
  const Surface surface = surfaceOf(picture);
  if (surface && IMG_SavePNG(surface.get(), file.c_str()) == 0) return true;
  log::error("the picture {} can't be written: {}", file.string(), IMG_GetError());
  return false;
}

}  // namespace engine
