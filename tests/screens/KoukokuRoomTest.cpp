/*
 * Watches adverts in the advert room and checks the rewards, the daily limit and the waiting time
 * between adverts. The tests write the time of the last advert into the save, press a button and
 * let the advert window run out before they look at the message and the player's state. They also
 * cover the ways in which no reward is given: skipping, a sold-out supply and a failed load. The
 * supply is a static setting, so the fixture resets it.
 */
#include "core/status/Counters.h"
#include "core/status/Koukoku.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "menu/RewardedAdvert.h"
#include "online/DateFunc.h"
#include "save/SaveManager.h"
#include "screens/MenuTest.h"
#include "screens/party/PartySlots.h"

namespace {

class KoukokuRoom : public MenuTest {
protected:
  KoukokuRoom() { open("KoukokuRoom"); }
  ~KoukokuRoom() override { RewardedAdvert::supply = RewardedAdvert::Supply::Normal; }

  static void lastAdvertWas(int minutesAgo) {
    // Stores a time in the past, so no test has to wait: 5 minutes ago is 300 seconds before now.
    SaveManager::secureSave("koukokuLastTime", DateFunc::Now.plusSeconds(-60 * minutesAgo).text(), SG_TIME_MEMORY);
  }
  // Moves the last advert back by the full waiting time first, so calls can follow each other. The
  // ASSERT leaves only this helper; the calling test goes on.
  void watch(const std::string& button) {
    lastAdvertWas(5);
    driver.press(button);
    driver.frames(80);
    ASSERT_TRUE(World::find("AdvertWindow"));
    driver.untilGone("AdvertWindow", 15);
    driver.frames(10);
  }
};

TEST_F(KoukokuRoom, FiveFragmentsBecomeAStone) {
  const struct {
    int before, after, stones;
    const char* message;
  } cases[] = {
      {0, 1, 0, "現在の個数：1"}, {3, 4, 0, "現在の個数：4"}, {4, 0, 1, "5個集まった"}, {7, 3, 1, "5個集まった"}};
  for (const auto& [before, after, stones, message] : cases) {
    // Tops up to the wanted count, since fragments carry over between cases: 1 owned and 3 wanted
    // gives 2.
    if (before) give("Item00003", before - owned("Item00003"));
    const int wallet = CommonStatus::itemBox->getIshiNum();
    open("KoukokuRoom");
    watch("MoonStoneKoukokuButton");
    driver.untilText(message, 1);
    // The advert adds one before five are exchanged, and the rest is kept: 7 become 8, which makes
    // one stone and leaves 3.
    EXPECT_EQ(owned("Item00003"), after);
    EXPECT_EQ(CommonStatus::itemBox->getIshiNum(), wallet + stones);
  }
}

TEST_F(KoukokuRoom, TheSixteenthAdvertIsTheLastOfTheDayForFragmentsOnly) {
  // One below the limit, so the advert watched next is the sixteenth.
  CommonStatus::saveRewardCnt(15);
  watch("MoonStoneKoukokuButton");
  driver.press("TojiruPopupButton");
  driver.press("MoonStoneKoukokuButton");
  // An advert has just ended, so the waiting time applies too; the daily limit is reported first.
  acknowledge("本日の視聴回数は16回を超えました！\nまた明日見てね！");
  driver.press("HPKaihukuKoukokuButton");
  // The healing button reports only the waiting time, which shows that the daily limit does not
  // count for it.
  acknowledge("広告を再使用するには\nあと5分間待ってください");
}

TEST_F(KoukokuRoom, HealsThePartyAlsoBeforeTheAdventureScreenWasOpened) {
  const auto member = CommonStatus::charaBox->charas.at(0);
  // Puts the member in the party directly, without the adventure screen ever being loaded.
  PartySlots::adventure().save(0, member);
  const auto hp = member->hp;
  const int pp = member->skills.at(0)->pp;
  member->hp = 1;
  member->skills[0]->pp = 0;

  watch("HPKaihukuKoukokuButton");
  acknowledge("冒険メンバーのHPが全回復した！");
  EXPECT_EQ(member->hp, hp);
  // The two rewards are separate: healing HP must leave PP at 0 for the second advert.
  EXPECT_EQ(member->skills[0]->pp, 0);
  watch("PPKaihukuKoukokuButton");
  acknowledge("冒険メンバーと装備のPPが全回復した！");
  EXPECT_EQ(member->skills[0]->pp, pp);
  EXPECT_EQ(CommonStatus::getHPKaihukuRewardCnt(), 1);
  EXPECT_EQ(CommonStatus::getPPKaihukuRewardCnt(), 1);
}

TEST_F(KoukokuRoom, HealsALentPartyOnlyDuringItsStory) {
  using StoryMode = CommonStatus::StoryMode;
  const auto own = CommonStatus::charaBox->charas.at(0), lent = CharaBase::create("Chara00403", 50);
  PartySlots::adventure().save(0, own);
  *CommonStatus::charaBox->boukenMember = {lent};
  for (const StoryMode mode : {StoryMode::AnotherStory, StoryMode::Bouken}) {
    CommonStatus::setStoryMode(mode);
    own->hp = lent->hp = 1;
    watch("HPKaihukuKoukokuButton");
    // The message is the same in both modes, so only the HP values tell which party was healed.
    acknowledge("冒険メンバーのHPが全回復した！");
    EXPECT_EQ(own->hp > 1, mode == StoryMode::Bouken);
    EXPECT_EQ(lent->hp > 1, mode == StoryMode::AnotherStory);
  }
}

TEST_F(KoukokuRoom, ASkippedAdvertGivesNothingAndStartsNoCooldown) {
  // Set once, outside the loop: if a skipped advert stored its time, the second round would meet
  // the waiting time and find no SkipButton.
  lastAdvertWas(5);
  for (int i = 0; i < 2; i++) {
    driver.press("MoonStoneKoukokuButton");
    driver.press("SkipButton");
    driver.frames(100);
  }
  EXPECT_EQ(owned("Item00003"), 0);
  EXPECT_EQ(CommonStatus::getRewardCnt(), 0);
}

TEST_F(KoukokuRoom, AfterAFailureTheNextVisitHasFreeHealingInPlaceOfAdverts) {
  using Supply = RewardedAdvert::Supply;
  for (const auto& [supply, message] :
       {std::pair(Supply::SoldOut, "在庫切れです"), std::pair(Supply::Broken, "広告のロードに失敗しました")}) {
    // Set in each round, so the second does not depend on the mode that the first failure left
    // behind.
    CommonStatus::setKoukokuMode(CommonStatus::KOUKOKU_MODE_UNITY_ADS);
    RewardedAdvert::supply = supply;
    lastAdvertWas(5);
    open("KoukokuRoom");
    driver.press("MoonStoneKoukokuButton");
    driver.untilText(message, 1);
    EXPECT_EQ(owned("Item00003"), 0);
    open("KoukokuRoom");
    // The failure changes the screen only from the next visit on, which is why the room is loaded
    // again.
    EXPECT_FALSE(World::find("MoonStoneKoukokuButton"));
    driver.press("HPKaihukuButton");
    acknowledge("冒険メンバーのHPが全回復した！");
  }
}

}  // namespace
