/*
 * Keeps one row of best results and one rating for each player and stage, and ranks the results.
 * The two handlers that write check that the stage is published, then pass the values on to
 * stages::addScore or stages::rate. These two can be called from elsewhere as well, do not check
 * publication themselves, and end with a recount of the stage.
 */
#include "service/Stages.h"

// What players leave on a published stage: their best results and their ratings.

namespace service {
namespace {

// complete_time is NULL until a clear with all coins.
const Tables tables("stageScore", R"sql(
  CREATE TABLE IF NOT EXISTS stage_score(
    stage_id TEXT NOT NULL, player_id TEXT NOT NULL, player_name TEXT NOT NULL, complete_time INTEGER,
    clear_time INTEGER NOT NULL, coin INTEGER NOT NULL, hp INTEGER NOT NULL, create_dt TEXT NOT NULL,
    update_dt TEXT NOT NULL, PRIMARY KEY(stage_id, player_id)) STRICT, WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS stage_rating(
    stage_id TEXT NOT NULL, player_id TEXT NOT NULL, goodbad TEXT NOT NULL, update_dt TEXT NOT NULL,
    PRIMARY KEY(stage_id, player_id)) STRICT, WITHOUT ROWID;
)sql");

// On a stage where both ids have a row, the row of ?1 is left as it is; the results are not
// merged.
const Transfer transferScores("UPDATE OR IGNORE stage_score SET player_id = ?2 WHERE player_id = ?1");
const Transfer transferRatings("UPDATE OR IGNORE stage_rating SET player_id = ?2 WHERE player_id = ?1");

/// A stage has one ranking for all seasons, so "score_season" is not read.
Answer saveScore(Call& call) {
  const std::string stageId = call.text("stage_id");
  if (!stages::isPublished(call.db, stageId)) return "none";
  // The game repeats a refused score for ever, so odd figures are clamped. A time of 0 would read as "not cleared".
  const auto figure = [&](const char* name, int64_t least) {
    return std::clamp<int64_t>(call.number(name), least, INT32_MAX);
  };
  // hasAllCoins compares the figures as they were sent, before clamping. A stage without coins, 0
  // of 0, counts as complete.
  const stages::Run run{.ticks = figure("clear_time", 1),
                        .hp = figure("hp", 0),
                        .coins = figure("coin", 0),
                        .hasAllCoins = call.number("coin") >= call.number("max_coin")};
  stages::addScore(call.db, stageId, stages::senderOf(call), run, call.now);
  return "success";
}

/// By "sort_type"; an unknown one is the first.
const char* rankingOrder(int64_t sortType) {
  // The prefix matters: a bare complete_time would mean the result column of selectRanking, where
  // NULL has become -1, and players who never had all coins would come first.
  constexpr const char* orders[] = {"score.complete_time NULLS LAST, clear_time, create_dt",
                                    "clear_time, create_dt",
                                    "coin DESC, clear_time",
                                    "hp DESC, clear_time",
                                    "create_dt, clear_time",
                                    "update_dt DESC, clear_time"};
  // Both -1 and 6 give orders[0]. The request's number only selects one of the fixed texts that go
  // into the SQL.
  return orders[sortType >= 0 && sortType < std::ssize(orders) ? sortType : 0];
}

Answer selectRanking(Call& call) {
  return call.db.rows(fmt::format(R"sql(
      SELECT stage_id, substr(player_id, 1, 7) AS kani_player_id, player_name,
        coalesce(complete_time, -1) AS complete_time, clear_time, coin, hp
      FROM stage_score AS score WHERE stage_id = ? ORDER BY {} LIMIT 100)sql",
                                  rankingOrder(call.number("sort_type"))),
                      call.text("stage_id"));
}

Answer updateRating(Call& call) {
  const std::string stageId = call.text("stage_id"), rating = call.text("goodbad");
  if ((rating != "g" && rating != "b") || !stages::isPublished(call.db, stageId)) return "error";
  return stages::rate(call.db, stageId, call.player, rating == "g", call.now) ? "inserted" : "updated";
}

const Endpoints endpoints{
    {"Stage/SaveStageScore.php", "stageScore", saveScore},
    {"Stage/SelectStageScoreList.php", "stageRanking", selectRanking},
    {"Stage/UpdateStageHyouka.php", "stageRate", updateRating},
};

}  // namespace

void stages::addScore(Database& db, const std::string& stageId, const Author& player, const Run& run,
                      engine::DateTime now) {
  // Each column keeps its own best, so a row can mix several runs. With clear_time 900 and
  // complete_time NULL, a run of 1000 ticks with all coins leaves 900 and sets complete_time to
  // 1000. The coalesce is needed because SQLite's min of NULL and a number is NULL. create_dt
  // keeps the time of the first clear.
  db.run(R"sql(
      INSERT INTO stage_score VALUES(?1, ?2, ?3, iif(?4, ?5, NULL), ?5, ?6, ?7, ?8, ?8)
      ON CONFLICT DO UPDATE SET
        player_name = ?3, complete_time = iif(?4, min(coalesce(complete_time, ?5), ?5), complete_time),
        clear_time = min(clear_time, ?5), coin = max(coin, ?6), hp = max(hp, ?7), update_dt = ?8)sql",
         stageId, player.id, player.name, int64_t(run.hasAllCoins), run.ticks, run.coins, run.hp, now.text());
  recount(db, stageId);
}

bool stages::rate(Database& db, const std::string& stageId, const std::string& player, bool isGood,
                  engine::DateTime now) {
  // No deleted row means a first rating. Sending the same rating again counts as an update and
  // renews update_dt.
  const bool isFirst = db.run("DELETE FROM stage_rating WHERE stage_id = ? AND player_id = ?", stageId, player) == 0;
  db.run("INSERT INTO stage_rating VALUES(?, ?, ?, ?)", stageId, player, isGood ? "g" : "b", now.text());
  recount(db, stageId);
  return isFirst;
}

}  // namespace service
