// The menus of a player who owns every creature.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "catalogue/Catalogue.h"
#include "core/SceneChanger.h"
#include "core/status/Possessions.h"
#include "drive/GameDriver.h"
#include "model/CharaBox.h"
#include "screens/creatures/TemochiCharaListScript.h"

namespace {

void ownAll() {
  CharaList& owned = CommonStatus::charaBox->charas;
  owned.clear();
  for (const Name className : catalogue::classNames<CharaRow>())
    owned.push_back(CharaBase::create(className, 1 + int64_t(owned.size() % 100)));
}

/// From the scene change to the first drawn frame. Each run opens another page, whose pictures are not loaded yet.
void OpenCreatureList(benchmark::State& state) {  // limit: 50 ms
  GameDriver driver;
  driver.untilScene("AudioInit");
  ownAll();
  if (!App::open({.title = "bench", .width = 540, .height = 960, .hidden = true}))
    return state.SkipWithError("no window");

  // The other rows appear, and draw their creatures, in the frames that follow.
  constexpr int entryFrames = 10;
  std::chrono::duration<double, std::milli> entering{};
  for (auto _ : state) {
    state.PauseTiming();
    SceneChanger::goScene("MainMenu");
    driver.frames(2);
    glFinish();
    state.ResumeTiming();
    SceneChanger::goScene("Temochi");
    driver.frames(2);
    glFinish();
    state.PauseTiming();
    for (int frame = 0; frame < entryFrames; frame++) {
      const auto begin = std::chrono::steady_clock::now();
      driver.frames(1);
      glFinish();
      entering += std::chrono::steady_clock::now() - begin;
    }
    TemochiCharaListScript::pages.turn(1);
    state.ResumeTiming();
  }
  state.counters["creatures"] = double(CommonStatus::charaBox->charas.size());
  state.counters["entry_frame_ms"] = entering.count() / entryFrames / double(state.iterations());
  App::open({.title = "bench", .hidden = true, .pictures = false});
}
BENCHMARK(OpenCreatureList)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime()->Iterations(101);

/// A second in which nothing changes: its processor time is what the menu takes of a core.
void StillMenu(benchmark::State& state, const char* scene) {  // limit: 50 ms
  GameDriver driver;
  driver.untilScene("AudioInit");
  ownAll();
  SceneChanger::goScene(scene);
  driver.frames(90);
  if (!App::open({.title = "bench", .width = 540, .height = 960, .hidden = true}))
    return state.SkipWithError("no window");
  driver.frames(2);
  for (auto _ : state) {
    driver.frames(Time::fps());
    glFinish();
  }
  App::open({.title = "bench", .hidden = true, .pictures = false});
}
BENCHMARK_CAPTURE(StillMenu, party, "Bouken")->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();
BENCHMARK_CAPTURE(StillMenu, creatures, "Temochi")->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();

}  // namespace
