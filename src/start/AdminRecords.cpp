/*
 * Turns admin records, each a key with up to four values, into global settings of the game.
 * applyAdminRecord finds the reader for a key, and the reader writes the values into the shared
 * status. chooseAdvertNetworks belongs after the records: it lets tester names override their
 * flags, then settles on one banner and one mode for adverts.
 */
#include "core/status/Counters.h"
#include "core/status/Koukoku.h"
#include "core/status/Player.h"
#include "core/status/Version.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "engine/device/Settings.h"
#include "gacha/GachaSelectButtontScript.h"
#include "online/CommonRecords.h"
#include "start/BundleDownloader.h"
#include "start/RezodeInitMainScript.h"

namespace {

namespace Status = CommonStatus;

void readNumber(const AdminData& record, int& into) {
  // Spaces around the number are allowed. For anything else the setting keeps its old value, and
  // the exception passes through applyAdminRecord to its caller.
  const auto number = numbers::readInt(text::trimmed(record.value_1));
  if (!number) throw std::invalid_argument(record.record_key + " is no number: " + record.value_1);
  into = *number;
}

/// Which of the networks show a kind of advert.
void readNetworks(const AdminData& record, bool& admob, bool& appLovin, bool& unityAds, bool& adfuri) {
  // Each network has its own position: "AppLovin" in value_1 turns nothing on. All four flags are
  // assigned, so a record also turns off what it leaves out.
  admob = record.value_1 == "Admob";
  appLovin = record.value_2 == "AppLovin";
  unityAds = record.value_3 == "UnityAds";
  adfuri = record.value_4 == "Adfuri";
}

Status::DateServerType dateServer(const std::string& host) {
  // The test for an empty host keeps an empty record from matching a setting that is empty too. If
  // both settings name the same host, the third wins. An unknown host means Tavi.
  if (!host.empty() && host == Settings::text("dateServers.third")) return Status::DateServerType::Pelka;
  if (!host.empty() && host == Settings::text("dateServers.second")) return Status::DateServerType::TaviAsset;
  return Status::DateServerType::Tavi;
}

using Reader = void (*)(const AdminData&);
// The on and off values are compared exactly, so "True" or "1" counts as off.
const std::map<std::string, Reader> readers{
    {"android_bundle_url", [](const AdminData& r) { BundleDownloader::BundleBaseURL = r.value_1; }},
    {"date_server", [](const AdminData& r) { Status::_DateServerType = dateServer(r.value_1); }},
    {"android_gacha_hide_name",
     [](const AdminData& r) {
       // Adds to the names and removes none, so several records can each bring up to four.
       for (const auto& name : {r.value_1, r.value_2, r.value_3, r.value_4})
         if (!name.empty()) GachaSelectButtontScript::HideGachaNames.insert(name);
     }},
    {"android_ad_rewards",
     [](const AdminData& r) {
       readNetworks(r, Status::useAdmobRewards, Status::useAppLovinRewards, Status::useUnityAdsRewards,
                    Status::useAdfuriRewards);
     }},
    {"android_ad_banner",
     [](const AdminData& r) {
       readNetworks(r, Status::useAdmobBanner, Status::useAppLovinBanner, Status::useUnityAdsBanner,
                    Status::useAdfuriBanner);
     }},
    {"android_ad_inter",
     [](const AdminData& r) {
       readNetworks(r, Status::useAdmobInter, Status::useAppLovinInter, Status::useUnityAdsInter,
                    Status::useAdfuriInter);
     }},
    {"android_ad_smart_banner", [](const AdminData& r) { Status::useAdmobSmartBanner = r.value_1 == "Admob"; }},
    {"admob_banner_max_cnt", [](const AdminData& r) { readNumber(r, Status::admobBannerMaxCnt); }},
    {"admob_rewards_max_cnt", [](const AdminData& r) { readNumber(r, Status::admobRewardsMaxCnt); }},
    {"admob_stone_max_cnt", [](const AdminData& r) { readNumber(r, Status::admobStoneMaxCnt); }},
    {"koukoku_time_check_span_min", [](const AdminData& r) { readNumber(r, Status::koukokuTimeCheckSpanMin); }},
    {"android_shop_disable", [](const AdminData& r) { Status::shopDisable = r.value_1 == "true"; }},
    {"android_kakin_disable", [](const AdminData& r) { Status::kakinDisable = r.value_1 == "true"; }},
};

/// Players of these names try out the adverts.
void applyTesterNames() {
  const std::string name = Status::getPlayerName();
  const bool first = name == "KOR-" || name == "KOR-_iOS", second = name == "KOR-2" || name == "KOR-2_iOS";
  if (!first && !second) return;
  // Replaces what the records said, except for the Adfuri flags, which stay. The first pair of
  // names gets no banner from these networks. The second gets AdMob and AppLovin, of which
  // chooseAdvertNetworks then keeps AdMob.
  Status::useAdmobSmartBanner = Status::useUnityAdsBanner = Status::useAdmobInter = Status::useUnityAdsInter = false;
  Status::useAdmobBanner = Status::useAppLovinBanner = Status::useAppLovinRewards = second;
  Status::useAppLovinInter = Status::useAdmobRewards = Status::useUnityAdsRewards = true;
  if (!second) return;
  Status::saveTogijoKyokaRewardCnt(29);
  // Overrides a number that a record may have set.
  Status::koukokuTimeCheckSpanMin = 0;
}

}  // namespace

void applyAdminRecord(const AdminData& record) {
  // A key without a reader is passed over silently, so new kinds of records do no harm here.
  if (const auto found = readers.find(record.record_key); found != readers.end()) found->second(record);
}

void chooseAdvertNetworks() {
  // Has to come first, since it changes the flags that are read below.
  applyTesterNames();
  bool taken = Status::useAdmobSmartBanner;
  for (bool* banner : {&Status::useAdmobBanner, &Status::useAppLovinBanner, &Status::useUnityAdsBanner}) {
    *banner = *banner && !taken;
    // At most one of the four banners stays on, in the order smart, AdMob, AppLovin, Unity Ads.
    // With AppLovin and Unity Ads on, AppLovin sets taken and Unity Ads is turned off.
    taken = taken || *banner;
  }
  // AdMob wins over AppLovin if both are on. Unity Ads is also the mode when no network is on for
  // rewards.
  Status::setKoukokuMode(Status::useAdmobRewards      ? Status::KOUKOKU_MODE_ADMOB
                         : Status::useAppLovinRewards ? Status::KOUKOKU_MODE_APPLOVIN
                                                      : Status::KOUKOKU_MODE_UNITY_ADS);
}
