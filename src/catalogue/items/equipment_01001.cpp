#include "catalogue/items/Forms.h"

using namespace rules;

// clang-format off

namespace {

constexpr ItemRow rows[] = {
    {"Item01008", "鉄の剣", "意外と重たい", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 1, .cost = 5, .incStr = 15, .incSpd = -5, .parStr = 5, .addSkillClassName = "Skill00179"}},
    {"Item01014", "まもりの指輪", "クリティカル無効", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 5, .incDef = 10, .parDef = 20}, {
        eleDamage(fullHp, percent(80)),
        hiKyusyo([](const Act& a) { return a.me.passiveSkill->className != "PassiveSkill00089"; }, set(0))}},
    {"Item01049", "赤ペンキ", "攻撃後、相手を火属性に変化させる。後攻", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incStr = 20, .parStr = 10, .koukou = true}, {
        paint(!targetEle(ELE_FIRE), paintTarget(ELE_FIRE))}},
    rom("Item01087", "S-ROM「ダブルサンダー」", 2, "Skill00480", 2),
    {"Item01162", "あべこベスト", "自分の弱点・抵抗を反転させる（倍率０の場合、効果なし）", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 5, .cost = 25, .incDef = 20, .incMdf = 20, .parDef = 10, .parMdf = 10}},
    {"Item01184", "鎮痛剤", "3回だけダメージを5%減する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incHp = 10, .parHp = 5}, {
        hidamage(always, percent(95)).upTo(3)}},
    {"Item01220", "2周年の箱", "2周年記念に製作者がくれた箱。しぃ・つー専用", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 1, .cost = 20, .incDef = 50, .incMgc = 20, .parDef = 25, .parMgc = 10, .soubiOnlyClassNames = {"Chara00002", "Chara00260"}, .isEventItem = true}},
};
const Rows<ItemRow> listed(rows);

}  // namespace
