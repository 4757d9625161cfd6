/*
 * Plays the requests with which a game starts: the operator's records, links, bans, mutes, user
 * rows and the music bundle. Each test builds its own Home and reads the replies either as raw
 * text or through the game's own JSON records. To see how the service treats data that its
 * operator has edited, change() stops it, runs SQL on its database and embeds a new one on the
 * same folder.
 */
#include <gtest/gtest.h>
#include <httplib.h>

#include "Home.h"
#include "engine/device/Clock.h"
#include "online/CommonRecords.h"
#include "online/JsonHelper.h"

namespace {

const std::string player = "AbCdEfGhIjKlMnOp";

/// Changes what the service holds, as whoever runs it does.
void change(Home& home, const std::string& sql) {
  // The old service has to be gone before the script runs, so that the new one starts from the
  // changed data.
  home.service.reset();
  service::Database db(DataFolder::path() / "service.db");
  db.transaction([&] { db.script(sql); });
  Settings::set("service.address", "");
  home.service = service::Service::embed();
}

TEST(Start, ANewPlayerComesThrough) {
  Home home;
  std::map<std::string, std::string> first;
  for (const auto& record :
       JsonHelper::ListFromJson<AdminData>(home.post("Common/Admin/SelectAdminData.php", "adminRead", "")))
    first[record.record_key] = record.value_1;
  EXPECT_EQ(first["android_version"], "4.05");
  // operator[] gives an empty string for a record that wasn't sent, and stoi throws on that, so a
  // missing record fails here as well.
  EXPECT_LT(std::stoi(first["android_maintenance_bundle_code"]), 405);
  const auto links = JsonHelper::ListFromJson<UrlWhiteListData>(
      home.post("Common/UrlWhiteList/SelectUrlWhiteList.php", "urlWhiteList", player));
  EXPECT_FALSE(links.empty());
  for (const auto& link : links) EXPECT_TRUE(link.url.ends_with("/")) << "links are tested by prefix: " << link.url;
  // What a player has nothing in yet must come as an empty JSON array and not as an error text.
  const char* lists[][2] = {
      {"Admob/SelectBanBanner.php", "bannerBan"},     {"Common/Ban/YouFindBanList_v2.php", "ownBan"},
      {"Common/Ban/SelectBanList_v2.php", "banList"}, {"Common/Master/SelectMasterData.php", "master"},
      {"Mute/SelectMuteData.php", "muteRead"},        {"User/SelectUserData.php", "userRead"},
  };
  for (const auto& [endpoint, code] : lists) EXPECT_EQ(home.post(endpoint, code, player), "[]") << endpoint;
  EXPECT_TRUE(DateTime::parse(home.post("Common/Date/GetNowDateWithMaintenance.php", "date", "")));
  for (const auto& [endpoint, code] : {std::pair("Common/Log/Insert_UserLog.php", "userLog"),
                                       std::pair("Common/RestoreLog/Insert_RestoreLog.php", "restoreLog")})
    EXPECT_EQ(home.post(endpoint, code, player), "success");
}

TEST(Start, WhatTheOperatorChangesStays) {
  Home home;
  // Embedding the service again must not put its initial "4.05" back over the operator's value.
  change(home, "UPDATE admin SET value_1 = '5.00' WHERE record_key = 'android_version'");
  EXPECT_NE(home.post("Common/Admin/SelectAdminData.php", "adminRead", "").find("5.00"), std::string::npos);
}

TEST(Start, OnlyTheBannedFindTheirBan) {
  Home home;
  // The first ban names the seven characters with which player begins; the second names only a
  // device.
  change(home,
         "INSERT INTO ban(kani_player_id, type) VALUES('AbCdEfG', 'strong'); INSERT INTO ban(device_id) VALUES('x')");
  const auto bansOf = [&](const std::string& id) {
    return JsonHelper::ListFromJson<BanData>(home.post("Common/Ban/YouFindBanList_v2.php", "ownBan", id));
  };
  ASSERT_EQ(bansOf(player).size(), 1u);
  EXPECT_EQ(bansOf(player)[0].type, "strong");
  EXPECT_TRUE(bansOf("0123456789abcdef").empty());
  // An empty id must not match the second ban, which has no player id.
  EXPECT_TRUE(bansOf("").empty());
  EXPECT_EQ(JsonHelper::ListFromJson<BanData>(home.post("Common/Ban/SelectBanList_v2.php", "banList", "")).size(), 2u);
}

TEST(Start, MutedPlayersAndRowsAreTheirOwners) {
  Home home;
  EXPECT_EQ(home.post("Mute/CreateMuteData.php", "muteUpload", player, {{"mute_player_ids", "a,b"}}), "success");
  EXPECT_EQ(home.post("Mute/SelectMuteData.php", "muteRead", player), R"([{"mute_player_ids":"a,b"}])");
  EXPECT_EQ(home.save(player, "しぃ"), "success");
  const auto remove = [&] {
    // "success" and "failed:" both have seven characters, so the cut keeps the outcome and drops
    // the details of a failure.
    return home.post("User/DeleteUserData.php", "userDelete", "", {{"delete_player_id", player}}).substr(0, 7);
  };
  // Another identity sends the same player id and is refused: knowing the id isn't enough to read
  // or delete the rows.
  Identity::use(home.folder.root / "other");
  EXPECT_EQ(home.post("Mute/SelectMuteData.php", "muteRead", player).substr(0, 7), "failed:");
  EXPECT_EQ(remove(), "failed:");
  // Back to the identity that created the rows; they must have survived the refused attempt.
  Identity::use(home.folder.root / "device");
  EXPECT_EQ(home.nameOf(player), "しぃ");
  EXPECT_EQ(remove(), "success");
  EXPECT_EQ(home.nameOf(player), "");
}

TEST(Start, TheMusicIsOneFile) {
  Home home;
  httplib::Client client(home.service->url());
  const auto music = client.Get("/bundle/tavilon/ver380/bgm_20210116?time=7");
  // The result is empty if the connection failed, so this has to stop the test before music->body
  // is read.
  ASSERT_TRUE(music);
  const auto tracks = nlohmann::json::parse(music->body);
  EXPECT_FALSE(tracks.at("Zuvedor_IntroLoop.asset").get<std::string>().empty());
  // A path that climbs out of the bundle's folder gets a 404 and not the database.
  EXPECT_EQ(client.Get("/bundle/tavilon/ver380/../../service.db")->status, 404);
}

}  // namespace
