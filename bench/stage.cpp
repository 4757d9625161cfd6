// A user stage at the editor's full budget, with the whole game around it.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "drive/StageFile.h"
#include "editor/FieldCustomMainScript.h"
#include "editor/StageRecord.h"
#include "editor/StageSource.h"
#include "editor/objects/CellItem.h"

namespace {

constexpr int fullBudget = 7000;

/// Fifty walkers, then coins, cracked blocks and plain blocks in 30 rows up to the budget. The view is full of them.
StageData fullStage() {
  std::string source = "background 13\nat 8 16 S\nat 0 40 G\n";
  for (int i = 0; i < 50; i++) source += fmt::format("at {} 16 E1\n", 100 + 2 * i);
  CustomMapDetail sofar(CustomMapMode::Edit);
  stageRecord::read(compileStage(source), sofar);
  for (int i = 0, cost = sofar.totalCost; cost < fullBudget; i++) {
    const int x = i / 30, y = i % 30 + (i % 30 > 15 ? 2 : 0);
    const char* id = y == 18 && x < 100 ? "C" : y < 6 ? "2" : "1";
    source += fmt::format("at {} {} {}\n", x, y, id);
    cost += findCellItem(id)->cost;
  }
  return compileStage(source);
}

/// While one exists, frames are drawn at 540 by 960.
struct Drawing {
  Drawing() {
    if (!App::open({.title = "bench", .width = 540, .height = 960, .hidden = true}))
      throw std::runtime_error("no window");
  }
  ~Drawing() { App::open({.title = "bench", .hidden = true, .pictures = false}); }
};

void retry(GameDriver& driver) {
  FieldCustomMainScript::find()->SkipCountDownReload();
  driver.frames(2);
}

void FullStageLoads(benchmark::State& state) {  // limit: 300 ms
  GameDriver driver;
  const StageData record = fullStage();
  openStage(driver, record, CustomMapMode::Play);
  const Drawing drawing;
  for (auto _ : state) openStage(driver, record, CustomMapMode::Play);
  state.counters["objects"] = double(FieldCustomMainScript::find()->detail().CustomCellList.size());
}
BENCHMARK(FullStageLoads)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(10);

void FullStageRetries(benchmark::State& state) {  // limit: 300 ms each, and no growth over 200
  GameDriver driver;
  openStage(driver, fullStage(), CustomMapMode::Play);
  const Drawing drawing;
  for (int i = 0; i < 10; i++) retry(driver);
  const size_t before = mallinfo2().uordblks;
  for (auto _ : state) retry(driver);
  state.counters["bytes_grown"] = double(mallinfo2().uordblks) - double(before);
}
BENCHMARK(FullStageRetries)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(200);

void FullStageFrame(benchmark::State& state, CustomMapMode mode) {  // limit: 16 ms
  GameDriver driver;
  openStage(driver, fullStage(), mode);
  driver.frames(100);
  const Drawing drawing;
  driver.frames(2);
  if (mode == CustomMapMode::Play) driver.keyDown("right");
  for (auto _ : state) {
    App::step();
    glFinish();
  }
}
BENCHMARK_CAPTURE(FullStageFrame, play, CustomMapMode::Play)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->Iterations(200);
BENCHMARK_CAPTURE(FullStageFrame, edit, CustomMapMode::Edit)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->Iterations(200);

}  // namespace
