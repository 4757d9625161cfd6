#include "engine/Strings.h"
#include "service/Stages.h"

// Reading stages: the browser's lists, and one whole record. A query is put together from fixed pieces only.

namespace service {
namespace {

constexpr int64_t pageSize = 50, lastGenre = 6;
constexpr int64_t ownFavourites = 100, popular = 101, recentlyPopular = 102;

/// Records of the stages whose `id` the query `chosen` gives, as the player ?1 sees them.
std::string records(const std::string& chosen, const std::string& order, bool withObjects = false) {
  return fmt::format(R"sql(
      SELECT stage.stage_id, kani_stage_id, substr(stage.player_id, 1, 7) AS kani_player_id, stage.player_name,
        stage_name, stage_setsumei, kind, toukou_flg, stage.create_dt AS create_date, stage_version, stage_chara_type,
        stage_soubi_type, life_num, life_max_num, stage_bg_type, stage_bgm_type, camera_distance, thumbnail_id_data,
        thumbnail_pos_data, fav_num, good_cnt, bad_cnt, clear_user_num,
        coalesce((SELECT kakikomi_num FROM thread WHERE keijiban_kind = {} AND sure_id = stage.stage_id), 0) AS resu_num,
        (SELECT count(*) FROM stage_fav WHERE player_id = ?1 AND stage_id = stage.stage_id) AS my_fav_num,
        coalesce((SELECT goodbad FROM stage_rating WHERE stage_id = stage.stage_id AND player_id = ?1), '') AS my_goodbad,
        coalesce(mine.clear_time, 0) AS clear_my_time, coalesce(mine.complete_time, 0) AS complete_my_time {}
      FROM stage JOIN stage_body USING(stage_id)
        LEFT JOIN stage_score AS mine ON mine.stage_id = stage.stage_id AND mine.player_id = ?1
      WHERE id IN ({}) ORDER BY {})sql",
                     stages::commentBoard, withObjects ? ", id_data, pos_data, detail_data" : "", chosen, order);
}

/// Recent popularity is a stage's points over its age in days; ?2 is the present time.
const char* listOrder(bool isOwn, int64_t sortType) {
  if (isOwn) return sortType == 1 ? "id DESC" : "stage.update_dt DESC, id DESC";
  if (sortType == 1) return "toukou_dt DESC, id DESC";
  if (sortType == 4)
    return "(good_cnt - bad_cnt + fav_num) / (2 + julianday(?2) - julianday(replace(toukou_dt, '/', '-'))) DESC, id "
           "DESC";
  return "lifted DESC";
}

/// Bounds of the publishing date, as texts that compare like the stored ones.
struct DateRange {
  std::string from = "", until = "~";
  /// The game's own stages never grow too old for the default range.
  bool keepsSeeds = false;
};

DateRange dateRange(const std::string& choice, engine::DateTime now) {
  constexpr int64_t threeMonths = 92 * 86400;
  if (choice == "過去3ヶ月") return {.from = now.plusSeconds(-threeMonths).text(), .keepsSeeds = true};
  const bool isMonth = choice.size() == 7 && choice[4] == '/';
  return isMonth ? DateRange{choice, choice + "~"} : DateRange{};
}

/// A page, and one stage more when there is a next page. The home screen has no pages.
Answer selectStages(Call& call) {
  const auto optional = [&](const char* field) { return call.text(field).empty() ? 0 : call.count(field); };
  const bool isOwn = call.text("mode") == "J";
  const int64_t kind = call.number("kind");
  const std::string author = call.text("search_player_id");
  const bool onlyFavourites = call.text("fav_mode") == "1" || (!isOwn && kind == ownFavourites);
  // The game still sends a range where it hides the choice.
  const bool hasDates = !onlyFavourites && author.empty() && kind != popular && kind != recentlyPopular;
  const DateRange dates = hasDates ? dateRange(call.text("where_date"), call.now) : DateRange{};

  std::string filter = isOwn ? "player_id = ?1" : "toukou_flg AND (toukou_dt BETWEEN ?3 AND ?4 OR ?5 AND is_seed)";
  if (!isOwn && kind >= 0 && kind <= lastGenre) filter += " AND kind = ?6";
  if (!isOwn && kind == popular) filter += " AND fav_num >= ?7 AND good_cnt >= ?8";
  if (!isOwn && !author.empty()) filter += " AND player_id = (SELECT player_id FROM players WHERE kani_player_id = ?9)";
  if (onlyFavourites) filter += " AND stage_id IN (SELECT stage_id FROM stage_fav WHERE player_id = ?1)";
  if (!call.text("search_stage_name").empty() || !call.text("search_player_name").empty())
    filter += R"sql( AND (?10 <> '' AND instr(lower(stage_name), lower(?10))
                       OR ?11 <> '' AND instr(lower(player_name), lower(?11))))sql";

  const char* order = listOrder(isOwn, call.number("sort_type"));
  const std::string page = fmt::format("SELECT id FROM stage WHERE {} ORDER BY {} LIMIT ?12 OFFSET ?13", filter, order);
  return call.db.rows(records(page, order), call.player, engine::text::replaced(call.now.text(), "/", "-"), dates.from,
                      dates.until, int64_t(dates.keepsSeeds), kind, optional("more_fav_num"), optional("more_good_num"),
                      author, call.text("search_stage_name"), call.text("search_player_name"),
                      call.text("scene") == "Top" ? pageSize : pageSize + 1, optional("skip"));
}

Answer selectOwnStages(Call& call) {
  return call.db.rows(records("SELECT id FROM stage WHERE player_id = ?1", "id"), call.player);
}

/// Whoever knows the whole id may load a stage, so one that is withdrawn while it is listed still opens.
Answer loadStage(Call& call) {
  return call.db.rows(records("SELECT id FROM stage WHERE stage_id = ?2", "id", true), call.player,
                      call.text("stage_id"));
}

/// Empty when there is no such stage, or only another player's unpublished one.
Answer findStageId(Call& call) {
  return call.db
      .value<std::string>(
          "SELECT stage_id FROM stage WHERE kani_stage_id = substr(?, 1, 10) AND (toukou_flg OR player_id = ?)",
          call.text("stage_id"), call.player)
      .value_or("");
}

const Endpoints endpoints{
    {"Stage/SelectStageList_light_v5.php", "stageList", selectStages},
    {"Stage/SelectMyStages.php", "stageOwnList", selectOwnStages},
    {"Stage/LoadStageData_v2.php", "stageLoad", loadStage},
    {"Stage/FindStageIDFromKaniStageID.php", "stageFind", findStageId},
};

}  // namespace
}  // namespace service
