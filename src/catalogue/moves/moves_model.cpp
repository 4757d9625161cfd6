#include "catalogue/Catalogue.h"

// clang-format off

namespace {

/// Moves without a number: the empty slot, and two for tests.
constexpr SkillRow rows[] = {
    {"SkillDummy", "--"},
    {"SkillDebugTest", "デバッグテスト", {.power = 10000, .skillPar = 10000, .ppMax = 50, .phy = PHY_BUTSURI, .sensei = true, .sRomClassName = "Item10201DebugTest", .setsumei = "デバッグ用"},
        {rules::lastDamage(rules::always, [](Act& a, int64_t) { return a.target.maxHp; })}},
    {"SkillErrorTest", "エラーテスト", {.power = 50, .skillPar = 100, .ppMax = 50, .phy = PHY_BUTSURI, .effectType = EFFECT_TYPE_YAKEDO, .effectPar = 100, .sRomClassName = "Item10201ErrorTest", .setsumei = "デバッグ用"}},
};
const Rows<SkillRow> listed(rows);

}  // namespace
