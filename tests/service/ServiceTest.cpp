#include <gtest/gtest.h>
#include <httplib.h>
#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>

#include "Home.h"
#include "Program.h"
#include "drive/LoggedErrors.h"
#include "online/BackendRecord.h"

namespace {

const std::string player = "AbCdEfGhIjKlMnOp";

TEST(Service, ADeviceOwnsThePlayerItRegistered) {
  Home home;
  EXPECT_EQ(home.save(player, "しぃ", "12"), "success");
  EXPECT_EQ(home.nameOf(player), "しぃ");

  Identity::use(home.folder.root / "other");
  EXPECT_EQ(home.save(player, "thief").substr(0, 7), "failed:");
  EXPECT_EQ(home.save(player.substr(0, 7) + "000000000", "double").substr(0, 7), "failed:");  // the same to others
  EXPECT_EQ(home.save("", "nobody").substr(0, 7), "failed:");
  EXPECT_EQ(home.save("0123456789abcdef", "ギコ"), "success");
  EXPECT_EQ(home.nameOf(player), "");

  Identity::use(home.folder.root / "device");
  EXPECT_EQ(home.nameOf(player), "しぃ");
}

TEST(Service, RefusesWrongCodesUnsignedRequestsAndUnknownEndpoints) {
  Home home;
  EXPECT_EQ(home.post("User/SelectUserData.php", "userUpload", player), "failed: the service answered with status 403");
  EXPECT_EQ(home.post("User/None.php", "userUpload", player), "failed: the service answered with status 404");
  const auto unsignedRequest =
      httplib::Client(home.service->url())
          .Post("/tavilon/release/service/User/SelectUserData.php",
                httplib::Params{{"app_code", Settings::accessCode("userRead")}, {"player_id", player}});
  ASSERT_TRUE(unsignedRequest);
  EXPECT_EQ(unsignedRequest->status, 401);
  // Values that don't fit leave nothing behind.
  EXPECT_EQ(home.save(player, "しぃ", "many").substr(0, 7), "failed:");
  EXPECT_EQ(home.post("User/SelectUserData.php", "userRead", player), "[]");
}

TEST(Service, DoesNotStartWithAnEndpointThatNobodyCanCall) {
  Home home;
  home.service.reset();
  EXPECT_THROW(service::Service({.data = DataFolder::path() / "service.db", .codes = {}, .home = ""}),
               std::logic_error);
  EXPECT_THROW(Settings::accessCode("userUplaod"), std::logic_error);
}

TEST(Service, PlayingAloneKeepsTheCodesOfAFriendsService) {
  Home home;
  DataFolder::use(home.folder.root / "friend");
  const std::string old = R"({"accessCodes": {"userUpload": "u"}})";
  DataFolder::write("settings.json", old);
  EXPECT_TRUE(service::Service::embed());
  EXPECT_EQ(DataFolder::read("settings.json"), old);
}

TEST(Service, TextOfStatementsIsOnlyText) {
  Home home;
  const std::string text = "'; DROP TABLE user_data; -- \" ? %s \\ ｶﾅ";
  EXPECT_EQ(home.save(player, "x", "0", text), "success");
  EXPECT_EQ(home.savedOf(player, "event_flg"), text);
  EXPECT_EQ(home.save("' OR 1=1 --", "x"), "success");
  EXPECT_EQ(home.savedOf(player, "event_flg"), text);
}

TEST(Service, KeepsItsDataAcrossRestarts) {
  Home home;
  const std::string large(300000, 'x');
  EXPECT_EQ(home.save(player, "しぃ", "0", large), "success");
  home.service.reset();
  EXPECT_EQ(home.save(player, "lost").substr(0, 7), "failed:");
  Settings::set("service.address", "");
  home.service = service::Service::embed();
  EXPECT_EQ(home.savedOf(player, "event_flg"), large);

  // The data folder on another machine.
  home.service.reset();
  Identity::use(home.folder.root / "new machine");
  Settings::set("service.address", "");
  home.service = service::Service::embed();
  EXPECT_EQ(home.save(player, "moved"), "success");

  struct stat info{};
  for (const char* file : {"service.db", "service.db-wal"}) {
    ASSERT_EQ(stat((DataFolder::path() / file).c_str(), &info), 0);
    EXPECT_EQ(info.st_mode & 0777, 0600u);
  }
}

TEST(Service, StartsAnewBesideADamagedDatabase) {
  const ExpectedError expected("service.db.broken");
  Home home;
  home.service.reset();
  DataFolder::write("service.db", std::string(5000, 'x'));
  Settings::set("service.address", "");
  home.service = service::Service::embed();
  EXPECT_EQ(home.save(player, "しぃ"), "success");
  EXPECT_EQ(DataFolder::read("service.db.broken"), std::string(5000, 'x'));
}

TEST(Service, AMissingDatabaseComesBackFromItsGoodCopy) {
  const ExpectedError expected("last good copy");
  Home home;
  const auto restart = [&] {
    home.service.reset();
    Settings::set("service.address", "");
    home.service = service::Service::embed();
  };
  home.save(player, "しぃ");
  restart();
  for (const bool isEmpty : {false, true}) {
    home.service.reset();
    std::filesystem::remove(DataFolder::path() / "service.db");
    if (isEmpty) DataFolder::write("service.db", "");
    restart();
    EXPECT_EQ(home.nameOf(player), "しぃ");
  }
}

TEST(Service, ItsDatabaseMayBeALink) {
  Home home;
  home.service.reset();
  const auto file = DataFolder::path() / "service.db", other = home.folder.root / "disk" / "notes.db";
  std::filesystem::create_directory(other.parent_path());
  std::filesystem::rename(file, other);
  std::filesystem::create_symlink(other, file);
  Settings::set("service.address", "");
  home.service = service::Service::embed();
  EXPECT_EQ(home.save(player, "しぃ"), "success");
}

std::vector<BackendRecord> find(const std::string& column, const std::string& value, const std::string& newest = "") {
  std::vector<BackendRecord> result;
  BackendRecord::find(
      Owner::process(), {"UserData", column, value, newest, 10}, [&](const auto& found) { result = found; },
      [](const Http::Error& error) { ADD_FAILURE() << error.text; });
  World::step();
  return result;
}

TEST(Service, KeepsRecordsOfBackendTables) {
  Home home;
  std::string log;
  const auto done = [&] { log += "saved "; };
  const auto failed = [&](const Http::Error&) { log += "failed "; };
  Clock::set(DateTime(2026, 1, 31, 12, 0, 0));
  for (const char* id : {"player00000000001", "another0000000002"}) {
    BackendRecord record("UserData");
    record.set("PlayerID", std::string(id));
    record.set("DeviceId", std::string("d"));
    record.set("IshiNum", 5);
    record.save(Owner::process(), done, failed);
    World::step();
  }
  for (int i = 0; i < 30; i++) World::step();
  BackendRecord first = find("PlayerID", "player00000000001").at(0);
  EXPECT_EQ(first.get<int64_t>("IshiNum"), 5);
  EXPECT_THROW(first.get<std::string>("IshiNum"), std::exception);
  EXPECT_THROW(first.get<bool>("Flag"), std::exception);
  EXPECT_EQ(first.updated().text(), "2026/01/31 03:00:00");
  first.set("Flag", true);
  first.save(Owner::process(), done, failed);
  World::step();

  const auto all = find("DeviceId", "d", "updated");
  ASSERT_EQ(all.size(), 2u);
  EXPECT_TRUE(all[0].get<bool>("Flag"));  // the newest
  EXPECT_EQ(all[0].get<int64_t>("IshiNum"), 5);
  EXPECT_EQ(log, "saved saved saved ");

  // Another device neither finds nor changes them, and there are no other tables.
  Identity::use(home.folder.root / "other");
  EXPECT_TRUE(find("DeviceId", "d").empty());
  first.set("IshiNum", 0);
  first.save(Owner::process(), done, failed);
  BackendRecord("players").save(Owner::process(), done, failed);
  World::step();
  EXPECT_EQ(log, "saved saved saved failed failed ");
  Identity::use(home.folder.root / "device");
  BackendRecord(all[1]).remove(Owner::process(), done, failed);
  World::step();
  EXPECT_EQ(find("DeviceId", "d").size(), 1u);
  Clock::release();
}

TEST(Service, AsAProgramItSurvivesAKill) {
  Home home;
  const Program first(home.folder.root);
  DataFolder::use(home.folder.root / "Orvith" / "Tavilon");  // where the program drew its codes
  Settings::set("service.address", first.url);
  for (int i = 0; i < 20; i++) EXPECT_EQ(home.save(player, std::to_string(i)), "success");
  first.end(SIGKILL);
  const Program second(home.folder.root);
  Settings::set("service.address", second.url);
  EXPECT_EQ(home.nameOf(player), "19");
  EXPECT_EQ(second.end(SIGTERM), 0);
}

}  // namespace
