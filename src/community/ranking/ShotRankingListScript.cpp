/*
 * Shows one day's shooter scores for one stage and lets the player change the day and the column
 * on view. The scene builder fills the script's references, which started() and the later updates
 * rely on. Each change of day or column goes through updateList(), which loads the ban list, then
 * the scores, then fills the rows. The chosen day and column live in dateShift and sortType, so
 * every reload reads them afresh.
 */
#include "community/ranking/ShotRankingListScript.h"

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "online/DateFunc.h"

namespace {

/// By sort type.
constexpr struct {
  // Indexed by sortType, so the entries must keep the order of the SORT_TYPE_ values: index 1 is
  // SORT_TYPE_TIME and shows `time`.
  const char* header;
  int ShotScoreData::* value;
} columns[] = {{"SCORE", &ShotScoreData::score},
               {"TIME", &ShotScoreData::time},
               {"LIFE", &ShotScoreData::hp},
               {"POWER", &ShotScoreData::power},
               {"BOMB", &ShotScoreData::bomb}};

const DefineScene scene("ShotRanking", [] {
  using Script = ShotRankingListScript;
  const auto screen = screens::subMenu("STGランキング", "space", "ShotRankingSelect");
  const auto script = screen.canvas->add<Script>();
  screens::buttonOf(*screen.board, "Header/BackButton")->setListener(script.get(), &Script::pushModoru);
  script->titleText = screens::textOf(*screen.board, "Header/TitleText");
  // started() puts in a longer title with the stage number, which has to stay on one line.
  script->titleText->wraps = false;

  const auto [head, tabs, table, foot] = look::strips(screen.body, {110, 96, 0, 100});
  const auto notice = look::plate(head, "Setumei", {0, 0, 860, 110}, look::Skin::Parchment);
  script->setumeiText = look::text(notice, "SetumeiText", {0, 0, 800, 84}, "", look::Type::Small, Align::Center);
  script->sortTypeButtons = look::line(tabs, "SortTypeButtons", {0, 0, 860, 96}, 8);
  // The loop index becomes the sort type of the button. Five buttons of 165 units take 825 of the
  // 860.
  for (int type = 0; type < int(std::size(columns)); type++)
    look::button(script->sortTypeButtons, "SortTypeButton", {0, 0, 165, 96}, columns[type].header)
        ->listen([script, type] { script->pushSortTypeButton(type); });
  script->list = RankingRows::build(table, "", "この日の記録はまだないよ(´・ω・`)");
  const auto pager = RankingRows::dayPager(foot);
  pager.left->listen(script.get(), &Script::pushPrev);
  pager.right->listen(script.get(), &Script::pushNext);
  script->dateText = pager.text;
});

}  // namespace

void ShotRankingListScript::started() {
  // `stage` is static, so it has to be set before the scene opens.
  titleText->text = fmt::format("STGランキング　STAGE{}", stage);
  selectMasterData();
  updateList();
}

void ShotRankingListScript::selectMasterData() {
  RankingRows::loadExplanation(setumeiText, fmt::format("shot_ranking_setsumei_{}", stage));
}

void ShotRankingListScript::updateList() {
  using CommonFunc::getFloatColorFor255;
  list->clear();
  // Counts along with the buttons, which were added in the order of `columns`, so the count equals
  // the sort type of each.
  int type = 0;
  for (const auto& button : sortTypeButtons->children())
    button->get<Image>()->color =
        type++ == sortType ? getFloatColorFor255(157, 139, 255) : getFloatColorFor255(200, 200, 200);
  // The scores are asked for only after the ban list is stored, because filling the rows needs it.
  BanList::load("SBLE-1", [this](const BanList& loaded) {
    banList = loaded;
    selectTaisenScoreData();
  });
}

void ShotRankingListScript::selectTaisenScoreData() {
  // dateShift counts days from today: 0 is today, -1 yesterday.
  reportedCall("Shot/SelectShotScoreData_v2.php", "shotRead", "STSDE-1",
               {{"date_shift", std::to_string(dateShift)}, {"stage", std::to_string(stage)}})
      .read<ShotScoreData>([this](const auto& scores) { selectTaisenScoreDataSuccess(scores); });
}

void ShotRankingListScript::selectTaisenScoreDataSuccess(const std::vector<ShotScoreData>& scores) {
  const auto& column = columns[sortType];
  list->scoreHeaderText->text = column.header;
  // Without scores the date is worked out here from dateShift. With scores it comes from the rows:
  // the last one that the ban list does not hide sets it.
  dateText->text = scores.empty() ? DateFunc::Now.plusDays(dateShift).text("yyyy/MM/dd") : "";
  std::vector<RankingRows::Entry> entries;
  for (const ShotScoreData& row : scores) {
    // The score is passed on whatever the column. With TIME chosen, a row with score 5000 and time
    // 83 passes 5000 and shows "83".
    entries.push_back({row.kani_player_id, row.player_name, row.score, std::to_string(row.*column.value)});
    if (!banList.hides(row.kani_player_id)) dateText->text = row.display_date;
  }
  list->show(entries, banList);
}

void ShotRankingListScript::shiftDate(int days) {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_karuiSelect2();
  dateShift += days;
  updateList();
}

void ShotRankingListScript::pushSortTypeButton(int value) {
  sortType = value;
  updateList();
}

void ShotRankingListScript::pushModoru() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startBGM();
  AudioScript::startSE_Select1();
  SceneChanger::backScene();
}
