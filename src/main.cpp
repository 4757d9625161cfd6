#include "engine/App.h"
#include "engine/Engine.h"

namespace {

constexpr const char* firstScene = "Start";

}  // namespace

int main() {
  if (!App::open({.title = "タビロン"})) return 1;
  Scenes::load(firstScene);
  App::run();
}
