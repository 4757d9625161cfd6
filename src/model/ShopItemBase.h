#pragma once

#include <memory>

#include "model/ItemBase.h"

/// One product of a shop.
struct ShopItemBase {
  enum BuyType { BUY_TYPE_MONEY, BUY_TYPE_ISHI };

  Name className, name, setsumei;
  /// What one purchase gives.
  std::shared_ptr<ItemBase> item;
  int buyType = BUY_TYPE_MONEY;
  Name productID;
  int buyIshiNum = 0, buyMoney = 0;
};
