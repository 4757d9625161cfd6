/*
 * Starts and ends the game in a fixed order: names and clock, sound, data folder, window, the
 * hooks of the layers, then the first scene. A data folder that can't be used doesn't stop the
 * start; its message is kept until there is a window to show it in. The end saves first, then
 * clears the world and the static state, so that another game can start in the same process.
 */
#include "game/Game.h"

#include <stdexcept>

#include "action/Install.h"
#include "action/blocks/Install.h"
#include "catalogue/Install.h"
#include "core/Install.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "editor/Install.h"
#include "editor/browser/Install.h"
#include "editor/edit/Install.h"
#include "engine/Scenes.h"
#include "engine/World.h"
#include "engine/device/Clock.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Identity.h"
#include "engine/device/Settings.h"
#include "engine/net/Http.h"
#include "engine/net/RoomClient.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Input.h"
#include "events/Install.h"
#include "field/Foothold.h"
#include "field/Install.h"
#include "game/Product.h"
#include "menu/AudioScript.h"
#include "menu/Install.h"
#include "model/Install.h"
#include "online/DateFunc.h"
#include "online/Install.h"
#include "online/PresentScript.h"
#include "save/SaveManager.h"
#include "screens/Install.h"
#include "service/Service.h"
#include "start/StartFailure.h"
#include "start/StartScreen.h"
#include "versus/Install.h"
#include "versus/live/FieldOnlineScript.h"
#include "versus/live/Install.h"

namespace {

/// Each folder fills the hooks that lower layers declare for it. Once a process.
void installLayers() {
  Input::listen();
  installCore();
  installModel();
  installCatalogue();
  installMenu();
  installOnline();
  installField();
  installLive();
  installEvents();
  installScreens();
  installAction();
  installBlocks();
  installVersus();
  installStageScene();
  installEdit();
  installStageBrowser();
}

/// Lets a test or benchmark start another game in the same process. Other statics keep their values: only a new
/// process is a real restart, and `drive` makes one.
void forgetPlayer() {
  // These are statics and survive the Game object. A new static that holds something of the player
  // must be reset here too, or the next game in the process inherits it.
  CommonStatus::charaBox.reset();
  CommonStatus::itemBox.reset();
  CommonStatus::playerId.clear();
  CommonStatus::playerName.clear();
  CommonStatus::endStory();
  CommonStatus::_CristalStatus = {};
  CommonStatus::_RestoreCristalStatus.reset();
  CommonStatus::IsZenkuri.reset();
  DateFunc::nowTimeLoadComplete = false;
  PresentScript::presentCheck = true;
  FieldOnlineScript::banCheck = true;
  RoomClient::game().disconnect();
  StartScreen::reset();
  AudioScript::reset();
}

}  // namespace

Game::Game(const Options& options) {
  // Must come before openData, which asks DataFolder for the path that depends on this name.
  nameProduct();
  if (options.driven) {
    Clock::set(Clock::now());
    Http::setPatience(5);
  }
  sound::open({.clock = options.driven ? sound::Options::Clock::Engine : sound::Options::Clock::Device});
  // Runs before the window opens, but only returns its message, as nothing can be shown yet.
  const auto failure = openData();
  // When this throws, ~Game doesn't run, but the members do get destroyed, so the lock and the
  // service are given up.
  if (!App::open(options.app)) throw std::runtime_error("the game needs a window");
  // A static is initialised once, so a second Game in the process skips this and the hooks aren't
  // filled twice. It must come before a scene is loaded.
  [[maybe_unused]] static const bool installed = (installLayers(), true);
  App::setIcon("Title/window-icon");
  if (failure)
    showStartFailure(*failure);
  else
    Scenes::load(options.firstScene);
}

// An empty result means success. The lock comes first, so that a second game stops before it
// writes to the folder or opens the service. If a later step fails, lock_ stays held while the
// failure is shown, and service_ stays null.
std::optional<std::string> Game::openData() {
  try {
    lock_.emplace(DataFolder::path());
    DataFolder::checkWritable();
    Identity::device();
    service_ = service::Service::embed();
    return {};
  } catch (const FolderLock::Taken& error) {
    log::error("{}", error.what());
    return "タビロンはすでに起動しています\nセーブデータを守るため\nこちらは終了します";
  } catch (const Settings::Mistake& error) {
    log::error("{}", error.what());
    return "設定ファイルにまちがいがあるため\n起動できません(´・ω・｀)"
           "\n下の場所を直して、もう一度起動してください\n\n" +
           shownPath(DataFolder::path()) + "/\n" + error.place;
  } catch (const WriteFailure& error) {
    log::error("the game can't start: {}", error.what());
    return "セーブデータを書き込めないため\n起動できません(´・ω・｀)"
           "\nディスクの空き容量と　データフォルダの\n書き込み権限を確認してください";
  } catch (const std::exception& error) {
    log::error("the game can't start: {}", error.what());
    // The player sees only the first line of the cause: "no file\nat open" becomes "no file".
    // Without a line break find gives npos, and substr keeps the whole text.
    const std::string cause = error.what();
    return "問題が起きたため\n起動できません(´・ω・｀)\n\n" + cause.substr(0, cause.find('\n'));
  }
}

// The foothold is saved while the world still stands, and under guarded, since an exception that
// leaves a destructor ends the process. After this body the members go in reverse order, service_
// before lock_, so the folder stays locked until the service has ended.
Game::~Game() {
  guarded("the game", "its end", Foothold::save);
  World::reset();
  SaveManager::forgetStores();
  forgetPlayer();
  sound::close();
}
