/*
 * Fills the hooks of the stage search and of the presents with the stage browser's functions, so
 * that a search by player works by setting the browser's static filters.
 */
#include "editor/browser/Install.h"

#include "community/StageSearch.h"
#include "editor/browser/StageHomeScreens.h"
#include "editor/browser/StageMakeListMainScript.h"
#include "online/PresentScript.h"

void installStageBrowser() {
  using List = StageMakeListMainScript;
  stageSearch.reset = PresentScript::resetStageFilters = StageMakeTopMainScript::StaticReset;
  stageSearch.isUnfiltered = [] { return List::searchPlayerName_View.empty() && !List::isOwnList(); };
  stageSearch.filterByPlayer = [](const std::string& kaniPlayerId, const std::string& playerName) {
    List::_StageMakeMode = List::StageMakeMode::Minna;
    List::searchPlayerId = kaniPlayerId;
    List::searchPlayerName_View = playerName;
    List::sureSkipNum = 0;  // a later page of his stages would be empty
    // A genre chosen earlier would hide part of the player's stages.
    StageMakeMenuMainScript::CurrentStageKind = StageKind::All;
  };
}
