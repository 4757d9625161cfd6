#include <csignal>
#include <cstdio>
#include <exception>

#include "game/Game.h"

int main() {
  try {
    const Game game({});
    // SDL ends the game in order at SIGTERM; closing the terminal sends SIGHUP, which `nohup` ignores.
    if (std::signal(SIGHUP, SIG_IGN) != SIG_IGN) std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
    engine::App::run();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
