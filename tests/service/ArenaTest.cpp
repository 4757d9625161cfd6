/*
 * Plays several players against the arena endpoints of a real embedded service: the search for
 * opponents, daily scores with their prizes, and registered parties with their visibility and
 * favourites. The fixture holds the clock still, and tests move it forward to end a day. Requests
 * go through Home, and the helpers reduce a JSON reply to one column of text, so that an
 * expectation shows both values and order. Where no request can produce a state, the tests write
 * it straight into the service's database.
 */
#include <gtest/gtest.h>

#include "Home.h"
#include "engine/Strings.h"
#include "engine/device/Clock.h"
#include "engine/device/DataFolder.h"

namespace {

using nlohmann::json;

const std::string alice = "AliceAAAAAAAAAAA", bob = "BobBBBBBBBBBBBBB", carol = "CarolCCCCCCCCCCC",
                  dave = "DaveDDDDDDDDDDDD", erin = "ErinEEEEEEEEEEEE";

class ArenaService : public testing::Test {
protected:
  // Noon on the last day of a month, so the next midnight changes the month as well.
  ArenaService() { Clock::set({2026, 1, 31, 12}); }
  ~ArenaService() override { Clock::release(); }

  // Adds the fields of a party to those of the request. `names` and `levels` are comma-separated
  // lists, while chara_hoseis and chara_rep_skills are always those of a single character.
  static Form party(Form more, const std::string& names = "Chara00001", const std::string& levels = "5") {
    more.insert(
        more.end(),
        {{"chara_class_names", names}, {"chara_lvs", levels}, {"chara_hoseis", "0"}, {"chara_rep_skills", "///"}});
    return more;
  }
  // The values of one field from all rows, joined by spaces, with strings unquoted. No rows give
  // "". A reply that isn't JSON, such as "error", makes parse() throw and fails the test.
  static std::string column(const std::string& reply, const char* name) {
    std::vector<std::string> all;
    for (const json& row : json::parse(reply))
      all.push_back(row[name].is_string() ? row[name].get<std::string>() : row[name].dump());
    return text::join(all, " ");
  }
  static void sql(const std::string& statements) {
    service::Database(DataFolder::path() / "service.db").script(statements);
  }

  std::string upload(const std::string& player, int strength) {
    return home.post("Togijo/CreateTogijoData.php", "togijoUpload", player,
                     party({{"strength", std::to_string(strength)}, {"max_lv", "5"}}));
  }
  // `plus` is a change and not a total: it is added to what the player already has that day.
  static Form score(int plus, const char* wins) {
    return {{"strength", "100"},
            {"max_lv", "5"},
            {"plusScore", std::to_string(plus)},
            {"plusWin", wins},
            {"plusLose", "0"}};
  }
  // Enters a match as it begins. A negative score is the loss that stands until the match is
  // settled.
  std::string book(const std::string& player, int plus) {
    return home.post("Togijo/CreateTogijoScoreData.php", "togijoBook", player, score(plus, "0"));
  }
  std::string ownScore(const char* name) {
    return column(home.post("Togijo/SelectTogijoMyScoreData.php", "togijoMyScore", alice), name);
  }
  // The titles in a mailbox without the welcome mail that a player gets anyway. Splitting at
  // spaces keeps a prize title whole, because the space inside it is a full-width one.
  std::string prizes(const std::string& player) {
    const std::string titles = column(home.post("Mailbox/SelectMyMailbox_v2.php", "mailRead", player), "mail_title");
    std::vector<std::string> all = text::split(titles, ' ');
    std::erase(all, "タビロンへようこそ！");
    return text::join(all, " ");
  }

  // The id serves as the name too. Visibility "0" shows the party to its owner only, "1" to
  // friends as well and "2" to everybody.
  std::string enter(const std::string& player, const std::string& id, const char* visibility) {
    return home.post("Member/CreateMemberData_v2.php", "memberCreate", player,
                     party({{"member_id", id}, {"member_name", id}, {"koukai_type", visibility}, {"data_type", "0"}}));
  }
  // Always asks about Alice, by the first seven characters of her id. Kind "0" lists the asker's
  // own parties, "1" those the asker may see, "2" the public ones and "3" the asker's favourites.
  std::string parties(const std::string& player, const char* kind, const char* name = "member_id") {
    return column(home.post("Member/SelectMemberData_v3.php", "memberRead", player,
                            {{"data_type", "0"}, {"select_player_id", "AliceAA"}, {"koukai_type", kind}}),
                  name);
  }
  std::string favour(const std::string& player, const std::string& id, const char* mode = "I") {
    return home.post("Member/CreateMemberFav.php", "memberFav", player, {{"member_id", id}, {"mode", mode}});
  }
  // A refusal comes either as the reply "error" or, when the request itself fails, as the "failed"
  // that Home::post() writes.
  static bool isRefused(const std::string& reply) { return reply == "error" || reply.starts_with("failed"); }

  Home home;
};

TEST_F(ArenaService, OffersTheTenNearestPartiesAndNeverTheAskersOwn) {
  upload(alice, 90000);
  upload(bob, 500);
  // Replaces Bob's party of 500. He is now 300 away from 90000 and Carol 100, so she comes first.
  upload(bob, 90300);
  upload(carol, 89900);
  const auto reply = home.post("Togijo/SelectTogijoData_v2.php", "togijoSearch", alice, {{"strength", "90000"}});
  // Only two other players have uploaded, so the service fills up the ten with parties of its own.
  EXPECT_EQ(json::parse(reply).size(), 10u);
  EXPECT_TRUE(column(reply, "kani_player_id").starts_with("CarolCC BobBBBB ")) << reply;
  // Neither Alice's own short id nor anybody's full player id or device id may appear in the
  // reply.
  for (const std::string& secret : {std::string("AliceAA"), bob, Identity::device().id()})
    EXPECT_EQ(reply.find(secret), std::string::npos) << secret;
}

TEST_F(ArenaService, RefusesAPartyThatOthersCouldNotBuild) {
  // No character at all, two characters with the correction of only one, and a level that isn't a
  // number.
  const std::pair<const char*, const char*> broken[] = {
      {"", ""}, {"Chara00001,Chara00002", "5,5"}, {"Chara00001", "x"}};
  for (const auto& [names, levels] : broken)
    EXPECT_TRUE(isRefused(home.post("Togijo/CreateTogijoData.php", "togijoUpload", alice,
                                    party({{"strength", "1"}, {"max_lv", "1"}}, names, levels))))
        << names;
}

TEST_F(ArenaService, ASettlementCountsOnceAndTheNextDayStartsAnew) {
  book(alice, -1100);
  Form form = score(5000, "1");
  // Names the score before the settlement. The first request turns -1100 into -1100 + 5000 = 3900,
  // so the same form no longer fits when it is sent again.
  form.emplace_back("updateBeforeScore", "-1100");
  EXPECT_EQ(home.post("Togijo/UpdateTogijoScoreData.php", "togijoSettle", alice, form), "success");
  EXPECT_EQ(home.post("Togijo/UpdateTogijoScoreData.php", "togijoSettle", alice, form), "double request error");
  EXPECT_EQ(ownScore("score"), "3900");
  EXPECT_EQ(ownScore("win_cnt"), "1");
  Clock::set({2026, 2, 1, 0, 0, 1});
  EXPECT_EQ(ownScore("score"), "");
}

TEST_F(ArenaService, AMatchOverMidnightCountsForTheDayOnWhichItBegan) {
  Clock::set({2026, 1, 31, 23, 59});
  book(alice, -1100);
  book(bob, 900000);
  Clock::set({2026, 2, 1, 0, 1});
  EXPECT_EQ(prizes(bob), "");  // she may still win
  // Two minutes later it is a new day, but her open match keeps yesterday's score in view.
  // Settling it closes that day for her, and the new day is blank.
  EXPECT_EQ(ownScore("score"), "-1100");
  // -1100 + 990000 = 988900, which puts her ahead of Bob's 900000.
  Form form = score(990000, "1");
  form.emplace_back("updateBeforeScore", "-1100");
  EXPECT_EQ(home.post("Togijo/UpdateTogijoScoreData.php", "togijoSettle", alice, form), "success");
  EXPECT_EQ(ownScore("score"), "");
  // Bob's match is open as well, so the ranking can't be final yet.
  EXPECT_EQ(prizes(alice), "");
  // An hour after midnight the service waits no longer, and Bob's booking counts as it stands.
  Clock::set({2026, 2, 1, 1});  // his was never finished
  EXPECT_EQ(prizes(alice), "闘技場ランキング　1位報酬");
  EXPECT_EQ(prizes(bob), "闘技場ランキング　2位報酬");
}

TEST_F(ArenaService, NoPastDaysRankingIsBlank) {
  const auto ranking = [&](int shift) {
    return json::parse(home.post("Togijo/SelectTogijoScoreData_v2.php", "togijoRanking", alice,
                                 {{"date_shift", std::to_string(shift)}}));
  };
  book(alice, 900000);
  EXPECT_EQ(ranking(0)[0]["player_id"], "AliceAA");
  // Nobody has played on these days, so the rows come from the service itself.
  for (const int shift : {-1, -400}) {
    const json rows = ranking(shift);
    EXPECT_GE(rows.size(), 4u);
    // Read from the back the scores must rise, so from the front they fall. Equal neighbours are
    // allowed.
    EXPECT_TRUE(std::is_sorted(rows.rbegin(), rows.rend(), [](auto& a, auto& b) { return a["score"] < b["score"]; }));
  }
  EXPECT_TRUE(ranking(1).empty());
}

TEST_F(ArenaService, TheFirstThreeRanksOfAFinishedDayGetTheirMailOnce) {
  book(erin, 990000);
  // Erin has the highest score but is banned, so she gets no prize and Alice moves up to first.
  sql("INSERT INTO ban(kani_player_id, type) VALUES('ErinEEE', 'board')");
  book(alice, 900000);
  // Equal scores share a rank: Bob and Carol both get the prize for the second.
  book(bob, 800000);
  book(carol, 800000);
  book(dave, 10);  // behind the game's characters, of whom one is third
  EXPECT_EQ(prizes(alice), "");
  Clock::set({2026, 2, 3, 9});
  // The second visit would show a title twice if the mail were sent on each look into the mailbox.
  for (int visit = 0; visit < 2; visit++) {
    EXPECT_EQ(prizes(dave), "");
    EXPECT_EQ(prizes(alice), "闘技場ランキング　1位報酬");
    EXPECT_EQ(prizes(bob), "闘技場ランキング　2位報酬");
    EXPECT_EQ(prizes(carol), "闘技場ランキング　2位報酬");
    EXPECT_EQ(prizes(erin), "");
  }
}

TEST_F(ArenaService, ARegisteredPartyReachesOnlyThoseAllowed) {
  // Clears the parties already there, so that the lists hold just those entered here. Bob and
  // Alice are friends; Carol is a stranger.
  sql("DELETE FROM member; INSERT INTO friend VALUES('" + bob + "', '" + alice + "')");
  enter(alice, "private000", "0");
  enter(alice, "friends000", "1");
  enter(alice, "public0000", "2");
  // The newest party comes first.
  EXPECT_EQ(parties(alice, "0"), "public0000 friends000 private000");
  EXPECT_EQ(parties(bob, "0"), "");
  EXPECT_EQ(parties(bob, "1"), "public0000 friends000");
  EXPECT_EQ(parties(carol, "1"), "public0000");
  EXPECT_EQ(parties(bob, "2"), "public0000");

  EXPECT_TRUE(isRefused(favour(bob, "private000")));
  EXPECT_EQ(favour(bob, "friends000"), "success");
  EXPECT_EQ(favour(bob, "friends000"), "inserted");
  // In the order of the list before: the public party has no mark from Bob, the one for friends
  // has his. Alice's list below adds the private one, with no marks.
  EXPECT_EQ(parties(bob, "1", "my_fav_cnt"), "0 1");
  EXPECT_EQ(parties(alice, "0", "fav_cnt"), "0 1 0");
  EXPECT_EQ(parties(bob, "3"), "friends000");
  // A favourite gives no lasting access: once the friendship ends, the party is gone from Bob's
  // list too.
  sql("DELETE FROM friend");
  EXPECT_EQ(parties(bob, "3"), "");
}

TEST_F(ArenaService, APartysNameMayBeBlank) {
  // The name is a single full-width space.
  EXPECT_EQ(
      home.post("Member/CreateMemberData_v2.php", "memberCreate", alice,
                party({{"member_id", "0123456789"}, {"member_name", "　"}, {"koukai_type", "0"}, {"data_type", "0"}})),
      "success");
}

TEST_F(ArenaService, OnlyTheOwnerDeletesAPartyAndNobodyOverwritesIt) {
  const auto remove = [&](const std::string& player) {
    return home.post("Member/DeleteMemberData.php", "memberDelete", player, {{"member_id", "public0000"}});
  };
  enter(alice, "public0000", "2");
  favour(bob, "public0000");
  EXPECT_TRUE(isRefused(enter(bob, "public0000", "2")));
  EXPECT_TRUE(isRefused(remove(bob)));
  EXPECT_EQ(remove(alice), "success");
  // Carol takes the freed id. Bob's mark belonged to Alice's party and must not pass to this one.
  enter(carol, "public0000", "2");
  EXPECT_EQ(parties(bob, "3"), "");
}

TEST_F(ArenaService, APlayerHasThirtyPartiesAndAHundredFavourites) {
  const std::string owners[] = {alice, bob, carol, dave};
  const auto id = [](int number) { return fmt::format("party{:05}", number); };
  for (int i = 0; i <= 100; i++) {
    // Alice, Bob and Carol get 30 parties each and Dave the last 11, so nobody goes over the limit
    // while Erin marks all 101. Her mark on the last one is refused.
    ASSERT_EQ(enter(owners[i / 30], id(i), "2"), "success");
    ASSERT_EQ(favour(erin, id(i)), i < 100 ? "success" : "record_max");
  }
  EXPECT_EQ(enter(alice, id(999), "2"), "record_max");
  // Taking back one favourite makes room for the one that was refused.
  EXPECT_EQ(favour(erin, id(0), "D"), "success");
  EXPECT_EQ(favour(erin, id(100)), "success");
}

}  // namespace
