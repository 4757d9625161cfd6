#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/Numbers.h"
#include "engine/net/Fields.h"

/// Plain records as JSON. Their members are the JSON keys; see Fields.h.
namespace engine::records {

/// Thrown by a reply that is not what was asked for.
struct BrokenReply : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// Throws unless it is a JSON array.
nlohmann::json parseList(std::string_view text);

namespace detail {

[[noreturn]] void raiseBroken(std::string_view key, const nlohmann::json& value);

/// Services send numbers as texts and texts as numbers.
template <class T>
void read(std::string_view key, const nlohmann::json& value, T& field) {
  if (value.is_null()) return;
  if constexpr (std::is_same_v<T, std::string>) {
    if (value.is_string())
      field = value.get<std::string>();
    else if (value.is_primitive())
      field = value.dump();
    else
      raiseBroken(key, value);
  } else if constexpr (std::is_same_v<T, bool>) {
    if (value.is_boolean())
      field = value.get<bool>();
    else if (value == 0 || value == "0" || value == "false" || value == "")
      field = false;
    else if (value == 1 || value == "1" || value == "true")
      field = true;
    else
      raiseBroken(key, value);
  } else if constexpr (std::is_arithmetic_v<T>) {
    if (value.is_number()) {
      field = value.get<T>();
    } else if (value.is_string()) {
      const auto& text = value.get_ref<const std::string&>();
      if (text.empty()) return;
      const auto number = [&] {
        if constexpr (std::is_integral_v<T>)
          return numbers::readLong(text);
        else
          return numbers::readFloat(text);
      }();
      if (!number) raiseBroken(key, value);
      field = T(*number);
    } else {
      raiseBroken(key, value);
    }
  } else {
    field = value.get<T>();
  }
}

/// For a member whose absence means something else than its default.
template <class T>
void read(std::string_view key, const nlohmann::json& value, std::optional<T>& field) {
  if (!value.is_null()) read(key, value, field.emplace());
}

}  // namespace detail

/// The record of a JSON object. Members that are missing keep their defaults, unknown ones are passed over; an object
/// with nothing but unknown ones is something else.
template <class Record>
Record one(const nlohmann::json& row) {
  if (!row.is_object()) detail::raiseBroken("a row", row);
  Record record{};
  bool isKnown = row.empty();
  forEachField(record, [&](std::string_view key, auto& field) {
    const auto found = row.find(key);
    if (found == row.end()) return;
    isKnown = true;
    detail::read(key, *found, field);
  });
  if (!isKnown) throw BrokenReply("broken reply: a row of something else");
  return record;
}

/// The records of a JSON array.
template <class Record>
std::vector<Record> list(std::string_view text) {
  std::vector<Record> result;
  for (const auto& row : parseList(text)) result.push_back(one<Record>(row));
  return result;
}

}  // namespace engine::records
