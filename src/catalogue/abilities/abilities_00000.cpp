#include "catalogue/Catalogue.h"

using namespace rules;

// clang-format off

namespace {

constexpr PassiveSkillRow rows[] = {
    {"PassiveSkill00000", "", ""},
    {"PassiveSkill00001", "強運", "威力80以上の技をよく回避する", {hiHit(powerFrom(80), percent(25))}},
    {"PassiveSkill00002", "主人公補正", "HP半分以下のとき、タビーキャノンの威力2倍", {
        power(atMostHalfHp && [](const Act& a) { return a.skill.className == "Skill00036" || a.skill.className == "Skill00527"; }, percent(200))}},
    {"PassiveSkill00003", "ダンボールガード", "回避率10%アップ。属性変化を受けない", {hiHit(always, less(10)).shield(), hiPaint(always).shield()}},
    {"PassiveSkill00005", "フェールセーフ", "HPが半分以上のとき、HP1でこらえる", {
        hidamage(atLeastHalfHp, [](Act& a, int64_t damage) {
          a.silent = damage < a.me.hp;
          return std::min(damage, a.me.hp - 1);
        })}},
    {"PassiveSkill00007", "神聖な皮膚", "光属性のダメージを吸収する", {hidamage(ele(ELE_LIGHT), absorbed)}},
    {"PassiveSkill00009", "テクニシャン", "一つ前と異なる技を繰り出すと、技威力が30上昇する", {
        power([](const Act& a) { return !a.me.beforeSkillClassName.empty() && a.me.beforeSkillClassName != a.skill.className; }, add(30))}},
    {"PassiveSkill00022", "ksk", "攻撃の度に速さが30%上昇する", {power(always, raise(SPD, 30))}},
    {"PassiveSkill00050", "先読み", "相手の先制攻撃を無効化する。無効化した場合、こちらから攻撃を仕掛ける（後攻技を使用した場合を除く）", {}, {.sakiyomi = true}},
    {"PassiveSkill00062", "頑丈", "HPが半分以上のとき、受けるダメージが30%減少する", {hidamage(atLeastHalfHp, percent(70)).shield()}},
    {"PassiveSkill00086", "もこもこボディ", "物理技の威力を20%減する", {hiPower(physical, percent(80)).shield()}},
    {"PassiveSkill00094", "食べ物の輪（徳）", "味方の食べ物の力を12%上昇させる", {startTeam(food, buff(STR, 12))}},
    {"PassiveSkill00103", "スノーボード", "氷技を受けると一度だけ力と速さが25%上昇する。モテると思って始めた", {hidamage(ele(ELE_ICE), buff(STR | SPD, 25)).once()}},
    {"PassiveSkill00112", "熊の爪", "獣属性の物理技の威力が20増加する", {power(ele(ELE_BEAST) && physical, add(20))}},
};
const Rows<PassiveSkillRow> listed(rows);

}  // namespace
