#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "model/ItemBase.h"

/// The player's items, one object for each kind that was ever owned, and the stone wallet.
class ItemBox {
public:
  /// Loads what is owned and asks for the count of stones.
  ItemBox();

  std::vector<std::shared_ptr<ItemBase>> items;
  bool initComplete = false;

  void loadItems();
  void loadOwner();
  void addBiginerItem();
  /// A further piece: of equipment it refines the owned one, whose level the given object then has too.
  void addItem(ItemBase& item);
  void updateItem(ItemBase& item);
  /// The kind stays known, with a count and level of 0.
  void deleteItem(std::string_view itemClassName);
  /// Whatever its count.
  std::shared_ptr<ItemBase> fiindItemForClassName(std::string_view itemClassName) const;
  bool ExistsItem(std::string_view itemClassName) const;
  /// The uses that item moves regain with real time.
  void updatePPData();
  void zenkaihukuPP();
};
