/*
 * Goes from the first start to the main menu, presses the quit button and checks that App::run
 * returns.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include "drive/GameDriver.h"

namespace {

TEST(Quit, TheButtonEndsTheGame) {
  GameDriver driver;
  driver.untilScene("AudioInit");
  driver.press("YesNoPopupYesButton");
  driver.untilScene("MainMenu");
  driver.press("DouiPopupYesButton");
  driver.press("YesNoPopupYesButton");
  driver.untilGone("DouiPopup");
  driver.press("GameEndButton");
  driver.press("YesNoPopupYesButton");
  alarm(10);  // ends a game that goes on
  App::run();
  // Without this the pending alarm would kill the tests that follow.
  alarm(0);
}

}  // namespace
