#pragma once

#include <string>

/// Adverts: the networks, and how often they may be shown.
namespace CommonStatus {

inline constexpr const char* KOUKOKU_MODE_ADMOB = "Admob";
inline constexpr const char* KOUKOKU_MODE_UNITY_ADS = "UnityAds";
inline constexpr const char* KOUKOKU_MODE_APPLOVIN = "Applovin";
inline constexpr const char* KOUKOKU_MODE_NEND = "Nend";

// Switches of the service, read at the start.
inline bool useAdmobBanner = false, useAppLovinBanner = false, useUnityAdsBanner = false, useAdfuriBanner = false;
inline bool useAdmobRewards = false, useAppLovinRewards = false, useUnityAdsRewards = false, useAdfuriRewards = false;
inline bool useAdmobInter = false, useAppLovinInter = false, useUnityAdsInter = false, useAdfuriInter = false;
inline bool useAdmobSmartBanner = false;
inline int admobBannerMaxCnt = 5, admobRewardsMaxCnt = 10, admobStoneMaxCnt = 15;
inline int koukokuTimeCheckSpanMin = 5;

std::string getKoukokuMode();
void setKoukokuMode(const std::string& mode);
/// Changes to another network after a video of this one has failed.
void koukokuError(const std::string& mode);

// Defined in online/KoukokuTime.cpp.
/// False, with a popup that says how long to wait, when it is too early for the next advert.
bool koukokuTimeCheck();
void saveKoukokuLastTime();

}  // namespace CommonStatus
