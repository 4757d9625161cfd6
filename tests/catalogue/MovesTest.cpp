/*
 * Pins down what single moves do in battle by calling their custom methods directly and comparing
 * the results with tables of numbers. The fixture sets up a battle between two creatures, me and
 * target, and hooks the rolls so that they give known values. A typical test changes a few fields,
 * creates a move by name and calls one method with the two creatures. The battle and the weather
 * are static state in CommonStatus, so they are cleared after each test.
 */
#include <gtest/gtest.h>

#include "Unhooked.h"
#include "catalogue/Catalogue.h"
#include "core/status/Possessions.h"
#include "core/status/Version.h"
#include "core/status/Weather.h"
#include "model/BattleFunc.h"
#include "model/CharaBox.h"
#include "model/ModelHooks.h"

namespace {

struct Values {
  int64_t str = 100, spd = 100, mgc = 100, hp = 100, hosei = 0;
  int rare = 1, ele = ELE_NONE;
};

/// Two creatures with 100 of everything; each question starts anew.
class MovesTest : public testing::Test {
protected:
  const Unhooked<ModelHooks> model_{modelHooks};

  void SetUp() override { fresh(); }
  void TearDown() override {
    CommonStatus::charaBox = nullptr;
    CommonStatus::setWeather(CommonStatus::WEATHER_NONE, 0);
  }
  void fresh() {
    modelHooks = {};
    // The lambda reads the member when a roll is made, so a test can change roll after fresh().
    // The kind skillRandomPar gets 1 whatever roll holds.
    modelHooks.roll = [this](Roll kind, bool) { return kind == Roll::skillRandomPar ? 1 : roll; };
    CommonStatus::charaBox = std::make_shared<CharaBox>(CharaBox::Empty());
    me = CharaBase::create("Chara00001"), target = CharaBase::create("Chara00001");
    CommonStatus::charaBox->battleMember->push_back(me);
    CommonStatus::charaBox->battleEnemys->push_back(target);
    BattleFunc::battleInit();
    set(*me, {});
    set(*target, {});
  }
  // Writes every field in Values, so a case that names only str puts the others back to their
  // defaults. Name, level, passive skill and spdPar are left alone; fresh() brings new creatures
  // without such changes.
  static void set(CharaBase& chara, const Values& v) {
    chara.str = v.str, chara.spd = v.spd, chara.mgc = v.mgc, chara.hp = v.hp, chara.hosei = v.hosei;
    chara.def = chara.mdf = chara.maxHp = 100, chara.rare = v.rare, chara.ele = v.ele;
  }
  int64_t power(const char* name) {
    const auto move = SkillBase::create(name);
    return move->skillPowerCustom(move->power, *me, *target);
  }

  int roll = 50;
  std::shared_ptr<CharaBase> me, target;
};

TEST_F(MovesTest, UseTheirOwnAttackStat) {
  // The cases cover rounding and limits. For Skill00172 the expected 15 fits (21 + 10) / 2 with
  // the half dropped. Skill00038 gives 45 for 40 and 60, three quarters of spd, but 50 once str is
  // larger than that. Skill00621 adds hosei up to 50: 10 + 30 = 40, yet 10 with 80 gives 60.
  // Skill00225 may go below zero, 40 - 90 = -50, while Skill00404 stops at 0.
  const struct {
    const char* move;
    Values me, target;
    int64_t expected;
  } cases[] = {
      {"Skill00022", {.str = 33, .spd = 34}, {}, 33},
      {"Skill00172", {.spd = 21, .mgc = 10}, {}, 15},
      {"Skill01010", {.str = 9, .mgc = 20}, {}, 14},
      {"Skill00038", {.str = 40, .spd = 60}, {}, 45},
      {"Skill00038", {.str = 50, .spd = 60}, {}, 50},
      {"Skill00174", {.hp = 37}, {}, 37},
      {"Skill00225", {.hp = 90}, {.hp = 40}, -50},
      {"Skill00358", {.str = 50, .hp = 40}, {}, 110},
      {"Skill00404", {.str = 10, .rare = 5}, {.rare = 2}, 30},
      {"Skill00404", {.rare = 2}, {.rare = 5}, 0},
      {"Skill00610", {.str = 10, .spd = 11}, {.hp = 16}, 80},
      {"Skill00610", {.str = 10, .spd = 11}, {.hp = 17}, 10},
      {"Skill00611", {.str = 11}, {.hp = 9}, 165},
      {"Skill00611", {.str = 11}, {.hp = 10}, 55},
      {"Skill00621", {.mgc = 10}, {}, 10},
      {"Skill00621", {.mgc = 10, .hosei = 30}, {}, 40},
      {"Skill00621", {.mgc = 10, .hosei = 80}, {}, 60},
      {"Skill00650", {.str = 7, .hp = 9}, {}, 7},
      {"Skill00732", {.mgc = 40}, {.ele = ELE_DARK}, 100},
      {"Skill00732", {.mgc = 40}, {.ele = ELE_LIGHT}, 30},
      {"Skill01021", {.str = 1, .mgc = 40}, {}, 40},
  };
  for (const auto& c : cases) {
    set(*me, c.me);
    set(*target, c.target);
    EXPECT_EQ(SkillBase::create(c.move)->getAttackValue(*me, *target), c.expected) << c.move;
  }
}

TEST_F(MovesTest, PowerDependsOnTheSituation) {
  // For Skill00765 the results fit 45 times spdPar percent, held between 100 and 500: 50 gives 45,
  // 150 gives 67 from 67.5, and 600 gives 225. For Skill01001 they fit 19 plus the roll.
  const struct {
    const char* move;
    std::function<void()> change;
    int64_t expected;
  } cases[] = {
      {"Skill00085", [&] {}, 100},
      {"Skill00085", [&] { me->passiveSkill->customCnt = 1; }, 60},
      {"Skill00765", [&] { target->spdPar = 50; }, 45},
      {"Skill00765", [&] { target->spdPar = 150; }, 67},
      {"Skill00765", [&] { target->spdPar = 600; }, 225},
      {"Skill00860", [&] {}, 80},
      {"Skill00860", [&] { target->avePar = 101; }, 40},
      {"Skill00913", [&] { CommonStatus::setWeather(CommonStatus::WEATHER_SAND, 5); }, 105},
      {"Skill00913", [&] { CommonStatus::setWeather(CommonStatus::WEATHER_RAIN, 5); }, 95},
      {"Skill00971", [&] { target->name = "tanasinn"; }, 180},
      {"Skill00971", [&] { target->name = "T A N A S I N N"; }, 90},
      {"Skill00986", [&] { CommonStatus::setWeather(CommonStatus::WEATHER_NOUMU, 5); }, 110},
      {"Skill01001", [&] { roll = 1; }, 20},
      {"Skill01001", [&] { roll = 100; }, 119},
      {"Skill01013", [&] {}, 70},
      {"Skill01013", [&] { SkillBase::create("Skill01012")->exec(*me, *target); }, 100},
  };
  for (const auto& c : cases) {
    // Must come before the change, which would otherwise be lost with the old creatures. The
    // lambdas reach me and target through the fixture, so they see the new ones. roll is not reset
    // and stays 100 after the last Skill01001 case.
    fresh();
    c.change();
    EXPECT_EQ(power(c.move), c.expected) << c.move;
  }
  const auto cyber = SkillBase::create("Skill00786");
  // Each earlier use adds 10 to the base of 30 until 150 is reached: 12 uses give 30 + 120, and a
  // 13th adds nothing. The count lives in the move, so one object is kept and given each count in
  // turn.
  const std::pair<int, int64_t> uses[] = {{0, 30}, {1, 40}, {12, 150}, {13, 150}};
  for (const auto& [count, expected] : uses) {
    cyber->useCntInSentou = count;
    EXPECT_EQ(cyber->skillPowerCustom(cyber->power, *me, *target), expected);
  }
}

TEST_F(MovesTest, AMobCountsLivingAllies) {
  auto& members = *CommonStatus::charaBox->battleMember;
  EXPECT_EQ(power("Skill00020"), 60);
  for (int i = 0; i < 3; i++) members.push_back(CharaBase::create("Chara00002"));
  // members[0] is me, so this fells the first of the three added allies. The two left alive add 10
  // each to the 60 of a lone user.
  members[1]->hp = 0;
  EXPECT_EQ(power("Skill00020"), 80);
}

TEST_F(MovesTest, AStrongWindCarriesPetals) {
  const auto petals = SkillBase::create("Skill00913");
  CommonStatus::setWeather(CommonStatus::WEATHER_HUBUKI, 5);
  EXPECT_EQ(petals->customHitValue(100, *me, *target), 200);
  CommonStatus::setWeather(CommonStatus::WEATHER_SUNNY, 5);
  EXPECT_EQ(petals->customHitValue(100, *me, *target), 100);
}

TEST_F(MovesTest, HurtSomeElementsMore) {
  // A damage of 7 goes in, so 14, 21 and 28 mean double, triple and fourfold, 7 no change and 0 no
  // damage at all.
  const struct {
    const char* move;
    int ele;
    int64_t expected;
  } cases[] = {{"Skill00323", ELE_NONE, 14}, {"Skill00323", ELE_FIRE, 0},     {"Skill00323", ELE_LIGHT, 0},
               {"Skill00323", ELE_ICE, 7},   {"Skill00520", ELE_BEAST, 14},   {"Skill00520", ELE_DARK, 7},
               {"Skill00866", ELE_ICE, 21},  {"Skill00851", ELE_THUNDER, 28}, {"Skill10050", ELE_LIGHT, 28}};
  for (const auto& c : cases) {
    target->ele = c.ele;
    EXPECT_EQ(SkillBase::create(c.move)->hiDamageValueCustomApply(7, *me, *target), c.expected) << c.move;
  }
}

TEST_F(MovesTest, OverrideTheFinalDamage) {
  // Skill00549 leaves the target 1 hp, so 100 hp gives 99 and 1 hp gives 0. Skill00587 fits a
  // quarter of the hp rounded down, 3 / 4 = 0. Skill00562 heals the user by half the damage, 3 for
  // 7. Skill00737 heals 40 and not 45 for 90, because me starts at 60 with a maxHp of 100.
  const struct {
    const char* move;
    int64_t targetHp, damage, expected, healed;
  } cases[] = {{"Skill00549", 100, 5, 99, 0}, {"Skill00549", 1, 5, 0, 0}, {"Skill00587", 3, 5, 0, 0},
               {"Skill00587", 100, 5, 25, 0}, {"Skill00562", 9, 1, 1, 0}, {"Skill00562", 9, 7, 7, 3},
               {"Skill00737", 9, 90, 90, 40}, {"Skill00883", 9, 0, 0, 0}, {"Skill00771", 99, 5, 42, 0},
               {"Skill00858", 99, 7, 21, 0}};
  target->lv = 42;
  target->name = "1さん";
  for (const auto& c : cases) {
    me->hp = 60;
    target->hp = c.targetHp;
    EXPECT_EQ(SkillBase::create(c.move)->lastDamageCustomApply(c.damage, *me, *target), c.expected) << c.move;
    EXPECT_EQ(me->hp, 60 + c.healed) << c.move;
  }
}

TEST_F(MovesTest, MakeTheWeather) {
  using enum CommonStatus::Weather;
  // Each case starts with 3 turns left, so an expected 3 means that the move changed nothing,
  // while Skill00581 keeps the weather but brings the turns to 12.
  const struct {
    const char* move;
    int before, after, turns;
  } cases[] = {{"Skill00573", WEATHER_RAIN, WEATHER_SNOW, 20},       {"Skill00573", WEATHER_SNOW, WEATHER_HUBUKI, 20},
               {"Skill00581", WEATHER_HUBUKI, WEATHER_HUBUKI, 12},   {"Skill00575", WEATHER_SUNNY, WEATHER_SUNNY, 3},
               {"Skill00583", WEATHER_HUBUKI, WEATHER_JIHUBUKI, 12}, {"Skill00578", WEATHER_SUNNY, WEATHER_SUNNY, 3},
               {"Skill00578", WEATHER_RAIN, WEATHER_ARARE, 12},      {"Skill00579", WEATHER_SUNNY, WEATHER_ARARE, 8},
               {"Skill00777", WEATHER_NONE, WEATHER_JIHUBUKI, 6},    {"Skill00985", WEATHER_NOUMU, WEATHER_NOUMU, 14}};
  for (const auto& c : cases) {
    CommonStatus::setWeather(c.before, 3);
    SkillBase::create(c.move)->execCustomHitOnly(*me, *target);
    EXPECT_EQ(CommonStatus::getWeather(), c.after) << c.move;
    EXPECT_EQ(CommonStatus::getWeatherNokoriTurn(), c.turns) << c.move;
  }
}

TEST_F(MovesTest, APetrifiedOwnCreatureEarnsATitle) {
  std::string titles;
  // Names are joined, so the last comparison also fails if the title is given twice.
  modelHooks.title = [&](Name name) { titles += name; };
  SkillBase::create("Skill00823")->exec(*target, *me);
  EXPECT_EQ(titles, "");
  me->isMine = true;
  SkillBase::create("Skill00823")->exec(*me, *target);
  EXPECT_EQ(titles, "Syougou00305");
}

TEST_F(MovesTest, TheRoomAppearsWhenNobodyIsLeft) {
  const auto boad = GameObject::make("Boad"), chat = GameObject::make("FieldChatBoad");
  std::string sounds;
  modelHooks.sound = [&](Name name) { sounds += name + " "; };
  const auto last = SkillBase::create("Skill10042");
  const auto comrade = CharaBase::create("Chara00002");
  CommonStatus::charaBox->battleMember->push_back(comrade);
  // The three calls find both allies alive, then me down, then the comrade down as well; nothing
  // may happen before the third.
  last->execAfterCustom(*target, *me);
  me->hp = 0;
  last->execAfterCustom(*target, *me);
  EXPECT_TRUE(chat->isActive());
  EXPECT_EQ(sounds, "");
  comrade->hp = 0;
  last->execAfterCustom(*target, *me);
  EXPECT_FALSE(chat->isActive());
  EXPECT_EQ(sounds, "compute2 ");
  boad->destroy();
  chat->destroy();
}

TEST_F(MovesTest, ACopyRemembersWhatItIs) {
  const auto quick = SkillBase::create("Skill00729");
  me->beforeHiUseSkill = SkillBase::create("Skill00035");
  quick->execBeforeCustom(*me, *target);
  EXPECT_EQ(quick->name, "はどうほう");
  EXPECT_EQ(quick->power, 110);
  EXPECT_EQ(quick->ele, ELE_LIGHT);
  EXPECT_TRUE(quick->sensei);
  quick->initSkillCustom();
  EXPECT_EQ(quick->name, "クイックコピー");
  EXPECT_EQ(quick->power, 0);
  EXPECT_EQ(quick->skillPar, 1000);
  EXPECT_FALSE(quick->setsumei.empty());
}

TEST_F(MovesTest, SomeHaveOtherNamesOnIphones) {
  // Set before create() and put back by hand. EXPECT lets the test go on after a mismatch, where
  // ASSERT would return and leave the phone platform set.
  const std::string before = std::exchange(CommonStatus::platform, CommonStatus::PLATFORM_IPHONE);
  EXPECT_EQ(SkillBase::create("Skill00409")->name, "ソフト砲");
  CommonStatus::platform = before;
  EXPECT_EQ(SkillBase::create("Skill00409")->name, "うんこ砲");
}

TEST_F(MovesTest, CartridgesAndMovesNameEachOther) {
  // Goes up for each move with a cartridge and down for each item with a repSkill. The first loop
  // shows that each counted move has an item of its own, so the sum can't end above 0, and -1
  // means one item whose move doesn't name it.
  int pairs = 0;
  for (const SkillRow* row : catalogue::allRows<SkillRow>()) {
    if (row->data.sRomClassName.empty()) continue;
    const auto item = ItemBase::create(row->data.sRomClassName, 1);
    ASSERT_TRUE(item && item->repSkill) << row->className;
    EXPECT_EQ(item->repSkill->className, row->className);
    pairs++;
  }
  for (const ItemRow* row : catalogue::allRows<ItemRow>())
    if (ItemBase::create(row->className, 1)->repSkill) pairs--;
  EXPECT_EQ(pairs, 0) << "cartridges whose moves don't know them";
}

}  // namespace
