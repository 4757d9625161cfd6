#pragma once

#include <gtest/gtest.h>

#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "drive/GameDriver.h"
#include "drive/LoggedErrors.h"
#include "engine/Folder.h"
#include "engine/device/Settings.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "online/ServerCopy.h"
#include "save/CollectFunc.h"
#include "save/SaveHooks.h"
#include "save/SaveManager.h"
#include "service/Database.h"
#include "service/Program.h"
#include "start/Proxy.h"

/// Devices that play one after the other on a separate tavilon-service.
class SharedServiceTest : public testing::Test {
protected:
  ~SharedServiceTest() override {
    game.reset();
    saveHooks.playerId = CommonStatus::getId;
    program.end(SIGTERM);
  }

  /// Ends the running game and starts that of a device, which keeps its key and folder between starts.
  void launch(const std::string& device = "old") {
    game.reset();
    saveHooks.playerId = CommonStatus::getId;
    const auto data = folder.root / device;
    std::filesystem::create_directories(data);
    std::filesystem::copy_file(folder.root / "Orvith/Tavilon/settings.json", data / "settings.json",
                               std::filesystem::copy_options::skip_existing);
    game.emplace(GameDriver::Options{.data = data, .service = address});
    Settings::set("service.rooms", program.url.substr(program.url.find("://") + 3));  // the proxy has none
  }
  /// The start-up has loaded the player.
  void play(const std::string& device = "old") {
    launch(device);
    untilLoaded();
  }
  void untilLoaded() {
    game->untilScene("AudioInit", 300);
    Scenes::load("Sonota");
    game->frames(2);
  }
  /// The driver keeps the device's key in the data folder; on a real machine it lies outside.
  void deleteDataFolder(const std::string& device = "old") {
    game.reset();
    const auto data = folder.root / device;
    std::filesystem::rename(data / "device", folder.root / "key");
    std::filesystem::remove_all(data);
    std::filesystem::create_directory(data);
    std::filesystem::rename(folder.root / "key", data / "device");
  }
  /// Stops the game's work before it writes the `count`th record from now on.
  static void interruptAtRecord(int count) {
    saveHooks.playerId = [count]() mutable {
      if (--count <= 0) throw std::runtime_error("interrupted");
      return CommonStatus::getId();
    };
  }

  void answer(const std::string& question, const char* button = "YesNoPopupYesButton") {
    game->untilText(question, 300);
    game->press(button);
  }
  void acknowledge(const std::string& message) { answer(message, "TojiruPopupButton"); }
  void finish(const std::function<void(ServerCopy::Action)>& upload) {
    bool isDone = false;
    upload([&] { isDone = true; });
    game->frames(6);
    ASSERT_TRUE(isDone);
  }

  service::json sql(const std::string& statement) {
    service::Database db(folder.root / "many.db");
    return db.transaction([&] { return db.rows(statement); });
  }
  void setColumn(const std::string& table, const std::string& column, const std::string& value) {
    sql(fmt::format("UPDATE backend SET columns = json_set(columns, '$.{}', {}) WHERE name = '{}'", column, value,
                    table));
  }

  /// Gives the player something of each kind that a copy holds.
  static void makeProgress() {
    const auto chara = CharaBase::create("Chara00031", 12, 2);
    SaveManager::loadReplaceSkill("Skill00480", 2, *chara);
    CommonStatus::charaBox->addCharaData(chara);
    CommonStatus::itemBox->addItem(*ItemBase::create("Item01008", 1));
    CommonStatus::itemBox->addItem(*ItemBase::create("Item00050", 9));
    CommonStatus::itemBox->addItem(*ItemBase::create("Item10001", 20));
    CommonStatus::saveSureRyoku(40);
    CommonStatus::saveEventFlg({.flgCode = "FieldEvent00001", .saveGroup = 600001, .saveInfo = {}}, true);
    CollectFunc::write("Chara00031", "FoundCharas", SG_COLLECT);
    CollectFunc::write("Chara00032", "CollectedCharas", SG_COLLECT);
    CollectFunc::write("WarpGate00003", "foundWarpGateIds", SG_WARP_GATE_DATA);
    CollectFunc::write("Syougou00001", "syougouClassNames", SG_SYOUGOU_DATA);
  }
  /// All that a restore brings back.
  static std::string progress() {
    std::string all = fmt::format("power {}\n", CommonStatus::sureRyoku);
    for (const auto& [field, value] : ServerCopy::listFields())
      if (field != "data_path") all += field + " " + value + "\n";
    return all;
  }

  Folder folder;
  Program program{folder.root};
  Proxy proxy{program.url};
  /// Where the next game connects.
  std::string address = proxy.url();
  std::optional<GameDriver> game;
};
