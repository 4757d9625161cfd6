#include "core/Version.h"
#include "engine/Strings.h"
#include "service/Endpoint.h"
#include "service/Players.h"
#include "service/SaveLists.h"

// What the game reads from the service before it lets a player in, and the logs that it sends. Whoever runs the service
// changes the rows in the database; the ones here are only for a new one.

namespace service {
namespace {

const Tables tables("common", R"sql(
  CREATE TABLE IF NOT EXISTS admin(
    id INTEGER PRIMARY KEY, record_key TEXT NOT NULL,
    value_1 TEXT, value_2 TEXT, value_3 TEXT, value_4 TEXT, value_5 TEXT,
    value_6 TEXT, value_7 TEXT, value_8 TEXT, value_9 TEXT, value_10 TEXT, create_dt TEXT) STRICT;
  INSERT INTO admin(record_key, value_1)
    SELECT column1, column2 FROM (VALUES
      ('android_version', '4.05'),
      ('android_last_bundle_code', '405'),
      ('android_maintenance_bundle_code', '0'),
      ('android_info', replace('タビロンへようこそ( ´∀｀)||' ||
        '【まずは冒険へ】|下の「冒険」から旅に出られます。|セーブは自動です。||' ||
        '【ログインボーナス】|毎日「ごほうび」に届きます。||' ||
        '【なかまをふやそう】|ムーンストーンをためて「ガチャ」へ！||' ||
        '【つかれたら】|HPとPPは、時間がたつと回復します。||' ||
        '【ステージ】|じぶんで作って、みんなに公開できます。', '|', char(10))))
    WHERE NOT EXISTS (SELECT 1 FROM admin);
  INSERT INTO admin(record_key, value_3)
    SELECT 'android_ad_rewards', 'UnityAds' WHERE NOT EXISTS (SELECT 1 FROM admin WHERE record_key = 'android_ad_rewards');

  CREATE TABLE IF NOT EXISTS master(id INTEGER PRIMARY KEY, kind TEXT NOT NULL, value TEXT NOT NULL) STRICT;
  CREATE TABLE IF NOT EXISTS url_white_list(id INTEGER PRIMARY KEY, url TEXT NOT NULL) STRICT;
  INSERT INTO url_white_list(url)
    SELECT column1 FROM (VALUES ('https://community.example/'), ('https://store.example/'))
    WHERE NOT EXISTS (SELECT 1 FROM url_white_list);
  CREATE TABLE IF NOT EXISTS ban(
    id INTEGER PRIMARY KEY, device_id TEXT, kani_player_id TEXT, type TEXT, create_dt TEXT) STRICT;
  CREATE TABLE IF NOT EXISTS ban_banner(id INTEGER PRIMARY KEY, ip_addr TEXT, device_id TEXT, create_dt TEXT) STRICT;

  CREATE TABLE IF NOT EXISTS user_log(
    id INTEGER PRIMARY KEY, player_id TEXT, method TEXT, total_charas_num_with_hosei TEXT,
    total_items_num_with_hosei TEXT, ishi_num TEXT, create_dt TEXT) STRICT;
  CREATE TABLE IF NOT EXISTS restore_log(
    id INTEGER PRIMARY KEY, player_id TEXT, device_id TEXT, title TEXT, cls TEXT, method TEXT,
    value_1 TEXT, value_2 TEXT, value_3 TEXT, create_dt TEXT) STRICT;
)sql");

/// The rows name the versions that may play. Whatever they say, the one that came with this service may too: after an
/// update they are still those of the version that made the database.
Answer selectAdminData(Call& call) {
  json rows = call.db.rows(R"sql(
      SELECT record_key, value_1, value_2, value_3, value_4, value_5, value_6, value_7, value_8, value_9, value_10,
        create_dt
      FROM admin ORDER BY id)sql");
  rows.push_back({{"record_key", "android_version_2"}, {"value_1", appVersion}});
  return rows;
}

Answer selectMasterData(Call& call) {
  return call.db.rows("SELECT id, kind, value FROM master WHERE kind = ? ORDER BY id", call.text("kind"));
}

Answer selectUrlWhiteList(Call& call) { return call.db.rows("SELECT url FROM url_white_list ORDER BY id"); }

/// Only the sender's own rows.
Answer selectBanBanner(Call& call) {
  return call.db.rows(
      "SELECT ip_addr, device_id, create_dt FROM ban_banner WHERE device_id = ?1 AND ?1 <> '' ORDER BY id",
      call.device);
}

/// Everyone gets this list, so it names no devices.
Answer selectBanList(Call& call) {
  return call.db.rows("SELECT '' AS device_id, kani_player_id, type, create_dt FROM ban ORDER BY id");
}

/// The bans of the device that sends, and of the player it names. Anyone can name him, so no device is told.
Answer findOwnBans(Call& call) {
  return call.db.rows(R"sql(
      SELECT '' AS device_id, kani_player_id, type, create_dt FROM ban
      WHERE (device_id = ?1 AND ?1 <> '') OR (kani_player_id = ?2 AND ?2 <> '') ORDER BY id)sql",
                      call.device, players::publicId(call.text("player_id")));
}

/// A row "date_maintenance" closes the service: its text, up to a ":", is what the players are told.
Answer now(Call& call) {
  const auto notice = call.db.value<std::string>(
      "SELECT value_1 FROM admin WHERE record_key = 'date_maintenance' AND value_1 <> '' ORDER BY id DESC");
  return notice ? "Maintenance:" + *notice : call.now.text();
}

/// Logs keep their newest rows, and the beginning of long texts.
Answer add(Call& call, const std::string& table, Database::Row row) {
  constexpr int longestText = 1000;
  constexpr int64_t mostRows = 10'000;
  row["player_id"] = call.text("player_id");
  row["create_dt"] = call.now.text();
  for (auto& [name, value] : row) value = engine::text::first(std::get<std::string>(value), longestText);
  call.db.save(table, "id", row);
  call.db.run("DELETE FROM " + table + " WHERE id <= last_insert_rowid() - ?", mostRows);
  return "success";
}

Answer addUserLog(Call& call) {
  return add(call, "user_log",
             call.take({"method", "total_charas_num_with_hosei", "total_items_num_with_hosei", "ishi_num"}));
}

/// It is written before a restored player has his id, so the id may be missing, but not another device's.
Answer addRestoreLog(Call& call) {
  if (!players::mayShow(call.db, players::publicId(call.text("player_id")), call.device))
    throw BadRequest("another device's player");
  auto row = call.take({"title", "cls", "method", "value_1", "value_2", "value_3"});
  row["device_id"] = call.device;
  return add(call, "restore_log", row);
}

// Also for players who have no id yet.
const Endpoints endpoints{
    {"Common/Admin/SelectAdminData.php", "adminRead", selectAdminData, Sender::Anyone},
    {"Common/Master/SelectMasterData.php", "master", selectMasterData, Sender::Anyone},
    {"Common/UrlWhiteList/SelectUrlWhiteList.php", "urlWhiteList", selectUrlWhiteList, Sender::Anyone},
    {"Admob/SelectBanBanner.php", "bannerBan", selectBanBanner, Sender::Anyone},
    {"Common/Ban/SelectBanList_v2.php", "banList", selectBanList, Sender::Anyone},
    {"Common/Ban/YouFindBanList_v2.php", "ownBan", findOwnBans, Sender::Anyone},
    {"Common/Date/GetNowDateWithMaintenance.php", "date", now, Sender::Anyone},
    {"Common/Log/Insert_UserLog.php", "userLog", addUserLog, Sender::Player, saveLists},
    {"Common/RestoreLog/Insert_RestoreLog.php", "restoreLog", addRestoreLog, Sender::Anyone},
};

}  // namespace
}  // namespace service
