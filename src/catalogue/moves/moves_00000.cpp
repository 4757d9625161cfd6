/*
 * A constant table of moves, one row each, with a class name, a displayed name and the numbers
 * that set its behaviour. Rows that need more than numbers also carry a list of hooks built from
 * helpers in `rules`, such as a damage formula or a weather change. The array goes as a whole to a
 * `Rows` object at the end.
 */
#include "catalogue/Catalogue.h"

using namespace rules;

// clang-format off

namespace {

// Values a row leaves out keep the defaults of `SkillRow`, and the named ones must follow its
// order of declaration. The class numbers have gaps, so an index isn't a number: Skill00005 stands
// at index 4. A text that quotes a hook's number must change with it, like the 20 of Skill00571,
// which is also passed to `setWeather`.
constexpr SkillRow rows[] = {
    {"Skill00000", "わるあがき", {.power = 25, .skillPar = 80, .ppMax = 9999, .phy = PHY_BUTSURI, .itemDropable = false}},
    {"Skill00001", "パンチ", {.power = 35, .skillPar = 100, .ppMax = 35, .phy = PHY_BUTSURI}},
    {"Skill00002", "キック", {.power = 40, .skillPar = 95, .ppMax = 35, .phy = PHY_BUTSURI}},
    {"Skill00003", "ひざげり", {.power = 50, .skillPar = 80, .ppMax = 15, .phy = PHY_BUTSURI, .effectType = EFFECT_TYPE_MAHI, .effectPar = 30}},
    {"Skill00005", "まわしげり", {.power = 70, .skillPar = 85, .ppMax = 20, .phy = PHY_BUTSURI}},
    {"Skill00006", "はこをなげる", {.power = 65, .skillPar = 90, .ppMax = 20, .phy = PHY_TOKUSYU}},
    {"Skill00022", "とつげき", {.power = 40, .skillPar = 100, .ppMax = 35, .phy = PHY_BUTSURI, .setsumei = "力と速さが威力に影響する"},
        {attack(always, halfOf(STR, SPD))}},
    {"Skill00036", "タビーキャノン", {.power = 70, .skillPar = 90, .ppMax = 16, .ele = ELE_LIGHT, .phy = PHY_TOKUSYU}},
    {"Skill00111", "かいふく", {.power = 50, .skillPar = 100, .ppMax = 10, .phy = PHY_KAIHUKU, .skillType = SKILL_TYPE_RECOVER, .sensei = true}},
    {"Skill00179", "アイアンスラッシュ", {.power = 45, .skillPar = 100, .ppMax = 30, .phy = PHY_BUTSURI}},
    {"Skill00480", "ダブルサンダー", {.power = 100, .skillPar = 50, .ppMax = 30, .ele = ELE_THUNDER, .phy = PHY_TOKUSYU, .sRomClassName = "Item01087", .repSkillCost = 10}},
    {"Skill00562", "ライフドレイン", {.power = 60, .skillPar = 100, .ppMax = 15, .ele = ELE_PLANT, .phy = PHY_TOKUSYU, .sRomClassName = "Item01133", .repSkillCost = 30, .setsumei = "HP50%吸収"},
        {lastDamage(always, drain)}},
    {"Skill00571", "村雨", {.skillPar = 1000, .ppMax = 10, .ele = ELE_WATER, .setsumei = "雨が降る（20行動継続）"},
        {onHit(always, setWeather(WEATHER_RAIN, 20))}},
    {"Skill00769", "気合溜め", {.skillPar = 1000, .ppMax = 5, .sRomClassName = "Item10224", .repSkillCost = 15, .setsumei = "次の技の威力2倍・相手のパッシブ無効"}},
};
// Nothing here reads this object; constructing it is what hands the rows over.
const Rows<SkillRow> listed(rows);

}  // namespace
