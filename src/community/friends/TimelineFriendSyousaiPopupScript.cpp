/*
 * Shows another player's profile and carries out the changes to the friendship. `open` creates the
 * popup and `Setup` fills it and leaves active just the buttons that fit `SetupType`. The four
 * friendship buttons take one path: each describes its change in a `Change`, `confirm` asks the
 * player, `send` posts it and reports the result, and `reloadListsAndClose` refreshes the lists
 * behind and destroys the popup. The message and stage buttons instead hand the player's id and
 * name on to another popup or scene.
 */
#include "community/friends/TimelineFriendSyousaiPopupScript.h"

#include "community/StageSearch.h"
#include "community/friends/FriendRows.h"
#include "community/timeline/TimelineMainScript.h"
#include "community/timeline/TweetPopupScript.h"
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"

namespace {

using Script = TimelineFriendSyousaiPopupScript;

const DefineTemplate popup("Timeline/TimelineFriendSyousaiPopup", [](GameObject& root) {
  using look::Skin;
  const auto script = root.add<Script>();
  const auto window = look::popup(root, "TimelineFriendSyousaiWindow", {0, 40, 800, 900}, "プロフィール");
  script->iconImage = timeline::icon(window, "IconImage", {-260, 270}, 180);
  script->nameText = look::text(window, "NameText", {105, 295, 490, 110}, "", look::Type::Heading);
  script->nameText->wraps = false;
  script->nameText->color = palette::butter;
  script->IconNameText = look::text(window, "IconNameText", {105, 210, 490, 40}, "", look::Type::Small);
  const auto card = look::plate(window, "ProfileCard", {0, 5, 700, 300});
  script->profileText =
      look::paragraph(look::list(card, "ProfilePage", {0, 0, 650, 260}), "ProfileText", {0, 0, 630, 0}, "");
  script->profileText->tags = false;

  // All the buttons are built here and `Setup` hides those not wanted. `upper` holds five, but no
  // `SetupType` shows more than two of them, and two of 340 fit in its 700.
  const auto upper = look::line(window, "Actions", {0, -225, 700, 110});
  const auto lower = look::line(window, "Others", {0, -355, 700, 110});
  for (const auto& line : {upper, lower}) {
    line->get<Stack>()->fits = false;
    line->get<Stack>()->along = Stack::Side::Middle;
  }
  const auto add = [&](const Ref<GameObject>& line, const char* name, const char* words, Skin skin,
                       void (Script::*pressed)()) -> Ref<GameObject> {
    const auto button = look::button(line, name, {0, 0, 340, 110}, words, skin);
    button->listen(script.get(), pressed);
    return button->object();
  };
  script->sinseiButton = add(upper, "SinseiButton", "フレンド申請", Skin::Primary, &Script::pushSinseiButton);
  script->syouninButton = add(upper, "SyouninButton", "承認", Skin::Primary, &Script::pushSyouninButton);
  script->kyakkaButton = add(upper, "KyakkaButton", "却下", Skin::Danger, &Script::pushKyakkaButton);
  script->replyButton = add(upper, "ReplyButton", "メッセージ", Skin::Primary, &Script::pushReplyButton);
  script->sakujoButton = add(upper, "SakujoButton", "フレンド解除", Skin::Danger, &Script::pushSakujoButton);
  script->stageFindButton = add(lower, "StageFindButton", "ステージを見る", Skin::Normal, &Script::pushStageFindButton);
  add(lower, "SyousaiCloseButton", "とじる", Skin::Quiet, &Script::pushCloseButton)->get<Button>()->takesBackKey = true;
});

}  // namespace

// The caller may still set `sinseiScript` or `syouninScript` on the result, because they are not
// read until a change has been answered.
Ref<Script> Script::open(const FriendData& data, SetupType type, const Ref<TimelineFriendPopupScript>& friendScript) {
  const auto script = screens::openPopup("Timeline/TimelineFriendSyousaiPopup")->get<Script>();
  script->friendScript = friendScript;
  script->Setup(data, type);
  return script;
}

void Script::Setup(const FriendData& shown, SetupType type) {
  // Kept as a copy, since the buttons read the id, name and status long after the caller's record
  // may be gone.
  data = shown;
  nameText->text = data.player_name + " (ID: " + data.friend_kani_player_id + ")";
  profileText->text = data.profile;
  IconNameText->text = data.icon_name;
  iconImage->sprite = CommonFunc::getSprite(data.icon_path, data.sprite_index);

  // A reference to the label itself, so the assignments below change the button. Without a
  // relation the template's "フレンド申請" stays.
  std::string& label = screens::textOf(*sinseiButton, "Text")->text;
  if (data.sinsei_status == FriendData::requested) label = "申請中";
  if (data.sinsei_status == FriendData::rejected) label = "申請却下";
  if (data.sinsei_status == FriendData::accepted) label = "認証済";
  friendRows::tintByStatus(*sinseiButton, data.sinsei_status);

  sinseiButton->setActive(type == SetupType::Sinsei);
  syouninButton->setActive(type == SetupType::Syounin);
  kyakkaButton->setActive(type == SetupType::Syounin);
  sakujoButton->setActive(type == SetupType::FriendLead);
  replyButton->setActive(type == SetupType::FriendLead);
  // Pressing this button replaces the filter of `stageSearch`. From a stage's profile it is
  // therefore offered only while no filter is set, and from the other places only in the
  // "Timeline" scene.
  stageFindButton->setActive(type == SetupType::StageProfile ? stageSearch.isUnfiltered()
                                                             : Scenes::active() == "Timeline");
  // Has to follow the last `setActive`, so that the lines are arranged with the buttons that are
  // really shown.
  Layout::arrangeBelow(object());
}

void Script::pushSinseiButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  // With an existing relation the press only explains the state. A new request can be sent just
  // when the status is none of the three.
  if (data.sinsei_status == FriendData::requested)
    TojiruPopupScript::create("申請中です(*ﾟーﾟ)");
  else if (data.sinsei_status == FriendData::rejected)
    TojiruPopupScript::create("申請は却下されました(´・ω・｀)");
  else if (data.sinsei_status == FriendData::accepted)
    TojiruPopupScript::create("既にフレンドです（ ・∀・）");
  else
    confirm({"フレンド申請を送りますか？", "I", "sinsei", "申請を送りました", "申請に失敗しました(´・ω・｀)"});
}

void Script::pushSyouninButton() {
  // Accepting and rejecting both use mode "U" on the existing request and differ in the status
  // sent. A new request uses "I", and ending a friendship "D".
  confirm({"フレンド申請を承認しますか？", "U", "syounin", "フレンドリストに追加されました！",
           "承認に失敗しました(´・ω・｀)"});
}

void Script::pushKyakkaButton() {
  confirm({"フレンド申請を却下しますか？", "U", "kyakka", "承認を却下しました（ ・∀・）",
           "承認の却下に失敗しました(´・ω・｀)"});
}

void Script::pushSakujoButton() {
  // The null status makes `send` leave out the `sinsei_status` field.
  confirm({"フレンドを解除しますか？\n解除するとお互いにフレンドからいなくなります", "D", nullptr,
           "フレンドを解除しました（ ・∀・）", "フレンドの解除に失敗しました(´・ω・｀)"});
}

void Script::confirm(const Change& change) {
  if (!CommonFunc::singleTouchCheck()) return;
  // `change` is captured by value because the caller's object is a temporary, gone before the
  // player answers. Its pointers stay valid as they point to string literals.
  YesNoPopupScript::create(change.question, [self = Ref(this), change] {
    if (self) self->send(change);
  });
}

void Script::send(const Change& change) {
  auto call = timeline::call("CreateFriendSinseiData_v2.php", "friendWrite",
                             {{"friend_player_id", data.friend_kani_player_id}, {"mode", change.mode}});
  if (change.status) call.form.emplace_back("sinsei_status", change.status);
  call.send([self = Ref(this), change](const std::string& reply) {
    return [self, change, reply] {
      // There are three outcomes: "success" shows `done`, "changed" shows `refused` with the
      // reason added, and any other reply shows `refused` alone.
      const char* const reason = reply == "changed" ? "\nその間に何かが変わったみたい" : "";
      TojiruPopupScript::create(reply == "success" ? change.done : std::string(change.refused) + reason);
      // The result is reported even if this popup has gone in the meantime. The lists are reloaded
      // after a refusal too, because the status shown may be out of date.
      if (self) self->reloadListsAndClose();
    };
  });
}

// Which of these are set depends on where the profile was opened, so each is tested. The timeline
// is reached through the friend list and is reloaded as well.
void Script::reloadListsAndClose() {
  if (friendScript) friendScript->updateList();
  if (sinseiScript) sinseiScript->updateList();
  if (syouninScript) syouninScript->updateList();
  if (friendScript && friendScript->tlms) friendScript->tlms->updateList();
  object().destroy();
}

void Script::pushReplyButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  const auto writer = screens::openPopup("Timeline/TweetReplyPopup")->get<TweetReplyPopupScript>();
  // Passes on the timeline script if there is one. Opened without a friend list, the writer keeps
  // its own default.
  if (friendScript) writer->tlms = friendScript->tlms;
  writer->toPlayerId = data.friend_kani_player_id;
  writer->toPlayerName = data.player_name;
  writer->tweetReplyButtonText->text = "送信";
}

void Script::pushStageFindButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  CommonFunc::syorityuCreate();
  // Set before the scene changes, so that the filter is in place when "StageMakeList" opens.
  stageSearch.filterByPlayer(data.friend_kani_player_id, data.player_name);
  SceneChanger::goScene("StageMakeList");
}
