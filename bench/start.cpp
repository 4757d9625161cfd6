// From the start of the game to its main menu, on the game's own clock and without pictures.
#include <benchmark/benchmark.h>

#include "drive/GameDriver.h"

namespace {

void begin(GameDriver& driver) {
  driver.untilScene("AudioInit");
  driver.press("YesNoPopupYesButton");
  driver.untilScene("MainMenu");
}

void NewPlayer(benchmark::State& state) {  // limit: 300 ms
  for (auto _ : state) {
    GameDriver driver;
    begin(driver);
  }
}
BENCHMARK(NewPlayer)->Unit(benchmark::kMillisecond)->UseRealTime();

void Again(benchmark::State& state) {  // limit: 300 ms
  const auto data = makeTemporaryFolder();
  {
    GameDriver first({.data = data});
    begin(first);
  }
  for (auto _ : state) GameDriver({.data = data}).untilScene("MainMenu");
  std::filesystem::remove_all(data);
}
BENCHMARK(Again)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
