/*
 * Holds creature rows as constant data and hands them to a Rows object; there is no logic here.
 */
#include "catalogue/Catalogue.h"

// clang-format off

namespace {

// Designated fields have to stand in the order in which CharaRow declares them, and those left out
// keep their defaults. The customImages entry of Chara00002 names Item01220, an item whose own row
// allows this creature to wear it.
constexpr CharaRow rows[] = {
    {"Chara00001", "タビー", {.rare = 1, .cost = 5, .base = {21, 12, 10, 11, 12, 9}, .inc = {5, 3, 3, 3, 3, 3},
        .skills = {"Skill00001", "Skill00036"}, .passiveSkill = "PassiveSkill00002", .itemDrop = {{"Item10001", 1}}, .race = RACE_TAVI}},
    {"Chara00002", "しぃ", {.rare = 1, .cost = 5, .base = {25, 9, 8, 7, 13, 13}, .inc = {6, 3, 3, 2, 3, 3},
        .skills = {"Skill00001", "Skill00006"}, .passiveSkill = "PassiveSkill00003", .itemDrop = {{"Item10004", 1}}, .race = RACE_SHI,
        .customImages = {{"Item01220", "しぃ_2nd"}}}},
    {"Chara00007", "ギコ", {.rare = 1, .cost = 5, .base = {22, 14, 11, 14, 7, 7}, .inc = {5, 4, 3, 4, 2, 2},
        .skills = {"Skill00002", "Skill00003", "Skill00005"}, .passiveSkill = "PassiveSkill00009", .itemDrop = {{"Item10003", 5}, {"Item10115", 1}}, .race = RACE_GIKO}},
};
// Refers to the array above, which lives as long as the program.
const Rows<CharaRow> listed(rows);

}  // namespace
