/*
 * Holds what the stage browser's screens share: the table of kinds, the state to set on entering,
 * the service calls and the list of stages. StageRows::load() asks for one page; its reply empties
 * the list, adds a row for each stage up to the page's size and scrolls back to the top. A row
 * keeps a copy of its stage's record and hands it to the detail popup when it is opened.
 */
#include "editor/browser/StageBrowser.h"

#include "community/BanList.h"
#include "community/boards/Boards.h"
#include "community/boards/FreeKeijibanSureRecordScript.h"
#include "community/boards/KeijibanMenuMainScript.h"
#include "core/CommonFunc.h"
#include "core/status/Story.h"
#include "core/status/Version.h"
#include "editor/FieldCustomMainScript.h"
#include "editor/StageEntry.h"
#include "editor/browser/StageHomeScreens.h"
#include "editor/browser/StageMakeListRecordDetailPopupScript.h"
#include "engine/device/Clock.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"

namespace stageBrowser {
namespace {

constexpr Kind table[] = {
    {StageKind::Ninki, "人気のステージ", "trophy"},
    {StageKind::SaikinNinki, "最近人気", "clock"},
    {StageKind::MyFav, "自分のお気に入り", "star"},
    {StageKind::All, "すべてのジャンル", "search"},
    {StageKind::Normal, "ふつう", "flag"},
    {StageKind::Hard, "むずかしい", "warning"},
    {StageKind::Story, "ストーリー", "speech"},
    {StageKind::Dot, "ドット絵", "pencil"},
    {StageKind::Neta, "ネタ", "gift"},
    {StageKind::Ongaku, "音楽", "note"},
    {StageKind::NoneKind, "ジャンル指定なし", "map"},
};

// Starts from the board's thread record and shifts its title and author sideways, keeping their
// heights, then adds the icon and the tag. The icon and tag are filled by addRow(), which finds
// them by these names.
const DefineTemplate record("StageMakeList/StageMakeListRecord", [](GameObject& root) {
  FreeKeijibanSureRecordScript::build(root);
  const auto title = root.child("TitleText"), author = root.child("AuthorText");
  title->setPosition({38, title->position().y});
  title->setSize({704, title->size().y});
  author->setPosition({-44, author->position().y});
  author->setSize({540, author->size().y});
  look::icon(root, "KindIcon", {-362, 0}, "map");
  look::text(root, "TagText", {310, -30, 160, 32}, "", look::Type::Small, Align::Right)->size = 24;
});

}  // namespace

std::span<const Kind> kinds() { return table; }

// Null for a kind that is not in the table, so a number from a record has to be checked before
// use.
const Kind* findKind(StageKind kind) {
  const auto found = std::ranges::find(table, kind, &Kind::kind);
  return found == std::end(table) ? nullptr : found;
}

// NoneKind gets a shorter word than its title in the table. The range check keeps other numbers
// away from findKind(), whose result is used unchecked, so each value from 1 to Ongaku needs an
// entry in the table.
std::string genreName(int kind) {
  if (kind == int(StageKind::NoneKind)) return "なし";
  return kind > 0 && kind <= int(StageKind::Ongaku) ? findKind(StageKind(kind))->title : "";
}

// Ends the run and the story that may still be set, and points the boards at the stages' comment
// threads.
void enter(bool isListScreen) {
  stageHome::makeListIn = isListScreen;
  FieldCustomMainScript::endReset();
  CommonStatus::endStory();
  KeijibanMenuMainScript::keijibanKind = KeijibanMenuMainScript::KEIJIBAN_KIND_CUSTOM_STAGE;
}

// "SelectMyStages.php" becomes "Stage/SelectMyStages.php".
ServiceCall call(const std::string& endpoint, std::string accessCode, std::string message, engine::Form form) {
  return {.path = "Stage/" + endpoint,
          .accessCode = std::move(accessCode),
          .form = std::move(form),
          .message = std::move(message),
          .onFailure = ServiceCall::OnFailure::Report};
}

// The chosen genre counts only while the Menu is the home screen. With the other home, All is sent
// even if an earlier choice is still stored.
engine::Form::value_type kindField() {
  const bool hasGenres = stageHome::_StageHomeType == stageHome::StageHomeType::Menu;
  return {"kind", std::to_string(int(hasGenres ? StageMakeMenuMainScript::CurrentStageKind : StageKind::All))};
}

// Asks for the player's own stages and counts them. With a limit of 10, nine stages let `then` run
// and ten bring up the popup. If the request fails, `then` doesn't run.
void checkRoomForStage(int limit, const std::string& errorMessage, std::function<void()> then) {
  call("SelectMyStages.php", "stageOwnList", errorMessage).read<StageData>([limit, then](const auto& stages) {
    if (std::ssize(stages) < limit) return then();
    TojiruPopupScript::create(fmt::format(
        "ステージ作成数は{}が限界です\nショップで増量アイテムを買うか、ステージを消してから作ってね\n", limit));
  });
}

Ref<StageRows> StageRows::build(look::Parent parent) {
  const auto rows = look::list(parent, "StageList", {}, 8)->add<StageRows>();
  rows->emptyHint_ = look::emptyHint(parent, "");
  rows->clear();
  return rows;
}

// Hides the hint's parent, not just the text; load() shows it again when a reply holds no stages.
void StageRows::clear() {
  CommonFunc::DestroyChildren(object());
  emptyHint_->object().parent()->setActive(false);
}

void StageRows::load(engine::Form form, const Page& page, std::function<void(size_t count)> shown) {
  reportedCall("Stage/SelectStageList_light_v5.php", "stageList", "SSLE-1", std::move(form))
      .read<StageData>([self = Ref(this), load = ++loads_, page, shown](const std::vector<StageData>& stages) {
        // Drops a reply that comes after the list is gone or after a newer request. If requests 1
        // and 2 are under way, loads_ is 2, so the reply to 1 is ignored even when it arrives
        // last.
        if (!self || load != self->loads_) return;
        self->clear();
        // The reply may hold more stages than the page shows: of 21 with mostRows at 20, twenty
        // get a row, while `shown` is told 21. Numbers go on across pages, so with a skip of 20
        // the first row is 21.
        for (size_t i = 0; i < std::min(stages.size(), page.mostRows); i++)
          self->addRow(stages[i], page.skip + int(i) + 1, page.isOwn);
        self->emptyHint_->text = page.emptyWords;
        self->emptyHint_->object().parent()->setActive(stages.empty());
        Layout::arrangeBelow(self->object());
        self->object().getUpwards<ScrollView>()->setOffset(0);
        if (shown) shown(stages.size());
      });
}

void StageRows::addRow(const StageData& stage, int number, bool isOwn) {
  // A stage without a readable date is logged and gets no row. The others keep their numbers, so a
  // gap remains.
  if (!DateTime::parse(stage.create_date))
    return boards::logSkippedRecord(records::BrokenReply("create_date is no date"));
  const auto card = CommonFunc::createPrefab(object(), "StageMakeList/StageMakeListRecord");
  const auto row = card->get<FreeKeijibanSureRecordScript>();
  row->_RecordType = FreeKeijibanSureRecordScript::RecordType::StageMake;
  row->sureId = stage.kani_stage_id;
  row->title = stage.stage_name;
  row->naiyou = stage.stage_setsumei;
  row->playerId = stage.kani_player_id;
  row->playerName = stage.player_name;
  row->recordIndex = number;
  row->createDateTimeStr = stage.create_date;
  row->kakikomiNum = stage.resu_num;
  row->favNum = stage.fav_num;
  row->MyFavling = stage.my_fav_num > 0;
  // True when the stage was saved with a newer stage format: 6 against the app's 5 is limited, 5
  // against 5 is not.
  row->VersionLimit = CommonStatus::custom_stage_version < stage.stage_version;
  // Either time being set counts as cleared.
  row->_StageData = {.isCleared = stage.clear_my_time != 0 || stage.complete_my_time != 0,
                     .clear_user_num = stage.clear_user_num,
                     .good_cnt = stage.good_cnt,
                     .bad_cnt = stage.bad_cnt};
  // Shared, so that the next popup knows the genre that this one has set.
  row->openStageDetail = [record = std::make_shared<StageData>(stage)](FreeKeijibanSureRecordScript& opener) {
    const auto popup =
        screens::openPopup("StageMakeList/StageMakeListRecordDetailPopup")->get<StageMakeListRecordDetailPopupScript>();
    popup->fksrs = Ref(&opener);
    // Taken from the row, not from the record, whose count dates from when the list was loaded.
    popup->MyFavling = opener.MyFavling;
    popup->OpenInit(record);
  };

  // A kind without an entry keeps the template's "map" icon.
  if (const Kind* kind = findKind(StageKind(stage.kind)))
    card->child("KindIcon")->get<Image>()->sprite = sprites::get(std::string("Icon/") + kind->icon);
  const auto tag = screens::textOf(*card, "TagText");
  // The player's own list shows whether a stage is published, other lists its genre. Kind 0 leaves
  // the tag empty.
  if (isOwn)
    tag->text = stage.toukou_flg == 1 ? "投稿済み" : "未投稿";
  else if (stage.kind != 0)
    tag->text = genreName(stage.kind);
  // The colour follows the published flag in both cases.
  tag->color = stage.toukou_flg == 1 ? palette::gold : palette::mist;
}

}  // namespace stageBrowser
