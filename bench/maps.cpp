// Large maps: how long a scene takes to stand.
#include <benchmark/benchmark.h>

#include "engine/App.h"
#include "engine/Engine.h"
#include "engine/map/MapFile.h"
#include "engine/map/TileRenderer.h"

namespace {

std::string largeMap() {
  json map = {{"width", 400}, {"height", 400}, {"tilewidth", 16}, {"tileheight", 16}, {"layers", json::array()}};
  map["tilesets"] = {
      {{"firstgid", 1}, {"tilewidth", 16}, {"tileheight", 16}, {"tilecount", 40}, {"image", "art/Tiles/Meadow.png"}}};
  for (int layer = 0; layer < 6; layer++) {
    std::vector<int> tiles(400 * 400);
    for (size_t i = 0; i < tiles.size(); i++) tiles[i] = i * 7919 % 11 < 4 ? int(i % 40) + 1 : 0;
    map["layers"].push_back({{"type", "tilelayer"}, {"name", "layer"}, {"data", tiles}});
  }
  map["layers"][0]["properties"] = {{{"name", "collider"}, {"value", "solid"}}};
  for (int i = 0; i < 300; i++)
    map["layers"].push_back({{"type", "objectgroup"},
                             {"name", "box"},
                             {"objects", {{{"id", i}, {"x", i * 16}, {"y", 0}, {"width", 16}, {"height", 16}}}}});
  return map.dump();
}

/// While it lives, "large" is the only map.
struct LargeMap {
  LargeMap() {
    setMapTexts([text = largeMap()](const std::string& file) -> std::optional<std::string> {
      if (file == "large.tmj") return text;
      return {};
    });
  }
  ~LargeMap() { setMapTexts({}); }
};

void Load(benchmark::State& state) {  // limit: 400 by 400 cells in 6 layers under 100 ms
  const LargeMap map;
  for (auto _ : state) {
    Scenes::load("large");
    World::step();
    World::step();
  }
}
BENCHMARK(Load)->Unit(benchmark::kMillisecond);

/// Without the window's own work: what the tiles in sight cost to gather.
void Draw(benchmark::State& state) {  // limit: a screen of 15 by 27 tiles in 6 layers under 1 ms
  const LargeMap map;
  Scenes::load("large");
  World::step();
  const View view{Mat4::orthographic(0, 15, 0, 27, -1, 1), {900, 1600}};
  App::open({.title = "bench", .hidden = true});
  Batch batch;
  for (auto _ : state) {
    for (const auto& layer : World::all<TileRenderer>()) {
      Painter painter(batch, view);
      layer->draw(painter);
    }
    state.counters["tiles"] = double(batch.pieces());
    batch = Batch();
  }
}
BENCHMARK(Draw)->Unit(benchmark::kMillisecond);

}  // namespace
