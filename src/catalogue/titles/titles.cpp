/*
 * Holds the player's titles as constant rows, some with a stat bonus for a named creature.
 */
#include "catalogue/titles/Titles.h"
#include "catalogue/Catalogue.h"

// clang-format off

namespace {

// An empty text replaces the default of `SyougouRow`, while an omitted one keeps it: Syougou00100
// keeps the default effect text, Syougou00011 has none.
constexpr SyougouRow rows[] = {
    {"Syougou00000", "称号なし", "", "", "", {}, false},
    {"Syougou00001", "冒険者", "冒険に出たことがある", "タビーのHP+50", "タビー", {.hp = 50}},
    {"Syougou00002", "支配者", "タビタワーの支配者を倒した", "タビーのHP+100、力・魔力+20", "タビー", {.hp = 100, .str = 20, .mgc = 20}},
    {"Syougou00011", "星の導き", "ブーン城跡地に到達した", ""},
    {"Syougou00034", "全クリした", "遊んでくれてありがとう！", ""},
    {"Syougou00100", "孤高の", "孤高のぽを倒した"},
    {"Syougou00301", "反動を受けた", "反動を受けたことがある", ""},
    {"Syougou00305", "石化した", "石化して転がった", ""},
};
const Rows<SyougouRow> listed(rows);

}  // namespace
