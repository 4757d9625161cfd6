// A side-view stage full of blocks, with the whole game around it.
#include <benchmark/benchmark.h>

#include "drive/GameDriver.h"
#include "drive/SetScene.h"

namespace {

/// Beside the map.
void place(const std::string& cell, int x, int y) {
  Templates::create("CustomMap/Cell/" + cell, World::find("CellBox"), {float(x + 50), float(y)});
}

void RestingBlocksAndEnemies(benchmark::State& state) {  // limit: 5,000 blocks and 50 enemies under 2 ms
  constexpr const char* kinds[] = {"Special/ひび割れブロック",     "Special/アイテムブロック",
                                   "Special/くるりんブロック",     "Snow/氷モララブロック",
                                   "Switch/スイッチブロック青_裏", "Switch/ムーンブロック_裏",
                                   "Move/矢印ブロック_右",         "Special/クライムブロック"};
  constexpr int columns = 250, blocks = 5000, enemies = 50;
  GameDriver driver;
  enterField(driver, "FieldPracticeBlocks", {2.5f, 8.5f});
  for (int i = 0; i < blocks; i++) place(kinds[size_t(i) % std::size(kinds)], i % columns, i / columns * 3);
  for (int i = 0; i < enemies; i++) place("Enemy/ぽ", 100 + i % 5 * 10, i / 5 * 3 + 1);
  driver.frames(10);
  for (auto _ : state) World::step();
}
// Few enough ticks that no enemy reaches the end of its row.
BENCHMARK(RestingBlocksAndEnemies)->Unit(benchmark::kMillisecond)->Iterations(500);

void LongTune(benchmark::State& state) {  // limit: 3,000 notes on a staff under 2 ms
  GameDriver driver;
  enterField(driver, "FieldPracticeBlocks", {2.5f, 8.5f});
  place("Sound/線譜", 0, 50);
  place("Sound/再生線", -2, 50);
  for (int i = 0; i < 3000; i++) place("Sound/ノート_ピアノ", i / 3, 40 + i * 7 % 24);
  driver.frames(10);
  for (auto _ : state) World::step();
}
BENCHMARK(LongTune)->Unit(benchmark::kMillisecond)->Iterations(500);

}  // namespace
