#pragma once

#include "editor/CustomMapDetail.h"

/// Between the stage in memory and its record. Neither way needs a scene.
namespace stageRecord {

/// The thumbnail holds the objects up to this many cells from the start.
inline constexpr float ThumbnailWitdh = 4, ThumbnailHeight = 3;

/// The fields that a save sends.
StageData write(const CustomMapDetail& detail);

/// Replaces the detail's objects and settings by the record's, which may come from anyone. Returns the name of the last
/// section that is broken, for the player to read; nothing when the stage may be opened.
///
/// Objects of unknown rows, and those beyond the editor's limits for their kind, are left out. Each row's own option
/// set ends up with the values of its last object, and an object with too few values takes the rest from there.
std::optional<std::string> read(const StageData& record, CustomMapDetail& detail);

}  // namespace stageRecord
