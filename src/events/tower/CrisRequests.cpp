// The crystal tower's three requests.
#include <fmt/ranges.h>

#include "core/CommonFunc.h"
#include "core/CommonStatus.h"
#include "core/SceneChanger.h"
#include "events/tower/CrisFloorMainScript.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "online/ServiceCall.h"

namespace {

using Action = ServiceCall::Action;
CristalStatus& tower = CommonStatus::_CristalStatus;

ServiceCall towerCall(const std::string& endpoint, const std::string& accessCode) {
  return {.path = "Cris/" + endpoint,
          .accessCode = accessCode,
          .message = "クリスタルタワーデータの更新に失敗しました(´・ω・｀)",
          .brokenReplyMessage = "サーバエラー(Code:CUDU)…(´・ω・｀)"};
}

bool checkLoaded() {
  if (!tower.IsDataLoaded) TojiruPopupScript::create("クリスタルタワーのデータがまだ読み込まれていません");
  return tower.IsDataLoaded;
}

/// "same" answers a receipt that was booked before.
bool isBooked(const std::string& reply) { return reply == "success" || reply == "same"; }

Action offerRetry(const char* code, Action again) {
  return [=] { TojiruPopupScript::create(fmt::format("サーバエラー(Code:{})…(´・ω・｀)", code), "再通信", again); };
}

void showMaintenance() {
  TojiruPopupScript::create("クリスタルタワーはバグが見つかったためプログラム修正中です(´・ω・｀)", "帰る", [] {
    tower.IsDataLoaded = false;
    CommonStatus::resetFieldAndMapPotision();
    // Saving the position on the way would put the lobby back.
    SceneChanger::goSceneNoPositionSave(CommonStatus::loadLastFieldName());
  });
}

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
  towerCall("SelectCrisUserData.php", "crisRead").send([loadedAct](const std::string& reply) -> Action {
    if (reply == "mente") return showMaintenance;
    return [loadedAct, rows = JsonHelper::ListFromJson<CrisUserDataTable>(reply)] {
      for (const auto& row : rows) take(row);
      tower.IsDataLoaded = true;
      loadedAct();
    };
  });
}

void CrisFloorMainScript::UpdateCrisUserData(const std::string& receipt, int floor, int winCountInFloor,
                                             Action updatedAct) {
  if (!checkLoaded()) return;
  CommonStatus::_RestoreCristalStatus.reset();
  auto call = towerCall("UpdateCrisUserData.php", "crisUpdate");
  const auto add = [&](const char* key, const auto& value) { call.form.emplace_back(key, fmt::to_string(value)); };
  add("receipt", receipt);
  add("give_bp", tower.GiveBp);
  add("total_bp", tower.TotalGiveBp);
  add("floor", GetFloorNum());
  add("win_cnt", tower.WinCount);
  CharaList party = *CommonStatus::charaBox->boukenMember;
  std::ranges::stable_sort(party, {}, &CharaBase::memberIndex);
  CharaBox::partyString(party).each(add);
  add("current_floor", floor);
  add("current_floor_bp", tower.GiveBp);
  add("current_total_bp", tower.TotalGiveBp);
  add("current_floor_win_cnt", winCountInFloor);
  add("current_all_win_cnt", tower.WinCount);
  add("encount_indeies", fmt::format("{}", fmt::join(tower.EncountIndeies, ",")));
  add("encounted_cnt", tower.WinCountInFloor);
  call.send([=](const std::string& reply) -> Action {
    if (!isBooked(reply))
      return offerRetry("CUDU", [=] { UpdateCrisUserData(receipt, floor, winCountInFloor, updatedAct); });
    return [updatedAct] {
      updatedAct();
      tower.GiveBp = 0;
    };
  });
}

void CrisFloorMainScript::BuyCrisItem(const std::string& receipt, int syouhiBP, Action updatedAct) {
  if (!checkLoaded()) return;
  auto call = towerCall("BuyCrisItem.php", "crisBuy");
  call.form = {{"receipt", receipt}, {"syouhi_bp", std::to_string(syouhiBP)}};
  call.send([=](const std::string& reply) -> Action {
    if (isBooked(reply)) return updatedAct;
    if (reply != "No Data Error" && reply != "Minus Error")
      return offerRetry("BCI", [=] { BuyCrisItem(receipt, syouhiBP, updatedAct); });
    return [reply] { TojiruPopupScript::create(reply + "\n製作者に調査してもらってください(´・ω・｀)"); };
  });
}
