#include "start/InitCheckMainScript.h"

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/ServerCopyOutdated.h"
#include "core/status/Player.h"
#include "core/status/Version.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"
#include "model/Restored.h"
#include "online/DateFunc.h"
#include "online/FailedRequest.h"
#include "online/NCMBOrvithManager.h"
#include "online/RequestBase.h"
#include "online/SaveContents.h"
#include "online/ServerCopy.h"
#include "online/ServiceCall.h"
#include "save/CollectFunc.h"
#include "start/StartScreen.h"

namespace {

const DefineScene scene("InitCheck", [] {
  StartScreen::build("冒険の書をさがしています…", 0.6f)->object().add<InitCheckMainScript>();
});

constexpr const char* RESTORE_ERROR = "データ復旧エラー　もう一度試すか、製作者にお問い合わせください";

BackendRecord::Failure askToRetry(std::function<void()> retry) {
  return [retry](const Http::Error& error) {
    log::warning("UserData: {}", error.text);
    failedRequest::offerRetry(error, "【通信エラー】\n電波かサーバの調子が悪いかもです(´・ω・｀)", retry, "再通信");
  };
}

/// When a copy was written, by its order. One from a time when the service's clock was ahead is older than all others;
/// among such copies their own dates decide.
struct Update {
  bool isPast = false;
  std::optional<DateTime> date;

  explicit Update(std::optional<DateTime> written) : isPast(written && *written <= DateFunc::getNow()), date(written) {}
  auto operator<=>(const Update&) const = default;
};

/// The backend keeps UTC, the web service UTC+9.
Update updateOf(const BackendRecord& record) { return Update(record.updated().plusSeconds(9 * 3600)); }
Update updateOf(const UserDataTable& row) {
  const auto updated = DateTime::parse(row.update_dt);
  if (!updated) log::warning("the user row has no readable date: {}", row.update_dt);
  return Update(updated);
}

/// The record wins a tie.
bool isNewer(const UserDataTable& row, const BackendRecord& record) { return updateOf(row) > updateOf(record); }

/// The device's players, the newest first.
void findPlayers(const Owner& owner, const BackendRecord::Found& found, BackendRecord::Failure failed) {
  const auto sorted = [found](std::vector<BackendRecord> records) {
    std::ranges::stable_sort(records, std::greater(), [](const BackendRecord& record) { return updateOf(record); });
    found(records);
  };
  BackendRecord::find(
      owner, {.table = "UserData", .column = "DeviceId", .value = CommonStatus::getDeviceId(), .newest = "updated"},
      sorted, std::move(failed));
}

/// A mark on either copy counts, whichever is newer.
bool isLimited(const BackendRecord* record, const std::optional<UserDataTable>& row) {
  return (row && row->restored_flg == 1) || (record && NCMBOrvithManager::getBoolValue(*record, "Limit"));
}

void keepTexts(const UserDataTable& copy) {
  InitCheckMainScript::dbSureRyoku = copy.sure_ryoku;
  InitCheckMainScript::dbEventFlg = copy.event_flg;
  InitCheckMainScript::dbZukanFoundCharas = copy.zukan_found_charas;
  InitCheckMainScript::dbZukanCollectedCharas = copy.zukan_collected_charas;
  InitCheckMainScript::dbFoundWarpGateIds = copy.found_warp_gate_ids;
  InitCheckMainScript::dbSyougouClassNames = copy.syougou_class_names;
}

/// Each player has both lists from his first start on.
bool hasLostFile() {
  return CollectFunc::getAllStr("charaClassNames", SG_CHARABOX).empty() ||
         CollectFunc::getAllStr("items", SG_ITEM).empty();
}

/// His save is whole, but this service knows only another one of the device.
bool hasOtherSave() { return !CommonStatus::getId().empty() && !hasLostFile(); }

/// A copy that is older than a reset or the last upload, or can't be read whole, is not merged at all; the player goes
/// on with the local save. For a lost save file an older copy is better than none.
void keepForMerge(const UserDataTable& copy, const Update& written) {
  const bool isForced = restored.forceRestore || restored.forceRestoreItemHosei || restored.forceRestoreRomNum;
  const bool isOlder = written.date < DateTime::parse(lastUpload.load());
  const bool isOutdated = serverCopyOutdated.load() || (isOlder && !hasLostFile());
  if (isOutdated && !isForced) return;
  const auto contents = SaveContents::read(copy);
  if (!contents) return;
  keepTexts(copy);
  restored.dbCharaClassNames = copy.chara_class_names;
  for (const auto& chara : contents->charas) {
    restored.dbCharaLvDic[chara.className] = chara.lv;
    restored.dbCharaHoseiDic[chara.className] = chara.hosei;
    for (size_t slot = 0; slot < chara.repSkills.size(); slot++)
      restored.dbCharaRepSkillDic[fmt::format("{}_{}", chara.className, slot)] = chara.repSkills[slot];
  }
  restored.dbItemClassNames = copy.item_class_names;
  for (const auto& item : contents->items) {
    restored.dbItemNumDic[item.className] = item.num;
    restored.dbItemHoseiDic[item.className] = item.hosei;
  }
}

void loadCopy(const UserDataTable& row) {
  restored.forceRestore = row.force_restore_flg == 1;
  keepForMerge(row, updateOf(row));
}

void loadCopy(const BackendRecord& record) {
  restored.forceRestore = NCMBOrvithManager::getBoolValue(record, "ForceRestore");
  restored.forceRestoreItemHosei = NCMBOrvithManager::getBoolValue(record, "ForceRestoreItemHosei");
  restored.forceRestoreRomNum = NCMBOrvithManager::getBoolValue(record, "ForceRestoreRomNum");
  keepForMerge(ServerCopy::summaryOf(record), updateOf(record));
}

/// Removes the device's second newest player: the newest stays, in case the fresh start was a mistake. Outlives the
/// scene.
void deleteOldPlayer() {
  const auto logFailure = [](const Http::Error& error) { log::warning("an old player stays: {}", error.text); };
  const auto remove = [logFailure](const std::vector<BackendRecord>& records) {
    if (records.size() < 2) return;
    BackendRecord old = records[1];
    const auto request = CommonFunc::createRequest("User/DeleteUserData.php", "userDelete");
    request->object().surviveScenes();
    request->setData("delete_player_id", NCMBOrvithManager::getStringValue(old, "PlayerID"));
    request->setData("data_path", CommonStatus::getDataPath());
    request->post();
    old.remove(Owner::process(), {}, logFailure);
  };
  findPlayers(Owner::process(), remove, logFailure);
}

/// Others find him by his profile, and each service has its own. He is asked for it only where it is missing.
void checkProfile() {
  const auto request = CommonFunc::createRequest("Timeline/SelectTimelineUserData.php", "profileRead");
  request->object().surviveScenes();
  request->successAction = [](const std::string& reply) {
    if (reply.starts_with('[')) CommonStatus::setTimelineSettingFlg(reply != "[]");
  };
  request->post();
}

}  // namespace

void InitCheckMainScript::forgetCopy() {
  restored = {};
  keepTexts({});
}

void InitCheckMainScript::started() {
  forgetCopy();
  isLimitUser = false;
  findDevice();
}

void InitCheckMainScript::findDevice() {
  const auto found = [this](const Records& records) {
    deviceHasRecords_ = !records.empty();
    if (records.empty()) return CommonStatus::getId().empty() ? finish() : findPlayer();
    restored.saveFilePathChanged =
        !CommonStatus::isIphone() &&
        NCMBOrvithManager::getStringValue(records[0], "DataPath") != CommonStatus::getDataPath();
    if (!restored.saveFilePathChanged) return findPlayer();
    TojiruPopupScript::create(
        "端末のアプリ保存場所の設定が変わっており、無視すると一部のデータが消える可能性があります。"
        "保存場所の設定を戻して再起動してください",
        "無視する", [this] { findPlayer(); });
  };
  findPlayers(*this, found, askToRetry([this] { findDevice(); }));
}

void InitCheckMainScript::findPlayer() {
  if (CommonStatus::getId().empty()) return offerRestore();
  // Whose save has neither, as after a move, is asked in any case: the form also brings back his name.
  if (CommonStatus::getTimelineSettingFlg() || !CommonStatus::getProfile().empty()) checkProfile();
  ServerCopy::selectUserDataFromRezodeDB(
      [this](const UserRow& row) { findPlayerRecord(row && !row->player_id.empty() ? row : std::nullopt); });
}

void InitCheckMainScript::findPlayerRecord(const UserRow& row) {
  const auto found = [this, row](const Records& records) {
    const BackendRecord* record = records.empty() ? nullptr : &records[0];
    // A save that is new to this service goes on as it is: the device has nothing there to restore.
    if (!record && !row) return deviceHasRecords_ ? offerRestore() : finish();
    if (row && (!record || isNewer(*row, *record)))
      loadCopy(*row);
    else
      loadCopy(*record);
    isLimitUser = isLimited(record, row);
    finish();
  };
  BackendRecord::find(*this, {.table = "UserData", .column = "PlayerID", .value = CommonStatus::getId(), .limit = 1},
                      found, askToRetry([this, row] { findPlayerRecord(row); }));
}

void InitCheckMainScript::offerRestore() {
  if (beforePopup) beforePopup->destroy();
  const char* const lost =
      "端末のセーブデータが見つかりませんでした。データを復旧しますか？\nリセマラの場合はいいえを選択してください";
  const char* const other =
      "このサーバーには、この端末の別のセーブデータがあります。\n"
      "今のなかまやアイテムを消して、そちらのものに入れかえますか？";
  beforePopup = YesNoPopupScript::create(
      hasOtherSave() ? other : lost, [this] { sendRestoreLog(); }, [this] { confirmFreshStart(); });
}

void InitCheckMainScript::confirmFreshStart() {
  beforePopup->destroy();
  const auto startFresh = [this] {
    beforePopup->destroy();
    deleteOldPlayer();
    finish();
  };
  beforePopup = YesNoPopupScript::create(hasOtherSave() ? "サーバーの別のデータは消えます。本当によろしいですか？"
                                                        : "以前のデータは消えます。本当によろしいですか？",
                                         startFresh, [this] { offerRestore(); });
}

void InitCheckMainScript::sendRestoreLog() {
  beforePopup->destroy();
  const ServiceCall call{.path = "Common/RestoreLog/Insert_RestoreLog.php",
                         .accessCode = "restoreLog",
                         .form = {{"title", "起動時データ復元"},
                                  {"cls", "InitCheckMainScript"},
                                  {"method", "sendRestoreLog"},
                                  {"value_1", ""},
                                  {"value_2", ""},
                                  {"value_3", ""}},
                         .message = "サーバ問い合わせに失敗しました(´・ω・｀)\nもう一回送ります"};
  call.post([this] { restore(); });
}

void InitCheckMainScript::restore() {
  CommonFunc::syorityuCreate();
  const auto found = [this](const Records& records) {
    if (records.empty()) return refuseRestore();
    CommonFunc::syorityuDestory();
    // Most uploads go to the user row only, so it is often the newer copy. The id is not saved yet.
    CommonStatus::playerId = NCMBOrvithManager::getStringValue(records[0], "PlayerID");
    ServerCopy::selectUserDataFromRezodeDB([this, record = records[0]](const UserRow& row) { rebuild(record, row); });
  };
  findPlayers(*this, found, [this](const Http::Error& error) {
    CommonFunc::syorityuDestory();
    failedRequest::offerRetry(error, "【通信エラー】\n電波の良いところで再実行してください", [this] { restore(); });
  });
}

void InitCheckMainScript::rebuild(const BackendRecord& record, const UserRow& row) {
  const auto contents = SaveContents::read(row && isNewer(*row, record) ? *row : ServerCopy::summaryOf(record));
  if (!contents) return refuseRestore();
  const bool isWritten = guarded(*this, "restore", [&] {
    contents->write();
    CommonStatus::setPlayerName(contents->source.player_name);
    CommonStatus::setProfile("");  // his own is on this service, and fills the form when it is empty
    // Last: until the id is saved, the next start offers the restore again.
    CommonStatus::saveId(contents->source.player_id);
  });
  if (!isWritten) return refuseRestore();
  isLimitUser = isLimited(&record, row);
  finish();
}

/// The same copy can't be restored the next time either, but he may start afresh.
void InitCheckMainScript::refuseRestore() {
  CommonFunc::syorityuDestory();
  CommonStatus::playerId.clear();
  TojiruPopupScript::create(RESTORE_ERROR, [this] { offerRestore(); });
}

void InitCheckMainScript::finish() { SceneChanger::goScene("Init"); }
