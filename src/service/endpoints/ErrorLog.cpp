#include "engine/Strings.h"
#include "service/Endpoint.h"

// Failures that cost a player something. Whoever runs the service makes up for them by hand, so no row is dropped.

namespace service {
namespace {

const Tables tables("errorLog", R"sql(
  CREATE TABLE IF NOT EXISTS error_log(
    id INTEGER PRIMARY KEY, player_id TEXT NOT NULL, title TEXT, cls TEXT, method TEXT, exsptn TEXT,
    value_1 TEXT, value_2 TEXT, value_3 TEXT, create_dt TEXT) STRICT;
)sql");

Answer addErrorLog(Call& call) {
  constexpr int longestText = 2000;
  Database::Row row{{"player_id", call.player}, {"create_dt", call.now.text()}};
  for (const char* field : {"title", "cls", "method", "exsptn", "value_1", "value_2", "value_3"})
    row[field] = engine::text::first(call.text(field), longestText);
  call.db.save("error_log", "id", row);
  return "success";
}

const Endpoints endpoints{
    {"Common/ErrorLog/Insert_ErrorLog.php", "errorLog", addErrorLog},
};

}  // namespace
}  // namespace service
