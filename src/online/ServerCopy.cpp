/*
 * Gathers the player's state into one UserDataTable, sends it to the service or into a backend
 * record, and reads such copies back. summary collects the state, and the table lists ties each
 * text member to its form field and its column, so that posts and records carry the same set. Both
 * uploads end in uploadRow, which notes the time of sending and clears serverCopyOutdated.
 * saveUserDataForNCMB goes through the backend record first, because the upload that follows
 * carries that record's IshiNum.
 */
#include "online/ServerCopy.h"

#include "core/CommonFunc.h"
#include "core/ServerCopyOutdated.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "core/status/Version.h"
#include "engine/Strings.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "online/DateFunc.h"
#include "online/FailedRequest.h"
#include "online/NCMBOrvithManager.h"
#include "online/RequestBase.h"
#include "online/ServiceCall.h"
#include "save/CollectFunc.h"
#include "save/EventFunc.h"
#include "save/SaveGroups.h"

namespace ServerCopy {
namespace {

constexpr const char* RETRY_MESSAGE = "通信に失敗しました(´・ω・｀)\nもう一度通信します。";

/// In the order in which they are posted.
constexpr struct {
  // A row added here reaches listFields, setUserData and summaryOf without further changes, but
  // summary has to fill its member.
  const char *field, *column;
  std::string UserDataTable::* member;
} lists[] = {
    {"chara_class_names", "CharaClassNames", &UserDataTable::chara_class_names},
    {"chara_lvs", "CharaLvs", &UserDataTable::chara_lvs},
    {"chara_hoseis", "CharaHoseis", &UserDataTable::chara_hoseis},
    {"chara_rep_skills", "CharaRepSkills", &UserDataTable::chara_rep_skills},
    {"item_class_names", "ItemClassNames", &UserDataTable::item_class_names},
    {"item_nums", "ItemNums", &UserDataTable::item_nums},
    {"item_hoseis", "ItemHoseis", &UserDataTable::item_hoseis},
    {"zukan_found_charas", "ZukanFoundCharas", &UserDataTable::zukan_found_charas},
    {"zukan_collected_charas", "ZukanCollectedCharas", &UserDataTable::zukan_collected_charas},
    {"event_flg", "EventFlg", &UserDataTable::event_flg},
    {"data_path", "DataPath", &UserDataTable::data_path},
    {"found_warp_gate_ids", "FoundWarpGateIds", &UserDataTable::found_warp_gate_ids},
    {"syougou_class_names", "SyougouClassNames", &UserDataTable::syougou_class_names},
};

// Keeps the order of the box. The names, levels and other values are joined in separate calls, and
// SaveContents matches them by position: levels 5 and 12 give "5,12", for the first and the second
// name.
template <class Entry, class Describe>
std::string joined(const std::vector<std::shared_ptr<Entry>>& entries, Describe describe) {
  std::vector<std::string> parts;
  for (const auto& entry : entries) parts.push_back(fmt::to_string(describe(*entry)));
  return text::join(parts, ",");
}

// Writes all four slots, also the empty ones: moves A and B in the slots 0 and 2 give "A//B/". The
// place between the slashes tells a restore which slot a move belongs to.
std::string repSkillsOf(const CharaBase& chara) {
  std::vector<std::string> slots(4);
  for (size_t i = 0; i < slots.size(); i++)
    if (chara.repSkills[i]) slots[i] = chara.repSkills[i]->className;
  return text::join(slots, "/");
}

void uploadRow(const char* path, const char* overlay, Form form, Action done) {
  // Added by itself, since the table lists holds only text members.
  form.emplace_back("sure_ryoku", std::to_string(CommonStatus::sureRyoku));
  std::ranges::move(listFields(), std::back_inserter(form));
  // Also where the service refuses the copy: what is paid must still be handed over.
  const Action next = done ? std::move(done) : Action([] {});
  const ServiceCall call{.path = path,
                         .accessCode = "userUpload",
                         .form = form,
                         .message = RETRY_MESSAGE,
                         .giveUp = next,
                         .overlayName = overlay};
  // Both values are captured before the request goes out. If the copy becomes outdated only while
  // the upload runs, wasOutdated is false and the flag stays set, because the copy that was sent
  // lacks the change. lastUpload likewise gets the time of sending, not that of the reply.
  call.write([next, wasOutdated = serverCopyOutdated.load(), sent = DateFunc::Now.text()] {
    lastUpload.save(sent);
    if (wasOutdated) serverCopyOutdated.save(false);
    next();
  });
}

}  // namespace

// Leaves player_id and player_name unset; setPlayer and the common fields of a request supply
// them. A box that isn't loaded leaves its lists empty.
UserDataTable summary() {
  UserDataTable copy;
  copy.sure_ryoku = CommonStatus::getSureRyoku();
  if (const auto& box = CommonStatus::charaBox) {
    copy.chara_class_names = joined(box->charas, [](const CharaBase& chara) { return std::string(chara.className); });
    copy.chara_lvs = joined(box->charas, [](const CharaBase& chara) { return chara.lv; });
    copy.chara_hoseis = joined(box->charas, [](const CharaBase& chara) { return chara.hosei; });
    copy.chara_rep_skills = joined(box->charas, repSkillsOf);
  }
  if (const auto& box = CommonStatus::itemBox) {
    copy.item_class_names = joined(box->items, [](const ItemBase& item) { return std::string(item.className); });
    // A negative count would make the whole copy unreadable.
    copy.item_nums = joined(box->items, [](const ItemBase& item) { return std::max<int64_t>(item.num, 0); });
    copy.item_hoseis = joined(box->items, [](const ItemBase& item) { return item.hosei; });
  }
  // Each part has its own guard, so that a failure leaves only that part's lists unfilled and the
  // others are still gathered.
  guarded("dex", "summary", [&] {
    copy.zukan_found_charas = CollectFunc::getAllStr("FoundCharas", SG_COLLECT);
    copy.zukan_collected_charas = CollectFunc::getAllStr("CollectedCharas", SG_COLLECT);
  });
  guarded("イベントデータの全取得に失敗しました", "summary", [&] { copy.event_flg = EventFunc::loadAllEventKeys(); });
  guarded("warp gates", "summary",
          [&] { copy.found_warp_gate_ids = CollectFunc::getAllStr("foundWarpGateIds", SG_WARP_GATE_DATA); });
  guarded("titles", "summary",
          [&] { copy.syougou_class_names = CollectFunc::getAllStr("syougouClassNames", SG_SYOUGOU_DATA); });
  copy.data_path = CommonStatus::getDataPath();
  return copy;
}

// The way back from setPlayer and setUserData, for the members that UserDataTable shares with the
// record.
UserDataTable summaryOf(const BackendRecord& record) {
  UserDataTable copy;
  copy.player_id = NCMBOrvithManager::getStringValue(record, "PlayerID");
  copy.player_name = NCMBOrvithManager::getStringValue(record, "PlayerName");
  copy.sure_ryoku = NCMBOrvithManager::getLongValue(record, "SureRyoku");
  for (const auto& list : lists) copy.*list.member = NCMBOrvithManager::getStringValue(record, list.column);
  return copy;
}

void setUserData(BackendRecord& record) {
  // Taken once, so that the number and the lists in the record stem from the same state.
  const UserDataTable copy = summary();
  record.set("DeviceId", CommonStatus::getDeviceId());
  record.set("SureRyoku", copy.sure_ryoku);
  for (const auto& list : lists) record.set(list.column, copy.*list.member);
}

void setPlayer(BackendRecord& record) {
  record.set("Platform", CommonStatus::getPlatform());
  record.set("PlayerID", CommonStatus::getId());
  record.set("PlayerName", CommonStatus::getPlayerName());
  record.set("AppVer", CommonStatus::getAppVer());
}

// Takes a new summary at each call. SureRyoku is not among the fields; uploadRow adds it for
// itself.
Form listFields() {
  const UserDataTable copy = summary();
  Form form;
  for (const auto& list : lists) form.emplace_back(list.field, copy.*list.member);
  return form;
}

// setData throws on a field that is there already, so this can be called only once for a request.
void setUserDataRequest(RequestBase& request) {
  for (const auto& [key, value] : listFields()) request.setData(key, value);
}

// Three steps follow each other: find the player's record, save it with the current state, then
// upload to the service. The error code names the step that failed: SUDFN-1 the search, SUDFN-2
// the update of a record, SUDFN-3 the creation of one. A retry begins again with the search,
// whichever step failed.
void saveUserDataForNCMB(Action sccessAct) {
  const auto failure = [sccessAct](std::string code) {
    return [sccessAct, code](const Http::Error& error) {
      log::warning("{}: {}", code, error.text);
      // The overlay is created before the search, so each way out has to remove it: this one, and
      // saved before the upload shows its own. A retry creates it anew.
      CommonFunc::syorityuDestory();
      failedRequest::offerRetry(
          error, "【通信エラー】\n電波の良いところでゲームを行ってください。\nエラーコード：" + code,
          [sccessAct] { saveUserDataForNCMB(sccessAct); }, "再通信", sccessAct);
    };
  };
  const auto save = [sccessAct, failure](const std::vector<BackendRecord>& found) {
    if (found.empty()) log::info("データが存在しないため、レコードを作成します");
    // A record that was found is reused, so columns that aren't set here, such as IshiNum, keep
    // their values.
    BackendRecord record = found.empty() ? BackendRecord("UserData") : found[0];
    setPlayer(record);
    setUserData(record);
    // Limited to what an int can hold, so that the cast below keeps the value: -3 becomes 0, and
    // 3000000000 becomes 2147483647.
    const auto ishiNum = std::clamp<int64_t>(NCMBOrvithManager::getLongValue(record, "IshiNum"), 0, INT32_MAX);
    const auto saved = [sccessAct, ishiNum] {
      CommonFunc::syorityuDestory();
      saveUserDataToRezodeDB(int(ishiNum), sccessAct);
    };
    record.save(Owner::process(), saved, failure(found.empty() ? "SUDFN-3" : "SUDFN-2"));
  };
  CommonFunc::syorityuCreate();
  BackendRecord::find(Owner::process(),
                      {.table = "UserData", .column = "PlayerID", .value = CommonStatus::getId(), .limit = 1}, save,
                      failure("SUDFN-1"));
}

void saveUserDataToRezodeDB(int ishiNum, Action sccessAct) {
  uploadRow("User/InsertUserData_v2.php", "SaveRezodeUserDataWithIshiNum", {{"ishi_num", std::to_string(ishiNum)}},
            std::move(sccessAct));
}

void saveUserDataNoIshiToRezodeDB(Action successAction) {
  uploadRow("User/InsertUserDataNoIshi.php", "SaveRezodeUserData", {}, std::move(successAction));
}

void AutoSaveUserDataNoIshiToDerevDB(Action successAction, Action skipAction) {
  // The flag is cleared as it is read, before the outcome of the upload is known, so one setting
  // leads to one upload. If it wasn't set and there is no skipAction, nothing runs.
  if (std::exchange(CommonStatus::afterSave_AutoSaveUserData, false)) {
    log::info("オートセーブ実行");
    saveUserDataNoIshiToRezodeDB(std::move(successAction));
  } else if (skipAction) {
    log::info("オートセーブをスキップ");
    skipAction();
  }
}

void selectUserDataFromRezodeDB(std::function<void(const std::optional<UserDataTable>&)> successAction) {
  const ServiceCall call{.path = "User/SelectUserData.php",
                         .accessCode = "userRead",
                         .message = RETRY_MESSAGE,
                         .brokenReplyMessage = "通信に失敗しました(´・ω・｀)\n再通信します",
                         .overlayName = "SelectRezodeUserData"};
  call.read<UserDataTable>([successAction, message = call.brokenReplyMessage](const auto& rows) {
    // No row is an ordinary answer, which the callback receives as nullopt.
    const auto row = rows.empty() ? std::nullopt : std::optional(rows[0]);
    // If the callback fails on the row, the popup offers to fetch it again. The callback then runs
    // a second time, so it must cope with its own earlier attempt having stopped partway.
    if (!guarded("user row", "read", [&] { successAction(row); }))
      TojiruPopupScript::create(message, "再通信", [successAction] { selectUserDataFromRezodeDB(successAction); });
  });
}

Form userLogFields(const std::string& method) {
  if (!CommonStatus::charaBox || !CommonStatus::itemBox) throw std::logic_error("the player is not loaded");
  int64_t charas = 0, items = 0;
  // Each creature counts once plus its hosei: values of 0 and 3 give 1 + 4 = 5. An item adds its
  // count as well, so num 2 and hosei 1 give 4.
  for (const auto& chara : CommonStatus::charaBox->charas) charas += chara->hosei + 1;
  for (const auto& item : CommonStatus::itemBox->items) items += item->num + item->hosei + 1;
  Form form{{"total_charas_num_with_hosei", std::to_string(charas)},
            {"total_items_num_with_hosei", std::to_string(items)},
            {"ishi_num", std::to_string(CommonStatus::itemBox->getIshiNum())},
            {"method", method}};
  std::ranges::move(listFields(), std::back_inserter(form));
  return form;
}

void sendUserLog(const std::string& method) {
  guarded(method, "user log", [&] {
    // Built before the request is created: where userLogFields throws because the player isn't
    // loaded, no unsent request object is left in the scene.
    const Form form = userLogFields(method);
    const auto request = CommonFunc::createRequest("Common/Log/Insert_UserLog.php", "userLog");
    for (const auto& [key, value] : form) request->setData(key, value);
    // No callbacks are set, so the game goes on without waiting; a failure shows only in the log.
    request->post();
  });
}

}  // namespace ServerCopy
