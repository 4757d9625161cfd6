/*
 * Checks the abilities of creatures by calling their hooks directly, without running a battle. The
 * fixture puts two plain fighters into the shared CharaBox, gives one of them the ability, and
 * records popups in a string; the tests then walk through tables of cases. A case runs in a fixed
 * order: fresh() rebuilds the world, the setup bends it, the hook is called, and the returned
 * value, the changed numbers and the recorded text are compared. Later tests go through BattleFunc
 * for what happens at the start of a battle and when creatures are swapped.
 */
#include <gtest/gtest.h>

#include "Unhooked.h"
#include "catalogue/Catalogue.h"
#include "catalogue/Fighters.h"
#include "core/status/Possessions.h"
#include "core/status/Weather.h"
#include "model/BattleFunc.h"
#include "model/ModelHooks.h"

namespace {

using enum CommonStatus::Weather;
using Deed = std::function<void()>;
using Value = int64_t (PassiveSkillBase::*)(int64_t, CharaBase&, CharaBase&, SkillBase&);
using Chance = float (PassiveSkillBase::*)(float, CharaBase&, CharaBase&, SkillBase&);
using Step = void (PassiveSkillBase::*)(CharaBase&, CharaBase&, SkillBase&);
using Answer = bool (PassiveSkillBase::*)(CharaBase&, CharaBase&, SkillBase&);

// Short names for the hooks, so that a table row can carry the one it tests. They are grouped by
// signature, since a table has one pointer type per column.
constexpr Value power = &PassiveSkillBase::skillPowerCustom, hiPower = &PassiveSkillBase::hiPowerCustomBefore,
                attack = &PassiveSkillBase::attackValueCustom, lastDamage = &PassiveSkillBase::lastDamageCustom,
                hidamage = &PassiveSkillBase::hidamageCustom;
constexpr Chance hit = &PassiveSkillBase::hitParCustomAfter, hiHit = &PassiveSkillBase::hiHitParCustom;
constexpr Step before = &PassiveSkillBase::hitBeforeCustom, after = &PassiveSkillBase::hitAfterCustom,
               hiAfter = &PassiveSkillBase::hiHitAfterCustom, afterExec = &PassiveSkillBase::skillExecAfterCustom;
constexpr Answer hiEffect = &PassiveSkillBase::hiEffectCustom, hiFluct = &PassiveSkillBase::hiFluctCustom,
                 hiIchigeki = &PassiveSkillBase::hiIchigekiCustom, hiPaint = &PassiveSkillBase::hiPaintCustom,
                 hiWeather = &PassiveSkillBase::hiWeather;

/// Two creatures with 100 of everything; `me` has the ability. Each case starts anew.
class AbilitiesTest : public testing::Test {
protected:
  const Unhooked<ModelHooks> model_{modelHooks};

  void SetUp() override { fresh("00000"); }
  void TearDown() override {
    // The box and the weather are global, so they are cleared here lest they reach the next test.
    CommonStatus::charaBox = nullptr;
    CommonStatus::setWeather(WEATHER_NONE, 0);
  }

  // Must run before any setup, because it replaces the hooks, the box, both creatures and the
  // skill. The box has to exist before join(), which adds the new creatures to it.
  void fresh(const std::string& ability) {
    modelHooks = {};
    // Reads the member at the time of the roll, so a case can still set `roll` after fresh() and
    // be obeyed. Without that the roll is 50.
    modelHooks.roll = [this](Roll, bool) { return roll; };
    modelHooks.popup = [this](CharaBase& over, Name path, std::string_view text, Name) {
      // Text on any other path is recorded as it stands, which is how the name of an item ends up
      // in `shown`.
      shown += path != "Battle/PassiveMessage" ? text : &over == me.get() ? "!" : "?";
    };
    CommonStatus::setWeather(WEATHER_NONE, 0);
    CommonStatus::charaBox = std::make_shared<CharaBox>(CharaBox::Empty());
    me = join(true, ability), target = join(false);
    skill = punch();
    roll = 50;
    shown.clear();
  }
  // Takes only the five digits of the ability; "00000" is what the creatures get that should not
  // interfere.
  static std::shared_ptr<CharaBase> join(bool mikata, const std::string& ability = "00000") {
    return fighter("Chara00001", mikata, "PassiveSkill" + ability);
  }
  // The starting point of each case: physical, power 60, chance 100 and no element set. The
  // expected 60s in the tables below come from this power or from the value passed in.
  static std::shared_ptr<SkillBase> punch() {
    const auto skill = std::make_shared<SkillBase>();
    skill->className = "Skill00001", skill->name = "パンチ";
    skill->power = 60, skill->skillPar = 100, skill->phy = PHY_BUTSURI;
    return skill;
  }
  // Builds a bare item instead of one from the catalogue, so only its names, its owner and the
  // shield breaking flag can have an effect. The owner is a weak pointer, so creature and item do
  // not keep each other alive.
  static void hold(CharaBase& chara, Name name, bool shieldBreak = false) {
    const auto item = std::make_shared<ItemBase>();
    item->className = item->name = name;
    item->shieldBreak = shieldBreak;
    item->owner = chara.weak_from_this();
    chara.items.push_back(item);
  }
  // Returns the change instead of making it, so it can stand in a table as a setup. Inside another
  // setup it needs a second pair of parentheses to run.
  Deed sky(int weather) {
    return [=] { CommonStatus::setWeather(weather, 9); };
  }

  /// Of both, and "!" for the ability's name over `me`, "?" over `target`.
  std::string changes() const { return changesOf(*me) + "/ " + changesOf(*target) + shown; }

  // The holder of the ability goes first and the opponent second, also for the hooks about being
  // hit, where the opponent is the one who strikes.
  auto call(auto hook, auto value) { return (*me->passiveSkill.*hook)(value, *me, *target, *skill); }
  auto call(auto hook) { return (*me->passiveSkill.*hook)(*me, *target, *skill); }

  int roll = 50;
  std::string shown;
  std::shared_ptr<CharaBase> me, target;
  std::shared_ptr<SkillBase> skill;
};

// Most rows come in pairs on the two sides of a limit. With maxHp 101, ability 00002 doubles 60 to
// 120 at 50 hp but leaves it at 51 hp, so the limit is half of the whole. 00005 cuts 150 to 99 at
// 100 of 200 hp, leaving one hp, and does nothing at 99 hp.
TEST_F(AbilitiesTest, ChangeTheNumbersOfAHit) {
  const auto ele = [&](int element, int phy = PHY_BUTSURI) {
    // The parameters are captured by value because the Deed runs long after ele() has returned;
    // the skill is reached through `this`, so it is the one made by the latest fresh().
    return Deed([=, this] { skill->ele = element, skill->phy = phy; });
  };
  const auto hp = [&](int64_t mine, int64_t whole) { return Deed([=, this] { me->hp = mine, me->maxHp = whole; }); };
  // Some rows show what an ability looks at. 00042 stops a skill whose own power is 90 although
  // the value passed is 70, and lets 95 pass when the skill has 89. 00145 reacts to the element of
  // the opponent and not to that of the skill. 00018 needs a fixed clock, so those rows replace
  // modelHooks.now.
  const struct {
    const char* ability;
    Value hook;
    Deed setup;
    // Results are whole numbers with the fraction cut off. 00209 triples 83 to 249, but 84 gives
    // 250 instead of 252, so it also has an upper limit. 00228 at full hp limits 170 to 50, and
    // already shows its name at exactly 50, where the number stays the same.
    int64_t value, expected;
    // The message is tested apart from the number, because an ability can change the value
    // silently, as 00122 does from 60 to 75, or show its name without changing it, as 00220 does
    // with a roll of 1.
    const char* message;
  } cases[] = {
      {"00002", power, [&] { me->maxHp = 101, me->hp = 50, skill->className = "Skill00527"; }, 60, 120, "!"},
      {"00002", power, [&] { me->maxHp = 101, me->hp = 51, skill->className = "Skill00527"; }, 60, 60, ""},
      {"00005", hidamage, hp(100, 200), 150, 99, "!"},
      {"00005", hidamage, hp(100, 200), 100, 99, "!"},
      {"00005", hidamage, hp(100, 200), 99, 99, ""},
      {"00005", hidamage, hp(99, 200), 150, 150, ""},
      {"00009", power, [&] { me->beforeSkillClassName = "Skill00002"; }, 60, 90, "!"},
      {"00009", power, {}, 60, 60, ""},
      {"00012", hidamage, ele(ELE_WIND, PHY_TOKUSYU), 60, 60, ""},
      {"00012", hidamage, ele(ELE_FIRE, PHY_TOKUSYU), 60, 0, "!"},
      {"00018", power, [&] { modelHooks.now = [] { return engine::DateTime(2026, 12, 25, 23); }; }, 60, 180, "!"},
      {"00018", power, [&] { modelHooks.now = [] { return engine::DateTime(2026, 12, 26); }; }, 60, 60, ""},
      {"00021", hidamage, [&] { skill->ele = ELE_WATER, sky(WEATHER_SAND)(); }, 101, 171, "!"},
      {"00021", hidamage, sky(WEATHER_SAND), 101, 42, "!"},
      {"00028", hidamage, {}, 300, 0, "!"},
      {"00028", hidamage, {}, 301, 301, ""},
      {"00039", attack, [&] { me->str = 110, skill->phy = PHY_TOKUSYU; }, 40, 60, "!"},
      {"00042", hiPower, [&] { skill->power = 90; }, 70, 0, "!"},
      {"00042", hiPower, [&] { skill->power = 90, me->ail = AIL_DOKU; }, 70, 70, ""},
      {"00042", hiPower, [&] { skill->power = 89; }, 95, 95, ""},
      {"00078", hiPower, [&] { skill->power = 89; }, 95, 0, "!"},
      {"00089", hidamage, {}, 4, 1, "!"},
      {"00089", hidamage, [&] { skill->kyusyoFlg = true; }, 3, 30000, "!"},
      {"00115", hidamage, {}, 100, 90, "!"},
      {"00122", power, ele(ELE_GROUND), 60, 75, ""},
      {"00129", hidamage, [&] { target->ail = AIL_DOKU, sky(WEATHER_SAND)(); }, 101, 56, "!"},
      {"00129", hidamage, [&] { target->ail = AIL_DOKU; }, 101, 80, ""},
      {"00145", hidamage, [&] { target->ele = ELE_ICE; }, 60, 0, "!"},
      {"00145", hidamage, ele(ELE_ICE), 60, 60, ""},
      {"00164", hidamage, {}, 100, 70, "!"},
      {"00177", attack, [&] { me->spd = 41, sky(WEATHER_TOPPU)(); }, 9, 70, "!"},
      {"00192", power, [&] { skill->name = "ドロップキック改"; }, 60, 90, "!"},
      {"00192", power, {}, 60, 60, ""},
      {"00198", hidamage, ele(ELE_FIRE), 100, 150, "!"},
      {"00198", hidamage, ele(ELE_WATER), 100, 75, "!"},
      {"00199", hidamage, [&] { skill->ele = ELE_WIND, sky(WEATHER_TOPPU)(); }, 101, 226, "!"},
      {"00204", hidamage, [&] { skill->fluctTargetSpd = -10; }, 60, 0, "!"},
      {"00209", power, [&] { me->hp = 5, me->hidamgeCnt = 1; }, 83, 249, "!"},
      {"00209", power, [&] { me->hp = 5, me->hidamgeCnt = 1; }, 84, 250, "!"},
      {"00209", power, [&] { me->hp = 6, me->hidamgeCnt = 1; }, 84, 84, ""},
      {"00209", power, [&] { me->hp = 5; }, 84, 84, ""},
      {"00213", power, [&] { me->str = me->spd = 101, me->hp = 99; }, 60, 80, "!"},
      {"00213", power, [&] { me->str = me->spd = 101, target->hp = 99; }, 60, 100, "!"},
      {"00220", hidamage, [&] { me->hp = 99, roll = 1; }, 100, 100, "!"},
      {"00220", hidamage, [&] { me->hp = 99, roll = 100; }, 100, 50, "!"},
      {"00228", hidamage, {}, 50, 50, "!"},
      {"00228", hidamage, {}, 170, 50, "!"},
      {"00228", hidamage, {}, 49, 49, ""},
      {"00228", hidamage, hp(99, 100), 170, 170, ""},
      {"00252", hidamage, ele(ELE_DARK), 100, 40, "!"},
      {"00252", hidamage, ele(ELE_NONE), 100, 100, ""},
      {"00252", hidamage, ele(ELE_ICE), 100, 110, "!"},
      {"00257", hidamage, [&] { skill->name = "雪つぶて"; }, 60, 0, "!"},
      {"00258", power, ele(ELE_THUNDER), 60, 56, "!"},
      {"00258", power, [&] { skill->ele = me->ele = target->ele = join(true)->ele = ELE_THUNDER; }, 60, 68, "!"},
      {"00261", power, [&] { me->beforeHiHitSkill = SkillBase::create("Skill00003"); }, 60, 60, ""},
      {"00261", power, [&] { me->beforeHiHitSkill = SkillBase::create("Skill00003"), skill->name = "もどり"; }, 60, 90,
       "!"},
      {"00261", power, [&] { me->beforeHiHitSkill = SkillBase::create("Skill00003"), skill->name = ""; }, 60, 60, ""},
      {"00266", hiPower, {}, 10, -10, "!"},
  };
  for (const auto& c : cases) {
    fresh(c.ability);
    // An empty Deed would throw when called, so rows without a setup are skipped here.
    if (c.setup) c.setup();
    EXPECT_EQ(call(c.hook, c.value), c.expected) << c.ability << " with " << c.value;
    EXPECT_EQ(shown, c.message) << c.ability << " with " << c.value;
  }
}

// Chances are floats but come out whole here: 00001 turns 90 into 22, a quarter with the fraction
// cut off, once the skill has a power of 80. They are compared exactly, and they may leave the
// range of 0 to 100: 00058 takes 5 to -5, and 00051 answers 1000 whatever it is given when the
// skill's own chance is 50.
TEST_F(AbilitiesTest, ChangeTheChanceToHit) {
  const struct {
    const char* ability;
    Chance hook;
    Deed setup;
    float value, expected;
  } cases[] = {{"00001", hiHit, [&] { skill->power = 80; }, 90, 22},
               {"00001", hiHit, [&] { skill->power = 79; }, 90, 90},
               {"00003", hiHit, {}, 5, 0},
               {"00058", hiHit, {}, 5, -5},
               {"00141", hiHit, {}, 10, -5},
               {"00187", hiHit, sky(WEATHER_NOUMU), 95, 23},
               {"00051", hit, [&] { skill->skillPar = 50; }, 9, 1000},
               {"00051", hit, [&] { skill->skillPar = 49; }, 99, 99},
               {"00210", hit, {}, 60, 90},
               {"00210", hit, [&] { me->ail = AIL_MAHI; }, 60, 60}};
  for (const auto& c : cases) {
    fresh(c.ability);
    if (c.setup) c.setup();
    EXPECT_EQ(call(c.hook, c.value), c.expected) << c.ability << " with " << c.value;
  }
}

// Here the hook's answer matters less than what it leaves behind on the two creatures. Anything
// changes() does not print has kept its normal value, so one string also proves that the other
// numbers did not move.
TEST_F(AbilitiesTest, ChangeTheHolderOrTheOpponent) {
  const auto fall = [&] { me->hp = 0; };
  const auto win = [&] { target->hp = 0; };
  const auto hurt = [&] { call(hidamage, int64_t(30)); };
  const auto strike = [&] { call(power, int64_t(60)); };
  const auto step = [&](Step hook) { return Deed([this, hook] { call(hook); }); };
  // Running an act twice shows whether an effect adds up. 00103 ends at str125 and not higher, and
  // 00137 takes the opponent from 50 to 25 hp and not on to 12. 00247 is the other way round: the
  // element changes only at the second call.
  const auto twice = [](Deed once) { return [=] { once(), once(); }; };
  // Two rows append the returned damage to `shown`. The call is finished before the number is
  // appended, so the popup's "!" stands in front, as in "!-25" for 00092, where the damage has
  // become negative.
  const struct {
    const char* ability;
    // Several setups put a number close to its bound. 00022 lifts spdPar from 490 and stops at
    // 500, and 00041 leaves an opponent with 4 hp at 1. For 00119 a roll of 5 still brings the
    // ailment and 6 does not.
    Deed setup, act;
    // Some expected numbers are halves with the fraction cut off. 00223 gives the opponent 20 of
    // the 41 points by which str exceeds 100, and takes 20 of def for the 41 missing. 00240 takes
    // over 15 of the beaten opponent's 31 extra points and ignores its lowered def. 00242 lifts
    // str from 20 back to 100, which is then not printed, and keeps def130.
    const char* expected;
  } cases[] = {
      {"00022", [&] { me->spdPar = 490; }, strike, "spd500 / !"},
      {"00024", {}, hurt, "/ ail1 !"},
      {"00024", [&] { target->ail = AIL_DOKU; }, hurt, "/ ail2 "},
      {"00041", [&] { skill->ele = ELE_LIGHT, target->hp = 4; }, hurt, "/ hit93 hp1 !"},
      {"00052", {}, strike, "str115 mgc115 / str115 mgc115 !"},
      {"00052", [&] { hold(*me, "Item01195"); }, strike, "str115 mgc115 / !"},
      {"00056",
       {},
       [&] { call(lastDamage, int64_t(1)), target->mdfPar = 100, call(lastDamage, int64_t(1)); },
       "/ def70 ele9 ?"},
      {"00056", [&] { target->passiveSkill = PassiveSkillBase::create("PassiveSkill00003"); },
       [&] { call(lastDamage, int64_t(1)); }, "/ def70 mdf70 ??"},
      {"00066", [&] { sky(WEATHER_RAIN)(), me->hp = 80; }, [&] { call(lastDamage, int64_t(1)); }, "hp90 / "},
      {"00066", [&] { sky(WEATHER_RAIN)(), me->hp = 91; }, [&] { call(lastDamage, int64_t(1)); }, "/ !"},
      {"00092", [&] { skill->ele = ELE_THUNDER; }, [&] { shown += std::to_string(call(hidamage, int64_t(100))); },
       "mgc130 / !-25"},
      {"00103", [&] { skill->ele = ELE_ICE; }, twice(hurt), "str125 spd125 / !"},
      {"00116", [&] { skill->phy = PHY_TOKUSYU; }, [&] { shown += std::to_string(call(hidamage, int64_t(31))); },
       "/ hp85 !15"},
      {"00119", [&] { roll = 5; }, hurt, "/ ail4 !"},
      {"00119", [&] { roll = 6; }, hurt, "/ "},
      {"00137", [&] { me->hp = 0, target->hp = 50; }, twice(step(hiAfter)), "hp0 / hp25 !"},
      {"00147", [&] { me->hp = 30; }, twice(step(hiAfter)), "spd125 hp50 / !"},
      {"00147", [&] { me->hp = 9; }, step(hiAfter), "hp9 / "},
      {"00159", [&] { skill->ele = ELE_WIND; }, step(before), "ele4 / !"},
      {"00160", [&] { skill->ele = ELE_WATER, me->hp = 51, target->hp = 1, target->ail = AIL_DOKU; }, hurt,
       "hp25 / hp1 ail3 !"},
      {"00162", fall, step(hiAfter), "hp0 / ail5 !"},
      {"00162", [&] { me->hp = 0, target->hp = 99; }, step(hiAfter), "hp0 / hp99 "},
      {"00165", {}, twice(step(before)), "str200 / str200 !"},
      {"00172", [&] { me->strPar = 80, me->defPar = 120; }, twice(step(before)), "str120 def120 hp50 / !"},
      {"00181", {}, step(after), "mgc50 / "},
      {"00183", [&] { me->hp = 12; }, twice(step(hiAfter)), "str118 mgc181 hp12 / "},
      {"00183", [&] { me->hp = 13; }, step(hiAfter), "hp13 / "},
      {"00208", [&] { skill->phy = PHY_TOKUSYU, me->strPar = 495; }, strike, "str500 def95 mgc112 mdf95 / !"},
      {"00223", [&] { me->strPar = 141, me->defPar = 59; }, step(hiAfter), "str141 def59 / str120 def80 !"},
      {"00224", [&] { me->hp = 10; }, step(before), "hp1 / hp80 !"},
      {"00238", [&] { me->hp = 50, skill->phy = PHY_NONE; }, step(after), "hp55 / !"},
      {"00239", [&] { me->strPar = 20, target->mdfPar = 300, target->hitPar = 300; }, step(before),
       "str50 / mdf150 hit300 !"},
      {"00240", [&] { win(), target->strPar = 131, target->defPar = 50; }, step(after), "str115 / str131 def50 hp0 !"},
      {"00242", [&] { skill->name = "かっこいい攻撃", me->strPar = 20, me->defPar = 130, me->ail = AIL_NOROI; },
       step(before), "def130 / !"},
      {"00247", {}, twice(step(afterExec)), "ele9 / !"},
      {"00247", {}, step(afterExec), "/ "},
      {"00255", {}, strike, "/ str105 def95 !"},
      {"00270", [&] { fall(), target->lv = 99, target->ail = AIL_KONRAN; }, step(hiAfter), "hp0 / hp1 ail7 !"},
      {"00272", [&] { me->ele = ELE_DARK; }, strike, "/ !"},
  };
  for (const auto& c : cases) {
    fresh(c.ability);
    if (c.setup) c.setup();
    // Called without a check, so each row must have an act even when its setup is empty.
    c.act();
    EXPECT_EQ(changes(), c.expected) << c.ability;
  }
}

// The hooks answer true when the thing may happen, so the table holds the opposite. The sealed
// rows compare abilities that still refuse under AIL_HUIN, 00015 and 00088, with 00089, which
// refuses only while it is not sealed.
TEST_F(AbilitiesTest, RefuseWhatOthersDoToThem) {
  const auto sealed = [&] { me->ail = AIL_HUIN; };
  const struct {
    const char* ability;
    Answer hook;
    Deed setup;
    bool refused;
    // A refusal can be silent: 00069 refuses in both rows but shows its name only when there is a
    // weather to protect it from.
    const char* message;
  } cases[] = {{"00015", hiIchigeki, sealed, true, ""},
               {"00088", hiFluct, sealed, true, "!"},
               {"00089", hiFluct, sealed, false, ""},
               {"00089", hiFluct, {}, true, "!"},
               {"00020", hiEffect, [&] { skill->effectType = EFFECT_TYPE_KISEI; }, true, "!"},
               {"00020", hiEffect, [&] { skill->effectType = EFFECT_TYPE_MAHI; }, false, ""},
               {"00064", hiPaint, sky(WEATHER_JIHUBUKI), true, "!"},
               {"00064", hiPaint, sky(WEATHER_RAIN), false, ""},
               {"00064", hiPaint, [&] { sky(WEATHER_SAND)(), skill->shieldBreak = true; }, false, ""},
               {"00069", hiWeather, {}, true, ""},
               {"00069", hiWeather, sky(WEATHER_RAIN), true, "!"},
               {"00204", hiFluct, [&] { skill->fluctTargetSpd = 10; }, true, "!"},
               {"00204", hiFluct, [&] { skill->fluctTargetStr = 10; }, false, ""}};
  for (const auto& c : cases) {
    fresh(c.ability);
    if (c.setup) c.setup();
    EXPECT_EQ(!call(c.hook), c.refused) << c.ability;
    EXPECT_EQ(shown, c.message) << c.ability;
  }
}

// Ability 00028 turns a hit of 300 into 0, but here the opponent's item lets it through and is
// named instead. 301 is above what the ability stops, so the second call has nothing to break and
// adds no name.
TEST_F(AbilitiesTest, AShieldBreakerShowsItsNameOnceAndGetsThrough) {
  fresh("00028");
  hold(*target, "矛", true);
  EXPECT_EQ(call(hidamage, int64_t(300)), 300);
  EXPECT_EQ(call(hidamage, int64_t(301)), 301);
  EXPECT_EQ(shown, "矛");
}

TEST_F(AbilitiesTest, PrepareTheBattle) {
  // Declared before the table because the setups refer to them; they get their creatures only
  // after fresh() has made a new box.
  std::shared_ptr<CharaBase> comrade, second;
  const struct {
    const char* ability;
    Deed setup;
    // Each row tells what happens to all four, so an ability that reaches too far fails as well.
    // 00144 changes both opponents, while 00189 and 00193 touch only the first one.
    const char *mine, *comrades, *first, *seconds;
  } cases[] = {
      {"00094", [&] { me->isTabemono = true; }, "str112 ", "", "", ""},
      {"00143", [&] { me->race = target->race = RACE_MORAL; }, "str105 def105 mgc105 mdf105 ", "", "", ""},
      {"00144", {}, "", "", "str93 spd107 ", "str93 spd107 "},
      {"00184",
       [&] {
         // Removes the creature's own moves, so that the ability sees just the four listed here.
         me->skills.clear();
         for (const char* move : {"Skill00226", "Skill00226", "Skill00226", "Skill00205"})
           me->skills.push_back(SkillBase::create(move));
       },
       "spd140 mgc120 ", "", "", ""},
      {"00189", [&] { target->hp = 41; }, "", "", "str150 def150 spd150 mgc150 mdf150 hp20 ", ""},
      {"00193", {}, "", "", "ail11 ", ""},
      {"00195", [&] { comrade->baseEle = ELE_PLANT, second->race = RACE_HAHAJA; }, "",
       "str120 def120 spd120 mgc120 mdf120 ele3 ", "", "str120 def120 spd120 mgc120 mdf120 "},
      {"00201", [&] { me->race = comrade->race = target->race = RACE_MELON; }, "", "mdf130 ", "mdf130 ", ""},
      {"00202", {}, "spd180 ", "", "", ""},
      {"00202", [&] { hold(*me, "Item01008"); }, "", "", "", ""},
  };
  for (const auto& c : cases) {
    fresh(c.ability);
    comrade = join(true), second = join(false);
    if (c.setup) c.setup();
    // Comes after the setup, since abilities look at race, element, items and hp at this moment.
    // 00189 halves the opponent's 41 hp to 20, and 00202 gives no speed when its holder has an
    // item.
    BattleFunc::battleInit();
    EXPECT_EQ(changesOf(*me), c.mine) << c.ability;
    EXPECT_EQ(changesOf(*comrade), c.comrades) << c.ability;
    EXPECT_EQ(changesOf(*target), c.first) << c.ability;
    EXPECT_EQ(changesOf(*second), c.seconds) << c.ability;
    // What abilities do during this call must not be announced.
    EXPECT_EQ(shown, "") << c.ability;
  }
}

// Each list is a sequence of calls on the same creature, where an answer depends on the calls
// before it. For 00026 the same skill does 60 and then 30, another skill starts again at 60, and
// its repetition does 30.
TEST_F(AbilitiesTest, RememberWhatHappenedInThisBattle) {
  using Uses = std::vector<std::pair<Deed, int64_t>>;
  // The opponent gets its hp back at once, so the next use again meets a living one.
  const auto knockout = [&] { target->hp = 0, call(after), target->hp = 100; };
  const auto phy = [&](int kind) { return Deed([=, this] { skill->phy = kind; }); };
  const auto ele = [&](int element) { return Deed([=, this] { skill->ele = element; }); };
  const struct {
    const char* ability;
    Value hook;
    Uses uses;  // each of 60
  } cases[] = {
      {"00026", hidamage, {{{}, 60}, {{}, 30}, {[&] { skill->className = "Skill00002"; }, 60}, {{}, 30}}},
      {"00163", power, {{{}, 60}, {knockout, 150}, {{}, 60}}},
      {"00176", attack, {{{}, 60}, {{}, 100}, {phy(PHY_TOKUSYU), 60}, {phy(PHY_BUTSURI), 100}, {{}, 60}}},
      {"00196", power, {{{}, 120}, {{}, 60}}},
      {"00200", hidamage, {{{}, 60}, {[&] { call(hiAfter); }, 48}, {ele(ELE_FIRE), 60}, {ele(ELE_NONE), 48}}},
  };
  for (const auto& c : cases) {
    fresh(c.ability);
    // The second round must give the same numbers, so initStatus() has to wipe the memory. 00176
    // would show it at once: it alternates 60 and 100 over five uses, and without the reset the
    // sixth would give 100 where 60 is expected.
    for (int battle = 0; battle < 2; battle++) {
      me->initStatus();
      // The uses change the skill's class, kind or element, so the second round needs a new one.
      skill = punch();
      int use = 0;
      for (const auto& [setup, expected] : c.uses) {
        if (setup) setup();
        EXPECT_EQ(call(c.hook, int64_t(60)), expected) << c.ability << ", use " << ++use;
      }
    }
  }
}

TEST_F(AbilitiesTest, CountLivingAllies) {
  // Of `me`, two comrades and two opponents.
  std::shared_ptr<CharaBase> one, two;
  // Leaves `me` against two opponents. Setups that also set target->hp to 0 make it one against
  // one, where 00017 falls from 150 to 100 and 00207 gives 125.
  const auto alone = [&] { one->hp = two->hp = 0; };
  const struct {
    const char* ability;
    Deed setup;
    int64_t expected;
  } cases[] = {
      {"00017", alone, 150},
      {"00017", [&] { alone(), target->hp = 0; }, 100},
      {"00017", {}, 100},
      {"00207", [&] { alone(), target->hp = 0; }, 125},
      {"00107", [&] { me->ele = one->ele = two->ele = ELE_ICE, one->className = "Chara00002"; }, 105},
      {"00245", [&] { alone(), one->isTabemono = me->isTabemono = true; }, 105},
      {"00259", {}, 120},
      {"00259", [&] { one->hp = 0; }, 100},
      {"00262", alone, 115},
  };
  for (const auto& c : cases) {
    fresh(c.ability);
    // The fifth creature is needed only for its place in the box, so nothing keeps a pointer to it
    // here.
    one = join(true), two = join(true), join(false);
    if (c.setup) c.setup();
    EXPECT_EQ(call(power, int64_t(100)), c.expected) << c.ability;
    // An ability that leaves 100 as it is must also stay silent.
    EXPECT_EQ(shown, c.expected == 100 ? "" : "!") << c.ability;
  }
}

TEST_F(AbilitiesTest, TakeOtherShapes) {
  // Records the picture after each call and the numbers once at the end. An ability that does not
  // change the picture leaves an empty name, so only the space is recorded.
  const auto shapes = [&](const char* ability, int times, const Deed& act) {
    fresh(ability);
    std::string all;
    for (int i = 0; i < times; i++) act(), all += me->imagePathName + " ";
    return all + changes();
  };
  const auto hurt = [&] { call(hidamage, int64_t(1)); };
  // The sixth hit finds the last shape already reached: the picture stays and the numbers stop at
  // 150.
  EXPECT_EQ(shapes("00127", 6, hurt),
            "ぽろろ2 ぽろろ3 ぽろろ4 ぽろろ5 ぽろろ6 ぽろろ6 str150 def150 spd150 mgc150 mdf150 / ");
  EXPECT_EQ(shapes("00188", 3, hurt), "ホモォ クイーンホモォ クイーンホモォ str160 def160 spd160 mgc160 mdf160 / !");
  // The seal is put on before eating, and the change happens nevertheless; it is the ail6 in the
  // result.
  const auto eat = [&] { me->ail = AIL_HUIN, me->passiveSkill->itemUseCustom(*me, *ItemBase::create("Item00050", 1)); };
  EXPECT_EQ(shapes("00232", 2, eat), "ウマギコ2 ウマギコ2 str140 def140 spd140 mgc140 mdf140 ail6 / ");
  const auto fall = [&] { me->hp = 0, call(hiAfter); };
  EXPECT_EQ(shapes("00248", 3, fall), "プラナリア2 プラナリア3 プラナリア3 hp0 / !");
  // A skill of power 100 prevents the new shape, and the hook itself takes hp from 100 to 0.
  const auto crush = [&] { skill->power = 100, call(hiAfter); };
  EXPECT_EQ(shapes("00248", 1, crush), " hp0 / ");
}

// battleInit() lends the comrade's name and picture, and initStatus() gives the creature's own
// back. The second round shows that the disguise works again after it has been taken off.
TEST_F(AbilitiesTest, ADisguiseLastsForOneBattle) {
  fresh("00182");
  const auto other = join(true);
  other->name = "ギコ", other->imagePathName = "月ギコ";
  for (int battle = 0; battle < 2; battle++) {
    BattleFunc::battleInit();
    EXPECT_EQ(me->getImagePath(), "AA/月ギコ");
    EXPECT_EQ(me->name, "ギコ");
    me->initStatus();
    EXPECT_EQ(me->getImagePath(), "AA/タビー");
    EXPECT_EQ(me->name, "タビー");
  }
}

// At equal speed, 100 against 100, the item stays. With 101 it is taken from the list, yet the
// move it had added is still the last of the battle skills.
TEST_F(AbilitiesTest, DisabledItemsKeepTheirMoves) {
  fresh("00146");
  const auto sword = ItemBase::create("Item01008", 1);
  target->items.push_back(sword);
  call(after);
  EXPECT_EQ(target->items.size(), 1u) << "it must be faster";
  me->spd = 101;
  call(after);
  EXPECT_TRUE(target->items.empty());
  EXPECT_EQ(target->getBattleSkills().back(), sword->addSkill);
  EXPECT_EQ(shown, "!");
}

TEST_F(AbilitiesTest, KeepCreaturesInTheBattle) {
  const struct {
    // `mine` wants to leave, `theirs` may hold it back, and `next` is the one to come in. 00120
    // gives way when the newcomer has 00134 or the leaving one has 00139; 00016 holds only while
    // its owner has more than half its hp, so 51 of 101 blocks and 50 does not.
    const char *mine, *theirs, *next;
    Deed setup;
    bool allowed;
  } cases[] = {{"00000", "00016", "00000", [&] { target->maxHp = 101, target->hp = 51; }, false},
               {"00000", "00016", "00000", [&] { target->maxHp = 101, target->hp = 50; }, true},
               {"00000", "00109", "00000", [&] { target->hp = 1; }, false},
               {"00000", "00120", "00000", {}, false},
               {"00000", "00120", "00134", {}, true},
               {"00139", "00120", "00000", {}, true},
               {"00140", "00000", "00000", {}, false},
               {"00140", "00085", "00000", {}, true}};
  for (const auto& c : cases) {
    fresh(c.mine);
    // Replaces the opponent before the setup runs, so that the setup's hp goes to the one with the
    // tested ability.
    target = join(false, c.theirs);
    if (c.setup) c.setup();
    EXPECT_EQ(BattleFunc::checkIrekae(*me, *target, *join(true, c.next)), c.allowed) << c.mine << c.theirs << c.next;
  }
}

}  // namespace
