#pragma once

#include "engine/Engine.h"

/// How much of a step a walker can take. He stops just touching what stands fast, so that its contact is reported and
/// the physics has nothing to push back; a slanted step slides along it, and a straight one slips round a near corner.
Vec2 allowedStep(GameObject& walker, Vec2 step);
/// Whether the player gets round a walker who has taken that step, to each of his free sides.
bool leavesWay(GameObject& walker, Vec2 step);
/// Whether one who stands at that place of the world falls.
bool isPit(Vec2 place);
