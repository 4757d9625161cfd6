/*
 * Asks the service for three lists, one after the other: the admin records, the URL white list and
 * the banned banners. Each success handler sends the next request or ends the chain, and each
 * error handler offers to repeat just its own, so what earlier replies set is kept. Meanwhile
 * frame() polls the flags that the handlers set, and leaves for "KoukokuInit" only when the last
 * reply is in, the version is allowed and there is no maintenance.
 */
#include "start/RezodeInitMainScript.h"

#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Settings.h"
#include "core/status/Version.h"
#include "online/FailedRequest.h"
#include "online/JsonHelper.h"
#include "online/RequestBase.h"
#include "start/StartScreen.h"

static const DefineScene scene("RezodeInit", [] {
  StartScreen::build("サーバーとおはなし中…", 0.35f)->object().add<RezodeInitMainScript>();
});

void RezodeInitMainScript::created() {
  CommonStatus::setPlatform(CommonStatus::PLATFORM_ANDROID);
  if (CommonStatus::getStatusBarMode()) CommonStatus::applyStatusBarMode();
  if (CommonStatus::getNaviBarMode()) CommonStatus::applyNaviBarMode();
  CommonFunc::setFPS(CommonStatus::getFPS());
}

void RezodeInitMainScript::started() { loadAdDBInfo(); }

void RezodeInitMainScript::frame() {
  // The version flag comes with the first reply, adDBInfoLoaded with the last. A refused version
  // doesn't stop the requests; it is this condition that keeps the player here.
  if (adDBInfoLoaded && appUpdateCheckFlg && !CommonStatus::isMaintenance) goNextScene();
}

void RezodeInitMainScript::goNextScene() {
  // frame() can come here again before the scene is replaced. The exchange returns the old value,
  // so just the first call gets through.
  if (!std::exchange(nexting, true)) SceneChanger::goScene("KoukokuInit");
}

namespace {

/// One of the service's lists. A reply that can't be read counts as a failed request.
void ask(const char* endpoint, const char* code, RequestBase::Callback success, Http::Failure error) {
  const auto request = CommonFunc::createRequest(endpoint, code);
  request->successAction = std::move(success);
  request->errorAction = std::move(error);
  request->post();
}

constexpr const char* noConnection = "【通信エラー】\n電波の良いところでゲームを行ってください。\nエラーコード：SUC-1";

}  // namespace

void RezodeInitMainScript::loadAdDBInfo() {
  CommonFunc::syorityuCreate();
  ask(
      "Common/Admin/SelectAdminData.php", "adminRead", [this](const auto& res) { selectAdminDataSuccess(res); },
      [this](const auto& error) { selectAdminDataError(error); });
}

void RezodeInitMainScript::selectAdminDataSuccess(const std::string& res) {
  VersionRule rule;
  // Guarded one by one, so that a record with an unreadable number doesn't cost the others. The
  // rule's verdict is used only after the loop.
  for (const AdminData& record : JsonHelper::ListFromJson<AdminData>(res))
    guarded(record.record_key, "admin record", [&] {
      rule.read(record);
      applyAdminRecord(record);
    });
  appUpdateCheckFlg = rule.allowed;
  if (!rule.allowed) rule.showRefusal();
  rule.apply();
  if (CommonStatus::isMaintenance) VersionRule::showMaintenance();
  chooseAdvertNetworks();
  selectWhiteUrlListData();
}

void RezodeInitMainScript::selectAdminDataError(const Http::Error& error) {
  CommonFunc::syorityuDestory();
  failedRequest::offerRetry(error, noConnection, [this] { loadAdDBInfo(); });
}

void RezodeInitMainScript::selectWhiteUrlListData() {
  ask(
      "Common/UrlWhiteList/SelectUrlWhiteList.php", "urlWhiteList",
      [this](const auto& res) { selectUrlWhiteListSuccess(res); },
      [this](const auto& error) { selectUrlWhiteListError(error); });
}

void RezodeInitMainScript::selectUrlWhiteListSuccess(const std::string& res) {
  std::vector<std::string> addresses;
  for (const auto& record : JsonHelper::ListFromJson<UrlWhiteListData>(res)) addresses.push_back(record.url);
  // An empty reply leaves the list as it was.
  if (!addresses.empty()) CommonStatus::urlWhiteList = addresses;
  SelectBannerBan();
}

void RezodeInitMainScript::selectUrlWhiteListError(const Http::Error& error) {
  CommonFunc::syorityuDestory();
  failedRequest::offerRetry(error, noConnection, [this] { selectWhiteUrlListData(); });
}

void RezodeInitMainScript::SelectBannerBan() {
  ask(
      "Admob/SelectBanBanner.php", "bannerBan", [this](const auto& res) { SelectBannerBanSuccess(res); },
      [this](const auto& error) { SelectBannerBanError(error); });
}

void RezodeInitMainScript::SelectBannerBanSuccess(const std::string& res) {
  // The list is not kept. Parsing comes before the flag, so a reply that makes it throw leaves
  // adDBInfoLoaded false and the scene waiting.
  JsonHelper::ListFromJson<BanBannerData>(res);
  adDBInfoLoaded = true;
}

void RezodeInitMainScript::SelectBannerBanError(const Http::Error& error) {
  CommonFunc::syorityuDestory();
  failedRequest::offerRetry(error, "通信エラーが発生しました。\n電波の良いところで再度お試しください。",
                            [this] { SelectBannerBan(); });
}
