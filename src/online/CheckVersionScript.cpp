/*
 * Fetches the admin records when the component starts and turns them into popups: a refusal, a
 * notice of a newer release, a maintenance message. check sends the request, judge weighs the
 * reply, and a failed request offers a retry that runs check again.
 */
#include "online/CheckVersionScript.h"

#include "core/CommonFunc.h"
#include "core/CoreHooks.h"
#include "core/status/Settings.h"
#include "core/status/Version.h"
#include "online/FailedRequest.h"
#include "online/JsonHelper.h"
#include "online/RequestBase.h"
#include "online/VersionRule.h"

void CheckVersionScript::check() {
  const auto request = CommonFunc::createRequest("Common/Admin/SelectAdminData.php", "adminRead");
  const auto self = hold(this);
  request->successAction = [self](const std::string& res) {
    // An unreadable reply doesn't block the screen.
    guarded(*self, "version check", [&] { self->judge(res); });
  };
  request->errorAction = [self](const Http::Error& error) {
    failedRequest::offerRetry(error, "【通信エラー】\n電波の良いところでゲームを行ってください。\nエラーコード：SAD-1",
                              [self] { self->check(); });
  };
  request->post();
}

void CheckVersionScript::judge(const std::string& res) const {
  VersionRule rule;
  for (const AdminData& record : JsonHelper::ListFromJson<AdminData>(res)) rule.read(record);
  // Runs once, after the last record has been read and before allowed is looked at.
  rule.apply();
  if (appVerCheck && !rule.allowed) rule.showRefusal();
  if (CommonStatus::fieldOnlineFlg && bundleCodeCheck && CommonStatus::newReleaseExists)
    coreHooks.popup(
        "最新版がリリースされています。\n別バージョンの人とは干渉できないので、アップデートをおすすめします", "", {});
  // Depends on neither switch, so it can follow either of the popups above.
  if (CommonStatus::isMaintenance) VersionRule::showMaintenance();
}

void CheckVersionScript::describe(Description& d) {
  d.field("appVerCheck", &CheckVersionScript::appVerCheck);
  d.field("bundleCodeCheck", &CheckVersionScript::bundleCodeCheck);
}
