// The battle scene: a busy frame, and input latency.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "core/status/Possessions.h"
#include "drive/BattleFile.h"
#include "drive/GameDriver.h"
#include "model/BattlePopup.h"
#include "model/CharaBox.h"

namespace {

// One fighter on each side and a fixed seed, shared by both benchmarks so that they start from the
// same battle.
const nlohmann::json battle = {{"seed", 1},
                               {"mode", 1},
                               {"weather", {{"kind", 1}, {"turns", 99}}},
                               {"me", {{{"chara", "Chara00001"}, {"lv", 30}}}},
                               {"target", {{{"chara", "Chara00007"}, {"lv", 30}}}}};

// A scene with nothing but a canvas, so that little besides the battle is measured.
const DefineScene room("BenchRoom", [] { GameObject::make("Canvas"); });

void BusyFrame(benchmark::State& state) {  // limit: 8 ms
  GameDriver driver({.firstScene = "BenchRoom"});
  openBattle(driver, battle);
  driver.frames(20);
  if (!App::open({.title = "bench", .hidden = true})) return state.SkipWithError("no window");
  CharaBase& chara = *CommonStatus::charaBox->battleEnemys->front();
  int frame = 0;
  for (auto _ : state) {
    // Ten new popups at frames 0, 24, 48 and so on. Their creation is not timed, but the frames
    // that show them are.
    if (frame++ % 24 == 0) {
      state.PauseTiming();
      for (int i = 0; i < 10; i++) createBattlePopup(chara, "Battle/Fluct", "ちから-10%", {});
      state.ResumeTiming();
    }
    App::step();
    // Waits until the drawing is done; without it the time could end while commands are still
    // queued.
    glFinish();
  }
  // Reopens without pictures, for the benchmarks that follow in this process.
  App::open({.title = "bench", .hidden = true, .pictures = false});
}
BENCHMARK(BusyFrame)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

void FramesToMotion(benchmark::State& state) {  // limit: 1 frame after the finger lifts
  int frames = 0;
  for (auto _ : state) {
    GameDriver driver({.firstScene = "BenchRoom"});
    openBattle(driver, battle);
    driver.frames(20);
    driver.press("TatakauButton");
    const auto rests = [] {
      return World::find("Mikata")->position() == Vec3() && World::find("Enemy")->position() == Vec3() &&
             !World::find("MessageText");
    };
    driver.press("Waza0");
    // Starts at 1, so motion already visible after the press counts as 1, and each further frame
    // of rest adds one.
    for (frames = 1; rests(); frames++) driver.frames(1);
  }
  state.counters["frames"] = frames;
}
// The result is the counter, not the time, so one iteration is enough.
BENCHMARK(FramesToMotion)->Iterations(1);

}  // namespace
