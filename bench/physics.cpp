// What the physics costs a tick; the limits are those of a stage full of objects.
#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/map/TileCollider.h"
#include "engine/physics/Contact.h"

namespace {

// Times World::step on crowded worlds. stage and largeMap reset the shared World before they fill
// it, so they have to run before walkers or balls are added. thing puts a Listener beside each
// collider, which makes the contact callbacks part of the measured cost. walk then moves its
// walkers and steps in the timed loop.
class Listener : public Component {
public:
  int count = 0;
  void contactEnter(const Contact&) override { count++; }
  void contactStay(const Contact&) override { count++; }
};

Ref<GameObject> thing(Vec2 at, bool trigger, const BodyType* body = nullptr) {
  auto object = GameObject::make("thing");
  object->setPosition(at);
  if (body) {
    const auto added = object->add<Body>();
    added->type = *body;
    added->gravityScale = 0;
    added->freezeRotation = true;
  }
  object->add<BoxCollider>()->trigger = trigger;
  object->add<Listener>();
  return object;
}

void stage(int count, const BodyType* body) {
  World::reset();
  Time::setFps(60);
  // Object 251 stands at (1, 3), since i / 250 is an integer division. 5,000 objects make 20 rows
  // up to y = 57, and 1,000 of them are triggers.
  for (int i = 0; i < count; i++) thing({float(i % 250), float(i / 250) * 3}, i % 5 == 0, body);
  World::step();
  World::step();
}

/// Moves `count` walkers through the stage.
void walk(benchmark::State& state, int count) {
  std::vector<Ref<GameObject>> walkers;
  const BodyType dynamic = BodyType::Dynamic;
  for (int i = 0; i < count; i++) {
    walkers.push_back(thing({float(i % 60) * 4, float(i / 60) * 3 + 1.5f}, false, &dynamic));
    auto foot = GameObject::make("foot", walkers.back());
    foot->add<BoxCollider>()->trigger = true;
    foot->add<Listener>();
  }
  float way = 0.1f;
  for (auto _ : state) {
    for (const auto& walker : walkers) walker->setPosition(walker->position() + Vec3{way, 0, 0});
    // All walkers turn together once the first, which starts at x = 0, is more than 3 away. The
    // empty() test comes first because walk is also called with 0 walkers, where walkers[0]
    // doesn't exist.
    if (walkers.empty() || std::abs(walkers[0]->position().x) > 3) way = -way;
    World::step();
  }
}

void RestingStage(benchmark::State& state) {  // limit: 5,000 objects under 1 ms
  stage(5000, nullptr);
  walk(state, 0);
}
BENCHMARK(RestingStage)->Unit(benchmark::kMillisecond);

void RestingStageOfBodies(benchmark::State& state) {  // limit: 5,000 objects under 1 ms
  const BodyType fixed = BodyType::Static;
  stage(5000, &fixed);
  walk(state, 0);
}
BENCHMARK(RestingStageOfBodies)->Unit(benchmark::kMillisecond);

void BodiesAtRest(benchmark::State& state) {  // limit: 1,000 dynamic bodies that touch each other under 1 ms
  const BodyType dynamic = BodyType::Dynamic;
  stage(1000, &dynamic);
  walk(state, 0);
}
BENCHMARK(BodiesAtRest)->Unit(benchmark::kMillisecond);

void BusyStage(benchmark::State& state) {  // limit: 5,000 objects and 200 walkers under 2 ms
  stage(5000, nullptr);
  walk(state, 200);
}
BENCHMARK(BusyStage)->Unit(benchmark::kMillisecond);

void FastBodies(benchmark::State& state) {  // limit: 5,000 objects and ten fast bodies under 3 ms
  stage(5000, nullptr);
  std::vector<Ref<GameObject>> balls;
  const BodyType dynamic = BodyType::Dynamic;
  for (int i = 0; i < 10; i++) balls.push_back(thing({float(i * 20), 70}, false, &dynamic));
  float speed = 100;
  for (auto _ : state) {
    for (const auto& ball : balls) ball->get<Body>()->velocity = {speed, 0};
    // At 60 ticks a second, speed 100 is about 1.7 units a tick. The change of sign after each
    // tick keeps the balls near their start.
    speed = -speed;
    World::step();
  }
}
BENCHMARK(FastBodies)->Unit(benchmark::kMillisecond);

/// A map of 400 by 400 cells, a third of them walls in rows.
Ref<TileLayer> largeMap() {
  World::reset();
  const auto map = GameObject::make("map")->add<TileMap>();
  auto kind = std::make_shared<TileKind>();
  kind->shapes = {Convex::box({0, 0}, {1, 1})};
  map->kinds = {nullptr, kind};
  std::vector<uint32_t> tiles(400 * 400);
  // The values are indices into map->kinds: 0 is the empty kind, 1 the box. Index 1200 starts row
  // 3 and gives 1; 1204 is divisible by 7 and leaves a gap.
  for (size_t i = 0; i < tiles.size(); i++) tiles[i] = i / 400 % 3 == 0 && i % 7 != 0;
  const auto layer = GameObject::make("walls", map->object())->add<TileLayer>();
  layer->fill({0, 0}, 400, 400, tiles);
  layer->object().add<TileCollider>();
  World::step();
  return layer;
}

void WalkersOnALargeMap(benchmark::State& state) {  // limit: 200 walkers under 2 ms
  largeMap();
  walk(state, 200);
}
BENCHMARK(WalkersOnALargeMap)->Unit(benchmark::kMillisecond);

void RemovedTile(benchmark::State& state) {  // limit: 5 ms
  const auto layer = largeMap();
  bool there = false;
  for (auto _ : state) {
    // Cell (200, 201) has index 80600, in a wall row and not in a gap, so it starts filled.
    // exchange returns the old value: the first round clears the cell, the next fills it again.
    layer->set({200, 201}, std::exchange(there, !there));
    World::step();
  }
}
BENCHMARK(RemovedTile)->Unit(benchmark::kMillisecond);

}  // namespace
