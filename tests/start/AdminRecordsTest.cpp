/*
 * Applies records as the operator sends them and checks the global settings that result. Records
 * only store their values; chooseAdvertNetworks then settles which networks are used, so it has to
 * be called again after each batch. As the settings are globals, later steps of a test build on
 * earlier ones.
 */
#include <gtest/gtest.h>

#include "core/status/Counters.h"
#include "core/status/Koukoku.h"
#include "core/status/Player.h"
#include "engine/Folder.h"
#include "save/SaveManager.h"
#include "start/RezodeInitMainScript.h"

namespace {

namespace Status = CommonStatus;

AdminData record(const char* key, const char* v1 = "", const char* v2 = "", const char* v3 = "", const char* v4 = "") {
  AdminData data;
  data.record_key = key;
  data.value_1 = v1, data.value_2 = v2, data.value_3 = v3, data.value_4 = v4;
  return data;
}

TEST(AdminRecords, AtMostOneNetworkShowsBanners) {
  const Folder folder;
  // The stores outlive a test, so they are dropped here and again at the end.
  SaveManager::forgetStores();
  applyAdminRecord(record("android_ad_banner", "Admob", "AppLovin", "UnityAds", "Adfuri"));
  applyAdminRecord(record("android_ad_rewards"));
  chooseAdvertNetworks();
  EXPECT_TRUE(Status::useAdmobBanner && Status::useAdfuriBanner);
  EXPECT_FALSE(Status::useAppLovinBanner || Status::useUnityAdsBanner);
  EXPECT_EQ(Status::getKoukokuMode(), Status::KOUKOKU_MODE_UNITY_ADS);

  applyAdminRecord(record("android_ad_smart_banner", "Admob"));
  applyAdminRecord(record("android_ad_rewards", "", "AppLovin"));
  chooseAdvertNetworks();
  // The smart banner takes the place of the ordinary one.
  EXPECT_FALSE(Status::useAdmobBanner);
  EXPECT_EQ(Status::getKoukokuMode(), "Applovin");

  // For this player name the choice overrides the operator's record: the 7 just stored becomes 0,
  // and the ordinary banner returns in place of the smart one.
  Status::setPlayerName("KOR-2");
  applyAdminRecord(record("koukoku_time_check_span_min", "7"));
  EXPECT_EQ(Status::koukokuTimeCheckSpanMin, 7);
  chooseAdvertNetworks();
  EXPECT_EQ(Status::koukokuTimeCheckSpanMin, 0);
  EXPECT_EQ(Status::getTogijoKyokaRewardCnt(), 29);
  EXPECT_TRUE(Status::useAdmobBanner && !Status::useAdmobSmartBanner);
  SaveManager::forgetStores();
}

TEST(AdminRecords, ABadNumberChangesNothing) {
  Status::admobBannerMaxCnt = 5;
  // The text is parsed before anything is assigned, so the 5 survives the exception.
  EXPECT_THROW(applyAdminRecord(record("admob_banner_max_cnt", "x")), std::invalid_argument);
  EXPECT_EQ(Status::admobBannerMaxCnt, 5);
  applyAdminRecord(record("admob_banner_max_cnt", " 8 "));
  EXPECT_EQ(Status::admobBannerMaxCnt, 8);
}

}  // namespace
