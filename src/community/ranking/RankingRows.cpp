/*
 * Builds and fills the table that ranking screens share. `build` lays out the window with its
 * headers, the list and a hint for an empty table, and puts the component on the list itself, so
 * the rows are children of its own object. `show` then replaces the rows, leaving out banned
 * players and working out the ranks, and `fill` writes each one. `dayPager` and `loadExplanation`
 * are static helpers that need no table.
 */
#include "community/ranking/RankingRows.h"

#include "core/CommonFunc.h"
#include "menu/ScreenKit.h"
#include "online/CommonRecords.h"
#include "online/RequestBase.h"

namespace {

constexpr float rowWidth = 800;
// Headers and rows use the same areas, which keeps the columns in line. Measured from the middle
// of a row, they span -350 to -260, -235 to 145 and 160 to 380, inside the row's -400 to 400.
constexpr look::Area rankArea{-305, 0, 90, 56}, nameArea{-45, 0, 380, 56}, scoreArea{270, 0, 220, 56};
constexpr Color medals[] = {palette::gold, palette::cloud, palette::amber};

const DefineTemplate record("Ranking/Record", [](GameObject& root) {
  look::asPlate(root, {rowWidth, 84});
  look::icon(root, "Medal", {-360, 0}, "trophy");
  look::text(root, "RankText", rankArea, "", look::Type::Number, Align::Right)->wraps = false;
  const auto name = look::text(root, "PlayerNameText", nameArea, "");
  name->wraps = false;
  // The name is a player's own text, so tags are switched off for it.
  name->tags = false;
  const auto score = look::text(root, "ScoreText", scoreArea, "", look::Type::Number, Align::Right);
  score->wraps = false;
  score->size = 36;
});

// `rank` counts from 1; with 0, `rank - 1` would wrap round and index outside `medals`. The length
// of `medals` decides how many ranks get a medal, so rank 3 has one and rank 4 has its icon
// hidden.
void fill(GameObject& row, const RankingRows::Entry& entry, size_t rank) {
  const auto rankText = screens::textOf(row, "RankText");
  rankText->text = std::to_string(rank);
  screens::textOf(row, "PlayerNameText")->text = CommonFunc::clearNewLine(entry.playerName);
  screens::textOf(row, "ScoreText")->text = entry.scoreText;
  const bool hasMedal = rank <= std::size(medals);
  row.child("Medal")->setActive(hasMedal);
  if (hasMedal) rankText->color = medals[rank - 1];
}

}  // namespace

Ref<RankingRows> RankingRows::build(look::Parent parent, const std::string& scoreHeader,
                                    const std::string& emptyWords) {
  const auto window = look::anchored(parent, "RankingWindow", 0, 0, 0, 0);
  look::asPlate(window, window->size(), look::Skin::Window);
  const auto [head, body] = look::strips(look::anchored(window, "RankingBox", 30, 26, 30, 26), {40, 0});
  const auto rows = look::list(body, "List", {}, 6)->add<RankingRows>();
  look::text(head, "RankHeaderText", rankArea, "RANK", look::Type::Small, Align::Right)->wraps = false;
  look::text(head, "NameHeaderText", nameArea, "NAME", look::Type::Small);
  rows->scoreHeaderText = look::text(head, "ScoreHeaderText", scoreArea, scoreHeader, look::Type::Small, Align::Right);
  // The hint is built in `body`, not in the list, so `clear` can destroy the rows without losing
  // it.
  rows->emptyHint_ = look::emptyHint(body, emptyWords)->object().parent();
  rows->emptyHint_->setActive(false);
  return rows;
}

look::Pager RankingRows::dayPager(look::Parent parent) {
  look::Pager pager;
  pager.left = look::iconButton(parent, "PrevButton", {-240, 0}, "arrow-left");
  pager.text = look::text(parent, "DateText", {0, 0, 350, 80}, "", look::Type::Number, Align::Center);
  pager.right = look::iconButton(parent, "NextButton", {240, 0}, "arrow-right");
  return pager;
}

void RankingRows::loadExplanation(const Ref<Text>& label, const std::string& kind) {
  static constexpr const char* failed = "通信に失敗しました(´・ω・`)";
  label->text = "通信中…";
  const auto request = CommonFunc::createRequest("Common/Master/SelectMasterData.php", "master");
  request->setData("kind", kind);
  request->successAction = [label](const std::string& reply) {
    // An empty list of master data shows the same words as a failed request. Otherwise the first
    // row's value is used.
    const auto rows = JsonHelper::ListFromJson<MasterData>(reply);
    label->text = rows.empty() ? failed : rows.front().value;
  };
  request->errorAction = [label](const Http::Error&) { label->text = failed; };
  request->post();
}

// Hides the hint too, so a table that has been cleared for loading doesn't claim to be empty.
void RankingRows::clear() {
  CommonFunc::DestroyChildren(object());
  emptyHint_->setActive(false);
}

void RankingRows::show(const std::vector<Entry>& entries, const BanList& banList) {
  clear();
  size_t rank = 0;
  std::optional<int64_t> before;
  for (const Entry& entry : entries) {
    // Skipped before the rank is touched, so a banned player leaves no gap in the numbers.
    if (banList.hides(entry.kaniPlayerId)) continue;
    // `std::exchange` stores this value and returns the one before, so the rank rises only when
    // they differ: 500, 500, 300 gives 1, 1, 2. `before` starts empty, which differs from every
    // number, so the first row gets rank 1 even with a value of 0. Equal values must be adjacent,
    // as the order is taken as given.
    if (std::exchange(before, entry.rankedBy) != entry.rankedBy) rank++;
    fill(*CommonFunc::createPrefab(object(), "Ranking/Record"), entry, rank);
  }
  // The rank is still 0 only if no row was added, which includes the case that all entries are
  // banned.
  emptyHint_->setActive(rank == 0);
  // The new rows are arranged first, and then the view goes back to the start.
  Layout::arrangeBelow(object());
  object().getUpwards<ScrollView>()->setOffset(0);
}
