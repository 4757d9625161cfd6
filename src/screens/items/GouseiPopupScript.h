#pragma once

#include "catalogue/recipes/RecipeBase.h"
#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"
#include "engine/ui/Button.h"

/// One recipe with the needed and owned counts of its materials, and the button that crafts it: the template
/// "ItemGousei/GouseiPopup". The opener sets the recipe.
///
/// A craft consumes the materials, uploads the player's data and only then adds the product. In between it is noted in
/// the save, so that ending the game does not lose it.
class GouseiPopupScript : public OrvithMonoBehaviour {
public:
  std::shared_ptr<const RecipeBase> recipe;
  Ref<GameObject> product, materialList;
  Ref<Text> popupTitleText, gouseiButtonText;
  Ref<Button> gouseiButton;
  /// Every material is owned in the needed count.
  bool gouseiable = false;

  void init();
  void updateList();
  void pushGouseiButton();
  void gouseiExec();
  void pushCloseButton();

  /// Completes a craft that was interrupted after its materials were consumed, if there is one.
  static void finishPendingCraft();

  void started() override;

private:
  void createRecords(const std::vector<std::shared_ptr<ItemBase>>& needMaterials);
  void createRecord(const ItemBase& needMaterial);
};
