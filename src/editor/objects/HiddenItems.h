#pragma once

#include "editor/CustomMapDetail.h"

/// Keeps each item that shares its cell with a hiding block in place and out of reach, until that block gives way.
/// Called when play begins.
void hideItemsInBlocks(const std::vector<std::shared_ptr<CustomCell>>& cells);
