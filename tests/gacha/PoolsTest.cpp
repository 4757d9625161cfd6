#include <gtest/gtest.h>

#include "engine/Numbers.h"
#include "gacha/GachaPools.h"

namespace {

using namespace gacha;

TEST(GachaPools, HoldSoManyEntriesOfEachRarityWithTheRarestFirst) {
  const struct {
    const Pool& pool;
    std::array<int, 7> counts;  // from rarity 7 down
  } cases[] = {
      {getLotGachaCharas(CharaGachaType::Nomal), {36, 40, 55, 58, 65, 75, 93}},
      {getLotGachaCharas(CharaGachaType::Kamikourin), {14, 12, 55, 58, 65, 75, 93}},
      {getLotGachaCharas(CharaGachaType::NewFacePickup), {45, 49, 82, 76, 92, 84, 102}},
      {getLotGachaItems(), {22, 41, 37, 29, 31, 34, 40}},
  };
  for (const auto& [pool, counts] : cases) {
    std::array<int, 7> found{};
    for (const Entry& entry : pool) found.at(7 - entry.rare)++;
    EXPECT_EQ(found, counts);
    EXPECT_TRUE(std::ranges::is_sorted(pool, std::greater(), &Entry::rare));
  }
  EXPECT_EQ(std::ranges::count(cases[2].pool, "Chara00466", &Entry::className), 10);
  EXPECT_EQ(std::ranges::count(cases[1].pool, "Chara00400", &Entry::className), 1);
  EXPECT_EQ(std::ranges::count(cases[0].pool, "Chara00400", &Entry::className), 0);
}

TEST(GachaPools, RollsFallIntoTheirBands) {
  const struct {
    Lot lot;
    int roll, rare;
  } cases[] = {{Lot::Ordinary, 1, 1},    {Lot::Ordinary, 3600, 1}, {Lot::Ordinary, 3601, 2}, {Lot::Ordinary, 6001, 3},
               {Lot::Ordinary, 7801, 4}, {Lot::Ordinary, 9001, 5}, {Lot::Ordinary, 9900, 6}, {Lot::Ordinary, 9901, 7},
               {Lot::Tenth, 1, 5},       {Lot::Tenth, 7000, 5},    {Lot::Tenth, 9500, 6},    {Lot::Tenth, 9501, 7}};
  for (const auto& [lot, roll, rare] : cases) EXPECT_EQ(rarityOf(roll, lot), rare) << roll;
}

TEST(GachaPools, EveryEntryCanBeDrawn) {
  engine::random::seed(1);
  const Pool pool = {{"a", "", 7}, {"b", "", 7}, {"c", "", 6}, {"d", "", 5}, {"e", "", 5}, {"f", "", 1}};
  std::set<std::string> drawn;
  for (int i = 0; i < 300; i++) drawn.insert(rareLot(pool, Lot::Tenth).className);
  EXPECT_EQ(drawn, (std::set<std::string>{"a", "b", "c", "d", "e"}));
}

}  // namespace
