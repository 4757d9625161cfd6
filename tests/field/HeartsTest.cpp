/*
 * Checks how the player loses and regains hearts, how the row of hearts is drawn, and how a death
 * leads out of the field. Most tests enter one small room, bring a source of damage into contact
 * and count hp after a set number of frames, starting from three hearts. The deaths go on through
 * their talk to the next scene. Story mode, game over mode and the selected item are static state
 * that the tests change, so the fixture puts them back.
 */
#include "core/FieldMenuItems.h"
#include "core/status/Field.h"
#include "core/status/Settings.h"
#include "core/status/Story.h"
#include "events/FieldDeath.h"
#include "field/FieldTakarabakoScript.h"
#include "field/FieldTest.h"
#include "field/objects/FieldDamageScript.h"
#include "field/objects/FieldHeartsScript.h"
#include "model/ItemBase.h"

namespace {

using StoryMode = CommonStatus::StoryMode;

class Hearts : public FieldTest {
protected:
  // These values outlive the field and the fixture, and would otherwise leak into whichever test
  // runs next.
  ~Hearts() override {
    CommonStatus::setStoryMode(StoryMode::Bouken);
    CommonStatus::gameOverMode = CommonStatus::GameOverMode::Normal;
    FieldMenuItems::selectItemRed.reset();
  }

  const Rows room{"########", "#..@.a.#", "########"};
  // Goes through the current player at each call, because entering the room again brings a new
  // one.
  static FieldHeartsScript& hearts() { return *player().fhs; }

  /// Covers the room, so that no knock-back ends the contact.
  static Ref<FieldDamageScript> hazard() {
    // Placed on the player himself; the 20 by 20 box reaches beyond the 8 by 3 room on all sides.
    // No frame has run when it is returned, so a test can still change the source before its first
    // hit.
    const auto thorns = place("Field/Thorns", position());
    thorns->get<BoxCollider>()->size = {20, 20};
    return thorns->get<FieldDamageScript>();
  }
  void tapUntilScene(const std::string& name) {
    // Gives up after ten taps, so a talk that never ends fails the check below and doesn't hang
    // the test.
    for (int taps = 0; taps < 10 && Scenes::active() == scene; taps++) {
      driver.touch({0, -600});
      driver.frames(10);
    }
    EXPECT_EQ(Scenes::active(), name);
  }
  /// The tier of each heart that is shown.
  static std::string row() {
    std::string tiers;
    // Inactive images are skipped, so the length of the result is the number of hearts on show:
    // "11" means two hearts of the first tier.
    for (const auto& image : hearts().heartImages)
      if (image->object().isActive())
        tiers += image->sprite.name().ends_with("_3") ? '3' : image->sprite.name().ends_with("_2") ? '2' : '1';
    return tiers;
  }
};

TEST_F(Hearts, ThornsTakeOneAndPushThePlayerBack) {
  enter(room, [&] { place("Field/Thorns", 'a'); });
  walk(direction::right, 12);
  driver.frames(5);
  EXPECT_EQ(row(), "11");
  // The thorns are at 5.5, so he must be left of 4.3. The bound below it keeps him inside the
  // room, whose wall ends at 1.
  EXPECT_LT(position().x, at('a').x - 1.2f);
  EXPECT_GT(position().x, 1.2f);
}

TEST_F(Hearts, NoHitIsTakenWhileThePlayerBlinks) {
  enter(room);
  hazard();
  // Contact never breaks, yet 30 frames cost one heart (3 to 2). The second hit falls within the
  // next four frames, when the blinking has ended.
  driver.frames(30);
  EXPECT_EQ(hearts().hp, 2);
  driver.frames(4);
  EXPECT_EQ(hearts().hp, 1);
}

TEST_F(Hearts, DamageTilesHurtByTheirValue) {
  tile('a', "ギミックマップ", "DamageTileScript", {{"damageValue", 2}});
  enter(room);
  walk(direction::right, 16);
  EXPECT_EQ(hearts().hp, 1);
}

TEST_F(Hearts, OnlyActiveHostileSourcesHurt) {
  using Damage = FieldDamageScript;
  // hp is what remains of three after three frames, time enough for one hit: 2 means hurt, 3 means
  // spared.
  const struct {
    const char* name;
    std::function<void(Damage&)> set;
    int hp;
  } cases[] = {
      {"own attack", [](Damage& d) { d.team = Damage::TEAM_MIKATA; }, 3},
      {"switched off", [](Damage& d) { d.isDamageStop = true; }, 3},
      {"at rest", [](Damage& d) { d.isMovingOnlyDamage = true; }, 3},
      {"moving",
       [](Damage& d) {
         d.isMovingOnlyDamage = true;
         // A source that hurts only in motion is judged by this body, so the case needs both the
         // body and a velocity.
         d.movingR2d = d.object().add<Body>();
         d.movingR2d->velocity = {-1, 0};
       },
       2},
      {"electric", [](Damage& d) { d.team = Damage::TEAM_ELECTRIC; }, 2},
      {"electric with boots",
       [](Damage& d) {
         d.team = Damage::TEAM_ELECTRIC;
         FieldMenuItems::selectItemRed = ItemBase::create("Item00048", 1);
       },
       3},
      {"invulnerable", [](Damage&) { hearts().IsMuteki = true; }, 3},
      {"in an event", [](Damage&) { player().stop = true; }, 3},
  };
  for (const auto& c : cases) {
    enter(room);
    c.set(*hazard());
    driver.frames(3);
    EXPECT_EQ(hearts().hp, c.hp) << c.name;
  }
}

TEST_F(Hearts, ASourceGoesWithItsLastHit) {
  enter(room);
  const auto source = hazard();
  // The first hit uses up one of the two and leaves the source in place. The second comes some 30
  // frames later and removes it; the 75 frames in total would have had room for a third, so hp 1
  // shows that it is gone.
  source->damagedDestroyCnt = 2;
  driver.frames(5);
  EXPECT_TRUE(source);
  driver.frames(70);
  EXPECT_FALSE(source);
  EXPECT_EQ(hearts().hp, 1);
}

TEST_F(Hearts, HeartItemsAddOneEachInTheMainStoryOnly) {
  // Three hearts and one from this item make four. Healing by 9 from 1 therefore stops at 4, and
  // the chest's item raises the row to five.
  giveItem(driver, "Item00033", 1);
  enter(room, [&] { place("Field/Chest", 'a')->get<FieldTakarabakoScript>()->itemClassName = "Item00040"; });
  EXPECT_EQ(row(), "1111");
  hearts().hp = 1;
  hearts().kaihukuHp(9);
  EXPECT_EQ(hearts().hp, 4);
  walk(direction::right, 16);
  EXPECT_EQ(row(), "11111");
  // In the other story the extra hearts don't count, so a full recovery gives the basic three.
  CommonStatus::setStoryMode(StoryMode::AnotherStory);
  hearts().zenkaihukuHp();
  EXPECT_EQ(row(), "111");
}

TEST_F(Hearts, TheRowShowsTheHighestTierOfEachSlot) {
  enter(room);
  // Ten slots are filled over and over, each pass one tier higher. 13 is a full first pass and
  // three hearts of the second; 25 is two full passes and five hearts of the third.
  for (const auto& [hp, tiers] : {std::pair{10, "1111111111"}, {13, "2221111111"}, {25, "3333322222"}}) {
    hearts().hp = hp;
    hearts().updateHp();
    EXPECT_EQ(row(), tiers);
  }
}

TEST_F(Hearts, DeathShowsTheCharactersWordsAndLeavesWithoutSavingThePlace) {
  const struct {
    PlayerChipType chip;
    const char* words;
  } cases[] = {
      {PlayerChipType::GIKO, "足がつった"}, {PlayerChipType::MORALA, "ごふっ"}, {PlayerChipType::OWATA, "人生"}};
  for (const auto& c : cases) {
    enter(room, [&] { player().playerChip = c.chip; });
    walk(direction::right, 10);
    // More than the three hearts he has, so the first hit kills.
    hazard()->damageValue = 5;
    driver.untilText(c.words, 200);
    EXPECT_TRUE(CommonStatus::fieldStop);
    // OWATA's player object is already gone when his words appear; the others are still there.
    EXPECT_EQ(bool(World::find("Player")), c.chip != PlayerChipType::OWATA);
    tapUntilScene("Bouken");
    reload();
    // He had walked ten frames to the right before dying, so standing exactly at the start shows
    // that the place of death wasn't saved.
    EXPECT_NEAR(position().x, at('@').x, 0.01f);
    EXPECT_EQ(hearts().hp, 3);
  }
}

TEST_F(Hearts, ACliffEndsTheGame) {
  tile('a', "ギミックマップ", "StatusTileScript", {{"cliff", true}});
  enter(room);
  walk(direction::right, 18);
  driver.untilText("あ～れ～", 100);
  tapUntilScene("Bouken");
}

TEST_F(Hearts, TheFastGameOverOfAPlayersStageHasNoTalk) {
  replaceScene("Hosyu", [] {});
  enter(room);
  CommonStatus::setStoryMode(StoryMode::FieldCustom);
  CommonStatus::gameOverMode = CommonStatus::GameOverMode::Fast;
  // Takes exactly the three hearts. No tap follows: the scene must change by itself almost at
  // once.
  hazard()->damageValue = 3;
  driver.untilScene("Hosyu", 5);
}

TEST_F(Hearts, TestPlayDeathsChangeTheirLineWithTheCount) {
  CommonStatus::setStoryMode(StoryMode::FieldCustomEditor);
  for (const auto& [before, line] : {std::pair{3, "テストプレイで　いきたえた"},
                                     {4, "やれやれだぜ"},
                                     {9, "…少し難しすぎたか？"},
                                     {20, "ぼくは　くじけない"}}) {
    // The count is static and set before each event is built, so the cases don't depend on one
    // another. 3 and 4 lie on either side of a change of line.
    FieldEvent_FieldDeath::testPlayDeathCnt = before;
    FieldEvent_FieldDeath death;
    death.ManualConstractor();
    EXPECT_EQ(death.fieldRandomMessages.at(0).messages.at(0).text, line);
  }
}

}  // namespace
