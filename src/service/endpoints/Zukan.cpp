#include "service/Endpoint.h"
#include "service/Players.h"

// How far each player's dex is filled: one row a player.

namespace service {
namespace {

const Tables tables(R"sql(
  CREATE TABLE IF NOT EXISTS zukan(
    player_id TEXT PRIMARY KEY, kani_player_id TEXT NOT NULL,
    device_id TEXT, platform TEXT, app_ver TEXT, player_name TEXT,
    found_charas_num INTEGER NOT NULL, collected_charas_num INTEGER NOT NULL,
    get_charas_num INTEGER NOT NULL, get_items_num INTEGER NOT NULL,
    create_dt TEXT, update_dt TEXT) STRICT;
)sql");

const Transfer transfer(
    "UPDATE OR REPLACE zukan SET player_id = ?2, kani_player_id = substr(?2, 1, 7) WHERE player_id = ?1");

Answer createZukanData(Call& call) {
  auto row = call.take({"platform", "app_ver", "player_name"});
  for (const char* count : {"found_charas_num", "collected_charas_num", "get_charas_num", "get_items_num"})
    row[count] = call.number(count);
  row["player_id"] = call.player;
  row["kani_player_id"] = players::publicId(call.player);
  row["device_id"] = call.device;
  row["update_dt"] = call.now.text();
  call.db.save("zukan", "player_id", row);
  call.db.run("UPDATE zukan SET create_dt = update_dt WHERE player_id = ? AND create_dt IS NULL", call.player);
  return "success";
}

const Endpoints endpoints{
    {"Zukan/CreateZukanData.php", "zukanUpload", createZukanData},
};

}  // namespace
}  // namespace service
