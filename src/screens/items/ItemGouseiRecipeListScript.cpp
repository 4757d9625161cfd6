/*
 * Lists the craftable recipes by the rarity of their products and opens the crafting popup for the
 * chosen one. On start, after the save check, all recipes are read once from the catalogue; each
 * tab then filters and sorts a copy of them. Rows receive their recipe when they are filled and
 * hand it to the popup. Entering the scene also completes a craft that was interrupted earlier.
 */
#include "catalogue/Catalogue.h"
#include "core/CommonFunc.h"
#include "menu/AudioScript.h"
#include "menu/ListKit.h"
#include "menu/ScreenKit.h"
#include "screens/items/GouseiPopupScript.h"
#include "screens/items/ItemScreen.h"

// The scene "ItemGousei".

namespace {

using Recipe = std::shared_ptr<const RecipeBase>;

class ItemGouseiRecipeRecordScript : public OrvithMonoBehaviour {
public:
  Recipe recipe;

  void updateRecord() {
    const ItemBase& item = *recipe->item;
    itemScreen::fillRecord(object(), item, itemScreen::nameAndCount(item), itemScreen::productText(item), true);
  }
  void pushGouseiButton() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Submit1();
    // The popup reads its recipe when it starts, so it has to be assigned here, directly after
    // opening.
    screens::openPopup("ItemGousei/GouseiPopup")->get<GouseiPopupScript>()->recipe = recipe;
  }
};

/// The recipes, with one tab for each rarity of the product.
class ItemGouseiRecipeListScript : public OrvithMonoBehaviour {
public:
  static constexpr int FILTER_TPYE_RARE1 = 1, FILTER_TPYE_RARE7 = 7;
  // Static, so it outlives the scene; the start sets it back to the first tab.
  static inline int fiileterType = FILTER_TPYE_RARE1;
  static std::string buttonName(int rare) { return fmt::format("TypeRare{}", rare); }

  std::vector<Recipe> recipes, viewList;
  Ref<GameObject> filterButtons;

  void initRecipes() {
    // Appends without clearing, so a second call would list every recipe twice.
    for (const RecipeRow* row : catalogue::allRows<RecipeRow>()) recipes.push_back(std::make_shared<RecipeBase>(*row));
  }

  void updateList() {
    lists::markChosen(filterButtons, buttonName(fiileterType));
    viewList = recipes;
    // Hidden recipes drop out of every tab, and so does a product whose rarity lies outside 1 to
    // 7, since no tab asks for it.
    std::erase_if(viewList, [](const Recipe& one) { return one->item->rare != fiileterType || one->listInvisible; });
    // Compares as text, not by number: a name ending in 10 comes before the same name ending in 9.
    std::ranges::sort(viewList, {}, [](const Recipe& one) { return std::string_view(one->className); });
    const auto fill = [this](GameObject& row, int index) {
      const auto record = row.get<ItemGouseiRecipeRecordScript>();
      // Set together with the drawing, so that the button opens the recipe the row shows at the
      // moment.
      record->recipe = viewList.at(size_t(index));
      record->updateRecord();
    };
    get<lists::RecyclingList>()->show(viewList.size(), fill, fiileterType);
  }

  void filterButtonPushTypeRare(int rare) {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_Submit1();
    fiileterType = rare;
    updateList();
  }

  void started() override {
    screens::afterSaveCheck(*this, [this] {
      initRecipes();
      fiileterType = FILTER_TPYE_RARE1;
      updateList();
      // Runs after the list is filled and without a popup: the upload, the delivery and the
      // message need none.
      GouseiPopupScript::finishPendingCraft();
    });
  }
};

const DefineTemplate record("ItemGousei/RecipeListRecord", [](GameObject& root) {
  itemScreen::asRecord(root, 180);
  itemScreen::addRecordButton(root, "RecipeButton", "レシピ", look::Skin::Normal)
      ->listen(root.add<ItemGouseiRecipeRecordScript>().get(), &ItemGouseiRecipeRecordScript::pushGouseiButton);
});

const DefineScene scene("ItemGousei", [] {
  using List = ItemGouseiRecipeListScript;
  const auto screen = screens::subMenu("アイテム合成", "volcano", "ItemMenu");
  const auto [head, middle] = look::strips(screen.body, {96, 0});
  const auto rows =
      lists::recycling(middle, "RecipeList", {}, "ItemGousei/RecipeListRecord", "このレア度のレシピはありません");
  const auto script = rows->object().add<List>();
  std::vector<lists::BarButton> buttons;
  // Each button captures its own copy of the rarity, because the loop variable is gone when the
  // button is pushed.
  for (int rare = List::FILTER_TPYE_RARE1; rare <= List::FILTER_TPYE_RARE7; rare++)
    buttons.push_back(
        {List::buttonName(rare), fmt::format("★{}", rare), [script, rare] { script->filterButtonPushTypeRare(rare); }});
  script->filterButtons = lists::sortBar(head, "FilterButtons", {0, 0, 860, 96}, buttons, int(buttons.size()));
});

}  // namespace
