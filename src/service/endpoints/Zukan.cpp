/*
 * Keeps the counts of each player's dex and serves a ranking by one of them. Uploads write the
 * player's row, the seed adds rows for the players in its file, and a transfer moves a row to a
 * new id. The ranking reads the same table and shows players by kani_player_id, never by the full
 * id.
 */
#include "service/Endpoint.h"
#include "service/Players.h"
#include "service/Seeds.h"

// How far each player's dex is filled: one row a player.

namespace service {
namespace {

// The UPDATE caps the four counts at 2147483647, the largest signed 32-bit integer: 3000000000
// becomes that, 150 stays. The index fits the ranking by collected_charas_num; the other orders
// have to sort.
const Tables tables("zukan", R"sql(
  CREATE TABLE IF NOT EXISTS zukan(
    player_id TEXT PRIMARY KEY, kani_player_id TEXT NOT NULL,
    device_id TEXT, platform TEXT, app_ver TEXT, player_name TEXT,
    found_charas_num INTEGER NOT NULL, collected_charas_num INTEGER NOT NULL,
    get_charas_num INTEGER NOT NULL, get_items_num INTEGER NOT NULL,
    create_dt TEXT, update_dt TEXT) STRICT;
  CREATE INDEX IF NOT EXISTS zukan_ranking ON zukan(collected_charas_num DESC, found_charas_num DESC);
)sql",
                    {Tables::shorten("zukan", {"player_name", "platform", "app_ver"}),
                     R"sql(
  UPDATE zukan SET
    found_charas_num = min(found_charas_num, 2147483647), collected_charas_num = min(collected_charas_num, 2147483647),
    get_charas_num = min(get_charas_num, 2147483647), get_items_num = min(get_items_num, 2147483647))sql"});

const Seed seed("dex", [](Database& db, const json& file, engine::DateTime now) {
  for (const json& entry : file) {
    const seeds::Player& player = seeds::player(entry.at("by"));
    // OR IGNORE keeps a row that is already there, so seeding again changes nothing for that
    // player. ?6 fills both dates.
    db.run("INSERT OR IGNORE INTO zukan VALUES(?1, ?2, '', '', '', ?3, ?4, ?5, 0, 0, ?6, ?6)", player.id,
           player.publicId, player.name, entry.at("found").get<int64_t>(), entry.at("defeated").get<int64_t>(),
           now.text());
  }
});

// The new id may already have a row. OR REPLACE removes that one in favour of the moved row, where
// a plain UPDATE would fail on the primary key. The short id follows from the long one, so both
// change together.
const Transfer transfer(
    "UPDATE OR REPLACE zukan SET player_id = ?2, kani_player_id = substr(?2, 1, 7) WHERE player_id = ?1");

Answer createZukanData(Call& call) {
  auto row = call.take({"platform", "app_ver", "player_name"});
  for (const char* count : {"found_charas_num", "collected_charas_num", "get_charas_num", "get_items_num"})
    row[count] = call.count(count);
  row["player_id"] = call.player;
  // Worked out from the caller's own id, not taken from the upload.
  row["kani_player_id"] = players::publicId(call.player);
  row["device_id"] = call.device;
  row["update_dt"] = call.now.text();
  call.db.save("zukan", "player_id", row);
  call.db.run("UPDATE zukan SET create_dt = update_dt WHERE player_id = ? AND create_dt IS NULL", call.player);
  return "success";
}

/// The field "order" chooses among these; its own text never gets into a statement.
const char* orderColumn(const std::string& order) {
  for (const char* column : {"collected_charas_num", "found_charas_num", "get_charas_num", "get_items_num"})
    if (order == column) return column;
  throw BadRequest("unknown order");
}

/// The best hundred.
Answer selectZukanData(Call& call) {
  // Equal counts are ordered by found_charas_num, then by rowid, so the order is the same on each
  // call. An unknown order throws before the statement runs. The empty device_id keeps the field
  // in the answer without giving out the device.
  return call.db.rows(fmt::format(R"sql(
      SELECT '' AS device_id, platform, app_ver, kani_player_id, player_name, collected_charas_num, found_charas_num,
        get_charas_num, get_items_num, create_dt, update_dt
      FROM zukan ORDER BY {} DESC, found_charas_num DESC, rowid LIMIT 100)sql",
                                  orderColumn(call.text("order"))));
}

const Endpoints endpoints{
    {"Zukan/SelectZukanData_v2.php", "zukanRead", selectZukanData},
    {"Zukan/CreateZukanData.php", "zukanUpload", createZukanData},
};

}  // namespace
}  // namespace service
