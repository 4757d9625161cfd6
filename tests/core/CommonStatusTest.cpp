/*
 * Drives CommonStatus against saved data and checks what can still be read once
 * SaveManager::forgetStores has thrown the loaded stores away. The fixture answers the hooks
 * itself: the story mode goes to the save code, while music and scene reloads are written into one
 * string whose order the tests compare. CommonStatus also keeps values in static fields, which
 * forgetStores leaves alone. Several tests therefore reset such a field by hand, so that a right
 * answer has to come from the save.
 */
#include <gtest/gtest.h>

#include "Unhooked.h"
#include "core/CommonFunc.h"
#include "core/CoreHooks.h"
#include "core/FieldMenuItems.h"
#include "core/status/Battle.h"
#include "core/status/Counters.h"
#include "core/status/Field.h"
#include "core/status/Koukoku.h"
#include "core/status/Player.h"
#include "core/status/Position.h"
#include "core/status/Settings.h"
#include "core/status/Story.h"
#include "drive/LoggedErrors.h"
#include "engine/Folder.h"
#include "model/ItemBase.h"
#include "save/CollectFunc.h"
#include "save/SaveDataBase.h"
#include "save/SaveHooks.h"
#include "save/SaveManager.h"

namespace {

class CommonStatusTest : public testing::Test {
protected:
  // Both members are built from the global hooks before the constructor body runs, so they see the
  // hooks as they were before this fixture replaces any.
  const Unhooked<CoreHooks> core_{coreHooks};
  const Unhooked<SaveHooks> save_{saveHooks};

  CommonStatusTest() {
    // The save code asks for the mode through this hook, so a setStoryMode in a test also decides
    // which place is read and written.
    saveHooks.storyMode = [] { return int(CommonStatus::getStoryMode()); };
    coreHooks.music = [this](const std::string& name) { heard += name + " "; };
    coreHooks.reloadScene = [this] { heard += "reload "; };
  }
  static std::string idIn(int group) { return SaveManager::secureLoadString("ID", group); }
  // Clearing is followed by a save so that the loss reaches the disk. Otherwise a later
  // forgetStores could bring the old ID back.
  static void forgetId(int group) {
    SaveManager::clearSaveData(group);
    SaveManager::saveExec(group);
  }
  Folder folder;
  std::string heard;
};

// The first row leaves just the second copy, and reading it refills both places ahead of it. In
// the second row the first copy answers and SG_COMMON is refilled, but the copy behind it stays
// empty. In the third SG_COMMON answers itself, so neither lost copy is rewritten.
TEST_F(CommonStatusTest, ALostIdComesBackFromItsCopies) {
  EXPECT_EQ(CommonStatus::getId(), "");
  CommonStatus::saveId("AbCdEfGhIjKlMnOp");
  // The short form is the first seven characters of the ID.
  EXPECT_EQ(CommonStatus::getKaniId(), "AbCdEfG");
  const struct {
    std::vector<int> lost, stillLost;
  } cases[] = {
      {{SG_COMMON, SG_COMMON_BACK_1}, {}},
      {{SG_COMMON, SG_COMMON_BACK_2}, {SG_COMMON_BACK_2}},
      {{SG_COMMON_BACK_1, SG_COMMON_BACK_2}, {SG_COMMON_BACK_1, SG_COMMON_BACK_2}},
  };
  for (const auto& [lost, stillLost] : cases) {
    // Saving again fills all three groups, so a row doesn't inherit the losses of the one before.
    CommonStatus::saveId("AbCdEfGhIjKlMnOp");
    for (const int group : lost) forgetId(group);
    EXPECT_EQ(CommonStatus::getId(), "AbCdEfGhIjKlMnOp");
    SaveManager::forgetStores();  // what is on the disk counts
    // The comparison works both ways: a group in stillLost must be empty, and a group missing from
    // it must hold an ID again.
    for (const int group : {SG_COMMON, SG_COMMON_BACK_1, SG_COMMON_BACK_2})
      EXPECT_EQ(idIn(group).empty(), std::count(stillLost.begin(), stillLost.end(), group) > 0) << group;
  }
}

TEST_F(CommonStatusTest, AFreshSaveHasTheStartValuesAndChangesLast) {
  EXPECT_TRUE(CommonStatus::getWeatherMode());
  EXPECT_EQ(CommonStatus::getTouchAnimeMode(), 1);
  EXPECT_EQ(CommonStatus::getBgmVolumeAsInt(), 50);
  EXPECT_EQ(CommonStatus::getSeVolumeAsInt(), 50);
  EXPECT_EQ(CommonStatus::getGakkiVolumeAsInt(), 80);
  EXPECT_TRUE(CommonStatus::loadGetFieldOnlineFlg());
  EXPECT_EQ(CommonStatus::getSureRyoku(), 3);
  EXPECT_EQ(CommonStatus::getPlayerName(), "名無し");
  // Joining the three strings checks ID, name and path in one comparison: "10000", then "タビー",
  // then the path of the chip.
  EXPECT_EQ(CommonStatus::getIconId() + CommonStatus::getIconName() + CommonStatus::getIconPath(),
            "10000タビーCharaChip/タビーチップ");
  EXPECT_EQ(CommonStatus::getIconSpriteIndex(), 7);

  CommonStatus::setBgmVolume(37);
  CommonStatus::setSeMute(true);
  CommonStatus::setAndSaveMemberGroupNum(3);
  // This value needs more than 32 bits, so it would not survive a detour through an int.
  CommonStatus::saveSureRyoku(int64_t(1) << 40);
  CommonStatus::saveLastBattleErrorLog("lost");
  // An empty log must not replace the one before it; "lost" is still expected below.
  CommonStatus::saveLastBattleErrorLog("");
  CommonStatus::saveFPS(60);
  SaveManager::forgetStores();
  EXPECT_EQ(CommonStatus::getBgmVolumeAsInt(), 37);
  // forgetStores doesn't touch this static field. Setting it to the wrong value shows that
  // initSubData fetches the saved one.
  CommonStatus::seMute = false;
  CommonStatus::initSubData();
  EXPECT_TRUE(CommonStatus::seMute);
  // The group number has to be loaded before the prefix is asked for, since the prefix contains
  // it: 3 gives "BoukenMember_3_".
  CommonStatus::loadMemberGroupNum();
  EXPECT_EQ(CommonStatus::getMemberSaveKeyPrefix(), "BoukenMember_3_");
  EXPECT_EQ(CommonStatus::getSureRyoku(), int64_t(1) << 40);
  EXPECT_EQ(CommonStatus::getLastBattleErrorLog(), "lost");
  // The saved 60 shows up in CommonFunc::FPS, while getFPS still answers 30.
  EXPECT_EQ(CommonStatus::getFPS(), 30);
  EXPECT_EQ(CommonFunc::FPS, 60);
}

// The counters are 2, 4 and 16 before the reset. The stores are forgotten before reading, so the
// zeros must have been saved and not just set in memory.
TEST_F(CommonStatusTest, ANewDayResetsTheCounters) {
  CommonStatus::addGoikenbakoCnt();
  CommonStatus::addGoikenbakoCnt();
  CommonStatus::saveRestoreCnt(4);
  CommonStatus::saveRewardCnt(16);
  EXPECT_EQ(CommonStatus::getGoikenbakoCnt(), 2);
  CommonStatus::dayReset();
  SaveManager::forgetStores();
  EXPECT_EQ(CommonStatus::getGoikenbakoCnt() + CommonStatus::getRestoreCnt() + CommonStatus::getRewardCnt(), 0);
}

// Bouken and AnotherStory take turns here. A place saved in one mode must neither be found in the
// other nor overwrite it. Music is asked for once at the start place and once at the tower, and
// the two names are compared at the very end.
TEST_F(CommonStatusTest, EachStoryModeKeepsItsOwnPlace) {
  EXPECT_EQ(CommonStatus::loadLastFieldName(), "Field00003");
  EXPECT_FALSE(CommonStatus::loadMapPosition("Field00003", 1, 2, 3));
  CommonStatus::resetFieldAndMapPotisionWhereUraStart();
  CommonStatus::PlayMenuBGM();

  CommonStatus::setStoryMode(CommonStatus::StoryMode::AnotherStory);
  StoryBase story;
  story.className = "AnotherStory10101";
  story.startFieldName = "Field00044";
  story.startPosX = 126;
  CommonStatus::saveFieldCustomPosition("Field00044");
  CommonStatus::setFieldAndMapPosition(story);
  EXPECT_EQ(SaveManager::store(SG_ANOTHER_LEVEL_POSITION).Keys().size(), 7u);  // no checkpoint of the place before
  // Clearing the position first makes the next check meaningful: a failed load has to leave
  // playerX at 0.
  CommonStatus::playerX = 0;
  EXPECT_FALSE(CommonStatus::loadMapPosition("Field00003", 1, 2, 3));
  EXPECT_EQ(CommonStatus::playerX, 0);
  EXPECT_TRUE(CommonStatus::loadMapPosition("Field00044", 1, 2, 3));
  EXPECT_EQ(CommonStatus::playerX, 126);
  EXPECT_EQ(CommonStatus::loadLastFieldName(), "Field00044");
  // The place of the main story can be read while the other mode is set.
  EXPECT_EQ(CommonStatus::loadBoukenLastFieldName(), "Field00042d_u");

  CommonStatus::setStoryMode(CommonStatus::StoryMode::Bouken);
  // Back in Bouken the place from resetFieldAndMapPotisionWhereUraStart is intact, although
  // another one was saved in between.
  EXPECT_TRUE(CommonStatus::loadMapPosition("Field00042d_u", 1, 2, 3));
  EXPECT_FLOAT_EQ(CommonStatus::playerX, 247.55f);
  EXPECT_EQ(CommonStatus::playerDirect, CommonStatus::DIRECT_DOWN);
  CommonStatus::setCrisTowerFieldAndMapPotision();
  EXPECT_EQ(CommonStatus::loadMapDirect(), CommonStatus::DIRECT_UP);
  CommonStatus::PlayMenuBGM();
  EXPECT_EQ(heard, "AlianBeta Alian ");
}

// ZenkraiCheck must answer from the save and not just from what IsZenkuri holds in memory. Asking
// for a title that the hook can't supply is reported as an error and leaves the list of titles
// unchanged.
TEST_F(CommonStatusTest, TheEndingIsRememberedByItsTitle) {
  // The expected messages are declared before the calls that report them.
  const ExpectedError expected[] = {ExpectedError("no place for the banner"),
                                    ExpectedError("there is no title Syougou99999")};
  coreHooks.title = [](const std::string& className) {
    auto title = std::make_shared<SyougouBase>();
    return className == "Syougou00034" ? title : nullptr;
  };
  CommonStatus::IsZenkuri.reset();
  EXPECT_FALSE(CommonStatus::ZenkraiCheck());
  CommonStatus::Zenkuri();
  EXPECT_TRUE(CommonStatus::ZenkraiCheck());
  SaveManager::forgetStores();
  // With the stores forgotten and the remembered answer emptied, true can only come from the disk.
  CommonStatus::IsZenkuri.reset();
  EXPECT_TRUE(CommonStatus::ZenkraiCheck());
  CommonFunc::GetSyoutou("Syougou00034");
  CommonFunc::GetSyoutou("Syougou99999");
  EXPECT_EQ(CollectFunc::getAllStr("syougouClassNames", SG_SYOUGOU_DATA), "Syougou00034");
  // The field is static and outlives the fixture, so it is emptied for the tests that follow.
  CommonStatus::IsZenkuri.reset();
}

TEST_F(CommonStatusTest, AResetForgetsFlagsAndGates) {
  EventFlag ev{.flgCode = "FieldEvent00001", .saveGroup = 600001, .saveInfo = {}};
  CommonStatus::afterSave_AutoSaveUserData = false;
  CommonStatus::saveEventFlg(ev, true);
  // Saving a flag has to raise this mark. The exchange reads it and lowers it again in one step.
  EXPECT_TRUE(std::exchange(CommonStatus::afterSave_AutoSaveUserData, false));
  CollectFunc::write("gate", "foundWarpGateIds", SG_WARP_GATE_DATA);
  // One call clears the event flags and the list of found warp gates alike; the checks below cover
  // both.
  CommonStatus::eventCodeFlgAllClear();
  CommonStatus::addEventResetCnt();
  CommonStatus::loadEventCodeFlg(ev);
  EXPECT_FALSE(ev.isFlg);
  EXPECT_TRUE(CollectFunc::getList("foundWarpGateIds", SG_WARP_GATE_DATA).empty());
  EXPECT_EQ(CommonStatus::getEventResetCnt(), 1);
}

// The hook notes the class name of each item made, so the string shows both how many were made and
// in what order. Deleting comes first, then four items are made. With two of the fields emptied,
// just two are made again.
TEST_F(CommonStatusTest, TheFieldMenuGetsItsItemsBack) {
  using Menu = FieldMenuItems;
  coreHooks.item = [this](const std::string& className) {
    heard += className + " ";
    return std::make_shared<ItemBase>();
  };
  coreHooks.deleteStoryItems = [this] { heard += "delete "; };
  CommonStatus::eventItemAllDelete();
  EXPECT_EQ(std::exchange(heard, ""), "delete Item00027 Item00020 Item00028 Item00020 ");
  const auto kept = Menu::selectItemRed;
  Menu::selectItemYellow = Menu::selectItemRedField = nullptr;
  CommonStatus::FieldMenuNullSelectItemResetForStory();
  EXPECT_EQ(heard, "Item00020 Item00028 ");
  // This compares the object itself: a field that was still filled keeps its item and doesn't get
  // an equal new one.
  EXPECT_EQ(Menu::selectItemRed, kept);
  EXPECT_TRUE(Menu::selectItemRedField);
}

TEST_F(CommonStatusTest, AFailedVideoMovesOnToAnotherNetwork) {
  // The mode is set anew in each round, so the rounds don't depend on each other or on the map's
  // order, which is by key.
  for (const auto& [failed, next] : std::map<std::string, std::string>{
           {"Admob", "Applovin"}, {"UnityAds", "Applovin"}, {"Applovin", "UnityAds"}, {"Nend", "Nend"}}) {
    CommonStatus::setKoukokuMode(failed);
    CommonStatus::koukokuError(failed);
    EXPECT_EQ(CommonStatus::getKoukokuMode(), next);
  }
  // Four failures lead to a single reload of the scene.
  EXPECT_EQ(heard, "reload ");
}

// Three wins on floor 4 bring GiveBp to 60. Neither the wins nor the reset may change Bp, which
// stays at the 7 it was given.
TEST_F(CommonStatusTest, TowerPointsGrowWithTheFloor) {
  coreHooks.towerFloor = [] { return 4; };
  CristalStatus run;
  run.Bp = 7;
  for (int i = 0; i < 3; i++) run.Win();
  EXPECT_EQ(run.GiveBp, 60);
  EXPECT_EQ(run.WinCountInFloor, 3);
  run.ResetCount();
  EXPECT_EQ(run.TotalGiveBp + run.WinCount, 0);
  EXPECT_EQ(run.Bp, 7);
}

}  // namespace
