#pragma once

#include <algorithm>
#include <string_view>
#include <tuple>

/// Describes the fields of a plain record, once, inside it. JSON and the messages of rooms read and write them by this:
///
///   struct BanData {
///     std::string device_id, kani_player_id, type;
///     FIELDS(device_id, kani_player_id, type)
///   };
#define FIELDS(...)                                            \
  static constexpr std::string_view fieldNames = #__VA_ARGS__; \
  auto fields() { return std::tie(__VA_ARGS__); }              \
  auto fields() const { return std::tie(__VA_ARGS__); }

namespace engine {

/// Calls `visit(name, field)` for each field, in order.
template <class Record, class Visit>
void forEachField(Record& record, Visit visit) {
  std::string_view names = Record::fieldNames;
  const auto next = [&names] {
    const auto end = names.find(',');
    const auto name = names.substr(0, end);
    const auto rest = end == std::string_view::npos ? end : names.find_first_not_of(' ', end + 1);
    names.remove_prefix(std::min(rest, names.size()));
    return name;
  };
  std::apply([&](auto&... field) { (visit(next(), field), ...); }, record.fields());
}

}  // namespace engine
