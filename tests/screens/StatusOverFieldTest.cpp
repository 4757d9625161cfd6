/*
 * Opens the status screen from the field, trains a party member, looks at its moves and closes
 * everything again, after which the player must stand where he stood.
 */
#include "core/status/Possessions.h"
#include "drive/Check.h"
#include "field/FieldTest.h"
#include "model/CharaBox.h"

namespace {

using StatusOverField = FieldTest;

TEST_F(StatusOverField, TrainsAndShowsMovesWithoutMovingThePlayer) {
  enter({".....", "..@..", "....."});
  const Vec3 place = World::find("Player")->position();
  for (const char* button : {"MemberButton", "TavilonButton", "CharaSyousaiButton", "NextButton"}) driver.press(button);
  driver.hold("CharaWindow", 20);
  // NextButton led to the second member, at(1), and the whole hold of 20 frames brings the 3 EXP
  // of one tap.
  EXPECT_EQ(CommonStatus::charaBox->boukenMember->at(1)->exp, 3);
  driver.frames(30);
  EXPECT_EQ(interfaceFaults(), std::vector<std::string>());
  driver.press("WazaButton");
  driver.untilText("ROMコスト", 1);
  driver.press("CloseButton", 2);
  driver.press("ModoruButton");
  driver.frames(10);
  driver.press("CloseButton");
  EXPECT_EQ(World::find("Player")->position(), place);
}

}  // namespace
