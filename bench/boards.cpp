// The boards and the rankings on a crowded service, and a long thread on the screen.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "ServiceLoad.h"
#include "community/boards/FreeKeijibanSureViewPopupScript.h"
#include "drive/GameDriver.h"
#include "engine/App.h"
#include "engine/device/DataFolder.h"
#include "service/Database.h"

namespace {

// 100,000 posts on one board: ten threads of 1,000, and 9,000 threads of ten.
const load::Rows threads(R"sql(
  INSERT INTO thread(id, keijiban_kind, sure_id, title, kakikomi_num, lifted, fav_num)
    SELECT 1000 + i, 0, 'thread' || i, 'みんなで雑談するスレ その' || i, iif(i < 10, 1000, 10), i * 7919 % 9010, i % 37
    FROM numbers WHERE i < 9010;
  INSERT INTO thread_post
    SELECT 1000 + iif(n.i < 10000, n.i / 1000, n.i / 10 - 990), 1 + n.i % iif(n.i < 10000, 1000, 10), kani_player_id,
      player_name, 'android', '4.05', 'タビタワーの三階で全滅したので、草むらでレベルを上げています。', '2026/01/31 12:00:00', 0
    FROM numbers AS n JOIN crowd ON crowd.i = n.i % 10000;
  INSERT INTO thread_fav
    SELECT player_id, 1000 + n.i * 31, '' FROM crowd, (SELECT i FROM numbers WHERE i < 150) AS n WHERE crowd.i < 200;
  INSERT INTO ban(kani_player_id, type) SELECT kani_player_id, 'board' FROM crowd WHERE i >= 9900;
  INSERT INTO backend(name, owner, columns, created, updated)
    SELECT 'SureData', player_id, json_object('PlayerID', kani_player_id, 'PlayerName', player_name, 'Title', 'スレ' || i,
      'Naiyou', 'むかしの書き込みです。'), '2025/01/31 12:00:00', '2025/01/31 12:00:00' FROM crowd;
)sql");

// The scores are dated today in Japanese time. 7919 shares no factor with 50,000, so all 10,000
// scores differ: player 1 has 7919 and player 7 has 55433 % 50000 = 5433. The two numbers in zukan
// repeat instead, so a ranking by them meets ties: i % 500 gives each value to 20 players.
const load::Rows rankings(R"sql(
  INSERT INTO zukan
    SELECT player_id, kani_player_id, '', 'android', '4.05', player_name, i % 500, i * 7 % 400, 0, 0, '', '' FROM crowd;
  INSERT INTO shot_score
    SELECT player_id, kani_player_id, 'android', '4.05', player_name, 1, strftime('%Y/%m/%d', 'now', '+9 hours'),
      i * 7919 % 50000, 10, 3, 1, 9000, '', '' FROM crowd;
)sql");

// The numbers are passed as text because they go into the form as they are.
load::Request threadList(const char* name, const char* sortType, const char* skip, const char* search, int weight = 1) {
  return load::Request({name,
                        "FreeKeijiban/SelectSureListWithBan_v4.php",
                        "sureList",
                        {{"keijiban_kind", "0"}, {"sort_type", sortType}, {"skip", skip}, {"search_text", search}},
                        weight});
}

// The limit of 1010 lies above the 1,000 posts of the longest seeded thread.
load::Request threadView(const char* name, const char* sureId, int weight) {
  return load::Request({name,
                        "FreeKeijiban/SelectSureView_v3.php",
                        "sureView",
                        {{"keijiban_kind", "0"}, {"sure_id", sureId}, {"limit", "1010"}},
                        weight});
}

// The names and numbers here depend on the rows above. Of the 9,010 seeded threads, 110 lie beyond
// a skip of 8900. "その9009" occurs in one seeded title only, the last. thread0 has 1,000 posts and
// thread500 has ten. thread7 is not among the seeded favourites, whose numbers are multiples of
// 31. The weights add up to 28, of which the thread list, the short thread and the ban list take
// six each.
const load::Request requests[] = {
    threadList("Threads", "0", "0", "", 6),
    threadList("ThreadsByPostsLastPage", "2", "8900", ""),
    threadList("ThreadsByFavourites", "3", "0", ""),
    threadList("ThreadSearch", "1", "0", "その9009"),
    threadView("ShortThread", "thread500", 6),
    threadView("ThreadOf1000", "thread0", 1),
    load::Request({"FavouriteThreads",
                   "FreeKeijiban/SelectSureListWithFav_v4.php",
                   "sureFavList",
                   {{"keijiban_kind", "0"}, {"sort_type", "0"}, {"skip", "0"}}}),
    load::Request({"MarkFavourite",
                   "FreeKeijiban/UpdateFav_v2.php",
                   "sureFavUpdate",
                   {{"keijiban_kind", "0"}, {"sure_id", "thread7"}, {"mode", "insert"}},
                   2}),
    load::Request({"BanList", "Common/Ban/SelectBanList_v2.php", "banList", {}, 6}),
    load::Request({"OldThreads", "Backend/Find", "backend", {{"table", "SureData"}, {"limit", "500"}}}),
    load::Request({"DexRanking", "Zukan/SelectZukanData_v2.php", "zukanRead", {{"order", "collected_charas_num"}}}),
    load::Request(
        {"ShooterRanking", "Shot/SelectShotScoreData_v2.php", "shotRead", {{"date_shift", "0"}, {"stage", "1"}}}),
};

/// Fills the first seeded thread up to 1,000 posts and opens it.
void openLongThread(GameDriver& driver) {
  driver.untilScene("AudioInit");
  Scenes::load("KeijibanMenu");
  driver.frames(4);
  // Writes the posts straight into the database file, which is far quicker than posting 1,000
  // times through the screen.
  service::Database db(DataFolder::path() / "service.db");
  // Posts that the thread already has are kept and only the missing numbers are added, so the
  // function can run again on the same data. The thread itself must exist, as the ids come from
  // it: without 'seed-1' nothing would be inserted.
  db.script(R"sql(
    WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 1000)
    INSERT OR IGNORE INTO thread_post
      SELECT id, i, 'AbCdEfG', '名無し', '', '4.05', 'タビタワーの三階で全滅したので、草むらでレベルを上げています。',
        '2026/01/31 12:00:00', 0 FROM thread, n WHERE sure_id = 'seed-1')sql");
  FreeKeijibanSureViewPopupScript::open("seed-1", "", "長いスレ");
  // This text shows that the page has arrived and counts all the posts, so the timing starts with
  // a complete thread.
  driver.untilText("1-100 / 1000");
  driver.frames(20);
}

void ThreadScrollFrame(benchmark::State& state) {  // limit: 16 ms, drawn in software
  GameDriver driver;
  openLongThread(driver);
  // The window opens after the thread is ready, so the frames spent on filling and loading need
  // not be drawn in it.
  if (!App::open({.title = "bench", .hidden = true})) return state.SkipWithError("no window");
  const auto view = World::find("ResuList")->getUpwards<ScrollView>();
  for (auto _ : state) {
    // Scrolls by 60 in each frame and wraps around at the end: with a range of 1000, 960 goes on
    // to 20. Every frame therefore has something new to draw. The thread has to be longer than the
    // view, since a range of 0 has no remainder.
    view->setOffset(std::fmod(view->offset() + 60, view->range()));
    App::step();
    // Includes the drawing itself in the time, not just the issuing of commands.
    glFinish();
  }
  App::open({.title = "bench", .hidden = true, .pictures = false});
}
BENCHMARK(ThreadScrollFrame)->Unit(benchmark::kMillisecond)->UseRealTime();

void ThreadPageLoad(benchmark::State& state) {  // limit: 100 ms from the request to the page
  GameDriver driver;
  openLongThread(driver);
  // Looked up once, outside the timing; the popup stays open for the whole run.
  const auto view = World::find("FreeKeijibanSureViewPopup")->get<FreeKeijibanSureViewPopupScript>();
  for (auto _ : state) {
    view->updateSure();
    // The frames in which the reply is taken in and the page is built belong to the measured time.
    driver.frames(3);
  }
}
BENCHMARK(ThreadPageLoad)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
