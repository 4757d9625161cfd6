/*
 * Leads from a result scene back to the scene "Gacha" once the player's data is uploaded. The
 * steps are chained by callbacks: find the player's UserData record, fill and save it, then save
 * the row through ServerCopy, and only then change the scene. A failure in the first two offers a
 * retry that begins again at the search.
 */
#include "gacha/GachaLotModoruButtonScript.h"

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/look/Widgets.h"
#include "core/status/Player.h"
#include "online/FailedRequest.h"
#include "online/NCMBOrvithManager.h"
#include "online/ServerCopy.h"

namespace {

void uploadRowAndGo(int64_t ishiNum) {
  // Ends what `saveAndGo` began with `syorityuCreate`; the failure path does the same, so a retry
  // starts from a clean state.
  CommonFunc::syorityuDestory();
  // The count is 64 bits wide but goes on as an int, so it is clamped first: 3,000,000,000 becomes
  // 2,147,483,647 and a negative count 0.
  ServerCopy::saveUserDataToRezodeDB(int(std::clamp<int64_t>(ishiNum, 0, INT32_MAX)),
                                     [] { SceneChanger::goScene("Gacha"); });
}

}  // namespace

Ref<GameObject> GachaLotModoruButtonScript::build(look::Parent parent, look::Area area) {
  const auto button = look::button(parent, "ModoruButton", area, "もどる", look::Skin::Primary);
  button->takesBackKey = true;
  button->listen(button->object().add<GachaLotModoruButtonScript>().get(),
                 &GachaLotModoruButtonScript::pushModoruButton);
  return &button->object();
}

void GachaLotModoruButtonScript::pushModoruButton() {
  // The touch check guards only the tap. A retry calls `saveAndGo` directly, which is static and
  // needs no button.
  if (CommonFunc::singleTouchCheck()) saveAndGo();
}

void GachaLotModoruButtonScript::saveAndGo() {
  // Makes an error handler for one step; the code shown to the player tells a failed search
  // (SAG-1) from a failed save (SAG-2).
  const auto failure = [](std::string code) {
    return [code](const Http::Error& error) {
      log::warning("Error:{}", error.text);
      CommonFunc::syorityuDestory();
      failedRequest::offerRetry(
          error, "【通信エラー】\n電波の良いところでゲームを行ってください。\nエラーコード：" + code, saveAndGo);
    };
  };
  const auto save = [failure](const std::vector<BackendRecord>& found) {
    // With no record to update, the row is still uploaded, with 0 stones, and the player gets
    // back.
    if (found.empty()) {
      log::info("本来ならありえないルート");
      return uploadRowAndGo(0);
    }
    BackendRecord record = found[0];
    ServerCopy::setPlayer(record);
    ServerCopy::setUserData(record);
    const int64_t ishiNum = NCMBOrvithManager::getLongValue(record, "IshiNum");
    record.save(Owner::process(), [ishiNum] { uploadRowAndGo(ishiNum); }, failure("SAG-2"));
  };
  CommonFunc::syorityuCreate();
  BackendRecord::find(Owner::process(),
                      {.table = "UserData", .column = "PlayerID", .value = CommonStatus::getId(), .limit = 1}, save,
                      failure("SAG-1"));
}
