#pragma once

#include <map>

#include "editor/objects/CellItemSyousai.h"

/// By number.
using OptionSets = std::map<int, std::shared_ptr<CellItemSyousai>>;

/// New sets, each at its defaults.
OptionSets makeOptionSets();
