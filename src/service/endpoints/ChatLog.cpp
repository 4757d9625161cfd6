#include "engine/Strings.h"
#include "service/Endpoint.h"

// What players have said on the fields, for whoever looks into a complaint. The game never reads it.

namespace service {
namespace {

const Tables tables("chatLog", R"sql(
  CREATE TABLE IF NOT EXISTS field_chat_log(
    id INTEGER PRIMARY KEY, player_id TEXT NOT NULL, field_name TEXT, message TEXT, type TEXT, memo TEXT,
    create_dt TEXT) STRICT;
)sql");

Answer addChatLine(Call& call) {
  constexpr int longestText = 300;
  Database::Row row{{"player_id", call.player}, {"create_dt", call.now.text()}};
  for (const char* field : {"field_name", "message", "type", "memo"})
    row[field] = engine::text::first(call.text(field), longestText);
  call.db.save("field_chat_log", "id", row);
  return "success";
}

const Endpoints endpoints{
    {"Field/ChatLog/InsertFieldChatLog.php", "chatLog", addChatLine},
};

}  // namespace
}  // namespace service
