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

// Writes stages as source text, compiles them and times the game as it loads, retries, plays and
// edits them. fullStage adds up item costs until they reach this budget, while CrowdFrame places a
// fixed number of each item instead. The driver has to exist before a stage is opened, and Drawing
// comes after that, so the first opening is done without a window.
constexpr int fullBudget = 7000;

/// Fifty walkers, then coins, cracked blocks and plain blocks in 30 rows up to the budget. The view is full of them.
StageData fullStage() {
  std::string source = "background 13\nat 8 16 S\nat 0 40 G\n";
  for (int i = 0; i < 50; i++) source += fmt::format("at {} 16 E1\n", 100 + 2 * i);
  CustomMapDetail sofar(CustomMapMode::Edit);
  // The start, goal and walkers cost something too, so they are compiled first and the count
  // begins at their total.
  stageRecord::read(compileStage(source), sofar);
  for (int i = 0, cost = sofar.totalCost; cost < fullBudget; i++) {
    // Heights 16 and 17 stay free as a corridor for the start and the walkers, which are at 16.
    // For i = 46, x is 1 and i % 30 is 16, so y becomes 18 and the item a coin.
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
  // Memory that is taken once and then kept should be in place before the first reading, or it
  // would count as growth.
  for (int i = 0; i < 10; i++) retry(driver);
  const size_t before = mallinfo2().uordblks;
  for (auto _ : state) retry(driver);
  // Both readings are unsigned, so they are converted before the subtraction; a heap that shrank
  // would otherwise wrap to a huge number.
  state.counters["bytes_grown"] = double(mallinfo2().uordblks) - double(before);
}
BENCHMARK(FullStageRetries)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(200);

void FullStageFrame(benchmark::State& state, CustomMapMode mode) {  // limit: 16 ms
  GameDriver driver;
  openStage(driver, fullStage(), mode);
  driver.frames(100);
  const Drawing drawing;
  // Two drawn frames before the timing keep the cost of the first drawing out of it.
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

/// As many of each row as the editor takes, with all options at their ends, side by side.
void CrowdFrame(benchmark::State& state, std::vector<const char*> ids, int most) {  // limit: 33 ms
  GameDriver driver;
  std::string source = "at 0 1 S\nat 600 1 G\n";
  for (int x = -5; x < 100; x++) source += fmt::format("at {} 0 1\n", x);
  InitCellItemList(true);
  for (int next = 0; const char* id : ids) {
    const auto row = findCellItem(id);
    std::string options;
    // An item without Syousai gets an empty list and so no options. back() needs at least one
    // label in each option.
    for (const auto& option : row->Syousai ? row->Syousai->numOptions : CellItemSyousai::Options())
      options += fmt::format(" \"{}={}\"", option->Label, option->labels().back());
    // next runs on across the ids, so no two items share a cell. Sixty fit in a row from x = 2:
    // number 59 is at (61, 1), number 60 at (2, 2).
    for (int i = 0; i < most; i++, next++)
      source += fmt::format("at {} {} {}{}\n", 2 + next % 60, 1 + next / 60, id, options);
  }
  openStage(driver, compileStage(source), CustomMapMode::Play);
  driver.frames(150);
  for (auto _ : state) driver.frames(1);
}
BENCHMARK_CAPTURE(CrowdFrame, screws, {"W9", "W9t", "W9h", "W9l"}, 50)->Unit(benchmark::kMillisecond)->Iterations(60);
BENCHMARK_CAPTURE(CrowdFrame, mixture, {"W9", "M61", "M33", "M4", "AN1", "E13"}, 50)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(60);
BENCHMARK_CAPTURE(CrowdFrame, rods, {"M61"}, 100)->Unit(benchmark::kMillisecond)->Iterations(60);
BENCHMARK_CAPTURE(CrowdFrame, loose_blocks, {"AN1"}, 500)->Unit(benchmark::kMillisecond)->Iterations(60);
BENCHMARK_CAPTURE(CrowdFrame, mushrooms, {"KNK1"}, 500)->Unit(benchmark::kMillisecond)->Iterations(60);

}  // namespace
