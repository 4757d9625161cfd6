#pragma once

#include "core/map/Layout.h"

namespace textmap {

/// One line for each trainer who would walk into something on his way to a player whom he sees.
std::vector<std::string> findBlockedSights(const Layout& layout);

}  // namespace textmap
