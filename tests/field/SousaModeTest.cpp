/*
 * Opens the popup for choosing the controls and checks which controls exist afterwards. A choice
 * must take effect without entering the field again, and leaving by the back key must change
 * nothing.
 */
#include "core/CommonFunc.h"
#include "field/FieldTest.h"

TEST_F(FieldTest, TheControlChooserReplacesTheControlsAtOnce) {
  enter({"#####", "#.@.#", "#####"});
  const std::string controls[] = {"JoystickRightCanvas", "JoystickLeftCanvas", "KeyButtons"};
  const std::pair<const char*, const char*> choices[] = {{"JujiLeftButton", "KeyButtons"},
                                                         {"JujiRightButton", "KeyButtons"},
                                                         {"StickLeftButton", "JoystickLeftCanvas"},
                                                         {"SlideButton", ""},
                                                         {"StickRightButton", "JoystickRightCanvas"}};
  for (const auto& [button, expected] : choices) {
    CommonFunc::createPrefab(World::find("Boad"), "FieldEvent/SousaModePopup");
    driver.press(button);
    // The comparison gives 1 for the expected control and 0 for the rest, so a leftover of the
    // previous choice fails as well as a duplicate.
    for (const auto& name : controls) EXPECT_EQ(World::findAll(name).size(), size_t(name == expected)) << button;
  }
}

TEST_F(FieldTest, TheControlChooserCanBeLeftWithoutAChoice) {
  enter({"#####", "#.@.#", "#####"});
  const auto popup = CommonFunc::createPrefab(World::find("Boad"), "FieldEvent/SousaModePopup");
  driver.key("escape");
  driver.untilGone("SousaModeWindow", 2);
  // The reference turns false once its object is destroyed, so the whole popup has gone and not
  // merely its window.
  EXPECT_FALSE(popup);
  EXPECT_TRUE(World::find("JoystickRightCanvas"));
}
