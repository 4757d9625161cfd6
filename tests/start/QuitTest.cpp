#include <gtest/gtest.h>
#include <unistd.h>

#include "drive/Kit.h"

namespace {

TEST(Quit, TheButtonEndsTheGame) {
  Kit kit;
  kit.untilScene("AudioInit");
  kit.press("YesNoPopupYesButton");
  kit.untilScene("MainMenu");
  kit.press("DouiPopupYesButton");
  kit.press("YesNoPopupYesButton");
  kit.untilGone("DouiPopup");
  kit.press("GameEndButton");
  kit.press("YesNoPopupYesButton");
  alarm(10);  // ends a game that goes on
  App::run();
  alarm(0);
}

}  // namespace
