/*
 * Installs callbacks that look up the current stage or run at each call, so they keep working
 * after the scene is reloaded.
 */
#include "editor/Install.h"

#include "editor/FieldCustomMainScript.h"
#include "editor/StageEntry.h"
#include "editor/objects/OptionSets.h"
#include "editor/play/StagePlay.h"
#include "field/objects/GameOver.h"
#include "screens/rewards/RewardHooks.h"

void installStageScene() {
  makeOptionSets();  // refuses a number that is taken
  actionHooks.isEditMode = [] {
    const auto stage = FieldCustomMainScript::find();
    // The detail is null until Constract has run.
    return stage && stage->_CustomMapDetail && stage->detail().isEditing();
  };
  actionHooks.Goal = [] {
    if (const auto play = StagePlay::find()) play->Goal();
  };
  gameOver::stageGameOver = [] {
    const auto play = StagePlay::find();
    if (play) play->GameOver();
    // Tells the caller whether a run took the game over.
    return bool(play);
  };
  rewardHooks.editStage = stageEntry::edit;
}
