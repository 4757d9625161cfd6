#include "catalogue/Catalogue.h"
#include "catalogue/shop/Shop.h"

// clang-format off

namespace {

constexpr ShopItemRow products[] = {
    {"ShopItem00001_3", "ムーンストーン5個", "", {"Item00001", 5}, 0, 250},
    {"ShopItem00050_20", "ストロベリーサイダー20個", "HP50回復", {"Item00050", 20}, 1},
};
const Rows<ShopItemRow> listedProducts(products);

constexpr ShopRow shops[] = {
    {"Shop00001", "店１", {"ShopItem00001_3", "ShopItem00050_20"}},
};
const Rows<ShopRow> listedShops(shops);

}  // namespace
