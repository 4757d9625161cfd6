/*
 * Shows the ranking by collected characters in a chain of requests. The player's counts are sent
 * first, then the ban list is loaded, then the ranking is read and shown. Each step starts from
 * the success of the one before, so the order must hold. The script sits on the same object as the
 * RankingRows it fills.
 */
#include "community/ranking/RankingRows.h"
#include "core/CommonFunc.h"
#include "core/OrvithMonoBehaviour.h"
#include "menu/ScreenKit.h"
#include "online/FailedRequest.h"
#include "online/RequestBase.h"
#include "online/ZukanFunc.h"

namespace {

struct ZukanData {
  std::string device_id, platform, app_ver, kani_player_id, player_name;
  int collected_charas_num = 0, found_charas_num = 0, get_charas_num = 0, get_items_num = 0;
  std::string create_dt, update_dt;
  FIELDS(device_id, platform, app_ver, kani_player_id, player_name, collected_charas_num, found_charas_num,
         get_charas_num, get_items_num, create_dt, update_dt)
};

/// The scene "ZukanRanking". It sends the player's own counts first, so that his row is up to date.
class ZukanRankingListScript : public OrvithMonoBehaviour {
public:
  void started() override { updateZukanData(); }

private:
  // Builds the failure handler for the requests made here. It ends the loading display before
  // offering the retry, and repeats just the step it was given: a failed ranking read does not
  // send the player's counts again.
  static Http::Failure offerRetry(std::function<void()> retry) {
    return [retry](const Http::Error& error) {
      CommonFunc::endLoad();
      failedRequest::offerRetry(error, "通信に失敗しました\n電波の良いところで遊んでね", retry);
    };
  }

  void updateZukanData() {
    CommonFunc::startLoad();
    ZukanFunc::updateZukanData([this](const std::string&) { updateList(); }, offerRetry([this] { updateZukanData(); }));
  }

  void updateList() {
    get<RankingRows>()->clear();
    // The list is stored before the ranking is requested, since show() needs it to judge the rows.
    BanList::load("SBLE-1", [this](const BanList& loaded) {
      banList = loaded;
      CommonFunc::startLoad();
      selectZukanRankingData();
    });
  }

  void selectZukanRankingData() {
    const auto request = CommonFunc::createRequest("Zukan/SelectZukanData_v2.php", "zukanRead");
    // The same count is used as the value of each entry below, so the two must be changed
    // together.
    request->setData("order", "collected_charas_num");
    // Both handlers are set before post() sends the request.
    request->successAction = [this](const std::string& res) { selectZukanRankingDataSuccess(res); };
    request->errorAction = offerRetry([this] { selectZukanRankingData(); });
    request->post();
  }

  void selectZukanRankingDataSuccess(const std::string& res) {
    std::vector<RankingRows::Entry> entries;
    // A player with 12 collected and 30 found passes on 12 as the value and shows "12 / 30",
    // matching the column heading set in the scene builder.
    for (const ZukanData& row : JsonHelper::ListFromJson<ZukanData>(res))
      entries.push_back({row.kani_player_id, row.player_name, row.collected_charas_num,
                         fmt::format("{} / {}", row.collected_charas_num, row.found_charas_num)});
    get<RankingRows>()->show(entries, banList);
    CommonFunc::endLoad();
  }

  BanList banList;
};

const DefineScene scene("ZukanRanking", [] {
  const auto screen = screens::subMenu("図鑑ランキング", "ruins", "RankingMain");
  const auto [head, table] = look::strips(screen.body, {90, 0});
  const auto notice = look::plate(head, "Setumei", {0, 0, 860, 90}, look::Skin::Parchment);
  look::text(notice, "SetumeiText", {0, 0, 800, 60}, "倒したタビロンの種類が多い順だよ（ ・∀・）", look::Type::Small,
             Align::Center);
  // Added to the object that build() returns, because the script reaches its rows with
  // get<RankingRows>().
  RankingRows::build(table, "討伐 / 発見", "まだだれも図鑑をつけていないよ")->object().add<ZukanRankingListScript>();
});

}  // namespace
