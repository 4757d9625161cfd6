/*
 * Keeps presents as rows that stay open while `receipt` is null, and lets a player list them and
 * take them. Listing first writes the presents that are due, the welcome stones and whatever the
 * registered deliveries add, and then reads the open rows. Stones are granted under a key, and the
 * unique pair of player and key turns a repeated grant into nothing. Taking a mail only fills in
 * its receipt, so the key stays in the table and the same present can't be granted a second time.
 */
#include "service/Mailbox.h"

// The mailbox and the login bonus. A received present keeps its row, with the receipt of the request that took it.

namespace service {
namespace {

// `grant_key` names a present that a player gets only once. Mails that the operator adds leave it empty.
const Tables tables("mailbox", R"sql(
  CREATE TABLE IF NOT EXISTS mailbox(
    id INTEGER PRIMARY KEY AUTOINCREMENT, player_id TEXT NOT NULL,
    mail_type TEXT NOT NULL, mail_title TEXT NOT NULL, mail_naiyou TEXT NOT NULL DEFAULT '',
    housyu_class_name TEXT NOT NULL DEFAULT '', housyu_num INTEGER NOT NULL DEFAULT 1,
    give_date TEXT NOT NULL DEFAULT (strftime('%Y/%m/%d', 'now', '+9 hours')),
    create_dt TEXT NOT NULL DEFAULT (strftime('%Y/%m/%d %H:%M:%S', 'now', '+9 hours')),
    from_kani_player_id TEXT NOT NULL DEFAULT '', from_player_name TEXT NOT NULL DEFAULT '',
    grant_key TEXT, receipt TEXT, UNIQUE(player_id, grant_key)) STRICT;
)sql");

// Where both players were granted the same present, the old player's row stays.
const Transfer transfer("UPDATE OR REPLACE mailbox SET player_id = ?2 WHERE player_id = ?1");

constexpr int64_t loginBonusStones = 5;
constexpr int64_t welcomeStones = 45;  // one ten-draw
// Older open mails beyond this number appear once newer ones have been taken.
constexpr int64_t mostListed = 100;

std::string today(const Call& call) { return call.now.text("yyyy/MM/dd"); }
// The day is part of the key, so a player gets one bonus a day.
std::string loginBonusKey(const Call& call) { return "login " + today(call); }

// The list is made at the first use, so a `Delivery` can register during static initialization,
// whichever source file comes first.
std::vector<void (*)(Call&)>& deliveries() {
  static std::vector<void (*)(Call&)> all;
  return all;
}

// Empty until today's bonus is granted. The receipt isn't looked at, so a bonus whose mail was
// already taken is still found.
Answer selectLoginBonus(Call& call) {
  return call.db.rows(R"sql(
      SELECT substr(player_id, 1, 7) AS kani_player_id, give_date FROM mailbox
      WHERE player_id = ? AND grant_key = ?)sql",
                      call.player, loginBonusKey(call));
}

Answer grantLoginBonus(Call& call) {
  mailbox::grantStonesOnce(call, call.player, loginBonusKey(call), "ログインボーナス", loginBonusStones);
  return "success";
}

/// The newest first.
Answer selectMails(Call& call) {
  mailbox::grantStonesOnce(call, call.player, "welcome", "タビロンへようこそ！", welcomeStones);
  for (const auto deliver : deliveries()) deliver(call);
  return call.db.rows(R"sql(
      SELECT substr(player_id, 1, 7) AS kani_player_id, mail_type, mail_title, mail_naiyou, housyu_class_name,
        housyu_num, create_dt, create_dt AS update_dt, give_date, from_kani_player_id, from_player_name
      FROM mailbox WHERE player_id = ? AND receipt IS NULL ORDER BY id DESC LIMIT ?)sql",
                      call.player, mostListed);
}

/// Takes one mail. A repeat with the same receipt takes none and succeeds.
Answer deleteMail(Call& call) {
  const std::string receipt = call.text("receipt");
  if (receipt.size() != 16) throw BadRequest("a deletion needs a receipt");
  // This comes before the update, or a repeated request would take the next mail with the same
  // contents.
  if (!call.db.rows("SELECT 1 FROM mailbox WHERE player_id = ? AND receipt = ?", call.player, receipt).empty())
    return "success";
  // The request describes a mail by its contents, and `min(id)` picks the oldest match. Of two
  // equal mails with the ids 7 and 9, the first receipt takes 7 and another one 9. Without a match
  // the minimum is null, no row changes and the answer is "none".
  const int taken = call.db.run(R"sql(
      UPDATE mailbox SET receipt = ? WHERE id = (
        SELECT min(id) FROM mailbox
        WHERE player_id = ? AND receipt IS NULL AND mail_type = ? AND mail_title = ? AND give_date = ?
          AND housyu_class_name = ? AND housyu_num = ?))sql",
                                receipt, call.player, call.text("mail_type"), call.text("mail_title"),
                                call.text("give_date"), call.text("housyu_class_name"), call.number("housyu_num"));
  return taken ? "success" : "none";
}

const Endpoints endpoints{
    {"PresentedLogbo/SelectPresentedLogbo_v2.php", "logboRead", selectLoginBonus},
    {"Mailbox/InsertLogboAndInsertPresentedLogbo.php", "logboGrant", grantLoginBonus},
    {"Mailbox/SelectMyMailbox_v2.php", "mailRead", selectMails},
    {"Mailbox/DeleteMyMailbox_v2.php", "mailDelete", deleteMail},
};

}  // namespace

// The insert is ignored if the player already has a row with this key, open or taken, so callers
// need no check of their own.
void mailbox::grantStonesOnce(Call& call, const std::string& player, const std::string& key, const std::string& title,
                              int64_t stones) {
  call.db.run(R"sql(
      INSERT OR IGNORE INTO mailbox(
        player_id, mail_type, mail_title, housyu_class_name, housyu_num, give_date, create_dt, grant_key)
      VALUES(?, 'item', ?, 'Item00001', ?, ?, ?, ?))sql",
              player, title, stones, today(call), call.now.text(), key);
}

mailbox::Delivery::Delivery(void (*deliver)(Call&)) { deliveries().push_back(deliver); }

}  // namespace service
