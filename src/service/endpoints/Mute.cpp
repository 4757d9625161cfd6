/*
 * Keeps one row per player with the ids he has muted, as a single text that is stored and returned
 * as the client sent it.
 */
#include "service/Endpoint.h"

// The players whose posts a player doesn't want to see.

namespace service {
namespace {

const Tables tables("mute", R"sql(
  CREATE TABLE IF NOT EXISTS mute(player_id TEXT PRIMARY KEY, mute_player_ids TEXT NOT NULL) STRICT;
)sql");

// If both players have a list, the old player's replaces the other.
const Transfer transfer("UPDATE OR REPLACE mute SET player_id = ?2 WHERE player_id = ?1");

Answer selectMuteData(Call& call) {
  return call.db.rows("SELECT mute_player_ids FROM mute WHERE player_id = ?", call.player);
}

// Replaces the whole list, so the client has to send every id it wants to keep.
Answer createMuteData(Call& call) {
  call.db.save("mute", "player_id", {{"player_id", call.player}, {"mute_player_ids", call.text("mute_player_ids")}});
  return "success";
}

const Endpoints endpoints{
    {"Mute/SelectMuteData.php", "muteRead", selectMuteData, Sender::PlayerEvenIfMoved},
    {"Mute/CreateMuteData.php", "muteUpload", createMuteData},
};

}  // namespace
}  // namespace service
