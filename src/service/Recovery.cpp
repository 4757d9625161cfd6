#include "service/Recovery.h"

#include "engine/Log.h"
#include "service/Tables.h"

namespace fs = std::filesystem;

namespace service {
namespace {

fs::path beside(const fs::path& file, const std::string& ending) { return file.string() + ending; }

void removeDatabase(const fs::path& file) {
  for (const char* part : {"", "-wal", "-shm"}) fs::remove(beside(file, part));
}

/// SQLite doesn't look into texts, but no game starts with a record that can't be read.
bool isBrokenRecord(const json& row) {
  const auto columns = row.find("columns");
  return columns != row.end() && !(columns->is_string() && json::accept(columns->get<std::string>()));
}

bool hasBrokenRecord(Database& db) {
  return !db.rows("SELECT 1 FROM sqlite_schema WHERE name = 'backend'").empty() &&
         std::ranges::any_of(db.rows("SELECT columns FROM backend"), isBrokenRecord);
}

/// Empty for a sound file, which then has a new good copy.
std::string checkAndCopy(const fs::path& file, const fs::path& good) {
  try {
    Database db(file);
    const std::string verdict = db.value<std::string>("PRAGMA integrity_check(1)").value_or("no verdict");
    if (verdict != "ok") return "database: " + verdict;
    if (hasBrokenRecord(db)) return "database: a player's record can't be read";
    const fs::path copy = beside(good, ".new");
    removeDatabase(copy);
    db.copyTo(copy);
    fs::rename(copy, good);
    return "";
  } catch (const BrokenDatabase& error) {
    return error.what();
  }
}

/// Copies, so that a kill at any moment leaves the damaged file in its place for the next start.
fs::path keepAside(const fs::path& file) {
  fs::path kept = beside(file, ".broken");
  for (int i = 2; fs::exists(kept); i++) kept = beside(file, ".broken" + std::to_string(i));
  for (const char* part : {"", "-wal"})
    if (fs::exists(beside(file, part)))
      fs::copy_file(beside(file, part), beside(kept, part), fs::copy_options::overwrite_existing);
  return kept;
}

std::unique_ptr<Database> openIfReadable(const fs::path& file) {
  try {
    return fs::exists(file) ? std::make_unique<Database>(file) : nullptr;
  } catch (const BrokenDatabase&) {
    return nullptr;
  }
}

/// Appends what can be read of the table, from both ends up to the damage. True when that is all of it.
bool readTable(Database* db, const std::string& table, json& rows) {
  if (!db) return false;
  const std::string all = "SELECT * FROM " + table + " NOT INDEXED";
  const bool isWhole = db->readUntilError(all, rows);
  if (!isWhole) db->readUntilError(all + " ORDER BY rowid DESC", rows);
  return std::erase_if(rows.get_ref<json::array_t&>(), isBrokenRecord) == 0 && isWhole;
}

/// A later row replaces an earlier one with its key; one that the table refuses is left out.
void insert(Database& db, const std::string& table, const json& row) {
  Database::Row values;
  for (const json& column : db.rows("SELECT name FROM pragma_table_info(?)", table)) {
    const auto value = row.find(column["name"].get<std::string>());
    if (value == row.end()) continue;
    if (value->is_string()) values[value.key()] = value->get<std::string>();
    if (value->is_number_integer()) values[value.key()] = value->get<int64_t>();
    if (value->is_number_float()) values[value.key()] = value->get<double>();
  }
  if (!values.empty()) db.replaceIfValid(table, values);
}

/// The steps that the damaged file has been through. Where that can't be read, it is most likely all of them.
Tables::Topics formOf(Database* damaged) {
  try {
    return damaged ? Tables::takenBy(*damaged) : Tables::all();
  } catch (const std::exception&) {
    return Tables::all();
  }
}

/// The good copy can be from before an update.
void bringTo(const Tables::Topics& form, Database* good) {
  try {
    if (good) Tables::make(*good, form);
  } catch (const std::exception&) {
    // What it has may still be read.
  }
}

void rebuild(const fs::path& into, const fs::path& damagedFile, const fs::path& goodFile) {
  removeDatabase(into);
  const auto damaged = openIfReadable(damagedFile), good = openIfReadable(goodFile);
  const Tables::Topics form = formOf(damaged.get());
  bringTo(form, good.get());
  Database db(into);
  Tables::make(db, form);
  db.transaction([&] {
    for (const json& entry :
         db.rows("SELECT name FROM sqlite_schema WHERE type = 'table' AND name NOT LIKE 'sqlite%' AND name <> ?",
                 std::string(Tables::record))) {
      const std::string table = entry["name"];
      json older = json::array(), newer = json::array();
      const bool isKnown = readTable(damaged.get(), table, newer) || readTable(good.get(), table, older);
      if (isKnown) db.run("DELETE FROM " + table);  // the rows that a new database begins with
      for (const json* rows : {&older, &newer})
        for (const json& row : *rows) insert(db, table, row);
    }
  });
}

/// Puts a finished database in the place of the one that the service opens.
void replace(const fs::path& file, const fs::path& by) {
  // SQLite would write the changes in an old log into the new file.
  for (const char* part : {"-wal", "-shm"}) fs::remove(beside(file, part));
  fs::rename(by, file);
}

}  // namespace

fs::path checkedDatabase(const fs::path& file) {
  const fs::path good = beside(file, ".good"), rebuilt = beside(file, ".rebuilt");
  if (!fs::exists(file) || fs::file_size(file) == 0) {
    if (!fs::exists(good)) return file;
    engine::log::error("{} is missing or empty; its last good copy is used", file.filename().string());
    removeDatabase(rebuilt);
    fs::copy_file(good, rebuilt);
    replace(file, rebuilt);
  }
  const std::string damage = checkAndCopy(file, good);
  if (damage.empty()) return file;
  const fs::path kept = keepAside(file);
  engine::log::error("{}; it is kept as {}", damage, kept.filename().string());
  rebuild(rebuilt, file, good);
  replace(file, rebuilt);
  return file;
}

}  // namespace service
