// The item list and the dex of a player who has everything, without drawing.
#include <benchmark/benchmark.h>

#include "catalogue/Catalogue.h"
#include "core/status/Possessions.h"
#include "drive/GameDriver.h"
#include "engine/Strings.h"
#include "model/ItemBox.h"
#include "online/ZukanFunc.h"
#include "screens/zukan/ZukanListScript.h"

namespace {

struct Collector {
  GameDriver driver;
  Collector() {
    driver.untilScene("AudioInit");
    for (const Name className : catalogue::classNames<ItemRow>())
      CommonStatus::itemBox->addItem(*ItemBase::create(className, 99));
    const auto names = catalogue::classNames<CharaRow>();
    for (const char* key : {ZukanFunc::KEY_FOUND_CHARAS, ZukanFunc::KEY_COLLECTED_CHARAS})
      ZukanFunc::writeAll(text::join({names.begin(), names.end()}, ","), key);
  }
  void open(const char* scene) {
    Scenes::load(scene);
    driver.frames(3);
  }
};

/// The item screens include the write test of all save files.
void OpenFullList(benchmark::State& state, const char* scene) {  // limit: 50 ms
  Collector player;
  for (auto _ : state) player.open(scene);
}
BENCHMARK_CAPTURE(OpenFullList, Item, "Item")->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(OpenFullList, ItemGousei, "ItemGousei")->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(OpenFullList, Zukan, "Zukan")->Unit(benchmark::kMillisecond)->UseRealTime();

/// The longest frame while a page fills with twenty figures that were not shown before.
void TurnDexPage(benchmark::State& state) {  // limit: 33 ms
  using Clock = std::chrono::steady_clock;
  Collector player;
  player.open("Zukan");
  for (auto _ : state) {
    std::chrono::duration<double> longest{};
    for (int frame = 0; frame < 12; frame++) {
      const auto start = Clock::now();
      if (frame == 0) World::any<ZukanListScript>()->pushRightButton();
      player.driver.frames(1);
      longest = std::max<std::chrono::duration<double>>(longest, Clock::now() - start);
    }
    state.SetIterationTime(longest.count());
  }
}
BENCHMARK(TurnDexPage)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(22);

}  // namespace
