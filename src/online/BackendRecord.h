#pragma once

#include <functional>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "engine/device/Clock.h"
#include "engine/net/Http.h"

/// A record of one of the service's backend tables: schemaless columns of texts, integers and booleans. Copies share
/// the same record. A device changes only the records of its own players, and finds only those, except in a table
/// that is open to all: there a query gives the newest records.
class BackendRecord {
public:
  using Done = std::function<void()>;
  using Found = std::function<void(const std::vector<BackendRecord>&)>;
  using Failure = engine::Http::Failure;

  /// A new one; it exists once it is saved.
  explicit BackendRecord(std::string table);

  struct Query {
    std::string table, column, value;  // records whose column has this text
    std::string newest = "";           // "updated" or "created": the newest first
    int limit = 100;
  };
  static void find(Owner owner, const Query& query, Found found, Failure failure);

  bool has(const std::string& column) const { return data_->columns.contains(column); }
  /// Throws when the column is missing or holds another type.
  template <class T>
  T get(const std::string& column) const {
    const auto& value = data_->columns.at(column);
    if (!holds<T>(value)) throw std::runtime_error(column + " is a " + value.type_name());
    return value.template get<T>();
  }
  template <class T>
  void set(const std::string& column, const T& value) {
    data_->columns[column] = data_->changes[column] = value;
  }
  /// In UTC.
  DateTime created() const { return data_->created; }
  DateTime updated() const { return data_->updated; }

  /// Sends the columns that were set since the last save.
  void save(Owner owner, Done done, Failure failure);
  void remove(Owner owner, Done done, Failure failure);

private:
  struct Data {
    std::string table;
    int64_t id = 0;
    nlohmann::json columns = nlohmann::json::object(), changes = nlohmann::json::object();
    DateTime created, updated;
  };
  template <class T>
  static bool holds(const nlohmann::json& value) {
    if constexpr (std::is_same_v<T, bool>)
      return value.is_boolean();
    else if constexpr (std::is_integral_v<T>)
      return value.is_number_integer();
    else
      return value.is_string();
  }
  std::shared_ptr<Data> data_;
};
