#pragma once

#include <string>

#include "core/art/Drawing.h"

namespace art {

/// The icon of an item, 16 by 16. Folder ("Item/武器/") and name choose shape and colours (assets/art/item-list.txt),
/// what they leave open follows from the name alone, so no two items need to look alike.
Drawing drawItem(const std::string& folder, const std::string& name);

}  // namespace art
