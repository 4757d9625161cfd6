/*
 * Crafts items through the recipe popup and checks what is taken and what is given. A craft runs
 * in two halves: the materials are taken and saved first, and the product arrives only when the
 * upload hook calls back. The tests use that gap to stop a craft halfway and let the next opening
 * of the screen finish it. The hook is global, so the fixture puts it back after each test.
 */
#include "catalogue/Catalogue.h"
#include "catalogue/recipes/RecipeBase.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "menu/ScreenKit.h"
#include "model/ModelHooks.h"
#include "save/SaveManager.h"
#include "screens/MenuTest.h"
#include "screens/items/GouseiPopupScript.h"

namespace {

class Gousei : public MenuTest {
protected:
  // A test may leave a lambda in the hook that refers to its own local variables, so it must not
  // outlive the test.
  ~Gousei() override { modelHooks.saveUserDataNoIshi = upload_; }

  void openRecipe(const RecipeRow& row) {
    // The recipe is set before any frame runs, so the popup's first frames already find it.
    screens::openPopup("ItemGousei/GouseiPopup")->get<GouseiPopupScript>()->recipe = std::make_shared<RecipeBase>(row);
    driver.frames(10);
  }
  void craft() {
    driver.press("GouseiButton");
    driver.press("YesNoPopupYesButton");
  }
  void giveCiderMaterials() {
    give("Item10005", 3);
    give("Item10102", 1);
    give("Item10101", 1);
  }

private:
  // Initialised after the MenuTest constructor, so it holds the hook as the game's start-up left
  // it.
  decltype(modelHooks.saveUserDataNoIshi) upload_ = modelHooks.saveUserDataNoIshi;
};

TEST_F(Gousei, EveryRecipeNeedsAllItsMaterialsAndMakesItsProduct) {
  open("ItemGousei");
  const auto rows = catalogue::allRows<RecipeRow>();
  ASSERT_FALSE(rows.empty());
  for (const RecipeRow* row : rows) {
    SCOPED_TRACE(std::string(row->className));
    // The last material is given one short, found by its address. For needs of 3, 1 and 1 the
    // first round gives 3, 1 and 0, which must keep the button blocked.
    const ItemCount& last = *std::rbegin(row->needMaterials);
    for (const ItemCount& material : row->needMaterials)
      give(material.itemClassName, material.num - (&material == &last ? 1 : 0));
    openRecipe(*row);
    EXPECT_EQ(driver.text("GouseiButton"), "材料不足");
    EXPECT_THROW(driver.press("GouseiButton"), DriveError);

    give(last.itemClassName, 1);
    World::any<GouseiPopupScript>()->updateList();
    EXPECT_EQ(faults(), "");
    const auto product = ItemBase::create(row->item.itemClassName, 1);
    const int64_t before = owned(product->className);
    craft();
    acknowledge(product->name + " が完成した！");
    // Equipment stays at one piece, as a second one refines the first. Other products add up over
    // the recipes.
    EXPECT_EQ(owned(product->className), product->itemType == ITEM_TYPE_MOCHIMONO ? 1 : before + row->item.num);
    // Possessions carry over from recipe to recipe, so a product that is also a later recipe's
    // material would upset these counts.
    for (const ItemCount& material : row->needMaterials) EXPECT_EQ(owned(material.itemClassName), 0);
    EXPECT_EQ(driver.text("GouseiButton"), "材料不足");
    driver.press("CloseButton");
  }
  // The sword that every player starts with was refined instead.
  EXPECT_EQ(CommonStatus::itemBox->fiindItemForClassName("Item01008")->hosei, 1);
}

TEST_F(Gousei, TheTabsListEveryRecipeAndOpenOnTheFirst) {
  open("ItemGousei");
  int listed = 0;
  for (int rare = 1; rare <= 7; rare++) {
    driver.press(fmt::format("TypeRare{}", rare));
    listed += World::find("RecipeList")->get<ScrollList>()->count();
    EXPECT_EQ(faults(), "");
  }
  EXPECT_EQ(listed, 43);
  open("ItemGousei");
  EXPECT_TRUE(texts("ItemText").starts_with("ストロベリーサイダー x10|解毒草 x5|殺虫剤 x5")) << texts("ItemText");
}

TEST_F(Gousei, DecliningConsumesNothing) {
  giveCiderMaterials();
  open("ItemGousei");
  driver.press("RecipeButton");
  driver.press("GouseiButton");
  driver.press("YesNoPopupNoButton");
  EXPECT_EQ(texts("MaterialText"),
            "ピンクマテリアル\n必要 x3\n所持 x3|いちご\n必要 x1\n所持 x1|Milli-Q\n必要 x1\n所持 x1");
  // The screen is opened again because an opening would finish a craft that had been recorded; the
  // 3 are the player's first ones.
  open("ItemGousei");
  EXPECT_EQ(owned("Item00050"), 3);
}

TEST_F(Gousei, ACraftInterruptedDuringTheUploadIsFinishedOnceAtTheNextOpening) {
  std::function<void()> finishUpload;
  // Keeps the callback instead of calling it, which holds the craft between its two halves.
  modelHooks.saveUserDataNoIshi = [&](std::function<void()> saved) { finishUpload = std::move(saved); };
  giveCiderMaterials();
  open("ItemGousei");
  driver.press("RecipeButton");
  craft();
  EXPECT_EQ(owned("Item10005"), 0);
  EXPECT_EQ(owned("Item00050"), 3);

  // Only what is in the files is left.
  finishUpload = {};
  SaveManager::forgetStores();
  CommonStatus::itemBox->loadItems();
  // Cleared so that the check further down proves that finishing the craft sets it.
  CommonStatus::afterSave_AutoSaveUserData = false;
  open("ItemGousei");
  EXPECT_EQ(owned("Item00050"), 3);
  ASSERT_TRUE(finishUpload);
  // The callback is taken out before it runs, so that finishUpload is empty afterwards and a
  // further upload would show. The craft adds 10 to the 3 owned.
  std::exchange(finishUpload, {})();
  acknowledge("ストロベリーサイダー が完成した！");
  EXPECT_EQ(owned("Item00050"), 13);
  EXPECT_EQ(owned("Item10005"), 0);
  EXPECT_TRUE(CommonStatus::afterSave_AutoSaveUserData);

  // With the stores read from the files again, no upload is asked for: the record of the open
  // craft is gone from there too.
  SaveManager::forgetStores();
  open("ItemGousei");
  EXPECT_FALSE(finishUpload);
}

}  // namespace
