#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "core/Version.h"

/// This build, its platform, and what the service says of both at the start.
namespace CommonStatus {

inline constexpr const char* PLATFORM_ANDROID = "Android";
inline constexpr const char* PLATFORM_IPHONE = "iPhone";
inline constexpr const char* PLATFORM_UNKNOWN = "Unknown";
inline constexpr const char* PLATFORM_EDITOR = "Editor";

inline std::string platform;
inline std::string appVer_Android = appVersion;
inline int64_t bundleCode = appBundleCode, roomCode = 400;
inline int bundleVer_bgm = 380, custom_stage_version = 400, custom_stage_score_season = 266;
inline int requestTimeOut = 100;
inline bool debugMode = false;

enum class DateServerType { Tavi, TaviAsset, Pelka };
inline DateServerType _DateServerType = DateServerType::Tavi;
inline bool shopDisable = false, kakinDisable = false;
inline std::vector<std::string> urlWhiteList;
inline bool newReleaseExists = false, isMaintenance = false;
/// The player's data is damaged on the service; the start waits until he has read that.
inline bool dataBaseError = false;

inline void setPlatform(const std::string& text) { platform = text; }
inline std::string getPlatform() { return platform; }
inline bool isIphone() { return platform == PLATFORM_IPHONE; }
inline std::string getAppVer() { return appVer_Android; }
inline int64_t getBundleCode() { return bundleCode; }
inline int64_t getRoomCode() { return roomCode; }
std::string getAppUrl();
inline int getRequestTimeOut() { return requestTimeOut; }
inline std::string getSaveDataPrefix() { return "Release"; }
/// Reads the admin records and runs the action when this version may play; defined in online/VersionRule.cpp.
void appUpdateCheck(const std::string& res, const std::function<void()>& okAct = {});

}  // namespace CommonStatus
