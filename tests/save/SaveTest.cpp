/*
 * Checks how saved values reach the disk and come back: the file format, the cipher, typed reading
 * with defaults, and what happens when files are damaged, missing, blocked or cut off in writing.
 * SaveManager keeps the stores of the groups in memory; secureSave changes a store, saveExec
 * writes it out, and forgetStores drops the stores so that the next access reads the files. Tests
 * that ask what is on disk therefore call forgetStores first or look at the file themselves.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

#include "Unhooked.h"
#include "drive/LoggedErrors.h"
#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/device/DataFolder.h"
#include "save/CollectFunc.h"
#include "save/DataFunc.h"
#include "save/EventFunc.h"
#include "save/SaveDataBase.h"
#include "save/SaveHooks.h"
#include "save/SaveManager.h"

namespace fs = std::filesystem;
using namespace engine;

namespace {

class SaveTest : public testing::Test {
protected:
  const Unhooked<SaveHooks> save_{saveHooks};

  void SetUp() override {
    // The process id keeps test processes that run at the same time out of each other's folder.
    folder = fs::temp_directory_path() / ("tavilon-save-" + std::to_string(getpid()));
    fs::remove_all(folder);
    DataFolder::use(folder);
    saveHooks.restartPopup = [&](const std::string& message) { popups.push_back(message); };
    saveHooks.notice = [&](const std::string& message) { popups.push_back(message); };
  }
  void TearDown() override {
    DataFolder::use({});
    fs::remove_all(folder);
  }
  fs::path file(const char* name) const { return folder / (std::string("Orvith.Tavilon.Release") + name); }
  void write(const char* name, const std::string& text) const {
    fs::create_directories(folder);
    std::ofstream(file(name), std::ios::binary) << text;
  }
  fs::path folder;
  std::vector<std::string> popups;
};

TEST_F(SaveTest, TheFileHasTheFormatThatOlderSavesHave) {
  SaveManager::store(SG_COMMON).Save();
  EXPECT_EQ(resources::read(file("SgCommon.json")), "\xEF\xBB\xBF{\"keys\":[],\"values\":[]}\n");
  SaveDataBase base(folder, "plain.json");
  base.SetString("b", "1");
  base.SetString("a", "たび");
  base.SetString("b", "2");
  base.Save();
  // Keys stand in the order in which they were first set, each value at the same place in the
  // second list: b keeps its first place when it is set again.
  EXPECT_EQ(resources::read(folder / "plain.json"),
            "\xEF\xBB\xBF{\"keys\":[\"b\",\"a\"],\"values\":[\"2\",\"たび\"]}\n");
}

TEST_F(SaveTest, TheCipherIsTheOneThatStoredFilesWereWrittenWith) {
  // Worked out apart with the openssl program from the same password and salt.
  EXPECT_EQ(DataFunc::Enc::EncryptString("ID"), "4ec1wYI9g3vYSl058J8Nuw==");
  // One block of 16 bytes is 24 characters of Base64, two are 44. Padding adds at least one byte,
  // so 15 characters still fit one block and 16 need two; the empty text becomes a block of
  // padding.
  EXPECT_EQ(DataFunc::Enc::EncryptString("").size(), 24u);
  EXPECT_EQ(DataFunc::Enc::EncryptString(std::string(15, 'x')).size(), 24u);
  EXPECT_EQ(DataFunc::Enc::EncryptString(std::string(16, 'x')).size(), 44u);
  for (const std::string text : {"", "a:b,c", "ムーンストーン"})
    EXPECT_EQ(DataFunc::Enc::DecryptString(DataFunc::Enc::EncryptString(text)), text);
  // The last one is Base64 of the right length, so the fault shows only in decrypting.
  for (const char* bad : {"", "abc", "????", "AAAAAAAAAAAAAAAAAAAAAA=="})
    EXPECT_THROW(DataFunc::Enc::DecryptString(bad), DataFunc::Enc::DamagedText) << bad;
}

TEST_F(SaveTest, ValuesReadBackByTheirTypeOrGiveTheDefault) {
  const ExpectedError expected[] = {ExpectedError("セーブグループが不正です"), ExpectedError("not Base64")};
  const auto store = [](const std::string& text) { SaveManager::secureSave("k", text, SG_COMMON); };
  EXPECT_EQ(SaveManager::secureLoadString("k", "d", SG_COMMON), "d");
  store("");
  EXPECT_EQ(SaveManager::secureLoadString("k", "d", SG_COMMON), "");
  store("12a");
  EXPECT_EQ(SaveManager::secureLoadInt("k", 7, SG_COMMON), 7);
  store(" 42 ");
  EXPECT_EQ(SaveManager::secureLoadInt("k", 7, SG_COMMON), 42);
  // Beyond the int range, which ends at 2147483647, so the default comes; the long holds it.
  store("9999999999");
  EXPECT_EQ(SaveManager::secureLoadInt("k", 7, SG_COMMON), 7);
  EXPECT_EQ(SaveManager::secureLoadLong("k", 7, SG_COMMON), 9999999999);
  store("true");
  EXPECT_TRUE(SaveManager::secureLoadBool("k", false, SG_COMMON));
  store("1");
  EXPECT_FALSE(SaveManager::secureLoadBool("k", false, SG_COMMON));
  SaveManager::secureSave("k", 12345678.0f, SG_COMMON);
  EXPECT_EQ(SaveManager::secureLoadString("k", SG_COMMON), "1.234568E+07");
  // No group has this number: the save is dropped with a logged error and the load gives the
  // default.
  SaveManager::secureSave("k", "x", 23);
  EXPECT_EQ(SaveManager::secureLoadString("k", "d", 23), "d");
  // Keys are stored encrypted too, so the same key must give the same text each time. Here the
  // value is left unencrypted, and the load falls back to the default.
  SaveManager::store(SG_COMMON).SetString(DataFunc::Enc::EncryptString("k"), "damaged");
  EXPECT_EQ(SaveManager::secureLoadInt("k", 7, SG_COMMON), 7);
}

TEST_F(SaveTest, ADamagedFileStartsEmptyAndIsKeptAside) {
  const ExpectedError expected("SgItem.json");
  for (const char* text : {"", "\n", "no json", "{\"keys\":[\"a\",\"a\"],\"values\":[\"1\",\"2\"]}"}) {
    write("SgItem.json", text);
    SaveManager::forgetStores();
    EXPECT_TRUE(SaveManager::store(SG_ITEM).Keys().empty()) << text;
  }
  // The first copy has no number and the later ones count from 2, so the third text is in damaged3
  // and none replaces another.
  EXPECT_EQ(resources::read(file("SgItem.json.damaged")), "");
  EXPECT_EQ(resources::read(file("SgItem.json.damaged3")), "no json");
  EXPECT_TRUE(fs::exists(file("SgItem.json.damaged4")));
  EXPECT_EQ(popups.size(), 4u);
  write("SgStory.json", "{\"keys\":[\"a\",\"b\",\"c\"],\"values\":[\"1\",\"2\"]}");
  // The third key has no value and is dropped; the other two stay.
  EXPECT_EQ(SaveDataBase(DataFolder::path(), file("SgStory.json").filename()).Keys().size(), 2u);
}

TEST_F(SaveTest, AFileIsWrittenOnlyWhenItsContentChanged) {
  const auto version = [&] {
    struct stat status{};
    // The change time in nanoseconds tells a rewrite even where size and content stay the same; 0
    // means that there is no file.
    return stat(file("SgItem.json").c_str(), &status) == 0
               ? status.st_ctim.tv_sec * 1'000'000'000 + status.st_ctim.tv_nsec
               : 0;
  };
  const auto save = [&](const char* value) {
    SaveManager::secureSave("k", value, SG_ITEM);
    SaveManager::saveExec(SG_ITEM);
    return version();
  };
  const auto first = save("a");
  EXPECT_EQ(save("a"), first);
  SaveManager::forgetStores();
  EXPECT_EQ(save("a"), first);
  EXPECT_NE(save("b"), first);
  // Unchanged content is written all the same when its file is gone.
  fs::remove(file("SgItem.json"));
  EXPECT_NE(save("b"), 0);
  write("SgItem.json", "");
  EXPECT_TRUE(SaveManager::checkSaveData());
  EXPECT_GT(fs::file_size(file("SgItem.json")), 0u);
}

TEST_F(SaveTest, StoresThatAreSavedTogetherKeepWhatCameBeforeAnError) {
  const ExpectedError expected("Is a directory");
  // Loaded while no folder is in the way yet, so that the error comes from writing and not from
  // reading.
  SaveManager::store(SG_BATTLE);
  fs::create_directories(file("SgBattle.json"));
  const auto save = [](int group) {
    SaveManager::secureSave("k", "x", group);
    SaveManager::saveExec(group);
  };
  EXPECT_THROW(SaveDataBase::SaveTogether([&] {
                 save(SG_ITEM);
                 // Inside SaveTogether, saveExec leaves the file for later.
                 EXPECT_FALSE(fs::exists(file("SgItem.json")));
                 save(SG_BATTLE);
               }),
               SaveException);
  SaveManager::forgetStores();
  EXPECT_EQ(SaveManager::secureLoadString("k", SG_ITEM), "x");
}

TEST_F(SaveTest, AFolderThatMovedStopsTheSave) {
  const ExpectedError expected("SDCard");
  SaveManager::secureSave("k", "x", SG_COMMON);
  DataFolder::use(folder / "other");
  EXPECT_THROW(SaveManager::saveExec(SG_COMMON), SaveException);
  ASSERT_EQ(popups.size(), 1u);
  EXPECT_EQ(popups[0], "データ保存場所の変更を検知しました\n安全のためアプリの再起動をお願いします");
}

TEST_F(SaveTest, TheWriteTestStopsAtTheFirstFileThatCantBeWritten) {
  const ExpectedError expected("Is a directory");
  EXPECT_TRUE(SaveManager::checkSaveData());
  EXPECT_EQ(std::distance(fs::directory_iterator(folder), fs::directory_iterator()), 99);
  for (const auto& entry : fs::directory_iterator(folder)) fs::remove(entry);
  fs::create_directories(file("SgBattle.json"));  // a folder in the file's place can't be written
  EXPECT_FALSE(SaveManager::checkSaveData());
  // The files are tried in a fixed order: this one comes before SgBattle.json, and SgMember.json
  // after it.
  EXPECT_TRUE(fs::exists(file("_SgLevelEvent.json")));
  EXPECT_FALSE(fs::exists(file("SgMember.json")));
}

TEST_F(SaveTest, AKillDuringSavesLeavesAWholeFile) {
  for (int round = 0; round < 20; round++) {
    int ready[2];
    ASSERT_EQ(pipe(ready), 0);
    const pid_t child = fork();
    if (child == 0) {
      for (int i = 0;; i++) {
        SaveManager::secureSave("count", i, SG_COMMON);
        SaveManager::secureSave("filler", std::string(20000, 'x'), SG_COMMON);
        SaveManager::saveExec(SG_COMMON);
        // Tells the parent that one whole save is done, so the kill can't come before there is a
        // file. _exit skips the cleanup that belongs to the parent.
        if (i == 0 && ::write(ready[1], "1", 1) != 1) _exit(1);
      }
    }
    char byte;
    ASSERT_EQ(read(ready[0], &byte, 1), 1);
    // From 500 to 3103 microseconds, so the kill meets the endless saves at different points.
    usleep(useconds_t(500 + 137 * round));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    close(ready[0]), close(ready[1]);
    SaveManager::forgetStores();
    // -1 would mean that the file was lost or damaged.
    EXPECT_GE(SaveManager::secureLoadInt("count", -1, SG_COMMON), 0);
    EXPECT_EQ(SaveManager::secureLoadString("filler", SG_COMMON).size(), 20000u);
  }
}

TEST_F(SaveTest, FlagsAreStoredAndTravelAsOneText) {
  const ExpectedError expected("イベントデータのセーブに失敗しました");
  EventFlag ev{.flgCode = "FieldEvent00001", .saveGroup = 600001, .defaultFlg = true, .saveInfo = {}};
  SaveManager::secureLoadForEventData(ev);
  EXPECT_TRUE(ev.isFlg);
  SaveManager::secureSaveForEventData(ev, false);
  SaveManager::secureLoadForEventData(ev);
  EXPECT_FALSE(ev.isFlg);
  SaveManager::secureSaveForEventDataAtFlgCode("FieldTrap", 600009, true);
  const std::string all = EventFunc::loadAllEventKeys();
  EXPECT_TRUE(all.starts_with("eventGroups=600001,FieldEvent00001/eventGroups=600002/")) << all;
  SaveManager::clearEventSaveData();
  // Parts that fit nowhere are skipped: a flag before the first group, a group without a number, a
  // flag after a space.
  EventFunc::writeAllEventKeys("FieldLost," + all + "/eventGroups,eventGroups=600003, FieldNo,FieldYes");
  SaveManager::forgetStores();
  SaveManager::secureLoadForEventData(ev);
  EXPECT_TRUE(ev.isFlg);  // the text tells which flags there are, not how they stand
  EXPECT_TRUE(SaveManager::loadEventKeys(600009).empty());
  EXPECT_EQ(SaveManager::loadEventKeys(600003), std::vector<std::string>{"FieldYes"});
  EXPECT_TRUE(popups.empty());
  EXPECT_TRUE(SaveManager::loadEventKeys(5).empty());
  EXPECT_EQ(popups, std::vector<std::string>{"イベントデータのセーブに失敗しました"});
}

TEST_F(SaveTest, IdListsKeepEachIdOnce) {
  const auto all = [] { return CollectFunc::getAllStr("ids", SG_SYOUGOU_DATA); };
  CollectFunc::write("a", "ids", SG_SYOUGOU_DATA);
  CollectFunc::write("b", "ids", SG_SYOUGOU_DATA);
  CollectFunc::write("a", "ids", SG_SYOUGOU_DATA);
  EXPECT_EQ(all(), "a,b");
  // Stored as it is, with its double and empty entries. The remove below takes out both a, which
  // leaves the empty one and b.
  CollectFunc::writeAll("a,,a,b", "ids", SG_SYOUGOU_DATA);
  EXPECT_EQ(CollectFunc::getList("ids", SG_SYOUGOU_DATA).size(), 4u);
  CollectFunc::remove("a", "ids", SG_SYOUGOU_DATA);
  EXPECT_EQ(all(), ",b");
  EXPECT_TRUE(CollectFunc::getList("none", SG_SYOUGOU_DATA).empty());
}

}  // namespace
