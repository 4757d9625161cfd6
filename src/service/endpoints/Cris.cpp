/*
 * Keeps one row per player with points, records and a resumable run, which the client can read,
 * update or spend from. Both writing endpoints ask isBooked first and answer "same" for a receipt
 * that is already stored, so a repeated request changes nothing. A change that went through ends
 * in book, which stores the receipt. A purchase that was turned down stores none, so the same
 * receipt can be tried again.
 */
#include "service/Endpoint.h"

// The crystal tower: a player's battle points, his records, and the run that he can resume.

namespace service {
namespace {

const Tables tables("cris", R"sql(
  CREATE TABLE IF NOT EXISTS cris(
    player_id TEXT PRIMARY KEY, bp INTEGER NOT NULL DEFAULT 0, max_bp INTEGER NOT NULL DEFAULT 0,
    max_floor INTEGER NOT NULL DEFAULT 0, max_win_cnt INTEGER NOT NULL DEFAULT 0,
    chara_class_names TEXT, chara_lvs TEXT, chara_hoseis TEXT, chara_rep_skills TEXT, chara_mochimonos TEXT,
    item_class_names TEXT, item_hoseis TEXT, chara_hps TEXT, chara_pps TEXT, encount_indeies TEXT,
    encounted_cnt INTEGER, current_floor INTEGER, current_floor_bp INTEGER, current_total_bp INTEGER,
    current_floor_win_cnt INTEGER, current_all_win_cnt INTEGER) STRICT;
  CREATE TABLE IF NOT EXISTS cris_receipt(
    player_id TEXT NOT NULL, receipt TEXT NOT NULL, PRIMARY KEY (player_id, receipt)) STRICT;
)sql");

// The new player may have a row of his own; OR REPLACE drops it in favour of the old player's.
const Transfer transfer("UPDATE OR REPLACE cris SET player_id = ?2 WHERE player_id = ?1");

/// The client counts in 32 bits.
constexpr int64_t mostPoints = 999'999'999;

// Larger numbers are cut, not refused: 2,000,000,000 becomes 999,999,999.
int64_t amount(const Call& call, const std::string& field) { return std::min(call.count(field), mostPoints); }

bool isBooked(Call& call) {
  if (call.text("receipt").empty()) throw BadRequest("no receipt");
  return !call.db
              .rows("SELECT 1 FROM cris_receipt WHERE player_id = ? AND receipt = ?", call.player, call.text("receipt"))
              .empty();
}

Answer book(Call& call) {
  call.db.run("INSERT INTO cris_receipt VALUES(?, ?)", call.player, call.text("receipt"));
  return "success";
}

Answer selectRow(Call& call) { return call.db.rows("SELECT * FROM cris WHERE player_id = ?", call.player); }

Answer updateRow(Call& call) {
  if (isBooked(call)) return "same";
  auto row = call.take({"chara_class_names", "chara_lvs", "chara_hoseis", "chara_rep_skills", "chara_mochimonos",
                        "item_class_names", "item_hoseis", "chara_hps", "chara_pps", "encount_indeies"});
  for (const char* field : {"encounted_cnt", "current_floor", "current_floor_bp", "current_total_bp",
                            "current_floor_win_cnt", "current_all_win_cnt"})
    row[field] = amount(call, field);
  row["player_id"] = call.player;
  // Must come before the UPDATE, which would match nothing for a player without a row. The columns
  // for points and records are left out here, so they start at 0.
  call.db.save("cris", "player_id", row);
  // Points add up to the cap: 999,999,990 plus 20 gives 999,999,999. Records only rise.
  call.db.run(R"sql(
      UPDATE cris SET bp = min(bp + ?, ?), max_bp = max(max_bp, ?), max_floor = max(max_floor, ?),
                      max_win_cnt = max(max_win_cnt, ?)
      WHERE player_id = ?)sql",
              amount(call, "give_bp"), mostPoints, amount(call, "total_bp"), amount(call, "floor"),
              amount(call, "win_cnt"), call.player);
  return book(call);
}

Answer buy(Call& call) {
  if (isBooked(call)) return "same";
  const int64_t price = call.number("syouhi_bp");
  const auto points = call.db.value<int64_t>("SELECT bp FROM cris WHERE player_id = ?", call.player);
  if (!points) return "No Data Error";
  // A negative price would add points. A price equal to the points is allowed and leaves 0.
  if (price < 0 || price > *points) return "Minus Error";
  call.db.run("UPDATE cris SET bp = bp - ? WHERE player_id = ?", price, call.player);
  return book(call);
}

const Endpoints endpoints{
    {"Cris/SelectCrisUserData.php", "crisRead", selectRow},
    {"Cris/UpdateCrisUserData.php", "crisUpdate", updateRow},
    {"Cris/BuyCrisItem.php", "crisBuy", buy},
};

}  // namespace
}  // namespace service
