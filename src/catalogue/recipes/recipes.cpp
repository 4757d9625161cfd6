/*
 * Holds the crafting recipes as constant rows and hands them to `Rows`.
 */
#include "catalogue/recipes/Recipes.h"
#include "catalogue/Catalogue.h"

// clang-format off

namespace {

// Recipe00001, for example, yields ten of Item00050 for three Item10005, one Item10102 and one
// Item10101.
constexpr RecipeRow rows[] = {
    {"Recipe00001", {"Item00050", 10}, {{"Item10005", 3}, {"Item10102", 1}, {"Item10101", 1}}},
    {"Recipe00055", {"Item00055", 5}, {{"Item10002", 3}, {"Item10140", 1}}},
    {"Recipe01008", {"Item01008", 1}, {{"Item10001", 15}, {"Item10104", 1}, {"Item10111", 1}}},
};
const Rows<RecipeRow> listed(rows);

}  // namespace
