/*
 * Pins down the draw pools and the step from a roll to a rarity and on to an entry.
 */
#include <gtest/gtest.h>

#include "engine/Numbers.h"
#include "gacha/GachaPools.h"

namespace {

using namespace gacha;

TEST(GachaPools, HaveAllRaritiesWithTheRarestFirst) {
  const Pool &normal = getLotGachaCharas(CharaGachaType::Nomal), &gods = getLotGachaCharas(CharaGachaType::Kamikourin),
             &newFaces = getLotGachaCharas(CharaGachaType::NewFacePickup);
  for (const Pool* pool : {&normal, &gods, &newFaces, &getLotGachaItems()}) {
    for (int rare = 1; rare <= 7; rare++) EXPECT_GT(std::ranges::count(*pool, rare, &Entry::rare), 0) << rare;
    // Descending order, in which equal rarities may stand side by side.
    EXPECT_TRUE(std::ranges::is_sorted(*pool, std::greater(), &Entry::rare));
  }
  for (int rare = 1; rare <= 5; rare++)
    EXPECT_EQ(std::ranges::count(gods, rare, &Entry::rare), std::ranges::count(normal, rare, &Entry::rare)) << rare;
  // An entry may stand in a pool several times; here ten copies of one creature are required.
  EXPECT_EQ(std::ranges::count(newFaces, "Chara00466", &Entry::className), 10);
  EXPECT_EQ(std::ranges::count(gods, "Chara00400", &Entry::className), 1);
  EXPECT_EQ(std::ranges::count(normal, "Chara00400", &Entry::className), 0);
}

// The cases sit on the edges of the bands: an ordinary roll of 3600 still gives rarity 1 and 3601
// gives 2. A Tenth roll starts at rarity 5 even for a roll of 1.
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
  // The pool lacks rarities 2 to 4. "f" must stay undrawn because a Tenth lot gives nothing below
  // 5, while both entries of a shared rarity must turn up.
  const Pool pool = {{"a", "", 7}, {"b", "", 7}, {"c", "", 6}, {"d", "", 5}, {"e", "", 5}, {"f", "", 1}};
  std::set<std::string> drawn;
  for (int i = 0; i < 300; i++) drawn.insert(rareLot(pool, Lot::Tenth).className);
  EXPECT_EQ(drawn, (std::set<std::string>{"a", "b", "c", "d", "e"}));
}

}  // namespace
