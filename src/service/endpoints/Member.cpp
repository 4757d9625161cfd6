/*
 * Stores parties in `member` and the favourites as pairs of player and party in `member_fav`.
 * `fav_cnt` repeats the number of a party's pairs so that the public list can be sorted by it;
 * whatever adds or removes pairs of an existing party has to bring it up to date. The condition
 * `isVisible` decides who may see a party, both in the lists and before a favourite is added. It
 * expects the asking player as ?1 and the party under the alias `m`.
 */
#include <algorithm>
#include <cctype>

#include "service/Parties.h"
#include "service/Players.h"
#include "service/Seeds.h"

// Registered parties and the players' favourites among them. A party is never changed, only deleted.

namespace service {
namespace {

// `koukai_type`: 0 for the owner only, 1 for his friends too, 2 for everyone.
const Tables tables("member", R"sql(
  CREATE TABLE IF NOT EXISTS member(
    id INTEGER PRIMARY KEY, member_id TEXT NOT NULL UNIQUE, player_id TEXT NOT NULL, player_name TEXT NOT NULL,
    member_name TEXT NOT NULL, member_setsumei TEXT NOT NULL, koukai_type INTEGER NOT NULL, data_type INTEGER NOT NULL,
    chara_class_names TEXT NOT NULL, chara_lvs TEXT NOT NULL, chara_hoseis TEXT NOT NULL,
    chara_rep_skills TEXT NOT NULL, chara_mochimonos TEXT NOT NULL,
    item_class_names TEXT NOT NULL, item_hoseis TEXT NOT NULL, fav_cnt INTEGER NOT NULL DEFAULT 0) STRICT;
  CREATE INDEX IF NOT EXISTS member_owner ON member(player_id, data_type);
  CREATE INDEX IF NOT EXISTS member_popular ON member(data_type, koukai_type, fav_cnt, id);
  CREATE TABLE IF NOT EXISTS member_fav(
    player_id TEXT NOT NULL, member_id TEXT NOT NULL, PRIMARY KEY(player_id, member_id)) STRICT;
  CREATE INDEX IF NOT EXISTS member_fans ON member_fav(member_id);
)sql",
                    {Tables::shorten("member", {"player_name"})});

// The count is lowered before the favourites are merged, because a shared favourite is recognized
// by its two rows and the REPLACE leaves only one. A party with 8 fans, both players among them,
// goes to 7.
const Transfer transfers[] = {
    Transfer("UPDATE member SET player_id = ?2 WHERE player_id = ?1"),
    // A favourite of both players counts once from now on.
    Transfer(R"sql(
      UPDATE member SET fav_cnt = fav_cnt - 1 WHERE member_id IN (
        SELECT member_id FROM member_fav WHERE player_id IN (?1, ?2) GROUP BY member_id HAVING count(*) = 2))sql"),
    Transfer("UPDATE OR REPLACE member_fav SET player_id = ?2 WHERE player_id = ?1"),
};

// The limit on parties covers both data types together.
constexpr int64_t mostParties = 30, mostFavourites = 100;
// `dataTypes` is a count, so the valid types are 0 and 1, while `forEveryone` is itself the
// highest valid `koukai_type`.
constexpr int64_t dataTypes = 2, forEveryone = 2;
// The values of `koukai_type` in a request for a list. There the field chooses the list and isn't
// a party's visibility, so the order of these names matters.
enum ListKind { Own, OfFriend, Public, Favourites };

/// The condition that the player ?1 may see the party `m`.
const std::string isVisible = R"sql(
    (m.koukai_type = 2 OR m.player_id = ?1
      OR (m.koukai_type = 1 AND EXISTS(SELECT 1 FROM friend WHERE player_id = ?1 AND friend_id = m.player_id))))sql";

// Counts the rows anew instead of adding or subtracting one, so calling it again does no harm. An
// unknown party changes nothing.
void countFans(Database& db, const std::string& memberId) {
  db.run("UPDATE member SET fav_cnt = (SELECT count(*) FROM member_fav WHERE member_id = ?1) WHERE member_id = ?1",
         memberId);
}

// Each party of the file is stored once per data type, under consecutive ids: the first gets
// seed-00001 and seed-00002, the second seed-00003 and seed-00004. The hyphen keeps these ids
// apart from those of players' parties, which may have only letters and digits.
const Seed seed("members", [](Database& db, const json& file, engine::DateTime) {
  int count = 0;
  for (const json& party : file) {
    const seeds::Player& player = seeds::player(party.at("by"));
    for (int64_t dataType = 0; dataType < dataTypes; dataType++) {
      const std::string memberId = fmt::format("seed-{:05}", ++count);
      Database::Row row = parties::fromSeed(party.at("members"), party.at("level"));
      row.insert({{"member_id", memberId},
                  {"player_id", player.id},
                  {"player_name", player.name},
                  {"member_name", seeds::text(party.at("name"))},
                  {"member_setsumei", seeds::text(party.at("text"))},
                  {"koukai_type", party.value("koukai_type", forEveryone)},
                  {"data_type", dataType}});
      db.save("member", "member_id", row);
      // The pair is the primary key, so a fan may be listed only once for a party.
      for (const json& fan : party.value("fans", json::array()))
        db.run("INSERT INTO member_fav VALUES(?, ?)", seeds::player(fan).id, memberId);
      // Needs the party's row, which is why the party is saved before its fans are counted.
      countFans(db, memberId);
    }
  }
});

Answer createMemberData(Call& call) {
  constexpr size_t idLength = 10, longestName = 200, longestDescription = 2000;  // in bytes
  const std::string memberId = call.text("member_id"), name = call.text("member_name");
  if (memberId.size() != idLength || !std::ranges::all_of(memberId, [](unsigned char c) { return std::isalnum(c); }))
    throw BadRequest("a party's id is ten letters and digits");
  if (name.empty() || name.size() > longestName || call.text("member_setsumei").size() > longestDescription)
    throw BadRequest("the name or the description has a wrong length");
  if (call.count("koukai_type") > forEveryone || call.count("data_type") >= dataTypes) throw BadRequest("unknown type");
  Database::Row row = parties::take(call);

  // An id that is in use is refused whoever owns it. As parties are never changed, saving over the
  // old row would break that rule.
  if (!call.db.rows("SELECT 1 FROM member WHERE member_id = ?", memberId).empty()) return "error";
  if (call.db.value<int64_t>("SELECT count(*) FROM member WHERE player_id = ?", call.player) >= mostParties)
    return "record_max";
  row.merge(call.take({"member_id", "player_name", "member_name", "member_setsumei"}));
  row.insert(
      {{"player_id", call.player}, {"koukai_type", call.count("koukai_type")}, {"data_type", call.count("data_type")}});
  call.db.save("member", "member_id", row);
  return "success";
}

/// The newest first; the public list has the hundred with the most favourites.
Answer selectMemberData(Call& call) {
  // In each list ?1 is the asking player and ?2 the data type. `my_fav_cnt` is 1 if the asking
  // player has the party among his favourites, otherwise 0.
  static const std::string select =
      "SELECT m.member_id, member_name, member_setsumei, player_name, koukai_type, fav_cnt, " + parties::columns +
      ", EXISTS(SELECT 1 FROM member_fav WHERE player_id = ?1 AND member_id = m.member_id) AS my_fav_cnt FROM ";
  const int64_t dataType = call.count("data_type");
  // For the player's own parties `isVisible` holds through the owner's id. For another owner it
  // leaves the public ones and, if the two are friends, those for friends.
  const auto partiesOf = [&](const std::string& owner) {
    return call.db.rows(
        select + "member AS m WHERE player_id = ?3 AND data_type = ?2 AND " + isVisible + " ORDER BY id DESC",
        call.player, dataType, owner);
  };
  switch (call.count("koukai_type")) {
    case Own:
      return partiesOf(call.player);
    case OfFriend:
      return partiesOf(players::fullId(call.db, call.text("select_player_id")).value_or(""));
    case Public:
      return call.db.rows(
          select + "member AS m WHERE data_type = ?2 AND koukai_type = 2 ORDER BY fav_cnt DESC, id DESC LIMIT 100",
          call.player, dataType);
    case Favourites:
      // In SQLite, CROSS JOIN fixes the order of the loops: the player's favourites are read first
      // and each party is then looked up by its id. The latest favourite comes first. Parties that
      // the player may no longer see are left out, though their rows in `member_fav` remain.
      return call.db.rows(select +
                              "member_fav AS f CROSS JOIN member AS m USING (member_id) "
                              "WHERE f.player_id = ?1 AND data_type = ?2 AND " +
                              isVisible + " ORDER BY f.rowid DESC",
                          call.player, dataType);
  }
  throw BadRequest("unknown list kind");
}

Answer deleteMemberData(Call& call) {
  const std::string memberId = call.text("member_id");
  // The owner is part of the condition, so a party of someone else gives "error" and its
  // favourites stay untouched.
  if (!call.db.run("DELETE FROM member WHERE member_id = ? AND player_id = ?", memberId, call.player)) return "error";
  call.db.run("DELETE FROM member_fav WHERE member_id = ?", memberId);
  return "success";
}

// A party that doesn't exist and one that the player may not see get the same answer.
Answer addFavourite(Call& call, const std::string& memberId) {
  Database& db = call.db;
  if (db.rows("SELECT 1 FROM member AS m WHERE member_id = ?2 AND " + isVisible, call.player, memberId).empty())
    return "error";
  // Asked before the limit, so a player with 100 favourites who repeats a request hears "inserted"
  // and not "record_max".
  if (!db.rows("SELECT 1 FROM member_fav WHERE player_id = ? AND member_id = ?", call.player, memberId).empty())
    return "inserted";
  // A former friend's parties don't count: the player can no longer list them to remove them.
  const auto count = db.value<int64_t>(
      "SELECT count(*) FROM member_fav AS f CROSS JOIN member AS m USING (member_id) WHERE f.player_id = ?1 AND " +
          isVisible,
      call.player);
  if (count >= mostFavourites) return "record_max";
  db.run("INSERT INTO member_fav VALUES(?, ?)", call.player, memberId);
  countFans(db, memberId);
  return "success";
}

// "I" adds a favourite and "D" removes one. Removing asks for no visibility and succeeds even if
// there was no such favourite, so it can be repeated.
Answer createMemberFav(Call& call) {
  const std::string memberId = call.text("member_id"), mode = call.text("mode");
  if (mode == "I") return addFavourite(call, memberId);
  if (mode != "D") throw BadRequest("unknown mode");
  call.db.run("DELETE FROM member_fav WHERE player_id = ? AND member_id = ?", call.player, memberId);
  countFans(call.db, memberId);
  return "success";
}

const Endpoints endpoints{
    {"Member/CreateMemberData_v2.php", "memberCreate", createMemberData},
    {"Member/SelectMemberData_v3.php", "memberRead", selectMemberData},
    {"Member/DeleteMemberData.php", "memberDelete", deleteMemberData},
    {"Member/CreateMemberFav.php", "memberFav", createMemberFav},
};

}  // namespace
}  // namespace service
