#pragma once

#include "catalogue/recipes/Recipes.h"
#include "model/ShopItemBase.h"

/// A product, with its price in stones or in money.
struct ShopItemRow {
  Name className, name, setsumei;
  ItemCount item;
  int buyIshiNum = 0, buyMoney = 0;

  std::shared_ptr<ShopItemBase> make() const;
};

struct ShopRow {
  Name className, name;
  /// In the order of display.
  std::initializer_list<Name> shopItems;
};
