#pragma once

#include <initializer_list>
#include <memory>
#include <string>
#include <vector>

#include "model/Name.h"

class ItemBase;

/// The items that a beaten creature may drop, by weight.
class ItemDrop {
public:
  struct Entry {
    Name itemClassName;
    int freq = 1;
  };
  ItemDrop() = default;
  ItemDrop(std::initializer_list<Entry> row) : row_(row) {}

  void addItem(const ItemBase& item, int freq);
  bool existsDrop() const;
  /// One for each unit of weight, as `getItemClassNames`.
  std::vector<std::string> getItemNames() const;
  std::vector<std::string> getItemClassNames() const;
  /// One piece of a drawn kind; nothing from an empty table.
  std::shared_ptr<ItemBase> getItem() const;

private:
  std::vector<Entry> entries() const;

  std::initializer_list<Entry> row_;
  std::vector<Entry> added_;
};
