#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "core/art/Art.h"
#include "game/Game.h"
#include "game/Product.h"

int main(int count, char** arguments) {
  nameProduct();
  // The benchmark of the first frame times this program from outside.
  if (count > 1 && std::string_view(arguments[1]) == "--first-frame") {
    const Game game({.app = {.title = "bench", .width = 900, .height = 1600, .hidden = true}});
    engine::App::step();
    glFinish();
    std::_Exit(0);
  }
  registerArt();
  benchmark::Initialize(&count, arguments);
  benchmark::RunSpecifiedBenchmarks();
}
