/*
 * Checks the line of JSON that playerStatus() gives about the player. The fixture starts with an
 * empty world, no party or item box and a data folder that belongs to this process. One test reads
 * the status in that state, the other fills the global objects and the save data first. Since
 * these are shared by the whole process, they are emptied both before and after each test.
 */
#include "drive/Status.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <nlohmann/json.hpp>

#include "Unhooked.h"
#include "core/CoreHooks.h"
#include "core/status/Position.h"
#include "core/status/Possessions.h"
#include "engine/Engine.h"
#include "engine/device/DataFolder.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "model/ModelHooks.h"
#include "save/CollectFunc.h"
#include "save/SaveHooks.h"
#include "save/SaveManager.h"

namespace {

/// A data folder of its own, with nobody in it yet.
class StatusTest : public testing::Test {
protected:
  // These three are members and not locals, so they are in place before the body of the
  // constructor runs and stay until the body of the destructor is through. playerId must be set
  // after them.
  const Unhooked<ModelHooks> model_{modelHooks};
  const Unhooked<CoreHooks> core_{coreHooks};
  const Unhooked<SaveHooks> save_{saveHooks};

  StatusTest() {
    World::reset();
    // A former process with the same id may have left its folder behind, so it is removed before
    // it is used.
    std::filesystem::remove_all(folder);
    DataFolder::use(folder);
    saveHooks.playerId = [] { return std::string("0123456789abcdef"); };
    empty();
  }
  // The stores are forgotten while the folder is still in use. It is deleted last, when nothing
  // points to it any more.
  ~StatusTest() override {
    empty();
    DataFolder::use({});
    std::filesystem::remove_all(folder);
  }
  // The world, the stores and the CommonStatus values are global, so what one test leaves would
  // show up in the status of the next.
  static void empty() {
    World::reset();
    SaveManager::forgetStores();
    CommonStatus::charaBox = nullptr;
    CommonStatus::itemBox = nullptr;
    CommonStatus::lastFieldName.clear();
  }
  // This is declared below the constructor, but all members are initialised before its body runs,
  // so the body can already use it.
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("tavilon-status-" + std::to_string(getpid()));
};

TEST_F(StatusTest, WhatIsNotThereIsEmpty) {
  // The status has to stay on one line, as a reader may take it line by line. With both boxes null
  // the lists are there but empty, and the number of stones is 0.
  const std::string line = playerStatus();
  EXPECT_EQ(line.find('\n'), std::string::npos);
  const auto all = nlohmann::json::parse(line);
  for (const char* list : {"position", "party", "items", "titles", "flags"}) EXPECT_EQ(all[list].dump(), "[]") << list;
  EXPECT_EQ(all["stones"], 0);
}

TEST_F(StatusTest, TellsWhatThePlayerHas) {
  CommonStatus::charaBox = std::make_shared<CharaBox>(CharaBox::Empty());
  const auto chara = CharaBase::create("Chara00001", 7);
  ASSERT_TRUE(chara);
  chara->hp = 3;
  chara->exp = 21;
  *CommonStatus::charaBox->boukenMember = {nullptr, chara};
  CommonStatus::itemBox = std::make_shared<ItemBox>();
  // The second item has the number 0 and must not appear in the list, although it is in the box.
  CommonStatus::itemBox->items = {ItemBase::create("Item00001", 4), ItemBase::create("Item00002", 0)};
  CommonStatus::itemBox->ishiNum = 12;
  CommonStatus::lastFieldName = "Field00003";
  // The position is taken from the object with this name. Without one the list is empty, as the
  // test above shows.
  GameObject::make("Player")->setPosition({1.5f, -2, 0});
  CollectFunc::write("Syougou00001", "syougouClassNames", SG_SYOUGOU_DATA);
  // Both events are stored under the same code and differ only in their value. Only the one that
  // is true may be listed among the flags.
  SaveManager::secureSaveForEventDataAtFlgCode("Field00003_Event1", 600001, true);
  SaveManager::secureSaveForEventDataAtFlgCode("Field00003_Event2", 600001, false);

  const auto all = nlohmann::json::parse(playerStatus());
  EXPECT_EQ(all["field"], "Field00003");
  EXPECT_EQ(all["position"].dump(), "[1.5,-2.0,0.0]");
  // The party was set to an empty slot followed by the character. The slot is skipped, so the only
  // entry has index 0.
  ASSERT_EQ(all["party"].size(), 1u);
  const auto& member = all["party"][0];
  EXPECT_EQ(member["class"], "Chara00001");
  EXPECT_EQ(member["level"], 7);
  EXPECT_EQ(member["hp"], 3);
  EXPECT_EQ(member["exp"], 21);
  // The test gives the character no moves, so these come from its creation at level 7.
  EXPECT_FALSE(member["moves"].empty());
  EXPECT_EQ(member["items"].dump(), "[]");
  EXPECT_EQ(all["items"].dump(), R"([{"class":"Item00001","num":4}])");
  EXPECT_EQ(all["stones"], 12);
  EXPECT_EQ(all["titles"].dump(), R"(["Syougou00001"])");
  EXPECT_EQ(all["flags"].dump(), R"(["Field00003_Event1"])");
}

}  // namespace
