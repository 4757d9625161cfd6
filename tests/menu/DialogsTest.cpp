/*
 * Opens popups over an otherwise empty scene and checks when they close, which callbacks run and
 * what a database error resets. Each test builds its own Board, whose driver feeds touches and
 * steps frames. The popups are found by object name, so a renamed prefab or button breaks these
 * tests.
 */
#include <gtest/gtest.h>

#include "core/status/Possessions.h"
#include "core/status/Version.h"
#include "drive/GameDriver.h"
#include "engine/ui/Button.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/CharaBox.h"
#include "save/SaveManager.h"

namespace {

/// An empty menu.
struct Board {
  GameDriver driver{{.firstScene = "Gallery"}};
  Board() { driver.frames(1); }
  bool isOpen(const char* popup) { return bool(World::find(popup)); }
};

void twoFingers(GameDriver& driver, const std::string& button) {
  SDL_Event event{};
  event.type = SDL_FINGERDOWN;
  event.tfinger.fingerId = 7;
  // SDL gives finger positions as fractions of the window, so this is a point near the corner. The
  // finger stays down there while the button is pressed.
  event.tfinger.x = event.tfinger.y = 0.01f;
  SDL_PushEvent(&event);
  driver.press(button);
  event.type = SDL_FINGERUP;
  SDL_PushEvent(&event);
  driver.frames(2);
}

TEST(Dialogs, ATapWithTwoFingersChangesNothing) {
  Board board;
  int closed = 0;
  TojiruPopupScript::create("おしらせ", "OK", [&] { closed++; });
  board.driver.frames(10);
  EXPECT_EQ(board.driver.text("TojiruPopupButton"), "OK");
  twoFingers(board.driver, "TojiruPopupButton");
  EXPECT_TRUE(board.isOpen("TojiruPopup"));
  EXPECT_EQ(closed, 0);
  board.driver.press("TojiruPopupButton");
  EXPECT_FALSE(board.isOpen("TojiruPopup"));
  EXPECT_EQ(closed, 1);
}

TEST(Dialogs, OnlyTheShortQuestionClosesItself) {
  Board board;
  // What the answer opens stays.
  YesNoPopupScript::create("つぎへ？", [] { TojiruPopupScript::create("つぎ"); });
  board.driver.press("YesNoPopupYesButton");
  EXPECT_FALSE(board.isOpen("YesNoPopup"));
  EXPECT_TRUE(board.isOpen("TojiruPopup"));
  board.driver.press("TojiruPopupButton");

  int yes = 0, no = 0;
  // The form with labels and two callbacks leaves closing to its caller, so both buttons can be
  // pressed in turn. An empty label falls back to はい.
  const auto popup = YesNoPopupScript::create("どっち？", "", "あとで", [&] { yes++; }, [&] { no++; });
  EXPECT_EQ(board.driver.text("YesNoPopupYesButton"), "はい");
  EXPECT_EQ(board.driver.text("YesNoPopupNoButton"), "あとで");
  board.driver.press("YesNoPopupYesButton");
  board.driver.press("YesNoPopupNoButton");
  // One number for both counts: 11 means one yes and one no.
  EXPECT_EQ(yes + 10 * no, 11);
  EXPECT_TRUE(popup);
}

TEST(Dialogs, ADoubleClickDoesNotAnswerTheQuestionThatItOpens) {
  Board board;
  bool isDone = false;
  YesNoPopupScript::create("消す？", [&] { YesNoPopupScript::create("本当に？", [&] { isDone = true; }); });
  board.driver.frames(30);
  // The place is read once, since the second question puts its button at the same spot. The second
  // touch lands there too early to count; 24 frames after the question shows, the same touch
  // answers it.
  const Vec2 yes = World::find("YesNoPopupYesButton")->worldPosition().xy();
  for (int click = 0; click < 2; click++) board.driver.touch(yes);
  EXPECT_FALSE(isDone);
  board.driver.untilText("本当に？", 1);
  board.driver.frames(24);
  board.driver.touch(yes);
  EXPECT_TRUE(isDone);
}

TEST(Dialogs, AfterADatabaseErrorThePlayerIsLoadedAnew) {
  for (const bool debug : {true, false}) {
    Board board;
    CommonStatus::debugMode = debug;
    CommonStatus::charaBox = std::make_shared<CharaBox>(CharaBox::Empty());
    const auto before = CommonStatus::charaBox;
    // Saved in memory only, without saveExec. The error must drop the 9, and the default of -1
    // tells a stored 0 from a missing key.
    SaveManager::secureSave("ButsugiriTaisenLoseScore", 9, SG_COMMON);
    TojiruPopupScript::createDBError("こわれた");
    EXPECT_TRUE(CommonStatus::dataBaseError);
    EXPECT_EQ(SaveManager::secureLoadInt("ButsugiriTaisenLoseScore", -1, SG_COMMON), 0);
    board.driver.press("DBErrorPopupButton");
    EXPECT_FALSE(CommonStatus::dataBaseError);
    board.driver.frames(2);
    // Compares pointers: in debug mode the same box and scene stay, otherwise a new box is loaded
    // and the scene is left.
    EXPECT_EQ(CommonStatus::charaBox == before, debug);
    EXPECT_EQ(Scenes::active() == "Gallery", debug);
  }
  CommonStatus::debugMode = false;
}

}  // namespace
