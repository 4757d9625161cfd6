/*
 * Turns a constant product row into a shared shop item that the caller can keep, creating the sold
 * item with its count.
 */
#include "catalogue/shop/Shop.h"

std::shared_ptr<ShopItemBase> ShopItemRow::make() const {
  auto product = std::make_shared<ShopItemBase>();
  product->className = className;
  product->name = name;
  product->setsumei = setsumei;
  product->item = ItemBase::create(item.itemClassName, item.num);
  // A stone price wins if a row has both prices; a row with neither counts as a money product at
  // 0.
  product->buyType = buyIshiNum > 0 ? ShopItemBase::BUY_TYPE_ISHI : ShopItemBase::BUY_TYPE_MONEY;
  product->buyIshiNum = buyIshiNum;
  product->buyMoney = buyMoney;
  return product;
}
