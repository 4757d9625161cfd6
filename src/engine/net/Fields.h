#pragma once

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
    names.remove_prefix(end == std::string_view::npos ? names.size() : names.find_first_not_of(' ', end + 1));
    return name;
  };
  std::apply([&](auto&... field) { (visit(next(), field), ...); }, record.fields());
}

}  // namespace engine
