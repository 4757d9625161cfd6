/*
 * Stores friendships and the requests that lead to them, and lists players along with how the
 * caller stands to each. A friendship is two rows, one in each direction, while a request is one
 * row from the asking player_id to the asked friend_id. changeRelation handles asking, approving,
 * rejecting and ending, and befriend is the one place that makes friendships. Opening the list of
 * friends or of requests first runs friends::welcome, which gives a new player his first friends
 * and requests once.
 */
#include "engine/Strings.h"
#include "service/Friends.h"
#include "service/Players.h"
#include "service/Seeds.h"

// Friend requests and friendships. A request is pending ("sinsei") or rejected ("kyakka"); an approval replaces it by
// a friendship.

namespace service {
namespace {

const Tables tables("friend", R"sql(
  CREATE TABLE IF NOT EXISTS friend(
    player_id TEXT NOT NULL, friend_id TEXT NOT NULL, PRIMARY KEY (player_id, friend_id)) STRICT;
  CREATE TABLE IF NOT EXISTS friend_request(
    player_id TEXT NOT NULL, friend_id TEXT NOT NULL, status TEXT NOT NULL, PRIMARY KEY (player_id, friend_id)) STRICT;
  CREATE INDEX IF NOT EXISTS friend_request_to ON friend_request(friend_id);
  CREATE TABLE IF NOT EXISTS greeter(player_id TEXT PRIMARY KEY, only_asks INTEGER NOT NULL) STRICT;
  CREATE TABLE IF NOT EXISTS greeted(player_id TEXT PRIMARY KEY) STRICT;
)sql");

// The deletes stand first because the two ids become one: a row from the old player to the new one
// would turn into a friendship with himself. OR REPLACE merges the rows when both had the same
// friend.
const Transfer transfers[] = {
    Transfer("DELETE FROM friend WHERE player_id IN (?1, ?2) AND friend_id IN (?1, ?2)"),
    Transfer("DELETE FROM friend_request WHERE player_id IN (?1, ?2) AND friend_id IN (?1, ?2)"),
    Transfer("UPDATE OR REPLACE friend SET player_id = ?2 WHERE player_id = ?1"),
    Transfer("UPDATE OR REPLACE friend SET friend_id = ?2 WHERE friend_id = ?1"),
    Transfer("UPDATE OR REPLACE friend_request SET player_id = ?2 WHERE player_id = ?1"),
    Transfer("UPDATE OR REPLACE friend_request SET friend_id = ?2 WHERE friend_id = ?1"),
    Transfer("UPDATE OR REPLACE greeted SET player_id = ?2 WHERE player_id = ?1"),
};

const Seed greeters("greeters", [](Database& db, const json& file, engine::DateTime) {
  // The number is only_asks: welcome befriends those with 0 at once and files a request from those
  // with 1.
  for (const json& key : file.at("friends")) db.run("INSERT INTO greeter VALUES(?, 0)", seeds::player(key).id);
  for (const json& key : file.at("requests")) db.run("INSERT INTO greeter VALUES(?, 1)", seeds::player(key).id);
});

/// Others can make these lists longer than anyone reads. The newest stay.
constexpr int64_t mostListed = 300;

/// The profiles `p` as the player ?1 sees them; a condition follows.
const std::string selectPlayers = R"sql(
    SELECT substr(p.player_id, 1, 7) AS friend_kani_player_id, icon_id, icon_name, icon_path, sprite_index, icon_type,
           profile, player_name,
           coalesce((SELECT 'kyoka' FROM friend WHERE player_id = ?1 AND friend_id = p.player_id),
                    (SELECT status FROM friend_request WHERE player_id = ?1 AND friend_id = p.player_id),
                    '') AS sinsei_status
    FROM profile p JOIN icon USING (icon_id) WHERE )sql";

// Removes requests in both directions, rejected ones too, so none outlives the approval. Calling
// it for two friends changes nothing in their friendship.
void befriend(Database& db, const std::string& player, const std::string& other) {
  db.run("DELETE FROM friend_request WHERE player_id IN (?1, ?2) AND friend_id IN (?1, ?2)", player, other);
  db.run("INSERT OR IGNORE INTO friend VALUES(?1, ?2), (?2, ?1)", player, other);
}

Answer selectFriends(Call& call) {
  friends::welcome(call.db, call.player);
  // The inner query picks the newest 300 friendships by rowid, and only then are they sorted by
  // name. An empty search_name matches every name, since instr finds an empty text at position 1.
  return call.db.rows(selectPlayers + R"sql(
      p.player_id IN (
        SELECT friend_id FROM friend AS f JOIN profile AS other ON other.player_id = friend_id
        WHERE f.player_id = ?1 AND instr(player_name, ?2) ORDER BY f.rowid DESC LIMIT ?3)
      ORDER BY player_name)sql",
                      call.player, call.text("search_name"), mostListed);
}

Answer selectRequests(Call& call) {
  friends::welcome(call.db, call.player);
  // Here the caller is the friend_id, the one who was asked. Requests he has rejected keep their
  // row but are not listed.
  return call.db.rows(selectPlayers + R"sql(
      p.player_id IN (
        SELECT player_id FROM friend_request AS r JOIN profile USING (player_id)
        WHERE friend_id = ?1 AND status = 'sinsei' ORDER BY r.rowid DESC LIMIT ?2)
      ORDER BY player_name)sql",
                      call.player, mostListed);
}

Answer selectCandidates(Call& call) {
  const std::string mode = call.text("mode");
  // An id belongs to one player at most, so this needs no page. Unlike the other modes it can also
  // return the caller himself.
  if (mode == "S_ID")
    return call.db.rows(selectPlayers + "p.player_id = (SELECT player_id FROM players WHERE kani_player_id = ?2)",
                        call.player, call.text("search_id"));

  const auto [limit, offset] = call.window();
  // Takes ?1 to ?3, so a condition put before it must use ?4 for a value of its own.
  const std::string page = " AND p.player_id <> ?1 ORDER BY update_dt DESC LIMIT ?2 OFFSET ?3";
  if (mode == "S")
    return call.db.rows(selectPlayers + "instr(player_name, ?4)" + page, call.player, limit, offset,
                        call.text("search_name"));
  // Leaves out friends, but not players with an open request; sinsei_status tells those apart.
  if (mode.empty())
    return call.db.rows(selectPlayers + "p.player_id NOT IN (SELECT friend_id FROM friend WHERE player_id = ?1)" + page,
                        call.player, limit, offset);
  if (mode != "Near") throw BadRequest("unknown mode");

  // The ids travel as one JSON text, so any number of them fits in a single placeholder: "a,b"
  // becomes ["a","b"], which json_each turns back into rows.
  const json ids = engine::text::split(call.text("field_kani_player_id_array"), ',');
  const json near = call.db.rows(
      selectPlayers +
          "p.player_id IN (SELECT player_id FROM players WHERE kani_player_id IN (SELECT value FROM json_each(?4)))" +
          page,
      call.player, limit, offset, Answer(ids).text());
  return near.empty() ? Answer("NearNonPlayer") : Answer(near);
}

// An empty text means that there is no request in this direction.
std::string requestStatus(Database& db, const std::string& from, const std::string& to) {
  return db.value<std::string>("SELECT status FROM friend_request WHERE player_id = ? AND friend_id = ?", from, to)
      .value_or("");
}

/// A repeat of a change whose reply was lost succeeds. "changed": the other player was faster.
Answer changeRelation(Call& call) {
  Database& db = call.db;
  const auto other = players::fullId(db, call.text("friend_player_id"));
  if (!other || *other == call.player) return "error";
  const std::string mode = call.text("mode"), status = call.text("sinsei_status");
  const bool areFriends = friends::areFriends(db, call.player, *other);

  if (mode == "I" && status == "sinsei") {
    // A rejected request keeps its row, and that row stops the same player from asking again.
    if (requestStatus(db, call.player, *other) == "kyakka") return "changed";
    // Seeded players are befriended at once, without a request that someone would have to approve.
    if (seeds::isSeeded(*other))
      befriend(db, call.player, *other);
    else if (!areFriends)
      db.run("INSERT OR IGNORE INTO friend_request VALUES(?, ?, 'sinsei')", call.player, *other);
  } else if (mode == "U" && status == "syounin") {
    // Two friends pass, so a repeated approval succeeds. Otherwise the other player's request must
    // still be pending; one that was rejected can't be approved any more.
    if (!areFriends && requestStatus(db, *other, call.player) != "sinsei") return "changed";
    befriend(db, call.player, *other);
  } else if (mode == "U" && status == "kyakka") {
    // Also matches a request that is already rejected, so a repeat succeeds. Once an approval has
    // removed the request, no row matches.
    if (!db.run("UPDATE friend_request SET status = 'kyakka' WHERE player_id = ? AND friend_id = ?", *other,
                call.player))
      return "changed";
  } else if (mode == "D") {
    // Takes away both directions and succeeds even if there was no friendship. Requests stay
    // untouched.
    db.run("DELETE FROM friend WHERE player_id IN (?1, ?2) AND friend_id IN (?1, ?2)", call.player, *other);
  } else {
    return "error";
  }
  return "success";
}

const Endpoints endpoints{
    {"Timeline/SelectFriendData_v3.php", "friendRead", selectFriends},
    {"Timeline/SelectFriendSinseiList_v4.php", "friendSearch", selectCandidates},
    {"Timeline/SelectFriendSyouninList_v2.php", "friendSearch", selectRequests},
    {"Timeline/CreateFriendSinseiData_v2.php", "friendWrite", changeRelation},
};

}  // namespace

bool friends::areFriends(Database& db, const std::string& player, const std::string& other) {
  // One direction is enough, because both rows are written and deleted together.
  return !db.rows("SELECT 1 FROM friend WHERE player_id = ? AND friend_id = ?", player, other).empty();
}

void friends::welcome(Database& db, const std::string& player) {
  // The row in greeted is both test and mark: a second call inserts nothing and returns. A player
  // who ends a friendship with a greeter therefore doesn't get it back the next time he opens a
  // list.
  if (!db.run("INSERT OR IGNORE INTO greeted VALUES(?)", player)) return;
  for (const json& greeter : db.rows("SELECT * FROM greeter")) {
    const std::string id = greeter.at("player_id");
    if (greeter.at("only_asks") == 0)
      befriend(db, player, id);
    else
      db.run("INSERT OR IGNORE INTO friend_request VALUES(?, ?, 'sinsei')", id, player);
  }
}

}  // namespace service
