// The timeline and the lists of players on a crowded service.
#include "ServiceLoad.h"

namespace {

// Ten posts a player, a fifth of them addressed to someone. The asking players have 100 friends and 20 requests each,
// and the first of them has a request of everyone.
const load::Rows rows(R"sql(
  INSERT INTO profile SELECT player_id, player_name || i, 'よろしくお願いします', '10001', '2026/01/31 12:00:00' FROM crowd;
  INSERT INTO timeline(timeline_id, player_id, player_name, message, to_player_id, create_dt)
    SELECT 'post' || n.i, author.player_id, author.player_name, '今日は砂漠を越えました。',
      iif(n.i % 5 = 0, addressee.player_id, ''), '2026/01/31 12:00:00'
    FROM numbers AS n JOIN crowd AS author ON author.i = n.i % 10000 JOIN crowd AS addressee ON addressee.i = n.i / 5 % 64;
  INSERT INTO timeline_love SELECT 'post' || n.i, player_id FROM numbers AS n JOIN crowd ON crowd.i = n.i % 977;
  INSERT INTO friend
    SELECT a.player_id, b.player_id FROM crowd AS a, crowd AS b WHERE a.i < 64 AND b.i % 100 = 99;
  INSERT INTO friend_request
    SELECT b.player_id, a.player_id, 'sinsei' FROM crowd AS a, crowd AS b
    WHERE a.i < 64 AND b.i % 500 = 498 OR a.i = 0 AND b.i > 0 AND b.i % 100 <> 99;
)sql");

engine::Form firstPage(const char* mode, const char* searchName = "") {
  return {{"mode", mode}, {"search_name", searchName}, {"start_row", "0"}, {"end_row", "50"}};
}

const load::Request requests[] = {
    load::Request({"Timeline", "Timeline/SelectTimelineData_v3.php", "timelineRead", firstPage("T"), 6}),
    load::Request({"Replies", "Timeline/SelectTimelineData_v3.php", "timelineRead", firstPage("R")}),
    load::Request({"Friends", "Timeline/SelectFriendData_v3.php", "friendRead", {}, 2}),
    load::Request({"FriendCandidates", "Timeline/SelectFriendSinseiList_v4.php", "friendSearch", firstPage("")}),
    load::Request({"FriendSearch", "Timeline/SelectFriendSinseiList_v4.php", "friendSearch", firstPage("S", "4242")}),
    load::Request({"FriendRequests", "Timeline/SelectFriendSyouninList_v2.php", "friendSearch"}),
    load::Request({"SaveProfile",
                   "Timeline/CreateTimelineUserData.php",
                   "profileWrite",
                   {{"player_name_input", "ベンチ"}, {"profile", ""}, {"icon_id", "10001"}}}),
};

}  // namespace
