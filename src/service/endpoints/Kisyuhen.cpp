#include <openssl/evp.h>

#include "engine/device/Secure.h"
#include "service/BackendTable.h"
#include "service/Players.h"

// Device transfer. The old player saves a record of the backend table "BackupData" with a password. The new player
// shows the password to read the record, then to claim it, and reports with the move that his save is rebuilt.

namespace service {
namespace {

const Tables tables("kisyuhen", R"sql(
  CREATE TABLE IF NOT EXISTS backup_passwords(player_id TEXT PRIMARY KEY, digest TEXT NOT NULL UNIQUE) STRICT;
  CREATE TABLE IF NOT EXISTS backup_guesses(device TEXT NOT NULL, create_dt TEXT NOT NULL) STRICT;
  CREATE TABLE IF NOT EXISTS transfers(
    old_player_id TEXT PRIMARY KEY, new_player_id TEXT NOT NULL, finished INTEGER NOT NULL DEFAULT 0,
    create_dt TEXT NOT NULL) STRICT;
  CREATE INDEX IF NOT EXISTS transfers_to ON transfers(new_player_id);
)sql");

constexpr size_t passwordLength = 16;
constexpr int64_t guessesAnHour = 10;

/// The passwords are drawn at random, with 72 bits, so a fast digest without a salt is enough.
std::string digestOf(const std::string& password) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  if (EVP_Digest(password.data(), password.size(), digest, &length, EVP_sha256(), nullptr) != 1)
    throw std::runtime_error("no digest");
  return engine::secure::toHex({reinterpret_cast<char*>(digest), length});
}

/// The password never reaches the record.
void takePassword(Call& call, const std::string& owner, json& changes) {
  const json password = changes.value("Password", json());
  if (!password.is_string() || password.get<std::string>().size() != passwordLength)
    throw BadRequest("a backup needs a new password");
  changes.erase("Password");
  call.db.save("backup_passwords", "player_id", {{"player_id", owner}, {"digest", digestOf(password)}});
}

const BackendTable backups("BackupData", takePassword);

/// The columns of a player's backup, as a list of one row or of none.
json backupOf(Database& db, const std::string& player) {
  json rows = json::array();
  const auto columns = db.value<std::string>(
      "SELECT columns FROM backend WHERE name = 'BackupData' AND owner = ? ORDER BY id LIMIT 1", player);
  if (columns) rows.push_back(json::parse(*columns));
  return rows;
}

bool hasGuessedTooOften(Call& call) {
  call.db.run("DELETE FROM backup_guesses WHERE create_dt <= ?", call.now.plusSeconds(-3600).text());
  return call.db.value<int64_t>("SELECT count(*) FROM backup_guesses WHERE device = ?", call.device) >= guessesAnHour;
}

/// Whose backup the call's password opens. Callers must answer a wrong one, not raise an error: that would take back
/// the count of guesses.
std::optional<std::string> passwordOwner(Call& call) {
  const auto owner = call.db.value<std::string>("SELECT player_id FROM backup_passwords WHERE digest = ?",
                                                digestOf(call.text("password")));
  if (!owner) call.db.run("INSERT INTO backup_guesses VALUES(?, ?)", call.device, call.now.text());
  return owner;
}

/// Who has claimed that player's backup, and not reported the move yet.
std::optional<std::string> unfinishedClaimant(Database& db, const std::string& oldPlayer) {
  return db.value<std::string>("SELECT new_player_id FROM transfers WHERE old_player_id = ? AND NOT finished",
                               oldPlayer);
}

/// His save goes on elsewhere.
void block(Database& db, const std::string& player) {
  db.run(
      "UPDATE backend SET columns = json_set(columns, '$.Limit', json('true')) WHERE name = 'UserData' AND owner = ?",
      player);
  db.run("UPDATE user_data SET restored_flg = 1 WHERE player_id = ?", player);
  players::markMoved(db, player);
}

Answer findBackup(Call& call) {
  if (hasGuessedTooOften(call)) return "limit";
  const auto owner = passwordOwner(call);
  if (!owner) return json::array();
  json rows = backupOf(call.db, *owner);
  for (json& row : rows) row["UsedFlg"] = players::hasMoved(call.db, *owner) && !unfinishedClaimant(call.db, *owner);
  return rows;
}

/// Marks the backup used, blocks the old player and allows the move. A repeat by the same player succeeds.
///
/// Until the move is reported, another player can claim it too, since the first may have lost his data folder. If he
/// hasn't, he may have rebuilt the save already, so he is blocked in his turn.
Answer claimBackup(Call& call) {
  if (hasGuessedTooOften(call)) return "limit";
  const auto owner = passwordOwner(call);
  if (!owner || *owner == call.player || backupOf(call.db, *owner).empty()) return "none";
  const auto claimant = unfinishedClaimant(call.db, *owner);
  if (claimant == call.player) return "success";
  if (players::hasMoved(call.db, *owner) && !claimant) return "used";

  call.db.run(R"sql(
      UPDATE backend SET columns = json_set(columns, '$.UsedFlg', json('true'), '$.RecoverDate', ?, '$.NewPlayerID', ?)
      WHERE name = 'BackupData' AND owner = ?)sql",
              call.now.text("yyyy/MM/dd"), call.player, *owner);
  block(call.db, claimant.value_or(*owner));
  call.db.run("INSERT OR REPLACE INTO transfers(old_player_id, new_player_id, create_dt) VALUES(?, ?, ?)", *owner,
              call.player, call.now.text());
  return "success";
}

/// For a game that was ended between the claim and the move.
Answer findUnfinished(Call& call) {
  const auto oldPlayer = call.db.value<std::string>(
      "SELECT old_player_id FROM transfers WHERE new_player_id = ? AND NOT finished ORDER BY rowid", call.player);
  return oldPlayer ? backupOf(call.db, *oldPlayer) : json::array();
}

Answer move(Call& call) {
  const std::string oldPlayer = call.text("old_player_id");
  const auto claimant =
      call.db.value<std::string>("SELECT new_player_id FROM transfers WHERE old_player_id = ?", oldPlayer);
  if (claimant != call.player || call.text("new_player_id") != call.player)
    throw BadRequest("the sender has not claimed that backup");
  if (unfinishedClaimant(call.db, oldPlayer)) {
    Transfer::run(call.db, oldPlayer, call.player);
    call.db.run("UPDATE transfers SET finished = 1 WHERE old_player_id = ?", oldPlayer);
  }
  return "success";
}

const Endpoints endpoints{
    {"Kisyuhen/FindBackup.php", "transfer", findBackup},
    {"Kisyuhen/ClaimBackup.php", "transfer", claimBackup},
    {"Kisyuhen/FindUnfinished.php", "transfer", findUnfinished},
    {"Kisyuhen/KisyuhenAnyData_v3.php", "transfer", move},
};

}  // namespace
}  // namespace service
