#include "game/Game.h"

#include <stdexcept>

#include "core/art/Art.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/World.h"
#include "engine/device/Clock.h"
#include "engine/net/Http.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Input.h"
#include "model/BattlePopup.h"
#include "model/Doors.h"
#include "service/Service.h"

using namespace engine;

namespace {

/// What belongs to the process, not to one game in it.
void joinOnce() {
  static const bool joined = [] {
    registerArt();
    Input::listen();
    modelDoors.popup = createBattlePopup;
    return true;
  }();
  (void)joined;
}

}  // namespace

Game::Game(const Options& options) {
  if (options.driven) {
    Clock::set(Clock::now());
    Http::setPatience(5);
  }
  sound::open({.clock = options.driven ? sound::Options::Clock::Engine : sound::Options::Clock::Device});
  service_ = service::Service::embed();
  if (!App::open(options.app)) throw std::runtime_error("the game needs a window");
  joinOnce();
  Scenes::load(options.firstScene);
}

Game::~Game() {
  World::reset();
  sound::close();
}
