// A stage of the shooter, full of shots.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "drive/GameDriver.h"
#include "engine/App.h"
#include "engine/Numbers.h"
#include "minigame/TaviShotPlayerScript.h"
#include "minigame/stages/Parts.h"

namespace {

/// Replaces the beams that have left the screen or hit something.
void fillUp(const Ref<GameObject>& box, size_t count) {
  using shooter::airspace;
  // Counting starts at the beams still there, so only the missing ones are made. With 480 left,
  // 480 to 499 are added, and the five indices divisible by 4 become big orbs.
  for (size_t i = box->rawChildren().size(); i < count; i++) {
    const Vec2 place{random::range(airspace.left, airspace.right), random::range(airspace.bottom, airspace.top)};
    Templates::create(i % 4 ? "TaviShot/Beam/Orb" : "TaviShot/Beam/BigOrb", box, place)
        ->setAngle(random::range(0.f, 360.f));
  }
}

void ShooterFrame(benchmark::State& state) {  // limit: 500 beams under 8 ms at 540 by 960
  GameDriver driver;
  driver.untilScene("AudioInit");
  // The number is padded to five digits: 2 loads TaviShotStage00002, and 10000 fits as it is.
  Scenes::load(fmt::format("TaviShotStage{:05}", state.range(0)));
  driver.frames(500);
  if (!App::open({.title = "bench", .hidden = true})) return state.SkipWithError("no window");
  driver.frames(2);
  const auto box = GameObject::make("Beams");
  const auto ship = TaviShotPlayerScript::find();
  for (auto _ : state) {
    // Restored before each frame, so that hits can't add up over the run and end the stage.
    ship->currentHp = 20;
    fillUp(box, 500);
    App::step();
    glFinish();
  }
  App::open({.title = "bench", .hidden = true, .pictures = false});
}
BENCHMARK(ShooterFrame)
    ->DenseRange(0, 2)
    ->Arg(10000)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();

}  // namespace
