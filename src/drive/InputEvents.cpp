/*
 * Turns canvas points, key names and text into SDL events. Touches and keys are queued, while text
 * goes straight to the listeners of App::onEvent.
 */
#include "drive/InputEvents.h"

#include <SDL.h>

#include "drive/GameDriver.h"
#include "engine/App.h"
#include "engine/draw/Canvas.h"

void inputEvents::finger(FingerAct act, Vec2 point, int id) {
  const Vec2 at = canvas::toScreen(point), size = canvas::windowSize();
  SDL_Event event{};
  event.type = act == FingerAct::Down ? SDL_FINGERDOWN : act == FingerAct::Move ? SDL_FINGERMOTION : SDL_FINGERUP;
  event.tfinger.fingerId = 1 + id;
  // SDL wants fractions of the window, counted from the top, while toScreen counts from the
  // bottom: 240 of 960 becomes 0.75.
  event.tfinger.x = at.x / size.x;
  event.tfinger.y = 1 - at.y / size.y;
  SDL_PushEvent(&event);
}

void inputEvents::key(const std::string& name, bool isDown) {
  SDL_Event event{};
  event.type = isDown ? SDL_KEYDOWN : SDL_KEYUP;
  event.key.keysym.sym = SDL_GetKeyFromName(name.c_str());
  if (event.key.keysym.sym == SDLK_UNKNOWN) throw DriveError("there is no key " + name);
  SDL_PushEvent(&event);
}

size_t inputEvents::text(std::string_view text) {
  SDL_Event event{};
  event.type = SDL_TEXTINPUT;
  // One byte stays free for the closing zero, which the zeroed event already holds.
  size_t size = std::min(text.size(), sizeof event.text.text - 1);
  while (size < text.size() && (text[size] & 0xC0) == 0x80) size--;  // whole characters only
  text.copy(event.text.text, size);
  App::onEvent.fire(event);  // SDL3 can't queue it
  return size;
}
