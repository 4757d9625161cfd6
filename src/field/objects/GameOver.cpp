/*
 * Picks the scene after a death from the story mode.
 */
#include "field/objects/GameOver.h"

#include "core/SceneChanger.h"
#include "core/status/Story.h"

namespace gameOver {

using StoryMode = CommonStatus::StoryMode;

bool isPlayerStage() {
  const StoryMode mode = CommonStatus::getStoryMode();
  return mode == StoryMode::FieldCustom || mode == StoryMode::FieldCustomEditor;
}

// stageGameOver() is asked only on player-made stages; if it returns true, or the mode is none of
// these, the scene is not changed here.
void leaveField() {
  const StoryMode mode = CommonStatus::getStoryMode();
  if (mode == StoryMode::Bouken)
    SceneChanger::goSceneNoPositionSave("Bouken");
  else if (mode == StoryMode::AnotherStory || mode == StoryMode::EventStory || (isPlayerStage() && !stageGameOver()))
    SceneChanger::goSceneNoPositionSave("Hosyu");
}

}  // namespace gameOver
