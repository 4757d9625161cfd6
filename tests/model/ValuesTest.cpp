#include <gtest/gtest.h>

#include "catalogue/Catalogue.h"
#include "core/status/Battle.h"
#include "core/status/Story.h"
#include "model/ModelHooks.h"

namespace {

TEST(Chara, GrowsByLevelAndBonus) {
  const struct {
    int64_t lv, hosei;
    int rare;
    int64_t maxHp;
  } cases[] = {{1, 0, 1, 21}, {10, 4, 1, 70}, {100, 0, 1, 516}, {1, 1, 6, 34}, {150, 0, 1, 766}, {1, -5, 1, 21}};
  for (const auto& c : cases) {
    const auto chara = CharaBase::create("Chara00001", c.lv, c.hosei);
    chara->rare = c.rare;
    chara->enh();
    EXPECT_EQ(chara->maxHp, c.maxHp) << c.lv << " +" << c.hosei;
  }
  const auto off = CharaBase::create("Chara00001", 1, 20);
  EXPECT_EQ(off->skills[1]->getEnhedPPMax(), 50);
  off->isDisableHosei = true;
  off->enh();
  EXPECT_EQ(off->maxHp, 21);
  EXPECT_EQ(off->skills[1]->getEnhedPPMax(), 16);
  EXPECT_EQ(off->getRecordStatusText(), "タビー Lv.1<color=grey> (+20)</color>");
}

TEST(Chara, LearnsOneLevelAtATime) {
  const auto chara = CharaBase::create("Chara00001", 5);
  EXPECT_FALSE(chara->addExp(249));
  EXPECT_TRUE(chara->addExp(1'000'000));
  EXPECT_EQ(chara->lv, 6);
  EXPECT_EQ(chara->exp, 0);
  const int64_t hp = chara->hp;
  chara->levelTo(100);
  EXPECT_EQ(chara->hp, hp);
  EXPECT_FALSE(chara->addExp(1));
  EXPECT_EQ(chara->exp, 0);
}

TEST(Chara, GivesExperienceInTheAdventureOnly) {
  const auto chara = CharaBase::create("Chara00001", 10);
  chara->enemyExpPar = 1000;
  const auto given = [&](int mode) {
    CommonStatus::battleMode = mode;
    return chara->getEnemyExp();
  };
  EXPECT_EQ(given(CommonStatus::BATTLE_MODE_YASEI), 2000);
  EXPECT_EQ(given(CommonStatus::BATTLE_MODE_TAISEN), 200);
  EXPECT_EQ(given(CommonStatus::BATTLE_MODE_TESTING), 0);
  CommonStatus::setStoryMode(CommonStatus::StoryMode::EventStory);
  EXPECT_EQ(given(CommonStatus::BATTLE_MODE_YASEI), 0);
  CommonStatus::setStoryMode(CommonStatus::StoryMode::Bouken);
  CommonStatus::battleMode = CommonStatus::BATTLE_MODE_TAISEN;
}

TEST(Chara, ItemsCountInTheirOrder) {
  const auto chara = CharaBase::create("Chara00001");
  const auto item = [&](const char* name, int kind, int64_t enhStr, int64_t parStr) {
    auto made = ItemBase::create(name, 1);
    made->mochimonoType = kind;
    made->enhStr = enhStr;
    made->parStr = parStr;
    made->enhSpd = 0;
    chara->items.push_back(made);
  };
  chara->baseStr = 50;
  item("Item01008", MOCHIMONOTYPE_BUKI, 10, 0);
  item("Item01014", MOCHIMONOTYPE_OTHER, 0, 20);
  chara->disabledItems = {chara->items.back()};
  chara->items.pop_back();
  chara->enh();
  EXPECT_EQ(chara->str, 70);
  EXPECT_EQ(chara->items[0]->className, "Item01014");
}

TEST(Chara, ShowsThePictureOfItsState) {
  const auto chara = CharaBase::create("Chara00001");
  chara->hensin1AAName = "一";
  chara->hensin2AAName = "二";
  EXPECT_EQ(chara->getImagePath(), "AA/タビー");
  chara->hensin1Cnt = 1;
  EXPECT_EQ(chara->getImagePath(), "AA/一");
  chara->hensin2Cnt = 2;
  EXPECT_EQ(chara->getImagePath(), "AA/二");
  chara->baseName = "もと";
  chara->initStatus();
  EXPECT_EQ(chara->name, "もと");
  EXPECT_EQ(chara->getImagePath(), "AA/もと");
}

TEST(Chara, DropsByChanceAndWeight) {
  const auto chara = CharaBase::create("Chara00001");
  chara->itemDrop = {};
  EXPECT_FALSE(chara->itemDrop.getItem());
  const auto a = ItemBase::create("Item00050", 1), b = ItemBase::create("Item10001", 1);
  chara->itemDrop.addItem(*a, 3);
  chara->itemDrop.addItem(*b, 1);
  chara->itemDrop.addItem(*b, 0);
  EXPECT_EQ(chara->itemDrop.getItemClassNames().size(), 4u);
  random::seed(1);
  int drops = 0, ofA = 0;
  for (int i = 0; i < 2000; i++)
    if (const auto drop = chara->dropItemCheck()) drops++, ofA += drop->className == "Item00050";
  EXPECT_NEAR(drops, 2000 * 25 / 99, 80);
  EXPECT_NEAR(ofA, drops * 3 / 4, 50);
  chara->beforeHiUseSkill = SkillBase::create("Skill00000");
  chara->dropItemPar = 100;
  EXPECT_FALSE(chara->dropItemCheck());
}

TEST(Item, RefinementRaisesWhatIsPositive) {
  const struct {
    int64_t hosei, bonus;
  } cases[] = {{0, 0}, {1, 6}, {20, 30}, {100, 92}, {150, 92}, {250, 104}, {500, 114}, {-3, 0}};
  const auto item = ItemBase::create("Item01008", 1);
  item->rare = 3;
  for (const auto& c : cases) {
    item->hosei = c.hosei;
    item->enh();
    EXPECT_EQ(item->enhStr, 15 + c.bonus) << c.hosei;
    EXPECT_EQ(item->enhSpd, -5);
    EXPECT_EQ(item->enhHp, 0);
  }
  item->hosei = 1;
  item->enh();
  EXPECT_EQ(item->getListSetsumei(), "コスト5 力21 速さ-5 力5% ");
  EXPECT_EQ(item->getHoseiText(), " (+1) ");
  EXPECT_EQ(item->getImagePath(), "Item/武器/鉄の剣");
  item->isEventItem = true;
  EXPECT_EQ(item->getHoseiStatus(), 0);
  EXPECT_EQ(ItemBase::create("Item01087", 2)->getRomGaiyouText(), "ダブルサンダー　コスト10　x2");
  EXPECT_EQ(ItemBase::create("Item01087", 2)->getImagePath(), "Item/S-ROM/S-ROM");
}

}  // namespace
