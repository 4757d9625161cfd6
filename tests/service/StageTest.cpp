/*
 * Posts to the stage endpoints of a running service and compares the replies, from saving and
 * publishing a stage to listing, ranking, rating, commenting on and withdrawing it. The fixture's
 * helpers build a form, send it under a player's id and hand back either the bare reply or one
 * field of each listed row, joined by spaces, so an expectation such as "c b a d" checks content
 * and order at once. Every test gets its own Home and an emptied stage table. Where a test needs
 * old dates, it writes them into the service's database through a second connection.
 */
#include <gtest/gtest.h>

#include "Home.h"
#include "engine/Strings.h"
#include "engine/device/DataFolder.h"
#include "service/Stages.h"

namespace {

using nlohmann::json;

// The first three characters become the player's name in post(), and the first seven are what
// comment lists show, so alice appears as "Ali" and "AliceAA".
const std::string alice = "AliceAAAAAAAAAAA", bob = "BobBBBBBBBBBBBBB", carol = "CarolCCCCCCCCCCC";

// Fields of the same name are erased before the change is appended, so a form never carries both
// the default and the changed value. If changes name a field twice, the later one wins. The form
// is taken by value, which leaves the caller's defaults as they were.
Form overridden(Form form, const Form& changes) {
  for (const auto& change : changes) {
    std::erase_if(form, [&](const auto& field) { return field.first == change.first; });
    form.push_back(change);
  }
  return form;
}

/// Without the seeded stages.
class StageService : public testing::Test {
protected:
  // home and db are complete when this body runs, so the table exists and the rows to delete are
  // there. Were they left in, they would turn up in the exact lists that the tests expect.
  StageService() { db.script("DELETE FROM stage"); }

  // The name derived from the player's id is only a default; a form with its own player_name
  // replaces it.
  std::string post(const std::string& endpoint, const char* code, const std::string& player, const Form& form = {}) {
    return home.post("Stage/" + endpoint + ".php", code, player,
                     overridden({{"player_name", player.substr(0, 3)}}, form));
  }
  // A complete form that the service accepts. The id doubles as the stage's name, so a test that
  // cares about names has to override stage_name.
  static Form record(const std::string& id) {
    return {{"stage_id", id},  {"stage_name", id},     {"id_data", "S/G"},       {"kind", "0"},
            {"life_num", "3"}, {"life_max_num", "10"}, {"stage_version", "400"}, {"thumbnail_id_data", "S"}};
  }
  // Changes can turn the request into another one: with {"mode", "D"} the same endpoint deletes
  // the stage.
  std::string save(const std::string& player, const std::string& id, const Form& changes = {}) {
    return post("SaveStageData_v2", "stageSave", player, overridden(record(id), changes));
  }
  std::string publish(const std::string& player, const std::string& id) {
    return post("ToukouStageData", "stagePublish", player, {{"stage_id", id}});
  }
  std::string withdraw(const std::string& player, const std::string& id) {
    return post("ToukouCancel", "stageWithdraw", player, {{"stage_id", id}});
  }
  std::string setGenre(const std::string& player, const std::string& id, const char* kind) {
    return post("UpdateStageKind", "stageGenre", player, {{"stage_id", id}, {"kind", kind}});
  }
  // ASSERT_EQ needs a void function and leaves only this helper when it fails; the calling test
  // still goes on.
  void share(const std::string& player, const std::string& id, const Form& changes = {}) {
    ASSERT_EQ(save(player, id, changes), "success");
    ASSERT_EQ(publish(player, id), "success");
  }
  // Works on stage "a" only. max_coin is fixed at 5, so a clear with coins "5" counts as complete
  // and one with "4" does not.
  std::string clear(const std::string& player, const char* time, const char* coins, const char* hp) {
    return post("SaveStageScore", "stageScore", player,
                {{"stage_id", "a"}, {"clear_time", time}, {"coin", coins}, {"max_coin", "5"}, {"hp", hp}});
  }
  std::string rate(const std::string& player, const std::string& id, const char* goodbad) {
    return post("UpdateStageHyouka", "stageRate", player, {{"stage_id", id}, {"goodbad", goodbad}});
  }
  // The reply is not handed back; whether the mark arrived shows in the lists filtered by
  // favourites.
  void mark(const std::string& player, const std::string& id) {
    post("UpdateStageFav", "stageFavUpdate", player, {{"stage_id", id}});
  }
  // A comment takes two requests, the post itself and then the update of the count. Only the first
  // reply is returned, and the second request is sent even if the first was refused.
  std::string comment(const std::string& player, const std::string& id) {
    const Form form{{"keijiban_kind", "6"}, {"sure_id", id}, {"title", id}, {"naiyou", "コメント"}};
    const std::string reply = home.post("FreeKeijiban/ResuCreate_v2.php", "resuCreate", player, form);
    home.post("FreeKeijiban/UpdateKakikomiNumTo1noResu_v3.php", "resuCount", player, form);
    return reply;
  }

  // Strings are taken as they are and other values as their JSON text, so 3 and "3" both give "3".
  // An empty array gives "", while a reply that isn't JSON makes parse throw and fails the test.
  static std::string column(const std::string& reply, const char* name) {
    std::vector<std::string> all;
    for (const json& row : json::parse(reply))
      all.push_back(row[name].is_string() ? row[name].get<std::string>() : row[name].dump());
    return text::join(all, " ");
  }
  // The viewer matters: mode J lists the viewer's own drafts, and the favourites filter goes by
  // the viewer's marks. Unless told otherwise that is bob.
  std::string listed(const Form& changes, const std::string& player = bob) {
    return post("SelectStageList_light_v5", "stageList", player,
                overridden({{"kind", "1000"}, {"mode", "M"}, {"sort_type", "1"}}, changes));
  }
  std::string list(const Form& changes = {}) { return column(listed(changes), "stage_id"); }
  // Always asks as bob, so fields such as my_goodbad and clear_my_time are his. A stage that isn't
  // found gives "".
  std::string loaded(const std::string& id, const char* name) {
    return column(post("LoadStageData_v2", "stageLoad", bob, {{"stage_id", id}}), name);
  }
  std::string ranking(const char* sortType, const char* name = "player_name", const char* id = "a") {
    return column(post("SelectStageScoreList", "stageRanking", bob, {{"stage_id", id}, {"sort_type", sortType}}), name);
  }
  std::string commenters(const char* id) {
    return column(home.post("FreeKeijiban/SelectSureView_v3.php", "sureView", bob,
                            {{"keijiban_kind", "6"}, {"sure_id", id}, {"limit", "10"}}),
                  "kani_player_id");
  }

  // Members are built in this order and destroyed in reverse: the service is up before db opens
  // its file, and db is closed before the service goes.
  Home home;
  service::Database db{DataFolder::path() / "service.db"};
};

TEST_F(StageService, OnlyTheAuthorChangesAStage) {
  const std::string id = "0123456789abcdefghij";
  EXPECT_EQ(save(alice, id), "success");
  EXPECT_NE(save(bob, id, {{"id_data", "G"}}), "success");
  // Only the first ten characters agree with the stage above, and that is enough for a refusal.
  EXPECT_NE(save(bob, "0123456789-same-public"), "success");
  // Deleting goes through the save endpoint, so it has to check the owner as well.
  EXPECT_NE(save(bob, id, {{"mode", "D"}}), "success");
  EXPECT_NE(publish(bob, id), "success");
  EXPECT_EQ(publish(alice, id), "success");
  EXPECT_NE(withdraw(bob, id), "success");
  EXPECT_NE(setGenre(bob, id, "2"), "success");
  EXPECT_NE(save(alice, id, {{"id_data", "G"}}), "success") << "what is published was cleared as it is";
  EXPECT_EQ(loaded(id, "id_data"), "S/G");
  // The genre, unlike the data, may still change while the stage is published; 3 is accepted and 4
  // is not.
  EXPECT_EQ(setGenre(alice, id, "3"), "success");
  EXPECT_NE(setGenre(alice, id, "4"), "success");
  EXPECT_EQ(loaded(id, "kind"), "3");
  // Withdrawing makes the stage a draft again, so the very change that was refused above now
  // succeeds, and so does deleting it.
  EXPECT_EQ(withdraw(alice, id), "success");
  EXPECT_EQ(save(alice, id, {{"id_data", "G"}}), "success");
  EXPECT_EQ(loaded(id, "id_data"), "G");
  EXPECT_EQ(save(alice, id, {{"mode", "D"}}), "success");
  EXPECT_EQ(loaded(id, "stage_id"), "");
}

TEST_F(StageService, RefusesRecordsThatWouldSpoilAList) {
  // Each round spoils one field of a form that is otherwise valid: an empty id, one of 31
  // characters, a byte that can't occur in UTF-8, a number beyond 32 bits, a kind that only serves
  // as a list filter, and a thumbnail of 16,001 characters.
  for (const auto& field : Form{{"stage_id", ""},
                                {"stage_id", std::string(31, 'a')},
                                {"stage_name", "\xff"},
                                {"life_num", "99999999999"},
                                {"kind", "101"},
                                {"thumbnail_id_data", std::string(16'001, '1')}})
    EXPECT_NE(save(alice, "a", {field}), "success") << field.first;
  // A refusal must not leave a row behind either, so alice's own list is still empty.
  EXPECT_EQ(post("SelectMyStages", "stageOwnList", alice), "[]");
}

TEST_F(StageService, KeepsSeventyStagesAndPublishesFiveADay) {
  for (int i = 0; i < 70; i++) ASSERT_EQ(save(alice, std::to_string(i)), "success");
  EXPECT_EQ(save(alice, "more"), "many");
  // The limit counts stages and not saves: an existing one can be overwritten when all 70 places
  // are taken.
  EXPECT_EQ(save(alice, "7"), "success");
  // A reply holds up to 51 rows although skip advances by 50. Of 70 drafts the first reply has
  // rows 0 to 50 and the second rows 50 to 69, which makes 51 and 20.
  EXPECT_EQ(json::parse(listed({{"mode", "J"}}, alice)).size(), 51u);
  EXPECT_EQ(json::parse(listed({{"mode", "J"}, {"skip", "50"}}, alice)).size(), 20u);

  // Six requests but five stages: publishing "0" again succeeds without using up another of the
  // day's five places.
  for (const char* id : {"0", "0", "1", "2", "3", "4"}) EXPECT_EQ(publish(alice, id), "success");
  // Withdrawing doesn't give the place back, so the check still says "many" with only four stages
  // public.
  withdraw(alice, "4");
  EXPECT_EQ(post("CheckToukouStageData", "stagePublishCheck", alice), "many");
  EXPECT_EQ(publish(alice, "5"), "many");
  // Moves the recorded publications to a past day, which leaves today's count at zero.
  db.script("UPDATE stage_toukou SET day = '2020/01/01'");
  EXPECT_EQ(post("CheckToukouStageData", "stagePublishCheck", alice), "success");
}

TEST_F(StageService, ListsByKindOrderDateAndText) {
  // The stages are published in the order a, b, c, d, with kinds 1, 2, 0 and 0; b is carol's and
  // the others are alice's.
  share(alice, "a", {{"kind", "1"}, {"stage_name", "100% Jump"}});
  share(carol, "b", {{"kind", "2"}});
  share(alice, "c");
  share(alice, "d");
  save(bob, "draft1");
  save(bob, "draft2");
  // d now counts as published in March 2020, so it comes last by publishing date. draft2 was saved
  // after draft1 but has the older update date, so sort_type 0 and 1 put the two drafts in
  // opposite orders.
  db.script(R"sql(UPDATE stage SET toukou_dt = '2020/03/31 23:59:59' WHERE stage_id = 'd';
                  UPDATE stage SET update_dt = '2020/01/01 00:00:00' WHERE stage_id = 'draft2')sql");
  comment(bob, "a");
  // d gets exactly three good ratings, so more_good_num 3 finds it and 4 does not.
  for (const auto& player : {alice, bob, carol}) rate(player, "d", "g");
  rate(bob, "b", "g");
  rate(bob, "c", "b");
  mark(bob, "d");

  // The same text goes into both search fields, so a match in either the stage's or the author's
  // name is enough: "Car" finds b through its author.
  const auto search = [](const char* text) { return Form{{"search_stage_name", text}, {"search_player_name", text}}; };
  // The viewer is bob throughout. A date narrows the plain list, but d, dated 2020/03, still
  // appears among the favourites and in a player's stages when the last three months are asked
  // for, and kind 102 gives all four stages in spite of "2020/03". "%" and "_" are searched as
  // plain characters: only "100% Jump" has the first, and no name has the second. A skip of 3
  // leaves the last row of "c b a d".
  const std::pair<Form, const char*> cases[] = {
      {{}, "c b a d"},
      {{{"sort_type", "0"}}, "a d c b"},
      {{{"kind", "102"}, {"sort_type", "4"}, {"where_date", "2020/03"}}, "b d a c"},
      {{{"kind", "0"}}, "c d"},
      {{{"kind", "2"}}, "b"},
      {{{"kind", "100"}, {"fav_mode", "1"}, {"where_date", "過去3ヶ月"}}, "d"},
      {{{"kind", "101"}, {"more_fav_num", "1"}, {"more_good_num", "3"}}, "d"},
      {{{"kind", "101"}, {"more_fav_num", "1"}, {"more_good_num", "4"}}, ""},
      {{{"where_date", "過去3ヶ月"}}, "c b a"},
      {{{"where_date", "2020/03"}}, "d"},
      {{{"where_date", "全検索(重め)"}, {"skip", "3"}}, "d"},
      {{{"search_player_id", "AliceAA"}, {"where_date", "過去3ヶ月"}}, "c a d"},
      {{{"search_player_id", "' OR 1 --"}}, ""},
      {search("jump"), "a"},
      {search("%"), "a"},
      {search("_"), ""},
      {search("Car"), "b"},
      {{{"mode", "J"}, {"kind", "2"}}, "draft2 draft1"},
      {{{"mode", "J"}, {"sort_type", "0"}}, "draft1 draft2"},
  };
  for (const auto& [form, expected] : cases) EXPECT_EQ(list(form), expected) << testing::PrintToString(form);
  EXPECT_EQ(listed({}).find(alice), std::string::npos) << "whole player ids are secret";
}

TEST_F(StageService, ARankingKeepsEachPlayersBestFigures) {
  share(alice, "a");
  // Alice's best figures come from different clears: 900 is her best time with all coins (950 is
  // slower), 700 her best time of all, and 2 her best hp, from the run with a single coin.
  clear(alice, "900", "5", "1");
  clear(alice, "700", "1", "2");
  clear(alice, "950", "5", "1");
  clear(bob, "500", "4", "1");
  clear(carol, "800", "5", "3");
  // Carol's entry becomes the oldest by creation and bob's the oldest by update. The remaining
  // dates lie too close together to rely on, so sort types 4 and 5 are checked only for who comes
  // first or last.
  db.script(R"sql(UPDATE stage_score SET create_dt = '2020/01/01' WHERE player_name = 'Car';
                  UPDATE stage_score SET update_dt = '2020/01/01' WHERE player_name = 'Bob')sql");
  // Bob had 4 of 5 coins, so he has no complete time; the ranking shows -1 for that and puts him
  // last.
  EXPECT_EQ(ranking("0", "complete_time"), "800 900 -1");
  EXPECT_EQ(ranking("1", "clear_time"), "500 700 800");
  EXPECT_EQ(ranking("2"), "Ali Car Bob");
  EXPECT_EQ(ranking("3", "hp"), "3 2 1");
  EXPECT_TRUE(ranking("4").starts_with("Car"));
  EXPECT_TRUE(ranking("5").ends_with("Bob"));
  // Five clears by three players count as three.
  EXPECT_EQ(loaded("a", "clear_user_num"), "3");
  EXPECT_EQ(loaded("a", "clear_my_time"), "500");
  // Bob's missing complete time reads 0 here, whereas the ranking gives -1.
  EXPECT_EQ(loaded("a", "complete_my_time"), "0");
}

TEST_F(StageService, APlayerHasOneRating) {
  share(alice, "a");
  EXPECT_EQ(rate(bob, "a", "g"), "inserted");
  EXPECT_EQ(rate(bob, "a", "b"), "updated");
  // Joined in one string: no good rating, one bad one, and bob's own is "b". Had the second rating
  // been added to the first, it would begin with "11".
  EXPECT_EQ(loaded("a", "good_cnt") + loaded("a", "bad_cnt") + loaded("a", "my_goodbad"), "01b");
}

TEST_F(StageService, TheHeadPostIsAlwaysTheAuthors) {
  save(alice, "a");
  // A stage that isn't published yet takes no comments.
  EXPECT_NE(comment(bob, "a"), "success");
  publish(alice, "a");
  // Nobody else can open the thread of alice's stage, even before anyone has commented.
  EXPECT_NE(home.post("FreeKeijiban/SureCreate_v3.php", "sureCreate", bob,
                      {{"keijiban_kind", "6"}, {"sure_id", "a"}, {"title", "a"}, {"naiyou", "1"}}),
            "success");
  comment(bob, "a");
  // Only bob wrote a comment, yet alice's head post stands before it.
  EXPECT_EQ(commenters("a"), "AliceAA BobBBBB");
  share(alice, "b");
  comment(alice, "b");
  // When the author is the first to comment, there is one row and not a head post plus a comment.
  EXPECT_EQ(commenters("b"), "AliceAA");
}

TEST_F(StageService, WithdrawingDeletesCommentsAndRankingAndHidesThePublicId) {
  const auto find = [&](const std::string& player) {
    return post("FindStageIDFromKaniStageID", "stageFind", player, {{"stage_id", "a"}});
  };
  share(alice, "a");
  comment(bob, "a");
  EXPECT_EQ(clear(bob, "500", "5", "1"), "success");
  EXPECT_EQ(find(bob), "a");
  withdraw(alice, "a");
  EXPECT_EQ(clear(bob, "400", "5", "1"), "none");
  // The four replies are joined so that one comparison demands that each of them is empty.
  EXPECT_EQ(list() + ranking("0") + commenters("a") + find(bob), "");
  // The stage can still be loaded by its id; only its clears are gone.
  EXPECT_EQ(loaded("a", "clear_user_num"), "0");
  // The author still finds her stage by the public id, though bob no longer does.
  EXPECT_EQ(find(alice), "a");
}

TEST_F(StageService, ASeededStageFillsItsListsAndNeverGrowsOld) {
  // life_num is set as a number first; emplace doesn't replace an existing key, so the "3" from
  // record() is dropped.
  json stage{{"life_num", 3}};
  for (const auto& [key, value] : record("seeded")) stage.emplace(key, value);
  const json entry =
      json::parse(R"({"by": "giko", "ticks": 900, "coins": 8, "popular": true, "comments": [["shii", "たのしい"]]})");
  // The stage is dated January 2020 but must still appear among those of the last three months.
  db.transaction([&] { service::stages::addSeed(db, entry, stage, {2020, 1, 1}); });
  EXPECT_EQ(list({{"where_date", "過去3ヶ月"}}), "seeded");
  EXPECT_EQ(list({{"kind", "101"}, {"more_fav_num", "5"}, {"more_good_num", "20"}}), "seeded");
  // The ranking can hold several times; stoi stops at the first space and so reads the leading
  // one, which must not beat the entry's 900 ticks.
  EXPECT_GE(std::stoi(ranking("0", "complete_time", "seeded")), 900);
  // The short names are padded with dashes to the seven characters of a public player id. The
  // author's head post comes first here too.
  EXPECT_EQ(commenters("seeded"), "giko--- shii---");
}

}  // namespace
