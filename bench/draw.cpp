// Drawing without a graphics card, in a window of 900 x 1600 pixels.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "engine/App.h"
#include "engine/Engine.h"
#include "engine/Picture.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/ScreenPass.h"
#include "engine/draw/Text.h"

namespace {

// One window size for the benchmarks that draw, so their times can be compared.
bool open() { return App::open({.title = "bench", .width = 900, .height = 1600, .hidden = true}); }

void frame() {
  SDL_Event uncovered{};  // so that it is drawn though nothing has changed
  uncovered.type = SDL_WINDOWEVENT;
  uncovered.window.event = SDL_WINDOWEVENT_EXPOSED;
  SDL_PushEvent(&uncovered);
  App::step();
  // The frame counts as finished only when its pixels are drawn.
  glFinish();
}

/// A field: 1,500 tiles of ground, as many things on it, and a camera.
void fieldOf(int sprites) {
  // Removes the objects of the previous run, which would otherwise be drawn too.
  World::reset();
  auto camera = GameObject::make("camera")->add<Camera>();
  camera->object().setPosition({15, 25, -43.3f});
  camera->background = {0.2f, 0.5f, 0.3f, 1};
  for (int i = 0; i < sprites; i++) {
    auto sprite = GameObject::make("sprite")->add<SpriteRenderer>();
    sprite->sprite = sprites::get("thing", i % 64);
    // A grid of 30 by 50. Sprite 1499 lands at (29, 49) and sprite 1500 at (0, 0) again, one order
    // higher, so the second 1,500 cover the first.
    sprite->object().setPosition({float(i % 30), float(i / 30 % 50), 0});
    sprite->order = i / 1500;
  }
}

void Sprites(benchmark::State& state) {  // limit: 3,000 sprites and one pass under 16 ms
  if (!open()) return state.SkipWithError("no window");
  fieldOf(int(state.range(0)));
  // The second argument of each pair switches the screen pass on.
  if (state.range(1)) World::any<Camera>()->object().add<ScreenPass>()->effect = "OldTelevision";
  // One frame before the timing, so that first-time work such as loading the sheet is not counted.
  frame();
  for (auto _ : state) frame();
}
BENCHMARK(Sprites)->Args({3000, 0})->Args({3000, 1})->Unit(benchmark::kMillisecond)->UseRealTime();

// Shows what the world and its sprites cost when no pictures are loaded; the difference from
// Sprites is mostly drawing.
void SpritesWithoutPictures(benchmark::State& state) {  // limit: 3,000 sprites under 1 ms
  App::open({.title = "bench", .width = 900, .height = 1600, .hidden = true, .pictures = false});
  fieldOf(3000);
  App::step();
  for (auto _ : state) App::step();
}
BENCHMARK(SpritesWithoutPictures)->Unit(benchmark::kMillisecond)->UseRealTime();

void Interface(benchmark::State& state) {  // limit: 300 buttons with their texts under 8 ms
  if (!open()) return state.SkipWithError("no window");
  World::reset();
  auto canvas = GameObject::make("Canvas");
  canvas->add<Canvas>();
  for (int i = 0; i < 300; i++) {
    auto button = GameObject::make("button", canvas);
    // Six columns and 50 rows around the centre: x runs from -365 to 360 and y from -760 to 759,
    // so all 300 buttons fit into 900 x 1600. Steps of 145 and 31 leave gaps between buttons of
    // 140 x 28.
    button->setPosition({float(i % 6) * 145 - 365, float(i / 6) * 31 - 760, 0});
    button->setSize({140, 28});
    auto image = button->add<Image>();
    image->sprite = sprites::get("thing");
    image->fill = Fill::Sliced;
    auto text = GameObject::make("text", button)->add<Text>();
    text->object().setSize({140, 28});
    text->size = 20;
    // Each button has its own text, so no two can share a finished one.
    text->text = "冒険の書" + std::to_string(i);
  }
  frame();
  for (auto _ : state) frame();
}
BENCHMARK(Interface)->Unit(benchmark::kMillisecond)->UseRealTime();

// Supplies the sheet "thing", so that these benchmarks need no picture of the game; any other name
// gets an empty result.
std::optional<Sheet> things(const std::string& name) {
  if (name != "thing") return {};
  Sheet sheet{Picture(256, 256), {}, 32, 4};
  for (int y = 0; y < 256; y++)
    for (int x = 0; x < 256; x++) sheet.picture.at(x, y) = {uint8_t(x * 3), uint8_t(y * 5), uint8_t(x ^ y), 255};
  // Cuts the picture into 8 x 8 frames of 32 pixels; frame 9 starts at (32, 32). fieldOf() counts
  // on these 64 frames.
  for (int i = 0; i < 64; i++) sheet.frames.push_back({i % 8 * 32, i / 8 * 32, 32, 32});
  return sheet;
}

// Exists for its initialiser, which registers the source before a benchmark can ask for the sheet.
const bool thingsRegistered = (pictures::addSource(things), true);

}  // namespace
