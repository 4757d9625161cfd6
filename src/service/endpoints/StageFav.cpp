/*
 * Holds one row for each player and stage he has marked, and looks that row up again. An update
 * deletes the row, writes it anew if the mark is to be on, and calls stages::recount last, when
 * the rows are final.
 */
#include "service/Stages.h"

// Each player's favourite stages. They are marked in the stage browser and in a stage's comment thread.

namespace service {
namespace {

const Tables tables("stageFav", R"sql(
  CREATE TABLE IF NOT EXISTS stage_fav(
    player_id TEXT NOT NULL, stage_id TEXT NOT NULL, create_dt TEXT NOT NULL, PRIMARY KEY(player_id, stage_id)) STRICT;
  CREATE INDEX IF NOT EXISTS stage_fav_stage ON stage_fav(stage_id);
)sql");

// Where both ids have marked the same stage, the primary key blocks the change and the row of ?1
// stays.
const Transfer transfer("UPDATE OR IGNORE stage_fav SET player_id = ?2 WHERE player_id = ?1");

Answer selectStageFav(Call& call) {
  return call.db.rows(R"sql(
      SELECT substr(player_id, 1, 7) AS kani_player_id, stage_id AS sure_id, create_dt FROM stage_fav
      WHERE player_id = ? AND stage_id = ?)sql",
                      call.player, call.text("stage_id"));
}

/// Without a "mode" it toggles the mark.
Answer updateStageFav(Call& call) {
  constexpr size_t longestId = 64;
  const std::string stage = call.text("stage_id"), mode = call.text("mode");
  if (stage.empty() || stage.size() > longestId) return "error";
  // The delete reports the earlier state and also frees the key, so the insert below cannot
  // collide.
  const bool wasOn = call.db.run("DELETE FROM stage_fav WHERE player_id = ? AND stage_id = ?", call.player, stage) > 0;
  // Any other mode than "insert" clears the mark.
  const bool isOn = mode.empty() ? !wasOn : mode == "insert";
  if (isOn) call.db.run("INSERT INTO stage_fav VALUES(?, ?, ?)", call.player, stage, call.now.text());
  stages::recount(call.db, stage);
  return isOn ? "inserted" : "deleted";
}

const Endpoints endpoints{
    {"Stage/SelectStageFav.php", "stageFavRead", selectStageFav},
    {"Stage/UpdateStageFav.php", "stageFavUpdate", updateStageFav},
};

}  // namespace
}  // namespace service
