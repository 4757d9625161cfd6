#pragma once

#include "core/map/Layout.h"

namespace textmap {

/// One line for each trainer who would walk into something on his way to a player whom he sees, or who would end where
/// a slide or a ledge brings the player.
std::vector<std::string> findBlockedSights(const Layout& layout);

}  // namespace textmap
