/*
 * Stores posts with their likes and returns them in pages, either those of a player and his
 * friends or those addressed to him. Requests that write enter through change, where the mode
 * chooses between a post, a reply, a deletion, and a like given or taken back; false becomes the
 * answer "error". Replies pass the checks of addReply and then share addPost with plain posts.
 */
#include "engine/Strings.h"
#include "service/Friends.h"
#include "service/Players.h"
#include "service/Seeds.h"

// Short posts between friends, and their likes.

namespace service {
namespace {

const Tables tables("timeline", R"sql(
  CREATE TABLE IF NOT EXISTS timeline(
    id INTEGER PRIMARY KEY, timeline_id TEXT NOT NULL UNIQUE, player_id TEXT NOT NULL, player_name TEXT NOT NULL,
    platform TEXT NOT NULL DEFAULT '', app_ver TEXT NOT NULL DEFAULT '', message TEXT NOT NULL,
    to_timeline_id TEXT NOT NULL DEFAULT '', to_player_id TEXT NOT NULL DEFAULT '', create_dt TEXT NOT NULL) STRICT;
  CREATE INDEX IF NOT EXISTS timeline_by ON timeline(player_id);
  CREATE INDEX IF NOT EXISTS timeline_to ON timeline(to_player_id);
  CREATE TABLE IF NOT EXISTS timeline_love(
    timeline_id TEXT NOT NULL, player_id TEXT NOT NULL, PRIMARY KEY (timeline_id, player_id)) STRICT;
)sql",
                    {Tables::shorten("timeline", {"player_name", "platform", "app_ver"})});

// If both ids like the same post, OR REPLACE drops the row that ?2 already has. Posts need no such
// rule, since their player is not part of a key.
const Transfer transfers[] = {
    Transfer("UPDATE timeline SET player_id = ?2 WHERE player_id = ?1"),
    Transfer("UPDATE timeline SET to_player_id = ?2 WHERE to_player_id = ?1"),
    Transfer("UPDATE OR REPLACE timeline_love SET player_id = ?2 WHERE player_id = ?1"),
};

constexpr size_t idLength = 30;
// The client allows 250, and its word filter makes some words longer.
constexpr int longestMessage = 1000;

const Seed posts("timeline", [](Database& db, const json& file, engine::DateTime now) {
  // Three entries lie 8331, 5554 and 2777 seconds back. Rows are inserted from the oldest on, so
  // their ids rise with time, and selectPage sorts by id.
  constexpr int secondsApart = 2777;
  const auto& everyone = seeds::players();
  // The word "seed" and 26 digits make up the 30 characters of idLength.
  const auto idOf = [](size_t number) { return fmt::format("seed{:026}", number); };
  for (size_t i = 0; i < file.size(); i++) {
    const auto& author = seeds::player(file[i].at("by"));
    // A reply answers the entry just before it, so the first entry cannot be one: file.at(i - 1)
    // would throw.
    const bool isReply = file[i].value("reply", false);
    db.run(R"sql(
        INSERT INTO timeline(timeline_id, player_id, player_name, message, to_timeline_id, to_player_id, create_dt)
        VALUES(?, ?, ?, ?, ?, ?, ?))sql",
           idOf(i), author.id, author.name, seeds::text(file[i].at("text")), isReply ? idOf(i - 1) : "",
           isReply ? seeds::player(file.at(i - 1).at("by")).id : "",
           now.plusSeconds(-secondsApart * int(file.size() - i)).text());
    // Likers are taken in turn from player i on. More likes than players wrap around, and OR
    // IGNORE drops the repeats.
    for (size_t like = 0; like < file[i].value("likes", 0u); like++)
      db.run("INSERT OR IGNORE INTO timeline_love VALUES(?, ?)", idOf(i), everyone[(i + like) % everyone.size()].id);
  }
});

/// A page of the posts that meet a condition on the reader ?1, newest first. Whoever has no profile keeps the name he
/// wrote under, with the first icon.
std::string selectPage(const std::string& condition) {
  // The condition becomes part of the SQL, so it must not hold text from a request. The inner
  // query picks the page before anything is joined; the outer ORDER BY is still needed, because IN
  // gives no order. The left joins keep a post when its author has no profile or the answered post
  // is gone.
  return R"sql(
      SELECT t.timeline_id, '' AS device_id, t.platform, t.app_ver, substr(t.player_id, 1, 7) AS kani_player_id,
             coalesce(author.player_name, t.player_name) AS player_name, t.message,
             (SELECT count(*) FROM timeline_love WHERE timeline_id = t.timeline_id) AS love_cnt,
             EXISTS (SELECT 1 FROM timeline_love WHERE timeline_id = t.timeline_id AND player_id = ?1) AS my_love_flg,
             t.create_dt, t.create_dt AS update_dt, icon.icon_id, icon_path, sprite_index, t.to_timeline_id,
             substr(t.to_player_id, 1, 7) AS to_kani_player_id,
             coalesce(addressee.player_name, answered.player_name, '') AS to_player_name,
             coalesce(answered.message, iif(t.to_timeline_id = '', '', '（削除されました）')) AS to_message
      FROM timeline t
      LEFT JOIN profile author ON author.player_id = t.player_id
      LEFT JOIN icon ON icon.icon_id = coalesce(author.icon_id, '10000')
      LEFT JOIN profile addressee ON addressee.player_id = t.to_player_id
      LEFT JOIN timeline answered ON answered.timeline_id = t.to_timeline_id
      WHERE t.id IN (SELECT id FROM timeline WHERE )sql" +
         condition + " ORDER BY id DESC LIMIT ?2 OFFSET ?3) ORDER BY t.id DESC";
}

Answer selectPosts(Call& call) {
  static const std::map<std::string, std::string> statements{
      {"T", selectPage("player_id IN (SELECT ?1 UNION ALL SELECT friend_id FROM friend WHERE player_id = ?1)")},
      {"R", selectPage("to_player_id = ?1")},
  };
  const auto statement = statements.find(call.text("mode"));
  if (statement == statements.end()) throw BadRequest("unknown mode");
  friends::welcome(call.db, call.player);
  const auto [limit, offset] = call.window();
  return call.db.rows(statement->second, call.player, limit, offset);
}

// Empty when there is no such post.
std::optional<std::string> authorOf(Database& db, const std::string& timelineId) {
  return db.value<std::string>("SELECT player_id FROM timeline WHERE timeline_id = ?", timelineId);
}

// Also false when the id is taken: OR IGNORE then inserts nothing, so a repeated request does not
// post twice.
bool addPost(Call& call, const std::string& toTimelineId, const std::string& toPlayer) {
  const std::string id = call.text("timeline_id"), message = call.text("message");
  if (id.size() != idLength || message.empty() || engine::text::length(message) > longestMessage) return false;
  return call.db.run(R"sql(
      INSERT OR IGNORE INTO timeline(
        timeline_id, player_id, player_name, platform, app_ver, message, to_timeline_id, to_player_id, create_dt)
      VALUES(?, ?, ?, ?, ?, ?, ?, ?, ?))sql",
                     id, call.player, call.text("player_name"), call.text("platform"), call.text("app_ver"), message,
                     toTimelineId, toPlayer, call.now.text());
}

bool addReply(Call& call) {
  const std::string answered = call.text("to_timeline_id");
  const auto addressee = players::fullId(call.db, call.text("to_player_id"));
  // Without a post id the reply goes to the player alone. Otherwise the post must still exist and
  // be the addressee's; the empty result for a deleted post differs from every addressee.
  if (!addressee || (!answered.empty() && authorOf(call.db, answered) != addressee)) return false;
  return addPost(call, answered, *addressee);
}

bool change(Call& call) {
  const std::string mode = call.text("mode"), id = call.text("timeline_id");
  if (mode == "I") return addPost(call, "", "");
  if (mode == "IR") return addReply(call);

  // For an unknown post this is empty, so "D" and "IL" end in false. "DL" does not look at it and
  // succeeds even when there was no like.
  const auto author = authorOf(call.db, id);
  if (mode == "D" && author == call.player) {
    call.db.run("DELETE FROM timeline WHERE timeline_id = ?", id);
    // No foreign key ties likes to posts, so they are removed here. Replies to the post stay.
    call.db.run("DELETE FROM timeline_love WHERE timeline_id = ?", id);
  } else if (mode == "IL" && author) {
    call.db.run("INSERT OR IGNORE INTO timeline_love VALUES(?, ?)", id, call.player);
  } else if (mode == "DL") {
    call.db.run("DELETE FROM timeline_love WHERE timeline_id = ? AND player_id = ?", id, call.player);
  } else {
    return false;
  }
  return true;
}

const Endpoints endpoints{
    {"Timeline/SelectTimelineData_v3.php", "timelineRead", selectPosts},
    {"Timeline/CreateTimelineData_v3.php", "timelineWrite",
     [](Call& call) -> Answer { return change(call) ? "success" : "error"; }},
};

}  // namespace
}  // namespace service
