#include <gtest/gtest.h>

#include "drive/GameDriver.h"
#include "engine/Folder.h"
#include "engine/device/Clock.h"
#include "service/Database.h"

namespace {

/// release-4.05 is the data folder of someone who last played that release, alone. He has renamed himself since his
/// last upload. The seeds are left out of its database.
TEST(Update, APlayerOfAnEarlierReleaseStillUploads) {
  const Folder folder;
  const std::filesystem::path data = folder.root / "data";
  std::filesystem::copy("tests/start/release-4.05", data);
  const auto query = [&](const char* sql) { return service::Database(data / "service.db").rows(sql).dump(); };
  service::Database(data / "service.db")
      .run("INSERT INTO shot_score VALUES('x', 'x', '', '', ?, 1, '2026/12/20', 0, 0, 0, 0, 0, '', '')",
           "長い\n" + std::string(100'000, 'x'));
  ASSERT_EQ(query("SELECT player_name FROM user_data"), R"([{"player_name":"名無し"}])");

  Clock::set({2027, 1, 10, 12});
  GameDriver driver({.data = data});
  driver.untilScene("MainMenu", 600);
  driver.frames(60);
  EXPECT_EQ(query("SELECT player_name FROM user_data"), R"([{"player_name":"むかし"}])");
  EXPECT_EQ(query("SELECT length(player_name) AS n FROM shot_score"), R"([{"n":30}])");
  Clock::release();
}

/// The row that names the allowed version is as old as the database.
TEST(Update, TheNextVersionIsLetIn) {
  const Folder folder;
  const std::filesystem::path data = folder.root / "data";
  std::filesystem::copy("tests/start/release-4.05", data);
  service::Database(data / "service.db").run("UPDATE admin SET value_1 = '4.04' WHERE record_key = 'android_version'");
  GameDriver driver({.data = data});
  driver.untilScene("MainMenu", 600);
}

}  // namespace
