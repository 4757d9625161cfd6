/*
 * Takes stages from requests into `stage` and `stage_body` and moves them between private and
 * published by `toukou_flg`. Only an unpublished stage can be saved over or deleted. Publishing
 * stamps the time, lifts the stage to the top and counts towards the day's limit; withdrawing
 * opens the stage to changes again. The endpoints check the author first or have him in the
 * statement's condition. Of the `stages` functions at the end only `save` checks the author, so
 * callers of the others must have done so.
 */
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "service/Stages.h"

// Players' stages: saving, publishing and withdrawing. Only a stage's author changes it.

namespace service {
namespace {

// Genres run from 0 to `lastGenre`, where 0 stands for none given yet.
constexpr int64_t mostStages = 70, mostPublishedPerDay = 5, lastGenre = 6;

// "stage" is narrow because the lists scan it; the long texts are in "stage_body". "lifted" orders stages by their last
// comment. "stage_toukou" remembers a day's publications, also those that were withdrawn.
const Tables tables("stage", R"sql(
  CREATE TABLE IF NOT EXISTS stage(
    id INTEGER PRIMARY KEY AUTOINCREMENT, stage_id TEXT NOT NULL UNIQUE, kani_stage_id TEXT NOT NULL UNIQUE,
    player_id TEXT NOT NULL, player_name TEXT NOT NULL, stage_name TEXT NOT NULL, kind INTEGER NOT NULL,
    create_dt TEXT NOT NULL, update_dt TEXT NOT NULL, toukou_flg INTEGER NOT NULL DEFAULT 0,
    toukou_dt TEXT NOT NULL DEFAULT '', lifted INTEGER NOT NULL DEFAULT 0, is_seed INTEGER NOT NULL DEFAULT 0,
    fav_num INTEGER NOT NULL DEFAULT 0, good_cnt INTEGER NOT NULL DEFAULT 0, bad_cnt INTEGER NOT NULL DEFAULT 0,
    clear_user_num INTEGER NOT NULL DEFAULT 0) STRICT;
  CREATE INDEX IF NOT EXISTS stage_author ON stage(player_id);
  CREATE INDEX IF NOT EXISTS stage_lifted ON stage(lifted);
  CREATE INDEX IF NOT EXISTS stage_published ON stage(toukou_dt);
  CREATE TABLE IF NOT EXISTS stage_body(
    stage_id TEXT PRIMARY KEY, stage_version INTEGER NOT NULL, stage_setsumei TEXT NOT NULL,
    stage_chara_type TEXT NOT NULL, stage_soubi_type TEXT NOT NULL, life_num INTEGER NOT NULL,
    life_max_num INTEGER NOT NULL, stage_bg_type TEXT NOT NULL, stage_bgm_type TEXT NOT NULL,
    camera_distance TEXT NOT NULL, thumbnail_id_data TEXT NOT NULL, thumbnail_pos_data TEXT NOT NULL,
    id_data TEXT NOT NULL, pos_data TEXT NOT NULL, detail_data TEXT NOT NULL) STRICT;
  CREATE TABLE IF NOT EXISTS stage_toukou(
    player_id TEXT NOT NULL, day TEXT NOT NULL, count INTEGER NOT NULL, PRIMARY KEY(player_id, day)) STRICT;
)sql");

const Transfer transferStages("UPDATE stage SET player_id = ?2 WHERE player_id = ?1");
// Where both players published on the same day, the new player's own count stays and the old row
// isn't moved.
const Transfer transferPublications("UPDATE OR IGNORE stage_toukou SET player_id = ?2 WHERE player_id = ?1");

using Fields = std::map<std::string, std::string>;

// A missing field counts as empty text. The limit is in bytes, not in characters.
std::string textOf(const Fields& fields, const std::string& name, size_t mostBytes) {
  const auto found = fields.find(name);
  const std::string text = found == fields.end() ? "" : found->second;
  if (text.size() > mostBytes || !engine::text::isUtf8(text)) throw BadRequest(name + " is too long, or no text");
  return text;
}

/// A number that does not fit the game's records would make every list with this stage unreadable.
int64_t numberOf(const Fields& fields, const std::string& name, int64_t highest = INT32_MAX) {
  // Twenty bytes are enough for any 64-bit number, a sign and 19 digits.
  const auto number = engine::numbers::readLong(textOf(fields, name, 20));
  if (!number || *number < 0 || *number > highest) throw BadRequest(name + " is out of range");
  return *number;
}

constexpr size_t longestObjects = 500'000;
// Used twice: the endpoint for saving passes it along as its long fields, and `bodyOf` checks the
// same limits. A new long column has to be added here.
const RequestForm::LongFields objectLists{
    {"id_data", longestObjects}, {"pos_data", longestObjects}, {"detail_data", longestObjects}};

// Fills every column of `stage_body` except `stage_id`, which `stages::save` adds. No column there
// may be null, so a new one needs a value here too. The first bad field throws.
Database::Row bodyOf(const Fields& fields) {
  constexpr size_t setting = 32, description = 4000, thumbnail = 16'000;
  Database::Row body;
  for (const char* name : {"stage_version", "life_num", "life_max_num"}) body[name] = numberOf(fields, name);
  for (const char* name :
       {"stage_chara_type", "stage_soubi_type", "stage_bg_type", "stage_bgm_type", "camera_distance"})
    body[name] = textOf(fields, name, setting);
  body["stage_setsumei"] = textOf(fields, "stage_setsumei", description);
  for (const char* name : {"thumbnail_id_data", "thumbnail_pos_data"}) body[name] = textOf(fields, name, thumbnail);
  for (const auto& [name, longest] : objectLists) body[name] = textOf(fields, name, longest);
  return body;
}

/// Nothing unless the request's stage is the sender's.
std::optional<bool> isOwnStagePublished(Call& call) {
  // Another player's stage and one that doesn't exist both give nothing, so callers can't tell
  // them apart.
  const auto flag = call.db.value<int64_t>("SELECT toukou_flg FROM stage WHERE stage_id = ? AND player_id = ?",
                                           call.text("stage_id"), call.player);
  return flag ? std::optional(*flag == 1) : std::nullopt;
}

Answer deleteStage(Call& call) {
  // An empty optional also differs from `false`, so only the player's own, unpublished stage gets
  // past this line.
  if (isOwnStagePublished(call) != false) return "error";
  // Scores and comments aren't in this list because withdrawing a stage removes them, while its
  // favourites and ratings last until here.
  for (const std::string table : {"stage", "stage_body", "stage_fav", "stage_rating"})
    call.db.run("DELETE FROM " + table + " WHERE stage_id = ?", call.text("stage_id"));
  return "success";
}

Answer saveStage(Call& call) {
  if (call.text("mode") == "D") return deleteStage(call);
  // The stage being saved is left out of the count, so a player with 70 stages can still save over
  // each of them but can't add another. A count always returns a row, so the result can be
  // dereferenced.
  const auto others = call.db.value<int64_t>("SELECT count(*) FROM stage WHERE player_id = ? AND stage_id <> ?",
                                             call.player, call.text("stage_id"));
  if (*others >= mostStages) return "many";
  return stages::save(call.db, stages::senderOf(call), call.fields, call.now) ? "success" : "error";
}

std::string dayOf(const Call& call) { return call.now.text().substr(0, 10); }

// No row for today counts as 0. After five publications the answer is no.
bool mayPublishToday(Call& call) {
  return call.db
             .value<int64_t>("SELECT count FROM stage_toukou WHERE player_id = ? AND day = ?", call.player, dayOf(call))
             .value_or(0) < mostPublishedPerDay;
}

// Only asks and reserves nothing, which is why `publishStage` checks again.
Answer checkPublishing(Call& call) { return mayPublishToday(call) ? "success" : "many"; }

Answer publishStage(Call& call) {
  const auto isPublished = isOwnStagePublished(call);
  if (!isPublished.has_value()) return "error";
  // Comes before the limit, so a repeated request neither counts as another publication nor gets
  // "many".
  if (*isPublished) return "success";  // the first reply was lost
  if (!mayPublishToday(call)) return "many";
  // Counts of other days are no longer needed, so a player keeps just today's row.
  call.db.run("DELETE FROM stage_toukou WHERE player_id = ? AND day <> ?", call.player, dayOf(call));
  call.db.run("INSERT INTO stage_toukou VALUES(?, ?, 1) ON CONFLICT DO UPDATE SET count = count + 1", call.player,
              dayOf(call));
  stages::publish(call.db, call.text("stage_id"), call.now);
  return "success";
}

/// The comments and the ranking go; ratings and favourites stay.
Answer withdrawStage(Call& call) {
  // Whether the stage is published doesn't matter here, so a repeated withdrawal succeeds too.
  if (!isOwnStagePublished(call).has_value()) return "error";
  const std::string stageId = call.text("stage_id");
  call.db.run("UPDATE stage SET toukou_flg = 0, toukou_dt = '' WHERE stage_id = ?", stageId);
  call.db.run("DELETE FROM stage_score WHERE stage_id = ?", stageId);
  stages::deleteComments(call.db, stageId);
  // Has to follow the deletion of the scores, so that `clear_user_num` drops to 0.
  stages::recount(call.db, stageId);
  return "success";
}

/// A genre is given once; sending the same one again is a retry.
Answer updateGenre(Call& call) {
  // A stage of genre 0 takes genre 3. Sending 3 again still matches the row, and SQLite counts it
  // as changed, so the answer is "success"; sending 4 afterwards matches nothing and gives
  // "error".
  const int changed =
      call.db.run("UPDATE stage SET kind = ?1 WHERE stage_id = ?2 AND player_id = ?3 AND kind IN (0, ?1)",
                  numberOf(call.fields, "kind", lastGenre), call.text("stage_id"), call.player);
  return changed ? "success" : "error";
}

const Endpoints endpoints{
    {"Stage/SaveStageData_v2.php", "stageSave", saveStage, Sender::Player, objectLists},
    {"Stage/CheckToukouStageData.php", "stagePublishCheck", checkPublishing},
    {"Stage/ToukouStageData.php", "stagePublish", publishStage},
    {"Stage/ToukouCancel.php", "stageWithdraw", withdrawStage},
    {"Stage/UpdateStageKind.php", "stageGenre", updateGenre},
};

}  // namespace

stages::Author stages::senderOf(const Call& call) { return {call.player, call.text("player_name")}; }

// Creates the stage or saves over it, and returns false without writing anything if the author may
// not.
bool stages::save(Database& db, const Author& author, const Fields& fields, engine::DateTime now) {
  constexpr size_t longestId = 30, publicIdLength = 10, longestName = 300;
  const std::string stageId = textOf(fields, "stage_id", longestId);
  // Accepts visible ASCII characters only, so no spaces and no control characters.
  const auto isPlain = [](unsigned char c) { return c > ' ' && c < 127; };
  if (stageId.empty() || !std::ranges::all_of(stageId, isPlain)) throw BadRequest("stage_id is no id");
  // Read before the first statement, so a bad field throws while nothing has been written yet.
  Database::Row body = bodyOf(fields);
  // A new id is inserted. A known one is updated only for its author and while unpublished. The
  // last clause covers a different id with the same first ten characters, which would clash in
  // `kani_stage_id`. Where neither an insert nor an update happens, no row counts as changed.
  const int changed =
      db.run(R"sql(
      INSERT INTO stage(stage_id, kani_stage_id, player_id, player_name, stage_name, kind, create_dt, update_dt)
        VALUES(?1, ?2, ?3, ?4, ?5, ?6, ?7, ?7)
      ON CONFLICT(stage_id) DO UPDATE SET player_name = ?4, stage_name = ?5, kind = ?6, update_dt = ?7
        WHERE player_id = ?3 AND NOT toukou_flg
      ON CONFLICT DO NOTHING)sql",
             stageId, stageId.substr(0, publicIdLength), author.id, author.name,
             textOf(fields, "stage_name", longestName), numberOf(fields, "kind", lastGenre), now.text());
  // Must stay ahead of the next save, which checks no author and would overwrite the body of
  // someone else's or a published stage.
  if (!changed) return false;
  body["stage_id"] = stageId;
  db.save("stage_body", "stage_id", body);
  return true;
}

void stages::publish(Database& db, const std::string& stageId, engine::DateTime now) {
  db.run("UPDATE stage SET toukou_flg = 1, toukou_dt = ? WHERE stage_id = ?", now.text(), stageId);
  lift(db, stageId);
}

// A stage that doesn't exist gives an empty optional, which isn't equal to 1, and so counts as
// unpublished.
bool stages::isPublished(Database& db, const std::string& stageId) {
  return db.value<int64_t>("SELECT toukou_flg FROM stage WHERE stage_id = ?", stageId) == 1;
}

// Puts the stage above all others: if the highest value is 41, it gets 42.
void stages::lift(Database& db, const std::string& stageId) {
  db.run("UPDATE stage SET lifted = 1 + (SELECT max(lifted) FROM stage) WHERE stage_id = ?", stageId);
}

// Call this after rows of a stage's favourites, ratings or scores change. It counts them anew, so
// repeating it does no harm.
void stages::recount(Database& db, const std::string& stageId) {
  db.run(R"sql(
      UPDATE stage SET
        fav_num = (SELECT count(*) FROM stage_fav WHERE stage_id = ?1),
        good_cnt = (SELECT count(*) FROM stage_rating WHERE stage_id = ?1 AND goodbad = 'g'),
        bad_cnt = (SELECT count(*) FROM stage_rating WHERE stage_id = ?1 AND goodbad = 'b'),
        clear_user_num = (SELECT count(*) FROM stage_score WHERE stage_id = ?1)
      WHERE stage_id = ?1)sql",
         stageId);
}

}  // namespace service
