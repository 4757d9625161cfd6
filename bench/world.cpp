// The scene tree on its own: lookups, life of many objects, memory over reloads.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "engine/Engine.h"

namespace {

void Finds(benchmark::State& state) {  // limit: 10,000 finds under 1 ms
  World::reset();
  // The names are all different, so exactly one of the 5,000 objects matches the name looked up
  // below.
  for (int i = 0; i < 5000; i++) GameObject::make("物" + std::to_string(i));
  for (auto _ : state)
    for (int i = 0; i < 10000; i++) benchmark::DoNotOptimize(World::find("物4321"));
}
BENCHMARK(Finds)->Unit(benchmark::kMillisecond);

class Part : public Component {
public:
  void tick() override {}
};

const DefineTemplate thing("Bench/Thing", [](GameObject& root) { root.add<Part>(); });

void TemplateObjects(benchmark::State& state) {  // limit: 10,000 made and destroyed under 100 ms
  World::reset();
  auto box = GameObject::make("box");
  for (auto _ : state) {
    std::vector<Ref<GameObject>> made;
    for (int i = 0; i < 10000; i++) made.push_back(Templates::create("Bench/Thing", box));
    // Both steps lie inside the timed loop, so the limit covers what they do with the 10,000
    // objects as well as the calls to create and destroy.
    World::step();
    for (auto& object : made) object->destroy();
    World::step();
  }
}
BENCHMARK(TemplateObjects)->Unit(benchmark::kMillisecond);

const DefineScene scene("Bench", [] {
  for (int i = 0; i < 200; i++) GameObject::make("thing" + std::to_string(i))->add<Part>();
});

void SceneReloads(benchmark::State& state) {  // limit: no growth over 1,000 reloads
  World::reset();
  const auto reload = [] { Scenes::load("Bench"), World::step(); };
  // The first reloads may fill caches that stay, so they run before the memory is first read and
  // don't count as growth.
  for (int i = 0; i < 20; i++) reload();
  const size_t before = mallinfo2().uordblks;
  for (auto _ : state)
    for (int i = 0; i < 1000; i++) reload();
  state.counters["bytes_grown"] = double(mallinfo2().uordblks) - double(before);
}
// One iteration, since bytes_grown is read once after the whole loop: more of them would sum
// several thousand reloads.
BENCHMARK(SceneReloads)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
