/*
 * Builds the timeline as a scene and as a popup from the same board, and adds the buttons that
 * lead to posting, replies, friends and the profile. Loading, paging and the rows come from
 * TweetListScript. Most buttons first pass settingCheck(), which sends a player without a saved
 * profile to the profile popup. Popups opened here get this script as `tlms`.
 */
#include "community/timeline/TimelineMainScript.h"

#include "community/StageSearch.h"
#include "community/friends/TimelineFriendPopupScript.h"
#include "community/timeline/TweetPopupScript.h"
#include "core/CommonFunc.h"
#include "core/status/Player.h"
#include "core/status/Settings.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TallPopup.h"
#include "menu/TojiruPopupScript.h"

void TimelineMainScript::created() {
  CommonFunc::setFPS(CommonStatus::getFPS());
  stageSearch.reset();
}

void TimelineMainScript::started() {
  // The popup's builder sets isPopupScript, so the music of the field goes on playing.
  if (!isPopupScript) AudioScript::startBGM_Maiyoru();
  updateList();
}

void TimelineMainScript::frame() {
  // The button stays disabled until 15 frames have been counted since the last updateList(), so
  // pushUpdateButton() needs no check of its own.
  updateButton->interactable = cooldown.updatableCheck();
  // This override hides the base version, whose work for each frame would stop without the call.
  TweetListScript::frame();
}

void TimelineMainScript::goodAfter() {
  // Set before the reload: show() then leaves the list where it was scrolled to and clears the
  // flag.
  goodAfterFlg = true;
  updateList();
}

bool TimelineMainScript::settingCheck() {
  if (CommonStatus::getTimelineSettingFlg()) return true;
  // The answer is false at once, and the refused action is not resumed after the profile is saved.
  // The list may be gone when the message closes, hence the test of `self`.
  TojiruPopupScript::create("先に設定を行ってください（ ・∀・）", [self = Ref(this)] {
    if (self) self->pushSettingButton();
  });
  return false;
}

void TimelineMainScript::pushTweetButton() {
  // The touch check comes first, so a refused touch does not bring up the message of
  // settingCheck() either.
  if (CommonFunc::singleTouchCheck() && settingCheck())
    screens::openPopup("Timeline/TweetPopup")->get<TweetPopupScript>()->tlms = this;
}

void TimelineMainScript::pushUpdateButton() {
  if (CommonFunc::singleTouchCheck() && settingCheck()) updateList();
}

void TimelineMainScript::pushSettingButton() {
  if (CommonFunc::singleTouchCheck()) screens::openPopup("Timeline/TimelineSettingPopup");
}

void TimelineMainScript::pushFriendButton() {
  if (!CommonFunc::singleTouchCheck() || !settingCheck()) return;
  const auto popup = screens::openPopup("Timeline/TimelineFriendPopup")->get<TimelineFriendPopupScript>();
  popup->tlms = this;
  popup->type = TimelineFriendPopupScript::TYPE_TIMELINE;
  // Called last, once the popup knows its type and its owner.
  popup->updateList();
}

void TimelineMainScript::pushReButton() {
  if (CommonFunc::singleTouchCheck() && settingCheck())
    screens::openPopup("Timeline/TimelineRePopup")->get<TimelineRePopupScript>()->tlms = this;
}

void TimelineRePopupScript::started() { updateList(); }

namespace {

/// Fills a box that is 820 units wide.
void addBoard(const Ref<GameObject>& box, const Ref<TimelineMainScript>& script) {
  using look::Skin;
  // Positions are centres. In the head, the buttons span -410 to -170, -160 to 130 and 140 to 410,
  // which uses the full 820 units with gaps of 10.
  const auto [head, middle, foot] = look::strips(box, {100, 0, 110});
  look::button(head, "ReButton", {-290, 0, 240, 100}, "返信", Skin::Normal, "mail")
      ->listen(script.get(), &TimelineMainScript::pushReButton);
  look::button(head, "TimelineFriendButton", {-15, 0, 290, 100}, "フレンド", Skin::Normal, "people")
      ->listen(script.get(), &TimelineMainScript::pushFriendButton);
  look::button(head, "TimelineSettingButton", {275, 0, 270, 100}, "設定", Skin::Normal, "gear")
      ->listen(script.get(), &TimelineMainScript::pushSettingButton);

  script->tweetList = look::list(middle, "TweetList");
  timeline::addEmptyHint(script->tweetList, "つぶやきはありません");

  // The pager is 320 wide and so ends at -90, next to the update button, which begins at -70.
  script->addPager(foot, {-250, 0});
  script->updateButton = look::button(foot, "UpdateButton", {10, 0, 160, 100}, "更新", Skin::Quiet);
  script->updateButton->listen(script.get(), &TimelineMainScript::pushUpdateButton);
  look::button(foot, "TweetButton", {255, 0, 310, 110}, "つぶやく", Skin::Primary, "pencil")
      ->listen(script.get(), &TimelineMainScript::pushTweetButton);
}

const DefineScene scene("Timeline", [] {
  const auto screen = screens::subMenu("タイムライン", "night", "KeijibanMenu");
  addBoard(look::anchored(screen.body, "TimelineBox", 20, 0, 20, 0),
           GameObject::make("MainScript")->add<TimelineMainScript>());
});

const DefineTemplate mainPopup("Timeline/TimelineMainPopup", [](GameObject& root) {
  const auto script = root.add<TimelineMainScript>();
  script->isPopupScript = true;
  const auto window = look::popup(root, "TimelineWindow", {0, -10, 880, 1460 + tallExtra()}, "タイムライン");
  // Margins of 30 on both sides leave 820 of the 880 units, the width that addBoard() expects.
  addBoard(look::anchored(window, "TimelineBox", 30, 100, 30, 30), script);
  look::closeButton(window)->listen(script.get(), &TimelineMainScript::pushCloseButton);
});

const DefineTemplate rePopup("Timeline/TimelineRePopup", [](GameObject& root) {
  const auto script = root.add<TimelineRePopupScript>();
  const auto window = look::popup(root, "TimelineReWindow", {0, -10, 880, 1400 + tallExtra()}, "あなたへの返信");
  script->tweetList = timeline::listIn(window, 100, 150);
  timeline::addEmptyHint(script->tweetList, "返信はありません");
  // The lower edge of the window is at -700 - tallExtra() / 2, so the pager's centre stays 80
  // above it at any height, within the 150 kept free below the list.
  script->addPager(window, {0, -620 - tallExtra() / 2});
  look::closeButton(window, "ReCloseButton")->listen(script.get(), &TimelineRePopupScript::pushCloseButton);
});

}  // namespace
