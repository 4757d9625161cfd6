#pragma once

#include <atomic>
#include <filesystem>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <variant>

struct sqlite3;
struct sqlite3_stmt;

namespace service {

using json = nlohmann::json;

/// Thrown by a file that is damaged or no database at all.
struct BrokenDatabase : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// One SQLite file. Values go into statements as parameters only, never into their text.
///
///   db.run("UPDATE players SET name = ? WHERE id = ?", name, id);
///   const json rows = db.rows("SELECT id, name FROM players WHERE name = ?", name);
///   const auto count = db.value<int64_t>("SELECT count(*) FROM players");
class Database {
public:
  using Value = std::variant<std::string, int64_t, double>;
  /// Values by column. The names of columns come from the code, never from a request.
  using Row = std::map<std::string, Value>;

  explicit Database(const std::filesystem::path& file);
  ~Database();
  Database(const Database&) = delete;

  /// Runs `work` alone and all or nothing: an error takes back what it changed. A killed process loses no transaction
  /// that had ended.
  template <class Work>
  auto transaction(Work work) {
    std::lock_guard lock(mutex_);
    Transaction running(*this);
    if constexpr (std::is_void_v<decltype(work())>) {
      work();
      running.commit();
    } else {
      auto result = work();
      running.commit();
      return result;
    }
  }

  /// Waits until the disk has every transaction that had ended. All who wait at the same time share one flush.
  void flush();

  // Inside a transaction. Whoever has a connection of his own, and only reads, needs none:

  /// Grows with each row that is written.
  int changes() const;
  /// Several statements without values, such as those that make tables.
  void script(const std::string& sql);
  /// Gives the number of rows that were changed.
  template <class... A>
  int run(const std::string& sql, const A&... values) {
    return execute(sql, {Value(values)...}, nullptr);
  }
  /// Adds the row, or changes these columns of the one with the same `key`, which must be unique.
  void save(const std::string& table, const std::string& key, const Row& row);
  /// A list of objects with the columns' names as keys.
  template <class... A>
  json rows(const std::string& sql, const A&... values) {
    json result = json::array();
    execute(sql, {Value(values)...}, &result);
    return result;
  }
  /// The one column of the first row.
  template <class T, class... A>
  std::optional<T> value(const std::string& sql, const A&... values) {
    const json found = rows(sql, values...);
    if (found.empty() || found[0].front().is_null()) return {};
    return found[0].front().template get<T>();
  }

  // For the recovery of a damaged file:

  /// Appends rows up to the end or the first error; true for the end.
  bool readUntilError(const std::string& sql, json& rows);
  /// Adds the row in place of any with the same keys, unless it breaks a rule of the table.
  void replaceIfValid(const std::string& table, const Row& row);
  /// Outside a transaction, to a file that does not exist yet.
  void copyTo(const std::filesystem::path& file);

private:
  struct Transaction {
    explicit Transaction(Database& db) : db(db) { db.run("BEGIN IMMEDIATE"); }
    ~Transaction();
    void commit();
    Database& db;
    bool open = true;
  };
  int execute(const std::string& sql, const std::vector<Value>& values, json* rows);
  sqlite3_stmt* prepared(const std::string& sql);
  [[noreturn]] void fail(const std::string& sql);

  std::filesystem::path logFile_;
  sqlite3* db_ = nullptr;
  std::map<std::string, sqlite3_stmt*> statements_;
  std::mutex mutex_;

  std::atomic<uint64_t> flushesAsked_ = 0;
  std::mutex flushing_;  // guards:
  uint64_t flushesDone_ = 0;
  int log_ = -1;
};

}  // namespace service
