/*
 * Lists music items, stage-building extras and action items as constant rows, then passes them on
 * in one table. The music rows go through a shared helper that takes the ID, title, description
 * and a number, while the others spell out their fields. No row has a battle rule, so the rules
 * namespace is not opened here.
 */
#include "catalogue/items/Forms.h"

// clang-format off

namespace {

// The last music argument is unique to its row and does not follow the item ID: Item15001 has 11
// and Item15004 has 0. Titles are not unique either, as Item15015 and Item15016 share one but
// carry 17 and 18. For the extensions, maxNum matches the limit in the text: 20 copies of
// Item16001 at 100 each add 2000 capacity. The action items all use order 1, so that value cannot
// tell them apart.
constexpr ItemRow rows[] = {
    music("Item15001", "M-ROM「Zuvedor」", "おさんぽBGM", 11),
    music("Item15002", "M-ROM「Abyss」", "タワー・ダンジョンBGM", 10),
    music("Item15003", "M-ROM「Bossa Tavi」", "海水浴場BGM", 1),
    music("Item15004", "M-ROM「毎夜」", "夜空BGM", 0),
    music("Item15005", "M-ROM「Snowy Cloud」", "星ステージBGM", 7),
    music("Item15006", "M-ROM「Morala Factory」", "モララファクトリーBGM", 8),
    music("Item15007", "M-ROM「砂漠洞窟」", "砂漠洞窟BGM", 9),
    music("Item15008", "M-ROM「Secret Cave」", "砂漠BGM", 5),
    music("Item15009", "M-ROM「石板」", "遺跡BGM", 2),
    music("Item15010", "M-ROM「みぞれ吹雪」", "吹雪ステージBGM", 4),
    music("Item15011", "M-ROM「洞窟」", "洞窟ステージBGM", 14),
    music("Item15012", "M-ROM「Tavi Hip」", "タビでヒップなBGM", 12),
    music("Item15013", "M-ROM「Tavi Shot」", "シューティングBGM", 15),
    music("Item15014", "M-ROM「Tavi Shot Boss」", "シューティングボスBGM", 16),
    music("Item15015", "M-ROM「Tavi Shot Goal」", "シューティングクリア♪", 17),
    music("Item15016", "M-ROM「Tavi Shot Goal」", "シューティングリザルト", 18),
    music("Item15017", "M-ROM「Tavi Bell」", "月面BGM", 13),
    music("Item15018", "M-ROM「退廃」", "裏世界BGM", 6),
    music("Item15019", "M-ROM「タビロン対戦1」", "通常対戦BGM", 19),
    music("Item15020", "M-ROM「タビロン対戦2」", "強敵BGM", 20),
    music("Item15021", "M-ROM「タビロン対戦3」", "四天王・チャンピオン戦BGM", 21),
    music("Item15022", "M-ROM「闘技場勝利 & リザルト」", "闘技場勝利 & リザルトBGM", 22),
    music("Item15023", "M-ROM「Poseidon」", "ポセイドン洞窟BGM", 3),
    music("Item15024", "M-ROM「帰らずの森」", "帰らずの森BGM", 23),
    music("Item15025", "M-ROM「導きの神殿」", "導きの神殿BGM", 24),
    music("Item15026", "M-ROM「ベージュ、雲を見下ろす（Piano）」", "モララ山脈頂上（裏）BGM", 25),
    music("Item15027", "M-ROM「ベージュ、雲を見下ろす」", "天空（裏）BGM", 26),
    music("Item15028", "M-ROM「Qeri」", "大気圏BGM", 27),
    music("Item15029", "M-ROM「タビロン対戦4」", "ツガイノトビラ戦BGM", 29),
    music("Item15030", "M-ROM「飛翔そして追撃」", "コズミック・コア戦BGM", 31),
    music("Item15031", "M-ROM「おにぎり山(アナザー)」", "没になったおにぎり山のBGM", 30),
    music("Item15032", "M-ROM「Alian」", "メニューのBGM", 32),
    music("Item15033", "M-ROM「Alian Beta」", "裏世界メニューのBGM", 33),
    {"Item16001", "ステージ容量拡張", "ステージの最大容量が100増える\n（最大20個まで）", {.popupSetsumei = "【非消費アイテム】\nこれを持っていると、ステージ作成時の最大容量が100アップする", .maxNum = 20}},
    {"Item16002", "ステージ数拡張", "保存できるステージ数が1増える\n（最大50個まで）", {.popupSetsumei = "【非消費アイテム】\nこれを持っていると、保存できるステージ数が1増える", .maxNum = 50}},
    {"Item16003", "ミュージックプレイヤー", "冒険中のメニューで音楽を設定できる\n音楽はゲーム中どの画面でも流れる", {.popupSetsumei = "【非消費アイテム】\n冒険中のメニューで音楽を設定できるようになる\nゲーム中どこでも流れ続ける。全曲入りでM-ROM不要"}},
    {"Item20001", "オワタ砲", "エネルギー弾を発射する", {.popupSetsumei = "【非消費アイテム】\nアクションアイテム。エネルギー弾を発射する", .isEventItem = true, .actionItemOrder = 1, .actionItemType = ActionItemTypeYellow, .oshippanashi = true}},
    {"Item20002", "みかん箱", "相手に投げてダメージを与える", {.popupSetsumei = "【非消費アイテム】\nアクションアイテム。相手に投げてダメージを与える。乗ることもできる", .isEventItem = true, .actionItemOrder = 1, .actionItemType = ActionItemTypeYellow}},
    {"Item20003", "ギコシューズ", "2ｹﾞｯﾄｫｫｫ！", {.popupSetsumei = "【非消費アイテム】\nアクションアイテム。前方に飛びつく", .isEventItem = true, .actionItemOrder = 1, .actionItemType = ActionItemTypeYellow}},
    {"Item20004", "火球", "勢いが止まるまで燃える玉を出す", {.popupSetsumei = "【非消費アイテム】\nアクションアイテム。炎の球を繰り出す", .isEventItem = true, .actionItemOrder = 1, .actionItemType = ActionItemTypeYellow, .overrideFileName = "ファイアボール"}},
};
// The rows have static storage, so they outlive start-up and stay valid for as long as the program
// runs.
const Rows<ItemRow> listed(rows);

}  // namespace
