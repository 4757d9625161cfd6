/*
 * Walks through the start-up with every request blocked and releases one after the other. Each
 * step must show its own message, show it again when the retry fails too, and go on once its
 * endpoint is free. The music bundle is never offered, so the end of the test also covers the way
 * into the main menu without it.
 */
#include <gtest/gtest.h>

#include "drive/GameDriver.h"
#include "drive/LoggedErrors.h"
#include "engine/device/Settings.h"
#include "engine/sound/Sound.h"
#include "menu/AudioScript.h"
#include "service/Service.h"
#include "start/Proxy.h"

namespace {

TEST(ServiceGone, EachStepReportsTheFailureAndCanBeRetried) {
  const ExpectedError expected[] = {ExpectedError("status 500"), ExpectedError("no music bundle")};
  // The process number keeps test runs at the same time apart, and a file left by an earlier
  // process with that number is removed.
  const auto database = std::filesystem::temp_directory_path() / ("gone-" + std::to_string(::getpid()) + ".db");
  std::filesystem::remove(database);
  GameDriver driver({.firstScene = "Gallery"});  // draws the access codes
  // Takes the access codes from the settings, so the driver that draws them has to exist first.
  service::Service service(
      {.path = Settings::text("service.path"), .data = database, .codes = Settings::accessCodes(), .home = ""});
  Proxy proxy(service.url());
  Settings::set("service.address", proxy.url());
  Scenes::load("RezodeInit");

  // The order must be that in which the start-up meets the failures, since the loop waits for each
  // message before it frees the next endpoint.
  const struct {
    const char *endpoint, *says, *button = "TojiruPopupButton";
  } steps[] = {
      {"SelectAdminData", "エラーコード：SUC-1"},
      {"SelectUrlWhiteList", "エラーコード：SUC-1"},
      {"SelectBanBanner", "電波の良いところで再度お試しください。"},
      {"GetNowDate", "時刻が取得できませんでした。"},
      {"Backend/Find", "電波かサーバの調子が悪いかもです(´・ω・｀)"},
      {"Backend/Save", "エラーコード：LIN-2"},  // over the popup of the ban check
      {"YouFindBanList", "電波の良いところで再度お試しください。"},
      {"SelectMuteData", "ミュートデータの取得に失敗しました", "YesNoPopupYesButton"},
      {"FindUnfinished", "電波の良いところで再実行してください"},
  };
  for (const auto& step : steps) proxy.block(step.endpoint);
  for (const auto& [endpoint, says, button] : steps) {
    SCOPED_TRACE(endpoint);
    // Takes the number of buttons with this name as the index, which is the last one and so the
    // popup in front.
    const auto pressTopmost = [&] { driver.press(button, int(World::findAll(button).size())); };
    driver.untilText(says, 300);
    pressTopmost();
    driver.untilText(says, 300);  // still gone
    proxy.unblock(endpoint);
    pressTopmost();
  }
  // Without the bundle the music of the installation plays.
  driver.untilScene("AudioInit", 300);
  driver.press("YesNoPopupYesButton");
  driver.untilText("音楽のダウンロードに失敗しました…", 300);
  driver.press("TojiruPopupButton");
  driver.untilScene("MainMenu", 10);
  driver.frames(2);
  // The fallback must really be playing, not just be named as the current piece.
  EXPECT_TRUE(engine::sound::Music::isPlaying());
  EXPECT_EQ(AudioScript::currentBGM(), "BossaTaviBGM");
  std::filesystem::remove(database);
}

}  // namespace
