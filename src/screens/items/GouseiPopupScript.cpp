/*
 * Shows one recipe and carries out its craft in two steps that survive an interruption. Confirming
 * takes the materials and notes the recipe in the same exchange; after the upload a second
 * exchange adds the product and clears the note. If the game ends between the two, the noted
 * recipe is looked up later and only the second step runs. Each delivery rebuilds the popup if it
 * is still open, so the counts and the button match what is left.
 */
#include "screens/items/GouseiPopupScript.h"

#include "catalogue/Catalogue.h"
#include "core/CommonFunc.h"
#include "core/SavedValue.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/ItemBox.h"
#include "model/ModelHooks.h"
#include "screens/items/ItemScreen.h"

namespace {

/// The recipe whose product is still owed.
constexpr SavedValue<std::string> pendingCraft{"PendingGouseiRecipe", "", SG_ITEM};

// Gives 0 for a material that isn't owned, and also while there is no item box.
int64_t ownedCount(const ItemBase& material) {
  const auto owned = CommonStatus::itemBox ? CommonStatus::itemBox->fiindItemForClassName(material.className) : nullptr;
  return owned ? owned->num : 0;
}

void playResultSound(int rare) {
  if (rare < 3)
    AudioScript::startSE_gachaResult1();
  else if (rare < 5)
    AudioScript::startSE_gachaResult2();
  else
    AudioScript::startSE_gachaResult3();
}

// The second half of a craft, shared by the button and by the completion of an interrupted one.
// The callback holds its own pointer to the product, so the recipe it came from may be gone by
// then.
void uploadAndDeliver(const std::shared_ptr<ItemBase>& product, const Ref<GouseiPopupScript>& popup) {
  screen::saved(modelHooks.saveUserDataNoIshi, [product, popup] {
    // Product and cleared note go into one exchange. Split in two, an interruption between them
    // could deliver twice or not at all.
    CommonStatus::itemBox->exchange({{product->className, product->num}}, {pendingCraft.key, ""});
    // The popup is empty when an interrupted craft is completed, and may have been closed during
    // the upload.
    if (popup) popup->updateList();
    playResultSound(product->rare);
    TojiruPopupScript::create(product->name + " が完成した！");
    CommonStatus::PreparationAfterAutoSave();
  });
}

}  // namespace

void GouseiPopupScript::started() {
  // The opener assigns the recipe only after the template has been built, so the check can't be
  // made in the builder.
  if (!recipe) throw std::logic_error("no recipe is chosen");
  init();
}

void GouseiPopupScript::init() {
  const ItemBase& item = *recipe->item;
  popupTitleText->text = item.name + " のレシピ";
  itemScreen::fillRecord(*product, item, itemScreen::nameAndCount(item), itemScreen::productText(item), false);
  // Must run before the button is set up, because the rows decide whether the craft is possible.
  createRecords(recipe->needMaterials);
  gouseiButton->interactable = gouseiable;
  gouseiButtonText->text = gouseiable ? "合成！" : "材料不足";
}

void GouseiPopupScript::createRecords(const std::vector<std::shared_ptr<ItemBase>>& needMaterials) {
  // Starts from true on every rebuild, and a single short material turns it false: with 3 needed
  // and 2 owned the button is locked, whatever the other rows say. A recipe without materials
  // stays craftable.
  gouseiable = true;
  for (const auto& material : needMaterials) createRecord(*material);
}

void GouseiPopupScript::createRecord(const ItemBase& needMaterial) {
  const auto row = CommonFunc::createPrefab(materialList, "ItemGousei/MaterialRecord");
  const int64_t owned = ownedCount(needMaterial);
  const bool isEnough = owned >= needMaterial.num;
  if (!isEnough) gouseiable = false;
  row->child("MaterialImage")->get<Image>()->sprite = CommonFunc::getSprite(needMaterial.getImagePath());
  row->child("Mark")->get<Image>()->sprite = sprites::get(isEnough ? "Icon/check" : "Icon/cross");
  screens::textOf(*row, "MaterialText")->text =
      needMaterial.name + fmt::format("\n必要 x{}\n所持 x{}", needMaterial.num, owned);
}

void GouseiPopupScript::updateList() {
  // Building the rows only appends, so the old ones have to go first. The empty places belong to
  // another grid and stay.
  CommonFunc::DestroyChildren(materialList);
  init();
}

void GouseiPopupScript::pushGouseiButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Submit1();
  YesNoPopupScript::create("材料を消費して合成します\nよろしいですか？", [self = Ref(this)] { self->gouseiExec(); });
}

void GouseiPopupScript::gouseiExec() {
  std::vector<ItemBox::Change> materials;
  // Negative counts take items away: a need of 3 becomes a change of -3.
  for (const auto& material : recipe->needMaterials) materials.push_back({material->className, -material->num});
  // Notes the recipe together with the loss of the materials, before the upload starts. From here
  // on the product is owed.
  CommonStatus::itemBox->exchange(materials, {pendingCraft.key, recipe->className});
  uploadAndDeliver(recipe->item, this);
}

void GouseiPopupScript::finishPendingCraft() {
  const RecipeRow* row = catalogue::findRow<RecipeRow>(pendingCraft.load());
  // A note that matches no recipe yields no row, and then nothing is delivered. The materials were
  // already taken, so they aren't touched again.
  if (row && CommonStatus::itemBox) uploadAndDeliver(RecipeBase(*row).item, {});
}

void GouseiPopupScript::pushCloseButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Modoru1();
  object().destroy();
}

namespace {

/// Room for six materials; no recipe has more than five.
Ref<GameObject> addMaterialGrid(look::Parent window, const char* name) {
  // The size fits two columns and three rows exactly: 2 * 402 + 12 = 816 wide and 3 * 144 + 2 * 12
  // = 456 high.
  const auto object = look::group(window, name, {0, -114, 816, 456});
  const auto grid = object->add<Grid>();
  grid->cell = {402, 144};
  grid->spacing = {12, 12};
  grid->columns = 2;
  grid->fits = false;
  return object;
}

const DefineTemplate popup("ItemGousei/GouseiPopup", [](GameObject& root) {
  const auto script = root.add<GouseiPopupScript>();
  const auto window = look::popup(root, "GouseiWindow", {0, 0, 880, 1020}, "アイテム合成");
  script->popupTitleText =
      look::text(window, "PopupTitleText", {0, 420, 780, 60}, "", look::Type::Heading, Align::Center);
  script->product = look::group(window, "Product", {0, 274, 0, 0});
  // The record is 860 wide, which leaves about 817 inside the window's 880.
  script->product->setScale({0.95f, 0.95f, 1});
  itemScreen::asRecord(*script->product, 200);

  look::text(window, "MaterialLabel", {0, 140, 790, 40}, "材料", look::Type::Small)->color = palette::gold;
  // Both grids have the same geometry, so the first material lies on the first place, and unused
  // places remain visible.
  const auto places = addMaterialGrid(window, "MaterialPlaces");
  for (int i = 0; i < 6; i++) look::plate(places, "Place", {}, look::Skin::Field)->color.a = 0.6f;
  script->materialList = addMaterialGrid(window, "MaterialList");

  script->gouseiButton = look::button(window, "GouseiButton", {-150, -420, 516, 110}, "", look::Skin::Primary);
  script->gouseiButton->listen(script.get(), &GouseiPopupScript::pushGouseiButton);
  script->gouseiButtonText = screens::textOf(script->gouseiButton->object(), "Text");
  screens::backButton(window, "CloseButton", {268, -420, 280, 110}, "とじる")
      ->listen(script.get(), &GouseiPopupScript::pushCloseButton);
});

const DefineTemplate material("ItemGousei/MaterialRecord", [](GameObject& root) {
  look::asPlate(root, {402, 144});
  look::picture(root, "MaterialImage", {-142, 0, 80, 80}, "");
  const auto text = look::text(root, "MaterialText", {50, 0, 276, 120}, "", look::Type::Small);
  text->color = palette::paper;
  text->wraps = false;
  look::icon(root, "Mark", {162, -36}, "");
});

}  // namespace
