#include "model/SkillBase.h"

#include <gtest/gtest.h>

#include "Unhooked.h"
#include "catalogue/Catalogue.h"
#include "core/status/Possessions.h"
#include "core/status/Weather.h"
#include "engine/Replacements.h"
#include "engine/draw/Text.h"
#include "model/BattleFunc.h"
#include "model/BattlePopup.h"
#include "model/BattleSide.h"
#include "model/CharaBox.h"
#include "model/ModelHooks.h"

using namespace rules;

namespace {

std::shared_ptr<SkillBase> made(const SkillRow& row) {
  auto move = std::make_shared<SkillBase>();
  move->fill(row);
  return move;
}

/// Two creatures of level 50 with about 300 HP; every roll is the lowest, but no hit is critical.
class SkillTest : public testing::Test {
protected:
  const Unhooked<ModelHooks> model_{modelHooks};

  void SetUp() override {
    modelHooks.roll = [this](Roll kind, bool) {
      return kind == Roll::skillKusyoRandomPar ? 100 : kind == Roll::skillDamageRandomPar ? 100 : roll;
    };
    modelHooks.popup = [this](CharaBase& over, Name, std::string_view text, Name) {
      shown += std::string(&over == me.get() ? "me:" : "target:") + std::string(text) + " ";
    };
    CommonStatus::charaBox = std::make_shared<CharaBox>(CharaBox::Empty());
    CommonStatus::charaBox->battleMember->push_back(me);
    CommonStatus::charaBox->battleEnemys->push_back(target);
    BattleFunc::battleInit();
  }
  void TearDown() override { CommonStatus::charaBox = nullptr; }
  int64_t hurt(const std::shared_ptr<SkillBase>& move) {
    const int64_t before = target->hp;
    move->exec(*me, *target);
    return before - target->hp;
  }
  void hold(CharaBase& chara, const char* item) {
    chara.items.push_back(ItemBase::create(item, 1));
    chara.items.back()->owner = chara.shared_from_this();
  }

  int roll = 1;
  std::string shown;
  std::shared_ptr<CharaBase> me = CharaBase::create("Chara00001", 50), target = CharaBase::create("Chara00007", 50);
  const std::shared_ptr<SkillBase> punch = SkillBase::create("Skill00002");
};

constexpr SkillData hit{.power = 1, .skillPar = 100, .ppMax = 5, .phy = PHY_BUTSURI};

SkillData with(auto change) {
  SkillData data = hit;
  change(data);
  return data;
}

TEST_F(SkillTest, UsesRunOutAndTheMoveRunsOn) {
  punch->pp = 1;
  EXPECT_GT(hurt(punch), 0);
  EXPECT_EQ(punch->pp, 0);
  EXPECT_GT(hurt(punch), 0);
  EXPECT_EQ(punch->pp, 0);
  EXPECT_EQ(punch->useCntInSentou, 2);
}

TEST_F(SkillTest, OneHitKnockOutTakesAllHp) {
  const auto kill = made({"Kill", "", with([](SkillData& d) { d.ichigeki = true; })});
  EXPECT_EQ(hurt(kill), target->maxHp);
}

TEST_F(SkillTest, ACounterAnswersOnlyTheRightClass) {
  const auto counter = made({"Counter", "", with([](SkillData& d) {
                               d.damageMirror = true;
                               d.damageMirrorPar = 150;
                               d.damageMirrorPhy = PHY_BUTSURI;
                             })});
  EXPECT_EQ(hurt(counter), 0);
  EXPECT_EQ(shown, "");
  me->beforeHidamage = 20;
  me->beforeHidamagePhy = PHY_TOKUSYU;
  EXPECT_EQ(hurt(counter), 0);
  me->beforeHidamagePhy = PHY_BUTSURI;
  EXPECT_EQ(hurt(counter), 30);
  EXPECT_EQ(me->beforeHidamage, 0);
}

TEST_F(SkillTest, ProtectionTakesOneHitAndReviveOneFall) {
  target->mamoriFlg = true;
  EXPECT_EQ(hurt(punch), 0);
  EXPECT_EQ(shown, "target:0 ");
  EXPECT_GT(hurt(punch), 0);
  target->setRaise(true);
  target->hp = 1;
  hurt(punch);
  EXPECT_EQ(target->hp, target->maxHp / 2);
  EXPECT_FALSE(target->getReraise());
}

TEST_F(SkillTest, AMoveOfNoClassDoesOneDamage) {
  EXPECT_EQ(hurt(made({"None", "", with([](SkillData& d) { d.power = 100, d.phy = PHY_NONE; })})), 1);
}

TEST_F(SkillTest, ExplosivesFailInTheRain) {
  const auto bomb = made({"Bomb", "", with([](SkillData& d) { d.isBakuhatsu = true; })});
  EXPECT_GT(hurt(bomb), 0);
  CommonStatus::setWeather(CommonStatus::WEATHER_RAIN, 5);
  EXPECT_EQ(hurt(bomb), 0);
}

TEST_F(SkillTest, ChangedValuesAreAddedOnANeutralBaseAndClamped) {
  const auto move = made({"Fluct", "", with([](SkillData& d) {
                            d.power = 0;
                            d.fluctPar = 100;
                            d.fluctMyStr = 30;
                            d.fluctTargetDef = -90;
                            d.targetFluctReset = true;
                          })});
  target->defPar = 300;
  target->avePar = 120;
  EXPECT_FALSE(move->exec(*me, *target));
  EXPECT_EQ(shown, "target:補助効果消去 target:ぼうぎょ-90% me:ちから30% ");
  EXPECT_EQ(target->defPar, 20);
  EXPECT_EQ(target->avePar, 100);
  EXPECT_EQ(me->strPar, 130);
  roll = 100;
  me->hitPar = 500;
  move->fluctPar = 99;
  move->exec(*me, *target);
  EXPECT_EQ(me->strPar, 130);
}

TEST_F(SkillTest, HealingIsPartOfTheWholeHpAndCuresWhatItSays) {
  const auto heal = made({"Heal",
                          "",
                          {.power = 50,
                           .ppMax = 5,
                           .skillType = SKILL_TYPE_RECOVER,
                           .kaihukuIsMaxHpWariai = true,
                           .ppKaihukuValue = 3,
                           .recoverDoku = true}});
  me->hp = 1;
  me->ail = AIL_DOKU;
  me->skills[0]->pp = 0;
  heal->recover(*me, *target);
  EXPECT_EQ(me->hp, 1 + me->maxHp / 2);
  EXPECT_EQ(me->ail, AIL_NONE);
  EXPECT_EQ(me->skills[0]->pp, 3);
  EXPECT_EQ(heal->pp, 4);
  EXPECT_EQ(shown, "me:毒回復 ");
}

TEST_F(SkillTest, TheLastMoveOutlivesItsHolder) {
  {
    const auto once = made({"Once", "もう", hit});
    once->exec(*me, *target);
  }
  ASSERT_TRUE(target->beforeHiHitSkill);
  EXPECT_EQ(target->beforeHiHitSkill->name, "もう");
  target->initStatus();
  EXPECT_FALSE(target->beforeHiHitSkill);
}

TEST_F(SkillTest, AnUnknownElementIsABattleError) {
  const auto move = made({"Random", "", with([](SkillData& d) { d.eleIsRandom = true; })});
  roll = 77;
  me->hitPar = 500;
  EXPECT_THROW(move->exec(*me, *target), std::out_of_range);
}

TEST_F(SkillTest, SwitchingMovesBringALivingComrade) {
  auto& members = *CommonStatus::charaBox->battleMember;
  for (int i = 0; i < 3; i++) members.push_back(CharaBase::create("Chara00002"));
  for (const auto& chara : members) chara->mikataFlg = true;
  members[1]->hp = 0;
  const std::pair<int, size_t> cases[] = {{1, 2}, {50, 2}, {51, 3}, {100, 3}};
  for (const auto& [rolled, index] : cases) {
    roll = rolled;
    BattleSide side;
    punch->tonbogaeri(side, *me, *target);
    EXPECT_EQ(side.chara, members[index]) << rolled;
  }
}

TEST_F(SkillTest, PopupsStandOverTheCreatureOrNowhere) {
  replaceTemplate("Battle/Damage", [](GameObject& root) {
    GameObject::make("DamageText", &root)->add<engine::Text>();
    GameObject::make("Unit", &root)->add<engine::Text>()->text = "HP";
  });
  World::reset();
  modelHooks.popup = createBattlePopup;
  hurt(punch);
  EXPECT_EQ(World::count(), 0u);
  const auto box = GameObject::make("EnemyFluctBoad");
  target->taisenGraphicBox = box;
  const int64_t lost = hurt(punch);
  ASSERT_EQ(box->children().size(), 1u);
  EXPECT_EQ(box->child("Damage/DamageText")->get<engine::Text>()->text, std::to_string(lost));
  EXPECT_EQ(box->child("Damage/Unit")->get<engine::Text>()->text, "HP");
  World::reset();
}

TEST_F(SkillTest, WhoActsFirst) {
  const auto first = made({"First", "", with([](SkillData& d) { d.sensei = true; })});
  const auto last = made({"Last", "", with([](SkillData& d) { d.koukou = true; })});
  me->spd = target->spd = 100;
  const auto acts = [&](SkillBase* mine, SkillBase* theirs) {
    return BattleFunc::checkSenkou(*me, *target, mine, theirs);
  };
  EXPECT_TRUE(acts(nullptr, nullptr));
  EXPECT_FALSE(acts(nullptr, first.get()));
  EXPECT_TRUE(acts(first.get(), first.get()));
  EXPECT_FALSE(acts(last.get(), nullptr));
  target->passiveSkill = PassiveSkillBase::create("PassiveSkill00050");
  EXPECT_FALSE(acts(first.get(), nullptr));
  target->ail = AIL_HUIN;
  EXPECT_TRUE(acts(first.get(), nullptr));
  target->ail = AIL_NONE;
  punch->ichijiSensei = true;
  target->passiveSkill = PassiveSkillBase::create("PassiveSkill00000");
  me->spd = 1;
  EXPECT_TRUE(acts(punch.get(), nullptr));
  EXPECT_FALSE(acts(punch.get(), nullptr));
  me->spd = 200;
  hold(*me, "Item01049");
  EXPECT_FALSE(acts(nullptr, nullptr));
}

TEST_F(SkillTest, TheDescriptionSaysWhatTheMoveDoes) {
  EXPECT_EQ(SkillBase::create("Skill00003")->getWazaRecordSetsumeiStr(),
            "物理　属性 無　威力 50　命中 80　回数 15/15\nまひ30%　");
  const auto all = made({"All",
                         "",
                         {.effectType = EFFECT_TYPE_YAKEDO,
                          .effectPar = 30,
                          .fluctPar = 50,
                          .fluctMyAve = 5,
                          .fluctTargetDef = -20,
                          .kyusyoPar = 10,
                          .koukou = true,
                          .setsumei = "おわり"}});
  EXPECT_EQ(all->getWazaRecordSetsumeiStr(),
            "効果　属性 無　威力 0　命中 0　回数 0/0\n"
            "火傷30%　効果発動率50%　自分のかいひ5%　クリティカル10%　相手のぼうぎょ-20%　後攻　おわり");
}

}  // namespace
