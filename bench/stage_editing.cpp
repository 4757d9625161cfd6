// The editor on a stage at the full cost limit, with every capacity item.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "drive/GameDriver.h"
#include "drive/StageFile.h"
#include "editor/StageSource.h"
#include "editor/edit/RangeTool.h"
#include "engine/App.h"

namespace {

constexpr int columns = 100, rows = 69;

/// A solid field of blocks around the cursor, which leaves room in the budget for one more row.
StageEditor& editFullStage(GameDriver& driver) {
  std::string source = fmt::format("id Bench\ngrid {} {}\n", -columns / 2, -rows / 2);
  for (int y = 0; y < rows; y++) source += std::string(columns, '#') + "\n";
  openStage(driver, compileStage(source), CustomMapMode::Edit);
  StageEditor& editor = *World::any<StageEditor>();
  editor.detail().totalCostMax = 7000;
  return editor;
}

/// In every frame the cursor steps, and an object is deleted and another put. The argument is the camera's distance.
void EditFrame(benchmark::State& state) {  // limit: 16 ms at 540 by 960
  GameDriver driver;
  StageEditor::editCameraZoomZ = -float(state.range(0));
  StageEditor& editor = editFullStage(driver);
  if (!App::open({.title = "bench", .hidden = true})) return state.SkipWithError("no window");
  driver.frames(5);
  int frame = 0;
  for (auto _ : state) {
    editor.cursorMove({frame++ / 20 % 2 ? -1.0f : 1.0f, 0});
    editor.pushPutButton(StageEditor::EditButtonType::Yellow);
    editor.pushPutButton(StageEditor::EditButtonType::Red);
    App::step();
    glFinish();
  }
  StageEditor::editCameraZoomZ = -30;
  App::open({.title = "bench", .hidden = true, .pictures = false});
}
BENCHMARK(EditFrame)->Arg(30)->Arg(100)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

void EditRangeMove(benchmark::State& state) {  // 1,000 objects, in the one frame of the press
  GameDriver driver;
  StageEditor& editor = editFullStage(driver);
  RangeTool& range = *World::any<RangeTool>();
  range.toggle();
  Vec2 from{-50, -34}, to{-50, 100};
  for (auto _ : state) {
    editor.setCursorPos(from);
    range.decide();
    editor.setCursorPos(from + Vec2{columns - 1, 9});
    range.decide();
    range.decide();
    editor.setCursorPos(to);
    range.decide();
    std::swap(from, to);
  }
}
BENCHMARK(EditRangeMove)->Unit(benchmark::kMillisecond);

}  // namespace
