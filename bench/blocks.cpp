// A side-view stage full of blocks, with the whole game around it.
#include <benchmark/benchmark.h>

#include "drive/GameDriver.h"
#include "drive/SetScene.h"

namespace {

void RestingBlocksAndEnemies(benchmark::State& state) {  // limit: 5,000 blocks and 50 enemies under 2 ms
  constexpr const char* kinds[] = {"Special/ひび割れブロック",     "Special/アイテムブロック",
                                   "Special/くるりんブロック",     "Snow/氷モララブロック",
                                   "Switch/スイッチブロック青_裏", "Switch/ムーンブロック_裏",
                                   "Move/矢印ブロック_右",         "Special/クライムブロック"};
  constexpr int columns = 250, blocks = 5000, enemies = 50;
  GameDriver driver;
  enterField(driver, "FieldPracticeBlocks", {2.5f, 8.5f});
  const auto place = [box = World::find("CellBox")](const std::string& cell, int x, int y) {
    Templates::create("CustomMap/Cell/" + cell, box, {float(x + 50), float(y)});
  };
  for (int i = 0; i < blocks; i++) place(kinds[size_t(i) % std::size(kinds)], i % columns, i / columns * 3);
  for (int i = 0; i < enemies; i++) place("Enemy/ぽ", 100 + i % 5 * 10, i / 5 * 3 + 1);
  driver.frames(10);
  for (auto _ : state) World::step();
}
// Few enough ticks that no enemy reaches the end of its row.
BENCHMARK(RestingBlocksAndEnemies)->Unit(benchmark::kMillisecond)->Iterations(500);

}  // namespace
