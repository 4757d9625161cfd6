/*
 * Keeps one row per stage, day and player, and replaces it only when a higher score arrives. A
 * ranking is read from these rows; for today and earlier days the runs of the game's characters
 * are then added, and the whole list is sorted again. Those runs are computed from the seed file,
 * the stage and the day at each request, so they have to come out the same each time.
 */
#include <algorithm>

#include "service/Endpoint.h"
#include "service/Players.h"
#include "service/Seeds.h"

// The shooter's daily rankings: each player's best run of a stage on a day.

namespace service {
namespace {

const Tables tables("shot", R"sql(
  CREATE TABLE IF NOT EXISTS shot_score(
    player_id TEXT NOT NULL, kani_player_id TEXT NOT NULL,
    platform TEXT NOT NULL DEFAULT '', app_ver TEXT NOT NULL DEFAULT '', player_name TEXT NOT NULL,
    stage INTEGER NOT NULL, display_date TEXT NOT NULL,
    score INTEGER NOT NULL, hp INTEGER NOT NULL, power INTEGER NOT NULL, bomb INTEGER NOT NULL, time INTEGER NOT NULL,
    create_dt TEXT NOT NULL, update_dt TEXT NOT NULL,
    PRIMARY KEY(stage, display_date, player_id)) STRICT;
  CREATE INDEX IF NOT EXISTS shot_ranking ON shot_score(stage, display_date, score DESC, update_dt);
)sql",
                    {Tables::shorten("shot_score", {"player_name", "platform", "app_ver"})});

// The public id is the start of the player's id, so both columns change together.
const Transfer transfer(
    "UPDATE OR REPLACE shot_score SET player_id = ?2, kani_player_id = substr(?2, 1, 7) WHERE player_id = ?1");

constexpr const char* dayPattern = "yyyy/MM/dd";

// A first run is inserted. A later one replaces the values only if its score is higher: with 900
// stored, 800 or another 900 changes nothing, not even `update_dt`, and 1000 replaces the run but
// keeps `create_dt`. The answer is "success" in each case.
Answer createShotScoreData(Call& call) {
  call.db.run(R"sql(
    INSERT INTO shot_score VALUES(?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8, ?9, ?10, ?11, ?12, ?13, ?13)
    ON CONFLICT DO UPDATE SET platform = ?3, app_ver = ?4, player_name = ?5,
      score = ?8, hp = ?9, power = ?10, bomb = ?11, time = ?12, update_dt = ?13
    WHERE ?8 > score)sql",
              call.player, players::publicId(call.player), call.text("platform"), call.text("app_ver"),
              call.text("player_name"), call.count("stage"), call.now.text(dayPattern), call.count("score"),
              call.count("hp"), call.count("power"), call.count("bomb"), call.count("time"), call.now.text());
  return "success";
}

const Seed seed("shooter", [](Database& db, const json& file, engine::DateTime) {
  for (const json& stage : file.at("stages"))
    db.run("INSERT INTO master(kind, value) VALUES('shot_ranking_setsumei_' || ?, ?)", stage.at("stage").get<int64_t>(),
           seeds::text(stage.at("text")));
});

/// The runs of the game's characters. They follow from the date and are not stored, so no day up to today is blank.
void addRivals(json& rows, int64_t stage, const std::string& day) {
  static const json file = seeds::read("shooter");
  const json& stages = file.at("stages");
  // A stage without an entry in the file gets no rivals.
  const auto found = std::ranges::find_if(stages, [&](const json& entry) { return entry.at("stage") == stage; });
  if (found == stages.end()) return;
  for (const json& rival : file.at("rivals")) {
    const seeds::Player& player = seeds::player(rival.at("by"));
    // The text names the character, the stage, the day and the purpose, so each purpose has a roll
    // of its own that can be repeated. Changing its format would change the rankings of past days.
    const auto roll = [&](const char* what) {
      return seeds::roll(fmt::format("{} {} {} {}", player.key, stage, day, what));
    };
    if (roll("plays") < 1.0 / 3) continue;
    // Rolls from 0 to 1 vary the skill by a tenth either way: a skill of 0.8 with a roll of 0.5
    // gives a form of 0.8.
    const double form = rival.at("skill").get<double>() * (0.9 + 0.2 * roll("form"));
    // Form counts up to 1 here, so a share doesn't exceed `most`. With a form of 0.8 and a roll of
    // 0.5, `share(34, "hp")` is 34 * 0.8 * 0.75 = 20.4, cut to 20.
    const auto share = [&](double most, const char* what) {
      return int(most * std::min(form, 1.0) * (0.5 + roll(what) / 2));
    };
    // The score is cut to a multiple of ten: a best of 12345 and a form of 0.8 give 9876 and then
    // 9870. The time is subtracted, so a better form makes it shorter.
    rows.push_back({{"kani_player_id", player.publicId},
                    {"player_name", player.name},
                    {"score", int(found->at("best").get<double>() * form) / 10 * 10},
                    {"hp", 1 + share(34, "hp")},
                    {"power", 2 + share(5, "power")},
                    {"bomb", share(5, "bomb")},
                    {"time", 12500 - share(3500, "time")},
                    {"stage", stage},
                    {"display_date", day}});
  }
}

/// Other players' device ids are not handed out.
Answer selectShotScoreData(Call& call) {
  // Limited before the conversion, so that a huge number can't turn into some other day in an
  // `int`.
  const int shift = int(std::clamp<int64_t>(call.number("date_shift"), -100000, 100000));
  const std::string day = call.now.plusDays(shift).text(dayPattern);
  json rows = call.db.rows(R"sql(
    SELECT '' AS device_id, platform, app_ver, kani_player_id, player_name, score, hp, power, bomb, time, stage,
      create_dt, update_dt, display_date
    FROM shot_score WHERE stage = ? AND display_date = ? ORDER BY score DESC, update_dt LIMIT 100)sql",
                           call.number("stage"), day);
  if (shift <= 0) addRivals(rows, call.number("stage"), day);
  // The rivals were appended at the end. A stable sort keeps a player ahead of a rival with the
  // same score, and keeps the order by `update_dt` among players.
  std::stable_sort(rows.begin(), rows.end(), [](const json& a, const json& b) { return a["score"] > b["score"]; });
  return rows;
}

const Endpoints endpoints{
    {"Shot/CreateShotScoreData.php", "shotUpload", createShotScoreData},
    {"Shot/SelectShotScoreData_v2.php", "shotRead", selectShotScoreData, Sender::Anyone},
};

}  // namespace
}  // namespace service
