/*
 * Two constant tables describe what is sold: products with their item, count and price, and shops
 * that list products by class name. A shop refers to a product by its text alone, so the two
 * tables are tied together by equal strings. Each table is handed to a `Rows` object of its own.
 */
#include "catalogue/Catalogue.h"
#include "catalogue/shop/Shop.h"

// clang-format off

namespace {

// The last two numbers are stones, then money. "0, 250" is a price of 250 in money, while a single
// number, such as the 8 of ShopItem00053_1, is in stones and leaves the money at 0. The end of a
// class name isn't a reliable count: ShopItem00001_3 gives 5 pieces. The count is repeated in many
// displayed names, so change both together.
constexpr ShopItemRow products[] = {
    {"ShopItem00001_3", "ムーンストーン5個", "", {"Item00001", 5}, 0, 250},
    {"ShopItem00001_10", "ムーンストーン16個", "", {"Item00001", 16}, 0, 730},
    {"ShopItem00001_23", "ムーンストーン37個", "", {"Item00001", 37}, 0, 1600},
    {"ShopItem00001_35", "ムーンストーン56個", "", {"Item00001", 56}, 0, 2440},
    {"ShopItem00001_48", "ムーンストーン76個", "", {"Item00001", 76}, 0, 3300},
    {"ShopItem00001_75", "ムーンストーン118個", "", {"Item00001", 118}, 0, 4900},
    {"ShopItem00001_140", "ムーンストーン216個", "", {"Item00001", 216}, 0, 8500},
    {"ShopItem00053_1", "イベントリセット券", "冒険のイベントを初期化する\n難易度が上昇する", {"Item00053", 1}, 8},
    {"ShopItem00054_1", "難易度リセット券", "イベント周回による難易度上昇を\n元に戻す", {"Item00054", 1}, 3},
    {"ShopItem00067_1", "難易度上昇券", "ストーリーの対戦相手のレベルを\n10上昇させる", {"Item00067", 1}, 1},
    {"ShopItem00002_1", "スレ数の拡張", "同時に立てられるスレの数が\n1つ増える（2つまで購入可能）", {"Item00002", 1}, 10},
    {"ShopItem16001_1", "ステージ容量拡張", "ステージの最大容量が100増える\n（最大20個まで）", {"Item16001", 1}, 25},
    {"ShopItem16002_1", "ステージ数拡張", "保存できるステージ数が1増える\n（最大40個まで）", {"Item16002", 1}, 25},
    {"ShopItem00050_20", "ストロベリーサイダー20個", "HP50回復", {"Item00050", 20}, 1},
    {"ShopItem00059_10", "モララチョコ10個", "HP300回復", {"Item00059", 10}, 1},
    {"ShopItem00055_20", "解毒草20個", "毒状態を回復", {"Item00055", 20}, 1},
    {"ShopItem00056_20", "殺虫剤20個", "寄生状態を回復", {"Item00056", 20}, 1},
    {"ShopItem00057_20", "金の針20個", "石化状態を回復", {"Item00057", 20}, 1},
    {"ShopItem00058_20", "痺れなおし20個", "麻痺状態を回復", {"Item00058", 20}, 1},
    {"ShopItem00063_20", "ミラクルドロップ20個", "レベルが１あがる", {"Item00063", 20}, 15},
    {"ShopItem00001_Otoku_01", "ムーンストーン300個（2回まで購入可）", "", {"Item00001", 300}, 0, 8000},
    {"ShopItem00064_1", "退化の霞1個", "レベルを１にもどす", {"Item00064", 1}, 1},
};
const Rows<ShopItemRow> listedProducts(products);

// The compiler doesn't check these names against the products, so a renamed product must be
// renamed here too. A product can exist without being listed, as ShopItem00064_1 does.
constexpr ShopRow shops[] = {
    {"Shop00001", "店１", {
        "ShopItem00001_3",
        "ShopItem00001_10",
        "ShopItem00001_23",
        "ShopItem00001_35",
        "ShopItem00001_48",
        "ShopItem00001_75",
        "ShopItem00001_140",
        "ShopItem00053_1",
        "ShopItem00054_1",
        "ShopItem00067_1",
        "ShopItem00002_1",
        "ShopItem16001_1",
        "ShopItem16002_1",
        "ShopItem00050_20",
        "ShopItem00059_10",
        "ShopItem00055_20",
        "ShopItem00056_20",
        "ShopItem00057_20",
        "ShopItem00058_20",
        "ShopItem00063_20"}},
};
const Rows<ShopRow> listedShops(shops);

}  // namespace
