/*
 * Checks a reply's text and turns what doesn't fit into a BrokenReply.
 */
#include "engine/net/Records.h"

namespace engine::records {

void detail::raiseBroken(std::string_view key, const nlohmann::json& value) {
  throw BrokenReply(fmt::format("broken reply: {} is a {}", key, value.type_name()));
}

nlohmann::json parseList(std::string_view text) {
  // The false makes broken text a discarded value instead of an exception of the library.
  auto list = nlohmann::json::parse(text, nullptr, false);
  if (list.is_discarded()) throw BrokenReply("broken reply: not JSON");
  if (!list.is_array()) throw BrokenReply("broken reply: not a list");
  return list;
}

}  // namespace engine::records
