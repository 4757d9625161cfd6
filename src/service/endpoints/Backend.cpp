#include "online/Refusal.h"
#include "service/BackendTable.h"
#include "service/Endpoint.h"
#include "service/Players.h"

// Backend tables: records with free columns, found by the value of one. Each belongs to a player, and only the device
// that owns the player changes it, or finds it unless its table is for everyone.

namespace service {
namespace {

void checkUserData(Call&, const std::string&, json& changes) {
  for (const char* column : {"Limit", "ForceRestore", "ForceRestoreItemHosei", "ForceRestoreRomNum"})
    if (changes.contains(column)) throw BadRequest(std::string(column) + " is set by the service");
  const auto stones = changes.find("IshiNum");
  if (stones != changes.end() && !(stones->is_number_integer() && *stones >= 0 && *stones <= INT32_MAX))
    throw BadRequest("IshiNum is no count");
}

const BackendTable userData("UserData", checkUserData);
const BackendTable feedback("Goikenbako", nullptr, BackendTable::Readers::Nobody, 5000);

constexpr size_t mostColumns = 100;  // a save has some 25
// A device has one for each player that was begun on it, and the game deletes most of them.
constexpr int64_t mostRecords = 10;

const Tables tables("backend", R"sql(
  CREATE TABLE IF NOT EXISTS backend(
    id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, owner TEXT NOT NULL,
    columns TEXT NOT NULL, created TEXT NOT NULL, updated TEXT NOT NULL) STRICT;
  CREATE INDEX IF NOT EXISTS backend_owner ON backend(name, owner);
  CREATE INDEX IF NOT EXISTS backend_created ON backend(name, created);
)sql");

const BackendTable& tableOf(const Call& call) { return BackendTable::named(call.text("table")); }

/// Times are UTC.
std::string now(const Call& call) { return call.now.plusSeconds(-9 * 3600).text(); }

/// The columns are stored as JSON, and go into the reply as they are.
std::string print(const json& records) {
  std::string list = "[";
  for (const json& row : records) {
    list += fmt::format(R"({}{{"id":{},"created":{},"updated":{},"columns":)", list.size() == 1 ? "" : ",",
                        row["id"].dump(), row["created"].dump(), row["updated"].dump());
    list += row["columns"].get_ref<const std::string&>();
    list += '}';
  }
  list += ']';
  return list;
}

/// Sorts only ids, since whole saves would take time.
template <class... A>
Answer records(Database& db, const std::string& condition, const A&... values) {
  const std::string query = "SELECT id, columns, created, updated FROM (SELECT id AS found FROM backend WHERE " +
                            condition + ") JOIN backend ON id = found";
  return {db.rows(query, values...), print};
}

/// The device's own, by the text in one column; "newest" may be "updated" or "created".
Answer find(Call& call) {
  const BackendTable& table = tableOf(call);
  switch (table.readers) {
    case BackendTable::Readers::Nobody:
      return json::array();
    case BackendTable::Readers::Everyone:
      return records(call.db, "name = ? ORDER BY created DESC, id DESC LIMIT min(?, 1000)", table.name,
                     call.count("limit"));
    case BackendTable::Readers::Owner:
      return records(call.db, R"sql(
          name = ?1 AND owner IN (SELECT player_id FROM players WHERE device = ?2)
          AND EXISTS (SELECT 1 FROM json_each(columns) AS c WHERE c.key = ?3 AND c.value = ?4)
          ORDER BY CASE ?5 WHEN 'updated' THEN updated WHEN 'created' THEN created END DESC,
            CASE ?5 WHEN '' THEN id ELSE -id END
          LIMIT min(?6, 100))sql",
                     table.name, call.device, call.text("column"), call.text("value"), call.text("newest"),
                     call.count("limit"));
  }
  throw std::logic_error("unknown readers");
}

/// The record that the call names, if the sender may change it.
json ownRecord(Call& call) {
  const json rows = call.db.rows(R"sql(
      SELECT owner, columns FROM backend
      WHERE id = ? AND name = ? AND owner IN (SELECT player_id FROM players WHERE device = ?))sql",
                                 call.number("id"), tableOf(call).name, call.device);
  if (rows.empty()) throw BadRequest("no such record of this device");
  json columns = json::parse(rows[0]["columns"].get<std::string>());
  if (columns.value("Limit", json()) == true || players::hasMoved(call.db, rows[0]["owner"]))
    throw Refusal("a limited player", refusal::moved);
  return columns;
}

/// Columns are texts, numbers and flags. Copying and printing nested ones would recurse as deep as they are.
void parseColumns(Call& call) {
  call.parsed = json::parse(call.text("columns"), nullptr, false);
  if (!call.parsed.is_object()) throw BadRequest("columns are no object");
  if (std::ranges::any_of(call.parsed, [](const json& value) { return value.is_structured(); }))
    throw BadRequest("columns are nested");
}

/// The oldest record of a player who has moved away makes room, or else that of one who has no save left. Until a move
/// is finished, the backup is all that the player has.
void makeRoom(Call& call, const BackendTable& table) {
  if (table.readers != BackendTable::Readers::Owner) return;
  const json records = call.db.rows(R"sql(
      SELECT id,
        owner IN (SELECT player_id FROM moved_players)
          AND owner NOT IN (SELECT old_player_id FROM transfers WHERE NOT finished) AS has_moved,
        NOT EXISTS (SELECT 1 FROM backend AS save WHERE save.name = 'UserData' AND save.owner = record.owner) AS is_gone
      FROM backend AS record WHERE name = ? AND owner IN (SELECT player_id FROM players WHERE device = ?)
      ORDER BY has_moved DESC, is_gone DESC, updated, id)sql",
                                    table.name, call.device);
  if (int64_t(records.size()) < mostRecords) return;
  if (records[0]["has_moved"] == 0 && records[0]["is_gone"] == 0) throw BadRequest("the device has too many records");
  call.db.run("DELETE FROM backend WHERE id = ?", records[0]["id"].get<int64_t>());
}

/// Writes the given columns; an id of 0 makes a record. Answers the record's id.
Answer save(Call& call) {
  const BackendTable& table = tableOf(call);
  json& changes = call.parsed;
  int64_t id = call.number("id");
  json columns = id ? ownRecord(call) : json::object();
  const json player = changes.value("PlayerID", columns.value("PlayerID", json()));
  if (!player.is_string()) throw BadRequest("the record names no player");
  const std::string owner = player;
  if (!players::claim(call.db, owner, call.device)) throw Refusal("another device's player", refusal::otherDevice);
  if (players::hasMoved(call.db, owner)) throw Refusal("a limited player", refusal::moved);
  if (table.prepare) table.prepare(call, owner, changes);
  columns.update(changes);
  const std::string text = columns.dump();
  if (text.size() > table.largestRecord || columns.size() > mostColumns) throw BadRequest("the record is too large");
  if (!id) {
    makeRoom(call, table);
    call.db.run("INSERT INTO backend(name, owner, columns, created, updated) VALUES(?, '', '', ?, '')", table.name,
                now(call));
    id = *call.db.value<int64_t>("SELECT last_insert_rowid()");
  }
  call.db.run("UPDATE backend SET owner = ?, columns = ?, updated = ? WHERE id = ?", owner, text, now(call), id);
  return std::to_string(id);
}

Answer remove(Call& call) {
  ownRecord(call);
  call.db.run("DELETE FROM backend WHERE id = ?", call.number("id"));
  return "success";
}

const Endpoints endpoints{
    {"Backend/Find", "backend", find, Sender::Anyone},
    {"Backend/Save", "backend", save, Sender::Anyone, {{"columns", BackendTable::wholeSave}}, parseColumns},
    {"Backend/Delete", "backend", remove, Sender::Anyone},
};

}  // namespace
}  // namespace service
