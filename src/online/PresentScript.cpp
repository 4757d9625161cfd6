/*
 * Runs the chain of online steps that a menu screen starts as it opens. started prepares the
 * screen and hands over to ServerCopy, where an upload and a skipped upload both lead on to the
 * login bonus check. That check goes from the server's date, through a query of the bonuses
 * already given, to the request for a new one. Each step starts the next from its callback, while
 * lastDate and isRequested hold the progress in the save.
 */
#include "online/PresentScript.h"

#include "core/CommonFunc.h"
#include "core/SavedValue.h"
#include "core/look/Popups.h"
#include "core/status/Battle.h"
#include "core/status/Counters.h"
#include "core/status/Position.h"
#include "core/status/Possessions.h"
#include "core/status/Settings.h"
#include "core/status/Version.h"
#include "menu/AudioScript.h"
#include "online/DateFunc.h"
#include "online/MailboxData.h"
#include "online/PendingPresent.h"
#include "online/ServerCopy.h"
#include "online/ServiceCall.h"
#include "online/VersionRule.h"

namespace {

// The day whose bonus is settled, as getTodayStr writes it. While it equals today's text,
// checkLogbo sends no request.
const SavedValue<std::string> lastDate{"lastDate_Present", "", SG_TIME_MEMORY};
/// Set from the request for the bonus until its reply. A grant that is found meanwhile still lacks its daily reset.
const SavedValue<bool> isRequested{"PendingLogbo", false, SG_TIME_MEMORY};

/// Other requests of the screen end while these run, and remove the usual overlay.
constexpr const char* overlay = "PresentSyorityu";

}  // namespace

void PresentScript::created() { Time::setScale(1); }

void PresentScript::started() {
  CommonFunc::setFPS(CommonStatus::getFPS());
  CommonStatus::onlineFlg = CommonStatus::kansenFlg = false;
  if (Scenes::active() == "MainMenu")
    AudioScript::startBGM_BossaTavi();
  else
    CommonStatus::PlayMenuBGM();
  resetStageFilters();
  // Without loaded boxes ServerCopy::summary leaves the creature and item lists empty, and the
  // upload below would post them like that.
  if (!CommonStatus::charaBox || !CommonStatus::itemBox) return;
  // Comes before resume, which may grant a present and so change the counts that the repair
  // compares with.
  PendingPresent::repairInterruptedGrant();
  if (std::exchange(resumesPresent, false)) PendingPresent::resume([] {});
  const auto check = [this] { presentCheckExec(); };
  ServerCopy::AutoSaveUserDataNoIshiToDerevDB(check, check);
}

void PresentScript::presentCheckExec() {
  if (!presentCheck) return;
  DateFunc::updateDateForStatic([self = Ref(this)] {
    if (self) self->checkLogbo();
  });
}

void PresentScript::checkLogbo() {
  // Kept for the later steps: a check begun on the 4th whose reply comes on the 5th still saves
  // the 4th, so the bonus of the 5th stays due.
  today = DateFunc::getTodayStr();
  if (lastDate.load() != today) selectPresentedLogbo();
  presentCheck = false;
}

void PresentScript::selectPresentedLogbo() {
  const ServiceCall call{.path = "PresentedLogbo/SelectPresentedLogbo_v2.php",
                         .accessCode = "logboRead",
                         .message = MAIL_FAILURE_MESSAGE,
                         .overlayName = overlay};
  call.read<PresentedLogboData>([this](const auto& grants) {
    // A grant found while isRequested is set means that the reply to an earlier request was never
    // handled. The request is repeated then, because dayReset lies on its success path.
    if (grants.empty() || isRequested.load())
      insertLogbo();
    else
      lastDate.save(today);
  });
}

void PresentScript::insertLogbo() {
  // Saved before the request leaves, so that a stop before the reply can be recognised by the next
  // check.
  isRequested.save(true);
  const ServiceCall call{.path = "Mailbox/InsertLogboAndInsertPresentedLogbo.php",
                         .accessCode = "logboGrant",
                         .message = MAIL_FAILURE_MESSAGE,
                         .overlayName = overlay};
  call.write([this] { insertLogboSuccess(); });
}

void PresentScript::insertLogboSuccess() {
  // The reset comes before both saves: a stop in between leaves the day unsettled, and the next
  // check leads here again.
  CommonStatus::dayReset();
  lastDate.save(today);
  isRequested.save(false);
  look::notice("「ごほうび」にログインボーナスが届きました", "mail");
  ServerCopy::saveUserDataNoIshiToRezodeDB([] {
    appUpdateCheck();
    ServerCopy::sendUserLog("MainMenuStart");
  });
}

void PresentScript::appUpdateCheck() {
  const ServiceCall call{.path = "Common/Admin/SelectAdminData.php",
                         .accessCode = "adminRead",
                         .message = "【通信エラー】\n電波の良いところでゲームを行ってください",
                         .errorCode = "AUC-1",
                         .overlayName = overlay};
  call.send([](const std::string& reply) {
    VersionRule rule;
    for (const AdminData& record : JsonHelper::ListFromJson<AdminData>(reply)) rule.read(record);
    return [rule] {
      if (!rule.allowed) rule.showRefusal();
      rule.apply();
      if (CommonStatus::isMaintenance) VersionRule::showMaintenance();
    };
  });
}
