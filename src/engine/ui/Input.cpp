/*
 * Turns SDL's events into touches and keys that stay the same for a whole frame. Events only fill
 * queues: phases for each finger, names of keys, notches of the wheel. In the world's input phase
 * nextFrame moves what waits into the state that Input's getters read, at most one phase a finger,
 * and then Pointers hands it out. All of this state belongs to the process, and nothing arrives
 * before Input::listen was called.
 */
#include "engine/ui/Input.h"

#include <SDL.h>

#include <algorithm>
#include <deque>
#include <map>
#include <set>

#include "engine/App.h"
#include "engine/Strings.h"
#include "engine/World.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Pointers.h"

namespace engine {
namespace {

bool isOver(TouchPhase phase) { return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled; }

/// A finger's queued phases; at most one is reported a frame.
struct Finger {
  int id;
  Touch now;
  std::deque<std::pair<TouchPhase, Vec2>> steps;
  // Judged by the newest event, which may still wait in the queue, and not by what scripts see in
  // this frame.
  bool isDown() const { return !isOver(steps.empty() ? now.phase : steps.back().first); }
};

std::map<SDL_FingerID, Finger> fingers;
std::vector<Touch> current;
Vec2 lastPointer;
std::set<std::string, std::less<>> down, pressed, released, toPress, toRelease;
Vec2 wheelNow, wheelNext;
bool isTyping = false;

constexpr SDL_FingerID mouse = -1;

/// The lowest unused id, so that the mouse or a single finger is always 0.
int freeId() {
  for (int id = 0;; id++)
    if (std::none_of(fingers.begin(), fingers.end(), [&](const auto& f) { return f.second.id == id; })) return id;
}

void step(SDL_FingerID finger, TouchPhase phase, Vec2 position) {
  auto found = fingers.find(finger);
  if (found == fingers.end()) {
    // A mouse that moves without its button, or an end whose beginning was not seen, makes no
    // touch.
    if (phase != TouchPhase::Began) return;
    found = fingers.emplace(finger, Finger{freeId(), {}, {}}).first;
  } else if (found->second.isDown() == (phase == TouchPhase::Began)) {
    return;  // it is down already, or was cancelled
  }
  // Began, Ended, Began, Ended and another Began leave the first pair and the new Began. The loop
  // finds a Began to stop at: moves are merged, so one touch queues at most three steps, and a
  // fourth belongs to another.
  auto& steps = found->second.steps;
  // A slow game would otherwise go on clicking after the player has stopped. The new touch replaces one that waits.
  if (phase == TouchPhase::Began && steps.size() > 3) {
    while (steps.back().first != TouchPhase::Began) steps.pop_back();
    steps.pop_back();
  }
  // Moves in a row become one with the latest position. Queued singly, at one a frame, they would
  // make the touch lag behind the finger.
  if (phase == TouchPhase::Moved && !steps.empty() && steps.back().first == TouchPhase::Moved)
    steps.back().second = position;
  else
    steps.emplace_back(phase, position);
}

std::string keyName(const SDL_KeyboardEvent& event) {
  // The phone's back key goes by the name of the escape key, so that one check covers both.
  if (event.keysym.sym == SDLK_AC_BACK) return "escape";
  return text::lowerCase(SDL_GetKeyName(event.keysym.sym));
}

void take(const SDL_Event& event) {
  // SDL gives fingers as fractions of the window from its top left. In a window of 1000 by 600,
  // (0.25, 0.25) becomes (250, 450) from the bottom left.
  const auto fingerPoint = [&] {
    const Vec2 size = canvas::windowSize();
    return Vec2{event.tfinger.x * size.x, (1 - event.tfinger.y) * size.y};
  };
  const bool isFinger = event.type == SDL_FINGERDOWN || event.type == SDL_FINGERMOTION || event.type == SDL_FINGERUP;
  if (isFinger && event.tfinger.touchId == SDL_MOUSE_TOUCHID) return;  // also reported as a mouse event
  switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      // Mouse events that SDL makes out of touches are left out, as the finger itself is counted
      // already.
      if (event.button.button == SDL_BUTTON_LEFT && event.button.which != SDL_TOUCH_MOUSEID)
        step(mouse, event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::Began : TouchPhase::Ended,
             canvas::screenPoint(event.button.x, event.button.y));
      break;
    case SDL_MOUSEMOTION:
      if (event.motion.which != SDL_TOUCH_MOUSEID) {
        lastPointer = canvas::screenPoint(event.motion.x, event.motion.y);
        step(mouse, TouchPhase::Moved, lastPointer);
      }
      break;
    case SDL_FINGERDOWN:
      step(event.tfinger.fingerId, TouchPhase::Began, fingerPoint());
      break;
    case SDL_FINGERMOTION:
      step(event.tfinger.fingerId, TouchPhase::Moved, fingerPoint());
      break;
    case SDL_FINGERUP:
      step(event.tfinger.fingerId, TouchPhase::Ended, fingerPoint());
      break;
    case SDL_WINDOWEVENT:
      if (event.window.event != SDL_WINDOWEVENT_FOCUS_LOST) break;
      // Without the focus the window may not hear of fingers and keys being let go, so all that
      // are down end here.
      for (auto& [id, finger] : fingers)
        if (finger.isDown()) finger.steps.emplace_back(TouchPhase::Cancelled, finger.now.position);
      toRelease.insert(down.begin(), down.end());
      break;
    case SDL_KEYDOWN:
      if (event.key.repeat || isTyping) break;
      toPress.insert(keyName(event.key));
      toRelease.erase(keyName(event.key));  // let go and pressed again within a frame: it is down
      break;
    case SDL_MOUSEWHEEL:
      wheelNext += {float(event.wheel.x), float(event.wheel.y)};
      break;
    case SDL_KEYUP:
      // Releases count during typing too; otherwise a key held when typing began would stay down.
      toRelease.insert(keyName(event.key));
      break;
    default:
      break;
  }
}

void nextFrame() {
  // An end has been reported for one frame by now, so the finger goes and its id is free again. If
  // a new touch waits in its queue, it stays and keeps the id.
  std::erase_if(fingers, [](const auto& f) { return isOver(f.second.now.phase) && f.second.steps.empty(); });
  current.clear();
  for (auto& [key, finger] : fingers) {
    Touch& touch = finger.now;
    const Vec2 before = touch.position;
    touch.phase = TouchPhase::Stationary;
    if (!finger.steps.empty()) {
      std::tie(touch.phase, touch.position) = finger.steps.front();
      finger.steps.pop_front();
    }
    touch.id = finger.id;
    // A finger that is used again still has the position of its last touch, and the jump from
    // there is no movement.
    touch.moved = touch.phase == TouchPhase::Began ? Vec2{} : touch.position - before;
    current.push_back(touch);
  }
  std::sort(current.begin(), current.end(), [](const Touch& a, const Touch& b) { return a.id < b.id; });
  // After the sorting this is the touch with the lowest id.
  if (!current.empty()) lastPointer = current.front().position;

  wheelNow = std::exchange(wheelNext, {});

  // A key that went down and up between two frames is pressed in this one and released in the next.
  pressed.clear(), released.clear();
  for (const auto& key : std::exchange(toPress, {}))
    if (down.insert(key).second) pressed.insert(key);
  // The queue is emptied before the loop, so a key that is put back waits for the next frame. Keys
  // that aren't down, such as those pressed while typing, are dropped without a report.
  for (const auto& key : std::exchange(toRelease, {})) {
    if (pressed.contains(key))
      toRelease.insert(key);
    else if (down.erase(key))
      released.insert(key);
  }
}

}  // namespace

const std::vector<Touch>& Input::touches() { return current; }

std::optional<Touch> Input::touch(int id) {
  for (const Touch& touch : current)
    if (touch.id == id) return touch;
  return {};
}

Vec2 Input::pointer() { return lastPointer; }
Vec2 Input::wheel() { return wheelNow; }
void Input::setTyping(bool typing) { isTyping = typing; }
bool Input::isDown(std::string_view key) { return down.contains(key); }
bool Input::isPressed(std::string_view key) { return pressed.contains(key); }
bool Input::isReleased(std::string_view key) { return released.contains(key); }

void Input::listen() {
  static bool listens = false;
  if (std::exchange(listens, true)) return;
  App::onEvent.listen(Owner::process(), take);
  World::at(Phase::Input, [] {
    // The touches must be up to date before they are handed out.
    nextFrame();
    Pointers::handOut();
  });
}

}  // namespace engine
