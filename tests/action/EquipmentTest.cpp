/*
 * Tests how items get onto the action buttons of the side-view field and stay there: through the
 * change popup, through the shortcut bar, and by the defaults of a character or a user stage. Each
 * test starts on a small flat map, drives the game with key presses and taps, and then reads the
 * static slots or counts named objects on the screen.
 */
#include "action/ActionTest.h"
#include "action/menu/ActionFieldShortcutButtonsScript.h"
#include "core/status/Field.h"
#include "core/status/Story.h"

namespace {

using Slots = FieldMenuPopupScript;

class Equipment : public ActionTest {
protected:
  Equipment() { enter({"....", ".@..", "####"}); }
  // The story mode and the temporary items are static and would carry over into the next test. The
  // base class clears the slots themselves.
  ~Equipment() override {
    CommonStatus::setStoryMode(CommonStatus::StoryMode::Bouken);
    Slots::TempItemClear();
  }

  /// As in a user stage, with so many attack items.
  static void hold(size_t count) {
    CommonStatus::setStoryMode(CommonStatus::StoryMode::FieldCustom);
    // The copies share one class name, so `shown` can count them on the bar by a single object
    // name.
    Slots::TempItemList.assign(count, ItemBase::create("Item00023", 1));
    player().updateButtonImage();
  }
  static size_t shown(const std::string& name) { return World::findAll(name).size(); }
};

TEST_F(Equipment, ChoicesLastUntilTheCharacterChanges) {
  equip("Item00022");
  player().updateButtonImage();
  EXPECT_EQ(Slots::selectItemYellow->className, "Item00022");
  // Until here the refresh has kept the chosen item; with another character the same call replaces
  // it, in the top-down slot too.
  player().playerChip = PlayerChipType::SHI;
  player().updateButtonImage();
  EXPECT_EQ(Slots::selectItemYellow->className, "Item20002");
  EXPECT_EQ(Slots::selectItemYellowField->className, "Item20002");
}

TEST_F(Equipment, AUserStageStartsWithOnlyWhatItGives) {
  hold(1);
  Slots::InitStartItem_FieldCustom(player());
  EXPECT_EQ(Slots::selectItemRed->className, "Item00038");
  EXPECT_EQ(Slots::selectItemYellow->className, "Item00037");
}

TEST_F(Equipment, PopupListsWhatWorksHereAndEquipsAtTheTap) {
  giveItem(driver, "Item00032", 1);
  giveItem(driver, "Item00031", 1);
  driver.press("ChangeButton");
  // A sum of zero proves that neither is listed, although Item00031 was given to the player just
  // before.
  EXPECT_EQ(shown("MenuItem_Item00031") + shown("MenuItem_Item00028"), 0u);
  driver.press("MenuItem_Item00032");
  EXPECT_EQ(Slots::selectItemYellow->className, "Item00032");
  // The popup was opened in the side view, so the top-down slot keeps its own item.
  EXPECT_EQ(Slots::selectItemYellowField->className, "Item00020");
  driver.press("YellowHelpButton");
  driver.untilText("氷を溶かし", 10);
  driver.press("HelpCloseButton");
  driver.frames(10);
  driver.press("CloseButton");
  EXPECT_FALSE(player().openedChangeMenu);
}

TEST_F(Equipment, EverythingStandsStillBehindThePopup) {
  enter({"............", "............", "............", ".@..........", "############"});
  driver.keyDown("right");
  driver.keyDown("z");
  // Four frames are enough to be off the ground when the popup opens. The keys stay down during
  // the 60 frames, so neither gravity nor input may move the player.
  driver.frames(4);
  driver.key("c");
  const Vec2 place = position();
  driver.frames(60);
  EXPECT_EQ(position(), place) << "in the air";
  driver.keyUp("right");
  driver.keyUp("z");
  driver.press("CloseButton");
  driver.frames(40);
  // He drops only after closing, which shows that he was held in mid-air and not standing.
  EXPECT_LT(position().y, place.y);
  EXPECT_FALSE(CommonStatus::fieldStop);
}

TEST_F(Equipment, TheFirstIconEquipsWhenTheSlotsItemIsNotListed) {
  equip("Item00039");
  driver.press("ChangeButton");
  driver.press("MenuItem_Item00020");
  EXPECT_EQ(Slots::selectItemYellow->className, "Item00020");
}

// The counts fit a bar of nine places on which each paging button takes one: 17 items give 8
// beside one button, 7 between two, and the last 2.
TEST_F(Equipment, BarPagesHoldEveryItemOnce) {
  const struct {
    size_t items;
    std::vector<size_t> pages;
  } cases[] = {{9, {9}}, {10, {8, 2}}, {16, {8, 8}}, {17, {8, 7, 2}}};
  for (const auto& one : cases) {
    hold(0);  // a shorter list falls back to its last page
    hold(one.items);
    std::vector<size_t> pages{shown("Shortcut_Item00023")};
    while (shown("SlotNextButton")) {
      driver.press("SlotNextButton");
      pages.push_back(shown("Shortcut_Item00023"));
    }
    EXPECT_EQ(pages, one.pages);
  }
}

// The first tap comes while "x" is down and must leave Item00020 in place; the same tap works
// after the release.
TEST_F(Equipment, BarIgnoresATapWhileThatButtonIsHeld) {
  driver.keyDown("x");
  driver.press("Shortcut_Item00022");
  EXPECT_EQ(Slots::selectItemYellow->className, "Item00020");
  driver.keyUp("x");
  driver.press("Shortcut_Item00022");
  EXPECT_EQ(Slots::selectItemYellow->className, "Item00022");
}

}  // namespace
