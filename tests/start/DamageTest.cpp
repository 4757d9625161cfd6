// Starts with a data folder that is damaged, unusable or in use.
#include <gtest/gtest.h>

#include "core/CommonFunc.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "drive/Check.h"
#include "drive/GameDriver.h"
#include "drive/LoggedErrors.h"
#include "engine/Folder.h"
#include "engine/Resources.h"
#include "engine/device/Device.h"
#include "engine/device/FolderLock.h"
#include "engine/sound/Sound.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "save/SaveManager.h"

namespace fs = std::filesystem;

namespace {

class Damage : public testing::Test {
protected:
  /// A player who owns a fourth creature, and whose first is at level 50.
  Damage() {
    // The driver lives only within this constructor, so the game has ended and let go of the
    // folder before a test damages it.
    GameDriver driver({.data = data});
    driver.untilScene("AudioInit");
    driver.press("YesNoPopupYesButton");
    driver.untilScene("MainMenu");
    CommonStatus::charaBox->addCharaData(CharaBase::create("Chara00031"));
    CharaBase& first = *CommonStatus::charaBox->charas.at(0);
    first.levelTo(50);
    first.save();
    // The groups and the id are noted while the game runs, because tests need them to find and
    // check files after it has ended.
    firstCreatureGroup = first.saveGroup;
    firstItemGroup = CommonStatus::itemBox->items.at(0)->saveGroup;
    id = CommonStatus::getId();
  }
  // The name of the file that holds a save group. The group must exist, as the result of findGroup
  // is dereferenced at once.
  fs::path fileOf(int group) const {
    return data / (std::string("Orvith.Tavilon.Release") + save::findGroup(group)->file);
  }

  const Folder folder;
  // Declared after folder, from which it is made; the order of the two members can't be swapped.
  const fs::path data = folder.root / "data";
  int firstCreatureGroup = 0, firstItemGroup = 0;
  std::string id;
};

TEST_F(Damage, AFileThatCannotBeReadStopsTheStartAndIsNotOverwritten) {
  const ExpectedError expected[] = {ExpectedError("save file: "), ExpectedError("GameStartScript in started")};
  for (const int group : {firstCreatureGroup, firstItemGroup}) {
    const fs::path file = fileOf(group), away = folder.root / "away";
    fs::rename(file, away);
    fs::create_symlink(file, file);  // unreadable also for root
    {
      GameDriver driver({.data = data});
      driver.untilText("安全のためアプリの再起動をお願いします", 300);
      driver.frames(4000);  // past the minute's regeneration
      EXPECT_EQ(Scenes::active(), "Init");
      driver.press("TojiruPopupButton");
      EXPECT_TRUE(device::isQuitting());
    }
    // Saving over the file would have replaced the link, so the link's survival shows that nothing
    // was written.
    EXPECT_TRUE(fs::is_symlink(file));
    fs::rename(away, file);
  }
  // With both files back the first creature still has level 50, so the failed starts cost no
  // progress.
  GameDriver driver({.data = data});
  driver.untilScene("MainMenu");
  EXPECT_EQ(CommonStatus::charaBox->charas.at(0)->lv, 50);
}

TEST_F(Damage, TheRestartPopupCanBePressedWhicheverFileCannotBeRead) {
  const ExpectedError expected("Orvith.Tavilon.Release");
  {
    // In a block of its own, so that this game has ended before the files are moved.
    const GameDriver driver({.data = data});
    SaveManager::checkSaveData();  // makes the files that a new player lacks
  }
  for (const int group :
       {SG_COMMON, SG_COMMON_BACK_1, SG_MEMBER, SG_CHARABOX, SG_ITEM, SG_SETTING, SG_TIME_MEMORY, SG_SUB_DATA}) {
    SCOPED_TRACE(group);
    const fs::path file = fileOf(group), away = folder.root / "away";
    fs::rename(file, away);
    fs::create_symlink(file, file);
    {
      GameDriver driver({.data = data});
      driver.frames(200);
      EXPECT_TRUE(World::find("SaveErrorPopup"));
      // The popup and its button must work without whichever group is unreadable, the settings
      // included.
      EXPECT_NO_THROW(driver.press("TojiruPopupButton"));
      EXPECT_TRUE(device::isQuitting());
    }
    fs::rename(away, file);
  }
}

TEST_F(Damage, AChangedCharacterIsSetAsideAndToldUntilThePlayerHasReadIt) {
  const ExpectedError expected("is kept as");
  const fs::path file = fileOf(SG_CHARABOX), kept = file.string() + ".damaged";
  const std::string sound = resources::read(file);
  // The positions just behind the first and the last [" of the file, that is, inside the text that
  // follows each of them.
  const size_t key = sound.find("[\"") + 2, value = sound.rfind("[\"") + 2;
  // Each round starts from the sound text and damages one place: near the first position, near the
  // last, or 12 characters before the end.
  for (const size_t at : {key + 3, value + 3, sound.size() - 12}) {
    std::string damaged = sound;
    // Picks a letter that differs from the present one, so the file always changes while its
    // length stays the same.
    damaged[at] = damaged[at] == 'A' ? 'B' : 'A';
    writePrivateFile(file, damaged);
    GameDriver driver({.data = data});
    driver.untilScene("MainMenu");
    driver.frames(100);
    driver.untilText("セーブデータの一部が壊れていて", 1);
    driver.press("TojiruPopupButton");
    driver.untilGone("TojiruPopup", 30);
    // Leaves time for the notice to come back, which it must not do once it has been read.
    driver.frames(30);
    EXPECT_FALSE(World::find("TojiruPopup"));
    // What is set aside is the damaged file byte for byte, so nothing in it is lost.
    EXPECT_EQ(resources::read(kept), damaged);
    // Otherwise the next round could find this round's copy.
    fs::remove(kept);
  }
}

TEST_F(Damage, AnIdOfTheWrongFormComesBackFromItsBackups) {
  DataFolder::use(data);
  // As long as a proper id, but with a last character that doesn't fit. Only SG_COMMON is written,
  // so the backups still hold the good id.
  SaveManager::secureSave("ID", id.substr(0, 15) + "?", SG_COMMON);
  SaveManager::saveExec(SG_COMMON);
  // Without this the game could take the values from memory and not read the files again.
  SaveManager::forgetStores();
  GameDriver driver({.data = data});
  driver.untilScene("MainMenu", 300);
  EXPECT_EQ(CommonStatus::getId(), id);
}

TEST(Settings, AMistakeStopsTheStartAndIsNamed) {
  const ExpectedError expected("a mistake in");
  const Folder folder;
  writePrivateFile(folder.root / "settings.json", "{\n  \"service\": {\"address\": \"http://friend\"},\n}\n");
  GameDriver driver({.data = folder.root});
  driver.untilText(folder.root.string() + "/\nsettings.json:3", 10);
  driver.frames(30);
  EXPECT_EQ(interfaceFaults(), std::vector<std::string>());
  EXPECT_EQ(Scenes::active(), "StartFailure");
  // The start stops before the service creates its database.
  EXPECT_FALSE(fs::exists(folder.root / "service.db"));
}

TEST(Start, OnlyWhatCantBeWrittenIsBlamedOnTheDisk) {
  const ExpectedError expected("can't start");
  const Folder folder;
  // A folder in the place of the database can't be opened as one, but the disk is not at fault, so
  // the general message has to appear.
  fs::create_directory(folder.root / "service.db");
  GameDriver driver({.data = folder.root});
  driver.untilText("問題が起きたため", 10);
  EXPECT_EQ(Scenes::active(), "StartFailure");
}

TEST_F(Damage, ASecondCopySaysSoAndEnds) {
  const ExpectedError expected("is in use");
  // Holds the folder the way a running copy would; it must outlive the driver, and being declared
  // first it does.
  const FolderLock firstCopy(data);
  GameDriver driver({.data = data});
  driver.untilText("すでに起動しています", 10);
  driver.frames(30);
  EXPECT_EQ(interfaceFaults(), std::vector<std::string>());
  driver.press("QuitButton");
  EXPECT_TRUE(device::isQuitting());
}

TEST_F(Damage, AFolderThatCannotBeWrittenIsExplained) {
  const ExpectedError expected("the game can't start");
  // A folder that isn't empty occupies the name, so no file can be written there, even by root.
  fs::create_directories(data / "write-test.new" / "in the way");
  GameDriver driver({.data = data});
  driver.untilText("ディスクの空き容量", 10);
}

TEST_F(Damage, ABundleCachedWithOtherTracksIsFetchedAnew) {
  const fs::path bundle = data / "bundle" / "bgm_20210116.380";
  const std::string fresh = resources::read(bundle);
  // The constructor's start has already cached the bundle. Both the content and the note of its
  // tracks are replaced, and the mismatch in the note must lead to a new download.
  writePrivateFile(bundle, "{}");
  writePrivateFile(bundle.string() + ".tracks", "older");
  GameDriver driver({.data = data});
  driver.untilScene("MainMenu", 300);
  // Compared inside EXPECT_TRUE so that a failure doesn't print two whole bundles.
  EXPECT_TRUE(resources::read(bundle) == fresh);
}

TEST(Start, MusicPlaysAfterDecliningAndThenAgreeing) {
  GameDriver driver;
  driver.untilScene("AudioInit");
  driver.press("YesNoPopupNoButton");
  // Declining brings up a second question, and this yes confirms the refusal; the music therefore
  // stays off in the menu.
  driver.press("YesNoPopupYesButton");
  driver.untilScene("MainMenu");
  driver.frames(10);
  EXPECT_FALSE(sound::Music::isPlaying());
  // Going back to the same scene and agreeing must turn the music on within the same run.
  Scenes::load("AudioInit");
  driver.untilScene("AudioInit");
  driver.press("YesNoPopupYesButton");
  driver.untilScene("MainMenu");
  driver.frames(10);
  EXPECT_TRUE(sound::Music::isPlaying());

  // A menu has a place for banners.
  CommonFunc::GetSyoutou("Syougou00002");
  driver.untilObject("SyougouNotification", 1);
}

}  // namespace
