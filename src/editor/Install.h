#pragma once

/// Connects the stage scene to the stage objects, the player's death and the rewards menu.
void installStageScene();
