#include "engine/Strings.h"
#include "service/Endpoint.h"
#include "service/Seeds.h"

// What others see of a player: a name that no one else has, a few lines and an icon.

namespace service {
namespace {

/// Of the names that begin and end with ordinary signs, none has white space around it. What a name may have there is
/// too much for a condition, so a few others are among these.
const std::string maybeSpaced = [] {
  const std::string ordinary =
      "!-~¡-¬\u2070-\u27ff\u2900-\u2fff\u3001-\u3163\u3165-\ufdff\uff01-\uff9f\U0001f000-\U0001faff";
  return "(player_name GLOB '[^" + ordinary + "]*' OR player_name GLOB '*[^" + ordinary + "]')";
}();

const Tables tables("profile", R"sql(
  CREATE TABLE IF NOT EXISTS icon(
    icon_id TEXT PRIMARY KEY, icon_name TEXT NOT NULL, icon_path TEXT NOT NULL, sprite_index INTEGER NOT NULL,
    icon_type TEXT NOT NULL) STRICT;
  CREATE TABLE IF NOT EXISTS profile(
    player_id TEXT PRIMARY KEY, player_name TEXT NOT NULL UNIQUE, profile TEXT NOT NULL, icon_id TEXT NOT NULL,
    update_dt TEXT NOT NULL) STRICT;
  CREATE INDEX IF NOT EXISTS profile_by_update ON profile(update_dt);
)sql",
                    {"CREATE INDEX profile_spaced ON profile(player_name) WHERE " + maybeSpaced});

const Transfer transfer("UPDATE OR REPLACE profile SET player_id = ?2 WHERE player_id = ?1");

constexpr int longestName = 20, longestProfile = 250;

const Seed icons("icons", [](Database& db, const json& file, engine::DateTime) {
  for (const json& icon : file) {
    const bool isItem = icon.contains("item");
    const std::string name = icon.at("name");
    const std::string path = isItem ? "Item/" + icon.at("item").get<std::string>() + "/" + name
                                    : "CharaChip/" + icon.value("chip", name) + "チップ";
    db.run("INSERT INTO icon VALUES(?, ?, ?, ?, ?)", icon.at("id").get<std::string>(), name, path, isItem ? 0 : 7,
           isItem ? "Item" : "Chip");
  }
});

const Seed profiles("profiles", [](Database& db, const json& file, engine::DateTime now) {
  for (const json& profile : file) {
    const auto& player = seeds::player(profile.at("by"));
    db.run("INSERT OR IGNORE INTO profile VALUES(?, ?, ?, ?, ?)", player.id, player.name,
           seeds::text(profile.at("text")), profile.at("icon").get<std::string>(), now.text());
  }
});

Answer selectIcons(Call& call) { return call.db.rows("SELECT * FROM icon ORDER BY rowid"); }

Answer selectProfile(Call& call) {
  return call.db.rows(R"sql(
      SELECT substr(player_id, 1, 7) AS kani_player_id, icon_id, icon_name, icon_path, sprite_index, icon_type, profile,
             player_name
      FROM profile JOIN icon USING (icon_id) WHERE player_id = ?)sql",
                      call.player);
}

/// The name as it is stored; nothing when someone else has it. Names that differ only in the white space around them
/// look alike. Some were stored before it was cut off, and their owners keep them.
std::optional<std::string> freeName(Call& call, const std::string& name) {
  bool isTaken = false;
  const std::string alike =
      "SELECT player_id, player_name FROM profile WHERE player_name = ?1 UNION ALL "
      "SELECT player_id, player_name FROM profile WHERE instr(player_name, ?1) AND " +
      maybeSpaced;
  for (const json& row : call.db.rows(alike, name)) {
    const std::string stored = row["player_name"];
    if (engine::text::trimmed(stored) != name) continue;
    if (row["player_id"] == call.player) return stored;
    isTaken = true;
  }
  return isTaken ? std::nullopt : std::optional(name);
}

Answer saveProfile(Call& call) {
  const std::string name = engine::text::trimmed(engine::text::oneLine(call.text("player_name_input")));
  const std::string profile = call.text("profile"), icon = call.text("icon_id");
  // Names are shown in texts that read tags.
  const bool isSound = !name.empty() && engine::text::length(name) <= longestName &&
                       name.find_first_of("<>") == std::string::npos && engine::text::length(profile) <= longestProfile;
  if (!isSound || call.db.rows("SELECT 1 FROM icon WHERE icon_id = ?", icon).empty()) return "error";
  const auto stored = freeName(call, name);
  if (!stored) return "player_name_error";
  call.db.save("profile", "player_id",
               {{"player_id", call.player},
                {"player_name", *stored},
                {"profile", profile},
                {"icon_id", icon},
                {"update_dt", call.now.text()}});
  return "success";
}

const Endpoints endpoints{
    {"Timeline/SelectIconData.php", "iconRead", selectIcons},
    {"Timeline/SelectTimelineUserData.php", "profileRead", selectProfile},
    {"Timeline/CreateTimelineUserData.php", "profileWrite", saveProfile},
};

}  // namespace
}  // namespace service
