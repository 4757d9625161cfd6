/*
 * Takes in parties, finds opponents of similar strength, adds up scores by day and mails prizes
 * for past days. A match starts with bookMatch, which stores its day, lists that day for prizes
 * and adds the first figures; updateTogijoScoreData then closes the match and adds its result to
 * the same day. Rankings merge the stored scores with those of the characters, which are computed
 * anew each time. The prize delivery takes a day off the list once it is past and no recent match
 * of that day is open.
 */
#include <algorithm>

#include "service/Mailbox.h"
#include "service/Parties.h"
#include "service/Players.h"
#include "service/Seeds.h"

// The arena: the party with which each player fought last, and a score for each player and day. The game computes the
// scores; the service only adds them up.

namespace service {
namespace {

// A player's party has his id as `party_id`; the game's characters have many parties each.
// `togijo_open_day` holds the days whose prizes have not been mailed yet.
const Tables tables("togijo", R"sql(
  CREATE TABLE IF NOT EXISTS togijo_party(
    party_id TEXT PRIMARY KEY, player_id TEXT NOT NULL, player_name TEXT NOT NULL,
    platform TEXT NOT NULL DEFAULT '', app_ver TEXT NOT NULL DEFAULT '',
    strength INTEGER NOT NULL, max_lv INTEGER NOT NULL,
    chara_class_names TEXT NOT NULL, chara_lvs TEXT NOT NULL, chara_hoseis TEXT NOT NULL,
    chara_rep_skills TEXT NOT NULL, chara_mochimonos TEXT NOT NULL,
    item_class_names TEXT NOT NULL, item_hoseis TEXT NOT NULL, create_dt TEXT NOT NULL) STRICT;
  CREATE INDEX IF NOT EXISTS togijo_party_strength ON togijo_party(strength);
  CREATE TABLE IF NOT EXISTS togijo_score(
    display_date TEXT NOT NULL, player_id TEXT NOT NULL, player_name TEXT NOT NULL,
    platform TEXT NOT NULL, app_ver TEXT NOT NULL, strength INTEGER NOT NULL, max_lv INTEGER NOT NULL,
    score INTEGER NOT NULL, win_cnt INTEGER NOT NULL, lose_cnt INTEGER NOT NULL,
    create_dt TEXT NOT NULL, update_dt TEXT NOT NULL, PRIMARY KEY(display_date, player_id)) STRICT;
  CREATE INDEX IF NOT EXISTS togijo_ranking ON togijo_score(display_date, score DESC, update_dt);
  CREATE TABLE IF NOT EXISTS togijo_open_day(display_date TEXT PRIMARY KEY) STRICT;
)sql",
                    {Tables::shorten("togijo_party", {"player_name", "platform", "app_ver"}),
                     Tables::shorten("togijo_score", {"player_name", "platform", "app_ver"}),
                     // Each player's last match.
                     R"sql(CREATE TABLE togijo_match(
                       player_id TEXT PRIMARY KEY, display_date TEXT NOT NULL, begin_dt TEXT NOT NULL,
                       is_open INTEGER NOT NULL) STRICT)sql"});

// If ?2 already has a party, a match or a score for the same day, the row of ?1 takes its place;
// scores are not added together. A player's party_id is his id, so both columns must change
// together.
const Transfer transfers[] = {
    Transfer("UPDATE OR REPLACE togijo_party SET party_id = ?2, player_id = ?2 WHERE party_id = ?1"),
    Transfer("UPDATE OR REPLACE togijo_score SET player_id = ?2 WHERE player_id = ?1"),
    Transfer("UPDATE OR REPLACE togijo_match SET player_id = ?2 WHERE player_id = ?1"),
};

const Seed seed("arena", [](Database& db, const json& file, engine::DateTime now) {
  db.run("INSERT INTO master(kind, value) VALUES('togijo_ranking_setsumei', ?)", seeds::text(file.at("text")));
  // The count runs on through all teams, so a character with several teams still gets different
  // party ids.
  int count = 0;
  for (const json& team : file.at("teams")) {
    const seeds::Player& player = seeds::player(team.at("by"));
    // Strength grows evenly: with [50, 12], level 3 gives 50 + 12 * 2 = 74.
    const int64_t atFirstLevel = team.at("strength").at(0), perLevel = team.at("strength").at(1);
    for (const int64_t level : team.at("levels")) {
      Database::Row row = parties::fromSeed(team.at("members"), level);
      row.insert({{"party_id", player.id + std::to_string(++count)},
                  {"player_id", player.id},
                  {"player_name", player.name},
                  {"strength", atFirstLevel + perLevel * (level - 1)},
                  {"max_lv", level},
                  {"create_dt", now.text()}});
      db.save("togijo_party", "party_id", row);
    }
  }
});

// Opponents

/// Equipment can bring a weak party below 0.
int64_t strengthOf(const Call& call) { return std::clamp<int64_t>(call.number("strength"), 0, INT32_MAX); }

// The party is saved under the player's own id, so he has one at a time. A strength below what
// parties::leastStrength gives for the characters and levels is refused.
Answer createTogijoData(Call& call) {
  Database::Row row = parties::take(call);
  // A strong party would be offered to beginners.
  if (strengthOf(call) < parties::leastStrength(call.text("chara_class_names"), call.text("chara_lvs")))
    throw BadRequest("the party is stronger than that");
  row.merge(call.take({"player_name", "platform", "app_ver"}));
  row.insert({{"party_id", call.player},
              {"player_id", call.player},
              {"strength", strengthOf(call)},
              {"max_lv", call.count("max_lv")},
              {"create_dt", call.now.text()}});
  call.db.save("togijo_party", "party_id", row);
  return "success";
}

/// The ten of the nearest strength. They are among the ten above and the ten below, which the index finds.
Answer selectTogijoData(Call& call) {
  // The nearest ten may all lie on one side of ?1, so each side supplies up to ten. The player's
  // own party is left out. The extra SELECT * FROM (...) is needed because SQLite takes ORDER BY
  // and LIMIT only after the last part of a UNION ALL.
  static const std::string sql = R"sql(
    SELECT '' AS device_id, platform, app_ver, substr(player_id, 1, 7) AS kani_player_id, player_name, strength, max_lv,
      create_dt, create_dt AS update_dt, abs(strength - ?1) AS strength_diff, )sql" +
                                 parties::columns + R"sql(
    FROM (SELECT * FROM (SELECT * FROM togijo_party WHERE strength >= ?1 AND player_id <> ?2 ORDER BY strength LIMIT 10)
      UNION ALL
      SELECT * FROM (SELECT * FROM togijo_party WHERE strength < ?1 AND player_id <> ?2 ORDER BY strength DESC LIMIT 10))
    ORDER BY strength_diff LIMIT 10)sql";
  return call.db.rows(sql, strengthOf(call), call.player);
}

// Scores

/// Sums of these stay exact.
constexpr int64_t mostPoints = INT32_MAX;

// The year comes first and the parts are padded with zeros, so days compare as text in the order
// of time. The prize delivery relies on this.
std::string dayOf(engine::DateTime time) { return time.text("yyyy/MM/dd"); }

// This ends inside the WHERE clause, so that callers can append a condition or bestFirst. The id
// is cut to 7 characters, which is why mailPrizes has to look up the full one.
const std::string selectScores = R"sql(
    SELECT '' AS device_id, platform, app_ver, substr(player_id, 1, 7) AS player_id, player_name, strength, max_lv,
      score, win_cnt, lose_cnt, create_dt, update_dt, display_date
    FROM togijo_score AS s WHERE display_date = ? )sql";

// Creates the player's row for the day or adds to it. Points may be negative, so they are checked
// on both sides. Name, strength and level follow the latest request, while create_dt keeps the
// first.
Answer addScore(Call& call, const std::string& day) {
  const int64_t wins = call.count("plusWin"), losses = call.count("plusLose");
  if (wins > 1 || losses > 1) throw BadRequest("a request counts one match");
  const int64_t points = call.number("plusScore");
  if (points < -mostPoints || points > mostPoints) throw BadRequest("no match gives so many points");
  call.db.run(R"sql(
    INSERT INTO togijo_score VALUES(?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8, ?9, ?10, ?11, ?11)
    ON CONFLICT DO UPDATE SET player_name = ?3, platform = ?4, app_ver = ?5, strength = ?6, max_lv = ?7,
      score = score + ?8, win_cnt = win_cnt + ?9, lose_cnt = lose_cnt + ?10, update_dt = ?11)sql",
              day, call.player, call.text("player_name"), call.text("platform"), call.text("app_ver"), strengthOf(call),
              call.count("max_lv"), points, wins, losses, call.now.text());
  return "success";
}

/// The defeat with which every match begins.
Answer bookMatch(Call& call) {
  const std::string today = dayOf(call.now);
  // The table has one row for each player, so an earlier match that was never settled is no longer
  // known after this.
  call.db.save("togijo_match", "player_id",
               {{"player_id", call.player}, {"display_date", today}, {"begin_dt", call.now.text()}, {"is_open", 1}});
  call.db.run("INSERT OR IGNORE INTO togijo_open_day VALUES(?)", today);
  return addScore(call, today);
}

/// A match counts for the day on which it began, also when it ends after midnight.
std::string dayOfMatch(Call& call, bool mayBeOver) {
  // With mayBeOver, a settled match still decides the day. If one booked at 23:58 is settled at
  // 00:05, a repeat at 00:06 is compared with the old day's score and not with the new day's.
  return call.db
      .value<std::string>("SELECT display_date FROM togijo_match WHERE player_id = ? AND (is_open OR ?)", call.player,
                          int64_t(mayBeOver))
      .value_or(dayOf(call.now));
}

json ownScore(Call& call, const std::string& day) {
  return call.db.rows(selectScores + "AND s.player_id = ?", day, call.player);
}

Answer selectTogijoMyScoreData(Call& call) { return ownScore(call, dayOfMatch(call, false)); }

/// A repeat after a lost reply names a score that the first request has changed.
Answer updateTogijoScoreData(Call& call) {
  const std::string day = dayOfMatch(call, true);
  const json rows = ownScore(call, day);
  const int64_t stored = rows.empty() ? 0 : rows[0].at("score").get<int64_t>();
  // If 100 is stored and a request names 100 and adds 30, the score becomes 130. The same request
  // again finds 130 and stops here.
  if (stored != call.number("updateBeforeScore")) return "double request error";
  // A closed match no longer holds back the day's prizes, and selectTogijoMyScoreData turns to
  // today.
  call.db.run("UPDATE togijo_match SET is_open = 0 WHERE player_id = ?", call.player);
  return addScore(call, day);
}

// The ranking

/// The scores of the game's characters. They follow from the date and are not stored, so no day up to today is blank.
void addRivals(json& rows, const std::string& day) {
  static const json rivals = seeds::read("arena").at("rivals");
  for (const json& rival : rivals) {
    const seeds::Player& player = seeds::player(rival.at("by"));
    // The text names character, day and purpose, so "plays" and "form" are separate rolls and each
    // day has its own.
    const auto roll = [&](const char* what) {
      return seeds::roll(fmt::format("{} arena {} {}", player.key, day, what));
    };
    if (!rival.value("daily", false) && roll("plays") < 1.0 / 3) continue;
    // The form scales the score to between 70 and 130 percent; a roll of 0.5 leaves 1000 at 1000.
    rows.push_back({{"player_id", player.publicId},
                    {"player_name", player.name},
                    {"score", int64_t(rival.at("score").get<double>() * (0.7 + 0.6 * roll("form")))},
                    {"display_date", day}});
  }
}

// The sort is stable, so equal scores keep the database's order, earliest update first, with
// characters after players.
void sortByScore(json& rows) {
  std::stable_sort(rows.begin(), rows.end(), [](const json& a, const json& b) { return a["score"] > b["score"]; });
}

// The limit applies to stored scores only, as the characters are added afterwards.
const std::string bestFirst = "ORDER BY score DESC, update_dt LIMIT 100";

Answer selectTogijoScoreData(Call& call) {
  // The value is clamped before it is narrowed to int. 0 is today and negative shifts go back; a
  // day to come gets no characters.
  const int shift = int(std::clamp<int64_t>(call.number("date_shift"), -100000, 100000));
  const std::string day = dayOf(call.now.plusDays(shift));
  json rows = call.db.rows(selectScores + bestFirst, day);
  if (shift <= 0) addRivals(rows, day);
  sortByScore(rows);
  return rows;
}

/// By the ranks that the screen shows: the banned take none, and equal scores share one.
void mailPrizes(Call& call, const std::string& day) {
  static constexpr int64_t stones[] = {15, 10, 5};
  json rows = call.db.rows(
      selectScores + "AND NOT EXISTS(SELECT 1 FROM ban WHERE kani_player_id = substr(s.player_id, 1, 7)) " + bestFirst,
      day);
  addRivals(rows, day);
  sortByScore(rows);
  size_t rank = 0;
  json scoreBefore;
  for (const json& row : rows) {
    // The first row gets rank 1, because scoreBefore starts as null and differs from any score.
    // Scores of 900, 900, 700, 500 and 300 give ranks 1, 1, 2 and 3, and the fifth ends the loop
    // at 4.
    if (std::exchange(scoreBefore, row["score"]) != row["score"] && ++rank > std::size(stones)) break;
    const auto player = players::fullId(call.db, row["player_id"]);
    // The rank is already counted here, so characters hold their ranks without a prize.
    if (!player || seeds::isSeeded(*player)) continue;
    mailbox::grantStonesOnce(call, *player, "togijo " + day, fmt::format("闘技場ランキング　{}位報酬", rank),
                             stones[rank - 1]);
  }
}

const mailbox::Delivery prizes([](Call& call) {
  // A match begun at 23:50 and never settled holds its day back until 00:50, unless the player
  // begins another on the new day. DELETE with RETURNING takes a day off the list in the statement
  // that reads it, so a later delivery does not find it again.
  constexpr int longestMatch = 3600;
  // A match that began before midnight may still change the ranks.
  const json days = call.db.rows(R"sql(
      DELETE FROM togijo_open_day AS day
      WHERE display_date < ? AND NOT EXISTS(
        SELECT 1 FROM togijo_match AS m WHERE m.display_date = day.display_date AND is_open AND begin_dt > ?)
      RETURNING display_date)sql",
                                 dayOf(call.now), call.now.plusSeconds(-longestMatch).text());
  for (const json& day : days) mailPrizes(call, day["display_date"]);
});

// Only the ranking accepts Sender::Anyone: its handler does not use call.player, while each of the
// others does.
const Endpoints endpoints{
    {"Togijo/CreateTogijoData.php", "togijoUpload", createTogijoData},
    {"Togijo/SelectTogijoData_v2.php", "togijoSearch", selectTogijoData},
    {"Togijo/CreateTogijoScoreData.php", "togijoBook", bookMatch},
    {"Togijo/SelectTogijoMyScoreData.php", "togijoMyScore", selectTogijoMyScoreData},
    {"Togijo/UpdateTogijoScoreData.php", "togijoSettle", updateTogijoScoreData},
    {"Togijo/SelectTogijoScoreData_v2.php", "togijoRanking", selectTogijoScoreData, Sender::Anyone},
};

}  // namespace
}  // namespace service
