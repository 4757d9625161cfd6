/*
 * Static objects put each topic's SQL steps into one shared map. For a given database, make() runs
 * the steps it lacks and writes each topic's new count to table_steps in the same transaction.
 * takenBy() reads those counts back and cuts a copy of the map down to them.
 */
#include "service/Tables.h"

#include <algorithm>

namespace service {
namespace {

Tables::Topics& registered() {
  // Made on first use, so static objects in other source files can register in whatever order they
  // are initialized.
  static Tables::Topics all;
  return all;
}

/// Nothing in a database from before there were steps.
std::map<std::string, size_t> counts(Database& db) {
  std::map<std::string, size_t> result;
  if (db.rows("SELECT 1 FROM sqlite_schema WHERE name = ?", std::string(Tables::record)).empty()) return result;
  for (const json& row : db.rows("SELECT topic, steps FROM table_steps")) result[row["topic"]] = row["steps"];
  return result;
}

}  // namespace

Tables::Tables(const std::string& topic, std::string first, Steps later) {
  later.insert(later.begin(), std::move(first));
  if (!registered().emplace(topic, std::move(later)).second) throw std::logic_error("two topics " + topic);
}

const Tables::Topics& Tables::all() { return registered(); }

void Tables::make(Database& db, const Topics& topics) {
  db.transaction([&] {
    db.script("CREATE TABLE IF NOT EXISTS table_steps(topic TEXT PRIMARY KEY, steps INTEGER NOT NULL) STRICT");
    const auto taken = counts(db);
    size_t most = 0;
    for (const auto& [topic, steps] : topics) most = std::max(most, steps.size());
    // The first steps of all topics before any later one, which may read another topic's tables.
    for (size_t i = 0; i < most; i++)
      for (const auto& [topic, steps] : topics) {
        const auto found = taken.find(topic);
        // With 3 steps and a stored count of 1, step 0 is skipped, steps 1 and 2 run, and the
        // count ends at 3.
        if (i >= steps.size() || (found != taken.end() && i < found->second)) continue;
        db.script(steps[i]);
        db.run("INSERT OR REPLACE INTO table_steps VALUES(?, ?)", topic, int64_t(i + 1));
      }
  });
}

Tables::Topics Tables::takenBy(Database& db) {
  const auto taken = counts(db);
  Topics result = all();
  for (auto& [topic, steps] : result) {
    const auto found = taken.find(topic);
    // A topic without a count is taken to have had its first step only. The minimum keeps a count
    // above the known steps from padding the list with empty ones.
    steps.resize(std::min(steps.size(), found == taken.end() ? 1 : found->second));
  }
  return result;
}

std::string Tables::shorten(const std::string& table, const std::vector<std::string>& columns) {
  std::string changes;
  for (const std::string& column : columns)
    changes += fmt::format("{}{} = substr(replace(replace({}, char(10), ''), char(13), ''), 1, 30)",
                           changes.empty() ? "" : ", ", column, column);
  return "UPDATE " + table + " SET " + changes;
}

}  // namespace service
