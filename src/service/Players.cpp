/*
 * Records in SQLite which device owns which player, and which players have moved. claim makes the
 * first entry and owns checks it; a move is marked in a table of its own, so the old player's
 * ownership stays and callers have to ask hasMoved as well.
 */
#include "service/Players.h"

#include "service/Endpoint.h"

namespace service::players {

static const Tables tables("players", R"sql(
  CREATE TABLE IF NOT EXISTS players(
    player_id TEXT PRIMARY KEY, kani_player_id TEXT NOT NULL UNIQUE, device TEXT NOT NULL);
  CREATE INDEX IF NOT EXISTS players_of_device ON players(device);
  CREATE TABLE IF NOT EXISTS moved_players(player_id TEXT PRIMARY KEY) STRICT;
  CREATE TABLE IF NOT EXISTS home(device TEXT NOT NULL);
)sql");

// The first seven characters; a shorter id is returned whole.
std::string publicId(const std::string& player) { return player.substr(0, 7); }

std::optional<std::string> fullId(Database& db, const std::string& publicId) {
  return db.value<std::string>("SELECT player_id FROM players WHERE kani_player_id = ?", publicId);
}

bool claim(Database& db, const std::string& player, const std::string& device) {
  if (player.empty() || device.empty()) return false;
  // Ignored when either the id or its public part is taken. If one device has "ABCDEFG1", another
  // that claims "ABCDEFG2" adds no row, and owns then says no.
  db.run("INSERT OR IGNORE INTO players VALUES(?, ?, ?)", player, publicId(player), device);
  return owns(db, player, device);
}

bool owns(Database& db, const std::string& player, const std::string& device) {
  return !db.rows("SELECT 1 FROM players WHERE player_id = ? AND device = ?", player, device).empty();
}

// True as well for a public id that nobody has.
bool mayShow(Database& db, const std::string& publicId, const std::string& device) {
  const json others = db.rows(R"sql(
      SELECT 1 FROM players
      WHERE kani_player_id = ? AND (device <> ? OR player_id IN (SELECT player_id FROM moved_players)))sql",
                              publicId, device);
  return others.empty();
}

void markMoved(Database& db, const std::string& player) {
  db.run("INSERT OR IGNORE INTO moved_players VALUES(?)", player);
}

bool hasMoved(Database& db, const std::string& player) {
  return !db.rows("SELECT 1 FROM moved_players WHERE player_id = ?", player).empty();
}

void moveHome(Database& db, const std::string& device) {
  // Has to run before the old home is deleted, as it reads it. At the first start home is empty
  // and no player changes hands.
  db.run("UPDATE players SET device = ? WHERE device IN (SELECT device FROM home)", device);
  db.run("DELETE FROM home");
  db.run("INSERT INTO home VALUES(?)", device);
}

}  // namespace service::players
