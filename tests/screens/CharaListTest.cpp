/*
 * Drives the party list and the character picker through their buttons and compares the resulting
 * order as plain numbers. The tests change characters directly in memory, press a button so that
 * the screen sorts, filters or turns its page, and read back the list's own vector or the texts on
 * screen. Loading the scene again shows what survives a visit: the page does, the name and race
 * filter does not. Characters 1, 2 and 7 are there from the start.
 */
#include "core/status/Possessions.h"
#include "screens/PartyScreensTest.h"

namespace {

using Numbers = std::vector<int>;

class CharaListTest : public PartyScreensTest {
protected:
  static Numbers listed() { return numbers(World::find("CharaList")->get<CharaListBase>()->sortCharas); }
  static size_t rows() { return World::find("CharaList")->children().size(); }
};

TEST_F(CharaListTest, EverySortButtonOrdersByItsValue) {
  // Equal values of 10 leave the three characters tied, so adding 2 to one field of number 7 alone
  // decides the order.
  for (const int number : {1, 2, 7}) {
    CharaBase& plain = *chara(number);
    plain.hp = plain.maxHp = plain.str = plain.def = plain.spd = plain.mgc = plain.mdf = 10;
  }
  CharaBase& giko = *chara(7);
  open("Temochi");
  const struct {
    const char* button;
    std::function<void(int)> add;
    const char* status;
  } cases[] = {
      {"SortLv", [&](int n) { giko.lv += n; }, ""},
      {"SortCost", [&](int n) { giko.cost += n; }, "コスト 7"},
      {"SortHidamage", [&](int n) { giko.hp -= n; }, "負傷 2"},
      {"SortStrength", [&](int n) { giko.mdf += n; }, "総合値 62"},
      {"SortRare", [&](int n) { giko.rare += n; }, "★★★"},
      {"SortFav", [&](int n) { giko.favIndex += n; }, "お気に入り中"},
      {"SortHp", [&](int n) { giko.hp += n; }, "現在HP 12"},
      {"SortMaxHp", [&](int n) { giko.maxHp += n; }, "最大HP 12"},
      {"SortStr", [&](int n) { giko.str += n; }, "ちから 12"},
      {"SortDef", [&](int n) { giko.def += n; }, "ぼうぎょ 12"},
      {"SortSpd", [&](int n) { giko.spd += n; }, "はやさ 12"},
      {"SortMgc", [&](int n) { giko.mgc += n; }, "まりょく 12"},
      {"SortMdf", [&](int n) { giko.mdf += n; }, "まほうぼうぎょ 12"},
  };
  // Each case undoes its change, or the next button would start from unequal characters. The third
  // line of the text shows the sorted value: cutting hp from 10 to 8 gives a damage of 2, and
  // raising mdf to 12 lifts the total from 60 to 62.
  for (const auto& [button, add, status] : cases) {
    add(2);
    driver.press(button);
    EXPECT_EQ(listed(), (Numbers{7, 1, 2})) << button;
    EXPECT_EQ(text::split(plain("CharaText"), '\n').at(2), status);
    add(-2);
  }
  giko.hosei = 4;
  chara(1)->zukanNo = 900;
  driver.press("SortZukanNo");
  // The numbers come from zukanNo, so number 1 now reads as 900 and goes last: this sort is
  // ascending. The box's own vector is checked here, not the list's.
  EXPECT_EQ(numbers(CommonStatus::charaBox->charas), (Numbers{2, 7, 900}));
  EXPECT_NE(driver.text("CharaList").find("ギコ Lv.1 (+4)"), std::string::npos);
}

TEST_F(CharaListTest, PagesWrapAndStayAcrossVisits) {
  for (const int number : {3, 4, 5}) chara(number);
  open("Temochi");
  EXPECT_EQ(rows(), 5u);
  driver.press("LeftButton");
  EXPECT_EQ(plain("PageText"), "2 / 2");
  EXPECT_EQ(rows(), 1u);
  open("MainMenu");
  open("Temochi");
  EXPECT_EQ(plain("PageText"), "2 / 2");
  driver.press("RightButton");
  EXPECT_EQ(plain("PageText"), "1 / 2");

  // The status screen steps through all pages.
  driver.press("YousuButton", 5);
  driver.press("NextButton");
  EXPECT_EQ(plain("TitleLabel"), "ギコ のようす");
}

TEST_F(CharaListTest, FilterAppliesElementsNameAndRace) {
  chara(5)->isTabemono = true;  // of element 6
  // Number 9 is owned but missing from the lists expected below, because this element is kept out
  // of them.
  chara(9)->ele = ELE_CRISTAL;
  open("Temochi");
  EXPECT_EQ(listed(), (Numbers{1, 2, 5, 7}));

  driver.press("SortFilter");
  driver.press("Ele6");
  driver.type("NameInput", "dropped");
  driver.press("CloseButton");
  EXPECT_EQ(listed(), (Numbers{1, 2, 5, 7}));
  // Closing the dialog kept the switched-off element but dropped the typed name. The list shows
  // this only once turning the page rebuilds it: number 5 goes, the others stay.
  driver.press("RightButton");
  EXPECT_EQ(listed(), (Numbers{1, 2, 7}));

  const auto filter = [&](const char* name, int race) {
    driver.press("SortFilter");
    // Element 6 is still off from the step above; without this, number 5 could not be found by its
    // race.
    driver.press("AllOnButton");
    World::find("NameInput")->get<InputField>()->setText(name);
    World::find("RaceDropDown")->get<Dropdown>()->setValue(race);
    driver.press("OKButton");
    return listed();
  };
  EXPECT_EQ(filter("ビ", 0), Numbers{1});
  EXPECT_EQ(filter("", 2), Numbers{2});
  EXPECT_EQ(filter("", 15), Numbers{5});
  EXPECT_EQ(filter("ぎこ", 3), Numbers{});
  EXPECT_EQ(plain("PageText"), "1 / 1");
  EXPECT_TRUE(World::find("EmptyHint"));

  driver.press("SortFilter");
  EXPECT_EQ(World::find("NameInput")->get<InputField>()->text(), "ぎこ");
  EXPECT_EQ(World::find("RaceDropDown")->get<Dropdown>()->value(), 3);
  open("Temochi");
  EXPECT_EQ(listed(), (Numbers{1, 2, 5, 7}));
}

TEST_F(CharaListTest, RefreshesWhenTheStatusScreenCloses) {
  open("Temochi");
  driver.press("SortFav");
  driver.press("YousuButton", 3);
  driver.press("FavButton");
  driver.press("ModoruButton");
  EXPECT_EQ(listed(), (Numbers{7, 1, 2}));
}

TEST_F(CharaListTest, PickerOffersOnlyWhatItsOpenerAllows) {
  chara(2)->soubiItem(nullptr, *give("Item01003", 1));
  chara(2)->soubiItem(nullptr, *give("Item01009", 1));
  chara(3);
  open("Bouken");
  const auto picker = BoukenSelectCharaListScript::open();
  // The list is built in the frames run below, so the fields have to be set before them. Exclusion
  // beats inclusion: number 1 is on both class lists and is dropped. Number 7 is not on the list
  // of allowed classes, and number 3 fails on its race.
  picker->NotfilterClassNames = {"Chara00001"};
  picker->filterClassNames = {"Chara00001", "Chara00002", "Chara00003"};
  picker->filterRaces = {"タビー族", "しぃ族", "ギコ族"};
  picker->addViewInfoType = BoukenSelectCharaListScript::VIEW_INFO_TYPE_BUKI;
  bool closed = false;
  picker->closeAct = [&] { closed = true; };
  driver.frames(2);
  EXPECT_EQ(listed(), Numbers{2});
  EXPECT_TRUE(plain("CharaText").ends_with("\n装備中：鋼の剣"));
  for (const auto& button : picker->object().child("CharaRecord/Buttons")->children()) EXPECT_FALSE(button->isActive());
  driver.press("CancelButton");
  EXPECT_TRUE(closed);
  EXPECT_FALSE(World::find("CharaSelectPopup"));
}

}  // namespace
