#include "screens/transfer/TransferRestore.h"

#include "core/CommonFunc.h"
#include "core/status/Counters.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "engine/device/Device.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "online/BackendRecord.h"
#include "online/FailedRequest.h"
#include "online/RequestBase.h"
#include "online/ServerCopy.h"
#include "online/ServiceCall.h"
#include "save/SaveManager.h"
#include "screens/transfer/BackupData.h"

namespace TransferRestore {
namespace {

using Action = ServiceCall::Action;

constexpr const char* NO_CONNECTION = "【通信エラー】\n電波の良いところで再実行してください";
constexpr const char* NOT_FOUND =
    "サーバにデータが見つかりませんでした\nバックアップをしていないか、パスワードが間違っているかもしれません";
constexpr const char* SAME_PLAYER =
    "移行データは見つかりましたが、これを同じ端末に復元する場合は一度アプリのデータを消して、"
    "新しいデータを用意してください。";
constexpr const char* ALREADY_USED = "このパスワードのデータは既に復元されているため使用できません";
constexpr const char* TOO_MANY_GUESSES = "パスワードを何度も間違えたため、1時間ほど待ってからお試しください";
constexpr const char* RESTORE_ERROR = "データ復旧エラー　もう一度試すか、製作者にお問い合わせください";

Action say(const char* message) {
  return [message] { TojiruPopupScript::create(message); };
}

ServiceCall transferCall(const std::string& endpoint, Form form) {
  return {.path = "Kisyuhen/" + endpoint, .accessCode = "transfer", .form = std::move(form), .message = NO_CONNECTION};
}

/// The next start restores the backup again until all is done, so nobody plays on before.
void offerRetry(const Http::Error& error, const char* message, Action retry, const std::string& label = "") {
  if (error.isRefusal())
    TojiruPopupScript::create(failedRequest::textOf(error, message), "アプリ終了", device::quit);
  else
    TojiruPopupScript::create(message, label, std::move(retry));
}

void requestKisyuhenAnyData(const std::string& oldPlayerID) {
  const auto retry = [oldPlayerID] { requestKisyuhenAnyData(oldPlayerID); };
  CommonFunc::syorityuCreate();
  const auto request = CommonFunc::createRequest("Kisyuhen/KisyuhenAnyData_v3.php", "transfer");
  request->setData("old_player_id", oldPlayerID);
  request->setData("new_player_id", CommonStatus::getId());
  request->successAction = [retry](const std::string& res) {
    CommonFunc::syorityuDestory();
    if (res == "success")
      TojiruPopupScript::createHideTojiru("データを復元しました\nゲームを再起動してください");
    else
      TojiruPopupScript::create("ステージデータなどの更新に失敗しました(´・ω・｀)\n", "再送信", retry);
  };
  request->errorAction = [retry](const Http::Error& error) {
    CommonFunc::syorityuDestory();
    offerRetry(error, "通信に失敗しました(´・ω・｀)\n電波の良いところで遊んでね", retry, "再接続");
  };
  request->post();
}

/// Both server copies get the restored save, and no stones.
void updateUserData(const std::string& oldPlayerID) {
  const auto failed = [oldPlayerID](const Http::Error& error) {
    CommonFunc::syorityuDestory();
    offerRetry(error, NO_CONNECTION, [oldPlayerID] { updateUserData(oldPlayerID); });
  };
  const auto saved = [oldPlayerID] {
    CommonFunc::syorityuDestory();
    CommonStatus::itemBox->ishiNum = 0;
    CommonStatus::saveRestoreCnt(CommonStatus::getRestoreCnt() + 1);
    ServerCopy::saveUserDataToRezodeDB(0, [oldPlayerID] { requestKisyuhenAnyData(oldPlayerID); });
  };
  const auto found = [saved, failed](const std::vector<BackendRecord>& records) {
    if (records.empty()) return saved();
    BackendRecord record = records[0];
    record.set("IshiNum", int64_t(0));
    ServerCopy::setUserData(record);
    record.save(Owner::process(), saved, failed);
  };
  CommonFunc::syorityuCreate();
  BackendRecord::find(Owner::process(),
                      {.table = "UserData", .column = "PlayerID", .value = CommonStatus::getId(), .limit = 1}, found,
                      failed);
}

/// The records of classes that the backup lacks stay in the files, and would come back with the class.
void resetOwned() {
  for (const auto& owned : CommonStatus::charaBox->charas) {
    const auto chara = CharaBase::create(owned->className);
    chara->isMine = true;
    chara->save();
  }
  for (const auto& item : CommonStatus::itemBox->items) {
    item->num = item->hosei = 0;
    item->owner.reset();
    item->saveNum();
  }
}

void rebuild(const std::string& oldPlayerID, const SaveContents& contents) {
  const bool isWritten = guarded("transfer", "restore", [&] {
    resetOwned();
    auto owned = contents.write();
    CommonStatus::charaBox->charas = std::move(owned.charas);
    CommonStatus::itemBox->items = std::move(owned.items);
    CommonStatus::charaBox->boukenMember->clear();
    SaveManager::clearSaveData(SG_MEMBER);
    SaveManager::saveExec(SG_MEMBER);
  });
  if (isWritten)
    updateUserData(oldPlayerID);
  else
    TojiruPopupScript::create(RESTORE_ERROR, [=] { rebuild(oldPlayerID, contents); });
}

void claim(const std::string& password, const BackupData& backup) {
  const auto contents = backup.contents();
  if (!contents) return say(RESTORE_ERROR)();
  transferCall("ClaimBackup.php", {{"password", password}})
      .send([oldPlayerID = backup.PlayerID, contents](const std::string& reply) -> Action {
        if (reply == "success") return [=] { rebuild(oldPlayerID, *contents); };
        if (reply == "used") return say(ALREADY_USED);
        if (reply == "none") return say(NOT_FOUND);
        if (reply == "limit") return say(TOO_MANY_GUESSES);
        return {};
      });
}

}  // namespace

void start(const std::string& password) {
  ServiceCall call = transferCall("FindBackup.php", {{"password", password}});
  call.brokenReplyMessage = RESTORE_ERROR;
  call.onFailure = ServiceCall::OnFailure::Report;
  call.send([password](const std::string& reply) -> Action {
    if (reply == "limit") return say(TOO_MANY_GUESSES);
    const auto rows = JsonHelper::ListFromJson<BackupData>(reply);
    if (rows.empty()) return say(NOT_FOUND);
    if (rows[0].PlayerID == CommonStatus::getId()) return say(SAME_PLAYER);
    if (rows[0].UsedFlg) return say(ALREADY_USED);
    return [password, backup = rows[0]] { claim(password, backup); };
  });
}

void resume(std::function<void()> otherwise) {
  ServiceCall call = transferCall("FindUnfinished.php", {});
  call.showsOverlay = false;
  call.read<BackupData>([otherwise](const auto& rows) {
    if (rows.empty()) return otherwise();
    if (const auto contents = rows[0].contents())
      rebuild(rows[0].PlayerID, *contents);
    else
      TojiruPopupScript::create(RESTORE_ERROR, otherwise);
  });
}

}  // namespace TransferRestore
