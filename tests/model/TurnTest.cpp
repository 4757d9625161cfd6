#include <gtest/gtest.h>

#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "core/status/Weather.h"
#include "engine/Strings.h"
#include "model/BattleFunc.h"
#include "model/BattleTurn.h"
#include "model/CharaBox.h"
#include "model/ModelHooks.h"

namespace {

constexpr const char* stepNames[] = {"Held",        "Hurt",      "Begins",  "Hits",  "HasNoDamage", "Recovers",
                                     "TargetAiled", "UserAiled", "Settled", "Falls", "Exp",         "LevelUp",
                                     "Drop",        "Leaves",    "Choice",  "Won",   "Lost"};

/// Two parties of two, the player's the faster. All moves hit.
class Turn : public testing::Test {
protected:
  Turn() {
    modelHooks = {};
    modelHooks.roll = [](Roll, bool) { return 1; };
    CommonStatus::battleMode = CommonStatus::BATTLE_MODE_FIELD_EVENT;
    const auto box = CommonStatus::charaBox = std::make_shared<CharaBox>(CharaBox::Empty());
    for (const auto& party : {box->battleMember, box->battleEnemys})
      for (const char* name : {"Chara00001", "Chara00007"}) party->push_back(CharaBase::create(name, 30));
    for (const auto& one : *box->battleMember) one->spd = 999;
    mikata.chara = box->battleMember->front();
    enemy.chara = box->battleEnemys->front();
    BattleFunc::battleInit();
    CommonStatus::setWeather(CommonStatus::WEATHER_SUNNY, 9);
  }
  ~Turn() override {
    modelHooks = before_;
    CommonStatus::charaBox = nullptr;
    CommonStatus::onlineFlg = false;
    CommonStatus::battleMode = CommonStatus::BATTLE_MODE_TAISEN;
    CommonStatus::resetWeather();
  }

  /// Each step behind the side that acts: "me" or "foe".
  std::string play() {
    std::vector<std::string> told;
    const BattleSide* last = nullptr;
    turn.start();
    while (const auto step = turn.next()) {
      if (*step < BattleStep::Choice && last != &turn.user()) {
        last = &turn.user();
        told.push_back(last == &mikata ? "me:" : "foe:");
      }
      told.push_back(stepNames[int(*step)]);
    }
    return text::join(told, " ");
  }
  std::string attackEachOther() {
    for (BattleSide* side : {&mikata, &enemy}) {
      side->mikoudou = true;
      side->skill = SkillBase::create("Skill00001");
    }
    return play();
  }
  static int weatherLeft() { return CommonStatus::getWeatherNokoriTurn(); }

  BattleSide mikata, enemy;
  BattleTurn turn{mikata, enemy};

private:
  const ModelHooks before_ = modelHooks;
};

TEST_F(Turn, TheFasterSideBeginsAndEachActionPassesTheWeather) {
  EXPECT_EQ("me: Begins Hits Settled foe: Begins Hits Settled Choice", attackEachOther());
  EXPECT_EQ(7, weatherLeft());
  enemy.chara->spd = 9999;
  EXPECT_EQ("foe: Begins Hits Settled me: Begins Hits Settled Choice", attackEachOther());
}

TEST_F(Turn, WhoFallsDoesNotActAndMakesWay) {
  enemy.chara->hp = 1;
  EXPECT_EQ("me: Begins Hits Settled Falls Exp Leaves Choice", attackEachOther());
  EXPECT_EQ("Chara00007", enemy.chara->className);
  enemy.chara->hp = 1;
  EXPECT_EQ("me: Begins Hits Settled Falls Exp Leaves Won", attackEachOther());

  for (const auto& one : *CommonStatus::charaBox->battleEnemys) one->hp = one->maxHp;
  enemy.chara->spd = 9999;
  mikata.chara->hp = 1;
  EXPECT_EQ("foe: Begins Hits Settled Falls Choice", attackEachOther());
  turn.bringIn(mikata, CommonStatus::charaBox->battleMember->back());
  mikata.chara->hp = 1;
  EXPECT_EQ("foe: Begins Hits Settled Falls Lost", attackEachOther());
}

TEST_F(Turn, ASwitchIsAnActionButAReplacementIsNot) {
  const CharaList& party = *CommonStatus::charaBox->battleMember;
  turn.bringIn(mikata, party.back());
  EXPECT_EQ(8, weatherLeft());
  enemy.mikoudou = true;
  EXPECT_EQ("foe: Begins", play().substr(0, 11));
  EXPECT_EQ(7, weatherLeft());
  mikata.chara->hp = 0;
  turn.bringIn(mikata, party.front());
  EXPECT_EQ(7, weatherLeft());
}

TEST_F(Turn, RecoilAndAilmentsHoldOrHurtFirst) {
  mikata.chara->ail = AIL_DOKU;
  enemy.chara->handou = true;
  EXPECT_EQ("me: Hurt Begins Hits Settled foe: Held Choice", attackEachOther());
  mikata.chara->ail = AIL_MAHI;
  EXPECT_EQ("me: Held foe: Begins Hits Settled Choice", attackEachOther());
}

TEST_F(Turn, BetweenTwoPlayersNobodyGainsAndBothReplaceTheirOwn) {
  CommonStatus::onlineFlg = true;
  enemy.chara->hp = 1;
  EXPECT_EQ("me: Begins Hits Settled Falls Choice", attackEachOther());
  EXPECT_EQ(0, enemy.chara->hp);
  EXPECT_EQ(0, mikata.chara->exp);
}

}  // namespace
