/*
 * Gives the interface tests a hidden window, a board to put parts on, and input made of SDL
 * events. Most helpers queue an event and step the world, which then handles it; finger() and
 * key() only queue, so several can fall into one frame. Callbacks write words with note(), and
 * taken() returns and clears them, so a check sees just what came since the last one.
 */
#pragma once

#include <SDL.h>
#include <gtest/gtest.h>

#include <cstring>

#include "engine/App.h"
#include "engine/Engine.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"

/// A canvas without pictures, and fingers and keys that reach it as those of a player do.
class HandTest : public testing::Test {
protected:
  static void SetUpTestSuite() {
    // Runs for each suite derived from this class, but the static opens the window and starts the
    // input only once in the process.
    static const bool once =
        (App::open({.title = "test", .width = 450, .height = 800, .hidden = true, .pictures = false}), Input::listen(),
         true);
    ASSERT_TRUE(once);
  }
  void SetUp() override {
    // The window outlives a test, so the world, frame rate and time scale are put back here before
    // the new board is made.
    World::reset();
    Time::setFps(30);
    Time::setScale(1);
    board = GameObject::make("board");
    board->add<Canvas>();
    frames(1);
  }
  void TearDown() override {
    frames(3);  // whatever was pressed is told to its end
    World::reset();
  }

  static void frames(int count) {
    for (int i = 0; i < count; i++) World::step();
  }
  static void finger(Uint32 type, Vec2 at, int id = 1) {
    // SDL wants a finger's place as a share of the window, with y counted from the top: pixel y
    // 600 of 800 becomes 0.25.
    const Vec2 pixel = canvas::toScreen(at), size = canvas::windowSize();
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = id;
    event.tfinger.x = pixel.x / size.x;
    event.tfinger.y = 1 - pixel.y / size.y;
    SDL_PushEvent(&event);
  }
  static void down(Vec2 at, int id = 1) { finger(SDL_FINGERDOWN, at, id), frames(1); }
  static void move(Vec2 at, int id = 1) { finger(SDL_FINGERMOTION, at, id), frames(1); }
  static void up(Vec2 at, int id = 1) { finger(SDL_FINGERUP, at, id), frames(1); }
  static void tap(Vec2 at) { down(at), up(at); }

  static void key(Uint32 type, SDL_Keycode code) {
    SDL_Event event{};
    event.type = type;
    event.key.keysym.sym = code;
    SDL_PushEvent(&event);
  }
  // Two frames, as a press and release queued together are told in one frame each.
  static void press(SDL_Keycode code) { key(SDL_KEYDOWN, code), key(SDL_KEYUP, code), frames(2); }
  static void write(const char* text, Uint32 type = SDL_TEXTINPUT) {
    SDL_Event event{};
    event.type = type;
    // Both buffers hold 32 bytes in SDL 2 with the closing zero, so text may have at most 31: ten
    // kana of three bytes.
    std::strcpy(type == SDL_TEXTINPUT ? event.text.text : event.edit.text, text);
    App::onEvent.fire(event);  // SDL3 can't queue it
    frames(1);
  }

  Ref<GameObject> part(const std::string& name, Vec2 at, Vec2 size, const Ref<GameObject>& parent = {}) {
    const auto object = GameObject::make(name, parent ? parent : board);
    object->setPosition(at);
    object->setSize(size);
    return object;
  }
  /// Writes down its name when it is clicked.
  Ref<Button> button(const std::string& name, Vec2 at, Vec2 size = {100, 100}, const Ref<GameObject>& parent = {}) {
    const auto button = part(name, at, size, parent)->add<Button>();
    button->listen([this, name] { note(name); });
    return button;
  }
  void note(const std::string& what) { notes += (notes.empty() ? "" : " ") + what; }
  // Called on its own, it throws away notes that a test doesn't care about.
  std::string taken() { return std::exchange(notes, {}); }

  Ref<GameObject> board;
  std::string notes;
};
