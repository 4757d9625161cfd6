/*
 * Describes a consumable that heals 50 HP, a held item with one conditional rule and a material,
 * then passes them to the catalogue.
 */
#include "catalogue/items/Forms.h"

using namespace rules;

// clang-format off

namespace {

// The 50 in the cider's description is separate from .power.
constexpr ItemRow rows[] = {
    {"Item00050", "ストロベリーサイダー", "HPを50回復する", {.itemType = ITEM_TYPE_SYOUHI, .rare = 1, .power = 50, .battleUseOK = true, .yousuUseOK = true, .hpMaxUseCheck = true, .skillClassName = "Skill00111"}},
    {"Item00101", "レッドポーション", "HPが半分以下になる攻撃を受けたとき、HP10%回復・力10%上昇", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incHp = 5, .incStr = 5, .parHp = 3, .parStr = 2}, {
        portion(hpBelow(50) && !fallen, refresh(10, STR, 10))}},
    material("Item10001", "レッドマテリアル", 1),
};
const Rows<ItemRow> listed(rows);

}  // namespace
