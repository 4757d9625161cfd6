/*
 * Shows one day's arena scores and pages through the days. Each change of day clears the list,
 * loads the ban list and then requests the scores for `dateShift`, the distance from today in
 * days. The ban list is handed from step to step, since it decides both which rows are hidden and
 * which row may supply the date. The scene definition fills the references that started() and the
 * replies use.
 */
#include "community/ranking/RankingRows.h"
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "online/DateFunc.h"
#include "versus/arena/TogijoKit.h"

namespace {

/// The scene "TogijoRanking": the arena scores of one day.
class TogijoRankingMainScript : public OrvithMonoBehaviour {
public:
  Ref<RankingRows> rankingList;
  Ref<Text> setumeiText, dateText;

  void pushPrev() { shiftDate(-1); }
  void pushNext() { shiftDate(1); }
  void pushModoru() {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startBGM();
    AudioScript::startSE_Modoru1();
    SceneChanger::backScene();
  }

  void started() override {
    RankingRows::loadExplanation(setumeiText, "togijo_ranking_setsumei");
    updateList();
  }

private:
  // The buttons pass -1 or 1, so two steps back from today give a shift of -2. The shift itself
  // has no limit here.
  void shiftDate(int days) {
    if (!CommonFunc::singleTouchCheck()) return;
    AudioScript::startSE_karuiSelect1();
    dateShift += days;
    updateList();
  }

  void updateList() {
    // The old rows go before the requests start, so they don't stand under another day while the
    // replies are awaited.
    rankingList->clear();
    BanList::load(
        "SBL-1", [this](const BanList& banList) { selectRankingData(banList); }, ServiceCall::OnFailure::Retry);
  }

  void selectRankingData(const BanList& banList) {
    ServiceCall call = reportedCall("Togijo/SelectTogijoScoreData_v2.php", "togijoRanking", "SRD-1",
                                    {{"date_shift", std::to_string(dateShift)}});
    call.onFailure = ServiceCall::OnFailure::Retry;
    // The ban list is captured by value, because the reply arrives after the referenced one may be
    // gone.
    call.read<TogijoScoreData>([this, banList](const auto& scores) { show(scores, banList); });
  }

  void show(const std::vector<TogijoScoreData>& scores, const BanList& banList) {
    // An empty day has no row to take a date from, so it is computed from the local shift.
    // Otherwise the text starts empty and is set by the rows.
    dateText->text = scores.empty() ? DateFunc::Now.plusDays(dateShift).text("yyyy/MM/dd") : "";
    std::vector<RankingRows::Entry> entries;
    for (const TogijoScoreData& row : scores) {
      entries.push_back({row.player_id, row.player_name, row.score, std::to_string(row.score)});
      // The last row that isn't hidden supplies the date. If the ban list hides them all, the date
      // stays empty. Hidden rows still go into `entries`, as the list gets the ban list too.
      if (!banList.hides(row.player_id)) dateText->text = row.display_date;
    }
    rankingList->show(entries, banList);
  }

  int dateShift = 0;
};

const DefineScene scene("TogijoRanking", [] {
  using Script = TogijoRankingMainScript;
  const auto screen = screens::subMenu("闘技場ランキング", "arena", "RankingMain");
  const auto script = screen.canvas->add<Script>().get();
  screens::buttonOf(*screen.board, "Header/BackButton")->setListener(script, &Script::pushModoru);
  const auto [head, table, foot] = look::strips(screen.body, {130, 0, 100});
  const auto notice = look::plate(head, "Setumei", {0, 0, 860, 130}, look::Skin::Parchment);
  script->setumeiText = look::text(notice, "SetumeiText", {0, 0, 800, 100}, "", look::Type::Small, Align::Center);
  script->rankingList = RankingRows::build(table, "SCORE", "この日の記録はまだないよ(´・ω・`)");
  const auto days = RankingRows::dayPager(foot);
  script->dateText = days.text;
  days.left->listen(script, &Script::pushPrev);
  days.right->listen(script, &Script::pushNext);
});

}  // namespace
