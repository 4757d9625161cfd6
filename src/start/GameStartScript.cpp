/*
 * Brings the player's state together at the start, from the local save and from the copy that
 * InitCheckMainScript holds, and then opens the next scene. started runs the local steps in order
 * and sends the ban request, whose success leads on to the mute data. These steps leave their
 * results in flags and shared status. frame asks isReady until all of them are there, so a step
 * that never succeeds keeps the game in this scene.
 */
#include "start/GameStartScript.h"

#include "community/MuteList.h"
#include "core/CommonFunc.h"
#include "core/CoreHooks.h"
#include "core/SceneChanger.h"
#include "core/status/Player.h"
#include "core/status/Possessions.h"
#include "core/status/Settings.h"
#include "core/status/Version.h"
#include "editor/StageEntry.h"
#include "menu/SettingButtonsScript.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "model/Restored.h"
#include "online/CommonRecords.h"
#include "online/FailedRequest.h"
#include "online/JsonHelper.h"
#include "online/RequestBase.h"
#include "online/ServerCopy.h"
#include "save/CollectFunc.h"
#include "save/EventFunc.h"
#include "save/SaveManager.h"
#include "screens/transfer/TransferRestore.h"
#include "start/InitCheckMainScript.h"
#include "start/StartScreen.h"

static const DefineScene scene("Init", [] {
  StartScreen::build("なかまを起こしています…", 0.8f)->object().add<GameStartScript>();
});

void GameStartScript::started() {
  initCommons();
  loadSettingData();
  initCharaBox();
  initItemBox();
  initEventFlg();
  initZukanData();
  initOtherData();
  // Kept in a member because goNextScene needs it much later, after the answers have come in.
  hasMoved_ = restored.saveFilePathChanged;
  // The steps above read the fields of the restored copy, so they have to run before it is
  // dropped.
  InitCheckMainScript::forgetCopy();
  // Needs the box that initCharaBox made.
  initEnh();
  checkUserData();
  youFindBanList();
}

void GameStartScript::initCommons() {
  // An empty id means that none is saved yet. saveId below then gets 16 random characters,
  // otherwise the same id once more.
  CommonStatus::playerId = CommonStatus::getId();
  CommonStatus::playerName = CommonStatus::getPlayerName();
  // Also brings both copies of the id up to date.
  CommonStatus::saveId(CommonStatus::playerId.empty() ? CommonFunc::GenerateRandomStr(16) : CommonStatus::playerId);
  guarded(*this, "thread power", [] {
    CommonStatus::sureRyoku = CommonStatus::getSureRyoku();
    // The higher value wins: with 120 here and 150 in the copy, 150 is saved; with 200 here,
    // nothing changes.
    if (CommonStatus::sureRyoku < InitCheckMainScript::dbSureRyoku)
      CommonStatus::saveSureRyoku(InitCheckMainScript::dbSureRyoku);
  });
  CommonStatus::loadGetFieldOnlineFlg();
  CommonStatus::initSubData();
}

void GameStartScript::loadSettingData() {
  // All of these share one guard, so a failure skips the settings after it but not the later steps
  // of the start.
  guarded(*this, "settings", [] {
    SettingButtonsScript::loadMoveSettingType();
    CommonStatus::loadMemberGroupNum();
    CommonStatus::applySleepMode();
    CommonStatus::applyWeatherMode();
    CommonStatus::applyGrowOffMode();
    CommonStatus::applyGameOverMode();
    stageHome::loadStageHomeType();
    CommonStatus::LoadEditorMoveValue();
    CommonStatus::LoadEditorPreviewValue();
    CommonStatus::LoadEditorPreviewTempo();
    CommonStatus::LoadEditorVanillaNoteInst();
  });
}

void GameStartScript::initCharaBox() {
  // A box that exists already is kept, so coming back to this scene doesn't throw away what it
  // holds.
  if (!CommonStatus::charaBox) CommonStatus::charaBox = std::make_shared<CharaBox>();
}

void GameStartScript::initItemBox() {
  if (!CommonStatus::itemBox) CommonStatus::itemBox = std::make_shared<ItemBox>();
  // Asked separately from making the box, because a kept box may still lack the number, and
  // isReady waits for it.
  if (!CommonStatus::itemBox->loadedIshiNum) CommonStatus::itemBox->loadIshiNum();
}

void GameStartScript::initEventFlg() {
  const std::string& restored = InitCheckMainScript::dbEventFlg;
  // A text shorter than two characters counts as nothing restored. Unlike the lists below, the
  // restored flags replace the local ones without a comparison. The local name hides the global
  // restored that started uses.
  if (restored.size() >= 2) EventFunc::writeAllEventKeys(restored);
}

/// Keeps the longer of the local and the restored list.
static void takeLonger(const std::string& restored, const std::string& key, int group) {
  // Compares the length of the texts, not the number of entries. A restored text of 40 characters
  // replaces a local one of 35; at equal length the local one stays. The list is replaced whole,
  // not merged.
  if (restored.size() >= 2 && restored.size() > CollectFunc::getAllStr(key, group).size())
    CollectFunc::writeAll(restored, key, group);
}

void GameStartScript::initZukanData() {
  takeLonger(InitCheckMainScript::dbZukanFoundCharas, "FoundCharas", SG_COLLECT);
  takeLonger(InitCheckMainScript::dbZukanCollectedCharas, "CollectedCharas", SG_COLLECT);
}

void GameStartScript::initOtherData() {
  takeLonger(InitCheckMainScript::dbFoundWarpGateIds, "foundWarpGateIds", SG_WARP_GATE_DATA);
  takeLonger(InitCheckMainScript::dbSyougouClassNames, "syougouClassNames", SG_SYOUGOU_DATA);
  // A save without a title gets "Syougou00000". If the class isn't known, the present title stays
  // and the start goes on.
  const std::string className = SaveManager::secureLoadString("Syougou", "Syougou00000", SG_SUB_DATA);
  if (const auto title = coreHooks.title(className))
    CommonStatus::Syougou = title;
  else
    log::error("there is no title {}", className);
}

void GameStartScript::initEnh() { CommonStatus::charaBox->enhNoHpToCharas(); }

void GameStartScript::checkUserData() {
  // Nothing sets this flag later on, so for a limited player isReady stays false and the start
  // ends at this popup.
  limitCheckFlg = !InitCheckMainScript::isLimitUser;
  if (!limitCheckFlg)
    TojiruPopupScript::createHideTojiru(
        "アプリの使用が制限されています\n別端末にバックアップを行った場合、このデータは使用できません\n"
        "身に覚えがない場合は製作者に連絡ください");
}

void GameStartScript::youFindBanList() {
  const auto request = CommonFunc::createRequest("Common/Ban/YouFindBanList_v2.php", "ownBan");
  request->successAction = [this](const std::string& res) { selectBanListSuccess(res); };
  request->errorAction = [this](const Http::Error& error) { selectBanListError(error); };
  request->post();
}

void GameStartScript::selectBanListSuccess(const std::string& res) {
  const auto bans = JsonHelper::ListFromJson<BanData>(res);
  // The first entry alone decides. An empty list means no ban, "strong" the strong one, and any
  // other type the normal one.
  CommonStatus::setBanType(bans.empty()                    ? CommonStatus::BAN_TYPE_NONE
                           : bans.front().type == "strong" ? CommonStatus::BAN_TYPE_STRONG
                                                           : CommonStatus::BAN_TYPE_NOMAL);
  // Returns before deviceBanCheckFlg is set, so a strong ban stops the start here. A normal ban is
  // noted, and the start goes on.
  if (CommonStatus::getBanType() == CommonStatus::BAN_TYPE_STRONG)
    return TojiruPopupScript::createHideTojiru(
        CommonStatus::getDeviceId().empty()
            ? "お使いの環境ではタビロンが起動できません。仮想環境など用いている場合は一般的な環境に変更してください"
              "(´・ω・｀)"
            : "アプリの使用が制限されています。これに該当する理由は主に不正課金や他ユーザーへの迷惑です。\n"
              "身に覚えがない場合は製作者に連絡ください");
  deviceBanCheckFlg = true;
  checkMuteData();
}

void GameStartScript::selectBanListError(const Http::Error& error) {
  // The flag stays false after an error, so a failed request doesn't pass as "no ban"; the scene
  // waits until a retry succeeds.
  failedRequest::offerRetry(error, "通信エラーが発生しました。\n電波の良いところで再度お試しください。",
                            [this] { youFindBanList(); });
}

void GameStartScript::checkMuteData() {
  // The answer may come when this object is gone, so the action holds a Ref and tests it instead
  // of using this.
  MuteList::RestoreServerMuteData([self = Ref(this)] {
    if (self) self->muteDataChecked = true;
  });
}

bool GameStartScript::isReady() const {
  // Some steps only log their failure, and the popup would go with the scene.
  if (World::find("SaveErrorPopup")) return false;
  // Each pointer is tested before it is used, and the order of these conditions has to keep that.
  // The boxes may still be loading after started has returned.
  return !CommonStatus::dataBaseError && CommonStatus::charaBox && !CommonStatus::charaBox->loading &&
         CommonStatus::itemBox && !CommonStatus::itemBox->loading && CommonStatus::itemBox->loadedIshiNum &&
         limitCheckFlg && deviceBanCheckFlg && muteDataChecked;
}

void GameStartScript::frame() {
  if (isReady()) goNextScene();
}

void GameStartScript::goNextScene() {
  // frame keeps calling while the upload or the change of scene is under way. exchange gives false
  // the first time and true from then on, so the steps below run once.
  if (std::exchange(nexting, true)) return;
  // An unfinished transfer gets its turn first; the change of scene is handed to it as the step
  // that follows.
  const auto go = [] { TransferRestore::resume([] { SceneChanger::goScene("AudioInit"); }); };
  // Records where the data folder is now, so that the next start neither warns nor takes cartridges away again.
  if (hasMoved_)
    ServerCopy::saveUserDataForNCMB(go);
  else
    go();
}
