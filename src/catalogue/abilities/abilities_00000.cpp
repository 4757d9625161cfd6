/*
 * Defines the abilities of creatures as a constexpr table that is handed to the catalogue. A row's
 * rules each join a hook, a test and a change; some rows set flags instead. `me` is the holder and
 * `target` the other creature, except under the start hooks, where `me` is the creature affected
 * and `target` the holder. Hooks such as power and lastDamage serve the holder's own move,
 * hidamage and hiHit a move it receives. What must last from one hook to a later one is kept on
 * the creature or its passiveSkill. A change sets `silent` when it has nothing to announce.
 */
#include "catalogue/Catalogue.h"
#include "core/status/Battle.h"
#include "model/ModelHooks.h"

using namespace rules;

namespace {

// Rules that only abilities use

constexpr int64_t CharaBase::* fivePars[] = {&CharaBase::strPar, &CharaBase::defPar, &CharaBase::spdPar,
                                             &CharaBase::mgcPar, &CharaBase::mdfPar};

// Takes half of the current HP, not of the maximum: a creature with 200 of 300 HP goes to 100. The
// clamp that follows leaves at least 1 HP, so halving alone can't fell anyone.
void halveHp(CharaBase& chara) {
  chara.hp = percentOf(chara.hp, 50);
  chara.hpHeadHpMaxAndLowHp1();
}
// Counts on the side that `oneOfThem` belongs to, so passing `a.me` asks about the holder's side
// and `a.target` about the opposing one. The creature itself is part of the list: lastOne below
// expects 1, not 0. Fallen members are counted too unless `which` rules them out.
int64_t count(const CharaBase& oneOfThem, auto which) {
  const CharaList& side = oneOfThem.getMyBattleMember();
  return std::count_if(side.begin(), side.end(), [&](const auto& chara) { return which(*chara); });
}
// A creature with exactly 0 HP counts as fallen, which agrees with the `fallen` and `targetFallen`
// tests.
int64_t living(const CharaBase& oneOfThem) {
  return count(oneOfThem, [](const CharaBase& chara) { return chara.hp > 0; });
}
// Looks for the parts anywhere in the displayed name, not in the class name. A move called "飛び蹴り"
// matches "蹴", for instance. Renaming a move can therefore change which abilities respond to it,
// and a short part such as "打" reaches any name that contains that character.
bool named(const SkillBase& skill, std::initializer_list<Name> parts) {
  return std::any_of(parts.begin(), parts.end(), [&](Name part) { return skill.name.find(part) != Name::npos; });
}
/// Does `other` end with the last UTF-8 character of `text`?
bool rhymes(std::string_view text, std::string_view other) {
  // Walks back over the UTF-8 continuation bytes, which have the form 10xxxxxx, to the byte that
  // starts the last character. For "キック", 9 bytes long, it skips two bytes and stops at index 6.
  const auto last = std::find_if(text.rbegin(), text.rend(), [](char c) { return (c & 0xc0) != 0x80; });
  // Turns the reverse iterator into an index: for "キック" rend() - last is 7, less 1 is 6, and the
  // substring from there is "ク". An empty text has no starting byte, and the first half of the
  // condition must catch that, because 0 - 1 as a size_t would make substr throw.
  return last != text.rend() && other.ends_with(text.substr(size_t(text.rend() - last) - 1));
}

// Strictly more than half, unlike atLeastHalfHp, which also accepts exactly half. With a maximum
// of 100, 50 HP fails and 51 passes. The division drops the fraction, so with a maximum of 101 the
// limit is still 50.
constexpr Test overHalfHp{[](const Act& a) { return a.me.hp > a.me.maxHp / 2; }};
// Reads a counter on the creature instead of comparing hp with maxHp, so healing back to full
// doesn't by itself make the test fail.
constexpr Test wasHurt{[](const Act& a) { return a.me.hidamgeCnt > 0; }};
// Combined with manyFoes for the stronger bonus of PassiveSkill00017, and used alone in
// PassiveSkill00207, which therefore also works when one creature is left on each side.
constexpr Test lastOne{[](const Act& a) { return living(a.me) == 1; }};
constexpr Test manyFoes{[](const Act& a) { return living(a.target) > 1; }};
// Strict, so equal numbers give no bonus: 2 against 3 passes, 3 against 3 doesn't. Only living
// members count, so the answer can change in the course of a battle.
constexpr Test fewer{[](const Act& a) { return living(a.me) < living(a.target); }};
// Compares class names, so two moves that merely share a displayed name are different. An empty
// beforeSkillClassName needs no test here, since it equals no named move. PassiveSkill00009 asks
// for the opposite, a different move, and so has to rule out the empty name itself.
constexpr Test sameMove{[](const Act& a) { return a.me.beforeSkillClassName == a.skill.className; }};
constexpr Test critical{[](const Act& a) { return a.skill.kyusyoFlg; }};
// Any change to the target's speed counts, whether the move raises it or lowers it.
// PassiveSkill00204 uses this test twice, to refuse the change of speed and to cancel the damage
// of the same move.
constexpr Test slows{[](const Act& a) { return a.skill.fluctTargetSpd != 0; }};
// Any one of the three is enough. It is used under the start hooks, where `me` is each creature of
// a side in turn, so it describes the creature that gets the bonus and not the holder.
constexpr Test carpenter{
    [](const Act& a) { return a.me.ele == ELE_THUNDER || a.me.ele == ELE_PLANT || a.me.race == RACE_HAHAJA; }};
// The date comes from modelHooks.now() and is asked for at each test, not kept from the start of
// the battle.
constexpr Test christmas{[](const Act&) {
  const auto today = modelHooks.now();
  // The inner brackets matter: && binds tighter than ||, so without them the 25th of any month
  // would pass.
  return today.month() == 12 && (today.day() == 24 || today.day() == 25);
}};
// The list belongs to the holder's ability and is filled by the second rule of PassiveSkill00200.
// While it is empty nothing is found and the test fails.
constexpr Test knownEle{[](const Act& a) {
  const auto& known = a.me.passiveSkill->customIntList;
  return std::find(known.begin(), known.end(), a.skill.ele) != known.end();
}};

// Brings the five stat percentages of both creatures into 50 to 150, where 100 is the unchanged
// stat: 200 becomes 150, 30 becomes 50 and 120 stays. Accuracy and evasion are not in fivePars and
// keep their values. PassiveSkill00239 runs it before the holder's moves and before those it
// receives.
constexpr Change capBoth{[](Act& a) {
  for (CharaBase* chara : {&a.me, &a.target})
    for (const auto par : fivePars) chara->*par = std::clamp<int64_t>(chara->*par, 50, 150);
}};

// clang-format off

constexpr PassiveSkillRow rows[] = {
    {"PassiveSkill00000", "", ""},
    {"PassiveSkill00001", "強運", "威力80以上の技をよく回避する", {hiHit(powerFrom(80), percent(25))}},
    {"PassiveSkill00002", "主人公補正", "HP半分以下のとき、タビーキャノンの威力2倍", {
        power(atMostHalfHp && [](const Act& a) { return a.skill.className == "Skill00036" || a.skill.className == "Skill00527"; }, percent(200))}},
    {"PassiveSkill00003", "ダンボールガード", "回避率10%アップ。属性変化を受けない", {hiHit(always, less(10)).shield(), hiPaint(always).shield()}},
    {"PassiveSkill00004", "母の威厳", "敵が兄者族のとき、技威力3倍", {power(targetRace(RACE_ANIJA), percent(300))}},
    {"PassiveSkill00005", "フェールセーフ", "HPが半分以上のとき、HP1でこらえる", {
        hidamage(atLeastHalfHp, [](Act& a, int64_t damage) {
          // A hit that the holder survives anyway needs no message. It is decided from the damage
          // as it came in, before the limit below.
          a.silent = damage < a.me.hp;
          // Leaves 1 HP. With 200 of 300 HP, 150 damage passes unchanged, while 250 becomes 199.
          // The rule's test asks for at least half HP, so a weakened holder can still be felled.
          return std::min(damage, a.me.hp - 1);
        })}},
    {"PassiveSkill00006", "なのじゃ～", "兄者族から受けるダメージを75％減", {hidamage(targetRace(RACE_ANIJA), percent(25))}},
    {"PassiveSkill00007", "神聖な皮膚", "光属性のダメージを吸収する", {hidamage(ele(ELE_LIGHT), absorbed)}},
    {"PassiveSkill00008", "マイナス思考", "闇属性のダメージを吸収する", {hidamage(ele(ELE_DARK), absorbed)}},
    {"PassiveSkill00009", "テクニシャン", "一つ前と異なる技を繰り出すと、技威力が30上昇する", {
        power([](const Act& a) { return !a.me.beforeSkillClassName.empty() && a.me.beforeSkillClassName != a.skill.className; }, add(30))}},
    {"PassiveSkill00010", "防護服", "状態異常を受けない。水・雷に強い", {hiEffect(always), hidamage(ele(ELE_WATER, ELE_THUNDER), percent(50))}},
    {"PassiveSkill00011", "盗聴", "相手にダメージを与えたとき、相手の技一覧が見える", {
        power(always, [](Act& a) {
          // Collects one name per line and shows them in a popup. The hook is used only for its
          // timing: the lambda isn't given the power and so doesn't change it.
          std::string names;
          for (const auto& move : a.target.getBattleSkills()) names += move->name + "\n";
          battle::popup(a.target, "Battle/Toutyou", names);
        })}},
    {"PassiveSkill00012", "儚い灯火", "「水」「風」属性以外の特殊ダメージを受けない", {hidamage(special && !ele(ELE_WATER, ELE_WIND), set(0))}},
    {"PassiveSkill00013", "神聖", "状態異常を受けない。闇属性から受けるダメージ25%減する", {hiEffect(always), hidamage(targetEle(ELE_DARK), percent(75))}},
    {"PassiveSkill00014", "邪悪", "敵から能力変化を受けない。光属性から受けるダメージを25%減する", {hiFluct(always), hidamage(targetEle(ELE_LIGHT), percent(75))}},
    {"PassiveSkill00015", "", "状態異常・即死・被バフ無効", {hiEffect(always).ungated(), hiFluct(always).ungated(), hiIchigeki(always).ungated()}},
    {"PassiveSkill00016", "マゴコロ", "自分のHPが半分以上のとき相手は入れ替えができなくなる", {targetIrekaeBlock(overHalfHp)}},
    {"PassiveSkill00017", "ぼっち", "相手の生存メンバーが2体以上かつ自分の生存メンバーが1体以下のとき、強くなる", {
        power(lastOne && manyFoes, percent(150)),
        hidamage(lastOne && manyFoes, percent(75))}},
    {"PassiveSkill00018", "メリークルシミマス", "クリスマス・クリスマスイヴの日、悲しみの力により超絶強化される", {power(christmas, percent(300)), hidamage(christmas, percent(25))}},
    {"PassiveSkill00019", "清掃", "状態異常を無効にする。敵がソフト族のとき、技の威力2倍", {power(targetRace(RACE_UNKO), percent(200)), hiEffect(always)}},
    {"PassiveSkill00020", "水洗", "毒・寄生を無効。敵がソフト族のとき、技の威力2倍", {
        power(targetRace(RACE_UNKO), percent(200)),
        hiEffect(effectType(EFFECT_TYPE_DOKU, EFFECT_TYPE_KISEI))}},
    {"PassiveSkill00021", "ソフトボディ", "水属性弱点。水属性以外の物理ダメージを半減。砂嵐のときダメージを15%減少させる", {
        hidamage(ele(ELE_WATER), percent(200)).shield(),
        hidamage(physical && !ele(ELE_WATER), percent(50)).shield(),
        hidamage(weather(WEATHER_SAND), percent(85)).shield()}},
    {"PassiveSkill00022", "ksk", "攻撃の度に速さが30%上昇する", {power(always, raise(SPD, 30))}},
    {"PassiveSkill00023", "ずっこけ上手", "地属性ダメージを無効にする", {hidamage(ele(ELE_GROUND), set(0))}},
    {"PassiveSkill00024", "感電", "雷属性以外の物理ダメージを受けた時、相手をまひにする", {hidamage(physical && !targetEle(ELE_THUNDER) && chance(100), inflict(AIL_MAHI))}},
    {"PassiveSkill00025", "蓄電", "雷属性のダメージを吸収する", {hidamage(ele(ELE_THUNDER), absorbed)}},
    {"PassiveSkill00026", "既出", "１度受けた技のダメージを２度目以降半減する", {
        hidamage(always, [](Act& a, int64_t damage) {
          // Has to be a reference: the names must stay on the ability between hits, and a copy
          // would forget them, so that no move would ever be recognised.
          auto& known = a.me.passiveSkill->customStrList;
          // From the second time on, the same move does half: 100 damage, then 50. Moves are told
          // apart by class name, so each different move does its full damage once.
          if (std::find(known.begin(), known.end(), a.skill.className) != known.end()) return percentOf(damage, 50);
          known.push_back(a.skill.className);
          // The first hit is only remembered, and as the damage doesn't change there is nothing to
          // announce.
          a.silent = true;
          return damage;
        })}},
    {"PassiveSkill00027", "怒り", "HP半分以下のとき、技威力1.5倍", {power(atMostHalfHp, percent(150))}},
    {"PassiveSkill00028", "tanasinn", "受けるダメージが3の倍数のとき、ダメージを受けない", {
        hidamage(always, [](Act& a, int64_t damage) {
          // The remainder decides both the message and the result: 100 leaves 1, so it stays 100
          // without a message, while 99 leaves 0 and is cancelled. The damage meant is the value
          // that reaches this rule, not the one the move started with.
          a.silent = damage % 3 != 0;
          return a.silent ? damage : 0;
        }).shield()}},
    {"PassiveSkill00029", "凶暴", "無属性に特効", {power(targetEle(ELE_NONE), percent(200))}},
    {"PassiveSkill00030", "ディフェンス", "攻撃の度に防御が15%上昇する", {power(always, raise(DEF, 15))}},
    {"PassiveSkill00031", "鍛錬", "攻撃の度に力が15%上昇する", {power(always, raise(STR, 15))}},
    {"PassiveSkill00032", "鍛錬＆ソフトボディ", "攻撃の度に力が10%上昇する。水属性弱点。水属性以外の物理ダメージを半減", {
        power(always, raise(STR, 10)).shield(),
        hidamage(ele(ELE_WATER), percent(200)),
        hidamage(physical && !ele(ELE_WATER), percent(50))}},
    {"PassiveSkill00033", "鍛錬＆ksk", "攻撃の度に力が10%、速さが15%上昇する", {power(always, raise(STR, 10)), power(always, raise(SPD, 15))}},
    {"PassiveSkill00034", "死闘", "一度でもダメージを受けHP半分以下のとき、技の威力1.5倍", {power(wasHurt && atMostHalfHp, percent(150))}},
    {"PassiveSkill00035", "平常心", "被バフ無効", {hiFluct(always)}},
    {"PassiveSkill00036", "スルースキル", "被バフ無効", {hiFluct(always)}},
    {"PassiveSkill00037", "マジックトリック", "相手より力が高いとき、特殊技の威力が30上昇", {power(above(STR) && special, add(30))}},
    {"PassiveSkill00038", "パワートリック", "相手より魔力が高いとき、物理技の威力が30上昇", {power(above(MGC) && physical, add(30))}},
    {"PassiveSkill00039", "白銀の翼", "相手より力が高いとき、相手との力の差の2倍を魔力に加算する", {
        attack(above(STR) && special, [](Act& a, int64_t value) { return value + (a.me.getStr() - a.target.getStr()) * 2; })}},
    {"PassiveSkill00040", "黄金の翼", "相手より魔力が高いとき、相手との魔力の差の2倍を力に加算する", {
        attack(above(MGC) && physical, [](Act& a, int64_t value) { return value + (a.me.getMgc() - a.target.getMgc()) * 2; })}},
    {"PassiveSkill00041", "ヘアプランター", "木属性のダメージを吸収。光属性の技を受けるとダメージの20%をおみまいし、さらに相手の命中率を7%減少", {
        hidamage(ele(ELE_PLANT), absorbed),
        hidamage(ele(ELE_LIGHT), strikeBack(20)),
        hidamage(ele(ELE_LIGHT), [](Act& a) {
          // Takes 7 points off the percentage, so 100 becomes 93 and a second hit makes it 86. The
          // subtraction has no limit of its own; parHead() then clamps the target's stats.
          a.target.hitPar -= 7;
          a.target.parHead();
        })}},
    {"PassiveSkill00042", "ニュートラルシールド", "自分が状態異常でないとき威力90以上の技の威力を0にする", {hiPower(!ailing && powerFrom(90), set(0)).shield()}},
    {"PassiveSkill00043", "装甲", "無属性物理ダメージを半減。 毒・寄生無効", {
        hidamage(physical && ele(ELE_NONE), percent(50)).shield(),
        hiEffect(effectType(EFFECT_TYPE_DOKU, EFFECT_TYPE_KISEI)).shield()}},
    {"PassiveSkill00044", "ボマー", "爆弾技の威力1.5倍", {power(explosive, percent(150))}},
    {"PassiveSkill00045", "走るボマー", "攻撃の度に速さが10%上昇する。ばくはつの威力1.4倍", {power(always, raise(SPD, 10)), power(explosive, percent(140))}},
    {"PassiveSkill00046", "ニュートラルシールド・ミニ", "威力80以上の技の威力を半減する", {hiPower(powerFrom(80), percent(50)).shield()}},
    {"PassiveSkill00047", "神聖・ミニ", "状態異常を受けない。光・闇属性から受けるダメージを12%減する", {hiEffect(always), hidamage(targetEle(ELE_LIGHT, ELE_DARK), percent(88))}},
    {"PassiveSkill00048", "苦境", "状態異常のとき、技の威力が1.5倍、被ダメージを30%減する", {power(ailing, percent(150)), hidamage(ailing, percent(70))}},
    {"PassiveSkill00049", "スナイパー", "クリティカルを与えたとき、さらにダメージが1.5倍される", {kyusyoDamage(always, percent(150))}},
    {"PassiveSkill00050", "先読み", "相手の先制攻撃を無効化する。無効化した場合、こちらから攻撃を仕掛ける（後攻技を使用した場合を除く）", {}, {.sakiyomi = true}},
    {"PassiveSkill00051", "心眼", "命中率50%以上の攻撃が必中になる", {hit([](const Act& a) { return a.skill.skillPar >= 50; }, set(1000))}},
    {"PassiveSkill00052", "摂化", "自分が攻撃するたび、両者とも力・魔力が15%ずつ増加する（非表示）", {
        power(always, raise(STR | MGC, 15)),
        power(!holds("Item01195"), [](Act& a) { changeBuffs(a.target, STR | MGC, 15, 500); })}},
    {"PassiveSkill00053", "血の契約", "闇属性で自分が攻撃するたび、魔力・魔防が7%ずつ増加（非表示）", {power(ele(ELE_DARK), raise(MGC | MDF, 7))}},
    {"PassiveSkill00054", "魔人の契約", "地属性で自分が攻撃するたび、攻撃・魔防が7%ずつ増加（非表示）", {power(ele(ELE_GROUND), raise(STR | MDF, 7))}},
    {"PassiveSkill00055", "魔力解放", "闇属性で自分が攻撃するたび、魔力が20%増加する（非表示）", {power(ele(ELE_DARK), raise(MGC, 20))}},
    {"PassiveSkill00056", "tanasinn", "攻撃後、1度だけ相手を闇属性に変え、相手の防御・魔防を70%（固定）にする", {
        lastDamage(always, [](Act& a) {
          // Only the change of element asks the target's ability for permission. The two stats
          // below are set even where it refuses.
          if (paintable(a)) a.target.ele = ELE_DARK;
          // Assigns instead of subtracting: a raised 150 falls to 70, and a value of 40 rises to
          // it.
          a.target.defPar = a.target.mdfPar = 70;
          // The rule is marked silent(), so the message is asked for here, by hand.
          a.me.passiveSkill->viewPassiveSuccessMessage(a.target);
        }).once().silent()}},
    {"PassiveSkill00057", "鷹の目", "命中+20", {hit(always, add(20))}},
    {"PassiveSkill00058", "反響定位", "回避率が10%加算される。攻撃を受けた後に混乱が治る", {
        hiHit(always, add(-10)),
        hiAfterHit([](const Act& a) { return a.me.ail == AIL_KONRAN; }, [](Act& a) { a.me.ail = AIL_NONE; })}},
    {"PassiveSkill00059", "マウント", "一つ前と同じ技を繰り出すと、技威力が25上昇する", {power(sameMove, add(25))}},
    {"PassiveSkill00060", "準備万全", "HPが満タンのとき、技威力が２倍、受けるダメージが半分になる", {power(fullHp, percent(200)), hidamage(fullHp, percent(50))}},
    {"PassiveSkill00061", "金剛の構え", "HPが半分以上のとき、技威力が1.25倍、受けるダメージが0.75倍になる", {
        power(atLeastHalfHp, percent(125)),
        hidamage(atLeastHalfHp, percent(75))}},
    {"PassiveSkill00062", "頑丈", "HPが半分以上のとき、受けるダメージが30%減少する", {hidamage(atLeastHalfHp, percent(70)).shield()}},
    {"PassiveSkill00063", "朝バナナ", "食べると美味しい"},
    {"PassiveSkill00064", "砂の衣", "砂嵐・地吹雪のとき、受けるダメージを30%減少させ、属性変化を受けない", {
        hiPaint(weather(WEATHER_SAND, WEATHER_JIHUBUKI)).shield(),
        hidamage(weather(WEATHER_SAND, WEATHER_JIHUBUKI), percent(70)).shield()}},
    {"PassiveSkill00065", "砂隠れ", "砂嵐のとき、回避が30％アップする", {hiHit(weather(WEATHER_SAND), less(30))}},
    {"PassiveSkill00066", "雨受け皿", "雨でかつダメージを与えたとき、HPを最大HPの10%回復する", {lastDamage(weather(WEATHER_RAIN), heal(10))}},
    {"PassiveSkill00067", "スイスイ", "雨のとき、回避が30％アップする", {hiHit(weather(WEATHER_RAIN), less(30))}},
    {"PassiveSkill00068", "まばゆい光", "日差しが強いとき、回避が30％アップする", {hiHit(weather(WEATHER_SUNNY), less(30))}},
    {"PassiveSkill00069", "空より高い", "地・風属性のダメージを半減。相手の天候によるダメージ倍率を無効にする（パッシブによる倍率は有効）", {
        hiWeather(weather(WEATHER_NONE)).silent(),
        hiWeather(!weather(WEATHER_NONE)),
        hidamage(ele(ELE_WIND, ELE_GROUND), percent(50))}},
    {"PassiveSkill00070", "揚力", "突風のとき、回避が30％アップする", {hiHit(weather(WEATHER_TOPPU), less(30))}},
    {"PassiveSkill00071", "雪隠れ", "雪・吹雪・地吹雪のとき、回避が30％アップする", {hiHit(weather(WEATHER_SNOW, WEATHER_HUBUKI, WEATHER_JIHUBUKI), less(30))}},
    {"PassiveSkill00072", "ksk＆揚力", "攻撃の度に速さが15%上昇し、突風のとき回避が20％上昇", {power(always, raise(SPD, 15)), hiHit(weather(WEATHER_TOPPU), less(20))}},
    {"PassiveSkill00073", "風の衣", "突風・吹雪・地吹雪のとき、受けるダメージを30%減少させ、属性変化を受けない", {
        hiPaint(weather(WEATHER_TOPPU, WEATHER_HUBUKI, WEATHER_JIHUBUKI)).shield(),
        hidamage(weather(WEATHER_TOPPU, WEATHER_HUBUKI, WEATHER_JIHUBUKI), percent(70)).shield()}},
    {"PassiveSkill00074", "ウィンドコントロール", "突風のとき、与えるダメージを1.5倍、受けるダメージを40%減する", {
        lastDamage(weather(WEATHER_TOPPU), percent(150)),
        hidamage(weather(WEATHER_TOPPU), percent(60))}},
    {"PassiveSkill00075", "水の衣", "雨のとき、受けるダメージを30%減少させ、属性変化を受けない", {
        hiPaint(weather(WEATHER_RAIN)).shield(),
        hidamage(weather(WEATHER_RAIN), percent(70)).shield()}},
    {"PassiveSkill00076", "炎の衣", "ひざしが強いとき、受けるダメージを30%減少させ、属性変化を受けない", {
        hiPaint(weather(WEATHER_SUNNY)).shield(),
        hidamage(weather(WEATHER_SUNNY), percent(70)).shield()}},
    {"PassiveSkill00077", "A.A.フィールド", "残りHPが半分以上のとき、相手の特殊技ダメージを70%減", {hidamage(atLeastHalfHp && special, percent(30)).shield()}},
    {"PassiveSkill00078", "アトモスフィア", "威力90未満の物理技の威力を0にする", {hiPower(physical && !powerFrom(90), set(0)).shield()}},
    {"PassiveSkill00079", "待ち伏せ", "敵より遅いとき、技の威力が1.5倍になる", {power(slower, percent(150))}},
    {"PassiveSkill00080", "お出迎え", "自分の速さが相手より速い時、相手は入れ替えができなくなる", {targetIrekaeBlock(faster)}},
    {"PassiveSkill00081", "白濁", "光属性の攻撃をよく回避する", {hiHit(ele(ELE_LIGHT), percent(25))}},
    {"PassiveSkill00082", "エレメンタルリムーヴ", "属性「火・雷・氷」の特殊技ダメージを30%減する", {hidamage(special && ele(ELE_FIRE, ELE_THUNDER, ELE_ICE), percent(70)).shield()}},
    {"PassiveSkill00083", "隠密", "回避20%UP。自分の装備発動時に装備名が表示されない(封印の効果は受けない)", {hiHit(always, less(20)), itemView(always)}},
    {"PassiveSkill00084", "正々堂々", "相手のパッシブが発動しない（非表示）", {}, {.huin = true}},
    {"PassiveSkill00085", "シラネ", "相手のパッシブが発動しない（非表示）", {}, {.huin = true}},
    {"PassiveSkill00086", "もこもこボディ", "物理技の威力を20%減する", {hiPower(physical, percent(80)).shield()}},
    {"PassiveSkill00087", "雪の衣", "雪・吹雪・地吹雪・あられのとき、受けるダメージを30%減少させ、属性変化を受けない", {
        hiPaint(weather(WEATHER_SNOW, WEATHER_HUBUKI, WEATHER_JIHUBUKI, WEATHER_ARARE)).shield(),
        hidamage(weather(WEATHER_SNOW, WEATHER_HUBUKI, WEATHER_JIHUBUKI, WEATHER_ARARE), percent(70)).shield()}},
    {"PassiveSkill00088", "BOSS", "状態異常・即死・被バフ無効", {hiEffect(always).ungated(), hiFluct(always).ungated(), hiIchigeki(always).ungated()}},
    {"PassiveSkill00089", "メタルコート", "状態異常・即死・被バフ無効。クリティカル以外のダメージを80%減。クリティカルに弱い", {
        hiEffect(always),
        hiFluct(always),
        hiIchigeki(always),
        hidamage(critical, percent(1000000)),
        hidamage(!critical, [](Act&, int64_t damage) {
          // Non-critical hits keep a fifth of their damage: 500 becomes 100.
          const int64_t rest = percentOf(damage, 20);
          // Where the fifth comes out as 0, 1 is returned instead, so a weak hit still takes
          // something off.
          return rest == 0 ? 1 : rest;
        })}},
    {"PassiveSkill00090", "安定", "受けた技の属性相性をすべて等倍にする。相手のパッシブを無効にする（非表示）", {}, {.huin = true, .zokuseiMukou = true}},
    {"PassiveSkill00091", "来る…！", "風が強いとき、ビックウェーブの威力2倍", {
        power(windy && [](const Act& a) { return a.skill.className == "Skill00654" || a.skill.className == "Skill00434"; }, percent(200))}},
    {"PassiveSkill00092", "雷帝", "雷技を受けた時、ダメージを25%吸収・魔力30%上昇", {
        hidamage(ele(ELE_THUNDER), percent(-25)),
        hidamage(ele(ELE_THUNDER), buffWithin(MGC, 30))}},
    {"PassiveSkill00093", "毒持ち", "吸収技を無効化し、さらに毒を与える（上書き）"},
    {"PassiveSkill00094", "食べ物の輪（徳）", "味方の食べ物の力を12%上昇させる", {startTeam(food, buff(STR, 12))}},
    {"PassiveSkill00095", "食べ物の輪（護）", "味方の食べ物の防御を12%上昇させる", {startTeam(food, buff(DEF, 12))}},
    {"PassiveSkill00096", "食べ物の輪（時）", "味方の食べ物の速さを12%上昇させる", {startTeam(food, buff(SPD, 12))}},
    {"PassiveSkill00097", "食べ物の輪（念）", "味方の食べ物の魔力を12%上昇させる", {startTeam(food, buff(MGC, 12))}},
    {"PassiveSkill00098", "食べ物の輪（精）", "味方の食べ物の魔防を12%上昇させる", {startTeam(food, buff(MDF, 12))}},
    {"PassiveSkill00099", "食べ物の輪（願）", "味方の食べ物の命中を8%上昇させる", {startTeam(food, buff(HIT, 8))}},
    {"PassiveSkill00100", "食べ物の輪（幻）", "味方の食べ物の回避を5%上昇させる", {startTeam(food, buff(AVE, 5))}},
    {"PassiveSkill00101", "早食い", "相手が食べ物のとき技威力2倍", {power(targetFood, percent(200))}},
    {"PassiveSkill00102", "じめじめ", "爆発技のダメージを受けない。お互いの水技の威力が1.25倍される", {
        power(ele(ELE_WATER), percent(125)),
        hiPower(ele(ELE_WATER), percent(125)),
        hidamage(explosive, set(0))}},
    {"PassiveSkill00103", "スノーボード", "氷技を受けると一度だけ力と速さが25%上昇する。モテると思って始めた", {hidamage(ele(ELE_ICE), buff(STR | SPD, 25)).once()}},
    {"PassiveSkill00104", "豆電球", "雷技を受けると一度だけ力と速さが25%上昇する。地域によって「こだま」など呼び方が異なる", {hidamage(ele(ELE_THUNDER), buff(STR | SPD, 25)).once()}},
    {"PassiveSkill00105", "演奏", "オンライン戦で攻撃を当てるとBGM「退廃」の演奏が始まる", {
        power([](const Act&) { return CommonStatus::isOnlineTaisen(); }, [](Act&) { battle::music("KodokunoChi"); }).ungated().silent()}},
    {"PassiveSkill00106", "猛火", "火属性の被ダメージを半減する。風が強いとき、火属性技の威力が1.5倍", {
        power(windy && ele(ELE_FIRE), percent(150)),
        hidamage(ele(ELE_FIRE), percent(50)).shield()}},
    {"PassiveSkill00107", "アイス・リンク", "仲間の氷属性のタビロン１匹につき技威力が+5される", {
        power(always, [](Act& a, int64_t power) {
          // Leaves out creatures by class name, not by identity, so a second creature of the
          // holder's own class adds nothing either. HP isn't looked at, so fallen companions count
          // too.
          const int64_t others = count(a.me, [&](const CharaBase& one) {
            return one.ele == ELE_ICE && one.className != a.me.className;
          });
          a.silent = others == 0;
          // Three ice companions of other classes raise a power of 80 to 95. With none the power
          // stays as it is, and the line above keeps the message away.
          return power + 5 * others;
        })}},
    {"PassiveSkill00108", "王の御前", "自分のHPが半分以上のとき相手は入れ替えができなくなる", {targetIrekaeBlock(overHalfHp)}},
    {"PassiveSkill00109", "ﾄﾞﾔｯ", "相手のHPが半分以上のとき相手は入れ替えができなくなる", {targetIrekaeBlock([](const Act& a) { return a.target.hp > a.target.maxHp / 2; })}},
    {"PassiveSkill00110", "土砂崩れ", "水属性の特殊技を受けたとき、受けたダメージの10分の1を相手に与える（倒すことはできない）", {hidamage(ele(ELE_WATER) && special, strikeBack(10))}},
    {"PassiveSkill00111", "ハンティング", "相手が無属性のとき先手を取る。相手を倒すと力が50%上昇", {sensei(targetEle(ELE_NONE)), afterHit(targetFallen, buffWithin(STR, 50))}},
    {"PassiveSkill00112", "熊の爪", "獣属性の物理技の威力が20増加する", {power(ele(ELE_BEAST) && physical, add(20))}},
    {"PassiveSkill00113", "肉厚", "炎・氷属性のダメージを50%減する", {hidamage(ele(ELE_FIRE, ELE_ICE), percent(50)).shield()}},
    {"PassiveSkill00114", "打っ飛ばす", "相手の技による反射攻撃を受けない", {hiMirror(always, set(0))}},
    {"PassiveSkill00115", "タフガイ", "被ダメージを15%減する", {hidamage(always, percent(90))}},
    {"PassiveSkill00116", "こんにゃくボディ", "無・水・光・闇の特殊ダメージを50%減少、減少後のダメージを相手にもおみまいする", {
        hidamage(special && ele(ELE_NONE, ELE_WATER, ELE_LIGHT, ELE_DARK), [](Act& a, int64_t damage) {
          // Worked out once and used twice, so what the holder takes and what the attacker takes
          // are the same: of 80 damage each gets 40. The shared strikeBack wouldn't do here, as it
          // returns the damage unreduced.
          const int64_t half = percentOf(damage, 50);
          a.target.hp -= half;
          // Leaves the attacker at least 1 HP, so the returned half can't fell it.
          a.target.hpHeadHpMaxAndLowHp1();
          return half;
        }).shield()}},
    {"PassiveSkill00117", "トイレットボディ", "水属性の技を受けると回避率が30%上昇する（非表示）。相手がソフト族だと技威力2倍", {
        power(targetRace(RACE_UNKO), percent(200)),
        hidamage(ele(ELE_WATER), buff(AVE, 30))}},
    {"PassiveSkill00118", "技巧", "装備により追加された技の威力が30上昇する", {power(itemMove, add(30))}},
    {"PassiveSkill00119", "石の鱗", "物理攻撃をもらったとき、相手を5%の確率で石化にする（耐性無視）", {hidamage(physical && chance(5), inflict(AIL_SEKIKA))}},
    {"PassiveSkill00120", "おらっ！出てこい", "攻撃前に相手の回避率をもとに戻す。自分も相手も逃げられない", {
        myIrekaeBlock(always),
        targetIrekaeBlock(always),
        beforeHit(always, [](Act& a) { a.target.avePar = 100; })}},
    {"PassiveSkill00121", "拒絶", "威力50以上の受けた技の威力を25%減する", {hiPower(powerFrom(50), percent(75)).shield()}},
    {"PassiveSkill00122", "ガイアの拒絶", "威力70以上の受けた技の威力を30%減する。木・地属性の技威力が15上昇する", {
        power(ele(ELE_PLANT, ELE_GROUND), add(15)).silent(),
        hiPower(powerFrom(70), percent(70)).shield()}},
    {"PassiveSkill00123", "パワートリック＆拒絶", "相手より魔力が高いとき物理技の威力が25上昇。威力50以上の受けた技の威力を20%減する", {
        power(above(MGC) && physical, add(25)),
        hiPower(powerFrom(50), percent(80)).shield()}},
    {"PassiveSkill00124", "届かぬ想い", "無属性の技威力を0にする", {hiPower(ele(ELE_NONE), set(0)).shield()}},
    {"PassiveSkill00125", "ピンク・リザレクション", "ダメージを与えたとき、HPを最大HPの5%回復する", {lastDamage(always, heal(5))}},
    {"PassiveSkill00126", "おかねのちから", "自分のHPが半分以上のとき相手は入れ替えができなくなる", {targetIrekaeBlock(overHalfHp)}},
    {"PassiveSkill00127", "異形の者", "攻撃を受けるたび姿を変える"},
    {"PassiveSkill00128", "しまむらの契約", "氷属性で自分が攻撃するたび、攻撃・魔力・防御が5%ずつ増加（非表示）", {power(ele(ELE_ICE), raise(STR | MGC | DEF, 5))}},
    {"PassiveSkill00129", "ソフトエルボディ", "触れた相手を寄生状態にする。水以外の物理ダメージを20%減少、砂嵐のとき被ダメージを30%減少", {
        hidamage(physical, inflict(AIL_KISEI)).shield(),
        hidamage(physical && !ele(ELE_WATER), percent(80)).shield().silent(),
        hidamage(weather(WEATHER_SAND), percent(70)).shield()}},
    {"PassiveSkill00130", "冷たい肌", "触れた相手を凍傷にする", {hidamage(physical, inflict(AIL_TOUSYOU))}},
    {"PassiveSkill00131", "高輝度", "光・闇属性技により受けるダメージを70%減する", {hidamage(ele(ELE_LIGHT, ELE_DARK), percent(30))}},
    {"PassiveSkill00132", "ぽっぽー", "特殊技を受けた時、魔力が20%上昇する", {hidamage(special, raise(MGC, 20))}},
    {"PassiveSkill00133", "あったかマフラー", "雪・吹雪・地吹雪・あられでかつダメージを与えたとき、HPを最大HPの10%回復する", {
        lastDamage(weather(WEATHER_SNOW, WEATHER_HUBUKI, WEATHER_JIHUBUKI, WEATHER_ARARE), heal(10))}},
    {"PassiveSkill00134", "ちょっと交代しますよ", "交代制限があるときも、このタビロンへ交代することができる", {}, {.myIrekaeIgnore = true}},
    {"PassiveSkill00135", "マス・スペル", "攻撃後、30%の確率で相手を混乱状態にする", {lastDamage(!targetAiling && chance(30), inflict(AIL_KONRAN))}},
    {"PassiveSkill00136", "モアイボディ", "無属性物理ダメージを50%減少する", {hidamage(ele(ELE_NONE) && physical, percent(50)).shield()}},
    {"PassiveSkill00137", "ティウンティウン", "やられたとき、相手のHPを半分削る（バトル中１回のみ発動）", {hiAfterHit(fallen, [](Act& a) { halveHp(a.target); }).once()}},
    {"PassiveSkill00138", "自炊", "攻撃後、「最大HP÷50×仲間の食べ物の数」だけHPを回復する", {
        lastDamage(always, [](Act& a) {
          // Counts over the holder's whole side: the holder itself if it is food, and fallen
          // members as well, since only isTabemono is asked.
          const int64_t foods = count(a.me, [](const CharaBase& one) { return one.isTabemono; });
          a.silent = foods == 0;
          // Each food gives 2% of the maximum, a fiftieth. With a maximum of 500 and three foods
          // that is 10 times 3, or 30 HP, and the sum is cut off at the maximum.
          if (foods > 0) a.me.hp = std::min(a.me.hp + percentOf(a.me.maxHp, 2) * foods, a.me.maxHp);
        })}},
    {"PassiveSkill00139", "逃げ足", "交代制限があるときも、他のタビロンへ交代することができる", {}, {.nigeashi = true}},
    {"PassiveSkill00140", "猪突猛進", "自分は交代できないが、獣タイプの威力が40上昇する", {myIrekaeBlock(always), power(ele(ELE_BEAST), add(40))}},
    {"PassiveSkill00141", "音感知", "物理技に対して回避率が15%加算される", {hiHit(physical, add(-15))}},
    {"PassiveSkill00142", "短眠", "睡眠状態が１ターンで回復する"},
    {"PassiveSkill00143", "モララーの輪", "味方のモララー族の力・魔力・防御・魔防を5%上昇させる", {startTeam(race(RACE_MORAL), buff(STR | DEF | MGC | MDF, 5))}},
    {"PassiveSkill00144", "威嚇", "相手メンバー全員の力を7%下げ、速さを7%上げる", {startFoes(always, buff(STR, -7)), startFoes(always, buff(SPD, 7))}},
    {"PassiveSkill00145", "皮下脂肪", "氷属性の技によるダメージを受けない", {hidamage(targetEle(ELE_ICE), set(0))}},
    {"PassiveSkill00146", "嘘つきは泥棒の始まり", "攻撃後、相手より速ければ装備を全て外す（装備により昇降したステータス・追加技はそのまま）", {
        afterHit(faster && [](const Act& a) { return !a.target.items.empty(); }, [](Act& a) {
          // Both names are references, so the lines below change the target's own lists and not
          // copies of them.
          auto &worn = a.target.items, &off = a.target.disabledItems;
          // The items must be copied over before the list is cleared, or they would be lost. They
          // are added at the end, so items that were disabled earlier stay in the list. Nothing
          // here touches the target's stats, so what the items had already changed remains.
          off.insert(off.end(), worn.begin(), worn.end());
          worn.clear();
        })}},
    {"PassiveSkill00147", "親を守る", "HPが最大HPの10～50%になる攻撃を受けたとき、一度だけHPを最大HPの半分にし、速さを25%上昇させる", {
        hiAfterHit(hpFrom(10) && hpUpTo(50), [](Act& a) {
          // The rule's test admits 10 to 50% of the maximum, so this can raise HP but not lower
          // it. With a maximum of 300, a hit that leaves 30 to 150 HP triggers it and HP becomes
          // 150. A hit that leaves less doesn't, and once() keeps the effect for a later one.
          a.me.hp = percentOf(a.me.maxHp, 50);
          // Adds 25 points to the percentage, so 100 becomes 125 and 120 becomes 145.
          a.me.spdPar += 25;
        }).once()}},
    {"PassiveSkill00148", "プラスチックボディ", "雷属性ダメージを無効にする", {hidamage(ele(ELE_THUNDER), set(0))}},
    {"PassiveSkill00149", "ジングルタビー", "味方のタビー族の魔力を12%上昇させる", {startTeam(race(RACE_TAVI), buff(MGC, 12))}},
    {"PassiveSkill00150", "やる気スイッチ", "HP半分以下のとき、無属性物理技の威力2倍", {power(atMostHalfHp && physical && ele(ELE_NONE), percent(200))}},
    {"PassiveSkill00151", "やらないスイッチ", "HPが半分以下のとき、与ダメージと被ダメージが75%減少する", {lastDamage(atMostHalfHp, percent(25)), hidamage(atMostHalfHp, percent(25))}},
    {"PassiveSkill00152", "胞子の体", "木属性以外の物理ダメージを受けた時、相手を毒にする", {hidamage(physical && !ele(ELE_PLANT) && chance(100), inflict(AIL_DOKU))}},
    {"PassiveSkill00153", "罵倒", "相手メンバー全員の力を10%上げ、魔力を10%下げる", {startFoes(always, buff(STR, 10)), startFoes(always, buff(MGC, -10))}},
    {"PassiveSkill00154", "更生", "相手が闇属性だったとき、1.5倍ダメージを与えた後、光属性にする", {
        lastDamage(targetEle(ELE_DARK), percent(150)).silent(),
        lastDamage(targetEle(ELE_DARK), paintTarget(ELE_LIGHT)).silent()}},
    {"PassiveSkill00155", "開き直り", "デバフを受けている時、技威力30上昇", {power(debuffed, add(30))}},
    {"PassiveSkill00156", "ｳﾜｧｧｧｧｧｧヽ(`Д´)ﾉｧｧｧｧｧｧﾝ!", "デバフを受けている時、受けるダメージを25%減する", {hidamage(debuffed, percent(75))}},
    {"PassiveSkill00157", "火炎袋", "炎属性の技を受けると一度だけ力と魔力が25%上昇する", {hidamage(ele(ELE_FIRE), buff(STR | MGC, 25)).once()}},
    {"PassiveSkill00158", "泥塗り", "地属性の技を受けると一度だけ防御が50%上昇する", {hidamage(ele(ELE_GROUND), buff(DEF, 50)).once()}},
    {"PassiveSkill00159", "適応", "技を繰り出す直前に、自分の技の属性に変化する", {beforeHit(always, [](Act& a) { a.me.ele = a.skill.ele; })}},
    {"PassiveSkill00160", "水溶藻", "水属性の技を受けた時、お互いのHPを半分にし、相手を寄生状態にする", {
        hidamage(ele(ELE_WATER), [](Act& a) {
          // Both creatures lose half of their current HP and keep at least 1. The damage of the
          // move itself is not changed by this rule.
          halveHp(a.me);
          halveHp(a.target);
          // Replaces an ailment that the target already has, unlike the shared inflict, which
          // leaves it alone.
          a.target.ail = AIL_KISEI;
        })}},
    {"PassiveSkill00161", "高位魔法", "炎・氷・雷の特殊技の威力が25上昇する", {power(special && ele(ELE_FIRE, ELE_ICE, ELE_THUNDER), add(15))}},
    {"PassiveSkill00162", "ｵﾝﾘｮｳ", "自分のHPが0になったとき、相手のHPがMAXなら呪いをかける", {
        hiAfterHit([](const Act& a) { return a.me.hp == 0 && a.target.hp == a.target.maxHp; } && !targetAiling, inflict(AIL_NOROI))}},
    {"PassiveSkill00163", "図に乗る", "相手を倒すと次に繰り出す技の威力が2.5倍になる", {
        afterHit(targetFallen, [](Act& a) {
          // Serves as a flag between two hooks: set here once the target has fallen, then read and
          // cleared by the power rule below. Felling a second target before that doesn't add up,
          // since the flag is set to 1 and not counted.
          a.me.passiveSkill->customCnt = 1;
          // Changes the picture for as long as the bonus is waiting; the power rule empties the
          // name again together with the flag.
          a.me.imagePathName = "図に乗るようかんマン";
        }),
        power([](const Act& a) { return a.me.passiveSkill->customCnt == 1; }, [](Act& a, int64_t power) {
          // Cleared as soon as the bonus goes into a power, so it serves one move and must be
          // earned again by felling another target.
          a.me.passiveSkill->customCnt = 0;
          a.me.imagePathName = {};
          // A power of 80 becomes 200.
          return percentOf(power, 250);
        })}},
    {"PassiveSkill00164", "おもかげ", "相手と同種族の場合、被ダメージが50%減少する", {
        hidamage([](const Act& a) { return a.me.race == a.target.race && a.me.race != RACE_NONE; }, percent(70))}},
    {"PassiveSkill00165", "あいさつ", "攻撃前に、1度だけ自分と相手の力を100%上昇させる", {
        beforeHit(always, [](Act& a) {
          // Adds 100 points, not a doubling of the current value: 100 becomes 200, but 150 becomes
          // 250. The other creature gains the same, and once() stops it from adding up with each
          // attack.
          a.me.strPar += 100;
          a.target.strPar += 100;
        }).once()}},
    {"PassiveSkill00166", "食べ物の輪（天）", "味方の食べ物の力・防御・速さ・魔力・魔防を4%上昇させる", {startTeam(food, buff(FIVE, 4))}},
    {"PassiveSkill00167", "砂糖はいらねｪ", "力と速さが10%上昇した状態で戦闘を開始する", {startMe(always, buff(STR | SPD, 10))}},
    {"PassiveSkill00168", "ピアシング", "攻撃前に、相手の防御を80%（固定）にする", {beforeHit(always, [](Act& a) { a.target.defPar = 80; })}},
    {"PassiveSkill00169", "剣山", "受けた物理ダメージの40%を相手におみまいする", {hidamage(physical, strikeBack(40)).shield()}},
    {"PassiveSkill00170", "溶解泡", "攻撃前に、1度だけ相手の魔防を50%（固定）にする", {beforeHit(always, [](Act& a) { a.target.mdfPar = 50; }).once()}},
    {"PassiveSkill00171", "受信", "雷属性の技を受けると一度だけ魔力が50%上昇する", {hidamage(ele(ELE_THUNDER), buff(MGC, 50)).once()}},
    {"PassiveSkill00172", "脱皮", "攻撃前に、力もしくは防御が下降していれば、上昇値に置き換え、HPが半分削られる", {
        beforeHit([](const Act& a) { return std::min(a.me.strPar, a.me.defPar) < 100; }, [](Act& a) {
          // Reflects a lowered percentage about 100: 70 becomes 130. The rule's test passes if
          // just one of the two is lowered, so each is checked again here; otherwise a raised 130
          // would be turned into 70.
          for (int64_t* par : {&a.me.strPar, &a.me.defPar})
            if (*par < 100) *par = 200 - *par;
          // Paid once, whether one stat was turned or both, and at least 1 HP is left.
          halveHp(a.me);
        })}},
    {"PassiveSkill00173", "かにかにバサミ", "水属性の技を受けると一度だけ力が50%上昇する", {hidamage(ele(ELE_WATER), buff(STR, 50)).once()}},
    {"PassiveSkill00174", "焼きバサミ", "炎属性の技を受けると一度だけ力が50%上昇する", {hidamage(ele(ELE_FIRE), buff(STR, 50)).once()}},
    {"PassiveSkill00175", "光のベール", "光属性の技を受けると一度だけ魔防が50%上昇する", {hidamage(ele(ELE_LIGHT), buff(MDF, 50)).once()}},
    {"PassiveSkill00176", "自重（じじゅう）", "偶数回の攻撃で自分の防御が物理技のダメージ計算に影響する", {
        attack(always, [](Act& a, int64_t value) {
          // A reference, because the count has to survive on the ability until the next attack.
          int& hits = a.me.passiveSkill->customCnt;
          // Silent means that this attack only charges: either nothing is charged yet or the move
          // isn't physical. It must be worked out before the count changes in the next line.
          a.silent = hits == 0 || a.skill.phy != PHY_BUTSURI;
          // The first attack takes the count from 0 to 1. If the second is physical, it uses the
          // charge and sets the count back to 0. If it isn't, the count goes on to 2 and the
          // charge waits for the next physical move.
          hits = a.silent ? hits + 1 : 0;
          // The mean takes the place of the incoming attack value and isn't added to it: effective
          // stats of 120 and 80 give 100.
          return a.silent ? value : (a.me.getStr() + a.me.getDef()) / 2;
        })}},
    {"PassiveSkill00177", "追い風", "風が強いとき物理技のダメージが自分の速さに影響し、技威力が25上昇する", {
        attack(windy && physical, [](Act& a, int64_t) { return (a.me.getStr() + a.me.getSpd()) / 2; }),
        power(windy && physical, add(25)).silent()}},
    {"PassiveSkill00178", "時空漂流", "相手メンバーの速さを25%上昇させる。敵より遅いとき、被ダメージ0.7倍、技の威力1.3倍", {
        startFoes(always, buff(SPD, 25)),
        power(slower, percent(130)),
        hidamage(slower, percent(70))}},
    {"PassiveSkill00179", "沸騰", "炎属性の技を受けると一度だけ魔力が50%上昇する", {hidamage(ele(ELE_FIRE), buff(MGC, 50)).once()}},
    {"PassiveSkill00180", "涼しい音", "風が強いとき、技威力が30上昇する", {power(windy, add(30)).silent()}},
    {"PassiveSkill00181", "いい湯だな♪", "バトル開始時、魔力が100%上昇するが、技を繰り出すたびに魔力が-50%される", {
        startMe(always, buff(MGC, 100)),
        afterHit(always, buffWithin(MGC, -50)).silent()}},
    {"PassiveSkill00182", "擬態", "バトル開始時、自分を除いたメンバーの先頭タビロンに擬態する"},
    {"PassiveSkill00183", ">>1か八か", "HPが最大HPの1/8以下になったとき、一度だけ力が18%、魔力が81%増加する", {
        hiAfterHit([](const Act& a) { return a.me.hp <= a.me.maxHp / 8; }, [](Act& a) {
          // The limit drops the fraction: with a maximum of 300 it is 37 HP. Both gains are points
          // added to the percentages, and once() keeps them from repeating while HP stays low.
          a.me.strPar += 18;
          a.me.mgcPar += 81;
        }).once().silent()}},
    {"PassiveSkill00184", "デフラグ", "同じ属性の技が一覧上で隣合わせになってるとき、1組につき魔力+10%・速さ+20%上昇", {
        startMe(always, [](Act& a) {
          const auto moves = a.me.getBattleSkills();
          // Starts at 1 and looks back, so a list with no move or just one gives no pair and needs
          // no case of its own.
          for (size_t i = 1; i < moves.size(); i++) {
            // Compares neighbours only, and a move can belong to two pairs. Three moves of one
            // element in a row make two pairs, for +20 magic and +40 speed. Elements in the order
            // fire, fire, ice, fire make one pair, since the last fire has no equal beside it.
            if (moves[i]->ele != moves[i - 1]->ele) continue;
            a.me.mgcPar += 10;
            a.me.spdPar += 20;
          }
        })}},
    {"PassiveSkill00185", "超音波", "命中+20", {hit(always, add(20))}},
    {"PassiveSkill00186", "脱力", "威力100以上の技の威力を0にする", {hiPower(powerFrom(100), set(0)).shield()}},
    {"PassiveSkill00187", "拡散光", "濃霧のとき攻撃をよく回避する", {hiHit(weather(WEATHER_NOUMU), percent(25))}},
    {"PassiveSkill00188", "肥大化", "攻撃を2回受けると大きくなる"},
    {"PassiveSkill00189", "金利", "敵の先頭メンバーのステータスを全て50%上昇させるが、HPを半分にする", {
        startFirstFoe(always, buff(FIVE, 50)),
        startFirstFoe(always, [](Act& a) { halveHp(a.me); })}},
    {"PassiveSkill00190", "闇のカーテン", "無・闇属性の物理攻撃を半減する", {hidamage(physical && ele(ELE_NONE, ELE_DARK), percent(50))}},
    {"PassiveSkill00191", "靴下泥棒", "相手メンバー全員の速さを-5%する", {startFoes(always, buff(SPD, -5))}},
    {"PassiveSkill00192", "頑丈な足", "蹴り技の威力が30上昇する", {
        power([](const Act& a) { return named(a.skill, {"キック", "蹴"}) || a.skill.name == "サマーソルト"; }, add(30))}},
    {"PassiveSkill00193", "ゆうわく", "相手の先頭メンバーを混乱状態にする", {startFirstFoe(always, suffer(AIL_KONRAN))}},
    {"PassiveSkill00194", "ごはんよー", "味方のドクオ族の魔力を20%上昇させる", {startTeam(race(RACE_DOKUO), buff(MGC, 20))}},
    {"PassiveSkill00195", "日曜大工", "自分と相手の木属性・雷属性・母者族のステータスを20%上昇させる", {startTeam(carpenter, buff(FIVE, 20)), startFoes(carpenter, buff(FIVE, 20))}},
    {"PassiveSkill00196", "衝動買い", "1回目だけ技威力を2倍にする", {power(always, percent(200)).once()}},
    {"PassiveSkill00197", "ダブルス", "飲食物以外の装備の発動可能回数が2倍に増える", {
        startMe(always, [](Act& a) { for (const auto& item : a.me.items) item->battleUsableCntUpVal *= 0.5f; })}},
    {"PassiveSkill00198", "樹海の守り", "火・雷・獣属性以外の被ダメージを25%減少。火・雷・獣属性の被ダメージは50%増加", {
        hidamage(ele(ELE_FIRE, ELE_THUNDER, ELE_BEAST), percent(150)),
        hidamage(!ele(ELE_FIRE, ELE_THUNDER, ELE_BEAST), percent(75))}},
    {"PassiveSkill00199", "木の葉パンツ", "風属性技・風の強い天候に弱いが、木属性の技威力1.5倍", {
        power(ele(ELE_PLANT), percent(150)),
        hidamage(ele(ELE_WIND), percent(150)),
        hidamage(windy, percent(150))}},
    {"PassiveSkill00200", "エレメント・コレクション", "一度受けた技属性に20%の耐性ができる", {
        hidamage(knownEle, percent(80)),
        hiAfterHit(!knownEle, [](Act& a) { a.me.passiveSkill->customIntList.push_back(a.skill.ele); }).silent()}},
    {"PassiveSkill00201", "メロンフィールド", "自分・相手メンバーにいるメロン族の魔防が30%強化される（自分は対象外）", {
        startTeam(race(RACE_MELON) && [](const Act& a) { return &a.me != &a.target; }, buff(MDF, 30)),
        startFoes(race(RACE_MELON), buff(MDF, 30))}},
    {"PassiveSkill00202", "投げゴマ", "装備を何も持っていないとき、速さが80%上昇した状態でバトルを開始できる", {startMe([](const Act& a) { return a.me.items.empty(); }, buff(SPD, 80))}},
    {"PassiveSkill00203", "頑丈な財布", "相手の力が自分の防御より低いとき、受けるダメージを25%減らす", {
        hidamage([](const Act& a) { return a.target.getStr() < a.me.getDef(); }, percent(75))}},
    {"PassiveSkill00204", "等速直線運動", "速さの被バフを受けず、さらにその技によるダメージを受けない", {hidamage(slows, set(0)), hiFluct(slows)}},
    {"PassiveSkill00205", "運搬", "装備コストの上限が10増加する", {itemCost(always, add(10))}},
    {"PassiveSkill00206", "天狗になる", "相手を倒すと自分の力・魔力が30%上昇", {afterHit(targetFallen, buff(STR | MGC, 30))}},
    {"PassiveSkill00207", "発狂ソロ", "自分の生存メンバーが1体以下のとき、すこし強くなる", {power(lastOne, percent(125)), hidamage(lastOne, percent(80))}},
    {"PassiveSkill00208", "魔女の契約", "特殊攻撃で自分が攻撃するたび、魔力・力が12%増加、魔防・防御5%減少", {
        power(special, buff(STR | MGC, 12)),
        power(special, buffWithin(DEF | MDF, -5))}},
    {"PassiveSkill00209", "起死回生", "一度でもダメージを受けHPが5%以下のとき物理技の威力3倍（威力の上限は250）", {
        power(wasHurt && physical && [](const Act& a) { return float(a.me.hp) / float(a.me.maxHp) <= 0.05f; },
              [](Act&, int64_t power) { return std::min<int64_t>(percentOf(power, 300), 250); })}},
    {"PassiveSkill00210", "複眼", "自身が健康なとき、命中+30", {hit(!ailing, add(30)).silent()}},
    {"PassiveSkill00211", "霊体", "光属性以外の物理技による被ダメージ25%減少、光属性の特殊技による被ダメージ25%増加", {
        hidamage(physical && !ele(ELE_LIGHT), percent(75)).shield(),
        hidamage(special && ele(ELE_LIGHT), percent(125)).shield()}},
    {"PassiveSkill00212", "ワクテカ", "相手より魔力が高いとき、光属性の技威力が30上昇する", {power(above(MGC) && ele(ELE_LIGHT), add(30))}},
    {"PassiveSkill00213", "強襲", "相手より力・速さの両方が高いとき、技威力が20上昇する。相手より現在HPが高いとき技威力が20上昇する", {
        power(above(STR) && faster, add(20)),
        power([](const Act& a) { return a.me.hp > a.target.hp; }, add(20))}},
    {"PassiveSkill00214", "ラフパウダー", "ダメージを受けた時、相手を25%の確率で混乱にする", {hidamage(physical && chance(25), inflict(AIL_KONRAN))}},
    {"PassiveSkill00215", "殺気", "わるあがきの威力が40上昇する", {power([](const Act& a) { return a.skill.name == "わるあがき"; }, add(40))}},
    {"PassiveSkill00216", "威嚇の爪", "ダメージを当てる前に相手の防御を-10%する", {beforeHit(always, buffTarget(DEF, -10))}},
    {"PassiveSkill00217", "ファイア・エンハンスα", "火属性の技威力が10上昇する", {power(ele(ELE_FIRE), add(10))}},
    {"PassiveSkill00218", "神運", "威力85以上の技をよく回避する、命中+15%", {hiHit(powerFrom(85), percent(25)), hit(always, add(15)).silent()}},
    {"PassiveSkill00219", "ダーク・エンハンスβ", "相手が光属性以外のとき闇属性の技威力が15上昇する", {power(!targetEle(ELE_LIGHT) && ele(ELE_DARK), add(15))}},
    {"PassiveSkill00220", "おーおーおー", "自身のHPが相手より少ないとき、被ダメージが0~50%減少", {
        hidamage([](const Act& a) { return a.me.hp < a.target.hp; }, [](Act& a, int64_t damage) {
          // The inner call halves the roll and the outer one takes that percentage of the damage.
          // A roll of 40 becomes 20%, so 100 damage becomes 80; a roll of 100 gives the largest
          // cut, one half. The roll is drawn in the same way as in chance().
          return damage - percentOf(damage, percentOf(CommonStatus::getHiPassiveSkillCustomRandomPar(a.me), 50));
        })}},
    {"PassiveSkill00221", "風車", "風が強いとき技威力が20上昇し、受けた物理ダメージの20%を相手におみまいする", {
        power(windy, add(20)).silent(),
        hidamage(physical, strikeBack(20)).shield()}},
    {"PassiveSkill00222", "わけわかめ", "自分の技を当てた後に相手にかかっているバフ・デバフを自分に上書きする", {
        afterHit(always, [](Act& a) { for (const auto par : fivePars) a.me.*par = a.target.*par; })}},
    {"PassiveSkill00223", "昆布出汁", "相手の技を受けた後に自分にかかっているステータスへのバフ・デバフの半分を相手に移す", {
        hiAfterHit(always, [](Act& a) { for (const auto par : fivePars) a.target.*par = 100 - percentOf(100 - a.me.*par, 50); })}},
    {"PassiveSkill00224", "タイムリミット5", "攻撃の度、自分と相手のHPを最大HPの20%ずつ減らす", {
        beforeHit(always, [](Act& a) {
          // Goes over pointers so that the creatures themselves lose HP; a list of values would
          // hold copies.
          for (CharaBase* chara : {&a.me, &a.target}) {
            // A fixed share of the maximum: with 300 it is 60 at each attack, however low HP
            // already is.
            chara->hp -= percentOf(chara->maxHp, 20);
            // Leaves at least 1 HP, so this cost fells neither the holder nor the target.
            chara->hpHeadHpMaxAndLowHp1();
          }
        })}},
    {"PassiveSkill00225", "栄養価", "栄養満点！"},
    {"PassiveSkill00226", "電解", "雷属性の技による被ダメージが3倍になるが、アボーンしない", {
        hidamage(ele(ELE_THUNDER), percent(300)).shield(),
        hiAfterHit(ele(ELE_THUNDER) && fallen, [](Act& a) { a.me.hp = 1; }).shield()}},
    {"PassiveSkill00227", "満月の舞", "攻撃前に相手の力のバフ・デバフを自分に上書きする", {attack(always, [](Act& a) { a.me.strPar = a.target.strPar; })}},
    {"PassiveSkill00228", "エアバック", "HPが満タンかつ最大HPの50％より大きいダメージを受けたとき、最大HPの半分でこらえることができる", {
        hidamage(fullHp, [](Act& a, int64_t damage) {
          // The test asks for full HP, so taking at most half of the maximum leaves about half.
          // With a maximum of 300, 200 damage is cut to 150, while 100 passes unchanged and
          // without a message. The next hit finds the holder below full HP and isn't limited,
          // unless it has been healed in between.
          const int64_t half = percentOf(a.me.maxHp, 50);
          a.silent = damage < half;
          return std::min(damage, half);
        })}},
    {"PassiveSkill00229", "みんなで鍛錬", "攻撃の度に力が20%上昇する", {power(always, raise(STR, 20))}},
    {"PassiveSkill00230", "鍛錬&マウント", "攻撃の度に力が10%上昇、一つ前と同じ技を繰り出すと、技威力が10上昇する", {power(always, raise(STR, 10)), power(sameMove, add(10))}},
    {"PassiveSkill00231", "羽毛", "炎属性を2倍受けるが、戦闘開始時に防御・魔防+20%", {startMe(always, buff(DEF | MDF, 20)), hidamage(ele(ELE_FIRE), percent(200)).shield()}},
    {"PassiveSkill00232", "ｳﾏｰ", "戦闘中にアイテムを与えるとｳﾏｰする"},
    {"PassiveSkill00233", "電力消費", "技を放つたび魔力-2%", {power(always, buff(MGC, -2))}},
    {"PassiveSkill00234", "鋼鉄ボディ", "無属性物理技によるダメージを60%減少、水属性技を受けると防御-30%", {
        hidamage(ele(ELE_NONE) && physical, percent(40)),
        hidamage(ele(ELE_WATER), buff(DEF, -30))}},
    {"PassiveSkill00235", "ミストアイ", "濃霧のとき命中+40", {hit(weather(WEATHER_NOUMU), add(40))}},
    {"PassiveSkill00236", "砂の契約", "地属性で自分が攻撃するたび、攻撃・魔力・防御が5%ずつ増加（非表示）", {power(ele(ELE_GROUND), raise(STR | MGC | DEF, 5))}},
    {"PassiveSkill00237", "バックグラウンド・スパイ", "やられたとき、相手の全能力-5%", {hiAfterHit(fallen, buffTarget(FIVE, -5))}},
    {"PassiveSkill00238", "再生能力", "攻撃・回復以外の行動を成功させたとき、HPが現在HPの10%回復", {
        afterHit([](const Act& a) { return a.skill.phy == PHY_NONE && a.me.hp >= 1; }, [](Act& a) {
          // A tenth of the current HP, not of the maximum: 200 becomes 220, so it gives less the
          // weaker the holder is. The test requires at least 1 HP, so a fallen holder isn't
          // brought back.
          a.me.hp += percentOf(a.me.hp, 10);
          // Takes off whatever the healing added above the maximum.
          a.me.hpHeadHpMaxAndLowHp1();
        })}},
    {"PassiveSkill00239", "ステイタスキャップ", "お互いの攻撃前にお互いの力・防御・速さ・魔力・魔防のバフデバフを50%～150%の範囲内にする", {beforeHit(always, capBoth), hiBeforeHit(always, capBoth)}},
    {"PassiveSkill00240", "ソウルイート", "攻撃がトドメの一撃になったとき、相手の受けているバフを半分いただく", {
        afterHit(targetFallen, [](Act& a) {
          // Only what lies above 100 counts, so the target's lowered stats do the holder no harm.
          // A target at 160 gives 30 points, and a holder at 110 goes to 140. The target's own
          // values are only read.
          for (const auto par : fivePars)
            if (a.target.*par > 100) a.me.*par += percentOf(a.target.*par - 100, 50);
        })}},
    {"PassiveSkill00241", "光り輝く角", "光属性のダメージを吸収し闇属性に対して与えるダメージを2倍する", {
        hidamage(ele(ELE_LIGHT), absorbed),
        lastDamage(targetEle(ELE_DARK), percent(200))}},
    {"PassiveSkill00242", "ファンタジー・キリング", "かっこいい攻撃を使用する直前に自分のデバフ、状態異常をもとに戻す", {
        beforeHit([](const Act& a) { return a.skill.name == "かっこいい攻撃"; }, [](Act& a) {
          // Cures whatever ailment the holder has, and does so before the move lands.
          a.me.ail = AIL_NONE;
          // Lifts lowered percentages to 100 and leaves raised ones alone: 70 becomes 100 and 130
          // stays.
          for (const auto par : fivePars) a.me.*par = std::max<int64_t>(a.me.*par, 100);
        })}},
    {"PassiveSkill00243", "ラヴパワー", "HPが満タンまたはHPが半分以下のとき炎属性の技威力が20上昇する", {
        power([](const Act& a) { return fullHp(a) || atMostHalfHp(a); } && ele(ELE_FIRE), add(20))}},
    {"PassiveSkill00244", "いいにおい", "良い匂いを撒き散らす。野生のタビロンに少しだけ遭遇しやすくなる", {}, {.encountPlusPar = 6}},
    {"PassiveSkill00245", "残飯の怨念", "味方の倒された食べ物族1体につき技威力を5上昇させる", {
        power(always, [](Act& a, int64_t power) {
          // The reverse of living(): members below 1 HP, and of those only food. A food creature
          // that is brought back stops counting.
          const int64_t eaten = count(a.me, [](const CharaBase& one) { return one.isTabemono && one.hp < 1; });
          a.silent = eaten == 0;
          // Two fallen foods raise a power of 60 to 70. With none the power is unchanged and no
          // message is shown.
          return power + 5 * eaten;
        })}},
    {"PassiveSkill00246", "遅延クーポン", "相手より遅いときピザホットの威力が50上昇する", {power(slower && move("Skill01022"), add(50))}},
    {"PassiveSkill00247", "残業", "2回技を使った後闇属性に変化し、技威力が20上昇", {
        power([](const Act& a) { return a.me.hensin1Cnt >= 2; }, add(20)),
        afterExec(always, [](Act& a) {
          // Counts the action first and then compares, so only the second one changes the element
          // and is announced; the first and those from the third on are silent. The count rises
          // after a move has run, so the power rule above, which asks for 2 or more, first helps
          // the third move.
          a.silent = ++a.me.hensin1Cnt != 2;
          // Done once, so if something changes the element later, this rule doesn't turn it back
          // to dark.
          if (!a.silent) a.me.ele = ELE_DARK;
        })}},
    {"PassiveSkill00248", "分裂", "威力100未満の技を受けたときHPが0になるたび分裂する（2回まで）。威力100以上を受けると倒れる"},
    {"PassiveSkill00249", "プロテクトスーツ", "無属性物理ダメージ、光属性特殊ダメージを40%減", {
        hidamage(physical && ele(ELE_NONE), percent(60)).shield(),
        hidamage(special && ele(ELE_LIGHT), percent(60)).shield()}},
    {"PassiveSkill00250", "闘魂", "攻撃を受ける度に力が15%上昇、", {hidamage(always, raise(STR, 15))}},
    {"PassiveSkill00251", "みんなでワッショイ", "自分のHPが半分以上のとき、攻撃の度に力が「自分の生存メンバーの数x4」%上昇する", {
        power([](const Act& a) { return a.me.hp >= a.me.maxHp / 2; }, [](Act& a) { changeBuffs(a.me, STR, 4 * living(a.me), 500); })}},
    {"PassiveSkill00252", "モノクロスキン", "光・闇の被ダメージを60%減少。無・光・闇以外の被ダメージが10%増加", {
        hidamage(ele(ELE_LIGHT, ELE_DARK), percent(40)),
        hidamage(!ele(ELE_NONE, ELE_LIGHT, ELE_DARK), percent(110))}},
    {"PassiveSkill00253", "満天の星", "天候が普通のとき技の威力6上昇", {power(weather(WEATHER_NONE), add(6))}},
    {"PassiveSkill00254", "マインドスピーカー", "攻撃時、相手が無属性であれば魔力・魔防を-8%する", {power(targetEle(ELE_NONE), buffTarget(MGC | MDF, -8))}},
    {"PassiveSkill00255", "狂気", "攻撃時、自分のちからを+5%、相手の防御を-5%する", {power(always, buffTarget(STR, 5)), power(always, buffTarget(DEF, -5))}},
    {"PassiveSkill00256", "工作", "攻撃時、最後に受けた技の残り回数を1減らす", {
        power([](const Act& a) { return bool(a.me.beforeHiHitSkill); }, [](Act& a) {
          // The pointer may be null, so the rule's test has to check it before this line follows
          // it. The reference makes the subtraction reach the move's own remaining uses.
          int& left = a.me.beforeHiHitSkill->pp;
          // Stops at 0: 3 becomes 2, and a move with none left stays at 0.
          left = std::max(left - 1, 0);
        })}},
    {"PassiveSkill00257", "生類憐れみの令", "技名に次が含まれる技の被ダメージを0にする。パンチ/キック/拳/殴/なぐる/つぶて/蹴/げり/打", {
        hidamage([](const Act& a) { return named(a.skill, {"パンチ", "キック", "拳", "殴", "なぐる", "つぶて", "蹴", "げり", "打"}); }, set(0))}},
    {"PassiveSkill00258", "受信", "雷属性の技の威力が「(自分と相手の生存メンバーにいる雷タビロンの数-1)x4」上昇する", {
        power(ele(ELE_THUNDER), [](Act& a, int64_t power) {
          // Fallen thunder creatures don't count, so the bonus shrinks as they drop out on either
          // side.
          const auto charged = [](const CharaBase& one) { return one.hp > 0 && one.ele == ELE_THUNDER; };
          // The 1 taken off is for the holder itself, a living thunder creature in the usual case.
          // With two such creatures on its side and one opposite, the sum is 3, less 1 is 2, and
          // the power rises by 8.
          return power + 4 * (count(a.me, charged) + count(a.target, charged) - 1);
        })}},
    {"PassiveSkill00259", "キタキタキタキター！", "メンバーの数で自分が優勢のとき、技の威力20上昇", {power([](const Act& a) { return living(a.me) > living(a.target); }, add(20))}},
    {"PassiveSkill00260", "外套膜", "攻撃を受ける度に防御が15%上昇", {hidamage(always, raise(DEF, 15))}},
    {"PassiveSkill00261", "ライミング", "技名の末尾が最後に受けた技と一致する技を使用したとき技威力1.5倍", {
        power([](const Act& a) { return a.me.beforeHiHitSkill && rhymes(a.skill.name, a.me.beforeHiHitSkill->name); }, percent(150))}},
    {"PassiveSkill00262", "どうやらそのようだな", "自分より相手の生存メンバーの数が多いとき少し強くなる", {power(fewer, percent(115)), hidamage(fewer, percent(85))}},
    {"PassiveSkill00263", "風にのって", "風が強いとき先制", {sensei(windy)}},
    {"PassiveSkill00264", "凄腕", "技の威力+5", {power(always, add(5))}},
    {"PassiveSkill00265", "メンバートリック", "相手より生存メンバーの数が少ないとき、特殊技の威力が30上昇", {power(fewer && special, add(30))}},
    {"PassiveSkill00266", "受け身", "相手の無属性物理技の威力を-20する", {hiPower(physical && ele(ELE_NONE), add(-20))}},
    {"PassiveSkill00267", "悪臭", "相手のパッシブを無効化する", {}, {.huin = true}},
    {"PassiveSkill00268", "バトンタッチ", "交代制限があるときも、このタビロンへ交代することができる", {}, {.myIrekaeIgnore = true}},
    {"PassiveSkill00269", "食禿", "敵がハゲ族のとき、技の威力2倍", {power(targetRace(RACE_HAGE), percent(200))}},
    {"PassiveSkill00270", "自爆", "やられたとき、相手のHPをLv値削り火傷にする（バトル中１回のみ発動）", {
        hiAfterHit(fallen, [](Act& a) {
          // Takes off as many HP as the target has levels, and leaves at least 1: at level 50, 120
          // HP becomes 70 and 30 HP becomes 1.
          a.target.hp = std::max<int64_t>(a.target.hp - a.target.lv, 1);
          // Set directly, so the burn replaces an ailment that the target already has.
          a.target.ail = AIL_YAKEDO;
        }).once()}},
    {"PassiveSkill00271", "やきたて", "炎属性の特殊技を受けると一度だけ魔力が65%上昇する", {hidamage(ele(ELE_FIRE) && special, buff(MGC, 65)).once()}},
    {"PassiveSkill00272", "ビニールプール", "水属性の特殊技を吸収。攻撃時、自身の属性変化をもとに戻す", {
        power([](const Act& a) { return a.me.ele != a.me.baseEle; }, [](Act& a) { a.me.ele = a.me.baseEle; }),
        hidamage(ele(ELE_WATER) && special, absorbed)}},
};
// Takes the array as a whole, so a new ability needs only its row above. Its class name must be
// new in this family: catalogue::checkNames() reads the family and throws where two rows share a
// name.
const Rows<PassiveSkillRow> listed(rows);

}  // namespace
