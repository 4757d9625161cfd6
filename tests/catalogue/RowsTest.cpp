/*
 * Creates moves, creatures, items and abilities by name and checks that the objects carry the
 * expected values. It also covers the links between an item and its move, and names that have no
 * row.
 */
#include <gtest/gtest.h>

#include "catalogue/Catalogue.h"
#include "drive/LoggedErrors.h"

namespace {

TEST(Rows, EachHolderHasAMoveOfItsOwn) {
  const auto a = SkillBase::create("Skill00003"), b = SkillBase::create("Skill00003");
  ASSERT_TRUE(a && b);
  EXPECT_EQ(a->name, "ひざげり");
  EXPECT_EQ(a->pp, 15);
  // Changes one move only; if the two shared their data, b would show 3 and 1 below.
  a->pp = 3;
  a->power = 1;
  EXPECT_EQ(b->pp, 15);
  EXPECT_EQ(b->power, 50);
}

TEST(Rows, ANewCreatureHasItsStatsMovesAndFullHp) {
  const auto chara = CharaBase::create("Chara00001", 10);
  ASSERT_TRUE(chara);
  EXPECT_EQ(chara->hp, 66);
  EXPECT_EQ(chara->str, 39);
  EXPECT_EQ(chara->mdf, 36);
  EXPECT_EQ(chara->nextExp, 1000);
  EXPECT_EQ(chara->saveGroup, 10000);
  ASSERT_EQ(chara->skills.size(), 2u);
  EXPECT_EQ(chara->skills[1]->className, "Skill00036");
  EXPECT_EQ(chara->passiveSkill->name(), "主人公補正");
  EXPECT_EQ(CharaBase::create("Chara00001", 1, 5)->maxHp, 26);
}

TEST(Rows, AnItemBringsItsMoves) {
  const auto sword = ItemBase::create("Item01008", 1);
  ASSERT_TRUE(sword && sword->addSkill);
  // The move reaches its item through lock(), so the item must still be held when the link is
  // followed.
  EXPECT_EQ(sword->addSkill->skillAddItem.lock(), sword);
  EXPECT_EQ(sword->saveGroup, 500050);
  const auto drink = ItemBase::create("Item00050", 3);
  ASSERT_TRUE(drink && drink->skill);
  EXPECT_EQ(drink->skill->power, 50);
}

TEST(Rows, UnknownNamesGiveNothing) {
  const ExpectedError expected("there is no ");
  EXPECT_FALSE(SkillBase::create("Skill00574"));
  EXPECT_FALSE(CharaBase::create("", 1, 0));
  EXPECT_FALSE(ItemBase::create("Skill00001", 1));
}

TEST(Rows, ClassesAreFoundByTheirOwnNames) {
  const auto ability = PassiveSkillBase::create("PassiveSkill00086");
  const auto chara = CharaBase::create("Chara00001");
  ability->initPassiveStatus(*chara);
  EXPECT_EQ(ability->name(), "もこもこボディ");
  // Set after initPassiveStatus(), so the name has to follow the creature's present state and
  // can't be fixed at that call.
  chara->ail = AIL_SEKIKA;
  EXPECT_EQ(ability->name(), "かたかたボディ");
}

}  // namespace
