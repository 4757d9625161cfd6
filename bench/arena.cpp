// The arena and the registered parties on a crowded service.
#include "ServiceLoad.h"

namespace {

// Every player has fought today and has five registered parties; 200 players have 100 favourites each.
const load::Rows rows(R"sql(
  CREATE TEMP TABLE party AS SELECT
    'Chara00001,Chara00002,Chara00003,Chara00004,Chara00005,Chara00007' AS names, '50,50,50,50,50,50' AS levels,
    '0,0,0,0,0,0' AS bonuses, '///,///,///,///,///,///' AS moves, 'Item01008,,,,,' AS held, 'Item01008' AS items,
    '0' AS item_bonuses;
  INSERT INTO togijo_party
    SELECT player_id, player_id, player_name, 'android', '4.05', 75 + i * 7919 % 15000, 50, party.*, '' FROM crowd, party;
  INSERT INTO togijo_score
    SELECT strftime('%Y/%m/%d', 'now', '+9 hours', -n.i || ' days'), player_id, player_name, 'android', '4.05', 7000, 50,
      crowd.i * 7919 % 90000 - 10000, 3, 1, '', ''
    FROM crowd, (SELECT i FROM numbers WHERE i < 7) AS n;
  INSERT INTO member
    SELECT 1000 + n.i, 'party' || n.i, player_id, player_name, 'いつものメンバー', '説明なし', 2 - n.i / 20000, 0, party.*,
      n.i % 37
    FROM numbers AS n JOIN crowd ON crowd.i = n.i % 10000, party WHERE n.i < 50000;
  INSERT INTO member_fav
    SELECT player_id, 'party' || (n.i * 31) FROM crowd, (SELECT i FROM numbers WHERE i < 100) AS n WHERE crowd.i < 200;
)sql");

// Builds a request that differs from its siblings only in name, kind and owner. The weight is left
// at its default of 1, so each kind enters the mix once.
load::Request parties(const char* name, const char* kind, const char* owner = "") {
  return load::Request({name,
                        "Member/SelectMemberData_v3.php",
                        "memberRead",
                        {{"data_type", "0"}, {"select_player_id", owner}, {"koukai_type", kind}}});
}

// Nothing reads this array: constructing its elements registers the benchmarks. Together they add
// 3 + 3 + 1 + 4 = 11 entries to the mix, so the opponents and the own score make up six of these
// eleven. Each request must find rows, since an empty list counts as a failure. The seeded
// favourites belong to players 0 to 199, which covers the senders 0 to 63; lowering that bound
// below 64 would leave some senders without any.
const load::Request requests[] = {
    load::Request({"ArenaOpponents", "Togijo/SelectTogijoData_v2.php", "togijoSearch", {{"strength", "7000"}}, 3}),
    load::Request({"ArenaOwnScore", "Togijo/SelectTogijoMyScoreData.php", "togijoMyScore", {}, 3}),
    load::Request({"ArenaRanking", "Togijo/SelectTogijoScoreData_v2.php", "togijoRanking", {{"date_shift", "0"}}}),
    parties("OwnParties", "0"),
    parties("FriendsParties", "1", "giko---"),
    parties("PublicParties", "2"),
    parties("FavouriteParties", "3"),
};

}  // namespace
