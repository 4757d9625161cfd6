#include "game/Game.h"

#include <stdexcept>

#include "core/CommonStatus.h"
#include "core/CoreDoors.h"
#include "core/art/Art.h"
#include "core/look/Join.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/World.h"
#include "engine/device/Clock.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Input.h"
#include "save/SaveDoors.h"
#include "save/SaveManager.h"
#include "service/Service.h"

namespace {

/// One popup of a name at a time.
void showNamed(const std::string& name, const std::string& message, const std::string& button,
               const CoreDoors::Action& closed) {
  if (!name.empty() && World::find(name)) return;
  const auto popup = coreDoors.popup(message, button, closed);
  if (popup && !name.empty()) popup->setName(name);
}

std::shared_ptr<SyougouBase> titleOf(const std::string& className) {
  auto title = std::make_shared<SyougouBase>();
  if (className == title->className) return title;
  if (className != "Syougou00034") return nullptr;
  title->className = className;
  title->name = "全クリした";
  title->display = true;
  return title;
}

/// What each floor asks of those above it.
void fillDoors() {
  saveDoors.popup = [](const std::string& message, const std::string& name) { showNamed(name, message, "", {}); };
  saveDoors.restartPopup = [](const std::string& message) {
    showNamed("SaveErrorPopup", message, "アプリ終了", device::quit);
  };
  saveDoors.playerId = CommonStatus::getId;
  saveDoors.isOnlineBattle = [] { return CommonStatus::onlineFlg; };
  saveDoors.storyMode = [] { return int(CommonStatus::getStoryMode()); };

  coreDoors.reloadScene = [] { Scenes::load(Scenes::active()); };
  coreDoors.title = titleOf;
}

/// What belongs to the process, not to one game in it.
void joinOnce() {
  static const bool joined = [] {
    registerArt();
    Input::listen();
    look::join();
    fillDoors();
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
  SaveManager::forgetStores();
  sound::close();
}
