#include <cstdio>
#include <exception>

#include "game/Game.h"

int main() {
  try {
    const Game game({});
    engine::App::run();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
