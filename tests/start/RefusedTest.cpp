/*
 * Checks how the start-up explains itself when it can't let the player in, and that it repairs a
 * damaged download. Most tests play a first start to the end, then change the database or a file
 * in the same folder and start again. The change must happen between the starts, except in the
 * test where maintenance begins under a running game.
 */
#include <gtest/gtest.h>
#include <httplib.h>

#include "core/status/Version.h"
#include "drive/GameDriver.h"
#include "drive/LoggedErrors.h"
#include "engine/Folder.h"
#include "service/Database.h"
#include "service/Program.h"

namespace {

void untilMenu(GameDriver& driver) {
  driver.untilScene("AudioInit");
  driver.press("YesNoPopupYesButton");
  driver.untilScene("MainMenu");
}

TEST(Refused, OutdatedBannedAndMaintenanceAreExplained) {
  const struct {
    // A case without a version plays as 4.05; only the first one pretends to be an older game.
    const char *rows, *says, *scene, *version = "4.05";
  } cases[] = {
      {"UPDATE admin SET value_1 = '5.00' WHERE record_key = 'android_version'", "アプリの最新版があります",
       "RezodeInit", "4.04"},
      {"UPDATE admin SET value_1 = '405' WHERE record_key = 'android_maintenance_bundle_code'",
       "タビロンはメンテナンス中です", "RezodeInit"},
      {"INSERT INTO ban(device_id, type) SELECT device, 'strong' FROM players", "アプリの使用が制限されています。",
       "Init"},
  };
  for (const auto& [rows, says, scene, version] : cases) {
    SCOPED_TRACE(says);
    const Folder folder;
    {
      // The first start creates the player and the database that the case then changes. The scope
      // ends this game before that happens.
      GameDriver driver({.data = folder.root});
      untilMenu(driver);
    }
    {
      // The scope closes the database before the next game starts on it.
      service::Database db(folder.root / "service.db");
      db.transaction([&] { db.script(rows); });
    }
    // The service lets the version in that it was built with, so it is an older game that is outdated.
    const auto current = std::exchange(CommonStatus::appVer_Android, version);
    GameDriver driver({.data = folder.root});
    driver.untilText(says, 300);
    // The text alone could be passed over, so another 60 frames must leave the scene where it is.
    driver.frames(60);
    EXPECT_EQ(Scenes::active(), scene);
    CommonStatus::appVer_Android = current;
  }
}

TEST(Refused, AWrongAddressIsTold) {
  const Folder folder;
  const Program program(folder.root);
  httplib::Server detour;
  // A 308 keeps method and body, so the detour would lead to the right service if it were
  // followed. The game must report it instead.
  detour.Post(".*",
              [&](const auto& request, auto& response) { response.set_redirect(program.url + request.path, 308); });
  const int port = detour.bind_to_any_port("127.0.0.1");
  std::jthread serving([&] { detour.listen_after_bind(); });
  // The first address has a path too many, the second leads to the redirecting server.
  for (const std::string& address : {program.url + "/game", fmt::format("http://127.0.0.1:{}", port)}) {
    SCOPED_TRACE(address);
    GameDriver driver({.data = folder.root / "Orvith/Tavilon", .service = address});
    driver.untilText("サーバーが見つかりません", 300);
    EXPECT_TRUE(driver.shows("アプリ終了"));
    EXPECT_EQ(Scenes::active(), "RezodeInit");
  }
  // The jthread joins at the end of the scope, and its function returns only once the server has
  // been stopped.
  detour.stop();
  program.end(SIGTERM);
}

TEST(Refused, MaintenanceThatBeginsLaterStopsTheAdventureAndTheTransfer) {
  const Folder folder;
  GameDriver driver({.data = folder.root});
  untilMenu(driver);
  driver.frames(30);
  service::Database db(folder.root / "service.db");
  // The start-up check has already been passed, so only the checks of the two scenes can notice
  // this.
  db.transaction([&] { db.run("UPDATE admin SET value_1 = '405' WHERE record_key LIKE '%maintenance%'"); });
  for (const char* scene : {"Bouken", "Kisyuhen"}) {
    Scenes::load(scene);
    driver.untilScene(scene);
    driver.untilText("タビロンはメンテナンス中です", 10);
  }
}

TEST(Refused, ADamagedBundleIsFetchedAnew) {
  const ExpectedError expected("bundle in read");
  const Folder folder;
  const auto bundle = folder.root / "bundle" / "bgm_20210116.380";
  {
    GameDriver driver({.data = folder.root});
    untilMenu(driver);
  }
  const auto size = std::filesystem::file_size(bundle);
  // Cuts the file that the first start fetched in half. The next start must notice this on
  // reading, and the full size afterwards shows that it was fetched again.
  std::filesystem::resize_file(bundle, size / 2);
  GameDriver driver({.data = folder.root});
  driver.untilScene("MainMenu", 300);
  EXPECT_EQ(std::filesystem::file_size(bundle), size);
}

}  // namespace
