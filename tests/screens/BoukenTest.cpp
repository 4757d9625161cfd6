/*
 * Drives the party screen as a player would and checks what it shows, what it saves and which
 * field it leads to. Two views of the party matter: the six saved slots, where 0 is an empty one,
 * and the running party, which has the members without the gaps. A test saves the slots and the
 * state it needs, opens the scene so that it reads them, and then presses buttons by name and
 * count. The fields are replaced by empty scenes, so reaching one is what is checked.
 */
#include "core/status/Position.h"
#include "core/status/Possessions.h"
#include "core/status/Settings.h"
#include "core/status/Story.h"
#include "drive/LoggedErrors.h"
#include "engine/Replacements.h"
#include "engine/device/DataFolder.h"
#include "menu/ScreenKit.h"
#include "online/DateFunc.h"
#include "screens/PartyScreensTest.h"
#include "screens/party/BoukenCharaRecordScript.h"
#include "screens/party/MemberPopupScript.h"
#include "screens/party/MemberSelectScript.h"

namespace {

using Numbers = std::vector<int>;

class BoukenTest : public PartyScreensTest {
protected:
  BoukenTest() {
    for (const char* field : {"Field00003", "Field00002", "Field10001", "Field10002", "Field00048"})
      replaceScene(field, [] {});
  }
  void openWith(const Numbers& slots) {
    setSlots(slots);
    open("Bouken");
  }
  static Numbers party() { return numbers(*CommonStatus::charaBox->boukenMember); }
  static bool isOn(const char* button) { return World::find(button)->get<Button>()->interactable; }
};

TEST_F(BoukenTest, SlotsAreChosenSwappedAndEmptied) {
  openWith({1});
  driver.press("SelectButton", 3);
  EXPECT_EQ(numbers(World::find("CharaList")->get<CharaListBase>()->sortCharas), (Numbers{2, 7}));
  // Six slot rows come first, so the eighth button is the second in the list, chara 7, which goes
  // to slot 3.
  driver.press("SelectButton", 8);
  EXPECT_EQ(savedSlots(), (Numbers{1, 0, 7, 0, 0, 0}));
  EXPECT_EQ(plain("CostText"), "コスト 10 / 100(残り90)");

  driver.press("IrekaeButton", 2);  // an empty row starts no swap
  EXPECT_TRUE(isOn("TozukiButton"));
  driver.press("IrekaeButton", 1);
  EXPECT_EQ(plain("TitleText"), "入替モード");
  EXPECT_FALSE(isOn("TozukiButton"));
  EXPECT_FALSE(isOn("RightButton"));
  // The swap partner may be empty: 1 moves to slot 6 and leaves slot 1 free, so 7 now leads the
  // party.
  driver.press("IrekaeButton", 6);
  EXPECT_EQ(plain("TitleText"), "冒険");
  EXPECT_TRUE(isOn("TozukiButton"));
  EXPECT_EQ(savedSlots(), (Numbers{0, 0, 7, 0, 0, 1}));
  EXPECT_EQ(party(), (Numbers{7, 1}));

  // The first such button is that of slot 3, the first one filled.
  driver.press("HazusuButton", 1);
  EXPECT_EQ(savedSlots(), (Numbers{0, 0, 0, 0, 0, 1}));
}

TEST_F(BoukenTest, EachGroupHasItsOwnParty) {
  // The key holds the group and the slot counted from 0. A member who isn't owned is left out of
  // the party.
  SaveManager::secureSave("BoukenMember_10_0", "Chara00500", SG_MEMBER);  // not owned
  SaveManager::secureSave("BoukenMember_10_1", "Chara00002", SG_MEMBER);
  openWith({1});
  driver.press("LeftButton");
  EXPECT_EQ(plain("PageText"), "10軍");
  EXPECT_EQ(party(), Numbers{2});
  driver.press("RightButton");
  EXPECT_EQ(plain("PageText"), "1軍");
  EXPECT_EQ(party(), Numbers{1});
}

TEST_F(BoukenTest, SortieCheckNamesTheFirstFault) {
  const auto refused = [&](const std::string& message) {
    driver.press("TozukiButton");
    acknowledge(message);
    EXPECT_FALSE(World::find("FadeoutMask"));
  };
  openWith({});
  refused("メンバーを1体以上選択してください");

  chara(1)->hp = 0;
  openWith({1});
  EXPECT_EQ(saved(*chara(1))->hp, 1);
  // Opening the screen has raised the 0 to 1, so it has to be set again for the check to find it.
  chara(1)->hp = 0;
  refused("HP1以上のキャラが1名以上必要です");

  // 5 + 96 = 101 is one too many; the 95 below makes exactly 100, which passes.
  chara(2)->cost = 96;
  openWith({1, 2});
  EXPECT_EQ(plain("CostText"), "コスト 101 / 100(残り-1)");
  refused("メンバーの合計コストは100以下にしてください");

  chara(2)->cost = 95;
  // Two weapons and two pieces of armour: the weapons are named first, and the armour once one
  // weapon is gone.
  for (const char* item : {"Item01003", "Item01004", "Item01001", "Item01009"}) give(item, 1)->saveOwner(*chara(2));
  refused("しぃが武器を2つ以上持っています。装備を見直してください(´・ω・｀)");
  give("Item01001", 1)->deleteOwnerAndSave(*chara(2));
  refused("しぃが防具を2つ以上持っています。装備を見直してください(´・ω・｀)");
  chara(2)->allSoubiHazusu();
  driver.press("TozukiButton");
  driver.untilScene("Field00003", 30);
}

TEST_F(BoukenTest, EachWayLeadsToItsField) {
  const struct {
    const char* saved;
    std::vector<const char*> presses;
    const char* field;
  } ways[] = {
      {"Field00002", {"TozukiButton"}, "Field00002"},
      {"FieldOfNoVersion", {"TozukiButton"}, "Field00003"},
      {"Field00002", {"MapPositionResetButton", "YesNoPopupYesButton"}, "Field00003"},
      {"Field00002", {"TutorialButton", "YesNoPopupYesButton"}, "Field10002"},
      {"Field00002", {"OnlineButton", "ChatRoomButton", "YesNoPopupYesButton"}, "Field10001"},
  };
  // A saved field that doesn't exist leads to Field00003, as a reset of the position does.
  for (const auto& [saved, presses, field] : ways) {
    CommonStatus::saveLastFieldName(saved);
    openWith({0, 0, 7});
    for (const char* button : presses) driver.press(button);
    driver.untilScene(field, 30);
    // Leaving closes the gaps: chara 7 stood in slot 3 and is now first.
    EXPECT_EQ(chara(7)->memberIndex, 0);
  }
  EXPECT_TRUE(CommonStatus::loadGetFieldOnlineFlg());

  CommonStatus::IsZenkuri = true;
  open("Bouken");
  EXPECT_FALSE(World::find("TutorialButton"));
  driver.press("ExtraButton");
  driver.press("CrisButton");
  driver.untilScene("Field00048", 30);
}

TEST_F(BoukenTest, FinishesAStoryThatWasClosedBeforeTheEnd) {
  CommonStatus::saveEventFlg({.flgCode = "FieldEvent00368", .saveGroup = 600004, .saveInfo = {}}, true);
  CommonStatus::saveLastFieldName("Field00050b_u");
  openWith({1});
  EXPECT_EQ(CommonStatus::loadLastFieldName(), "Field00003");
  EXPECT_TRUE(World::find("ExtraButton"));
  driver.untilText("称号「全クリした」を手に入れた！", 30);
  // Drops the answer kept in memory, so that the check has to find it in what was saved.
  CommonStatus::IsZenkuri.reset();
  EXPECT_TRUE(CommonStatus::ZenkraiCheck());
}

TEST_F(BoukenTest, StaysWhenTheSaveFilesCannotBeWritten) {
  openWith({1});
  // The press comes first and the file is blocked after it, so the error meets a sortie under way.
  driver.press("TozukiButton");
  // A folder in a file's place can't be replaced.
  const auto file = DataFolder::path() / (std::string("Orvith.Tavilon.Release") + save::findGroup(SG_MEMBER)->file);
  ASSERT_TRUE(std::filesystem::remove(file));
  std::filesystem::create_directories(file / "blocked");
  const ExpectedError expected("Is a directory");
  driver.frames(30);
  EXPECT_EQ(Scenes::active(), "Bouken");
  driver.untilText("セーブデータが読み込めませんでした", 1);
}

TEST_F(BoukenTest, RecoveryDependsOnTheTimeSinceTheStamp) {
  const auto recover = [&](const std::string& stamp, const std::string& message) {
    chara(2)->hp = 1;
    SaveManager::secureSave("lastTime", stamp, SG_TIME_MEMORY);
    driver.press("JikanKaihukuButton");
    driver.untilObject("TojiruPopup", 40);
    acknowledge(message);
    return chara(2)->hp;
  };
  // A negative number gives a stamp in the future, which counts as too early.
  const auto ago = [](int seconds) { return DateFunc::Now.plusSeconds(-seconds).text(); };
  const std::string tooEarly = "時間が溜まっていません\n1分以上経ってから押してね";
  openWith({1});
  EXPECT_EQ(recover("", "タビロンのHP・PPが回復した！"), chara(2)->maxHp);
  EXPECT_EQ(recover(ago(30), tooEarly), 1);
  EXPECT_EQ(recover(ago(-600), tooEarly), 1);
  // 130 seconds hold two whole minutes and bring 6 HP, from 1 to 7.
  EXPECT_EQ(recover(ago(130), "タビロンのHP・PP、武器のPPが回復した！"), 7);
}

TEST_F(BoukenTest, RegisteredPartyIsRebuiltFromWhatIsOwned) {
  give("Item01003", 1)->saveOwner(*chara(1));
  const auto first = CharaBase::create("Chara00001");
  first->items = {ItemBase::create("Item01008", 1), ItemBase::create("Item01004", 1)};
  openWith({2, 2, 2, 2, 2, 2});
  // Four are asked for: 9 isn't owned and leaves slot 2 empty, the one owned 7 fills slot 3, and
  // the second 7 is missing. The message lists them by name, followed by the item that chara 1
  // can't get.
  World::any<MemberSelectScript>()->ExecemberAutoSelectFromDB(CharaBox::partyString(
      {first, CharaBase::create("Chara00009"), CharaBase::create("Chara00007"), CharaBase::create("Chara00007")}));
  acknowledge("以下が不足のため再現されませんでした\nクマー\nギコ\nヘルメット");
  EXPECT_EQ(savedSlots(), (Numbers{1, 0, 7, 0, 0, 0}));
  ASSERT_EQ(chara(1)->items.size(), 1u);
  EXPECT_EQ(chara(1)->items[0]->name, "鉄の剣");
}

TEST_F(BoukenTest, PartyPopupSwapsOnlyTheRunningParty) {
  openWith({1, 2, 7});
  MemberPopupScript::open(MemberPopupScript::MODE_BOUKEN, CommonStatus::charaBox->boukenMember);
  driver.press("CharaIrekaeButton", 1);
  driver.untilText("この冒険中のみ順番をかえます", 1);
  EXPECT_FALSE(isOn("CloseButton"));
  EXPECT_FALSE(isOn("CharaSyousaiButton"));
  driver.press("CharaIrekaeButton", 3);
  // The running order changes and the saved slots stay as they were.
  EXPECT_EQ(party(), (Numbers{7, 2, 1}));
  EXPECT_EQ(savedSlots(), (Numbers{1, 2, 7, 0, 0, 0}));

  driver.press("CharaSyousaiButton", 1);
  EXPECT_TRUE(YousuCharaImageScript::noCostChange);
  chara(7)->hp = 3;
  driver.press("ModoruButton");
  EXPECT_FALSE(YousuCharaImageScript::noCostChange);
  EXPECT_EQ(plain("CharaStatus"), "ギコ Lv.1\nHP 3 / 22");

  driver.press("CharaSyousaiButton", 1);
  // A change of scene takes the popup away without the back button. The flag is static and would
  // otherwise stay on for other screens.
  open("MainMenu");
  EXPECT_FALSE(YousuCharaImageScript::noCostChange);
}

TEST_F(BoukenTest, SlotRowsOfTheirOwnSwapAndReload) {
  setSlots({1});
  open("MainMenu");
  std::vector<Ref<BoukenCharaRecordScript>> rows;
  for (int slot = 0; slot < 2; slot++) {
    // The rows are built by hand in another scene, to show that they swap without the party screen
    // around them.
    const auto row = look::group(World::find("Boad"), "Row", {})->add<BoukenCharaRecordScript>();
    row->memberIndex = slot;
    row->label = look::text(row, "Label", {}, "");
    look::group(row, "AA", {});
    look::button(row, "IrekaeButton", {}, "")->object().tag = "Buttons";
    rows.push_back(row);
  }
  driver.frames(1);
  EXPECT_EQ(plain("Label"), "タビー\nLv.1\nHP 21 / 21\nコスト 5");
  rows[0]->pushIrekaeButton();
  EXPECT_FALSE(screens::buttonOf(rows[0]->object(), "IrekaeButton")->interactable);
  rows[1]->pushIrekaeButton();
  // The second press completes the swap and loads Bouken anew, with 1 moved from slot 1 to slot 2.
  driver.untilScene("Bouken", 2);
  EXPECT_EQ(savedSlots(), (Numbers{0, 1, 0, 0, 0, 0}));
}

}  // namespace
