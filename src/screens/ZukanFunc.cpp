/*
 * Keeps lists of creature class names in the save data and fetches the muted players from the
 * server. The key chooses the list, and write() asks exists() first so that a creature is added
 * once. Both ways a mute request can fail end in offerRetry(), which either sends the request
 * again or goes on, so successAction is handed along the whole chain.
 */
#include "screens/ZukanFunc.h"

#include "core/CommonFunc.h"
#include "menu/YesNoPopupScript.h"
#include "model/CharaBase.h"
#include "online/CommonRecords.h"
#include "online/JsonHelper.h"
#include "online/RequestBase.h"
#include "save/CollectFunc.h"
#include "save/SaveManager.h"

namespace ZukanFunc {
namespace {

void offerRetry(const std::string& message, const std::function<void()>& successAction) {
  // The callbacks are made before create() returns the popup, so they share a holder that is
  // filled afterwards and read at the tap.
  const auto popup = std::make_shared<Ref<GameObject>>();
  const auto closeAnd = [popup](std::function<void()> action) {
    return [popup, action = std::move(action)] {
      (*popup)->destroy();
      action();
    };
  };
  *popup = YesNoPopupScript::create(message, "再通信", "無視",
                                    closeAnd([successAction] { RestoreServerMuteData(successAction); }),
                                    closeAnd(successAction));
}

}  // namespace

std::string getAllStr(const std::string& key, int saveGroup) { return CollectFunc::getAllStr(key, saveGroup); }

bool exists(const CharaBase& chara, const std::string& key) {
  const auto all = CollectFunc::getList(key, SG_COLLECT);
  return std::find(all.begin(), all.end(), chara.className) != all.end();
}

bool write(const CharaBase& chara, const std::string& key) {
  if (exists(chara, key)) return false;
  CollectFunc::write(chara.className, key, SG_COLLECT);
  return true;
}

void writeAll(const std::string& data, const std::string& key) {
  if (!data.empty()) CollectFunc::writeAll(data, key, SG_COLLECT);
}

void RestoreServerMuteData(std::function<void()> successAction) {
  CommonFunc::syorityuCreate();
  const auto request = CommonFunc::createRequest("Mute/SelectMuteData.php", "muteRead");
  request->successAction = [successAction](const std::string& res) {
    CommonFunc::syorityuDestory();
    std::vector<MuteDataTable> rows;
    // A failed read returns before the write below, so the stored list stays as it was.
    if (!guarded(std::string("mute list"), "read", [&] { rows = JsonHelper::ListFromJson<MuteDataTable>(res); }))
      return offerRetry("サーバエラー(Code:RSMD)…(´・ω・｀)", successAction);
    // Of several rows only the last one counts. With no rows the stored list is kept, and the
    // action still runs.
    if (!rows.empty()) CollectFunc::writeAll(rows.back().mute_player_ids, "MutePlayerId", SG_MUTE_DATA);
    successAction();
  };
  request->errorAction = [successAction](const std::string&) {
    CommonFunc::syorityuDestory();
    offerRetry("ミュートデータの取得に失敗しました(´・ω・｀)", successAction);
  };
  request->post();
}

}  // namespace ZukanFunc
