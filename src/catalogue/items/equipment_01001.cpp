/*
 * Lists the equipment from Item01001 to Item01262 as constant rows and hands them to a Rows
 * object. A row carries texts, stats and, where needed, rules that join a moment in the fight, a
 * condition and an effect. Simple effects are put together from ready-made parts such as percent,
 * add or suffer; a lambda is used where the result depends on the state of the two fighters.
 * Item01147 and Item01148 share one function with the stats swapped. Item01162, Item01186 and
 * Item01194 also have structs of the same names in behaviours.cpp.
 */
#include "catalogue/items/Forms.h"

#include "core/status/Weather.h"

using namespace rules;

// clang-format off

namespace {

/// Scales the power by the ratio of two of the target's stats: from a ratio of 2.5 on, up to threefold.
int64_t outweighed(Act& a, int64_t power, int64_t high, int64_t low) {
  // Both stats are raised to at least 1, so the division below never meets a zero. A target with 0
  // in the lower stat is treated as if it had 1: 200 against 0 gives a ratio of 200.
  const float above = float(std::max<int64_t>(high, 1)), below = float(std::max<int64_t>(low, 1));
  // The ratio in percent, divided by 2.5, so that a ratio of 2.5 comes out as 100, the point where
  // the power is unchanged. Stats of 300 and 100 give 300 / 2.5 = 120 percent, while 200 and 100
  // give 80. When `high` isn't the greater one, the result is 0 and the rule does nothing. The
  // calculation is done in floats, since whole numbers would lose the part behind the point.
  const float percent = above > below ? above * 100 / below / 2.5f : 0;
  // Written on each call, in both directions, so no value from an earlier move is left over. It
  // also decides the next line: below 100 percent the power is handed back as it came, because
  // using the percentage would weaken the move. At exactly 100 the flag is false although the
  // power stays the same.
  a.silent = percent < 100;
  // The cap is reached at a ratio of 7.5, as 750 / 2.5 = 300; a ratio of 10 would give 400 and is
  // cut to 300. With power 80 and the 120 percent from above, the move ends up at 96.
  return a.silent ? power : engine::numbers::percentOf(float(power), std::min(percent, 300.0f));
}

// The first three values are class name, name and description; then come the designated fields, in
// the order of their declaration, and last the optional rules. Fields left out keep their
// defaults. In eleDamage, percent(50) halves what the holder takes and percent(200) doubles it, so
// resistance and weakness differ only in the number. Percentages are what remains: 20% less is
// percent(80). The えのぐ rows name the ペンキ of the same colour in sideHolds, so those class names
// must stay in step. As the table is constexpr, a rom slot outside 0 to 3 doesn't compile.
constexpr ItemRow rows[] = {
    {"Item01001", "モップ", "教室にあったモップと同じだ。ソフト族に特効", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 1, .cost = 3, .incStr = 3, .incMgc = 3, .parStr = 2, .parMgc = 2, .addSkillClassName = "Skill00188"}, {
        damage(targetRace(RACE_UNKO), percent(200))}},
    {"Item01002", "ビーストキラー", "獣系に特効", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 20, .incStr = 20, .parStr = 10, .tokkouBeast = true, .addSkillClassName = "Skill00187"}},
    {"Item01003", "ぼうし", "あたまをまもってくれる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 1, .cost = 5, .incDef = 10, .parHp = 5}},
    {"Item01004", "ヘルメット", "安全第一", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 2, .cost = 10, .incDef = 20, .parHp = 10}},
    {"Item01005", "高級ヘルメット", "宝石のついたヘルメットだ", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 3, .cost = 15, .incDef = 30, .parHp = 15}},
    {"Item01006", "鋼鉄ヘルメット", "重たいけど頑丈", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 4, .cost = 20, .incDef = 50, .incSpd = -10, .parHp = 20}},
    {"Item01007", "ダイヤモンドヘルメット", "売れば一生遊んで暮らせる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 5, .cost = 25, .incDef = 50, .parHp = 25}},
    {"Item01008", "鉄の剣", "意外と重たい", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 1, .cost = 5, .incStr = 15, .incSpd = -5, .parStr = 5, .addSkillClassName = "Skill00179"}},
    {"Item01009", "鋼の剣", "攻撃力は高いが、速度が落ちる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incStr = 40, .incSpd = -20, .parStr = 15, .parSpd = -5, .addSkillClassName = "Skill00180"}},
    {"Item01010", "銀の剣", "切れ味抜群", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 15, .incStr = 30, .parStr = 15, .addSkillClassName = "Skill00181"}},
    {"Item01011", "虹の剣", "虹色に輝いている", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 22, .incStr = 23, .incMgc = 21, .parStr = 12, .parMgc = 11, .addSkillClassName = "Skill00182"}},
    {"Item01012", "伝説の剣", "伝説属性に特効", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 6, .cost = 30, .incStr = 60, .parStr = 30, .tokkouDensetsu = true, .addSkillClassName = "Skill00183"}},
    {"Item01013", "光の剣", "闇属性に特効", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 5, .cost = 25, .incStr = 35, .incMgc = 15, .parStr = 15, .parMgc = 5, .tokkouDark = true, .addSkillClassName = "Skill00184"}},
    {"Item01014", "まもりの指輪", "クリティカル無効", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 5, .incDef = 10, .parDef = 20}, {
        eleDamage(fullHp, percent(80)),
        hiKyusyo(!hasAbility("PassiveSkill00089"), set(0))}},
    {"Item01015", "ファイアの書", "炎魔法ファイアの呪文書", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 15, .incMgc = 30, .parMgc = 15, .addSkillClassName = "Skill00112"}},
    {"Item01016", "サンダーの書", "雷魔法サンダーの呪文書", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 15, .incMgc = 30, .parMgc = 15, .addSkillClassName = "Skill00113"}},
    {"Item01017", "ウィンドの書", "風魔法ウィンドの呪文書", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 15, .incSpd = 10, .incMgc = 20, .parSpd = 5, .parMgc = 10, .addSkillClassName = "Skill00114"}},
    {"Item01018", "ブリザーの書", "氷魔法ブリザーの呪文書", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 15, .incMgc = 20, .incMdf = 10, .parMgc = 10, .parMdf = 5, .addSkillClassName = "Skill00115"}},
    {"Item01019", "名刀おにぎり", "オコメ村に伝わる名刀の1つ", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 25, .incHp = 10, .incStr = 30, .incDef = 10, .parHp = 5, .parStr = 15, .parDef = 5, .addSkillClassName = "Skill00175"}},
    {"Item01020", "名刀おむすび", "オコメ村に伝わる名刀の1つ", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 25, .incHp = 10, .incStr = 30, .incSpd = 10, .parHp = 5, .parStr = 15, .parSpd = 5, .addSkillClassName = "Skill00176"}},
    {"Item01021", "対消滅ジャベリン", "相手のLv/2+相手の残りHP/10の固定ダメージを追加", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 7, .cost = 40, .incStr = 40, .incMgc = 40, .parStr = 20, .parMgc = 20, .addSkillClassName = "Skill00177"}, {
        lastDamage(always, [](Act& a, int64_t damage) {
          // Adds half the target's level and a tenth of the HP it has at that moment, not of its
          // maximum, so the bonus shrinks as the target weakens. At level 50 with 300 HP that is
          // 25 + 30, and a hit of 100 becomes 155. Neither part looks at the holder's stats.
          return damage + percentOf(a.target.lv, 50) + percentOf(a.target.hp, 10);
        })}},
    {"Item01022", "鉄の槍", "耐久に優れた槍", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 1, .cost = 5, .incStr = 10, .parStr = 5, .addSkillClassName = "Skill00178"}},
    {"Item01023", "鋼の槍", "重く扱いにくいが攻撃力が高い", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 12, .incStr = 40, .incSpd = -20, .parStr = 20, .parSpd = -10, .addSkillClassName = "Skill00185"}},
    {"Item01024", "銀の槍", "攻撃力の高い槍", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 16, .incStr = 30, .parStr = 15, .addSkillClassName = "Skill00186"}},
    {"Item01025", "ライトニングの書", "光魔法ライトニングの呪文書", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 15, .incHp = 10, .incMgc = 20, .parHp = 5, .parMgc = 10, .addSkillClassName = "Skill00042"}},
    {"Item01026", "メテオの書", "古代魔法メテオの呪文書", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 6, .cost = 30, .incMgc = 60, .parMgc = 30, .addSkillClassName = "Skill00049"}},
    {"Item01027", "火遁・大炎上の巻物", "大炎上に至るまでの手順が記されている", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 5, .incMgc = 10, .parMgc = 5, .addSkillClassName = "Skill00081"}},
    {"Item01028", "薄い本", "なんだこれは・・・B5サイズの全24ページだ", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 7, .cost = 50, .incHp = 30, .incMgc = 60, .parHp = 25, .parMgc = 50, .soubiOnlyClassNames = {"Chara00150"}, .addSkillClassName = "Skill00222"}},
    {"Item01029", "鉄の弓", "鉄製の弓", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 1, .cost = 5, .incStr = 10, .parStr = 5, .addSkillClassName = "Skill00070"}},
    {"Item01030", "鋼の弓", "重たいが強力", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incStr = 40, .incSpd = -20, .parStr = 20, .parSpd = -10, .addSkillClassName = "Skill00071"}},
    {"Item01031", "銀の弓", "お高い弓", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 15, .incStr = 30, .parStr = 15, .addSkillClassName = "Skill00072"}},
    {"Item01032", "炎の弓", "持ち主は熱くない魔法の弓", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 20, .incStr = 20, .incMgc = 20, .parStr = 10, .parMgc = 10, .addSkillClassName = "Skill00272"}},
    {"Item01033", "魔導師のローブ", "魔力がちょっぴり上昇する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 1, .cost = 5, .incMgc = 10, .parMgc = 5}},
    {"Item01034", "呪術師のローブ", "闇耐性・光弱点", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 1, .cost = 5, .incMgc = 6, .incMdf = 4, .parMgc = 3, .parMdf = 2}, {
        eleDamage(ele(ELE_DARK), percent(50)),
        eleDamage(ele(ELE_LIGHT), percent(200))}},
    {"Item01035", "聖術師のローブ", "光耐性・闇弱点", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 1, .cost = 5, .incMdf = 10, .parMdf = 5}, {
        eleDamage(ele(ELE_LIGHT), percent(50)),
        eleDamage(ele(ELE_DARK), percent(200))}},
    {"Item01036", "死神のローブ", "闇耐性・光弱点", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 6, .cost = 30, .incMgc = 20, .incMdf = 40, .parMgc = 10, .parMdf = 20}, {
        eleDamage(ele(ELE_DARK), percent(50)),
        eleDamage(ele(ELE_LIGHT), percent(200))}},
    {"Item01037", "リボン", "状態異常無効", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 35, .incHp = 1, .incStr = 1, .incDef = 1, .incSpd = 1, .incMgc = 1, .incMdf = 1, .parHp = 5, .parStr = 5, .parDef = 5, .parSpd = 5, .parMgc = 5, .parMdf = 5}, {
        guard(!effectType(EFFECT_TYPE_NONE))}},
    {"Item01038", "ガスマスク", "毒無効", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 3, .cost = 5, .incHp = 1, .incDef = 1, .incMdf = 1, .parHp = 2, .parDef = 2, .parMdf = 2}, {
        guard(effectType(EFFECT_TYPE_DOKU))}},
    {"Item01039", "オリハルコンナイフ", "回避を高めつつ攻撃ができる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 6, .cost = 30, .incStr = 20, .incSpd = 40, .parStr = 10, .parSpd = 20, .addSkillClassName = "Skill00273"}},
    {"Item01040", "メス", "軽くて扱いやすい", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 1, .cost = 5, .incStr = 5, .incSpd = 5, .parStr = 3, .parSpd = 2, .addSkillClassName = "Skill00274"}},
    {"Item01041", "バケツ", "掃除用", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 1, .cost = 3, .incDef = 3, .incMdf = 6, .parDef = 2, .parMdf = 2}},
    {"Item01042", "スチールバケツ", "声が反響する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 2, .cost = 6, .incDef = 6, .incMdf = 6, .parDef = 4, .parMdf = 4}},
    {"Item01043", "花のネックレス", "防腐剤がかけられている", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 1, .cost = 5, .incMdf = 10, .parMdf = 5}},
    {"Item01044", "貝のネックレス", "波の音が聴こえる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 2, .cost = 10, .incMdf = 20, .parMdf = 10}},
    {"Item01045", "星のネックレス", "ヒトデじゃないよ", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 3, .cost = 15, .incMdf = 30, .parMdf = 15}},
    {"Item01046", "月のネックレス", "バナナじゃないよ", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 4, .cost = 20, .incMdf = 40, .parMdf = 20}},
    {"Item01047", "月の指輪", "不思議な光を発している", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 5, .cost = 25, .incMdf = 60, .parMdf = 25}},
    {"Item01048", "豚さんバッジ", "火弱点", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incDef = 20, .incMdf = 20, .parDef = 10, .parMdf = 10}, {
        eleDamage(ele(ELE_FIRE), percent(200)).silent()}},
    {"Item01049", "赤ペンキ", "攻撃後、相手を火属性に変化させる。後攻", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incStr = 20, .parStr = 10, .koukou = true}, {
        paint(!targetEle(ELE_FIRE), paintTarget(ELE_FIRE))}},
    {"Item01050", "青ペンキ", "攻撃後、相手を水属性に変化させる。後攻", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incMgc = 20, .parMgc = 10, .koukou = true}, {
        paint(!targetEle(ELE_WATER), paintTarget(ELE_WATER))}},
    {"Item01051", "緑ペンキ", "攻撃後、相手を風属性に変化させる。後攻", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incDef = 20, .parDef = 10, .koukou = true}, {
        paint(always, paintTarget(ELE_WIND))}},
    {"Item01052", "黄ペンキ", "攻撃後、相手を雷属性に変化させる。後攻", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incSpd = 20, .parSpd = 10, .koukou = true}, {
        paint(!targetEle(ELE_THUNDER), paintTarget(ELE_THUNDER))}},
    {"Item01053", "みずいろペンキ", "攻撃後、相手を氷属性に変化させる。後攻", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incMdf = 20, .parMdf = 10, .koukou = true}, {
        paint(!targetEle(ELE_ICE), paintTarget(ELE_ICE))}},
    {"Item01054", "ちゃいろペンキ", "攻撃後、相手を地属性に変化させる。後攻", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incHp = 20, .parHp = 10, .koukou = true}, {
        paint(!targetEle(ELE_GROUND), paintTarget(ELE_GROUND))}},
    {"Item01055", "黒ペンキ", "攻撃後、相手を闇属性に変化させる。後攻", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 15, .incStr = 30, .parStr = 15, .koukou = true}, {
        paint(!targetEle(ELE_DARK), paintTarget(ELE_DARK))}},
    {"Item01056", "白ペンキ", "攻撃後、相手を光属性に変化させる。後攻", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 15, .incMdf = 30, .parMdf = 15, .koukou = true}, {
        paint(!targetEle(ELE_LIGHT), paintTarget(ELE_LIGHT))}},
    {"Item01057", "神秘のペンキ", "攻撃後、相手を木属性に変化させる。後攻", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 5, .cost = 25, .incHp = 50, .parHp = 25, .koukou = true}, {
        paint(!targetEle(ELE_PLANT), paintTarget(ELE_PLANT))}},
    {"Item01058", "伝説のペンキ", "攻撃後、相手を伝説属性に変化させる。後攻", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 5, .cost = 25, .incHp = 10, .incStr = 20, .incMgc = 20, .parHp = 5, .parStr = 10, .parMgc = 10, .koukou = true}, {
        paint(!targetEle(ELE_DENSETSU), paintTarget(ELE_DENSETSU))}},
    {"Item01059", "節約術1巻", "キャラコストを1下げる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incHp = 10, .parHp = 5, .charaCost = -1}},
    {"Item01060", "節約術2巻", "キャラコストを3下げる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 2, .cost = 10, .incHp = 20, .parHp = 10, .charaCost = -3}},
    {"Item01061", "節約術3巻", "キャラコストを5下げる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 3, .cost = 15, .incHp = 30, .parHp = 15, .charaCost = -5}},
    {"Item01062", "節約術4巻", "キャラコストを7下げる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 4, .cost = 20, .incHp = 40, .parHp = 20, .charaCost = -7}},
    {"Item01063", "節約術5巻", "キャラコストを9下げる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 5, .cost = 25, .incHp = 50, .parHp = 25, .charaCost = -9}},
    {"Item01064", "節約術6巻", "キャラコストを11下げる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 6, .cost = 30, .incHp = 60, .parHp = 30, .charaCost = -11}},
    {"Item01065", "節約術7巻", "キャラコストを13下げる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 35, .incHp = 70, .parHp = 35, .charaCost = -13}},
    {"Item01066", "ダークナイフ", "クリティカルが少し出やすい", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incStr = 10, .incSpd = 10, .parStr = 5, .parSpd = 5, .kyusyoPar = 5, .addSkillClassName = "Skill00299"}},
    {"Item01067", "アサシンナイフ", "暗殺者が使用する武器", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 20, .incStr = 20, .incSpd = 20, .parStr = 10, .parSpd = 10, .kyusyoPar = 10, .addSkillClassName = "Skill00300"}},
    {"Item01068", "サンダーソード", "感電注意。水技の被ダメージが2倍になる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 20, .incStr = 20, .incSpd = 20, .parStr = 10, .parSpd = 10, .kyusyoPar = 10, .addSkillClassName = "Skill00301"}, {
        eleDamage(ele(ELE_WATER), percent(200)).silent()}},
    {"Item01069", "消波ブロック", "水技や物理技のダメージを25%軽減する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 6, .cost = 50, .incDef = 100, .incSpd = -100, .parDef = 50}, {
        eleDamage(ele(ELE_WATER), percent(75)).silent(),
        eleDamage(physical, percent(75)).silent()}},
    {"Item01070", "アルミホイル", "光属性且つ特殊の技威力が10%上昇する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 1, .cost = 5, .incStr = 5, .parStr = 2, .addSkillClassName = "Skill00302"}, {
        attack(ele(ELE_LIGHT) && special, percent(110)).silent()}},
    {"Item01071", "プチファイアの書", "０から始める魔導書", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 1, .cost = 4, .incMgc = 8, .parMgc = 4, .addSkillClassName = "Skill00303"}},
    {"Item01072", "闇の剣", "持ち主に闇の力を与える", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 6, .cost = 30, .incMgc = 30, .incMdf = 30, .parMgc = 15, .parMdf = 15, .ele = ELE_DARK, .addSkillClassName = "Skill00304"}},
    {"Item01073", "うきわ", "水抵抗", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incMdf = 10, .parMdf = 5}, {
        eleDamage(ele(ELE_WATER), percent(50))}},
    {"Item01074", "耳当て", "氷抵抗", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 2, .cost = 10, .incMdf = 20, .parMdf = 10}, {
        eleDamage(ele(ELE_ICE), percent(50))}},
    {"Item01075", "日焼け止め", "火抵抗", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incDef = 4, .incMdf = 6, .parDef = 2, .parMdf = 3}, {
        eleDamage(ele(ELE_FIRE), percent(50))}},
    {"Item01076", "防虫剤", "寄生無効", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incMdf = 10, .parMdf = 5}, {
        guard(effectType(EFFECT_TYPE_KISEI))}},
    {"Item01077", "ギコシューズ", "ギコ族専用（一部を除く）", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 7, .cost = 25, .incStr = 30, .incSpd = 40, .parStr = 15, .parSpd = 20, .soubiOnlyClassNames = {"Chara00007", "Chara00028", "Chara00050", "Chara00084", "Chara00203", "Chara00204", "Chara00217", "Chara00256", "Chara00257", "Chara00258", "Chara00259", "Chara00273", "Chara00291", "Chara00292", "Chara00293"}, .isEventItem = true, .addSkillClassName = "Skill00401"}},
    {"Item01078", "火星の腕輪", "火抵抗・水弱点", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 35, .incMgc = 30, .incMdf = 40, .parMgc = 15, .parMdf = 20, .isEventItem = true}, {
        eleDamage(unsealed && ele(ELE_FIRE), percent(50)),
        eleDamage(unsealed && ele(ELE_WATER), percent(200))}},
    {"Item01079", "レイピア", "刺突用の片手剣", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incStr = 10, .incSpd = 10, .parStr = 5, .kyusyoPar = 5, .addSkillClassName = "Skill00227"}},
    {"Item01080", "珊瑚の槍", "珊瑚が綺麗な槍", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 20, .incStr = 30, .incMdf = 10, .parStr = 15, .parMdf = 5, .addSkillClassName = "Skill00457"}},
    {"Item01081", "金のバケツ", "金の無駄使い。無駄こそ美学", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 4, .cost = 20, .incDef = 20, .incMdf = 20, .parDef = 10, .parMdf = 10}},
    {"Item01082", "ダークアーマー", "闇耐性・光弱点", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 6, .cost = 30, .incDef = 40, .incMdf = 20, .parDef = 20, .parMdf = 10}, {
        eleDamage(ele(ELE_DARK), percent(50)),
        eleDamage(ele(ELE_LIGHT), percent(200))}},
    {"Item01083", "ナイトアーマー", "無耐性・獣弱点", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 5, .cost = 25, .incDef = 50, .parDef = 25}, {
        eleDamage(ele(ELE_NONE), percent(50)),
        eleDamage(ele(ELE_BEAST), percent(200))}},
    {"Item01084", "しょぼんスプレー", "ショボーンな泡が出る", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 1, .cost = 5, .incMgc = 10, .parMgc = 5, .isEventItem = true, .addSkillClassName = "Skill00458"}},
    rom("Item01085", "S-ROM「アイススマッシュ」", 3, "Skill00478", 0),
    rom("Item01086", "S-ROM「ファイアアロー」", 1, "Skill00479", 1),
    rom("Item01087", "S-ROM「ダブルサンダー」", 2, "Skill00480", 2),
    rom("Item01088", "S-ROM「ストーンクラウド」", 7, "Skill00481", 3),
    rom("Item01089", "S-ROM「ダークネス・ゾーン」", 5, "Skill00482", 0),
    rom("Item01090", "S-ROM「影分身」", 7, "Skill00483", 3),
    rom("Item01091", "S-ROM「高水圧カッター」", 7, "Skill00484", 1),
    rom("Item01092", "S-ROM「サンドバースト」", 2, "Skill00485", 1),
    rom("Item01093", "S-ROM「磁場革命」", 4, "Skill00486", 3),
    rom("Item01094", "S-ROM「ディスペル」", 6, "Skill00487", 2),
    rom("Item01095", "S-ROM「簒奪ビーフ」", 3, "Skill00488", 3),
    rom("Item01096", "S-ROM「煽る」", 5, "Skill00489", 3),
    rom("Item01097", "S-ROM「かぜきり」", 1, "Skill00490", 0),
    rom("Item01098", "S-ROM「シルエットビースト」", 7, "Skill00491", 0),
    rom("Item01099", "S-ROM「プロテクト」", 2, "Skill00492", 1),
    rom("Item01100", "S-ROM「プロミネンス」", 7, "Skill00493", 3),
    rom("Item01101", "S-ROM「クロスプロテクト・M」", 5, "Skill00494", 1),
    rom("Item01102", "S-ROM「クロスプロテクト・D」", 5, "Skill00495", 1),
    rom("Item01103", "S-ROM「ポイズン」", 5, "Skill00496", 2),
    rom("Item01104", "S-ROM「枯葉カッター」", 1, "Skill00497", 2),
    rom("Item01105", "S-ROM「ミニクエイク」", 1, "Skill00498", 3),
    rom("Item01106", "S-ROM「グラビトン」", 4, "Skill00622", 3),
    rom("Item01107", "S-ROM「月影」", 6, "Skill00623", 1),
    rom("Item01108", "S-ROM「陽光」", 6, "Skill00624", 0),
    rom("Item01109", "S-ROM「電撃波」", 3, "Skill00625", 1),
    rom("Item01110", "S-ROM「マジックシールド」", 2, "Skill00626", 2),
    rom("Item01111", "S-ROM「シールド」", 2, "Skill00627", 2),
    {"Item01112", "金星の腕輪", "光抵抗・闇弱点", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 35, .incHp = 10, .incStr = 20, .incDef = 20, .incSpd = 20, .parHp = 5, .parStr = 10, .parDef = 10, .parSpd = 10, .isEventItem = true}, {
        eleDamage(unsealed && ele(ELE_LIGHT), percent(50)),
        eleDamage(unsealed && ele(ELE_DARK), percent(200))}},
    {"Item01113", "天使の輪っか", "実は蛍光灯。自分がメタル系でないなら、クリティカル無効", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 5, .cost = 25, .incStr = 10, .incDef = 10, .incSpd = 10, .incMgc = 10, .incMdf = 10, .parStr = 5, .parDef = 5, .parSpd = 5, .parMgc = 5, .parMdf = 5, .isEventItem = true}, {
        hiKyusyo(!hasAbility("PassiveSkill00089"), set(0))}},
    {"Item01114", "革のベルト", "武器として使える", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 1, .cost = 5, .incStr = 5, .incSpd = 5, .parStr = 3, .parSpd = 2, .addSkillClassName = "Skill00689"}},
    rom("Item01115", "S-ROM「ゴールデン・チェーン」", 4, "Skill00690", 0),
    rom("Item01116", "S-ROM「シルバー・チェーン」", 4, "Skill00691", 1),
    rom("Item01117", "S-ROM「スター・オーシャン」", 6, "Skill00692", 0),
    {"Item01118", "しょぼんシールド", "しょぼーん専用の防具。状態異常無効", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 5, .cost = 5, .incDef = 50, .incMdf = 50, .parDef = 20, .parMdf = 20, .soubiOnlyClassNames = {"Chara00330"}, .isEventItem = true}, {
        guard(always)}},
    rom("Item01119", "S-ROM「ギガワロス」", 6, "Skill00696", 0),
    rom("Item01120", "S-ROM「放電現象」", 7, "Skill00697", 1),
    rom("Item01121", "S-ROM「トールハンマー」", 6, "Skill00698", 2),
    rom("Item01122", "S-ROM「ヘヴンレイ」", 6, "Skill00699", 1),
    rom("Item01123", "S-ROM「ダイヤモンドカッター」", 6, "Skill00700", 2),
    {"Item01124", "高出力タビー砲", "タビー専用", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 7, .cost = 25, .incMgc = 70, .parMgc = 35, .soubiOnlyClassNames = {"Chara00001"}, .isEventItem = true, .addSkillClassName = "Skill00527"}},
    rom("Item01125", "S-ROM「オーラ」", 4, "Skill00528", 0),
    rom("Item01126", "S-ROM「茨世界」", 7, "Skill00531", 3),
    rom("Item01127", "S-ROM「モーゼインパクト」", 7, "Skill00532", 3),
    rom("Item01128", "S-ROM「地獄の銀河」", 7, "Skill00533", 3),
    rom("Item01129", "S-ROM「爆弾低気圧」", 6, "Skill00534", 2),
    rom("Item01130", "S-ROM「フェンリル」", 6, "Skill00559", 0),
    rom("Item01131", "S-ROM「ヨルムンガンド」", 6, "Skill00560", 1),
    rom("Item01132", "S-ROM「エナジードレイン」", 5, "Skill00561", 0),
    rom("Item01133", "S-ROM「ライフドレイン」", 6, "Skill00562", 1),
    rom("Item01134", "S-ROM「雷樹」", 6, "Skill00563", 0),
    rom("Item01135", "S-ROM「ロックアイス」", 1, "Skill00564", 3),
    {"Item01136", "バット", "物理技の威力が1.15倍、命中が-5%される。やきう民専用", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incStr = 20, .parStr = 10, .soubiOnlyRaces = {RACE_YAKIU}, .addSkillClassName = "Skill00565"}, {
        power(physical, percent(115)),
        hit(physical, percent(95))}},
    {"Item01137", "金属バット", "物理技の威力が1.3倍、命中が-10%される。やきう民専用", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 20, .incStr = 40, .parStr = 20, .soubiOnlyRaces = {RACE_YAKIU}, .addSkillClassName = "Skill00566"}, {
        power(physical, percent(130)),
        hit(physical, percent(90))}},
    {"Item01138", "さよならバット", "物理技の威力が1.45倍、命中が-15%される。やきう民専用", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 6, .cost = 30, .incStr = 60, .parStr = 30, .soubiOnlyRaces = {RACE_YAKIU}, .addSkillClassName = "Skill00567"}, {
        power(physical, percent(145)),
        hit(physical, percent(85))}},
    {"Item01139", "ビリビリボール", "バトル開始時・攻撃を成功させた後、自分が麻痺状態になる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 5, .cost = 25, .incStr = 20, .incSpd = 20, .incMgc = 20, .parStr = 10, .parSpd = 10, .parMgc = 10}, {
        startMe(always, suffer(AIL_MAHI)),
        afterHit(always, suffer(AIL_MAHI)).silent()}},
    {"Item01140", "ポイズンボール", "バトル開始時、自分が毒状態になる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 5, .cost = 25, .incDef = 30, .incMdf = 30, .parDef = 15, .parMdf = 15}, {
        startMe(always, suffer(AIL_DOKU))}},
    rom("Item01141", "S-ROM「晴天」", 2, "Skill00580", 1),
    rom("Item01142", "S-ROM「霧雨」", 2, "Skill00584", 1),
    rom("Item01143", "S-ROM「人工降雪」", 2, "Skill00581", 1),
    rom("Item01144", "S-ROM「人工地吹雪」", 2, "Skill00583", 2),
    rom("Item01145", "S-ROM「人工砂嵐」", 2, "Skill00585", 1),
    rom("Item01146", "S-ROM「人工突風」", 2, "Skill00586", 1),
    {"Item01147", "雷神", "敵の力が敵の魔力よりかなり高いとき、技の威力が上がる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 6, .cost = 30, .incStr = 30, .incMgc = 30, .parStr = 15, .parMgc = 15}, {
        power(always, [](Act& a, int64_t power) { return outweighed(a, power, a.target.getStr(), a.target.getMgc()); })}},
    {"Item01148", "風神", "敵の魔力が敵の力よりかなり高いとき、技の威力が上がる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 6, .cost = 30, .incStr = 30, .incMgc = 30, .parStr = 15, .parMgc = 15}, {
        power(always, [](Act& a, int64_t power) { return outweighed(a, power, a.target.getMgc(), a.target.getStr()); })}},
    {"Item01149", "呪いのコンピュータ", "一部のタビロン専用。一部の技の威力が1.5倍になる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 6, .cost = 30, .incStr = 40, .incMgc = 40, .parStr = 20, .parMgc = 20, .charaCost = 10, .soubiOnlyClassNames = {"Chara00017", "Chara00171", "Chara00102", "Chara00454"}, .addSkillClassName = "Skill00595"}, {
        power(move("Skill00023"), percent(150)),
        power(move("Skill00141"), percent(150)),
        power(move("Skill01028"), percent(150))}},
    {"Item01150", "魔法の鏡", "相手の回復を無効化する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 5, .cost = 25, .incMgc = 30, .incMdf = 20, .parMgc = 15, .parMdf = 10}, {
        recoverLimit(always)}},
    {"Item01151", "命中メガネ", "命中率が10%アップする", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 2, .cost = 10, .incDef = 10, .incMdf = 10, .parDef = 5, .parMdf = 5}, {
        hit(always, percent(110))}},
    {"Item01152", "如意棒", "物理技を当てた後、敵の防御を-5%する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 7, .cost = 35, .incStr = 50, .incDef = 10, .incMdf = 10, .parStr = 25, .parDef = 5, .parMdf = 5}, {
        damage(physical, buffTarget(DEF, -5))}},
    {"Item01153", "防炎スプレー", "木属性が装備すると、火属性ダメージを80%軽減する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 5, .cost = 25, .incDef = 20, .incMdf = 20, .parDef = 10, .parMdf = 10}, {
        eleDamage(meEle(ELE_PLANT) && ele(ELE_FIRE), percent(20))}},
    {"Item01154", "等倍メガネ", "攻撃前に敵の回避率と自分の命中率が等倍になる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 4, .cost = 30, .incHp = 20, .parHp = 10}, {
        beforeHit([](const Act& a) { return a.me.hitPar != 100 || a.target.avePar != 100; }, [](Act& a) {
          // Sets both rates back to 100 in one go, which wipes out penalties and bonuses alike: an
          // accuracy of 80 rises and one of 120 falls. The values are stored in the fighters
          // themselves, not just used for this hit. The condition before it holds as soon as one
          // of the two differs from 100, so with both at 100 the rule has nothing to do and isn't
          // applied.
          a.me.hitPar = a.target.avePar = 100;
        })}},
    {"Item01155", "ぽよぽよふうせん", "地属性無効、火・風属性弱点", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 4, .cost = 20, .incHp = 20, .incSpd = -20, .parHp = 10, .parSpd = -10}, {
        eleDamage(ele(ELE_GROUND), percent(0)),
        eleDamage(ele(ELE_FIRE, ELE_WIND), percent(200))}},
    {"Item01156", "シールドブレイカー", "シールド系のパッシブを打ち破る", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 6, .cost = 30, .incStr = 60, .parStr = 30, .shieldBreak = true, .addSkillClassName = "Skill00596"}},
    {"Item01157", "熱した鉄板", "火属性以外が装備すると火傷する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incStr = 10, .incMgc = 10, .parStr = 5, .parMgc = 5, .addSkillClassName = "Skill00598"}, {
        startMe(!meEle(ELE_FIRE), suffer(AIL_YAKEDO))}},
    {"Item01158", "ドライアイス", "氷属性以外が装備すると凍傷になる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incStr = 10, .incMgc = 10, .parStr = 5, .parMgc = 5, .addSkillClassName = "Skill00599"}, {
        startMe(!meEle(ELE_ICE), suffer(AIL_TOUSYOU))}},
    {"Item01159", "魔除け", "呪い無効", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incMdf = 10, .parMdf = 5}, {
        guard(effectType(EFFECT_TYPE_NOROI))}},
    {"Item01160", "ミトン", "火傷無効", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incDef = 10, .parDef = 5}, {
        guard(effectType(EFFECT_TYPE_YAKEDO))}},
    {"Item01161", "あったか手袋", "凍傷無効", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incDef = 10, .parDef = 5}, {
        guard(effectType(EFFECT_TYPE_TOUSYOU))}},
    {"Item01162", "あべこベスト", "自分の弱点・抵抗を反転させる（倍率０の場合、効果なし）", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 5, .cost = 25, .incDef = 20, .incMdf = 20, .parDef = 10, .parMdf = 10}},
    {"Item01163", "パワージェム", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 5, .cost = 25, .incStr = 50, .parStr = 25}},
    {"Item01164", "ソウルストーン", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 5, .cost = 25, .incMgc = 50, .parMgc = 25}},
    {"Item01165", "サバークの剣", "太古の昔、サバーク城の兵士が使用していた剣", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 20, .incStr = 15, .incDef = 15, .incSpd = 10, .parStr = 10, .parDef = 10, .parSpd = 5, .isEventItem = true, .addSkillClassName = "Skill00720"}},
    {"Item01166", "封印術の巻物", "封印術について記されている巻物", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 15, .incMdf = 30, .parMdf = 15, .addSkillClassName = "Skill00722"}},
    {"Item01167", "裏アヒャのナイフ", "シークレットレア。アヒャ専用。自分自身に変化が起きる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 7, .cost = 50, .incHp = 100, .incStr = 100, .parHp = 50, .parStr = 50, .charaCost = 20, .soubiOnlyClassNames = {"Chara00191"}, .addSkillClassName = "Skill00723"}, {
        startMe(always, become(ELE_DARK)),
        startMe(always, suffer(AIL_KISEI))}},
    {"Item01168", "裏オワタ砲", "シークレットレア。オワタ専用。自分自身に変化が起きる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 7, .cost = 50, .incSpd = 100, .incMgc = 100, .parSpd = 50, .parMgc = 50, .charaCost = 20, .soubiOnlyClassNames = {"Chara00060"}, .addSkillClassName = "Skill00724"}, {
        startMe(always, become(ELE_DARK)),
        startMe(always, suffer(AIL_MAHI))}},
    {"Item01169", "覗きの目玉", "シークレットレア。自分自身に変化が起きる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 50, .incMgc = 400, .parMgc = 200, .charaCost = 20}, {
        startMe(always, become(ELE_DARK)),
        startMe(always, suffer(AIL_HAIJIN))}},
    {"Item01170", "メルトソーダ", "戦闘開始時、水属性に変化する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 25, .incHp = 50, .parHp = 25}, {
        startMe(always, become(ELE_WATER))}},
    {"Item01171", "日没の剣", "火属性特効・技により強くなった日射しを弱める", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 5, .cost = 30, .incStr = 50, .parStr = 25, .tokkouFire = true}, {
        damageAfter(weather(WEATHER_SUNNY), [](Act&) { CommonStatus::resetWeather(); })}},
    {"Item01172", "水星の腕輪", "水抵抗・雷弱点", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 35, .incHp = 40, .incMgc = 30, .parHp = 20, .parMgc = 15, .isEventItem = true}, {
        eleDamage(unsealed && ele(ELE_WATER), percent(50)),
        eleDamage(unsealed && ele(ELE_THUNDER), percent(200))}},
    {"Item01173", "サバークの鎧", "火耐性・水弱点", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 5, .cost = 25, .incDef = 30, .incMdf = 20, .parDef = 15, .parMdf = 10, .isEventItem = true}, {
        eleDamage(ele(ELE_FIRE), percent(50)),
        eleDamage(ele(ELE_WATER), percent(200))}},
    {"Item01174", "荒波の石碑", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 5, .cost = 25, .incStr = 10, .incSpd = 40, .parStr = 5, .parSpd = 20}},
    {"Item01175", "夜の塊", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 5, .cost = 25, .incHp = 20, .incMdf = 30, .parHp = 10, .parMdf = 15}},
    {"Item01176", "エレメンタル・ゼロ", "自分と相手の技を全て無属性にする", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 50, .incHp = 1, .incStr = 1, .incDef = 1, .incSpd = 1, .incMgc = 1, .incMdf = 1, .parHp = 5, .parStr = 5, .parDef = 5, .parSpd = 5, .parMgc = 5, .parMdf = 5}, {
        attackEle(always, set(ELE_NONE)),
        hiAttackEle(always, set(ELE_NONE))}},
    {"Item01177", "グラブハンマー", "水属性の物理技の威力が5増加", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 15, .incStr = 30, .parStr = 15, .addSkillClassName = "Skill00805"}, {
        power(ele(ELE_WATER) && physical, add(5))}},
    {"Item01178", "海藻のローブ", "水・木属性の被ダメージを8%減少", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 3, .cost = 15, .incDef = 30, .parDef = 15}, {
        eleDamage(ele(ELE_WATER, ELE_PLANT), percent(92))}},
    {"Item01179", "ファイアワンド", "炎属性の特殊技の威力が10増加", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 20, .incMgc = 20, .incMdf = 20, .parMgc = 10, .parMdf = 10, .addSkillClassName = "Skill00810"}, {
        power(ele(ELE_FIRE) && special, add(10))}},
    {"Item01180", "アイスワンド", "氷属性の特殊技の威力が10増加", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 20, .incMgc = 20, .incMdf = 20, .parMgc = 10, .parMdf = 10, .addSkillClassName = "Skill00809"}, {
        power(ele(ELE_ICE) && special, add(10))}},
    {"Item01181", "プリンセスロッド", "一部のタビロン専用。光属性の特殊技の威力が15増加", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 7, .cost = 40, .incHp = 10, .incSpd = 10, .incMgc = 40, .incMdf = 20, .parHp = 5, .parSpd = 5, .parMgc = 20, .parMdf = 10, .soubiOnlyClassNames = {"Chara00149", "Chara00169", "Chara00301"}}, {
        power(ele(ELE_LIGHT) && special, add(15))}},
    {"Item01182", "桃色ヌンチャク", "一部のタビロン専用。無属性の物理技の威力が20増加", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 5, .cost = 25, .incStr = 20, .incDef = 20, .incSpd = 10, .parStr = 10, .parDef = 10, .parSpd = 5, .soubiOnlyClassNames = {"Chara00156"}}, {
        power(ele(ELE_NONE) && physical, add(20))}},
    {"Item01183", "破線の縄跳び", "ジャンプすると回避が20%上昇（上昇は30%まで）", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 5, .cost = 25, .incDef = 10, .incSpd = 40, .parDef = 5, .parSpd = 20}, {
        afterHit([](const Act& a) {
          // Both moves are recognised by class name, so a changed caption doesn't matter. The
          // limit of 129 works together with the cap of 130 below: from 100 the rate goes to 120,
          // then to 130, and there the condition ends it. It also protects a rate that something
          // else has raised above 130; without it, std::min would pull 150 down to 130.
          return a.me.avePar <= 129 && (a.skill.className == "Skill00185" || a.skill.className == "Skill00058");
        }, [](Act& a) { a.me.avePar = std::min<int64_t>(a.me.avePar + 20, 130); })}},
    {"Item01184", "鎮痛剤", "3回だけダメージを5%減する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incHp = 10, .parHp = 5}, {
        hidamage(always, percent(95)).upTo(3)}},
    {"Item01185", "天使の衣", "HPが65%以上の状態で攻撃を受けた時、2回だけダメージを20%軽減する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 6, .cost = 30, .incHp = 60, .parHp = 25}, {
        hidamage(hpFrom(65), percent(80)).upTo(2)}},
    {"Item01186", "未練の想い", "HPが満タンの状態でHPが0になる攻撃を受けた時、1度だけHPを1残す", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 20, .incStr = 10, .incSpd = 10, .incMgc = 10, .parStr = 5, .parSpd = 5, .parMgc = 5}},
    {"Item01187", "処刑の石碑", "相手が封印状態のとき、技威力が20上昇する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 4, .cost = 20, .incStr = 20, .incMgc = 20, .parStr = 10, .parMgc = 10}, {
        power([](const Act& a) { return a.target.ail == AIL_HUIN; }, add(20))}},
    {"Item01188", "サイコバッテリー", "雷属性の技の威力が5上昇", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 3, .cost = 5, .incMgc = 10, .parMgc = 5}, {
        power(ele(ELE_THUNDER), add(5))}},
    {"Item01189", "水斬の剣", {}, {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 20, .incStr = 15, .incSpd = 10, .incMgc = 15, .parStr = 10, .parSpd = 5, .parMgc = 10, .isEventItem = true, .addSkillClassName = "Skill00816"}},
    {"Item01190", "ウォータワンド", "水属性の特殊技の威力が10増加", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 20, .incDef = 20, .incMdf = 20, .parDef = 10, .parMdf = 10, .addSkillClassName = "Skill00817"}, {
        power(ele(ELE_WATER) && special, add(10))}},
    {"Item01191", "地球の腕輪", "相手の腕輪の効果を封じる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 35, .incHp = 20, .incStr = 10, .incDef = 10, .incSpd = 10, .incMgc = 10, .incMdf = 10, .parHp = 10, .parStr = 5, .parDef = 5, .parSpd = 5, .parMgc = 5, .parMdf = 5, .isEventItem = true}, {
        udewaLimit(always)}},
    {"Item01192", "tanasinnの鈴", "tanasinn専用", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 5, .incHp = 20, .parHp = 10, .soubiOnlyClassNames = {"Chara00100"}}},
    {"Item01193", "使い古した包丁", "ｶｰﾁｬﾝ・ダディクール専用。クリティカルダメージ1.5倍", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 20, .incStr = 50, .parStr = 25, .soubiOnlyClassNames = {"Chara00164", "Chara00011"}, .addSkillClassName = "Skill00857"}, {
        kyusyoDamage(always, percent(150)).silent()}},
    {"Item01194", "スタワー", "HP1になるが1回だけダメージを受けない。美味しくないが高級食材である", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 5, .cost = 15, .incSpd = 30, .parSpd = 15}, {
        startMe(always, [](Act& a) { a.me.hp = 1; })}},
    {"Item01195", "宝戟", "パッシブ「摂化」を所持する場合、パッシブの対象が自分のみになる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 7, .cost = 35, .incStr = 30, .incMgc = 30, .parStr = 15, .parMgc = 15, .addSkillClassName = "Skill00867"}},
    {"Item01196", "ロッカー", "おらっ！出てこい専用", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 5, .cost = 50, .incStr = 20, .incDef = 20, .incSpd = -50, .parStr = 10, .parDef = 10, .soubiOnlyClassNames = {"Chara00029"}, .addSkillClassName = "Skill00858"}},
    {"Item01197", "海王の腕輪", "水属性の技威力10増加", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 35, .incHp = 10, .incStr = 30, .incMgc = 30, .parHp = 5, .parStr = 15, .parMgc = 15, .isEventItem = true}, {
        attack(unsealed && ele(ELE_WATER), add(10)).silent()}},
    {"Item01198", "ポセイドンの槍", "氷・水属性の物理技の威力が5増加", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 20, .incStr = 20, .incMdf = 20, .parStr = 10, .parMdf = 10, .isEventItem = true, .addSkillClassName = "Skill00861"}, {
        power(ele(ELE_WATER, ELE_ICE) && physical, add(5))}},
    {"Item01199", "ポセイドンの双槍", "氷・水属性の物理技の威力が10増加", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 6, .cost = 30, .incStr = 30, .incMdf = 30, .parStr = 15, .parMdf = 15, .addSkillClassName = "Skill00862"}, {
        power(ele(ELE_WATER, ELE_ICE) && physical, add(10))}},
    {"Item01200", "スターワンド", "光属性の特殊技の威力が10増加", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 20, .incMgc = 10, .incMdf = 30, .parMgc = 5, .parMdf = 15, .addSkillClassName = "Skill00868"}, {
        power(ele(ELE_LIGHT) && special, add(10))}},
    {"Item01201", "魔女の箒", "魔女専用。特殊技の威力が7上昇", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 5, .cost = 10, .incSpd = 20, .incMgc = 15, .parSpd = 10, .parMgc = 7, .soubiOnlyClassNames = {"Chara00301", "Chara00418", "Chara00426"}}, {
        power(special, add(7))}},
    {"Item01202", "泡の石碑", "雷・氷弱点。攻撃を受けた後、相手の力を-15%する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 4, .cost = 20, .incSpd = -20, .incMgc = 40, .parSpd = -10, .parMgc = 20, .isEventItem = true}, {
        eleDamage(ele(ELE_THUNDER, ELE_ICE), percent(200)),
        afterHit(always, buffTarget(STR, -15)).silent()}},
    {"Item01203", "サラマンダーの槍", "炎・地属性の物理技の威力が5増加", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 20, .incStr = 20, .incDef = 20, .parStr = 10, .parDef = 10, .isEventItem = true, .addSkillClassName = "Skill00891"}, {
        power(ele(ELE_FIRE, ELE_GROUND) && physical, add(5))}},
    {"Item01204", "サラマンダーの双槍", "炎・地属性の物理技の威力が10増加", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 6, .cost = 30, .incStr = 30, .incDef = 30, .parStr = 15, .parDef = 15, .addSkillClassName = "Skill00892"}, {
        power(ele(ELE_FIRE, ELE_GROUND) && physical, add(10))}},
    {"Item01205", "純金のトンファー", "トンファー使い専用。トンファーと名のつく技の威力が20上昇", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 5, .cost = 25, .incStr = 30, .incDef = 20, .parStr = 15, .parDef = 10, .soubiOnlyClassNames = {"Chara00089"}, .addSkillClassName = "Skill00894"}, {
        power([](const Act& a) { return a.skill.name.find("トンファー") != std::string_view::npos; }, add(20))}},
    {"Item01206", "鉄の鎧", {}, {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 2, .cost = 10, .incDef = 20, .parDef = 10}},
    {"Item01207", "鋼の鎧", {}, {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 3, .cost = 15, .incDef = 30, .parDef = 15}},
    {"Item01208", "カーボンアーマー", "火抵抗・炎技を受けると火傷になる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 4, .cost = 20, .incDef = 40, .parDef = 20}, {
        eleDamage(ele(ELE_FIRE), suffer(AIL_YAKEDO)),
        eleDamage(ele(ELE_FIRE), percent(50))}},
    {"Item01209", "十手", "無属性物理ダメージを15%軽減する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 5, .cost = 25, .incStr = 20, .incDef = 30, .parStr = 10, .parDef = 15}, {
        eleDamage(ele(ELE_NONE) && physical, percent(85))}},
    {"Item01210", "アイスピック", "相手が氷属性のとき、物理技の威力が30上昇", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 15, .incStr = 30, .parStr = 15, .isEventItem = true}, {
        power(targetEle(ELE_ICE) && physical, add(30))}},
    {"Item01211", "氷の鏡", "火属性の技を受けると一度だけ防御・魔防が70%減少する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 2, .cost = 10, .incDef = 30, .incMdf = 30, .parDef = 15, .parMdf = 15, .isEventItem = true}, {
        eleDamage(ele(ELE_FIRE), buffWithin(DEF | MDF, -70)).once()}},
    {"Item01212", "育毛剤", "ハゲ族に持たせると技威力が15上昇する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 2, .cost = 10}, {
        power(race(RACE_HAGE), add(15))}},
    {"Item01213", "グレイプニル", "木属性もしくは伝説属性の技を使用したときtanasinnに特効、強制封印", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 6, .cost = 30, .incStr = 20, .incMdf = 40, .parStr = 10, .parMdf = 20, .addSkillClassName = "Skill00915"}, {
        damage(ele(ELE_PLANT, ELE_DENSETSU) && [](const Act& a) { return a.target.name.find("tanasinn") != std::string_view::npos; }, [](Act& a, int64_t damage) {
          // Written straight into the target, so it replaces whatever ailment was there. The
          // condition accepts a name that merely contains tanasinn, unlike Item01242, which wants
          // the exact name. It reads the current name, which PassiveSkill00182 exchanges for the
          // length of a battle, so a disguised target is judged by the name it has borrowed.
          a.target.ail = AIL_HUIN;
          // The rule returns the new damage itself, here twice the old: 120 becomes 240. The
          // ailment and the doubling share one rule, so they can't come one without the other.
          return percentOf(damage, 200);
        })}},
    {"Item01214", "ダイヤのネックレス", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 5, .cost = 25, .incDef = 40, .incMdf = 20, .parDef = 20, .parMdf = 10}},
    {"Item01215", "ゴム手袋", "麻痺無効", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 2, .cost = 10, .incDef = 20, .parDef = 10}, {
        guard(effectType(EFFECT_TYPE_MAHI))}},
    {"Item01216", "真実の瞳", "混乱無効・命中率・回避率5%上昇", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 5, .cost = 25, .incStr = 10, .incSpd = 30, .incMgc = 10, .parStr = 5, .parSpd = 15, .parMgc = 5, .kyusyoPar = 5}, {
        guard(effectType(EFFECT_TYPE_KONRAN)),
        startMe(always, buff(HIT | AVE, 5))}},
    {"Item01217", "赤いふうせん", "気持ち力が上がる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .incStr = 1, .parStr = 1, .isEventItem = true}},
    {"Item01218", "青いふうせん", "気持ち魔力が上がる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .incMgc = 1, .parMgc = 1, .isEventItem = true}},
    {"Item01219", "カミナリプレート", "雷属性以外が装備すると麻痺する", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 3, .cost = 15, .incSpd = 15, .incMdf = 15, .parSpd = 8, .parMdf = 8}, {
        startMe(!meEle(ELE_THUNDER), suffer(AIL_MAHI))}},
    {"Item01220", "2周年の箱", "2周年記念に製作者がくれた箱。しぃ・つー専用", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 1, .cost = 20, .incDef = 50, .incMgc = 20, .parDef = 25, .parMgc = 10, .soubiOnlyClassNames = {"Chara00002", "Chara00260"}, .isEventItem = true}},
    {"Item01221", "裏モララーの心臓", "シークレットレア。モララー専用。自分自身に変化が起きる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 7, .cost = 50, .parHp = 100, .charaCost = 20, .soubiOnlyClassNames = {"Chara00052"}}, {
        startMe(always, become(ELE_DARK)),
        startMe(always, suffer(AIL_YAKEDO))}},
    {"Item01222", "しょぼーんロッド", "持つとウキウキしてくる。種族制限はない", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 7, .cost = 40, .incHp = 10, .incStr = 30, .incMgc = 30, .incMdf = 10, .parHp = 5, .parStr = 15, .parMgc = 15, .parMdf = 5, .isEventItem = true, .addSkillClassName = "Skill01011"}},
    {"Item01223", "ウッドシールド", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 1, .cost = 4, .incDef = 20, .incMdf = 20, .isEventItem = true}},
    {"Item01224", "ウッドソード", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 1, .cost = 4, .incStr = 20, .incMgc = 20, .isEventItem = true, .addSkillClassName = "Skill01006"}},
    {"Item01225", "モラルの盾", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 2, .cost = 8, .incDef = 40, .incMdf = 40, .isEventItem = true}},
    {"Item01226", "モラルの剣", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 8, .incStr = 40, .incMgc = 40, .isEventItem = true, .addSkillClassName = "Skill01007"}},
    {"Item01227", "スーパーシールド", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 3, .cost = 12, .incDef = 60, .incMdf = 60, .isEventItem = true}},
    {"Item01228", "スーパーソード", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 12, .incStr = 60, .incMgc = 60, .isEventItem = true, .addSkillClassName = "Skill01008"}},
    {"Item01229", "ウルトラシールド", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 4, .cost = 16, .incDef = 80, .incMdf = 80, .isEventItem = true}},
    {"Item01230", "ウルトラソード", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 16, .incStr = 80, .incMgc = 80, .isEventItem = true, .addSkillClassName = "Skill01009"}},
    {"Item01231", "マスターシールド", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 5, .cost = 20, .incDef = 100, .incMdf = 100, .isEventItem = true}},
    {"Item01232", "マスターソード", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 5, .cost = 20, .incStr = 100, .incMgc = 100, .isEventItem = true, .addSkillClassName = "Skill01010"}},
    {"Item01233", "ドラゴンシールド", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 6, .cost = 24, .incDef = 100, .incMdf = 100, .isEventItem = true}},
    {"Item01234", "ドラゴンソード", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 6, .cost = 24, .incStr = 100, .incMgc = 100, .isEventItem = true}},
    {"Item01235", "冥界の盾", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 7, .cost = 25, .incDef = 100, .incMdf = 100, .isEventItem = true}},
    {"Item01236", "冥界の剣", "", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 7, .cost = 25, .incStr = 100, .incMgc = 100, .isEventItem = true}},
    {"Item01237", "アルティメットシールド", "冒険で力を発揮する究極の盾", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 7, .cost = 25, .incDef = 999, .incMdf = 999, .isEventItem = true}},
    {"Item01238", "アルティメットソード", "冒険で力を発揮する究極の剣", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 7, .cost = 25, .incStr = 999, .incMgc = 999, .isEventItem = true}},
    {"Item01239", "太陽の腕輪", "技威力が10増加。伝説弱点。", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 50, .incHp = 20, .incStr = 16, .incDef = 16, .incSpd = 16, .incMgc = 16, .incMdf = 16, .parHp = 10, .parStr = 8, .parDef = 8, .parSpd = 8, .parMgc = 8, .parMdf = 8, .isEventItem = true}},
    {"Item01240", "月の腕輪", "野生のタビロンに遭遇しにくくなる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .encountPlusMax = 50, .isEventItem = true}},
    {"Item01241", "彗星の腕輪", "一度だけ先制攻撃になる", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 7, .cost = 15, .isEventItem = true}},
    {"Item01242", "服の破損データ", "tanasinnからの被ダメージを20%減", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BOUGU, .rare = 4, .cost = 20, .incHp = 10, .incMdf = 30, .parHp = 5, .parMdf = 15, .isEventItem = true}, {
        hidamage([](const Act& a) { return a.target.name == "tanasinn"; }, percent(80))}},
    {"Item01243", "当たり棒", "折れた状態のとき氷属性で与えるダメージ1.1倍。アイスマン専用", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incHp = 20, .parHp = 10, .soubiOnlyClassNames = {"Chara00367"}}, {
        damage([](const Act& a) { return a.me.hensin1Cnt >= 1; } && ele(ELE_ICE), percent(110))}},
    {"Item01244", "ふりかけ", "かけたら美味しそうなタビロン専用。力が上昇しているとき攻撃時HP5%回復", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .soubiOnlyClassNames = {"Chara00045", "Chara00121", "Chara00189", "Chara00396", "Chara00046", "Chara00120"}, .isEventItem = true}, {
        damage([](const Act& a) { return a.me.strPar > 100; }, [](Act& a) {
          // This effect has no damage parameter and returns nothing: it uses the moment of the hit
          // only to heal and leaves the damage alone. The share is taken from the maximum HP, so a
          // holder with 400 gets 20 however hurt it is. The condition before it asks for a
          // strength rate above 100, so at exactly 100 nothing is healed.
          a.me.hp += percentOf(a.me.maxHp, 5);
          // Called after the HP has changed, so that it works with the new value.
          a.me.statusHead();
        }).silent()}},
    {"Item01245", "終末の書", "特に強い装備ではないが、退廃の地の東にある石碑と関係がありそうだ", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 7, .cost = 50, .isEventItem = true, .addSkillClassName = "Skill01048"}},
    {"Item01246", "コロコロクリーナー", "ハゲ族特効。物理技の威力+10。一部のタビロン専用", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_OTHER, .rare = 1, .cost = 5, .incHp = 10, .incStr = 10, .parHp = 5, .parStr = 5, .soubiOnlyClassNames = {"Chara00223", "Chara00085", "Chara00024"}}, {
        power(physical, add(10)),
        damage(targetRace(RACE_HAGE), percent(200))}},
    {"Item01247", "ハイペリオン", "地・風・木属性物理技の威力+6", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 5, .cost = 25, .incStr = 30, .incDef = 20, .parStr = 15, .parDef = 10, .addSkillClassName = "Skill01071"}, {
        power(ele(ELE_GROUND, ELE_WIND, ELE_PLANT) && physical, add(6))}},
    {"Item01248", "マリアナ", "水・闇属性特殊技の威力+8", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 6, .cost = 30, .incMgc = 30, .incMdf = 30, .parMgc = 15, .parMdf = 15, .addSkillClassName = "Skill01087"}, {
        power(ele(ELE_WATER, ELE_DARK) && special, add(8))}},
    {"Item01249", "ライトセーバー", "雷属性物理技の威力+9", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 7, .cost = 35, .incStr = 50, .incSpd = 20, .parStr = 25, .parSpd = 10, .addSkillClassName = "Skill01072"}, {
        power(ele(ELE_THUNDER) && physical, add(9))}},
    {"Item01250", "グレイシャーランス", "氷属性物理技の威力+10", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 7, .cost = 35, .incStr = 50, .incDef = 20, .incSpd = -10, .incMdf = 10, .parStr = 25, .parDef = 10, .parSpd = -5, .parMdf = 5, .addSkillClassName = "Skill01088"}, {
        power(ele(ELE_ICE) && physical, add(10))}},
    {"Item01251", "赤えのぐ", "後攻。相手を火属性にする（PVPのみ発動。同色のペンキをメンバーが装備しているとき不発）", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incStr = 16, .parStr = 8, .koukou = true, .isEventItem = true, .isEnogu = true}, {
        paint(!targetEle(ELE_FIRE) && versus && !sideHolds("Item01049"), paintTarget(ELE_FIRE))}},
    {"Item01252", "青えのぐ", "後攻。相手を水属性にする（PVPのみ発動。同色のペンキをメンバーが装備しているとき不発）", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incMgc = 16, .parMgc = 8, .koukou = true, .isEventItem = true, .isEnogu = true}, {
        paint(!targetEle(ELE_WATER) && versus && !sideHolds("Item01050"), paintTarget(ELE_WATER))}},
    {"Item01253", "緑えのぐ", "後攻。相手を風属性にする（PVPのみ発動。同色のペンキをメンバーが装備しているとき不発）", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incDef = 16, .parDef = 8, .koukou = true, .isEventItem = true, .isEnogu = true}, {
        paint(!targetEle(ELE_WIND) && versus && !sideHolds("Item01051"), paintTarget(ELE_WIND))}},
    {"Item01254", "黄えのぐ", "後攻。相手を雷属性にする（PVPのみ発動。同色のペンキをメンバーが装備しているとき不発）", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incSpd = 16, .parSpd = 8, .koukou = true, .isEventItem = true, .isEnogu = true}, {
        paint(!targetEle(ELE_THUNDER) && versus && !sideHolds("Item01052"), paintTarget(ELE_THUNDER))}},
    {"Item01255", "みずいろえのぐ", "後攻。相手を氷属性にする（PVPのみ発動。同色のペンキをメンバーが装備しているとき不発）", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incMdf = 16, .parMdf = 8, .koukou = true, .isEventItem = true, .isEnogu = true}, {
        paint(!targetEle(ELE_ICE) && versus && !sideHolds("Item01053"), paintTarget(ELE_ICE))}},
    {"Item01256", "ちゃいろえのぐ", "後攻。相手を地属性にする（PVPのみ発動。同色のペンキをメンバーが装備しているとき不発）", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 2, .cost = 10, .incHp = 16, .parHp = 8, .koukou = true, .isEventItem = true, .isEnogu = true}, {
        paint(!targetEle(ELE_GROUND) && versus && !sideHolds("Item01054"), paintTarget(ELE_GROUND))}},
    {"Item01257", "黒えのぐ", "後攻。相手を闇属性にする（PVPのみ発動。同色のペンキをメンバーが装備しているとき不発）", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 15, .incStr = 24, .parStr = 12, .koukou = true, .isEventItem = true, .isEnogu = true}, {
        paint(!targetEle(ELE_DARK) && versus && !sideHolds("Item01055"), paintTarget(ELE_DARK))}},
    {"Item01258", "白えのぐ", "後攻。相手を光属性にする（PVPのみ発動。同色のペンキをメンバーが装備しているとき不発）", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 3, .cost = 15, .incMdf = 24, .parMdf = 12, .koukou = true, .isEventItem = true, .isEnogu = true}, {
        paint(!targetEle(ELE_LIGHT) && versus && !sideHolds("Item01056"), paintTarget(ELE_LIGHT))}},
    {"Item01259", "神秘のえのぐ", "後攻。相手を木属性にする（PVPのみ発動。同色のペンキをメンバーが装備しているとき不発）", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 5, .cost = 25, .incHp = 40, .parHp = 20, .koukou = true, .isEventItem = true, .isEnogu = true}, {
        paint(!targetEle(ELE_PLANT) && versus && !sideHolds("Item01057"), paintTarget(ELE_PLANT))}},
    {"Item01260", "伝説のえのぐ", "後攻。相手を伝説属性にする（PVPのみ発動。同色のペンキをメンバーが装備しているとき不発）", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 5, .cost = 25, .incHp = 8, .incStr = 16, .incMgc = 16, .parHp = 4, .parStr = 8, .parMgc = 8, .koukou = true, .isEventItem = true, .isEnogu = true}, {
        paint(!targetEle(ELE_DENSETSU) && versus && !sideHolds("Item01058"), paintTarget(ELE_DENSETSU))}},
    {"Item01261", "アビスワンド", "闇属性の特殊技の威力が10増加", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 4, .cost = 20, .incDef = 30, .incMgc = 10, .parDef = 15, .parMgc = 5, .addSkillClassName = "Skill01089"}, {
        power(ele(ELE_DARK) && special, add(10))}},
    {"Item01262", "ブリューナク", "4周年記念に配布された槍。野生動物に特効", {.itemType = ITEM_TYPE_MOCHIMONO, .mochimonoType = MOCHIMONOTYPE_BUKI, .rare = 7, .cost = 20, .parStr = 12, .parMgc = 12, .addSkillClassName = "Skill01090"}, {
        damage([](const Act& a) { return a.target.isYaseiDoubutsu; }, percent(200))}},
};
// Refers to the table above, which stays in place as long as the program runs. A row added to the
// array is covered without a change here.
const Rows<ItemRow> listed(rows);

}  // namespace
