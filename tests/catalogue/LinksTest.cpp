/*
 * Checks that the names catalogue rows use to point at one another lead to rows that exist. One
 * test walks skills, items, creatures, recipes, shop goods, shops and encounters, looks up the
 * names in each row and gathers a line of text for each failure, so a single run lists all the
 * broken links. Skills and items must also point back at each other. Items and creatures are
 * created as well, because their save group is read from the object and not from the row.
 */
#include <gtest/gtest.h>

#include "catalogue/Catalogue.h"
#include "catalogue/encounters/Encounters.h"
#include "catalogue/recipes/Recipes.h"
#include "catalogue/shop/Shop.h"
#include "save/SaveGroups.h"

namespace {

/// Names that rows refer to but that have no row.
struct Missing {
  std::string text;

  template <class Row>
  const Row* need(Name user, Name name) {
    const Row* row = catalogue::findRow<Row>(name);
    // An empty name means no link, so it gives null without a complaint; callers must test the
    // result before using it.
    if (!row && !name.empty()) text += user + " names " + name + "\n";
    return row;
  }
};

TEST(Links, EveryNameInARowExists) {
  Missing missing;
  // A skill's item must name the same skill in repSkillClassName. The item loop checks the other
  // way round, so a one-sided link is caught from either end.
  for (const auto* row : catalogue::allRows<SkillRow>())
    if (const auto* rom = missing.need<ItemRow>(row->className, row->data.sRomClassName);
        rom && rom->data.repSkillClassName != row->className)
      missing.text += rom->className + " does not teach " + row->className + "\n";
  for (const auto* row : catalogue::allRows<ItemRow>()) {
    missing.need<SkillRow>(row->className, row->data.skillClassName);
    missing.need<SkillRow>(row->className, row->data.addSkillClassName);
    if (const auto* move = missing.need<SkillRow>(row->className, row->data.repSkillClassName);
        move && move->data.sRomClassName != row->className)
      missing.text += move->className + " does not name " + row->className + "\n";
    for (const Name& chara : row->data.soubiOnlyClassNames) missing.need<CharaRow>(row->className, chara);
    EXPECT_TRUE(save::findGroup(ItemBase::create(row->className, 1)->saveGroup)) << row->className;
  }
  for (const auto* row : catalogue::allRows<CharaRow>()) {
    for (const Name& move : row->data.skills) missing.need<SkillRow>(row->className, move);
    missing.need<PassiveSkillRow>(row->className, row->data.passiveSkill);
    for (const auto& drop : row->data.itemDrop) missing.need<ItemRow>(row->className, drop.itemClassName);
    for (const auto& picture : row->data.customImages) missing.need<ItemRow>(row->className, picture.itemClassName);
    const auto chara = CharaBase::create(row->className);
    EXPECT_TRUE(save::findGroup(chara->saveGroup)) << row->className;
  }
  for (const auto* row : catalogue::allRows<RecipeRow>()) {
    missing.need<ItemRow>(row->className, row->item.itemClassName);
    for (const auto& material : row->needMaterials) missing.need<ItemRow>(row->className, material.itemClassName);
  }
  for (const auto* row : catalogue::allRows<ShopItemRow>())
    missing.need<ItemRow>(row->className, row->item.itemClassName);
  for (const auto* row : catalogue::allRows<ShopRow>())
    for (const Name& product : row->shopItems) missing.need<ShopItemRow>(row->className, product);
  for (const auto* row : catalogue::allRows<EncountRow>())
    for (const auto& group : row->charas) missing.need<CharaRow>(row->className, group.charaClassName);
  // Comparing with an empty string makes a failure print the gathered lines.
  EXPECT_EQ(missing.text, "");
}

}  // namespace
