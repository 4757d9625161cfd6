/*
 * Plays through the item screen: its tabs, using items, equipping them and the reward for sharing.
 * Most actions go from a button in an item's row to a picker of characters and end in a message
 * popup, so the tests follow that path and then compare the item's count, the character and the
 * list left on screen. Items and characters are held by pointer or reference, so the checks see
 * the live objects. Two tests go to the edges: the longest possible texts, and a save file that
 * cannot be written.
 */
#include "catalogue/Catalogue.h"
#include "core/status/Possessions.h"
#include "core/status/Version.h"
#include "drive/LoggedErrors.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Device.h"
#include "screens/MenuTest.h"
#include "screens/creatures/BoukenSelectCharaListScript.h"
#include "screens/items/ItemListScript.h"

namespace {

class ItemList : public MenuTest {
protected:
  void openTab(const std::string& button) {
    open("Item");
    driver.press(button);
  }
  /// Presses a button in the row of an item.
  void pressInRow(const std::string& button, std::string_view itemName) {
    // The row is found by the text beside the button, which begins with the item's name and goes
    // on with its count. The driver counts buttons from 1, hence the added one.
    const auto buttons = World::findAll(button);
    const auto found = std::ranges::find_if(buttons, [&](const auto& one) {
      return one->parent()->child("ItemText")->template get<Text>()->text.starts_with(itemName);
    });
    driver.press(button, int(found - buttons.begin()) + 1);
  }
  // The character that the first SelectButton stands for. Throws when nobody is offered, so call
  // it only while the picker is open.
  static CharaBase& firstOffered() { return *World::any<BoukenSelectCharaListScript>()->sortCharas.at(0); }
  static void giveEverything(int64_t num) {
    for (const Name className : catalogue::classNames<ItemRow>()) give(className, num);
  }
};

TEST_F(ItemList, ListsOneKindInItsOrderWithoutWhatIsUsedUp) {
  // Given out of order to show that the list sorts by itself. Item00001, the stone, must turn up
  // in neither list.
  for (const char* className : {"Item10111", "Item10001", "Item00065", "Item00052", "Item00051", "Item00001"})
    give(className, 2);
  // An entry with a count of 0 must stay hidden, so the material list below has two rows and not
  // three.
  give("Item10002", 0);
  openTab("TypeKaihuku");
  EXPECT_EQ(texts("ItemText"), "ストロベリーサイダー x3|ぷっちぷプリン x2|非常食 x2|愛 x2");
  driver.press("TypeMochimono2");
  EXPECT_EQ(texts("ItemText"), "");
  EXPECT_EQ(driver.text("EmptyHint"), "防具を持っていません");
  open("Item");
  EXPECT_EQ(texts("ItemText"), "レッドマテリアル x2|鉄くず x2");
  EXPECT_FALSE(World::find("UseButton"));
}

TEST_F(ItemList, RecoveryKeepsThePickerOpenUntilTheLastOneIsUsed) {
  // A negative count takes one away: 3 become 2, enough for the two rounds below.
  give("Item00050", -1);
  openTab("TypeKaihuku");
  driver.press("UseButton");
  CharaBase& chara = firstOffered();
  driver.press("SelectButton");
  acknowledge(chara.name + "はHPが満タンです");
  // The refusal at full HP cost nothing, so the first real use leaves 1 of 2. The picker stays
  // open for that one and closes at 0.
  for (const int left : {1, 0}) {
    chara.hp = 1;
    driver.press("SelectButton");
    acknowledge(chara.name + "は回復した！");
    EXPECT_GT(chara.hp, 1);
    EXPECT_EQ(owned("Item00050"), left);
    EXPECT_EQ(bool(World::find("CharaSelectPopup")), left > 0);
  }
  EXPECT_EQ(texts("ItemText"), "");
}

TEST_F(ItemList, ADoubleClickOnUseFeedsNobody) {
  // Everybody is hurt, so a stray click on a SelectButton would really heal someone.
  for (const auto& chara : CommonStatus::charaBox->charas) chara->hp = 1;
  openTab("TypeKaihuku");
  const Vec2 use = World::find("UseButton")->worldPosition().xy();
  // The picker opens with a SelectButton under the same point, so the second click lands on it and
  // has to be ignored.
  for (int click = 0; click < 2; click++) driver.touch(use);
  EXPECT_TRUE(World::find("CharaSelectPopup"));
  EXPECT_EQ(texts("TojiruPopupText"), "");
  // After these frames the picker takes input, and the same touch now feeds the first character.
  driver.frames(24);
  driver.touch(use);
  acknowledge(firstOffered().name + "は回復した！");
}

TEST_F(ItemList, SpecialItemsAskFirstAndTheListFollows) {
  const auto drop = give("Item00063", 1), ticket = give("Item00067", 2);
  openTab("TypeKaihuku");
  pressInRow("UseButton", ticket->name);
  driver.press("YesNoPopupYesButton");
  acknowledge("難易度が上昇しました！");
  EXPECT_EQ(texts("ItemText"), "ストロベリーサイダー x3|難易度上昇券 x1|ミラクルドロップ x1");

  pressInRow("UseButton", drop->name);
  const CharaBase& chara = firstOffered();
  // Copied, since chara refers to the live character and its level changes below.
  const int64_t level = chara.lv;
  driver.press("SelectButton");
  driver.press("YesNoPopupYesButton");
  acknowledge("レベルが１上がった！");
  EXPECT_EQ(chara.lv, level + 1);
  EXPECT_FALSE(World::find("CharaSelectPopup"));
  EXPECT_EQ(texts("ItemText"), "ストロベリーサイダー x3|難易度上昇券 x1");
}

TEST_F(ItemList, ThrowablesAndKeyItemsOnlyExplainThemselves) {
  for (const auto& [className, tab] : {std::pair("Item00505", "TypeKaihuku"), std::pair("Item16003", "TypeSonota")}) {
    const auto item = give(className, 1);
    openTab(tab);
    pressInRow("UseButton", item->name);
    // The item's own explanation appears in place of any effect, and the count stays at 1.
    acknowledge(item->popupSetsumei);
    EXPECT_EQ(item->num, 1);
  }
}

TEST_F(ItemList, EquippingReplacesTheSameKindUnlessItCostsTooMuch) {
  const auto sword = CommonStatus::itemBox->fiindItemForClassName("Item01008"), mop = give("Item01001", 1);
  openTab("TypeMochimono1");
  pressInRow("SoubiButton", sword->name);
  CharaBase& chara = firstOffered();
  driver.press("SelectButton");
  EXPECT_NE(texts("SetsumeiText").find("装備中：" + chara.name), std::string::npos);
  // For a piece that is already worn the same button opens its wearer's belongings instead of the
  // picker.
  pressInRow("SoubiButton", sword->name);
  EXPECT_EQ(texts("MochimonoTitle"), chara.name + "の持ち物");
  driver.press("CloseButton");

  // Raised beyond what a character can carry, with the old cost kept for the second attempt.
  const int cost = std::exchange(mop->cost, 999);
  pressInRow("SoubiButton", mop->name);
  ASSERT_EQ(&firstOffered(), &chara);
  driver.press("SelectButton");
  acknowledge("コスト不足です\n持ち物を整理しましょう");
  // Closes the window that came with the refusal. The picker is still open behind it, so the next
  // SelectButton needs no new opening.
  driver.press("CloseButton");
  EXPECT_EQ(chara.items, std::vector{sword});

  mop->cost = cost;
  driver.press("SelectButton");
  // The mop took the sword's place instead of joining it.
  EXPECT_EQ(chara.items, std::vector{mop});
  EXPECT_FALSE(World::find("CharaSelectPopup"));
}

TEST_F(ItemList, EquipmentIsOfferedOnlyToThoseWhoCanWearIt) {
  const auto horseshoe = give("Item00109", 1);
  openTab(fmt::format("TypeMochimono{}", horseshoe->mochimonoType));
  pressInRow("SoubiButton", horseshoe->name);
  EXPECT_TRUE(World::find("CharaSelectPopup"));
  // The picker still opens when no owned character can wear the piece, but has no row to choose.
  EXPECT_FALSE(World::find("SelectButton"));
}

TEST_F(ItemList, EveryItemFitsItsRowAndEachTabKeepsItsPlace) {
  giveEverything(999999);
  const auto holder = CharaBase::create("Chara00281");  // the longest name
  // Fills equipment rows with the longest texts they can be asked to show: a four-digit refinement
  // and a wearer with a long name.
  for (const auto& item : CommonStatus::itemBox->items)
    if (item->itemType == ITEM_TYPE_MOCHIMONO) {
      item->hosei = 9999;
      item->owner = holder;
      item->enh();
    }
  open("Item");
  std::string lastMaterials;
  for (const auto& tab : World::find("FilterButtons")->children()) {
    driver.press(tab->name());
    const auto view = World::any<ScrollView>();
    // Runs one step past the range so that the bottom is seen as well: a range of 1000 gives the
    // offsets 0, 800 and 1600.
    for (float offset = 0; offset < view->range() + 800; offset += 800) {
      view->setOffset(offset);
      driver.frames(1);
      EXPECT_EQ(faults(), "");
    }
    // Remembers the rows at the end of the first tab, which has to be the material tab for the
    // comparison below.
    if (lastMaterials.empty()) lastMaterials = texts("ItemText");
  }
  driver.press("TypeMaterial");
  // The scroll position must survive both the change of tabs and a rebuilt list.
  ItemListScript::refresh();
  EXPECT_EQ(texts("ItemText"), lastMaterials);
}

TEST_F(ItemList, IsNotBuiltWhenTheSaveCannotBeWritten) {
  std::filesystem::path file;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(DataFolder::path()))
    if (entry.path().string().ends_with("SgItem.json")) file = entry.path();
  ASSERT_TRUE(std::filesystem::remove(file));
  // A directory under the file's name makes every attempt to write the file fail.
  std::filesystem::create_directory(file);
  const ExpectedError unwritable("save file");
  for (const char* scene : {"Item", "ItemGousei"}) {
    open(scene);
    driver.untilText("セーブデータが読み込めませんでした", 1);
    EXPECT_EQ(texts("ItemText"), "");
  }
}

TEST_F(ItemList, SharingGivesItsRewardOnce) {
  open("ItemMenu");
  driver.press("TweetButton");
  // The reward must wait until the progress display is gone.
  EXPECT_EQ(owned("Item01222"), 0);
  driver.untilGone("Syorityu", 70);
  EXPECT_TRUE(texts("TojiruPopupText").ends_with("しょぼーんロッドを手に入れた！"));
  EXPECT_EQ(device::clipboard(), "「タビロン」をプレイ中！\n" + CommonStatus::getAppUrl());
  open("ItemMenu");
  EXPECT_FALSE(World::find("Hukidashi"));
  driver.press("TweetButton");
  driver.frames(70);
  EXPECT_EQ(texts("TojiruPopupText").find("手に入れた"), std::string::npos);
  // A second copy would not raise the count but the refinement, so hosei is what shows a doubled
  // reward.
  EXPECT_EQ(CommonStatus::itemBox->fiindItemForClassName("Item01222")->hosei, 0);
}

}  // namespace
