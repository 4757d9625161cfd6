/*
 * Checks the row of buttons at the bottom of a field: they are locked until the save says that the
 * tutorial is done, and the stick keeps clear of them.
 */
#include "engine/ui/Button.h"
#include "field/FieldTest.h"
#include "save/SaveManager.h"

namespace {

class TutorialMenuBarTest : public FieldTest {
protected:
  void enterTutorial() { enterField(driver, "Field10002", {121, 110}); }
  static long freeButtons() {
    return std::ranges::count_if(World::find("BottomButtons")->getAllBelow<Button>(),
                                 [](const auto& button) { return button->interactable; });
  }
};

TEST_F(TutorialMenuBarTest, IsLockedUntilTheTutorialHasBeenFinished) {
  enterTutorial();
  EXPECT_EQ(freeButtons(), 0);

  SaveManager::secureSave("tutorial_bouken1", true, SG_SUB_DATA);
  // Entering again lets the bar start with the flag already saved.
  enterTutorial();
  EXPECT_EQ(freeButtons(), 4);
  driver.press("TemochiButton");
  driver.untilScene("Temochi");
}

TEST_F(TutorialMenuBarTest, StickStandsAboveIt) {
  enterTutorial();
  driver.frames(30);
  const auto bar = World::find("BottomButtons"), stick = World::find(FieldControl::JOYSTICK_NAME);
  // Positions are centres, so half the height leads to the edges.
  EXPECT_GE(stick->worldPosition().y - stick->size().y / 2, bar->worldPosition().y + bar->size().y / 2);
}

}  // namespace
