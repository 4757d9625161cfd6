/*
 * Holds encounter tables as constant data and hands them to a Rows object.
 */
#include "catalogue/Catalogue.h"
#include "catalogue/encounters/Encounters.h"

// clang-format off

namespace {

// Two tables may carry the same caption; the class name is what tells them apart. The numbers in
// the inner braces are levels.
constexpr EncountRow rows[] = {
    {"FieldEncount00000", "", {{"Chara00231", {80}}}},
    {"FieldEncount00001", "さんぽみち", {{"Chara00064", {1}}, {"Chara00065", {1}}, {"Chara00066", {1}}, {"Chara00068", {1}}, {"Chara00010", {1}}}},
    {"FieldEncount00003", "さんぽみち", {{"Chara00023", {1}}, {"Chara00064", {1, 2, 3}}, {"Chara00066", {1, 2}}, {"Chara00068", {1, 2}}, {"Chara00333", {3}}}},
};
const Rows<EncountRow> listed(rows);

}  // namespace
