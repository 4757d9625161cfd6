/*
 * Follows the side stories through their dialog, from beginning one to continuing it, starting
 * another and returning to the main game. While a side story runs, CommonStatus holds a lent party
 * and the story's own flags. The test wounds that party, saves it and leaves, then checks what
 * comes back. The order matters, because beginning a second story wipes what the first one saved.
 */
#include "core/status/Position.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/ui/Button.h"
#include "events/FieldEventBase.h"
#include "events/sidestory/AnotherStory.h"
#include "field/FieldControl.h"
#include "screens/MenuTest.h"

namespace {

class SideStory : public MenuTest {
protected:
  /// Both stories start on the islet of the first cave.
  static constexpr int treasureCave = 5, seaRuins = 6;

  // row picks one of several objects named "Button", so the story constants are positions in this
  // list. The dialog is left open on the chosen story.
  void openDialog(int row) {
    open("Hosyu");
    driver.frames(30);
    driver.press("AnotherStoryButton");
    driver.frames(15);
    EXPECT_EQ(faults(), "");
    driver.press("Button", row);
  }
  void begin(int row) {
    openDialog(row);
    driver.press("HajimeButton");
    driver.press("YesNoPopupYesButton");
    driver.untilScene("Field00004", 60);
  }
  // Needs the dialog to be open, as the button is dereferenced without a check.
  static bool canContinue() { return World::find("TsuzukiButton")->get<Button>()->interactable; }
  static CharaList& party() { return *CommonStatus::charaBox->boukenMember; }
};

TEST_F(SideStory, ContinuingKeepsTheLentPartysWoundsAndBeginningAnotherDiscardsThem) {
  // Read before any side story begins, to compare once the main game is open again.
  const std::string mainField = CommonStatus::loadLastFieldName();
  begin(treasureCave);
  EXPECT_EQ(World::any<FieldControl>()->playerChip, PlayerChipType::SYOBON);
  ASSERT_EQ(party().size(), 6u);
  party()[3]->hp = 9;
  party()[3]->getAllSkills()[1]->pp = 0;
  // The cast isn't checked at run time, so it holds only because begin() has made a side story the
  // current one. Without this save the wounds above would not be there on continuing.
  std::static_pointer_cast<AnotherStory>(CommonStatus::story)->SaveAnotherStoryMember();
  FieldEventBase().eventFlgOn("FieldEvent01002", 600011);

  openDialog(seaRuins);
  EXPECT_FALSE(canContinue());
  openDialog(treasureCave);
  driver.press("TsuzukiButton");
  driver.untilScene("Field00004", 60);
  EXPECT_EQ(party()[3]->hp, 9);
  EXPECT_EQ(party()[3]->getAllSkills()[1]->pp, 0);
  EXPECT_TRUE(FieldEventBase::isEventFlgCheck("FieldEvent01002", 600011));

  begin(seaRuins);
  EXPECT_FALSE(FieldEventBase::isEventFlgCheck("FieldEvent01002", 600011));
  openDialog(treasureCave);
  EXPECT_FALSE(canContinue());

  open("Bouken");
  EXPECT_EQ(CommonStatus::loadLastFieldName(), mainField);
  // Slots of the party may be empty. Any member that isn't the player's own would be left over
  // from the lent party.
  EXPECT_TRUE(std::ranges::all_of(party(), [](const auto& member) { return !member || member->isMine; }));
}

}  // namespace
