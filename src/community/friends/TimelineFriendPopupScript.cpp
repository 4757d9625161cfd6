/*
 * Runs two popups with one script: the list of friends, and the choice of whose parties to pick
 * from. `updateList` asks the service for the friends and hands the reply to `show`, which
 * rebuilds the rows. The field `type`, not the template, decides what a row does when pressed:
 * open the profile, or open the party picker for that friend. The popups opened from here get a
 * reference back to this script, through which the list is reloaded after a change.
 */
#include "community/friends/TimelineFriendPopupScript.h"

#include "community/friends/FriendRows.h"
#include "community/friends/TimelineFriendSinseiPopupScript.h"
#include "community/friends/TimelineFriendSyousaiPopupScript.h"
#include "community/timeline/TimelineKit.h"
#include "core/CommonFunc.h"
#include "core/look/NeedsReading.h"
#include "menu/ScreenKit.h"
#include "menu/TallPopup.h"

namespace {

using Script = TimelineFriendPopupScript;

const DefineTemplate friendPopup("Timeline/TimelineFriendPopup", [](GameObject& root) {
  const auto script = root.add<Script>();
  // Positions count from the middle of the window, so half of the extra height goes to each end.
  // With 100 extra the window is 1440 high, the search box moves from 520 to 570 and the lower
  // buttons from -580 to -630.
  const float more = tallExtra();
  const auto window = look::popup(root, "TimelineFriendWindow", {0, 0, 820, 1340 + more}, "フレンド");
  script->searchNameInput =
      look::search(window, "FriendNameInput", {-100, 520 + more / 2, 560, 100}, "名前でしぼりこむ");
  look::button(window, "FriendSearchButton", {285, 520 + more / 2, 190, 100}, "検索")
      ->listen(script.get(), &Script::pushFriendSearchButton);
  script->list = timeline::listIn(window, 220, 170);
  timeline::addEmptyHint(script->list, "フレンドが見つかりません");
  look::button(window, "FriendSinseiButton", {-195, -580 - more / 2, 370, 110}, "フレンドを探す", look::Skin::Primary)
      ->listen(script.get(), &Script::pushFriendSinseiButton);
  look::button(window, "FriendSyouninButton", {195, -580 - more / 2, 370, 110}, "届いた申請", look::Skin::Normal,
               "mail")
      ->listen(script.get(), &Script::pushFriendSyouninButton);
  look::closeButton(window, "FriendCloseButton")->listen(script.get(), &Script::pushCloseButton);
});

const DefineTemplate selectPopup("MemberTaisen/MemberTaisenSelectPopup", [](GameObject& root) {
  const auto script = root.add<Script>();
  const float more = tallExtra();
  const auto window = look::popup(root, "MemberTaisenSelectWindow", {0, 0, 820, 1340 + more}, "だれのメンバー？");
  // This template sets no `searchNameInput`, so it stays null and `updateList` sends an empty
  // name.
  window->object().add<look::NeedsReading>();
  look::button(window, "MySelectButton", {-258, 510 + more / 2, 244, 120}, "じぶん", look::Skin::Primary)
      ->listen(script.get(), &Script::pushTaisenMySelectButton);
  look::button(window, "WorldSelectButton", {0, 510 + more / 2, 244, 120}, "みんな", look::Skin::Primary)
      ->listen(script.get(), &Script::pushTaisenWorldSelectButton);
  look::button(window, "FavSelectButton", {258, 510 + more / 2, 244, 120}, "お気に入り", look::Skin::Primary)
      ->listen(script.get(), &Script::pushTaisenFavSelectButton);
  look::text(window, "FriendsLabel", {0, 400 + more / 2, 740, 50}, "フレンドから選ぶ", look::Type::Heading);
  script->list = timeline::listIn(window, 310, 30);
  timeline::addEmptyHint(script->list, "フレンドがいません");
  look::closeButton(window, "FriendCloseButton")->listen(script.get(), &Script::pushCloseButton);
});

}  // namespace

void TimelineFriendPopupScript::updateList() {
  auto call = timeline::call("SelectFriendData_v3.php", "friendRead",
                             {{"search_name", searchNameInput ? searchNameInput->text() : ""}});
  call.overlayName = "FriendPopupListUpdate";
  // The popup may be closed before the reply comes, so the callback holds a `Ref` and tests it
  // before use.
  call.read<FriendData>([self = Ref(this)](const auto& friends) {
    if (self) self->show(friends);
  });
}

void TimelineFriendPopupScript::show(const std::vector<FriendData>& friends) {
  CommonFunc::DestroyChildren(list);
  // `type` is read when the reply arrives, so the opener has to set it before calling
  // `updateList`.
  const bool picksParty = type == TYPE_TAISEN_SELECT || type == TYPE_BOUKEN_LOAD;
  for (const FriendData& data : friends) {
    // Both handlers copy what they need from `data`, the id or the whole record, because a press
    // comes long after this loop and its reference are gone.
    if (picksParty)
      friendRows::add(list, "MemberTaisen/MemberTaisenSelectRecord", data,
                      [this, id = data.friend_kani_player_id] { pushTaisenFirendSelectButton(id); });
    else
      friendRows::add(list, "Timeline/FriendRecord", data, [this, data] { pushFriendSyousaiButton(data); });
  }
  timeline::showIfEmpty(list, friends.empty());
  timeline::rewind(list);
}

void TimelineFriendPopupScript::pushFriendSearchButton() {
  if (CommonFunc::singleTouchCheck()) updateList();
}

void TimelineFriendPopupScript::pushFriendSyousaiButton(const FriendData& data) {
  TimelineFriendSyousaiPopupScript::open(data, TimelineFriendSyousaiPopupScript::SetupType::FriendLead, this);
}

void TimelineFriendPopupScript::pushFriendSinseiButton() {
  // The new popup reads `friendScript->type` in its first `updateList` to see whether it was
  // opened on a field, so it relies on this assignment being made before it starts.
  if (CommonFunc::singleTouchCheck())
    screens::openPopup("Timeline/TimelineFriendSinseiPopup")->get<TimelineFriendSinseiPopupScript>()->friendScript =
        this;
}

void TimelineFriendPopupScript::pushFriendSyouninButton() {
  if (CommonFunc::singleTouchCheck())
    screens::openPopup("Timeline/TimelineFriendSyouninPopup")->get<TimelineFriendSyouninPopupScript>()->friendScript =
        this;
}

// `koukaiType` says whose parties to list: 0 the player's own, 1 those of the friend in
// `playerId`, 2 everyone's, 3 the favourites. Only 1 comes with an id. `openPicker` must have been
// assigned by then, since calling an empty `std::function` throws.
void TimelineFriendPopupScript::pickParty(int koukaiType, const std::string& playerId) {
  if (!CommonFunc::singleTouchCheck()) return;
  openPicker(*this, koukaiType, playerId);
  // Hidden and not destroyed, so that the list and the fields are still there when the picker
  // shows this popup again.
  object().setActive(false);
}

void TimelineFriendPopupScript::pushCloseButton() { timeline::closeWithSound(object()); }

// Placed here and not in `pushCloseButton`, so that the popup behind comes back however this one
// is destroyed. `mtps` is null when there is none to restore.
void TimelineFriendPopupScript::destroyed() {
  if (mtps) mtps->object().setActive(true);
}
