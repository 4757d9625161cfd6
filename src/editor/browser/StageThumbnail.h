#pragma once

#include "core/look/Look.h"
#include "editor/StageData.h"

/// A framed picture of the 9 by 7 cells around a stage's start, 720 by 560 units. What the record gets wrong is logged
/// and left out.
Ref<GameObject> createStageThumbnail(look::Parent parent, Vec2 at, const StageData& stage);
