/*
 * Shows one stage in a popup and runs what the player may do with it, from playing, rating as a
 * favourite and viewing the ranking to publishing, withdrawing or deleting a stage of his own.
 * OpenInit has to come first, because it stores the shared record that the other methods read.
 * Replies and answers can arrive after the popup is closed, so their callbacks hold a Ref to it
 * and test that before touching it. Withdrawing and deleting end in finishWith, which reloads the
 * list, while a new genre is written into the shared record.
 */
#include "editor/browser/StageMakeListRecordDetailPopupScript.h"

#include "community/BanList.h"
#include "community/boards/FreeKeijibanSureRecordScript.h"
#include "community/boards/FreeKeijibanSureViewPopupScript.h"
#include "community/friends/TimelineFriendSyousaiPopupScript.h"
#include "core/CommonFunc.h"
#include "core/status/Player.h"
#include "editor/FieldCustomMainScript.h"
#include "editor/StageEntry.h"
#include "editor/StagePost.h"
#include "editor/browser/StageMakeListMainScript.h"
#include "editor/browser/StageRankingTab.h"
#include "editor/browser/StageThumbnail.h"
#include "engine/device/Device.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"

namespace {

using Script = StageMakeListRecordDetailPopupScript;
using List = StageMakeListMainScript;
using CommonFunc::getFloatColorFor255;
using stageRequests::RepeatedCall;

constexpr float innerWidth = 780;

const DefineTemplate popup("StageMakeList/StageMakeListRecordDetailPopup",
                           [](GameObject& root) { root.add<Script>(); });

std::string getKindStr(int kind) { return "ジャンル：" + stageBrowser::genreName(kind); }

// The second question is created by the first one's callback, so the action runs only after both
// have been confirmed.
void askTwice(const std::string& first, const std::string& second, std::function<void()> action) {
  YesNoPopupScript::create(first, [second, action] { YesNoPopupScript::create(second, action); });
}

}  // namespace

// Wraps a method for buttons and question popups that may fire late. Once the popup is destroyed
// the Ref is empty and the call does nothing, where a bare pointer would dangle.
std::function<void()> Script::later(Action action) {
  return [self = Ref(this), action] {
    if (self) (self.get()->*action)();
  };
}

// Building

void Script::OpenInit(std::shared_ptr<StageData> stageData) {
  // The record is shared rather than copied, so a genre stored by requestUpdateKind reaches its
  // other holders too.
  _StageData = std::move(stageData);
  const auto window = look::popup(object(), "DetailWindow", {0, 0, 860, 1520});
  const auto name =
      look::text(window, "StageNameText", {-35, 690, 690, 70}, _StageData->stage_name, look::Type::Heading);
  name->tags = false;
  name->wraps = false;

  mainTab = look::group(window, "MainTab", {0, 0, innerWidth, 1520});
  createStageThumbnail(mainTab, {0, 355}, *_StageData);
  addGenreLine();
  // addStageId runs first, as its result tells addDescription whether to leave room for the ID
  // line.
  addDescription(addStageId());
  addButtons();
  rankingTab =
      StageRankingTab::build(*look::anchored(window, "RankingTab", 30, 120, 30, 36), _StageData->stage_id, [this] {
        AudioScript::startSE_Modoru1();
        switchTab(TabType::Main);
      });
  closeButton = look::closeButton(window);
  closeButton->listen([this] {
    AudioScript::startSE_Modoru1();
    object().destroy();
  });
  // Has to wait until both tabs and the close button exist, since it changes all three.
  switchTab(TabType::Main);

  using GoodBad = FieldCustomMainScript::GoodBad;
  // Hands the player's earlier rating to FieldCustomMainScript. Any value but "g" or "b", an empty
  // one included, counts as none.
  const std::string& rating = _StageData->my_goodbad;
  FieldCustomMainScript::_GoodBad = rating == "g" ? GoodBad::Good : rating == "b" ? GoodBad::Bad : GoodBad::None;
}

// A published stage on the player's own list shows a genre dropdown while it has no genre, and
// plain text afterwards. In both cases favButton stays empty. Other stages get the text and the
// favourite button.
void Script::addGenreLine() {
  const auto line = look::group(mainTab, "GenreLine", {0, 5, innerWidth, 100});
  const bool isOwnAndPublished = List::isOwnList() && isPublished();
  if (isOwnAndPublished && _StageData->kind == int(StageKind::NoneKind)) {
    look::text(line, "KindText", {-230, 0, 300, 56}, "ジャンル変更：");
    std::vector<std::string> genres;
    // The dropdown's index goes to askGenre as the kind, so the genres have to be numbered from 0
    // to Ongaku in this order and without gaps.
    for (int kind = 0; kind <= int(StageKind::Ongaku); kind++) genres.push_back(stageBrowser::genreName(kind));
    look::dropdown(line, "KindDropdown", {165, 0, 450, 96}, genres)->onChanged.listen(Ref(this), [this](int kind) {
      askGenre(kind);
    });
    return;
  }
  look::text(line, "KindText", {-180, 0, 400, 56}, getKindStr(_StageData->kind));
  if (isOwnAndPublished) return;
  favButton = look::button(line, "StageFavButton", {225, 0, 330, 96}, "お気に入り", look::Skin::Normal, "star");
  screens::onTap(favButton, [this] { updateFav(); });
  updateFavButton();
}

// Adds the ID line for the author alone and tells whether it did. The public ID is the first 10
// characters of the full one; the length test keeps a shorter ID from being shown as if it were
// complete. The list screen's copy popup accepts an ID of this length.
bool Script::addStageId() {
  constexpr size_t publicIdLength = 10;
  if (_StageData->kani_player_id != CommonStatus::getKaniId() || _StageData->stage_id.size() < publicIdLength)
    return false;
  const std::string publicId = _StageData->stage_id.substr(0, publicIdLength);
  look::text(mainTab, "StageIDText", {-130, -318, 500, 56}, "ステージID: " + publicId)->tags = false;
  screens::onTap(look::button(mainTab, "StageIDCopyButton", {265, -318, 250, 96}, "IDをコピー", look::Skin::Quiet),
                 [publicId] {
                   device::setClipboard(publicId);
                   TojiruPopupScript::create("ステージIDをクリップボードにコピーしました！");
                 });
  return true;
}

// The sheet hangs from a fixed top at -55. With the ID line it ends at -260, above the copy
// button, whose top is at -270. Without that line it reaches down to -365, just above the first
// row of buttons, which begins at -380.
void Script::addDescription(bool hasStageId) {
  constexpr float top = -55;
  const float height = hasStageId ? 205 : 310;
  const auto sheet = look::plate(mainTab, "Setsumei", {0, top - height / 2, innerWidth, height}, look::Skin::Parchment);
  const auto page = look::list(sheet, "SetsumeiPage", {0, 0, innerWidth - 50, height - 44});
  const auto words =
      look::paragraph(page, "StageSetsumeiText", {0, 0, innerWidth - 70, 0},
                      "ステージ製作者：" + _StageData->player_name + "\n作者コメ：" + _StageData->stage_setsumei);
  // The name and comment are the author's own words, so they are shown as typed and not read as
  // tags.
  words->tags = false;
  words->size = 30;
}

void Script::addButtons() {
  struct Entry {
    const char *name, *words, *icon;
    Action action;
    look::Skin skin = look::Skin::Normal;
  };
  const Entry play{"PlayButton", "あそぶ", "play", &Script::pushPlayButton, look::Skin::Primary},
      edit{"EditButton", "編集", "pencil", &Script::pushEditButton, look::Skin::Primary},
      copy{"CopyButton", "コピー", "plus", &Script::pushCopyButton},
      remove{"DeleteButton", "削除", "trash", &Script::pushDeleteButton, look::Skin::Danger},
      publish{"ToukouButton", "投稿", "flag", &Script::pushToukouButton},
      withdraw{"ToukouButton", "投稿取消", "cross", &Script::pushToukouCancelButton},
      ranking{"RankingButton", "ランキング", "trophy", &Script::pushRankingButton},
      comments{"CommentButton", "コメント", "speech", &Script::showSureViewPopup},
      profile{"ProfileButton", "作者", "people", &Script::profileSearch},
      download{"DownloadButton", "ダウンロード", "arrow-down", nullptr, look::Skin::Quiet};

  // The first layout is for everyone's list. A published stage on the player's own list changes
  // just the last line, trading download for copy and withdraw. An unpublished one replaces all
  // lines, so it has no play, ranking or comment button but can be edited, published and deleted.
  std::vector<std::vector<Entry>> lines{{play}, {ranking, comments}, {profile, download}};
  if (List::isOwnList() && isPublished()) lines.back() = {profile, copy, withdraw};
  if (List::isOwnList() && !isPublished()) lines = {{edit}, {publish, copy}, {profile, remove}};

  constexpr float gap = 12, height = 104;
  float y = -432;
  for (const auto& entries : lines) {
    // Each button takes an equal share of the width plus one gap. Two buttons give a step of (780
    // + 12) / 2 = 396, so they are 384 wide and centred at -198 and 198, which puts the outer
    // edges at -390 and 390. Three give a step of 264 and centres at -264, 0 and 264.
    const float step = (innerWidth + gap) / float(entries.size());
    float x = (step - innerWidth - gap) / 2;
    for (const Entry& entry : entries) {
      const auto button =
          look::button(mainTab, entry.name, {x, y, step - gap, height}, entry.words, entry.skin, entry.icon);
      // An entry without an action is still drawn but cannot be pressed.
      button->interactable = entry.action != nullptr;
      if (entry.action) screens::onTap(button, later(entry.action));
      // Publish and withdraw share the name "ToukouButton", so the action is what tells them
      // apart.
      if (entry.action == withdraw.action) button->get<Image>()->color = getFloatColorFor255(96, 30, 160);
      x += step;
    }
    y -= height + gap;
  }
}

// While the ranking is shown the close button gives up the back key, which would otherwise close
// the whole popup instead of leaving the tab.
void Script::switchTab(TabType tab) {
  mainTab->setActive(tab == TabType::Main);
  rankingTab->object().setActive(tab == TabType::Ranking);
  closeButton->takesBackKey = tab == TabType::Main;
}

// Every player's actions

void Script::pushPlayButton() {
  AudioScript::startSE_Submit1();
  stageEntry::play(_StageData->stage_id);
}

void Script::pushRankingButton() {
  AudioScript::startSE_karuiSelect2();
  switchTab(TabType::Ranking);
  rankingTab->rankingReflesh();
}

void Script::profileSearch() {
  AudioScript::startSE_karuiSelect2();
  const ServiceCall call{
      .path = "Timeline/SelectFriendSinseiList_v4.php",
      .accessCode = "friendSearch",
      .form = {{"mode", "S_ID"}, {"search_name", std::string(38, 'A')}, {"search_id", _StageData->kani_player_id}},
      .message = "通信に失敗しました",
      .onFailure = ServiceCall::OnFailure::Report};
  // Only the first profile is opened, and the empty case has to be handled before front() is
  // called.
  call.read<FriendData>([](const std::vector<FriendData>& profiles) {
    using Profile = TimelineFriendSyousaiPopupScript;
    if (profiles.empty())
      TojiruPopupScript::create("データがみつかりませんでした");
    else
      Profile::open(profiles.front(), Profile::SetupType::StageProfile);
  });
}

void Script::showSureViewPopup() {
  AudioScript::startSE_karuiSelect2();
  FreeKeijibanSureViewPopupScript::open(_StageData->stage_id, _StageData->kani_player_id, _StageData->stage_name);
}

// The request names the stage but not the wanted state, so the reply decides: "inserted" turns the
// star on, and any other reply turns it off. The flag is not changed before the reply, so the
// button never runs ahead of the server.
void Script::updateFav() {
  AudioScript::startSE_karuiSelect2();
  reportedCall("Stage/UpdateStageFav.php", "stageFavUpdate", "UFE-1", {{"stage_id", _StageData->stage_id}})
      .send([self = Ref(this)](const std::string& reply) {
        return [self, isOn = reply == "inserted"] {
          if (!self) return;
          self->MyFavling = isOn;
          // The linked record keeps a flag of its own and would go on showing the old state.
          if (self->fksrs) self->fksrs->MyFavling = isOn;
          self->updateFavButton();
        };
      });
}

// Needs favButton, which addGenreLine does not create for every stage. Its two callers run only
// where the button exists.
void Script::updateFavButton() {
  favButton->get<Image>()->color = MyFavling ? getFloatColorFor255(201, 219, 26) : getFloatColorFor255(40, 40, 20);
  favButton->object().child("Icon")->get<Image>()->sprite = sprites::get(MyFavling ? "Icon/star" : "Icon/star-empty");
}

// The author's actions

void Script::pushEditButton() {
  AudioScript::startSE_Submit1();
  stageEntry::edit(_StageData->stage_id);
}

// The limit is kept by the list script, so nothing happens when no list screen is found. The
// callback holds a copy of the stage ID and does not need the popup to be open still when the
// count arrives.
void Script::pushCopyButton() {
  const auto list = List::find();
  if (!list) return;
  stageBrowser::checkRoomForStage(list->creatableStageMaxNum, "[Count] 通信エラー(´・ω・｀)",
                                  [stageId = _StageData->stage_id] {
                                    AudioScript::startSE_Submit1();
                                    stageEntry::copy(stageId);
                                  });
}

// The points are tested before any question is asked: 10 are enough, 9 are not.
void Script::pushToukouButton() {
  constexpr int neededSureRyoku = 10;
  if (CommonStatus::sureRyoku < neededSureRyoku) {
    TojiruPopupScript::create("投稿するにはスレ力が10以上必要です（ ・∀・）\n掲示板>スレ育からスレ力を上げていってね");
    return;
  }
  AudioScript::startSE_Submit1();
  YesNoPopupScript::create(
      "ステージをクリアすることで「みんなのステージ」へ投稿します。\n"
      "投稿にはコインをすべて取る必要があります。\n"
      "中間地点も使うことができません。\n"
      "挑戦しますか？（ ・∀・）",
      later(&Script::requestToukouCheck));
}

/// The stage scene publishes the stage when the run that follows succeeds.
void Script::requestToukouCheck() {
  const auto refuse = [] { TojiruPopupScript::create("今日はこれ以上投稿できません(´・ω・｀)"); };
  const auto toukou = [stageId = _StageData->stage_id] {
    AudioScript::startSE_Submit1();
    // Has to be set before the stage is entered, as it marks the coming run as the one that
    // publishes.
    FieldCustomMainScript::IsToukouPlay = true;
    stageEntry::play(stageId);
  };
  // The server is asked before the run starts, so a player who has reached the day's limit does
  // not clear the stage for nothing.
  RepeatedCall{.endpoint = "CheckToukouStageData.php",
               .accessCode = "stagePublishCheck",
               .answers = {{"many", refuse}, {"success", toukou}},
               .refusal = "通信に失敗しました(´・ω・｀)\n"}
      .send();
}

void Script::pushToukouCancelButton() {
  askTwice(
      "このステージは投稿済みです！\n投稿を取り消しますか？\n【注意】コメントやランキングは削除されてしまいます("
      "´；ω；｀)",
      "本当によろしいですか？？？\n【注意】コメント・ランキングが削除されてしまいますよ！(゜∀。)",
      later(&Script::toukouCancel));
}

void Script::toukouCancel() {
  AudioScript::startSE_Submit1();
  // If the popup has been closed by then, neither the message nor the reload of the list follows.
  const auto done = [self = Ref(this)] {
    if (self) self->finishWith("投稿を取り消しました（ ・∀・）");
  };
  RepeatedCall{.endpoint = "ToukouCancel.php",
               .accessCode = "stageWithdraw",
               .form = {{"stage_id", _StageData->stage_id}},
               .answers = {{"success", done}}}
      .send();
}

void Script::pushDeleteButton() {
  AudioScript::startSE_Submit1();
  askTwice("ステージを削除します\nよろしいですか！？(,,ﾟДﾟ)",
           "削除したら二度と戻ってきません\n本当によろしいですか？(ﾟ∀ﾟ)", later(&Script::requestDeleteStage));
}

void Script::requestDeleteStage() {
  reportedCall("Stage/SaveStageData_v2.php", "stageSave", "RDSE-1", {{"stage_id", _StageData->stage_id}, {"mode", "D"}})
      .send([self = Ref(this)](const std::string& reply) {
        // A failure is reported even when the popup is gone, while success needs the popup,
        // because finishWith is its method.
        return [self, isDeleted = reply == "success"] {
          if (!isDeleted)
            TojiruPopupScript::create("ステージの削除に失敗しました(´・ω・｀)");
          else if (self)
            self->finishWith("ステージを削除しました(,,ﾟДﾟ)");
        };
      });
}

// The list is reloaded from the message's callback, so the row of a withdrawn or deleted stage
// does not stay as it was. The reload does not depend on the popup, which may have been destroyed
// already.
void Script::finishWith(const std::string& message) {
  TojiruPopupScript::create(message, [self = Ref(this)] {
    if (const auto list = List::find()) list->updateList();
    if (self) self->object().destroy();
  });
}

// Choosing the entry for no genre asks nothing, as there would be nothing to register.
void Script::askGenre(int kind) {
  if (kind == int(StageKind::NoneKind)) return;
  // Both answers have to close the question, but create returns it only after they have been
  // passed in. The shared holder bridges this: the callbacks keep it, and the assignment below
  // fills it before the player can answer.
  const auto question = std::make_shared<Ref<GameObject>>();
  const auto close = [question] { (*question)->destroy(); };
  const auto change = [self = Ref(this), close, kind] {
    close();
    if (self) self->requestUpdateKind(kind);
  };
  *question = YesNoPopupScript::create(
      "ジャンル決定後はジャンルの変更ができません\n再び変更したい場合は投稿を一度取り下げてください\n「" +
          getKindStr(kind) + "」で登録してよろしいですか？",
      "変更", "やだ", change, close);
}

// The record gets the genre only after the server has accepted it. The callback holds the record
// itself, so the genre is stored even if the popup is gone. When this record is opened again,
// addGenreLine finds a genre and shows text in place of the dropdown.
void Script::requestUpdateKind(int afterKind) {
  const auto done = [self = Ref(this), stage = _StageData, afterKind] {
    TojiruPopupScript::create("ジャンルを登録しました！", [self, stage, afterKind] {
      stage->kind = afterKind;
      if (self) self->object().destroy();
    });
  };
  RepeatedCall{.endpoint = "UpdateStageKind.php",
               .accessCode = "stageGenre",
               .form = {{"stage_id", _StageData->stage_id}, {"kind", std::to_string(afterKind)}},
               .answers = {{"success", done}},
               .refusal = "ジャンル登録に失敗しました(´・ω・｀)\n",
               .treatsOfflineAsRefusal = true}
      .send();
}
