#include "game/Game.h"

#include <stdexcept>

#include "catalogue/Catalogue.h"
#include "catalogue/titles/Titles.h"
#include "core/CommonFunc.h"
#include "core/CommonStatus.h"
#include "core/CoreDoors.h"
#include "core/KoukokuAdfurikunScript.h"
#include "core/SceneChanger.h"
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
#include "menu/AudioScript.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/BattlePopup.h"
#include "model/CharaBox.h"
#include "model/Doors.h"
#include "model/ItemBox.h"
#include "online/DateFunc.h"
#include "online/RequestBase.h"
#include "save/SaveDoors.h"
#include "save/SaveManager.h"
#include "service/Service.h"
#include "start/StartScreen.h"

namespace {

/// One popup of a name at a time.
void showNamed(const std::string& name, const std::string& message, const std::string& button,
               const CoreDoors::Action& closed) {
  if (!name.empty() && World::find(name)) return;
  const auto popup = coreDoors.popup(message, button, closed);
  if (popup && !name.empty()) popup->setName(name);
}

std::shared_ptr<SyougouBase> titleOf(const std::string& className) {
  const auto* row = catalogue::findRow<SyougouRow>(className);
  if (!row) return nullptr;
  auto title = std::make_shared<SyougouBase>();
  title->className = row->className;
  title->name = row->name;
  title->display = row->display;
  return title;
}

void deleteStoryItems() {
  if (!CommonStatus::itemBox) return;
  for (const auto& item : std::vector(CommonStatus::itemBox->items))
    if (item->isEventResetable) CommonStatus::itemBox->deleteItem(item->className);
}

void post(const std::string& path, const std::string& code, const Form& form,
          std::function<void(const std::string&)> success, std::function<void()> failure) {
  const auto request = CommonFunc::createRequest(path, code);
  for (const auto& [key, value] : form) request->setData(key, value);
  request->successAction = std::move(success);
  request->errorAction = [failure = std::move(failure)](const std::string&) { failure(); };
  request->post();
}

void regenerate() {
  const auto charas = CommonStatus::charaBox;
  const auto items = CommonStatus::itemBox;
  if (charas) charas->updateHpData(), charas->updatePPData();
  if (items) items->updatePPData();
}

// What each floor asks of those above it.

void fillSaveDoors() {
  saveDoors.popup = [](const std::string& message, const std::string& name) { showNamed(name, message, "", {}); };
  saveDoors.restartPopup = [](const std::string& message) {
    showNamed("SaveErrorPopup", message, "アプリ終了", device::quit);
  };
  saveDoors.playerId = CommonStatus::getId;
  saveDoors.isOnlineBattle = [] { return CommonStatus::onlineFlg; };
  saveDoors.storyMode = [] { return int(CommonStatus::getStoryMode()); };
}

void fillCoreDoors() {
  coreDoors.popup = [](const std::string& message, const std::string& button, CoreDoors::Action closed) {
    return TojiruPopupScript::create(message, button, std::move(closed));
  };
  coreDoors.lockedPopup = TojiruPopupScript::createHideTojiru;
  coreDoors.updatePopup = TojiruPopupScript::createUpdatePopup;
  coreDoors.sound = AudioScript::sound;
  coreDoors.music = AudioScript::music;
  coreDoors.reloadScene = SceneChanger::reloadSence;
  coreDoors.isFieldAnimating = [] { return World::find("FieldStartAnime") || World::find("FieldChangeAnime"); };
  coreDoors.title = titleOf;
  coreDoors.item = [](const std::string& className) { return ItemBase::create(className, 1); };
  coreDoors.deleteStoryItems = deleteStoryItems;
  coreDoors.ownsItem = [](const std::string& className) {
    return CommonStatus::itemBox && CommonStatus::itemBox->ExistsItem(className);
  };
  coreDoors.regenerate = regenerate;
}

void fillModelDoors() {
  modelDoors.popup = createBattlePopup;
  modelDoors.sound = [](Name name) { coreDoors.sound(name); };
  modelDoors.music = [](Name name) { coreDoors.music(name); };
  modelDoors.message = [](const std::string& message, const std::string& button, std::function<void()> closed) {
    coreDoors.popup(message, button, std::move(closed));
  };
  modelDoors.question = [](const std::string& message, std::function<void()> yes) {
    YesNoPopupScript::create(message, std::move(yes));
  };
  modelDoors.dbError = TojiruPopupScript::createDBError;
  modelDoors.title = [](Name className) { CommonFunc::GetSyoutou(className); };
  modelDoors.startLoad = CommonFunc::startLoad;
  modelDoors.endLoad = CommonFunc::endLoad;
  modelDoors.now = DateFunc::getNow;
  modelDoors.post = post;
}

/// What belongs to the process, not to one game in it.
void joinOnce() {
  static const bool joined = [] {
    registerArt();
    Input::listen();
    look::join();
    look::playEffect = [](const std::string& effect) { AudioScript::startSE(effect); };
    DateFunc::onMinuteJob.listen(Owner::process(), [] { KoukokuAdfurikunScript::KeijibanInterShowable = true; });
    fillSaveDoors();
    fillCoreDoors();
    fillModelDoors();
    return true;
  }();
  (void)joined;
}

/// Another game in this process begins as if it were the first.
void forgetPlayer() {
  CommonStatus::charaBox.reset();
  CommonStatus::itemBox.reset();
  CommonStatus::playerId.clear();
  CommonStatus::playerName.clear();
  DateFunc::nowTimeLoadComplete = false;
  StartScreen::reset();
  AudioScript::reset();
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
  forgetPlayer();
  sound::close();
}
