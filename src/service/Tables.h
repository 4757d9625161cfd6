#pragma once

#include <map>
#include <string>
#include <vector>

#include "service/Database.h"

namespace service {

/// The tables of a topic, registered from a static object. A release that changes them leaves what stands here as it
/// is, since players' databases have been through it, and adds a step:
///
///   const Tables tables("mottos", "CREATE TABLE IF NOT EXISTS motto(player_id TEXT PRIMARY KEY, text TEXT) STRICT",
///                       {"ALTER TABLE motto ADD COLUMN likes INTEGER NOT NULL DEFAULT 0",
///                        "CREATE INDEX motto_likes ON motto(likes)"});
///
/// A database remembers how many steps of each topic it has been through, and a new one goes through all of them.
struct Tables {
  using Steps = std::vector<std::string>;
  using Topics = std::map<std::string, Steps>;

  Tables(const std::string& topic, std::string first, Steps later = {});
  static const Topics& all();

  /// Takes the steps that the database still lacks: all of them, or none when one fails.
  static void make(Database& db, const Topics& topics = all());
  /// The steps that a database has been through; raises an error where that can't be read.
  static Topics takenBy(Database& db);
  /// Not a topic's: the count of steps for each.
  static constexpr const char* record = "table_steps";

  /// A step for a table that once took labels of any length.
  static std::string shorten(const std::string& table, const std::vector<std::string>& columns);
};

}  // namespace service
