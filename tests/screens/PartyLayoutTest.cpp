/*
 * Opens the party, status, equipment and picker screens with long names and high numbers and
 * expects faults() to stay empty after the steps. The fixture fills the box and the bag straight
 * from the catalogue, so a new row there is covered without a change here. One test leafs through
 * the creature list and the status screen, the other goes through the adventure party and its
 * popups.
 */
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "screens/PartyScreensTest.h"
#include "screens/party/MemberPopupScript.h"

namespace {

/// The whole catalogue with its largest numbers, on a short and on a tall screen.
class PartyLayoutTest : public PartyScreensTest, public testing::WithParamInterface<std::pair<int, int>> {
protected:
  // GetParam() is static in GoogleTest, so the base class can already get the screen size from it.
  PartyLayoutTest() : PartyScreensTest({.width = GetParam().first, .height = GetParam().second}) {
    CharaList& box = CommonStatus::charaBox->charas;
    box.clear();
    for (const Name className : catalogue::classNames<CharaRow>()) {
      box.push_back(CharaBase::create(className, CharaBase::LV_MAX, 9999));
      box.back()->isMine = true;
    }
    for (const Name className : catalogue::classNames<ItemRow>()) {
      // Keeps a second entry of an item out of the bag.
      if (owned(className) > 0) continue;
      const auto item = ItemBase::create(className, 9999);
      item->hosei = 9999;
      item->enh();
      CommonStatus::itemBox->items.push_back(item);
    }
  }

  /// After the popups have opened.
  void expectClean(const std::string& what) {
    driver.frames(8);
    EXPECT_EQ(faults(), "") << what;
  }
  void expectCleanToTheEnd(const std::string& listName) {
    expectClean(listName);
    const auto view = World::find(listName)->get<ScrollView>();
    // Steps by one viewport height, so no row is skipped: with a height of 600 and a range of
    // 1500, three steps reach the end.
    while (view->offset() < view->range()) {
      view->setOffset(view->offset() + view->viewport->size().y);
      ASSERT_EQ(faults(), "") << listName;
    }
    driver.press("CancelButton");
  }
};

TEST_P(PartyLayoutTest, ListsAndStatusFitEveryCreature) {
  // Static, so it outlives the screen; the destructor of PartyScreensTest puts it back to
  // SORT_TYPE_LV.
  TemochiCharaListScript::sortType = CharaListBase::SORT_TYPE_MDF;
  open("Temochi");
  expectClean("list");
  for (int page = 0; page < TemochiCharaListScript::pages.maxPageNum; page++) {
    World::any<CharaListBase>()->pushRightButton();
    ASSERT_EQ(faults(), "");
  }
  driver.press("SortFilter");
  expectClean("filter");
  driver.press("RaceDropDown");
  expectClean("races");

  const auto status = openStatus(chara(281), CommonStatus::charaBox->charas);
  expectClean("status");
  // The status screen wraps at the end of its list, so as many steps as entries show every
  // creature, wherever the first one stands.
  for (size_t i = 0; i < status->sortCharas.size(); i++) {
    status->pushNextButton();
    ASSERT_EQ(faults(), "");
  }
}

TEST_P(PartyLayoutTest, PartyAndEquipmentFitTheLongestNames) {
  for (const char* item : {"Item01260", "Item01007", "Item01063"}) give(item, 1)->saveOwner(*chara(281));
  CommonStatus::IsZenkuri = true;
  setSlots({281, 232, 264, 382, 10100, 394});
  open("Bouken");
  expectClean("party");
  MemberPopupScript::open(MemberPopupScript::MODE_BOUKEN, CommonStatus::charaBox->boukenMember);
  expectClean("members");
  driver.press("CharaSyousaiButton");
  driver.press("WazaButton");
  expectClean("moves");
  driver.press("RomButton");
  expectClean("cartridges");
  driver.press("CancelButton");
  driver.press("CloseButton", 2);
  driver.press("ItemButton");
  expectCleanToTheEnd("ItemSelectList");
  driver.press("MochimonoButton");
  expectClean("held");
  for (int slot = 1; slot <= 3; slot++) {
    driver.press("MochimonoSelectButton", slot);
    expectCleanToTheEnd("MochimonoSelectList");
  }

  setSlots({1});
  open("Bouken");
  driver.press("ExtraButton");
  expectClean("extra");
  driver.press("CancelButton");
  const auto picker = BoukenSelectCharaListScript::open();
  picker->filterClassNames = {"Chara00281", "Chara00232", "Chara00264", "Chara00382", "Chara00394"};
  picker->addViewInfoType = BoukenSelectCharaListScript::VIEW_INFO_TYPE_BOUGU;
  // Nothing is chosen here, so handlers that do nothing are enough.
  picker->selectAct = picker->yousuAct = [](const auto&) {};
  BoukenSelectCharaListScript::sortType = CharaListBase::SORT_TYPE_MDF;
  expectClean("picker");
}

INSTANTIATE_TEST_SUITE_P(Screens, PartyLayoutTest, testing::Values(std::pair{540, 960}, std::pair{1080, 2340}));

}  // namespace
