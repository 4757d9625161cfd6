// The stage browser's requests on a service with 10,000 published stages. Limit: 20 ms each.
#include "ServiceLoad.h"

namespace {

// Player 0 has 70 stages and 200 favourites, the others one stage each; everyone has cleared and rated stage 0.
const load::Rows stages(R"sql(
  INSERT INTO stage
    SELECT 1000 + n.i, 'stage' || n.i, 'stage' || n.i, player_id, player_name, 'トゲだらけの洞窟 その' || n.i, n.i % 7,
      '2025/01/31 12:00:00', '2025/01/31 12:00:00', 1,
      strftime('%Y/%m/%d %H:%M:%S', 'now', '-' || (10000 - n.i) || ' hours'), 1000 + n.i * 7919 % 10000, 0, n.i % 37,
      n.i % 101, n.i % 5, 10
    FROM numbers AS n JOIN crowd ON crowd.i = max(n.i - 69, 0) WHERE n.i < 10000;
  INSERT INTO stage_body
    SELECT 'stage' || i, 400, 'ジャンプでトゲをよけてゴールをめざそう', '0', '0', 3, 10, '9', '12', '-15',
      replace(hex(zeroblob(30)), '00', '12,'), replace(hex(zeroblob(30)), '00', '-3,2/'),
      replace(hex(zeroblob(500)), '00', '12/'), replace(hex(zeroblob(500)), '00', '120,14/'),
      replace(hex(zeroblob(500)), '00', '0/')
    FROM numbers WHERE i < 10000;
  INSERT OR IGNORE INTO stage_score
    SELECT 'stage' || iif(n.i < 10000, 0, n.i / 9 - 1110), player_id, player_name,
      iif(n.i % 3, NULL, 2000 + n.i * 31 % 5000), 900 + n.i * 7919 % 5000, n.i % 20, n.i % 4, '2025/01/31 12:00:00',
      '2025/01/31 12:00:00'
    FROM numbers AS n JOIN crowd ON crowd.i = n.i % 10000;
  INSERT INTO stage_rating SELECT stage_id, player_id, iif(hp, 'g', 'b'), '' FROM stage_score WHERE stage_id GLOB 'stage*';
  INSERT INTO stage_fav
    SELECT player_id, 'stage' || (n.i * 47), '' FROM crowd, (SELECT i FROM numbers WHERE i < 200) AS n WHERE crowd.i < 200;
)sql");

// Builds one query to the stage list. The form is taken by value, so the shared fields can be
// added to it here, and mode is "M" unless the caller names another.
load::Request list(const char* name, const char* kind, const char* sortType, engine::Form form,
                   const char* mode = "M") {
  // insert appends without looking for equal names. A form that already held "mode" would carry it
  // twice, which is why these three are parameters.
  form.insert(form.end(), {{"kind", kind}, {"mode", mode}, {"sort_type", sortType}});
  return load::Request({name, "Stage/SelectStageList_light_v5.php", "stageList", form});
}

// The values fit the rows above, so change both together. Skipping 9950 of 10,000 stages leaves a
// last page of 50, and "その4321" occurs in one stage name only. The stages' times are counted back
// from now, an hour apart, so three months hold about 2,200 of them. Stage 0 is used for ranking
// and rating because the first 10,000 score rows all go to it. This array stands below the rows
// because objects at this level are constructed in the order they are written.
const load::Request requests[] = {
    list("StagesHome", "1000", "0", {{"scene", "Top"}}),
    list("StagesOfThreeMonths", "1000", "1", {{"where_date", "過去3ヶ月"}}),
    list("StagesLastPage", "1000", "0", {{"where_date", "全検索(重め)"}, {"skip", "9950"}}),
    list("StagesOfGenre", "3", "0", {{"where_date", "過去3ヶ月"}}),
    list("StagesPopular", "101", "1", {{"more_fav_num", "5"}, {"more_good_num", "20"}}),
    list("StagesRecentlyPopular", "102", "4", {}),
    list("StagesFavourite", "100", "1", {{"fav_mode", "1"}}),
    list("StagesSearch", "1000", "1", {{"search_stage_name", "その4321"}, {"search_player_name", "その4321"}}),
    list("StagesOwn", "1000", "0", {}, "J"),
    load::Request({"StagesOwnCount", "Stage/SelectMyStages.php", "stageOwnList", {}}),
    load::Request({"StageLoad", "Stage/LoadStageData_v2.php", "stageLoad", {{"stage_id", "stage500"}}}),
    load::Request({"StageRankingOf10000",
                   "Stage/SelectStageScoreList.php",
                   "stageRanking",
                   {{"stage_id", "stage0"}, {"sort_type", "0"}}}),
    load::Request(
        {"StageRateOf10000", "Stage/UpdateStageHyouka.php", "stageRate", {{"stage_id", "stage0"}, {"goodbad", "g"}}}),
};

}  // namespace
