#pragma once

#include <functional>

#include "core/FieldMenuItems.h"
#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"
#include "field/CharaChip.h"

class FieldControl;
class FieldMenuPopupScript;

/// One of the popup's two lists: the red items of the jump button, or the yellow ones of the attack button.
class FieldMenu {
public:
  using Item = std::shared_ptr<ItemBase>;
  FieldMenu(FieldMenuPopupScript& fmps, Ref<GameObject> listObj, int actionItemType, int sousaType)
      : fmps(fmps), listObj(std::move(listObj)), actionItemType(actionItemType), sousaType(sousaType) {}

  void updateList();
  void updateCursor();
  Item getSelectItem() const;
  void setSelectItem(const Item& item);
  void refreshHelpImageIcon();
  void pushItemIcon(const Item& item, int selectIndex);

private:
  std::vector<Item> listedItems() const;

  FieldMenuPopupScript& fmps;
  Ref<GameObject> listObj;
  int actionItemType, sousaType;
  std::vector<Ref<GameObject>> icons;
  int beforeItemIndex = 0, selectItemIndex = 0;
};

/// The equipment popup, "FieldMenu/FieldMenuPopup", and the equipment of the process. The four slots are those of
/// `FieldMenuItems`.
class FieldMenuPopupScript : public OrvithMonoBehaviour, public FieldMenuItems {
public:
  using Item = std::shared_ptr<ItemBase>;
  static constexpr int SousaTypeYokoAction = 1, SousaTypeField = 2;
  /// `ItemBase::actionItemType` of the jump button and of the attack button.
  static constexpr int red = 1, yellow = 2;
  /// What a user stage gives the player at its start.
  enum class SoubiType { OriginalAtk_Jump, OriginalAtk, Jump, None };

  /// The equipment held in a user stage.
  static inline std::vector<Item> TempItemList;
  static inline SoubiType FieldCustomSoubiType = SoubiType::OriginalAtk_Jump;

  static void TempItemClear() { TempItemList.clear(); }
  /// Afterwards all four slots hold an item that fits the story mode and the character.
  static void initSelectItems(const FieldControl& fieldControl) { refreshCheck(fieldControl); }
  static void refreshCheck(const FieldControl& fieldControl);
  static Item GetDefaultAttackItem(const FieldControl& fieldControl);
  static Item GetDefaultAttackItem(PlayerChipType chipType);
  /// Sets the side-view slots from `TempItemList`.
  static void InitStartItem_FieldCustom(const FieldControl& player);
  /// The slot of a kind of control and an item type.
  static Item& slot(int sousaType, int actionItemType);
  /// The equipment that the player owns in the adventure, or holds in a user stage.
  static std::vector<Item> carriedItems();
  /// Appends what the character always has outside user stages.
  static void addBasicItems(std::vector<Item>& items, const FieldControl& player);
  /// Drops what doesn't work with a kind of control, and sorts the rest.
  static void keepUsable(std::vector<Item>& items, int sousaType);
  /// Opens the popup under "Boad"; false where there is none.
  static bool open(FieldControl& fc, int sousaType, std::function<void()> endAct);

  int sousaType = 0;
  Ref<FieldControl> fc;
  std::function<void()> endAct;
  Ref<Text> text;
  Ref<GameObject> listObjRed, listObjYellow;
  /// Each is named after the class of the item that it shows.
  Ref<Image> RedHelpImage, YellowHelpImage;

  void ManualConstractor(FieldControl& fieldControl);
  void init();
  void pushCloseButton();
  void pushRedHelpButton() { openHelp(*RedHelpImage); }
  void pushYellowHelpButton() { openHelp(*YellowHelpImage); }

private:
  void openHelp(const Image& slotImage);
  std::vector<std::unique_ptr<FieldMenu>> menus_;
};
