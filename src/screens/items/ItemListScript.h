#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "menu/ListKit.h"
#include "model/ItemBase.h"

/// The owned items, one kind at a time, with the buttons that use and equip them: the object "ItemList" of the scene
/// "Item".
class ItemListScript : public OrvithMonoBehaviour {
public:
  using Item = std::shared_ptr<ItemBase>;

  static constexpr int FILTER_TYPE_MATERIAL = 0, FILTER_TYPE_SYOUHI = 1;
  static constexpr int FILTER_TYPE_MOCHIMONO_BUKI = 10, FILTER_TYPE_MOCHIMONO_BOUGU = 11,
                       FILTER_TYPE_MOCHIMONO_OTHER = 12;
  static constexpr int FILTER_TYPE_ROM_1 = 20, FILTER_TYPE_ROM_2 = 21, FILTER_TYPE_ROM_3 = 22, FILTER_TYPE_ROM_4 = 23;
  static constexpr int FILTER_TYPE_SONOTA = 30;
  static inline int fiileterType = FILTER_TYPE_MATERIAL;

  Ref<GameObject> filterButtons;
  /// Equipment and cartridges need higher rows than the rest; one of the two lists is shown.
  Ref<lists::RecyclingList> lowRows, highRows;

  /// Updates the list where the scene has one.
  static void refresh();

  void updateList();
  void pushFilterButton(int typeNum);
  void useButtonPush(const Item& item);
  void execSyouhi(const Item& item);
  void soubiButtonPush(const Item& item);

  void started() override;

private:
  void fillRow(GameObject& row, const Item& item);
};
