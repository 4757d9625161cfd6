#pragma once

#include "minigame/stages/Hud.h"
#include "minigame/stages/Stage.h"

namespace shooter {

/// "EnemyBox" with the stage's waves, and its boss as the last one.
void addWaves(const Stage& stage, const Hud& hud);

/// The boss with its goal, inside its wave.
void addBoss(GameObject& wave, const Stage& stage, const Hud& hud);

}  // namespace shooter
