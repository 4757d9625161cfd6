/*
 * Takes in uploads of a player's save, hands the row back and deletes it on request. Both upload
 * handlers pass through saveUserData, so they share one list of columns, and the one with stones
 * adds its number afterwards. The table of endpoints ties each address to its handler and says who
 * may send to it; deletion takes its player from the request and so checks the device itself.
 */
#include "service/Endpoint.h"
#include "service/Players.h"
#include "service/SaveLists.h"

// The service's copy of each player's save: one row a player.

namespace service {
namespace {

const Tables tables("user", R"sql(
  CREATE TABLE IF NOT EXISTS user_data(
    player_id TEXT PRIMARY KEY,
    device_id TEXT, platform TEXT, app_ver TEXT, player_name TEXT,
    ishi_num INTEGER NOT NULL DEFAULT 0, sure_ryoku INTEGER,
    chara_class_names TEXT, chara_lvs TEXT, chara_hoseis TEXT, chara_rep_skills TEXT,
    item_class_names TEXT, item_nums TEXT, item_hoseis TEXT,
    zukan_found_charas TEXT, zukan_collected_charas TEXT,
    event_flg TEXT, found_warp_gate_ids TEXT, data_path TEXT, syougou_class_names TEXT,
    limit_flg TEXT NOT NULL DEFAULT '', create_dt TEXT, update_dt TEXT,
    restored_flg INTEGER NOT NULL DEFAULT 0, force_restore_flg INTEGER NOT NULL DEFAULT 0) STRICT;
)sql");

Answer saveUserData(Call& call) {
  auto row =
      call.take({"platform", "app_ver", "player_name", "chara_class_names", "chara_lvs", "chara_hoseis",
                 "chara_rep_skills", "item_class_names", "item_nums", "item_hoseis", "zukan_found_charas",
                 "zukan_collected_charas", "event_flg", "data_path", "found_warp_gate_ids", "syougou_class_names"});
  row["sure_ryoku"] = call.count("sure_ryoku");
  row["player_id"] = call.player;
  row["device_id"] = call.device;
  row["update_dt"] = call.now.text();
  call.db.save("user_data", "player_id", row);
  // Runs after the save because it copies the update_dt just written. Once create_dt is set, later
  // uploads find it filled and leave the first date alone.
  call.db.run("UPDATE user_data SET create_dt = update_dt WHERE player_id = ? AND create_dt IS NULL", call.player);
  return "success";
}

Answer saveUserDataWithStones(Call& call) {
  saveUserData(call);
  // An UPDATE does nothing for a player without a row, so saveUserData has to come first. The
  // upload without stones never names ishi_num.
  call.db.run("UPDATE user_data SET ishi_num = ? WHERE player_id = ?", call.count("ishi_num"), call.player);
  return "success";
}

Answer selectUserData(Call& call) { return call.db.rows("SELECT * FROM user_data WHERE player_id = ?", call.player); }

/// Another player's row on the same device, after a fresh start. A row that limits its player stays.
Answer deleteUserData(Call& call) {
  const std::string player = call.text("delete_player_id");
  // The id comes from the request and not from call.player, so this check ties the deletion to the
  // calling device.
  if (!players::owns(call.db, player, call.device)) throw BadRequest("another device's player");
  // The answer is "success" even if no row was deleted, because it was missing or has another
  // restored_flg.
  call.db.run("DELETE FROM user_data WHERE player_id = ? AND restored_flg = 0", player);
  return "success";
}

const Endpoints endpoints{
    {"User/InsertUserData_v2.php", "userUpload", saveUserDataWithStones, Sender::Player, saveLists},
    {"User/InsertUserDataNoIshi.php", "userUpload", saveUserData, Sender::Player, saveLists},
    {"User/SelectUserData.php", "userRead", selectUserData, Sender::PlayerEvenIfMoved},
    {"User/DeleteUserData.php", "userDelete", deleteUserData, Sender::Anyone},
};

}  // namespace
}  // namespace service
