/*
 * Runs a tutorial as a row of step objects of which one at most is active. `init` decides whether
 * it is needed at all; if so, each frame lets the subclass choose `tutorialIndex` and then
 * refreshes the steps when it differs from `beforeTutorialIndex`.
 */
#include "menu/TutorialBaseScript.h"

#include "core/status/Possessions.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "save/SaveManager.h"

void TutorialBaseScript::started() { init(); }

void TutorialBaseScript::frame() {
  if (checkTutorialEnd()) return;
  tutorialIndexCustomUpdate();
  updateTutorialIndex();
}

/// A player who owns this much needs no tutorial.
static bool isExperienced() {
  // More than five, so the tutorial ends from the sixth creature or item on. A box that isn't
  // there doesn't count.
  constexpr size_t few = 5;
  return (CommonStatus::charaBox && CommonStatus::charaBox->charas.size() > few) ||
         (CommonStatus::itemBox && CommonStatus::itemBox->items.size() > few);
}

void TutorialBaseScript::init() {
  tutorialEndFlg = SaveManager::secureLoadBool(tutorialSaveKey, false, SG_SUB_DATA) || isExperienced();
  // Leaves before `initButtons`, so the buttons stay usable when there is no tutorial.
  if (tutorialEndFlg) return object().destroy();
  updateTutorialIndex();
  initButtons();
  // Needed for the first step: both indexes start at 0, so `updateTutorialIndex` sees no change.
  updateTutorialGameObj();
}

void TutorialBaseScript::updateTutorialIndex() {
  if (tutorialIndex == beforeTutorialIndex) return;
  updateTutorialGameObj();
  beforeTutorialIndex = tutorialIndex;
}

void TutorialBaseScript::initButtons() {
  for (const auto& button : disableButtons)
    if (button) button->interactable = false;
}

void TutorialBaseScript::updateTutorialGameObj() {
  int count = 0;
  for (const auto& step : tutorialGameObjs)
    if (step) step->setActive(count++ == tutorialIndex);
}

void TutorialBaseScript::nextTutorialGameObj() {
  tutorialIndex++;
  // Shows the step at once; the next frame records the index.
  updateTutorialGameObj();
}

void TutorialBaseScript::describe(Description& d) {
  d.field("tutorialSaveKey", &TutorialBaseScript::tutorialSaveKey);
  d.field("disableButtons", &TutorialBaseScript::disableButtons);
  d.field("tutorialGameObjs", &TutorialBaseScript::tutorialGameObjs);
  d.operation("nextTutorialGameObj", &TutorialBaseScript::nextTutorialGameObj);
}

void BottomMenuTutorialScript::tutorialIndexCustomUpdate() {
  // Step 0 needs the main menu without the object "News"; any other case is step 1.
  tutorialIndex = Scenes::active() == "MainMenu" && !World::find("News") ? 0 : 1;
}
