/*
 * Writes a list of owned titles to the save, opens the title popup and checks its rows, the chosen
 * title and its saved class name.
 */
#include "catalogue/Catalogue.h"
#include "catalogue/titles/Titles.h"
#include "core/status/Player.h"
#include "drive/LoggedErrors.h"
#include "engine/ui/ScrollView.h"
#include "menu/ScreenKit.h"
#include "save/CollectFunc.h"
#include "save/SaveManager.h"
#include "screens/MenuTest.h"

namespace {

class TitleChooser : public MenuTest {
protected:
  void openWith(const std::string& owned) {
    CollectFunc::writeAll(owned, "syougouClassNames", SG_SYOUGOU_DATA);
    open("ItemMenu");
    screens::openPopup("Hosyu/SyougouPopup");
    driver.frames(15);
  }
};

TEST_F(TitleChooser, ListsOwnedTitlesInOrderAndSavesTheChoice) {
  // Must be in place before openWith(), because the unknown class name in the list is reported as
  // an error.
  const ExpectedError expected("there is no title Syougou99999");
  openWith("Syougou00003,Syougou99999,Syougou00002");
  EXPECT_EQ(driver.text("SyougouList"),
            "称号なし\n適用中\n支配者\nタビタワーの支配者を倒した\n適用\n優雅な\n海に浸かった\n適用");
  // The rows start with 称号なし, so the third button belongs to 優雅な, Syougou00003.
  driver.press("Button", 3);
  EXPECT_TRUE(driver.text("SyougouList").ends_with("海に浸かった\n適用中"));
  EXPECT_EQ(CommonStatus::Syougou->name, "優雅な");
  // Makes the next line read the store itself and not a value kept in memory.
  SaveManager::forgetStores();
  EXPECT_EQ(SaveManager::secureLoadString("Syougou", SG_SUB_DATA), "Syougou00003");
}

TEST_F(TitleChooser, EveryTitleFitsItsRow) {
  std::vector<std::string> all;
  for (const auto* row : catalogue::allRows<SyougouRow>()) all.emplace_back(row->className);
  openWith(text::join(all, ","));
  for (int step = 0; step <= 20; step++) {
    World::any<ScrollView>()->setPosition(float(step) / 20);
    driver.frames(2);
    EXPECT_EQ(faults(), "");
  }
}

}  // namespace
