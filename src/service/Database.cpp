/*
 * Runs SQL on one SQLite connection and turns its errors into exceptions. Statements go through
 * execute, which takes a prepared statement from the cache, binds the values, steps to the end and
 * resets it; script bypasses the cache. The connection has no lock of its own, so threads that
 * share it must go through transaction. Flushing has a separate lock, so waiting for the disk does
 * not hold up transactions.
 */
#include "service/Database.h"

#include <fcntl.h>
#include <fmt/ranges.h>
#include <sqlite3.h>
#include <unistd.h>

#include "engine/device/DataFolder.h"

namespace service {

/// SQLite would let everyone read a file that it makes; those beside it get this one's rights.
static void createPrivate(const std::filesystem::path& file) {
  // O_EXCL makes this fail for a file that exists, which so keeps its content and rights. The
  // result is not reported; opening the database shows whether the file is usable.
  const int made = ::open(file.c_str(), O_CREAT | O_EXCL | O_CLOEXEC, 0600);
  if (made >= 0) ::close(made);
}

Database::Database(const std::filesystem::path& file) {
  createPrivate(file);
  const int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX;
  const int result = sqlite3_open_v2(file.c_str(), &db_, flags, nullptr);
  try {
    if (result != SQLITE_OK) fail("open " + file.string());
    sqlite3_busy_timeout(db_, 5000);
    // With a write-ahead log a transaction is whole or absent after any end of the process or the machine. Whoever
    // may not lose it flushes.
    script("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA trusted_schema = OFF");
    // Where the file is a link, the log is beside what it leads to.
    logFile_ = sqlite3_filename_wal(sqlite3_db_filename(db_, "main"));
  } catch (...) {
    // The destructor does not run when a constructor throws, so the handle is closed here. SQLite
    // usually gives one even if opening failed.
    sqlite3_close(db_);
    throw;
  }
}

Database::~Database() {
  // Statements go first, because sqlite3_close refuses a connection that still has some.
  for (const auto& [sql, statement] : statements_) sqlite3_finalize(statement);
  sqlite3_close(db_);
  if (log_ >= 0) ::close(log_);
}

void Database::flush() {
  // Each caller draws a number after its commit. If 2 and 3 are drawn while flush 1 runs,
  // whichever gets the lock next flushes for both and sets flushesDone_ to 3; the other returns at
  // once.
  const uint64_t asked = ++flushesAsked_;
  std::lock_guard lock(flushing_);
  if (flushesDone_ >= asked) return;
  // Read before the flush: a number drawn later may belong to a commit that the flush misses.
  const uint64_t all = flushesAsked_;
  if (log_ < 0) {
    engine::flushFolder(logFile_.parent_path());  // the two files may be new
    log_ = ::open(logFile_.c_str(), O_RDONLY | O_CLOEXEC);
  }
  if (log_ < 0 || (::fdatasync(log_) != 0 && errno != EINVAL))
    throw engine::WriteFailure(fmt::format("database: can't flush {}: {}", logFile_.string(), std::strerror(errno)));
  flushesDone_ = all;
}

int Database::changes() const { return sqlite3_total_changes(db_); }

void Database::fail(const std::string& sql) {
  const std::string text = fmt::format("database: {} ({})", sqlite3_errmsg(db_), sql);
  const int code = sqlite3_errcode(db_);
  if (code == SQLITE_CORRUPT || code == SQLITE_NOTADB) throw BrokenDatabase(text);
  if (code == SQLITE_FULL || code == SQLITE_IOERR || code == SQLITE_READONLY || code == SQLITE_CANTOPEN)
    throw engine::WriteFailure(text);
  throw std::runtime_error(text);
}

void Database::script(const std::string& sql) {
  if (sqlite3_exec(db_, sql.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK) fail(sql);
}

sqlite3_stmt* Database::prepared(const std::string& sql) {
  // A reference into the cache: a failed preparation leaves null there, so the next call tries
  // again.
  sqlite3_stmt*& statement = statements_[sql];
  if (!statement &&
      sqlite3_prepare_v3(db_, sql.c_str(), -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr) != SQLITE_OK)
    fail(sql);
  return statement;
}

namespace {

json columnOf(sqlite3_stmt* statement, int i) {
  switch (sqlite3_column_type(statement, i)) {
    case SQLITE_INTEGER:
      return sqlite3_column_int64(statement, i);
    case SQLITE_FLOAT:
      return sqlite3_column_double(statement, i);
    case SQLITE_NULL:
      return nullptr;
  }
  // The text is fetched before its size, since fetching may convert the value. The explicit size
  // keeps zero bytes inside it.
  const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, i));
  return std::string(text, size_t(sqlite3_column_bytes(statement, i)));
}

}  // namespace

int Database::execute(const std::string& sql, const std::vector<Value>& values, json* rows) {
  sqlite3_stmt* const statement = prepared(sql);
  // Resets on every way out, errors included, so that the cached statement can be used again and
  // holds no read lock.
  const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_reset)> reset(statement, sqlite3_reset);
  // SQLite would take a value that was not bound as NULL, or as the one from the previous run.
  if (sqlite3_bind_parameter_count(statement) != int(values.size()))
    throw std::logic_error("wrong number of values: " + sql);
  for (int i = 0; i < int(values.size()); i++) {
    const int result = std::visit(
        [&](const auto& value) {
          using T = std::decay_t<decltype(value)>;
          // SQLITE_STATIC means that SQLite does not copy the text; `values` outlives the steps
          // below, and the next run binds everything anew.
          if constexpr (std::is_same_v<T, std::string>)
            return sqlite3_bind_text64(statement, i + 1, value.data(), value.size(), SQLITE_STATIC, SQLITE_UTF8);
          else if constexpr (std::is_same_v<T, int64_t>)
            return sqlite3_bind_int64(statement, i + 1, value);
          else
            return sqlite3_bind_double(statement, i + 1, value);
        },
        values[size_t(i)]);
    if (result != SQLITE_OK) fail(sql);
  }
  int step = 0;
  while ((step = sqlite3_step(statement)) == SQLITE_ROW) {
    if (!rows) continue;
    json row = json::object();
    for (int i = 0; i < sqlite3_column_count(statement); i++)
      row[sqlite3_column_name(statement, i)] = columnOf(statement, i);
    rows->push_back(std::move(row));
  }
  if (step != SQLITE_DONE) fail(sql);
  return sqlite3_changes(db_);
}

void Database::save(const std::string& table, const std::string& key, const Row& row) {
  std::string names, places, changes;
  std::vector<Value> values;
  // For the columns id and name with the key id this builds "id, name", "?, ?" and "id =
  // excluded.id, name = excluded.name". Columns not in the row keep their values on an update.
  for (const auto& [name, value] : row) {
    const char* const comma = values.empty() ? "" : ", ";
    names += comma + name;
    places += comma + std::string("?");
    changes += fmt::format("{}{} = excluded.{}", comma, name, name);
    values.push_back(value);
  }
  execute(
      fmt::format("INSERT INTO {}({}) VALUES({}) ON CONFLICT({}) DO UPDATE SET {}", table, names, places, key, changes),
      values, nullptr);
}

bool Database::readUntilError(const std::string& sql, json& rows) {
  try {
    execute(sql, {}, &rows);
    return true;
  } catch (const std::runtime_error&) {
    return false;
  }
}

void Database::replaceIfValid(const std::string& table, const Row& row) {
  std::vector<std::string> names, places(row.size(), "?");
  std::vector<Value> values;
  for (const auto& [name, value] : row) {
    names.push_back(name);
    values.push_back(value);
  }
  try {
    execute(fmt::format("REPLACE INTO {}({}) VALUES({})", table, fmt::join(names, ", "), fmt::join(places, ", ")),
            values, nullptr);
  } catch (const std::runtime_error&) {
    // Must be read before another call on the connection replaces it. Only a broken constraint or
    // a wrong type skips the row.
    const int code = sqlite3_errcode(db_);
    if (code != SQLITE_CONSTRAINT && code != SQLITE_MISMATCH) throw;
  }
}

void Database::copyTo(const std::filesystem::path& file) {
  createPrivate(file);
  run("VACUUM INTO ?", file.string());
}

void Database::Transaction::commit() {
  db.run("COMMIT");
  // Reached only if COMMIT succeeded; otherwise the destructor still rolls back.
  open = false;
}

Database::Transaction::~Transaction() {
  // An error may have ended it already.
  if (open && !sqlite3_get_autocommit(db.db_)) sqlite3_exec(db.db_, "ROLLBACK", nullptr, nullptr, nullptr);
}

}  // namespace service
