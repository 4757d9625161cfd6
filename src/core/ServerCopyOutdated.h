#pragma once

#include "core/SavedValue.h"

/// Set from the moment at which the player gives something up on purpose (the story, a creature's level, spent items)
/// until the next upload. The start-up merge only ever adds, so meanwhile it would undo a part of that.
inline constexpr SavedValue<bool> serverCopyOutdated{"serverCopyOutdated", false, SG_COMMON};

/// When the save was last uploaded, by the service's clock. An older copy lies on another service, or in a database
/// that was put back, and would undo what came after it.
inline constexpr SavedValue<std::string> lastUpload{"lastUpload", "", SG_COMMON};
