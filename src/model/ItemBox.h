#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "model/ItemBase.h"
#include "model/ShopItemBase.h"

/// The player's items, one object for each kind that was ever owned, and the stone wallet.
class ItemBox {
public:
  using Action = std::function<void()>;

  /// Loads what is owned. The count of stones comes with `loadIshiNum`.
  ItemBox();

  std::vector<std::shared_ptr<ItemBase>> items;
  bool initComplete = false;

  void loadItems();
  void loadOwner();
  void addBiginerItem();
  /// Adds to the count; for equipment it refines the owned piece, and the given object gets the new level.
  void addItem(ItemBase& item);
  void updateItem(ItemBase& item);
  struct Change {
    std::string className;
    int64_t num = 0;
  };
  struct Note {
    const char* key;
    std::string value;
  };
  /// Adds items and takes those whose count is negative: all or none, also when the game is killed. The note is a value
  /// of SG_ITEM that changes with them, such as what is still owed. Never in `SaveTogether`: it must be written first.
  void exchange(const std::vector<Change>& changes, const Note& note);
  /// The kind stays known, with a count and level of 0.
  void deleteItem(std::string_view itemClassName);
  /// Whatever its count.
  std::shared_ptr<ItemBase> fiindItemForClassName(std::string_view itemClassName) const;
  bool ExistsItem(std::string_view itemClassName) const;
  /// Regenerates the PP of item moves by elapsed real time.
  void updatePPData();
  void zenkaihukuPP();

  // The stone wallet; its requests are in online/ItemBoxWallet.cpp. The player's row on the server is authoritative:
  // each operation reads it, changes it, and only then updates the local count. After a connection failure the player
  // is told and the step is retried.

  int ishiNum = 0;
  /// A request of the wallet is running.
  bool loading = false;
  bool loadedIshiNum = false;
  int getIshiNum() const { return ishiNum; }
  void loadIshiNum();
  /// Stored in a column of the row in the same write as the new count. A credit whose receipt is there adds nothing.
  struct CreditReceipt {
    std::string column, value;
  };
  /// Adds stones, bought or given.
  void loadIshiNumForShopTypeKakin(int plusIshiNum, Action endAct = {}, const CreditReceipt& receipt = {});
  /// Buys a product that is priced in stones.
  void loadIshiNumForShopTypeIshi(std::shared_ptr<ShopItemBase> shopItem);
  /// The receipt is stored in the same write as the new count.
  void loadIshiNumForGacha(int ishiNeedNum, const std::string& receipt = "", Action paid = {});
  /// Asks the server whether the last draw that it was paid for had this receipt.
  void checkGachaReceipt(const std::string& receipt, std::function<void(bool isPaid)> then);
  /// A token that differs in each process.
  static const std::string& gachaPass();
  static void SaveServerIshiData(int buyKakinIshiNum, int addFreeIshiNum, int useIshiNum);

  /// Wraps a callback so that it does nothing once this box is destroyed.
  template <class F>
  auto alive(F call) const {
    return [life = std::weak_ptr(life_), call](auto&&... arguments) {
      if (!life.expired()) call(arguments...);
    };
  }

private:
  void restoreValues(ItemBase& item);
  /// Makes the changes that the save holds.
  void finishExchange();

  std::shared_ptr<bool> life_ = std::make_shared<bool>(true);
};
