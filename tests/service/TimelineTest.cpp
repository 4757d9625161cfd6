/*
 * Drives the timeline endpoints with three players and checks who sees which posts, how
 * friendships begin and end, and which names are accepted. The fixture gives each player a
 * profile; its helpers then turn one request into a bool, a raw reply or one field of each row
 * joined by "|". A post's id is derived from its text, so tests refer to a post by its message
 * alone. Two tests write to the database directly, for rows that the endpoints would not produce
 * or would be slow to.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "Home.h"
#include "engine/Strings.h"
#include "engine/device/DataFolder.h"

namespace {

const std::string anna = "Anna000000000001", ben = "Ben0000000000002", cora = "Cora000000000003";

class TimelineService : public testing::Test {
protected:
  // A constructor can't use ASSERT, which returns from its function, so a profile that fails is
  // reported here and the test still runs.
  TimelineService() {
    for (const auto& [player, name] : {std::pair(anna, "あんな"), {ben, "べん%"}, {cora, "こーら"}})
      EXPECT_EQ(saveProfile(player, name), "success");
  }

  std::string saveProfile(const std::string& player, const std::string& name, const std::string& icon = "10001") {
    return home.post("Timeline/CreateTimelineUserData.php", "profileWrite", player,
                     {{"icon_id", icon}, {"player_name_input", name}, {"profile", "やあ"}});
  }
  bool relate(const std::string& player, const std::string& other, const std::string& mode, const std::string& status) {
    return home.post("Timeline/CreateFriendSinseiData_v2.php", "friendWrite", player,
                     {{"friend_player_id", other.substr(0, 7)}, {"mode", mode}, {"sinsei_status", status}}) ==
           "success";
  }
  /// The post's id is its text, padded.
  static std::string idOf(const std::string& message) { return fmt::format("{:0<30}", message); }
  bool write(const std::string& player, const std::string& mode, const std::string& message, Form more = {}) {
    more.insert(more.end(), {{"mode", mode}, {"timeline_id", idOf(message)}, {"message", message}});
    return home.post("Timeline/CreateTimelineData_v3.php", "timelineWrite", player, more) == "success";
  }
  /// One field of each row, without the rows of the game's characters.
  static std::string column(const std::string& reply, const std::string& field) {
    std::vector<std::string> values;
    for (const auto& row : nlohmann::json::parse(reply)) {
      // Friend lists name the player in another field than posts do, hence the nested lookup. Rows
      // with neither field give "" and are kept.
      if (row.value("kani_player_id", row.value("friend_kani_player_id", "")).ends_with('-')) continue;
      values.push_back(row.at(field).is_string() ? row.at(field).get<std::string>() : row.at(field).dump());
    }
    return text::join(values, "|");
  }
  std::string posts(const std::string& player, const std::string& mode, const std::string& field = "message",
                    int start = 0, int end = 50) {
    return column(home.post("Timeline/SelectTimelineData_v3.php", "timelineRead", player,
                            {{"mode", mode}, {"start_row", std::to_string(start)}, {"end_row", std::to_string(end)}}),
                  field);
  }
  // Returns the raw reply because mode Near can answer with a plain word instead of JSON.
  std::string candidates(const std::string& player, Form form) {
    form.insert(form.end(), {{"start_row", "0"}, {"end_row", "50"}});
    return home.post("Timeline/SelectFriendSinseiList_v4.php", "friendSearch", player, form);
  }
  // The status of other as player sees it; the order of the arguments matters.
  std::string statusOf(const std::string& other, const std::string& player) {
    return column(candidates(player, {{"mode", "S_ID"}, {"search_id", other.substr(0, 7)}}), "sinsei_status");
  }

  Home home;
};

TEST_F(TimelineService, PostsReachFriendsUntilOneEndsTheFriendship) {
  for (const auto& [player, message] : {std::pair(anna, "a"), {ben, "b"}, {cora, "c"}, {anna, "d"}})
    ASSERT_TRUE(write(player, "I", message));
  ASSERT_TRUE(relate(anna, ben, "I", "sinsei"));
  // A request alone shares nothing: anna still sees just her own posts, newest first.
  EXPECT_EQ(posts(anna, "T"), "d|a");
  EXPECT_EQ(statusOf(ben, anna), "sinsei");

  ASSERT_TRUE(relate(ben, anna, "U", "syounin"));
  EXPECT_EQ(statusOf(ben, anna), "kyoka");
  // Approval works in both directions and covers earlier posts, but cora's "c" stays out.
  EXPECT_EQ(posts(ben, "T"), "d|b|a");
  // Rows count from zero and end_row is exclusive: of "d|b|a", 1 to 2 is "b".
  EXPECT_EQ(posts(anna, "T", "message", 1, 2), "b");
  // Three rows with an empty field each, so nobody learns a friend's device id.
  EXPECT_EQ(posts(anna, "T", "device_id"), "||");

  // Ben ends it alone, and both lose sight of the other's posts.
  ASSERT_TRUE(relate(ben, anna, "D", ""));
  EXPECT_EQ(posts(anna, "T"), "d|a");
  EXPECT_EQ(posts(ben, "T"), "b");
}

TEST_F(TimelineService, OnlyARequestThatIsPendingCanBeApproved) {
  EXPECT_FALSE(relate(ben, anna, "U", "syounin"));
  EXPECT_FALSE(relate(anna, anna, "I", "sinsei"));
  ASSERT_TRUE(relate(anna, ben, "I", "sinsei"));
  EXPECT_FALSE(relate(anna, ben, "U", "syounin"));  // her own request
  ASSERT_TRUE(relate(ben, anna, "U", "kyakka"));
  EXPECT_EQ(statusOf(ben, anna), "kyakka");
  // A rejection is final: ben can't approve afterwards and anna can't ask again.
  EXPECT_FALSE(relate(ben, anna, "U", "syounin"));
  EXPECT_FALSE(relate(anna, ben, "I", "sinsei"));
  EXPECT_EQ(column(home.post("Timeline/SelectFriendSyouninList_v2.php", "friendSearch", ben), "player_name"), "");
}

TEST_F(TimelineService, OfVeryManyFriendsAndRequestsTheNewestAreListed) {
  service::Database db(DataFolder::path() / "service.db");
  // Makes 1000 profiles, numbered 1000 to 1999. The temporary table exists only for this
  // connection, so the inserts below have to go through the same db.
  db.script(R"sql(
    DELETE FROM greeter;
    CREATE TEMP TABLE crowd AS
      WITH RECURSIVE n(i) AS (SELECT 1000 UNION ALL SELECT i + 1 FROM n WHERE i < 1999) SELECT i, 'crowd' || i AS id FROM n;
    INSERT INTO profile SELECT id, id, '', (SELECT min(icon_id) FROM icon), '' FROM crowd;
  )sql");
  // The 500 odd numbers become friends and the 500 even ones send requests.
  db.run("INSERT INTO friend SELECT ?, id FROM crowd WHERE i % 2", anna);
  db.run("INSERT INTO friend_request SELECT id, ?, 'sinsei' FROM crowd WHERE i % 2 = 0", anna);
  // These are newer than the genuine requests, so they would push them out if the limit were
  // applied before rows without a profile are dropped.
  db.run("INSERT INTO friend_request SELECT 'hidden' || id, ?, 'sinsei' FROM crowd", anna);  // they have no profile
  const auto names = [&](const char* path, const char* code, const char* search) {
    return text::split(column(home.post(path, code, anna, {{"search_name", search}}), "player_name"), '|');
  };
  const auto friends = names("Timeline/SelectFriendData_v3.php", "friendRead", "");
  EXPECT_EQ(friends.size(), 300u);
  // The newest comes last. 300 odd numbers up to 1999 reach down to 1401.
  EXPECT_EQ(friends.back(), "crowd1999");
  // crowd1001 is among the oldest and not in the list of 300, so the search must look through all
  // friends before the limit applies.
  EXPECT_EQ(names("Timeline/SelectFriendData_v3.php", "friendRead", "crowd1001").size(), 1u);
  const auto requests = names("Timeline/SelectFriendSyouninList_v2.php", "friendSearch", "");
  EXPECT_EQ(requests.size(), 300u);
  EXPECT_EQ(requests.back(), "crowd1998");
}

TEST_F(TimelineService, APostIsItsAuthorsAndALikeCountsOnce) {
  ASSERT_TRUE(write(anna, "I", "a"));
  EXPECT_FALSE(write(ben, "I", "a"));  // the id is taken
  EXPECT_FALSE(write(ben, "D", "a"));
  // Ben's second like is answered with success but not counted, which leaves two likes.
  for (const auto& player : {ben, ben, cora}) EXPECT_TRUE(write(player, "IL", "a"));
  EXPECT_EQ(posts(anna, "T", "love_cnt"), "2");
  EXPECT_EQ(posts(anna, "T", "my_love_flg"), "0");
  EXPECT_TRUE(write(ben, "DL", "a"));
  EXPECT_EQ(posts(anna, "T", "love_cnt"), "1");

  // Post "a" is anna's, so a reply to it that names cora as the recipient is refused.
  EXPECT_FALSE(write(ben, "IR", "x", {{"to_timeline_id", idOf("a")}, {"to_player_id", cora.substr(0, 7)}}));
  ASSERT_TRUE(write(ben, "IR", "b", {{"to_timeline_id", idOf("a")}, {"to_player_id", anna.substr(0, 7)}}));
  EXPECT_EQ(posts(anna, "R", "to_message"), "a");
  EXPECT_EQ(posts(cora, "R"), "");
  EXPECT_TRUE(write(anna, "D", "a"));
  // The reply outlives the post it answers; a placeholder takes the place of the deleted text.
  EXPECT_EQ(posts(anna, "R", "to_message"), "（削除されました）");
}

TEST_F(TimelineService, ANameThatWasStoredWithWhiteSpaceStaysItsOwners) {
  service::Database db(DataFolder::path() / "service.db");
  // Written straight to the table, since the endpoint compares names without such white space.
  db.run("UPDATE profile SET player_name = 'べん　' WHERE player_id = ?", ben);
  EXPECT_EQ(saveProfile(cora, "べん"), "player_name_error");
  EXPECT_EQ(saveProfile(ben, "べん"), "success");
  // Ben's stored name now equals anna's apart from the space. Because it is already his, he may
  // save it all the same.
  db.run("UPDATE profile SET player_name = 'あんな　' WHERE player_id = ?", ben);
  EXPECT_EQ(saveProfile(ben, "あんな"), "success");
}

TEST_F(TimelineService, NamesAreUniqueAndSearchedAsPlainText) {
  EXPECT_EQ(saveProfile(ben, "あんな"), "player_name_error");
  EXPECT_EQ(saveProfile(anna, "あんな"), "success");
  // All of these look like anna's name or nearly so. They add wide or no-break spaces, line breaks
  // and tabs, or characters that show little or nothing by themselves: a zero-width space, a
  // variation selector, a combining accent and a skin tone.
  for (const char* alike : {"あんな　", "\u00a0あんな", " あん\nな\t", "あ\u200bんな", "あ\ufe00ん\u0301な\U0001f3fd"})
    EXPECT_EQ(saveProfile(ben, alike), "player_name_error") << alike;
  // Nothing visible is left of these, which gives a different error from a name that is taken.
  for (const char* empty : {"　", "\u3164"}) EXPECT_EQ(saveProfile(ben, empty), "error") << empty;
  EXPECT_NE(saveProfile(anna, "<size=999>"), "success");
  EXPECT_NE(saveProfile(anna, "あんな", "../secret"), "success");
  // As a wildcard "%" would match everyone; as text it matches only ben's name.
  EXPECT_EQ(column(candidates(anna, {{"mode", "S"}, {"search_name", "%"}}), "player_name"), "べん%");

  const auto near = [&](const std::string& ids) {
    return candidates(anna, {{"mode", "Near"}, {"field_kani_player_id_array", ids}});
  };
  EXPECT_EQ(near(""), "NearNonPlayer");
  EXPECT_EQ(near("') OR 1=1 --"), "NearNonPlayer");
  // Unknown ids are passed over and don't spoil the rest of the list.
  EXPECT_EQ(column(near("nobody,Cora000"), "player_name"), "こーら");
}

}  // namespace
