// The crystal tower's three requests.
#include <fmt/ranges.h>

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Position.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "events/tower/CrisFloorMainScript.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "online/FailedRequest.h"
#include "online/RequestBase.h"
#include "online/ServiceCall.h"

namespace {

using Action = ServiceCall::Action;
CristalStatus& tower = CommonStatus::_CristalStatus;

constexpr const char *failureText = "クリスタルタワーデータの更新に失敗しました(´・ω・｀)",
                     *serverErrorText = "サーバエラー(Code:CUDU)…(´・ω・｀)";

/// Saving the position on the way would put the lobby back.
void leaveTower() {
  tower = {};
  CommonStatus::resetFieldAndMapPotision();
  SceneChanger::goSceneNoPositionSave(CommonStatus::loadLastFieldName());
}

ServiceCall towerCall(const std::string& endpoint, const std::string& accessCode, Action giveUp) {
  return {.path = "Cris/" + endpoint,
          .accessCode = accessCode,
          .message = failureText,
          .brokenReplyMessage = serverErrorText,
          .giveUp = std::move(giveUp)};
}

// On false the player has already been told, and the callers return without running any of the
// actions they were given.
bool checkLoaded() {
  if (!tower.IsDataLoaded) TojiruPopupScript::create("クリスタルタワーのデータがまだ読み込まれていません");
  return tower.IsDataLoaded;
}

/// "same" answers a receipt that was booked before.
bool isBooked(const std::string& reply) { return reply == "success" || reply == "same"; }

void showMaintenance() {
  TojiruPopupScript::create("クリスタルタワーはバグが見つかったためプログラム修正中です(´・ω・｀)", "帰る", leaveTower);
}

// Copies the row's totals into the tower status. A run that stands below floor 2 leaves nothing to
// resume; from floor 2 on, a copy of the row is kept, because the list it comes from goes away
// with the reply.
void take(const CrisUserDataTable& row) {
  tower.Bp = row.bp;
  tower.MaxBp = row.max_bp;
  tower.MaxFoor = row.max_floor;
  tower.MaxWinCnt = row.max_win_cnt;
  if (row.current_floor >= 2)
    CommonStatus::_RestoreCristalStatus = RestoreCristalStatus{std::make_shared<CrisUserDataTable>(row)};
}

}  // namespace

std::string CrisFloorMainScript::newReceipt() { return CommonFunc::GenerateRandomStr(16); }

void CrisFloorMainScript::LoadCrisMyData(Action loadedAct) {
  // The handler doesn't act itself but returns what is to run next: the reply is parsed in the
  // handler, and the tower status changes in the returned action.
  towerCall("SelectCrisUserData.php", "crisRead", leaveTower).send([loadedAct](const std::string& reply) -> Action {
    // This word is not JSON, so it has to be caught before the parser sees it.
    if (reply == "mente") return showMaintenance;
    return [loadedAct, rows = JsonHelper::ListFromJson<CrisUserDataTable>(reply)] {
      // An empty list is valid: the status keeps the values it had, still counts as loaded, and
      // loadedAct runs.
      for (const auto& row : rows) take(row);
      tower.IsDataLoaded = true;
      loadedAct();
    };
  });
}

void CrisFloorMainScript::UpdateCrisUserData(const std::string& receipt, int floor, int winCountInFloor,
                                             Action updatedAct) {
  if (!checkLoaded()) return;
  // The update replaces the run that could have been resumed, so the offer goes with it.
  CommonStatus::_RestoreCristalStatus.reset();
  // A ServiceCall would repeat the old form, and `GiveBp` would then be cleared of points that were never sent.
  const auto request = CommonFunc::createRequest("Cris/UpdateCrisUserData.php", "crisUpdate");
  const auto add = [&](const char* key, const auto& value) { request->setData(key, fmt::to_string(value)); };
  add("receipt", receipt);
  add("give_bp", tower.GiveBp);
  add("total_bp", tower.TotalGiveBp);
  add("floor", GetFloorNum());
  add("win_cnt", tower.WinCount);
  // A copy is sorted, so the party itself keeps its order.
  CharaList party = *CommonStatus::charaBox->boukenMember;
  std::ranges::stable_sort(party, {}, &CharaBase::memberIndex);
  CharaBox::partyString(party).each(add);
  // This is the caller's floor, which may differ from GetFloorNum() above: the lobby passes 0 here
  // to discard a run.
  add("current_floor", floor);
  add("current_floor_bp", tower.GiveBp);
  add("current_total_bp", tower.TotalGiveBp);
  add("current_floor_win_cnt", winCountInFloor);
  add("current_all_win_cnt", tower.WinCount);
  // Foes 3 and 7 become "3,7", the form that the lobby's readFoes splits. An empty list becomes
  // "", which restore takes as no foes to bring back.
  add("encount_indeies", fmt::format("{}", fmt::join(tower.EncountIndeies, ",")));
  add("encounted_cnt", tower.WinCountInFloor);

  // A retry fills a new form from the present status but keeps the receipt, so an update that was
  // booked although its reply got lost is answered with "same" and accepted by isBooked.
  const auto again = [=] { UpdateCrisUserData(receipt, floor, winCountInFloor, updatedAct); };
  request->successAction = [again, updatedAct](const std::string& reply) {
    CommonFunc::syorityuDestory();
    if (!isBooked(reply)) {
      TojiruPopupScript::create(serverErrorText, "再通信", again);
      return;
    }
    // updatedAct still sees the points that were sent. They are cleared only once booked; after a
    // failure they stay in GiveBp for the retry.
    updatedAct();
    tower.GiveBp = 0;
  };
  request->errorAction = [again](const Http::Error& error) {
    CommonFunc::syorityuDestory();
    failedRequest::offerRetry(error, failureText, again, "再通信", leaveTower);
  };
  // Both callbacks above undo this with syorityuDestory before they do anything else.
  CommonFunc::syorityuCreate();
  request->post();
}

// Asks for loaded tower data first. PrizeExchange::resume calls FinishPurchase directly, since it
// also runs from the main menu, where the tower may not be loaded.
void CrisFloorMainScript::BuyCrisItem(const std::string& receipt, int syouhiBP, Action updatedAct, Action unpaidAct,
                                      Action refusedAct) {
  if (checkLoaded()) FinishPurchase(receipt, syouhiBP, updatedAct, unpaidAct, refusedAct);
}

void CrisFloorMainScript::FinishPurchase(const std::string& receipt, int syouhiBP, Action updatedAct, Action unpaidAct,
                                         Action refusedAct) {
  auto call = towerCall("BuyCrisItem.php", "crisBuy", refusedAct);
  call.form = {{"receipt", receipt}, {"syouhi_bp", std::to_string(syouhiBP)}};
  call.brokenReplyMessage = "サーバエラー(Code:BCI)…(´・ω・｀)";
  // The reply decides between paid and certainly unpaid. With anything else the payment stays
  // open, so neither updatedAct nor unpaidAct is chosen and the reply is thrown as broken.
  call.send([=](const std::string& reply) -> Action {
    if (isBooked(reply)) return updatedAct;
    if (reply == "No Data Error" || reply == "Minus Error")
      return [reply, unpaidAct] {
        // The caller settles its state before the popup appears, so a pending prize is already
        // dropped when the player reads the message.
        unpaidAct();
        TojiruPopupScript::create(reply + "\n製作者に調査してもらってください(´・ω・｀)");
      };
    // Cut to 40 characters, as a broken reply may be a whole error page.
    throw records::BrokenReply("no purchase: " + reply.substr(0, 40));
  });
}
