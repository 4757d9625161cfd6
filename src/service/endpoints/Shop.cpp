/*
 * Appends one row per request with the amounts of stones bought, received for free and used; no
 * balance is computed from them here.
 */
#include "service/Endpoint.h"

// The log of stones gained and spent.

namespace service {
namespace {

const Tables tables("shop", R"sql(
  CREATE TABLE IF NOT EXISTS ishi_log(
    id INTEGER PRIMARY KEY AUTOINCREMENT, player_id TEXT NOT NULL,
    buy_kakin_ishi_num INTEGER NOT NULL, add_free_ishi_num INTEGER NOT NULL, use_ishi_num INTEGER NOT NULL,
    create_dt TEXT NOT NULL) STRICT;
)sql");

// The amounts come from the request, while the player and the time come from the call.
Answer logStones(Call& call) {
  call.db.run(R"sql(
      INSERT INTO ishi_log(player_id, buy_kakin_ishi_num, add_free_ishi_num, use_ishi_num, create_dt)
      VALUES(?, ?, ?, ?, ?))sql",
              call.player, call.count("buy_kakin_ishi_num"), call.count("add_free_ishi_num"),
              call.count("use_ishi_num"), call.now.text());
  return "success";
}

const Endpoints endpoints{
    {"Shop/UpdateIshiData.php", "ishiLog", logStones},
};

}  // namespace
}  // namespace service
