/*
 * Checks what creatures get when they are created from their rows: the save group, the numbers at
 * high levels, the picture that fits their items, and the variant for one platform. The last test
 * hands rows of its own to the catalogue's checks and expects complaints for missing drawings and
 * for a number without a save group.
 */
#include <gtest/gtest.h>

#include "catalogue/Catalogue.h"
#include "catalogue/Checks.h"
#include "core/status/Version.h"

namespace {

TEST(Creatures, AreSavedInGroupsOfTwenty) {
  // A group is named after its first member plus 10000, so Chara00469 is in 10461. The first group
  // is 10000, and Chara10100 and Chara10101 both fall into 20001.
  const std::pair<const char*, int> cases[] = {{"Chara00020", 10000}, {"Chara00021", 10021}, {"Chara00040", 10021},
                                               {"Chara00469", 10461}, {"Chara10020", 20001}, {"Chara10021", 20021},
                                               {"Chara10100", 20001}, {"Chara10101", 20001}, {"Chara90001", 90001}};
  for (const auto& [name, group] : cases) EXPECT_EQ(CharaBase::create(name)->saveGroup, group) << name;
}

TEST(Creatures, GrowBeyondTheLastLevel) {
  const auto chara = CharaBase::create("Chara10009", 200);
  EXPECT_EQ(chara->maxHp, 2468);
  EXPECT_EQ(chara->mgc, 1412);
}

TEST(Creatures, ShowWhatTheyHold) {
  const struct {
    const char* chara;
    std::vector<Name> items;
    const char* expected;
  } cases[] = {{"Chara00469", {}, "AA/ビニールプール娘"},
               {"Chara00469", {"Item00113", "Item00111"}, "AA/ビニールプール娘_2"},
               {"Chara00469", {"Item00113"}, "AA/ビニールプール娘_3"},
               {"Chara00461", {"Item01008", "Item01247"}, "AA/やめなよ_2刀流"},
               {"Chara00085", {"Item01247"}, "AA/やる夫"}};
  for (const auto& c : cases) {
    const auto chara = CharaBase::create(c.chara);
    // Only the class name is filled in, so the picture can depend on nothing else about the item.
    for (const Name& held : c.items)
      chara->items.push_back(std::make_shared<ItemBase>()), chara->items.back()->className = held;
    EXPECT_EQ(chara->getImagePath(), c.expected);
  }
}

TEST(Creatures, SomeHaveOtherNamesAndPicturesOnIphones) {
  // The platform is read while the creature is created. It is put back before the second one is
  // made, and the first keeps its own picture.
  const std::string before = std::exchange(CommonStatus::platform, CommonStatus::PLATFORM_IPHONE);
  const auto there = CharaBase::create("Chara00240");
  CommonStatus::platform = before;
  const auto here = CharaBase::create("Chara00240");
  EXPECT_EQ(there->getImagePath(), "AA/ｿﾌﾄ");
  EXPECT_EQ(here->getImagePath(), "AA/ｳﾝｺｰ");
  EXPECT_EQ(there->race, here->race);
}

TEST(Creatures, WithoutADrawingOrASaveGroupAreRefused) {
  // These rows exist only here. `bare` names a second picture for its other shape, so two drawings
  // are reported missing.
  static constexpr CharaRow drawn{"Chara00470", "タビー"}, bare{"Chara00471", "名無し", {.hensin1AAName = "名無し２"}},
      beyond{"Chara00501", "タビー"};
  EXPECT_EQ(catalogue::missingPictures(drawn), std::vector<std::string>{});
  EXPECT_EQ(catalogue::missingPictures(bare),
            (std::vector<std::string>{"Chara00471 has no picture: draw assets/art/creatures/名無し.txt",
                                      "Chara00471 has no picture: draw assets/art/creatures/名無し２.txt"}));
  EXPECT_NO_THROW(catalogue::checkSaveGroup(drawn));
  EXPECT_THROW(catalogue::checkSaveGroup(beyond), std::logic_error);
}

}  // namespace
