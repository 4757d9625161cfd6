/*
 * Tests the status screen of a creature: EXP gained by tapping, favourites, use of items and the
 * choice of equipment, and what it refuses for a stranger's creature, in a battle or during an
 * adventure. openStatus() loads the Temochi scene anew and opens the screen on one creature, with
 * the list through which the arrow buttons walk. Effects are read from three sides: the shown
 * texts, the creature in memory and, through saved() or SaveManager, what has been stored.
 */
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "drive/BattleFile.h"
#include "engine/Json.h"
#include "screens/PartyScreensTest.h"

namespace {

class YousuTest : public PartyScreensTest {
protected:
  void tap(int times) {
    for (int i = 0; i < times; i++) driver.press("CharaWindow");
  }
  void openEquipment(const std::shared_ptr<CharaBase>& holder) {
    openStatus(holder);
    driver.press("MochimonoButton");
  }
};

TEST_F(YousuTest, TappedExpIsSavedAtALevelUpAStepOrTheWayBack) {
  const auto tabi = chara(1), shii = chara(2);
  openStatus(tabi, {tabi, shii});
  // A tap brings 3 EXP and the first level needs 10, so three taps leave 1 and nothing is saved
  // yet.
  tap(3);
  EXPECT_EQ(plain("NextExpText"), "次のレベルまであと1 EXP");
  EXPECT_EQ(plain("ModoruButton"), "もどる\n(EXPセーブ)");
  EXPECT_EQ(saved(*tabi)->exp, 0);
  tap(1);
  EXPECT_TRUE(World::find("LevelUp"));
  EXPECT_EQ(saved(*tabi)->lv, 2);
  // The fourth tap makes 12; the 2 beyond the level are dropped.
  EXPECT_EQ(tabi->exp, 0);

  tap(2);
  // Leaving タビー saves its 2 x 3 EXP, and the step back wraps round to しぃ, who gets the next tap.
  driver.press("PrevButton");
  EXPECT_EQ(saved(*tabi)->exp, 6);
  tap(1);
  driver.press("ModoruButton");
  EXPECT_EQ(saved(*shii)->exp, 3);
}

TEST_F(YousuTest, NothingIsGainedAtTheHighestLevel) {
  chara(1)->levelTo(CharaBase::LV_MAX);
  openStatus(chara(1));
  tap(1);
  EXPECT_EQ(plain("ExpText"), "3 EXP↑");
  EXPECT_EQ(chara(1)->exp, 0);
  EXPECT_EQ(plain("ModoruButton"), "もどる");

  driver.press("ExpHideButton");
  openStatus(chara(1));
  tap(1);
  EXPECT_FALSE(World::find("ExpText"));
}

TEST_F(YousuTest, FavouritesAreStoredInTheOrderOfTheBox) {
  openStatus(chara(7), {chara(1), chara(2)});
  driver.press("FavButton");
  // Chara00007 is not in the list given to the screen, so the step leads to the first entry,
  // Chara00001.
  driver.press("NextButton");
  driver.press("FavButton");
  // Second to be marked, hence index 2, while the saved text follows the box and names Chara00001
  // first.
  EXPECT_EQ(chara(1)->favIndex, 2);
  EXPECT_EQ(SaveManager::secureLoadString("FavCharaData", SG_FAV_CHARA_DATA), "Chara00001,Chara00007");
  driver.press("FavButton");
  EXPECT_EQ(SaveManager::secureLoadString("FavCharaData", SG_FAV_CHARA_DATA), "Chara00007");
}

TEST_F(YousuTest, AStrangersCreatureCanOnlyBeLookedAt) {
  const auto stranger = CharaBase::create("Chara00009");
  openStatus(stranger);
  tap(1);
  EXPECT_EQ(stranger->exp, 0);
  for (const char* hidden : {"FavButton", "ItemButton", "SureikuButton", "ExpHideButton", "NextExpText"})
    EXPECT_FALSE(World::find(hidden)) << hidden;
  driver.press("MochimonoButton");
  EXPECT_FALSE(World::find("MochimonoSelectButton"));
}

TEST_F(YousuTest, InABattleItLeafsThroughThePartyAndChangesNothing) {
  openBattle(driver,
             {{"me", {{{"chara", "Chara00001"}}, {{"chara", "Chara00009"}}}}, {"target", {{{"chara", "Chara00007"}}}}});
  // Made the player's own, so that the refusals below come from the battle and not from the owner.
  for (const auto& member : *CommonStatus::charaBox->battleMember) member->isMine = true;
  driver.frames(30);
  driver.press("IrekaeButton");
  driver.press("SyousaiButton", 2);
  EXPECT_EQ(plain("TitleLabel"), "クマー のようす");
  driver.press("NextButton");
  EXPECT_EQ(plain("TitleLabel"), "タビー のようす");
  EXPECT_EQ(faults(), "");
  tap(1);
  EXPECT_EQ(CommonStatus::charaBox->selectChara->exp, 0);
  driver.press("FavButton");
  acknowledge("バトル中は押せません(;´Д｀)");
  driver.press("MochimonoButton");
  driver.press("MochimonoSelectButton");
  acknowledge("バトル中は変更できません(;´Д｀)");
  driver.press("CloseButton");
  driver.press("WazaButton");
  driver.press("CloseButton");
  driver.press("ModoruButton");
  driver.press("IrekaeBackButton");
}

TEST_F(YousuTest, UsingAnItemUpdatesTheListAndTheStatus) {
  chara(1)->hp = 1;
  openStatus(chara(1));
  driver.press("ItemButton");
  driver.press("ItemSelectRecordButton");
  acknowledge("タビーは回復した！");
  EXPECT_EQ(texts("ItemSelectNameText"), "ストロベリーサイダー　x2");
  EXPECT_EQ(plain("LeftStatusText"), "1\n21 / 21\n★\n5\n無");
}

TEST_F(YousuTest, ThreadHintStaysWhileASlotIsFreeOrFull) {
  // Replies and whether the hint stays: no thread yet, a thread with room left, and a full one at
  // 1000.
  for (const auto& [replies, stays] : {std::pair{0, true}, {999, false}, {1000, true}}) {
    SaveManager::secureSave("keijibanData0_resuCount", replies, SG_TIME_MEMORY);
    const auto hint = GameObject::make("SureikuHukidashi");
    YousuCharaImageScript::updateSureikuHukidashiUpdate();
    EXPECT_EQ(bool(World::find("SureikuHukidashi")), stays) << replies;
    if (stays) hint->destroy();
  }
}

TEST_F(YousuTest, CandidatesTellWhetherTheyCanBeEquipped) {
  give("Item01007", 1)->saveOwner(*chara(1));  // armour of cost 25
  give("Item01009", 1)->saveOwner(*chara(2));
  give("Item01012", 1);  // cost 30
  give("Item01138", 1);  // cost 30, for another race
  openEquipment(chara(1));
  driver.press("MochimonoSelectButton", 1);
  std::map<std::string, int> place;
  // Records the 1-based place of each label. The labels must differ: a repeated one would not grow
  // the map, and the places after it would come out too low.
  for (const auto& button : World::findAll("SoubiButton"))
    place.emplace(button->getBelow<Text>()->text, int(place.size()) + 1);
  driver.press("SoubiButton", place.at("装備不可"));
  acknowledge("この種族は装備できないアイテムです");
  // 25 for the armour and 30 for this item make 55, above the limit of 50.
  driver.press("SoubiButton", place.at("コスト\n不足"));
  acknowledge("コストオーバーのため、装備できません！");

  const std::string before = plain("RightStatusText");
  driver.press("SoubiButton", place.at("付替"));
  EXPECT_FALSE(World::find("MochimonoSelectPopup"));
  // 25 + 10: the item moves over from the other creature.
  EXPECT_EQ(plain("CostText"), "総コスト 35/50");
  EXPECT_TRUE(chara(2)->items.empty());
  EXPECT_NE(plain("RightStatusText"), before);

  driver.press("MochimonoSelectButton", 1);
  driver.press("SoubiButton", place.at("装備"));
  EXPECT_EQ(plain("CostText"), "総コスト 30/50");
  driver.press("MochimonoHazusuButton", 1);
  EXPECT_EQ(plain("RightStatusText"), before);
}

TEST_F(YousuTest, CostChangingEquipmentIsFixedDuringAnAdventure) {
  give("Item01059", 1)->saveOwner(*chara(1));
  give("Item01014", 1);
  openEquipment(chara(1));
  YousuCharaImageScript::noCostChange = true;
  driver.press("MochimonoHazusuButton", 3);
  acknowledge("冒険中はキャラコストが変わる装備をはずせません(´・ω・｀)");
  driver.press("MochimonoSelectButton", 3);
  driver.press("SoubiButton", 1);
  acknowledge("冒険中はキャラコストが変わる装備をつけられません(´・ω・｀)");
  driver.press("SoubiButton", 2);
  acknowledge("冒険中はキャラコストが変わる装備をかえられません(´・ω・｀)");
  driver.press("CancelButton");
  // Set back by hand, as the destructor of PartyScreensTest does not reset this one.
  YousuCharaImageScript::noCostChange = false;

  CommonStatus::_CristalStatus.Floor = 1;
  driver.press("MochimonoHazusuButton", 3);
  acknowledge("クリスタルタワー進行中は変更できません(´・ω・)");
  // Still 4 and not the creature's own 5, because the equipment stayed on through the refusals.
  EXPECT_EQ(chara(1)->getCost(), 4);
}

}  // namespace
