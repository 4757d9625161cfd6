// From the start of the game to its main menu, on the game's own clock and without pictures.
#include <benchmark/benchmark.h>

#include "drive/Kit.h"

namespace {

void begin(Kit& kit) {
  kit.untilScene("AudioInit");
  kit.press("YesNoPopupYesButton");
  kit.untilScene("MainMenu");
}

void NewPlayer(benchmark::State& state) {  // limit: 300 ms
  for (auto _ : state) {
    Kit kit;
    begin(kit);
  }
}
BENCHMARK(NewPlayer)->Unit(benchmark::kMillisecond)->UseRealTime();

void Again(benchmark::State& state) {  // limit: 300 ms
  Kit kit;
  begin(kit);
  for (auto _ : state) {
    kit.restart();
    kit.untilScene("MainMenu");
  }
}
BENCHMARK(Again)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

BENCHMARK_MAIN();
