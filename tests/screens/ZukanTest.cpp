/*
 * Tests the dex of met and beaten creatures: the stored lists, the counts sent to the service, and
 * the popup with its pages and details. Tests of the screen's contents write both lists with
 * know() before they open it and then compare the shown texts, which texts() joins with a bar.
 * uploaded() reads the service's database file directly, so it sees what has arrived and not what
 * the game meant to send. The mute list is tested here too, with its server unreachable for a
 * while.
 */
#include "catalogue/Catalogue.h"
#include "community/MuteList.h"
#include "core/status/Player.h"
#include "core/status/Position.h"
#include "core/status/Possessions.h"
#include "engine/Resources.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Device.h"
#include "engine/device/Settings.h"
#include "menu/ScreenKit.h"
#include "online/ZukanFunc.h"
#include "save/CollectFunc.h"
#include "save/SaveGroups.h"
#include "screens/MenuTest.h"
#include "screens/zukan/ZukanCharaSyousaiPopupScript.h"
#include "service/Database.h"

namespace {

using namespace ZukanFunc;

class Zukan : public MenuTest {
protected:
  // The page of the details is static and would carry over from the test before.
  Zukan() { ZukanCharaSyousaiPopupScript::textBoxMode = 0; }

  static void know(const std::string& found, const std::string& collected) {
    writeAll(found, KEY_FOUND_CHARAS);
    writeAll(collected, KEY_COLLECTED_CHARAS);
  }
  /// The counts that the service has for the player.
  std::string uploaded() {
    // Gives the upload a few frames to arrive; without a row for the player the result is
    // "nothing".
    driver.frames(3);
    service::Database db(DataFolder::path() / "service.db");
    return db.transaction([&] {
      return db
          .value<std::string>(
              "SELECT printf('%d %d %d %d', found_charas_num, collected_charas_num, get_charas_num, get_items_num) "
              "FROM zukan WHERE player_id = ?",
              CommonStatus::playerId)
          .value_or("nothing");
    });
  }
};

TEST_F(Zukan, OnlyANewEntryIsStoredAndUploaded) {
  const auto first = CharaBase::create("Chara00123"), second = CharaBase::create("Chara00001");
  const auto charas = CommonStatus::charaBox->charas.size();
  EXPECT_TRUE(write(*first, KEY_FOUND_CHARAS));
  EXPECT_EQ(uploaded(), fmt::format("1 0 {} 2", charas));
  give("Item10001", 0);
  // The entry is already there, so nothing is sent; the new item shows up as 3 with the next new
  // entry further down.
  EXPECT_FALSE(write(*first, KEY_FOUND_CHARAS));
  EXPECT_EQ(uploaded(), fmt::format("1 0 {} 2", charas));
  EXPECT_TRUE(write(*second, KEY_FOUND_CHARAS));
  EXPECT_TRUE(write(*second, KEY_COLLECTED_CHARAS));
  EXPECT_EQ(uploaded(), fmt::format("2 1 {} 3", charas));

  // An empty text leaves the stored list as it is; clear() is the way to empty it.
  writeAll("", KEY_FOUND_CHARAS);
  EXPECT_EQ(getAllStr(KEY_FOUND_CHARAS, SG_COLLECT), "Chara00123,Chara00001");
  clear();
  EXPECT_EQ(getNum(KEY_FOUND_CHARAS) + getNum(KEY_COLLECTED_CHARAS), 0);
}

TEST_F(Zukan, TheMuteListIsSavedAndRestoredAndAFailureCanBeRetriedOrIgnored) {
  open("Sonota");
  int done = 0;
  CollectFunc::writeAll("a,b", "MutePlayerId", SG_MUTE_DATA);
  const std::string address = Settings::text("service.address");
  Settings::set("service.address", "http://127.0.0.1:1");
  MuteList::SaveServerMuteData([&] { done++; });
  driver.untilText("ミュートデータの保存に失敗しました", 10);
  // Giving up also calls the callback, so the caller can go on.
  driver.press("YesNoPopupNoButton");
  EXPECT_EQ(done, 1);

  MuteList::SaveServerMuteData([&] { done++; });
  driver.untilObject("YesNoPopup", 10);
  // Restored before the retry, which then succeeds and adds one call, not two.
  Settings::set("service.address", address);
  driver.press("YesNoPopupYesButton");
  driver.untilGone("Syorityu", 10);
  EXPECT_EQ(done, 2);
  EXPECT_FALSE(World::find("YesNoPopup"));

  CollectFunc::writeAll("c", "MutePlayerId", SG_MUTE_DATA);
  MuteList::RestoreServerMuteData([&] { done++; });
  driver.untilGone("Syorityu", 10);
  EXPECT_EQ(done, 3);
  EXPECT_EQ(getAllStr("MutePlayerId", SG_MUTE_DATA), "a,b");
}

TEST_F(Zukan, AnEmptyDexHasOnlyUnknownSlotsAndItsPagesWrap) {
  open("Zukan");
  EXPECT_EQ(faults(), "");
  EXPECT_EQ(texts("ToubatsuText"), "発見：0\n討伐：0");
  EXPECT_EQ(texts("CharaNameText"), text::join(std::vector<std::string>(20, "？？？"), "|"));
  EXPECT_FALSE(World::find("SyousaiButton"));
  EXPECT_FALSE(World::find("ChangeButton"));
  // Left of the first page lies the last: 25 pages of 20 slots, so it starts with 24 x 20 + 1 =
  // 481.
  driver.press("LeftButton");
  EXPECT_EQ(texts("PageText"), "25 / 25");
  EXPECT_TRUE(texts("NoText").starts_with("No. 481|") && texts("NoText").ends_with("|No. 500"));
  driver.press("RightButton");
  EXPECT_EQ(texts("PageText"), "1 / 25");
}

TEST_F(Zukan, TheHiddenSideHasItsOwnNumbersAndOpensInItsOwnWorld) {
  // Numbers above 10000 belong to the hidden side, and the name without a class is skipped: 1 met
  // in front, 2 met and 1 beaten behind.
  know("Chara00001,Chara10002,NoSuchClass,Chara10001", "Chara10001");
  open("Zukan");
  EXPECT_EQ(texts("ToubatsuText"), "発見：1\n討伐：0");
  driver.press("ChangeButton");
  EXPECT_EQ(texts("ToubatsuText"), "ﾊｹｰﾝ：2\nKILL：1");
  EXPECT_EQ(texts("PageText"), "..tan1a / sinn.5.");
  EXPECT_TRUE(texts("NoText").starts_with("No. 001|No. 002"));
  driver.press("LeftButton");
  EXPECT_TRUE(texts("NoText").ends_with("|No. 100"));
  EXPECT_EQ(faults(), "");
  driver.press("ChangeButton");
  EXPECT_EQ(texts("PageText"), "1 / 25");

  // After this field the dex opens on the hidden side without a press of ChangeButton.
  CommonStatus::saveLastFieldName("Field00003_u");
  open("Sonota");
  screens::openPopup("Zukan/ZukanBoad");
  driver.frames(1);
  driver.press("SyousaiButton");
  EXPECT_TRUE(texts("StatusText").starts_with("No. 10001\n"));
  driver.press("CloseButton", 2);
  driver.press("CloseButton");
  EXPECT_FALSE(World::find("ZukanBoad"));
}

TEST_F(Zukan, DetailsShowGrowthDropsHabitatAndMovesAndWalkThroughTheMetCreatures) {
  know("Chara00005,Chara00001", "Chara00003");
  open("Zukan");
  driver.press("SyousaiButton");
  EXPECT_EQ(texts("StatusText"), "No. 1\n名前：　タビー\n属性：　無\nコスト：　5");
  EXPECT_EQ(texts("StatusBar"), "|||||\n|||\n|||\n|||\n|||\n|||");
  driver.press("ChangeTextBoxButton");
  EXPECT_EQ(texts("SeisokuchiText"), "【せいそくち】\n家の裏");
  // Walks over the met creatures 1 and 5 and wraps; 3 is beaten but not met and is left out. The
  // chosen page stays.
  driver.press("PrevButton");
  EXPECT_EQ(texts("DropItemText"), "【倒すと落とすモノ】\nイエローマテリアル (5)\nなにかのケーブル (1)");
  driver.press("DropItemButton");
  EXPECT_EQ(texts("DropPopupText"),
            "イエローマテリアル　(5)\nなにかのケーブル　(1)\n\n\n※ ()内は アイテムを落とす割合");
  driver.press("CloseButton", 2);
  driver.press("NextButton");
  driver.press("ChangeTextBoxButton");
  // Four places joined by bars; the two empty ones leave the bars at the end.
  EXPECT_EQ(texts("WazaText"), "パンチ\n属:無 威:35 命:100 P:35|タビーキャノン\n属:光 威:70 命:90 P:16||");
  driver.press("WazaButton");
  EXPECT_TRUE(texts("WazaName").starts_with("パンチ|タビーキャノン"));
  driver.press("CloseButton", 2);
  driver.press("CloseButton");

  // Beaten but not recorded as met; the page is still that of the moves.
  driver.press("SyousaiButton", 2);
  EXPECT_FALSE(World::find("StatusText"));
  driver.press("NextButton");
  EXPECT_TRUE(texts("WazaText").starts_with("パンチ"));
}

TEST_F(Zukan, TheFigureIsCopiedAsText) {
  know("Chara00001", "");
  open("Zukan");
  driver.press("SyousaiButton");
  driver.press("CopyButton");
  acknowledge("アスキーアートをクリップボードにコピーしました！");
  EXPECT_EQ(device::clipboard(), resources::read(resources::root() / "art/creatures/タビー.txt"));
}

TEST_F(Zukan, EveryCreatureFitsItsSlotAndItsDetails) {
  const auto names = catalogue::classNames<CharaRow>();
  const std::string all = text::join({names.begin(), names.end()}, ",");
  know(all, all);
  open("Zukan");
  for (int page = 0; page < 25; page++) {
    // Checked before the press, so the 25 rounds cover the pages 1 to 25 and the last press
    // returns to page 1.
    ASSERT_EQ(faults(), "");
    driver.press("RightButton");
  }
  driver.press("SyousaiButton");
  driver.frames(10);
  const auto popup = World::any<ZukanCharaSyousaiPopupScript>();
  for (const auto& chara : getList(KEY_FOUND_CHARAS)) {
    popup->syousaiChara = chara;
    popup->updateCharaSyousaiPopup();
    // Three presses go once through the pages of the details, so the next creature starts on the
    // same one.
    for (int page = 0; page < 3; page++) {
      EXPECT_EQ(faults(), "") << chara->className;
      popup->pushChangeTextBoxButton();
    }
    popup->pushDropItemButton();
    driver.frames(1);
    EXPECT_EQ(faults(), "") << chara->className;
    World::find("DropItemPopup")->destroy();
  }
}

}  // namespace
