#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/ui/Button.h"

class ActionFieldPlayerScript;
class FieldButtonsScript;
class ItemBase;

/// The row of equipment, "FieldCommon/SoubiShortcut": a tap puts an item on its button.
class ActionFieldShortcutButtonsScript : public OrvithMonoBehaviour {
public:
  /// A page. Its page buttons take the places of its first and last item buttons.
  struct ShortcutButtonSlot {
    Ref<GameObject> parent;
    std::vector<Ref<Button>> shortcutButtons;
    Ref<Button> slotPrevButton, slotNextButton;
  };

  /// Under "PlayingBoad", or else "Boad". Nothing without either, or while a stage is being edited.
  static Ref<ActionFieldShortcutButtonsScript> create();
  /// For events that have changed the player's equipment.
  static void StaticRefresh();

  /// Whoever created it.
  Ref<ActionFieldPlayerScript> afps;
  Ref<FieldButtonsScript> fbs;
  int NowSlotIndex = 0;
  std::vector<ShortcutButtonSlot> shortcutButtonSlots;

  void refreshAll();
  void PushSlotButton(int slotIndex);

private:
  using Item = std::shared_ptr<ItemBase>;
  int sousaType() const;
  std::vector<Item> listedItems() const;
  /// Returns the item buttons that are left, in order.
  std::vector<Ref<Button>> layOutPages(int itemCount);
  void fill(Button& button, const Item& item);
  void equip(const Item& item);
};
