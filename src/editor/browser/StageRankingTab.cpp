/*
 * Shows the scores made in one stage as a list that can be sorted. `build` lays out the tab but
 * asks for no scores, so the list stays empty until `rankingReflesh` is called. A tap on a sort
 * button stores the order and calls that method, which empties the list and sends a request; the
 * reply goes to `show`, which makes one row per score.
 */
#include "editor/browser/StageRankingTab.h"

#include "core/CommonFunc.h"
#include "core/status/Player.h"
#include "editor/browser/StageBrowser.h"
#include "menu/AudioScript.h"
#include "menu/ListKit.h"
#include "menu/ScreenKit.h"

namespace {

/// In the order of RankingSortType.
constexpr struct {
  const char *name, *words;
} orders[] = {{"CompleteTimeButton", "コンプタイム"},
              {"ClearTimeButton", "クリアタイム"},
              {"CoinButton", "コイン"},
              {"LifeButton", "ライフ"},
              {"CreateDateButton", "先着順"},
              {"UpdateDateButton", "更新順"}};

// Headings and row labels both read this table, so they stay aligned. `x` is the middle of a
// column, counted from the middle of the row: the life column runs from 295 to 375, inside a plate
// that reaches to 398.
constexpr struct {
  const char *name, *heading;
  float x, width;
  Align align;
} columns[] = {{"RankText", "", -345, 60, Align::Center},
               {"PlayerNameText", "なまえ", -185, 240, Align::Left},
               {"CompleteTimeText", "コンプ", 10, 130, Align::Right},
               {"ClearTimeText", "クリア", 140, 110, Align::Right},
               {"CoinText", "コイン", 245, 80, Align::Right},
               {"LifeText", "ライフ", 335, 80, Align::Right}};

const DefineTemplate record("StageMakeList/RankingRecord", [](GameObject& root) {
  look::asPlate(root, {796, 80});
  for (const auto& column : columns) {
    const auto label =
        look::text(root, column.name, {column.x, 0, column.width, 56}, "", look::Type::Body, column.align);
    label->size = 30;
    label->wraps = false;
    label->tags = false;
  }
});

}  // namespace

Ref<StageRankingTab> StageRankingTab::build(GameObject& tab, const std::string& stageId, std::function<void()> back) {
  const auto script = tab.add<StageRankingTab>();
  script->stageId_ = stageId;
  const auto [bar, head, rows, foot] = look::strips(tab, {198, 24, 0, 100});
  std::vector<lists::BarButton> buttons;
  for (const auto& order : orders) {
    // The count of buttons so far is this button's index: the first gets 0, CompleteTime, and the
    // third gets 2, Coin.
    const auto push = [script, type = RankingSortType(buttons.size())] {
      if (!CommonFunc::singleTouchCheck()) return;
      AudioScript::startSE_karuiSelect1();
      script->_RankingSortType = type;
      script->rankingReflesh();
    };
    buttons.push_back({order.name, order.words, push});
  }
  script->sortButtons = lists::sortBar(bar, "SortButtons", {0, 0, 800, 198}, buttons, 3);
  for (const auto& column : columns)
    look::text(head, "Heading", {column.x, -4, column.width, 36}, column.heading, look::Type::Small, column.align);
  script->rankingList = look::list(rows, "RankingList", {}, 6);
  script->emptyHint = look::emptyHint(rows, "まだ誰もクリアしていないよ\n一番乗りのチャンス！");
  screens::onTap(screens::backButton(foot, "RankingModoruButton", {0, 0, 420, 100}, "戻る"), std::move(back));
  return script;
}

void StageRankingTab::rankingReflesh() {
  for (const auto& button : sortButtons->children()) {
    const auto plate = button->get<look::Plate>();
    plate->isChosen = button->name() == orders[int(_RankingSortType)].name;
    plate->color.a = plate->isChosen ? 1 : 0.25f;
  }
  // The old rows go at once, so that they don't stand under the new order while the request runs.
  // The hint is hidden too, since it isn't known yet whether there are scores.
  CommonFunc::DestroyChildren(*rankingList);
  emptyHint->object().parent()->setActive(false);
  stageBrowser::call("SelectStageScoreList.php", "stageRanking", "ランキングの取得に失敗しました(´・ω・｀)",
                     {{"stage_id", stageId_}, {"sort_type", std::to_string(int(_RankingSortType))}})
      .read<StageScore>([self = Ref(this)](const auto& scores) {
        if (self) self->show(scores);
      });
}

void StageRankingTab::show(const std::vector<StageScore>& scores) {
  // Cleared again, because two quick taps send two requests: both replies arrive after both
  // clearings, and the second would otherwise add its rows below the first's.
  CommonFunc::DestroyChildren(*rankingList);
  emptyHint->object().parent()->setActive(scores.empty());
  int rank = 0;
  for (const StageScore& score : scores) {
    const auto row = CommonFunc::createPrefab(rankingList, "StageMakeList/RankingRecord");
    const auto write = [&](const char* name, const std::string& words) { screens::textOf(*row, name)->text = words; };
    // The rank is the place in the reply, which is taken as sorted. Equal scores get different
    // ranks.
    write("RankText", std::to_string(++rank));
    write("PlayerNameText", CommonFunc::clearNewLine(score.player_name));
    // A time of -1 marks a player who has cleared the stage without completing it.
    write("CompleteTimeText", score.complete_time == -1 ? "未コンプ" : std::to_string(score.complete_time));
    write("ClearTimeText", std::to_string(score.clear_time));
    write("CoinText", std::to_string(score.coin));
    write("LifeText", std::to_string(score.hp));
    screens::textOf(*row, "RankText")->color = rank <= 3 ? palette::gold : palette::mist;
    if (score.complete_time == -1) screens::textOf(*row, "CompleteTimeText")->color = palette::mist;
    row->get<look::Plate>()->isChosen = score.kani_player_id == CommonStatus::getKaniId();
  }
  Layout::arrangeBelow(*rankingList);
  rankingList->getUpwards<ScrollView>()->setOffset(0);
}
