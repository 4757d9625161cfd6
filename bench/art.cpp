// Pictures drawn from their names. Limit: 2 ms each on average, for every kind.
#include <benchmark/benchmark.h>

#include "core/art/Art.h"
#include "engine/Picture.h"

namespace {

// The running number becomes part of the name, so each iteration of a run asks for another
// picture: "AA/タビ0世", then "AA/タビ1世". The static registers the art at the first call, before the
// first load, and later calls skip it.
void Pictures(benchmark::State& state, const char* before, const char* after) {
  static bool once = (registerArt(), true);
  benchmark::DoNotOptimize(once);
  int number = 0;
  for (auto _ : state) benchmark::DoNotOptimize(engine::pictures::load(before + std::to_string(number++) + after));
}
BENCHMARK_CAPTURE(Pictures, Creatures, "AA/タビ", "世")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Pictures, People, "CharaChip/", "チップ")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Pictures, Items, "Item/武器/", "の剣")->Unit(benchmark::kMillisecond);

// Asks for one fixed name in every iteration, unlike the numbered pictures above.
void Sheets(benchmark::State& state, const char* name) {
  for (auto _ : state) benchmark::DoNotOptimize(engine::pictures::load(name));
}
BENCHMARK_CAPTURE(Sheets, Tiles, "Tiles/Meadow")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Sheets, Scenery, "Scenery/meadow")->Unit(benchmark::kMillisecond);

}  // namespace
