/*
 * Checks the message boards through the embedded service: the order of threads, search, refusal of
 * bad posts, favourites, and the threads and rankings that the service supplies itself. The
 * fixture works on a board of its own, where Alice opens threads and Bob reads and replies. A
 * reply takes two requests, as the post and the lifting of its thread are separate. Lists are
 * reduced to one column of text, which makes their order easy to compare.
 */
#include <gtest/gtest.h>

#include "Home.h"
#include "engine/Strings.h"
#include "engine/device/DataFolder.h"

namespace {

using nlohmann::json;

const std::string alice = "AliceAAAAAAAAAAA", bob = "BobBBBBBBBBBBBBB";

/// On a board that has no seeds.
class BoardService : public testing::Test {
protected:
  std::string post(const std::string& endpoint, const char* code, const std::string& player, Form form) {
    form.emplace_back("keijiban_kind", "7");
    return home.post("FreeKeijiban/" + endpoint + ".php", code, player, form);
  }
  // Asks for the admin flag on purpose; the service must store 0 instead.
  std::string create(const std::string& id, const std::string& title) {
    return post("SureCreate_v3", "sureCreate", alice,
                {{"sure_id", id}, {"title", title}, {"naiyou", "1です"}, {"admin_flg", "1"}});
  }
  // Claims 999 posts, a number the service must not believe.
  void lift(const std::string& id, const std::string& player, const char* sage) {
    post("UpdateKakikomiNumTo1noResu_v3", "resuCount", player,
         {{"sure_id", id}, {"kakikomi_num", "999"}, {"sage", sage}});
  }
  // Each reply claims to be number 2, yet the service numbers the posts itself. The result is that
  // of the post, not of the lift that follows.
  std::string reply(const std::string& id, const char* sage = "off") {
    const auto answer = post("ResuCreate_v2", "resuCreate", bob, {{"sure_id", id}, {"resu_no", "2"}, {"naiyou", "2"}});
    lift(id, bob, sage);
    return answer;
  }
  static std::string column(const std::string& reply, const char* name) {
    std::vector<std::string> all;
    for (const json& row : json::parse(reply))
      all.push_back(row[name].is_string() ? row[name].get<std::string>() : row[name].dump());
    return text::join(all, " ");
  }
  // Sort type "0" puts the last lifted thread first, "1" the newest, "2" the one with the most
  // posts and "3" the one with the most favourites.
  std::string list(const char* sortType, const std::string& search = "", const char* name = "sure_id") {
    return column(post("SelectSureListWithBan_v4", "sureList", bob,
                       {{"skip", "0"}, {"sort_type", sortType}, {"search_text", search}}),
                  name);
  }
  std::string view(const std::string& id) {
    return post("SelectSureView_v3", "sureView", bob, {{"sure_id", id}, {"limit", "1010"}});
  }
  static void sql(const std::string& statements) {
    service::Database(DataFolder::path() / "service.db").script(statements);
  }

  Home home;
};

TEST_F(BoardService, RepliesLiftAThreadUnlessTheyAreSage) {
  for (const char* id : {"a", "b", "c"}) create(id, "スレ");
  reply("a");
  reply("b", "on");
  reply("b", "on");
  lift("c", bob, "off");  // he has not written there
  // The reply lifts a above the others. The two sage replies leave b where it was, below the newer
  // c, and lifting c without a post in it does nothing.
  EXPECT_EQ(list("0"), "a c b");
  EXPECT_EQ(list("1"), "c b a");
  // By posts, opening post included: b has 3, a has 2 and c has 1.
  EXPECT_EQ(list("2"), "b a c");
  // An unknown sort type is treated like "0".
  EXPECT_EQ(list("77"), "a c b");
  EXPECT_EQ(list("0", "", "kakikomi_num"), "2 1 3") << "the service counts";
  EXPECT_EQ(column(view("b"), "resu_no"), "1 2 3");
}

TEST_F(BoardService, ASearchTextIsOnlyText) {
  create("a", "100%勝てる Deck");
  create("b", "' OR 1=1 --");
  // % and _ are wildcards in an SQL LIKE. Here they must match only themselves, so % finds the one
  // title that contains it and _ finds nothing. Case makes no difference, as "deck" shows.
  EXPECT_EQ(list("0", "%"), "a");
  EXPECT_EQ(list("0", "deck"), "a");
  EXPECT_EQ(list("0", "_"), "");
  EXPECT_EQ(list("0", "' OR 1=1 --"), "b");
}

TEST_F(BoardService, RefusesWhatDoesNotFitAndHandsOutNoPrivateIds) {
  EXPECT_EQ(create("a", "スレ"), "success");
  EXPECT_EQ(create("a", "同じID"), "error");
  EXPECT_EQ(create("b", ""), "error");
  // The byte 0xff never occurs in UTF-8, so the text can't be put into a JSON reply.
  EXPECT_EQ(create("c", "\xff").substr(0, 7), "failed:");
  const std::string posts = view("a");
  EXPECT_EQ(column(posts, "admin_flg"), "0");
  EXPECT_EQ(column(posts, "kani_player_id"), "AliceAA");
  EXPECT_EQ(posts.find(alice), posts.npos);
  EXPECT_EQ(posts.find(Identity::device().id()), posts.npos);

  // Characters that JSON has to escape are kept as they are. The next post has a name that isn't
  // UTF-8 and is dropped, so the thread shows two texts and not three.
  post("ResuCreate_v2", "resuCreate", bob, {{"sure_id", "a"}, {"naiyou", "\"\\\n\x01"}});
  post("ResuCreate_v2", "resuCreate", bob, {{"sure_id", "a"}, {"naiyou", "x"}, {"player_name", "\xff"}});
  EXPECT_EQ(column(view("a"), "naiyou"), "1です \"\\\n\x01") << "no post makes the thread unreadable";

  // Sets the count to its limit without writing a thousand posts. One more reply is taken and the
  // next is refused.
  sql("UPDATE thread SET kakikomi_num = 1000 WHERE sure_id = 'a'");
  EXPECT_EQ(reply("a"), "success");
  EXPECT_EQ(reply("a"), "error");

  // A ban list may show who is banned, but the device id comes back empty.
  sql("INSERT INTO ban(device_id, kani_player_id) VALUES('secret', 'AliceAA')");
  EXPECT_EQ(column(home.post("Common/Ban/SelectBanList_v2.php", "banList", bob), "device_id"), "");
}

TEST_F(BoardService, AFavouriteCountsOnceAPlayer) {
  create("a", "スレ");
  create("b", "スレ");
  const auto mark = [&](const std::string& player, const char* mode) {
    post("UpdateFav_v2", "sureFavUpdate", player, {{"sure_id", "a"}, {"mode", mode}});
  };
  const auto favourites = [&](const std::string& player) {
    return column(post("SelectSureListWithFav_v4", "sureFavList", player, {{"skip", "0"}, {"sort_type", "0"}}),
                  "sure_id");
  };
  // Bob marks the thread twice and counts once: with Alice that makes 2. Taking his mark back
  // twice removes only his own, which leaves 1.
  for (const auto& player : {alice, bob, bob}) mark(player, "insert");
  EXPECT_EQ(list("3", "", "fav_num"), "2 0");
  for (int i = 0; i < 2; i++) mark(bob, "delete");
  EXPECT_EQ(list("3", "", "fav_num"), "1 0");
  EXPECT_EQ(favourites(alice), "a");
  EXPECT_EQ(favourites(bob), "");

  // This endpoint gets no mode, so the same request marks the stage and then unmarks it.
  for (const char* answer : {"inserted", "deleted"})
    EXPECT_EQ(home.post("Stage/UpdateStageFav.php", "stageFavUpdate", bob, {{"stage_id", "s"}}), answer);
}

TEST_F(BoardService, SeedsAreLoadedOnceAndNobodyWritesAsTheirPlayers) {
  const auto threads = [&](int kind) {
    return json::parse(home.post("FreeKeijiban/SelectSureListWithBan_v4.php", "sureList", bob,
                                 {{"keijiban_kind", std::to_string(kind)}, {"skip", "0"}, {"sort_type", "0"}}));
  };
  for (const int kind : {0, 1, 2, 3, 4, 5, 100}) EXPECT_GE(threads(kind).size(), 2u) << kind;
  // Ids of this form belong to the authors of the seeded threads, and no player may save under
  // them.
  for (const char* id : {"giko------------", "giko---AAAAAAAAA"})
    EXPECT_TRUE(home.save(id, "偽ギコ").starts_with("failed"));

  // Threads deleted from a board must not come back with the next start. The old service is
  // stopped before the new one is made, as both use the same files.
  sql("DELETE FROM thread WHERE keijiban_kind = 0");
  home.service.reset();
  Settings::set("service.address", "");
  home.service = service::Service::embed();
  EXPECT_EQ(threads(0).size(), 0u);
}

TEST_F(BoardService, RankingsAreFilledOnEveryDayUpToToday) {
  const auto day = [&](int shift, int stage) {
    return json::parse(home.post("Shot/SelectShotScoreData_v2.php", "shotRead", bob,
                                 {{"date_shift", std::to_string(shift)}, {"stage", std::to_string(stage)}}));
  };
  // Today, yesterday and a day almost eleven years ago, on which nobody played.
  for (const int shift : {0, -1, -4000})
    for (int stage = 1; stage <= 4; stage++) {
      const json rows = day(shift, stage);
      EXPECT_FALSE(rows.empty());
      // Highest score first; equal scores may stand side by side.
      EXPECT_TRUE(std::is_sorted(rows.begin(), rows.end(), [](auto& a, auto& b) { return a["score"] > b["score"]; }));
    }
  // A past day reads the same each time, while two different days have different scores.
  EXPECT_EQ(day(-1, 1), day(-1, 1));
  EXPECT_NE(column(day(-1, 1).dump(), "score"), column(day(-2, 1).dump(), "score"));
  EXPECT_TRUE(day(1, 1).empty());
  // The column to sort by comes from the request, and one that isn't allowed is refused.
  EXPECT_EQ(home.post("Zukan/SelectZukanData_v2.php", "zukanRead", bob, {{"order", "device_id"}}),
            "failed: the service answered with status 400");
}

}  // namespace
