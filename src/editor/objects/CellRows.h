#pragma once

#include "editor/objects/CellItem.h"
#include "editor/objects/OptionSets.h"

/// The rows of the object catalogue, in palette order. A new object is a row here, a template at the row's
/// `getPrefabPath()` and, if it has settings, a set in OptionSets.cpp with its binder.
namespace cellRows {

/// New rows with new option sets.
std::vector<CellItem> all();

std::vector<CellItem> blockRows(const OptionSets& sets);
std::vector<CellItem> gimmickRows(const OptionSets& sets);
std::vector<CellItem> partRows(const OptionSets& sets);

/// From parts of 0 to 255.
constexpr Color tint(float r, float g, float b, float a) { return {r / 255, g / 255, b / 255, a / 255}; }

}  // namespace cellRows
