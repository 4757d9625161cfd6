/*
 * Checks items, and with them encounters and titles, by calling their hooks on a small hand-made
 * world. ItemsTest gives one of two plain fighters an item from the catalogue and compares
 * numbers, creatures and popups after each hook. GoodsTest uses items outside battle: its hooks
 * answer questions and finish saving at once, and write each step into one string, so the order of
 * steps can be compared. The remaining tests create encounters, titles and rows directly.
 */
#include <gtest/gtest.h>

#include "Unhooked.h"
#include "catalogue/Catalogue.h"
#include "catalogue/Checks.h"
#include "catalogue/Fighters.h"
#include "catalogue/encounters/Encounters.h"
#include "catalogue/titles/Titles.h"
#include "core/CoreHooks.h"
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "core/status/Weather.h"
#include "drive/LoggedErrors.h"
#include "engine/Folder.h"
#include "model/ItemBox.h"
#include "model/ModelHooks.h"
#include "save/SaveHooks.h"

namespace {

using enum CommonStatus::Weather;
using Deed = std::function<void()>;

/// Two creatures with 100 of everything; `me` holds the item. Each case starts anew.
class ItemsTest : public testing::Test {
protected:
  const Unhooked<ModelHooks> model_{modelHooks};

  void SetUp() override { fresh("Item01003"); }
  void TearDown() override {
    CommonStatus::charaBox = nullptr;
    // Some cases switch the mode, and it is global like the box and the weather, so it is set back
    // for the next test.
    CommonStatus::battleMode = CommonStatus::BATTLE_MODE_TAISEN;
    CommonStatus::setWeather(WEATHER_NONE, 0);
  }
  // Each case needs this first: an item counts its uses and a hook may change both creatures, so
  // nothing is kept from the case before. The box must be new before join() fills it.
  void fresh(const char* held) {
    modelHooks = {};
    modelHooks.popup = [this](CharaBase& over, Name path, std::string_view text, Name) {
      shown += path != "Battle/ItemEffectMessage" ? text : &over == me.get() ? "!" : "?";
    };
    CommonStatus::battleMode = CommonStatus::BATTLE_MODE_TAISEN;
    CommonStatus::setWeather(WEATHER_NONE, 0);
    CommonStatus::charaBox = std::make_shared<CharaBox>(CharaBox::Empty());
    me = join(true), target = join(false);
    item = hold(*me, held);
    skill = std::make_shared<SkillBase>();
    skill->className = "Skill00001", skill->name = "パンチ", skill->phy = PHY_BUTSURI;
    shown.clear();
  }
  static std::shared_ptr<CharaBase> join(bool mikata) {
    const auto chara = fighter("Chara00003", mikata, "PassiveSkill00000");
    // The row's own element and race are removed, because many items react to them. A case that
    // needs one sets it itself.
    chara->ele = chara->baseEle = ELE_NONE, chara->race = {};
    return chara;
  }
  static std::shared_ptr<ItemBase> hold(CharaBase& chara, const char* name) {
    // Takes the real item from the catalogue, since its behaviour is what is tested.
    const auto item = ItemBase::create(name, 1);
    item->owner = chara.weak_from_this();
    chara.items.push_back(item);
    return item;
  }

  std::string shown;
  std::shared_ptr<CharaBase> me, target;
  std::shared_ptr<ItemBase> item;
  std::shared_ptr<SkillBase> skill;
};

TEST_F(ItemsTest, ChangeTheNumbersOfAHit) {
  using Value = std::function<int64_t(int64_t)>;
  // Turns a hook into a plain function of one number. It looks up the item, the skill and the
  // creatures when it is called, so the wrappers made here once still work on what each later
  // fresh() creates.
  const auto of = [&](int64_t (ItemBase::*hook)(int64_t, SkillBase&, CharaBase&, CharaBase&)) {
    return Value([=, this](int64_t value) { return ((*item).*hook)(value, *skill, *me, *target); });
  };
  const Value power = of(&ItemBase::skillPowerCustomApply), attack = of(&ItemBase::attackValueCustomApply),
              damage = of(&ItemBase::damageCustomApply), more = of(&ItemBase::addKoteiDamageCustomApply),
              eleDamage = of(&ItemBase::hiEleDamageValueCustomApply),
              late = of(&ItemBase::hiLastDamageValueCustomApply);
  // These hooks work with floats; the cast cuts off the fraction so that they fit the same table.
  const Value hit = [&](int64_t v) { return int64_t(item->skillParCustomApply(float(v), *skill, *me, *target)); };
  const Value factor = [&](int64_t v) { return int64_t(item->hiBairitsuCustomApply(float(v), *skill, *me, *target)); };
  // This hook takes the creatures first and the skill last, unlike the others.
  const Value critical = [&](int64_t v) { return item->hiKyusyoCustomApply(*me, *target, int(v), *skill); };
  const auto ele = [&](int element, int phy = PHY_BUTSURI) {
    return Deed([=, this] { skill->ele = element, skill->phy = phy; });
  };
  const auto values = [&](int64_t str, int64_t mgc) {
    return Deed([=, this] { target->str = str, target->mgc = mgc; });
  };
  // The rows show conditions by their two sides. Item01014 helps only at full hp, so 99 is enough
  // to lose it, and Item01185 still works at 65 hp but not at 64. Item01078 halves fire damage
  // unless the opponent holds Item01191. Item01153 does nothing against fire until its holder is a
  // plant.
  const struct {
    const char* item;
    Value hook;
    Deed setup;
    // Fractions are cut: Item01036 halves 51 to 25. Item01069 leaves 75 of 100 for a special water
    // skill and 56 for a physical one, which is three quarters taken twice. Item01162 turns the
    // factor round, 200 to 50 and 25 to 400, and leaves 0 alone, where this could not be done.
    int64_t value, expected;
    // Empty for the items that change a number without saying so, such as Item01048, and for the
    // rows where the condition is not met.
    const char* message;
  } cases[] = {
      {"Item01014", eleDamage, {}, 100, 80, "!"},
      {"Item01014", eleDamage, [&] { me->hp = 99; }, 100, 100, ""},
      {"Item01014", critical, {}, 10, 0, "!"},
      {"Item01014", critical, [&] { me->passiveSkill = PassiveSkillBase::create("PassiveSkill00089"); }, 10, 10, ""},
      {"Item01036", eleDamage, ele(ELE_LIGHT), 51, 102, "!"},
      {"Item01036", eleDamage, ele(ELE_DARK), 51, 25, "!"},
      {"Item01048", eleDamage, ele(ELE_FIRE), 51, 102, ""},
      {"Item01069", eleDamage, ele(ELE_WATER), 100, 56, ""},
      {"Item01069", eleDamage, ele(ELE_WATER, PHY_TOKUSYU), 100, 75, ""},
      {"Item01078", eleDamage, ele(ELE_FIRE), 100, 50, "!"},
      {"Item01078", eleDamage, [&] { skill->ele = ELE_FIRE, hold(*target, "Item01191"); }, 100, 100, ""},
      {"Item01153", eleDamage, ele(ELE_FIRE), 100, 100, ""},
      {"Item01153", eleDamage, [&] { skill->ele = ELE_FIRE, me->ele = ELE_PLANT; }, 100, 20, "!"},
      {"Item01155", eleDamage, ele(ELE_GROUND), 100, 0, "!"},
      {"Item01209", eleDamage, ele(ELE_NONE, PHY_TOKUSYU), 100, 100, ""},
      {"Item01162", factor, {}, 200, 50, "!"},
      {"Item01162", factor, {}, 25, 400, "!"},
      {"Item01162", factor, {}, 0, 0, ""},
      {"Item01185", late, [&] { me->hp = 65; }, 100, 80, "!"},
      {"Item01185", late, [&] { me->hp = 64; }, 100, 100, ""},
      {"Item01242", late, [&] { target->name = "tanasinn"; }, 100, 80, "!"},
      {"Item01136", hit, {}, 95, 90, "!"},
      {"Item01138", hit, {}, 1000, 850, "!"},
      {"Item01138", hit, ele(ELE_NONE, PHY_TOKUSYU), 95, 95, ""},
      {"Item01138", power, {}, 51, 73, "!"},
      {"Item01147", power, values(250, 100), 50, 50, "!"},
      {"Item01147", power, values(200, 100), 50, 50, ""},
      {"Item01147", power, values(1000, 0), 50, 150, "!"},
      {"Item01147", power, values(100, 1000), 50, 50, ""},
      {"Item01148", power, values(300, 1000), 50, 66, "!"},
      {"Item01149", power, [&] { skill->className = "Skill01028"; }, 50, 75, "!"},
      {"Item01187", power, [&] { target->ail = AIL_HUIN; }, 50, 70, "!"},
      {"Item01199", power, ele(ELE_ICE), 50, 60, "!"},
      {"Item01205", power, [&] { skill->name = "真トンファーキック"; }, 50, 70, "!"},
      {"Item01210", power, ele(ELE_ICE), 50, 50, ""},
      {"Item01210", power, [&] { target->ele = ELE_ICE; }, 50, 80, "!"},
      {"Item01212", power, [&] { me->race = RACE_HAGE; }, 50, 65, "!"},
      {"Item01246", damage, [&] { me->race = RACE_HAGE; }, 50, 50, ""},
      {"Item01246", damage, [&] { target->race = RACE_HAGE; }, 50, 100, "!"},
      {"Item01243", damage, ele(ELE_ICE), 50, 50, ""},
      {"Item01243", damage, [&] { skill->ele = ELE_ICE, me->hensin1Cnt = 1; }, 50, 55, "!"},
      {"Item01070", attack, ele(ELE_LIGHT, PHY_TOKUSYU), 50, 55, ""},
      {"Item01197", attack, ele(ELE_WATER), 50, 60, ""},
      {"Item01197", attack, [&] { skill->ele = ELE_WATER, hold(*target, "Item01191"); }, 50, 50, ""},
      {"Item01021", more, [&] { target->lv = 50, target->hp = 301; }, 50, 105, "!"},
  };
  for (const auto& c : cases) {
    fresh(c.item);
    if (c.setup) c.setup();
    // A wrapped hook uses the item in the world that fresh() has just built, so it must not be
    // called before it.
    EXPECT_EQ(c.hook(c.value), c.expected) << c.item;
    EXPECT_EQ(shown, c.message) << c.item;
  }
}

TEST_F(ItemsTest, ChangeCreatures) {
  // One name for each moment at which an item may act, from the start of the battle to the moment
  // after a hit. Each wrapper picks the argument order its hook wants.
  const Deed start = [&] { item->battleStartApply(*me); },
             before = [&] { item->initItemForSkillExec(*me, *target, *skill); },
             damage = [&] { EXPECT_EQ(item->damageCustomApply(7, *skill, *me, *target), 7); },
             after = [&] { item->execCustomHitAfterOnly(*skill, *me, *target); },
             portion = [&] { item->portionCustom(*me, *target, *skill); },
             paint = [&] { item->paintCustomApply(*me, *target); },
             hurt = [&] { item->hiEleDamageValueCustomApply(100, *skill, *me, *target); };
  // Items of the portion kind depend on hp: Item00101 acts at 49 and not at 50, and a creature
  // with 0 hp is not brought back. Item01244 heals from 97 to 100 only when strPar is above 100.
  const auto hp = [&](int64_t value) { return Deed([=, this] { me->hp = value; }); };
  // Item01252 depends on the mode. It paints in an online battle and does nothing in the normal
  // one; while testing, it paints when the opponent holds Item01050 but not when a comrade does.
  const auto mode = [](int mode) { CommonStatus::battleMode = mode; };
  const struct {
    const char* item;
    Deed hook, setup;
    // Written as changesOf() prints it, so a number that returns to 100 disappears from the text.
    // An item that only lifts a value to a bound is shown from both sides: Item01183 takes avePar
    // from 129 to 130 and stays silent at 130.
    const char* expected;
  } cases[] = {
      {"Item01139", start, {}, "ail1 / "},
      {"Item01157", start, {}, "ail7 / "},
      {"Item01157", start, [&] { me->ele = ELE_FIRE; }, "ele1 / "},
      {"Item01169", start, {}, "ail9 ele9 / "},
      {"Item01194", start, {}, "hp1 / "},
      {"Item01216", start, {}, "hit105 ave105 / "},
      {"Item01149", start, {}, "/ "},
      {"Item01154", before, [&] { target->avePar = 120, target->hitPar = 90; }, "/ hit90 !"},
      {"Item01154", before, [&] { target->hitPar = 90; }, "/ hit90 "},
      {"Item00108", before, {}, "ele12 / !"},
      {"Item00108", before, [&] { me->ele = ELE_CRISTAL; }, "ele12 / "},
      {"Item01152", damage, {}, "/ def95 !"},
      {"Item01244", damage, [&] { me->strPar = 101, me->hp = 97; }, "str101 / "},
      {"Item01244", damage, hp(90), "hp90 / "},
      {"Item01139", after, {}, "ail1 / "},
      {"Item01202", after, {}, "/ str85 "},
      {"Item01183", after, {}, "/ "},
      {"Item01183", after, [&] { skill->className = "Skill00058", me->avePar = 129; }, "ave130 / !"},
      {"Item01183", after, [&] { skill->className = "Skill00058", me->avePar = 130; }, "ave130 / "},
      {"Item00101", portion, hp(50), "hp50 / "},
      {"Item00101", portion, hp(49), "str110 hp59 / !"},
      {"Item00101", portion, hp(0), "hp0 / "},
      {"Item00108", portion, hp(24), "str120 spd120 mgc120 hp24 / !"},
      {"Item00112", portion, hp(64), "str108 def108 spd108 mgc108 mdf108 hp84 / !"},
      {"Item01208", hurt, [&] { skill->ele = ELE_FIRE, me->ail = AIL_DOKU; }, "ail7 / !"},
      {"Item01050", paint, {}, "/ ele2 ?"},
      {"Item01050", paint, [&] { target->ele = ELE_WATER; }, "/ ele2 "},
      {"Item01051", paint, [&] { target->ele = ELE_WIND; }, "/ ele4 ?"},
      {"Item01252", paint, {}, "/ "},
      {"Item01252", paint, [&] { mode(CommonStatus::BATTLE_MODE_ONLINE_TAISEN); }, "/ ele2 ?"},
      {"Item01252", paint, [&] { mode(CommonStatus::BATTLE_MODE_TESTING), hold(*join(true), "Item01050"); }, "/ "},
      {"Item01252", paint, [&] { mode(CommonStatus::BATTLE_MODE_TESTING), hold(*target, "Item01050"); }, "/ ele2 ?"},
  };
  for (const auto& c : cases) {
    fresh(c.item);
    if (c.setup) c.setup();
    c.hook();
    EXPECT_EQ(changesOf(*me) + "/ " + changesOf(*target) + shown, c.expected) << c.item;
  }
  // Kept out of the table because this item doubles the damage and brings an ailment in the same
  // call, and both are checked.
  fresh("Item01213");
  skill->ele = ELE_PLANT, target->name = "偽tanasinn";
  EXPECT_EQ(item->damageCustomApply(50, *skill, *me, *target), 100);
  EXPECT_EQ(target->ail, AIL_HUIN);
}

// The item counts its own uses. Item01185 works twice when each use counts 1 and four times when
// it counts a half, so its limit is 2. After that the value comes back unchanged.
TEST_F(ItemsTest, ActALimitedNumberOfTimes) {
  const auto late = [&] { return item->hiLastDamageValueCustomApply(100, *skill, *me, *target); };
  const auto last = [&] { return item->hiTasukiCustom(100, *skill, *me, *target); };
  // Reads defPar and puts it back to 100, so that a later call shows only what that call did. A
  // used-up item then reads as 100.
  const auto guard = [&] { return std::exchange(me->defPar, 100); };
  const auto mirror = [&] {
    skill->ele = ELE_FIRE;
    item->hiEleDamageValueCustomApply(100, *skill, *me, *target);
    return guard();
  };
  const struct {
    const char* item;
    std::function<int64_t()> act;
    float step;
    std::vector<int64_t> expected;
  } cases[] = {
      {"Item01184", late, 1, {95, 95, 95, 100}},
      {"Item01185", late, 1, {80, 80, 100}},
      {"Item01185", late, 0.5f, {80, 80, 80, 80, 100}},
      {"Item01186", last, 1, {99, 100}},
      {"Item01186", last, 0.5f, {99, 99, 100}},
      {"Item01194", last, 0.5f, {0, 100}},
      {"Item01211", mirror, 1, {30, 100}},
  };
  for (const auto& c : cases) {
    fresh(c.item);
    // Set after fresh(), which has just made the item anew.
    item->battleUsableCntUpVal = c.step;
    // The calls follow each other on the same item without a reset; the position in the list is
    // the number of the use.
    for (const int64_t expected : c.expected) EXPECT_EQ(c.act(), expected) << c.item;
  }
}

// The skill carries the ailment it would bring, and the item answers whether it keeps it away. It
// shows its name only when it does: Item01038 stops poison but lets EFFECT_TYPE_MAHI through in
// silence.
TEST_F(ItemsTest, KeepAilmentsAway) {
  const struct {
    const char* item;
    int ailment;
    bool resists;
  } cases[] = {{"Item01037", EFFECT_TYPE_TOJIKOME, true}, {"Item01038", EFFECT_TYPE_DOKU, true},
               {"Item01038", EFFECT_TYPE_MAHI, false},    {"Item01118", EFFECT_TYPE_HAIJIN, true},
               {"Item01216", EFFECT_TYPE_KONRAN, true},   {"Item01003", EFFECT_TYPE_DOKU, false}};
  for (const auto& c : cases) {
    fresh(c.item);
    skill->effectType = c.ailment;
    EXPECT_EQ(item->hiEffectTaseiJudgeCustomApply(*skill, *me, *target), c.resists) << c.item;
    EXPECT_EQ(shown, c.resists ? "!" : "") << c.item;
  }
}

/// A player who says yes to everything.
class GoodsTest : public testing::Test {
protected:
  const Unhooked<ModelHooks> model_{modelHooks};
  const Unhooked<CoreHooks> core_{coreHooks};
  const Unhooked<SaveHooks> save_{saveHooks};

  // Each hook that takes a continuation calls it before returning, so the whole chain of question,
  // saving and effect is over when use() comes back. The "|" marks where one step ends.
  void SetUp() override {
    modelHooks.message = [this](const std::string& text, const std::string&, auto) { told += text + "|"; };
    modelHooks.question = [this](const std::string& text, std::function<void()> yes) {
      told += text + "|";
      yes();
    };
    modelHooks.saveUserData = [this](auto then) { told += "saved|", then(); };
    modelHooks.saveUserDataNoIshi = [this](auto then) { told += "saved without stones|", then(); };
    coreHooks.deleteStoryItems = [this] { told += "story items gone|"; };
    saveHooks.playerId = [] { return std::string("0123456789abcdef"); };
    // Unlike the empty box of the battle tests, this one starts with a creature, which the level
    // test takes from its list.
    CommonStatus::charaBox = std::make_shared<CharaBox>();
    CommonStatus::itemBox = std::make_shared<ItemBox>();
  }
  void TearDown() override {
    CommonStatus::charaBox = nullptr;
    CommonStatus::itemBox = nullptr;
  }
  // The item must already be in the box, so use() has to come first.
  int64_t count(const char* name) { return CommonStatus::itemBox->fiindItemForClassName(name)->num; }
  // Clears the record, so the answer holds only this use. Five pieces are added only when the box
  // has none of them, which lets a later use in the same test continue with what is left.
  std::string use(const char* name, CharaBase* chara = nullptr) {
    told.clear();
    const auto& box = *CommonStatus::itemBox;
    if (!box.fiindItemForClassName(name)) CommonStatus::itemBox->addItem(*ItemBase::create(name, 5));
    // "done" is recorded only when the item calls back, so its absence tells that the use was
    // refused or ended without it.
    box.fiindItemForClassName(name)->use(chara, [this] { told += "done|"; });
    return told;
  }

  Folder folder;
  std::string told;
};

TEST_F(GoodsTest, TicketsActOnTheStory) {
  // At the lowest difficulty the question is still asked, but nothing happens and all five tickets
  // remain.
  EXPECT_EQ(use("Item00054"),
            "イベント周回による難易度上昇を元に戻します\nよろしいですか？|最低難易度のため効果がありません|");
  EXPECT_EQ(count("Item00054"), 5);
  EXPECT_EQ(use("Item00067"), "ストーリーの対戦相手のレベルを10上昇させます\nよろしいですか？|難易度が上昇しました！|");
  EXPECT_EQ(use("Item00053"),
            "冒険モードのイベントを初期化します\nよろしいですか？|story items "
            "gone|saved|イベントフラグが初期化されました！|");
  // Both the ticket that raises the level and the one that resets the story have counted up by
  // now. The next ticket takes the count back to 0 and is used up this time.
  EXPECT_EQ(CommonStatus::getEventResetCnt(), 2);
  EXPECT_EQ(count("Item00053"), 4);
  use("Item00054");
  EXPECT_EQ(CommonStatus::getEventResetCnt(), 0);
  EXPECT_EQ(count("Item00054"), 4);
}

TEST_F(GoodsTest, SomeChangeALevel) {
  CharaBase& chara = *CommonStatus::charaBox->charas.at(0);
  // One below the highest level, so the first use succeeds and the second is refused before any
  // question is asked. The refused one costs nothing, and four stay in the box.
  chara.levelTo(99);
  EXPECT_EQ(use("Item00063", &chara),
            "レベルを上げますか？\nLv99　→　Lv100|saved without stones|レベルが１上がった！|done|");
  EXPECT_EQ(use("Item00063", &chara), "レベルMAXです（ ・∀・）|");
  EXPECT_EQ(count("Item00063"), 4);
  // Both names must behave alike: they lead back to level 1, and at level 1 they are refused
  // without being used up.
  for (const char* name : {"Item00064", "Item00070"}) {
    chara.levelTo(2);
    EXPECT_EQ(use(name, &chara), "レベルを１にもどしますか？\nLv2　→　Lv1|saved|レベルが１にもどった！|done|");
    EXPECT_EQ(chara.lv, 1);
    EXPECT_EQ(use(name, &chara), "使っても効果がないよ（ ・∀・）|");
    EXPECT_EQ(count(name), 4);
  }
}

TEST(Encounters, KeepTheirOrderAndTheirPictures) {
  const ExpectedError expected("has no entry");
  const auto floor = FieldEncountBase::create("FieldEncount00161");
  const int count = int(floor->encountCharas.size());
  // Stops the test here if the list is too short, because position 10 is read below.
  ASSERT_GT(count, 10);
  EXPECT_EQ(floor->encountLimit, 6);
  EXPECT_EQ(floor->createEnemy(10)->className, "Chara10012");
  // A position just past the end or below zero still gives an enemy and not a null pointer.
  EXPECT_TRUE(floor->createEnemy(count));
  EXPECT_TRUE(floor->createEnemy(-1));
  const auto boxer = FieldEncountBase::create("FieldEncount00173")->createEnemy();
  EXPECT_EQ(boxer->imagePathName, "電気の紐でボクシング_亜種");
  EXPECT_EQ(boxer->lv, 90);
}

TEST(Titles, AddToOneCreature) {
  const auto chara = CharaBase::create("Chara00007");
  // Taken before any title, because the expected numbers are differences. The first title leaves
  // maxHp as it was; the second adds 300 to it and 150 to str, and does not fill up the current
  // hp.
  const int64_t hp = chara->hp, maxHp = chara->maxHp, str = chara->str;
  catalogue::findRow<SyougouRow>("Syougou00001")->changeCharaStatus(*chara);
  EXPECT_EQ(chara->maxHp, maxHp);
  catalogue::findRow<SyougouRow>("Syougou00006")->changeCharaStatus(*chara);
  EXPECT_EQ(chara->maxHp, maxHp + 300);
  EXPECT_EQ(chara->hp, hp);
  EXPECT_EQ(chara->str, str + 150);
}

TEST(Items, WithoutAnIconAreNamedByTheChecker) {
  // Both rows exist only in this test and differ in whether an icon is drawn for their name. The
  // item type decides the file named in the complaint.
  static constexpr ItemRow drawn{"Item00079", "非常食", "", {.itemType = ITEM_TYPE_SYOUHI}},
      bare{"Item00080", "名無し", "", {.itemType = ITEM_TYPE_SYOUHI}};
  EXPECT_EQ(catalogue::missingPictures(drawn), std::vector<std::string>{});
  EXPECT_EQ(catalogue::missingPictures(bare),
            std::vector<std::string>{
                "Item00080 has no icon: draw one \"frame 名無し\" of 16 by 16 in assets/art/Item/消費.txt"});
}

}  // namespace
