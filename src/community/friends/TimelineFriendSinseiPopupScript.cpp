/*
 * Runs two lists of players: those found by a search or nearby, which comes in pages, and those
 * who have sent the player a request. Both load themselves on start, and each row opens the
 * profile popup in the mode that fits its list. The opened profile is given a reference to the
 * list it came from, so that the list is fetched again after a change. In the search list, `mode_`
 * and `window_` hold what is being shown, and each `updateList` sends both.
 */
#include "community/friends/TimelineFriendSinseiPopupScript.h"

#include "community/friends/FriendRows.h"
#include "community/friends/TimelineFriendSyousaiPopupScript.h"
#include "core/CommonFunc.h"
#include "engine/Strings.h"
#include "menu/TallPopup.h"

namespace {

using Detail = TimelineFriendSyousaiPopupScript;

const DefineTemplate searchPopup("Timeline/TimelineFriendSinseiPopup", [](GameObject& root) {
  using Script = TimelineFriendSinseiPopupScript;
  const auto script = root.add<Script>();
  const float more = tallExtra();
  const auto window = look::popup(root, "TimelineFriendSinseiWindow", {0, 0, 820, 1340 + more}, "フレンドを探す");
  script->searchNameInput = look::search(window, "SinseiNameInput", {-100, 520 + more / 2, 560, 100}, "名前で探す");
  look::button(window, "SinseiSearchButton", {285, 520 + more / 2, 190, 100}, "検索")
      ->listen(script.get(), &Script::pushFriendSearchButton);
  script->list = timeline::listIn(window, 220, 160);
  timeline::addEmptyHint(script->list, "見つかりませんでした");
  const auto pager = look::pager(window, {0, -585 - more / 2}, 320);
  pager.left->listen(script.get(), &Script::pushPrevPageButton);
  pager.right->listen(script.get(), &Script::pushNextPageButton);
  script->pageText = pager.text;
  // Stands in until the first reply, when `show` writes the text of `window_`.
  script->pageText->text = "1";
  look::closeButton(window, "SinseiCloseButton")->listen(script.get(), &Script::pushCloseButton);
});

const DefineTemplate requestsPopup("Timeline/TimelineFriendSyouninPopup", [](GameObject& root) {
  const auto script = root.add<TimelineFriendSyouninPopupScript>();
  const auto window = look::popup(root, "TimelineFriendSyouninWindow", {0, 0, 820, 1340 + tallExtra()}, "届いた申請");
  script->list = timeline::listIn(window, 100, 30);
  timeline::addEmptyHint(script->list, "申請は届いていません");
  look::closeButton(window, "SyouninCloseButton")
      ->listen(script.get(), &TimelineFriendSyouninPopupScript::pushCloseButton);
});

}  // namespace

void TimelineFriendSinseiPopupScript::started() { updateList(); }

void TimelineFriendSinseiPopupScript::updateList() {
  const bool isOnField = friendScript && friendScript->type == TimelineFriendPopupScript::TYPE_FIELD;
  // Only the first load on a field picks "Near". Once a search has set "S", later page turns and
  // reloads keep it, so they don't jump back to the nearby players.
  if (isOnField && mode_.empty()) mode_ = "Near";
  auto call = timeline::call("SelectFriendSinseiList_v4.php", "friendSearch",
                             {{"field_kani_player_id_array", isOnField ? text::join(nearbyPlayers(), ",") : ""},
                              {"mode", mode_},
                              {"search_name", searchNameInput->text()}});
  window_.addTo(call.form);
  // The reply is parsed in the outer function, and the returned one touches the popup.
  // "NearNonPlayer" is a bare word, not JSON, so it has to be caught before parsing; it counts as
  // an empty list.
  call.send([self = Ref(this)](const std::string& reply) {
    auto players = reply == "NearNonPlayer" ? std::vector<FriendData>() : JsonHelper::ListFromJson<FriendData>(reply);
    return [self, players = std::move(players)] {
      if (self) self->show(players);
    };
  });
}

void TimelineFriendSinseiPopupScript::show(const std::vector<FriendData>& players) {
  CommonFunc::DestroyChildren(list);
  const bool isNear = mode_ == "Near";
  // The notice tells what to do when nobody is found, so the usual empty hint below is left out in
  // this mode.
  if (isNear) CommonFunc::createPrefab(list, "Timeline/FriendSinseiNotFindRecord");
  for (const FriendData& data : players) {
    // `data` is copied because the row outlives the reply. `open` returns the profile script, and
    // setting `sinseiScript` on it makes this list reload, on the same page and in the same mode,
    // once a request is sent.
    const auto button = friendRows::add(list, "Timeline/FriendSinseiRecord", data, [this, data] {
      Detail::open(data, Detail::SetupType::Sinsei, friendScript)->sinseiScript = this;
    });
    friendRows::tintByStatus(button->object(), data.sinsei_status);
  }
  pageText->text = window_.text();
  timeline::showIfEmpty(list, players.empty() && !isNear);
  timeline::rewind(list);
}

void TimelineFriendSinseiPopupScript::pushFriendSearchButton() {
  if (!CommonFunc::singleTouchCheck() || !cooldown_.check()) return;
  // A new search starts again from the first window, since the page reached in the old results
  // means nothing in the new ones.
  window_ = {};
  mode_ = "S";
  updateList();
}

void TimelineFriendSinseiPopupScript::turnPage(int step) {
  // Searching and page turning share one cooldown, which `frame` advances. It is asked only if the
  // touch check has passed, and a refused press leaves `window_` as it was.
  if (!CommonFunc::singleTouchCheck() || !cooldown_.check()) return;
  window_.turn(step);
  updateList();
}

void TimelineFriendSyouninPopupScript::started() { updateList(); }

void TimelineFriendSyouninPopupScript::updateList() {
  timeline::call("SelectFriendSyouninList_v2.php", "friendSearch")
      .read<FriendData>([self = Ref(this)](const auto& players) {
        if (self) self->show(players);
      });
}

void TimelineFriendSyouninPopupScript::show(const std::vector<FriendData>& players) {
  CommonFunc::DestroyChildren(list);
  // Each row opens the profile with the accept and reject buttons. `syouninScript` lets it reload
  // this list, so that an answered request can drop out.
  for (const FriendData& data : players)
    friendRows::add(list, "Timeline/FriendSyouninRecord", data, [this, data] {
      Detail::open(data, Detail::SetupType::Syounin, friendScript)->syouninScript = this;
    });
  timeline::showIfEmpty(list, players.empty());
}
