/*
 * Describes equipment and battle consumables as constant rows and hands the whole table over
 * through one object. Held items carry their stat changes in the data block and, where they react
 * to battle events, a trailing list of rules built from a condition and an effect. Consumables
 * carry no rules here: they name a skill class, and using them in battle depends on that skill. An
 * item's wording, its numbers and its rules sit side by side but are independent values, so
 * changing one leaves the others as they were.
 */
#include "catalogue/items/Forms.h"

using namespace rules;

// clang-format off

namespace {

// In a potion row, Item00101 pairs hpBelow(50) with refresh(10, STR, 10): at half HP the holder
// regains 10% HP and gains 10% strength. Item00106 waits for 25 but gives 20 and 20. The !fallen
// test keeps a holder who has been knocked out from triggering it. Item00108 has two rules, and
// its !meEle test skips the element change when the user is already crystal. Item00501 and
// Item00502 share Skill00150 and differ in strength only through skillPower, 50 against 80, so a
// change to that skill affects both. Designated fields must follow their declaration order.
constexpr ItemRow rows[] = {
    {"Item00101", "レッドポーション", "HPが半分以下になる攻撃を受けたとき、HP10%回復・力10%上昇", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incHp = 5, .incStr = 5, .parHp = 3, .parStr = 2}, {
        portion(hpBelow(50) && !fallen, refresh(10, STR, 10))}},
    {"Item00102", "ブルーポーション", "HPが半分以下になる攻撃を受けたとき、HP10%回復・魔力10%上昇", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incHp = 5, .incMgc = 5, .parHp = 3, .parMgc = 2}, {
        portion(hpBelow(50) && !fallen, refresh(10, MGC, 10))}},
    {"Item00103", "グリーンポーション", "HPが半分以下になる攻撃を受けたとき、HP10%回復・防御10%上昇", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incHp = 5, .incDef = 5, .parHp = 3, .parDef = 2}, {
        portion(hpBelow(50) && !fallen, refresh(10, DEF, 10))}},
    {"Item00104", "イエローポーション", "HPが半分以下になる攻撃を受けたとき、HP10%回復・速さ10%上昇", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incHp = 5, .incSpd = 5, .parHp = 3, .parSpd = 2}, {
        portion(hpBelow(50) && !fallen, refresh(10, SPD, 10))}},
    {"Item00105", "パープルポーション", "HPが半分以下になる攻撃を受けたとき、HP10%回復・魔防10%上昇", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incHp = 5, .incMdf = 5, .parHp = 3, .parMdf = 2}, {
        portion(hpBelow(50) && !fallen, refresh(10, MDF, 10))}},
    {"Item00106", "いなり", "HPが25%以下になる攻撃を受けたとき、HP20%回復・力20%上昇", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 2, .cost = 10, .incHp = 10, .incStr = 10, .parHp = 5, .parStr = 5}, {
        portion(hpBelow(25) && !fallen, refresh(20, STR, 20))}},
    {"Item00107", "いくら", "HPが25%以下になる攻撃を受けたとき、HP20%回復・防御20%上昇", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 2, .cost = 10, .incHp = 10, .incDef = 10, .parHp = 5, .parDef = 5}, {
        portion(hpBelow(25) && !fallen, refresh(20, DEF, 20))}},
    {"Item00108", "クリスタルホーン", "攻撃前に自分をクリスタル属性にする。ピンチのとき攻撃面上昇。ユニコーン専用", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 30, .incHp = 60, .incDef = 10, .incMdf = 10, .parHp = 30, .parDef = 5, .parMdf = 5, .soubiOnlyClassNames = {"Chara00070"}}, {
        beforeHit(!meEle(ELE_CRISTAL), become(ELE_CRISTAL)),
        portion(hpBelow(25) && !fallen, buff(STR | SPD | MGC, 20))}},
    {"Item00109", "蹄鉄", "馬専用。地抵抗", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 5, .cost = 5, .incStr = 20, .incSpd = 20, .parStr = 10, .parSpd = 10, .soubiOnlyClassNames = {"Chara00070", "Chara00071", "Chara00154", "Chara00235", "Chara00402", "Chara00439"}}, {
        eleDamage(ele(ELE_GROUND), percent(50))}},
    {"Item00110", "鉄下駄", "ずっしり", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incSpd = -100}},
    {"Item00111", "スク水", "一部のタビロンが装備可能", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 5, .cost = 5, .incStr = 5, .parHp = 5, .parDef = 5, .parMdf = 5, .soubiOnlyClassNames = {"Chara00371", "Chara00469"}}},
    {"Item00112", "プリズムホーン", "HPが45%以下になる攻撃を受けたとき、HP20%回復・全能力+8%。ペガサス専用", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 30, .incStr = 30, .incMgc = 30, .incMdf = 20, .parStr = 15, .parMgc = 15, .parMdf = 10, .soubiOnlyClassNames = {"Chara00071"}}, {
        portion(hpBelow(65) && !fallen, refresh(20, FIVE, 8))}},
    {"Item00113", "白スク", "一部のタビロンが装備可能", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 7, .cost = 5, .incSpd = 5, .parHp = 5, .parDef = 5, .parMdf = 5, .soubiOnlyClassNames = {"Chara00469"}}},
    {"Item00501", "雪玉", "威力50の物理ダメージを相手に与える。氷属性", {.itemType = ITEM_TYPE_SYOUHI, .rare = 1, .syouhiType = SYOUHI_TYPE_DAMAGE, .battleUseOK = true, .popupSetsumei = "戦闘中に使用可能\n敵に氷属性ダメージを与えることができる", .skillClassName = "Skill00150", .skillPower = 50}},
    {"Item00502", "雪だるま", "威力80の物理ダメージを相手に与える。氷属性", {.itemType = ITEM_TYPE_SYOUHI, .rare = 1, .syouhiType = SYOUHI_TYPE_DAMAGE, .battleUseOK = true, .popupSetsumei = "戦闘中に使用可能\n裏面に『北海道産』と記載されている…", .skillClassName = "Skill00150", .skillPower = 80}},
    {"Item00503", "清めの粉", "相手にディスペルの効果", {.itemType = ITEM_TYPE_SYOUHI, .rare = 4, .syouhiType = SYOUHI_TYPE_DAMAGE, .battleUseOK = true, .popupSetsumei = "相手にかかっている補助効果を打ち消す", .skillClassName = "Skill00693"}},
    {"Item00504", "超神水", "戦闘中、全能力アップ", {.itemType = ITEM_TYPE_SYOUHI, .rare = 7, .syouhiType = SYOUHI_TYPE_DAMAGE, .battleUseOK = true, .popupSetsumei = "みなぎるパワー！！！！", .skillClassName = "Skill00694"}},
    {"Item00505", "紙手裏剣・黄青", "威力70の物理ダメージ＋追加効果", {.itemType = ITEM_TYPE_SYOUHI, .rare = 1, .syouhiType = SYOUHI_TYPE_DAMAGE, .battleUseOK = true, .popupSetsumei = "相手の速さと魔力を下げる", .skillClassName = "Skill00799"}},
    {"Item00506", "紙手裏剣・黄緑", "威力70の物理ダメージ＋追加効果", {.itemType = ITEM_TYPE_SYOUHI, .rare = 1, .syouhiType = SYOUHI_TYPE_DAMAGE, .battleUseOK = true, .popupSetsumei = "相手の速さと防御を下げる", .skillClassName = "Skill00800"}},
    {"Item00507", "紙手裏剣・赤青", "威力70の物理ダメージ＋追加効果", {.itemType = ITEM_TYPE_SYOUHI, .rare = 1, .syouhiType = SYOUHI_TYPE_DAMAGE, .battleUseOK = true, .popupSetsumei = "相手の力と魔力を下げる", .skillClassName = "Skill00801"}},
    {"Item00508", "紙手裏剣・白青", "威力90の物理ダメージ＋追加効果", {.itemType = ITEM_TYPE_SYOUHI, .rare = 2, .syouhiType = SYOUHI_TYPE_DAMAGE, .battleUseOK = true, .popupSetsumei = "相手の魔力を下げる", .skillClassName = "Skill00802"}},
    {"Item00509", "紙手裏剣・赤黒", "威力90の物理ダメージ＋追加効果", {.itemType = ITEM_TYPE_SYOUHI, .rare = 2, .syouhiType = SYOUHI_TYPE_DAMAGE, .battleUseOK = true, .popupSetsumei = "相手の力を下げる", .skillClassName = "Skill00803"}},
    {"Item00510", "紙手裏剣・白黒", "威力120の物理ダメージ", {.itemType = ITEM_TYPE_SYOUHI, .rare = 3, .syouhiType = SYOUHI_TYPE_DAMAGE, .battleUseOK = true, .popupSetsumei = "大ダメージを与える", .skillClassName = "Skill00804"}},
    {"Item00511", "テトロドキシン", "威力200の水属性特殊ダメージ\n毒を与える", {.itemType = ITEM_TYPE_SYOUHI, .rare = 5, .syouhiType = SYOUHI_TYPE_DAMAGE, .battleUseOK = true, .popupSetsumei = "威力200の水属性特殊ダメージ\n毒を与える", .skillClassName = "Skill01047"}},
};
// The table and this object live in an unnamed namespace, so other files can reuse the names rows
// and listed without a clash, and this constructor call is the only place where the rows leave the
// file. Because rows is constexpr, it is complete before any constructor runs at start-up,
// whatever order the source files are initialised in. That also means every helper used in a row
// must be computable at compile time. The array size is deduced, so a row can be added without
// updating a count.
const Rows<ItemRow> listed(rows);

}  // namespace
