#pragma once

#include "core/SavedValue.h"

/// Set from the moment at which the player gives something up on purpose (the story, a creature's level, spent items)
/// until the next upload. The start-up merge only ever adds, so meanwhile it would undo a part of that.
inline constexpr SavedValue<bool> serverCopyOutdated{"serverCopyOutdated", false, SG_COMMON};
