// The test room and the first town in the whole game: what a busy field costs.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>
#include <malloc.h>
#include <spawn.h>
#include <sys/resource.h>
#include <sys/wait.h>

#include <chrono>

#include "core/SceneChanger.h"
#include "core/WeatherEffect.h"
#include "drive/GameDriver.h"
#include "drive/SetScene.h"
#include "drive/WorldJson.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/ScreenPass.h"
#include "engine/map/MapFile.h"

namespace {

// Each field is paired with a place to stand in it: this room with start, the town with
// fountainSquare.
constexpr const char* room = "TestRoom";

constexpr Vec2 start{21.5f, 19.5f};

constexpr const char* town = "Field00003b";

constexpr Vec2 fountainSquare{15.5f, 21.5f};

/// Figures all over the map.
void addSprites(int count) {
  // Spreads the figures over 60 columns and a height of 40, whatever their number: 3,000 make 50
  // rows that are 0.8 apart, the last at 39.2. The count must not be 0 for the spacing, but then
  // the loop does not run either.
  for (int i = 0; i < count; i++) {
    const auto sprite = GameObject::make("sprite")->add<SpriteRenderer>();
    sprite->sprite = sprites::get("CharaChip/しぃチップ", i % 12);
    sprite->stands = true;
    sprite->object().setPosition({float(i % 60) + 0.5f, float(i / 60) * 40 * 60 / float(count)});
  }
}

void CrowdedField(benchmark::State& state) {  // limit: 3,000 sprites and one pass under 16 ms
  GameDriver driver({.width = 900, .height = 1600});
  enterField(driver, room, start);
  if (!App::open({.title = "bench", .width = 900, .height = 1600, .hidden = true}))
    return state.SkipWithError("no window");
  // Only after the field is entered, since the sprites belong to the world that is loaded at that
  // moment.
  addSprites(3000);
  World::find("MapCamera")->add<ScreenPass>()->effect = "OldTelevision";
  // Lets the first frames, with their loading, pass before the timing.
  driver.frames(2);
  for (auto _ : state) {
    App::step();
    glFinish();
  }
  // Leaves the process without pictures again, as the next benchmark may count on it.
  App::open({.title = "bench", .hidden = true, .pictures = false});
}
// The time of all threads tells more on a machine that is busy with other things.
BENCHMARK(CrowdedField)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

void LoadAndFirstFrame(benchmark::State& state) {  // limit: a text map is read, painted and shown in under 100 ms
  GameDriver driver;
  enterField(driver, room, start);
  if (!App::open({.title = "bench", .width = 540, .height = 960, .hidden = true}))
    return state.SkipWithError("no window");
  for (auto _ : state) {
    // The scene change takes effect during the first step, and the second draws the new field, so
    // both belong to the time.
    Scenes::load(room);
    App::step();
    App::step();
    glFinish();
  }
  App::open({.title = "bench", .hidden = true, .pictures = false});
}
BENCHMARK(LoadAndFirstFrame)->Unit(benchmark::kMillisecond)->UseRealTime();

// The test room without extra sprites or a screen pass: the base against which CrowdedField can be
// read.
void PlainFrame(benchmark::State& state) {  // limit: under 8 ms at 540 by 960
  GameDriver driver;
  enterField(driver, room, start);
  if (!App::open({.title = "bench", .width = 540, .height = 960, .hidden = true}))
    return state.SkipWithError("no window");
  driver.frames(2);
  for (auto _ : state) {
    App::step();
    glFinish();
  }
  App::open({.title = "bench", .hidden = true, .pictures = false});
}
BENCHMARK(PlainFrame)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

// The same measurement as PlainFrame, in a real town.
void FieldFrame(benchmark::State& state) {  // limit: under 8 ms at 540 by 960
  GameDriver driver;
  enterField(driver, town, fountainSquare);
  if (!App::open({.title = "bench", .hidden = true})) return state.SkipWithError("no window");
  driver.frames(2);
  for (auto _ : state) {
    App::step();
    glFinish();
  }
  App::open({.title = "bench", .hidden = true, .pictures = false});
}
BENCHMARK(FieldFrame)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

void TownInWeather(benchmark::State& state) {  // limit: under 8 ms at 540 by 960
  GameDriver driver;
  enterField(driver, town, fountainSquare);
  if (!App::open({.title = "bench", .hidden = true})) return state.SkipWithError("no window");
  // A number without an effect gives null and leaves the town as it is, so that run serves as a
  // comparison.
  if (const char* effect = weatherEffect(int(state.range(0)))) Templates::create(effect, World::find("WeatherBoad"));
  // Gives the effect time to unfold, so that its first, still sparse frames are not measured.
  driver.frames(30);
  for (auto _ : state) {
    App::step();
    glFinish();
  }
  App::open({.title = "bench", .hidden = true, .pictures = false});
}
BENCHMARK(TownInWeather)->DenseRange(0, 9)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

void DoorToFirstFrame(benchmark::State& state) {  // limit: under 100 ms
  GameDriver driver;
  enterField(driver, town, fountainSquare);
  if (!App::open({.title = "bench", .hidden = true})) return state.SkipWithError("no window");
  for (auto _ : state) {
    // The door leads back to the same spot of the same town, so every iteration does equal work.
    SceneChanger::nextField(town, fountainSquare.x, fountainSquare.y, 0);
    App::step();  // the last frame of the old field, and the load
    App::step();
    glFinish();
  }
  App::open({.title = "bench", .hidden = true, .pictures = false});
}
BENCHMARK(DoorToFirstFrame)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

/// Enters every field once, and reports the worst.
void WholeWorld(benchmark::State& state) {  // limits: a load under 150 ms, a frame under 8 ms, memory under 400 MB
  GameDriver driver;
  enterField(driver, town, fountainSquare);
  if (!App::open({.title = "bench", .hidden = true})) return state.SkipWithError("no window");
  // Runs the given number of frames and returns their total time, drawing included.
  const auto millisecondsOf = [](int frames) {
    const auto begin = std::chrono::steady_clock::now();
    for (int i = 0; i < frames; i++) {
      App::step();
      glFinish();
    }
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
  };
  constexpr int frames = 30;
  // Pairs compare by their first member, so std::max keeps the longest time together with the
  // scene it came from.
  std::pair<double, std::string> load, frame;
  for (auto _ : state)
    for (const std::string& scene : worldScenes()) {
      // A field with entrances is entered at its first one, as through a door; a scene without any
      // is opened directly.
      if (const auto entrances = MapFile::read(scene).entrances; entrances.empty())
        SceneChanger::goScene(scene);
      else
        SceneChanger::nextField(scene, entrances[0].place.x, entrances[0].place.y, 0);
      // Two steps, as in DoorToFirstFrame: the change with its load, then the first new frame.
      load = std::max(load, {millisecondsOf(2), scene});
      millisecondsOf(frames);  // the curtain opens
      // The mean of 30 frames, so a single slow one counts little: 38 ms among 29 frames of 2 ms
      // gives 96 / 30 = 3.2 ms.
      frame = std::max(frame, {millisecondsOf(frames) / frames, scene});
    }
  rusage usage{};
  getrusage(RUSAGE_SELF, &usage);
  // Linux reports the peak in kilobytes, hence the division. It is the peak of the whole process,
  // so benchmarks that ran earlier are included; run this one alone to judge the memory limit.
  state.SetLabel(fmt::format("load {:.0f} ms ({}), frame {:.1f} ms ({}), peak {} MB", load.first, load.second,
                             frame.first, frame.second, usage.ru_maxrss / 1024));
  App::open({.title = "bench", .hidden = true, .pictures = false});
}
BENCHMARK(WholeWorld)->Unit(benchmark::kSecond)->Iterations(1)->UseRealTime();

void FasterThanLife(benchmark::State& state) {  // limit: 20 times without pictures
  GameDriver driver;
  enterField(driver, room, start);
  driver.frames(60);
  // 600 ticks one way and 600 back, so the walk stays in the same part of the room in every
  // iteration.
  for (auto _ : state) driver.stick({1, 0.2f}, 600), driver.stick({-1, -0.2f}, 600);
  // Game seconds per real second. At 60 ticks a second, 1,200 ticks are 20 seconds of play; an
  // iteration that takes one second then reports 20.
  state.counters["times"] = benchmark::Counter(1200.0 / Time::fps(), benchmark::Counter::kIsIterationInvariantRate);
}
BENCHMARK(FasterThanLife)->Unit(benchmark::kMillisecond)->UseRealTime();

// Starts this same program again as a child with "--first-frame" and waits for it to end, so the
// time covers process start, first frame and exit. A new process is needed because this one has
// long been initialised.
void FirstFrame(benchmark::State& state) {  // limit: from the start of the empty game under 400 ms
  for (auto _ : state) {
    char program[] = "/proc/self/exe", only[] = "--first-frame";
    char* const arguments[] = {program, only, nullptr};
    pid_t child = 0;
    // Starts as a failure, so a child that could not be spawned is reported like one that ended
    // with an error.
    int status = 1;
    if (posix_spawn(&child, program, nullptr, nullptr, arguments, environ) == 0) waitpid(child, &status, 0);
    if (status != 0) return state.SkipWithError("no first frame");
  }
}
BENCHMARK(FirstFrame)->Unit(benchmark::kMillisecond)->UseRealTime();

void Reloads(benchmark::State& state) {  // limit: no growth over 1,000 reloads
  GameDriver driver;
  enterField(driver, room, start);
  const auto reload = [&] { Scenes::load(room), driver.frames(2); };
  // Fills whatever is kept from one load to the next, so that it does not count as growth.
  for (int i = 0; i < 20; i++) reload();
  // The bytes in use in the heap, not the memory held by the process, so freed blocks do not
  // count.
  const size_t before = mallinfo2().uordblks;
  for (auto _ : state)
    for (int i = 0; i < 1000; i++) reload();
  // Converted before subtracting, as unsigned numbers would wrap around if the heap had shrunk:
  // 4000 - 5000 must give -1000.
  state.counters["bytes_grown"] = double(mallinfo2().uordblks) - double(before);
}
// A single iteration, so the counter stands for exactly 1,000 reloads.
BENCHMARK(Reloads)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
