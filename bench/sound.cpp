// The cost of sound during play, and of a sound's first use.
#include <benchmark/benchmark.h>

#include "engine/sound/Mixer.h"
#include "engine/sound/Sound.h"

namespace {

using namespace engine::sound;

void OneSecondOfMusic(benchmark::State& state) {  // limit: 40 ms
  Mixer mixer(1);
  mixer.playMusic(score("LastBattleBGM"), 0);
  std::vector<float> out(2 * 1024);
  for (auto _ : state)
    for (int frames = 0; frames < rate; frames += 1024) mixer.mix(out.data(), 1024);
}
BENCHMARK(OneSecondOfMusic)->Unit(benchmark::kMillisecond);

void FirstTimeOfAnEffect(benchmark::State& state) {  // limit: 20 ms
  const Recipe& found = *recipe("全回復音");
  for (auto _ : state) benchmark::DoNotOptimize(renderEffect(found));
}
BENCHMARK(FirstTimeOfAnEffect)->Unit(benchmark::kMillisecond);

void PlayOnTheEngineClock(benchmark::State& state) {  // limit: 1 us
  open({.clock = Options::Clock::Engine});
  for (auto _ : state) {
    Music::play("TaisenBGM");
    Effects::play("決定音1");
  }
}
BENCHMARK(PlayOnTheEngineClock);

}  // namespace
