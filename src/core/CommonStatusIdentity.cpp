/*
 * Keeps the player's identity: an ID stored in three save groups, and a name mirrored in memory.
 * Reading the ID tries the groups in order and repairs the copies found bad on the way; saving it
 * writes all three.
 */
#include "core/CommonFunc.h"
#include "core/CommonStatus.h"
#include "core/SavedValue.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Identity.h"
#include "engine/device/Settings.h"

namespace {

constexpr const char* ID = "ID";
constexpr SavedValue<std::string> name{"PlayerName", "名無し", SG_SETTING};

/// One of the wrong form counts as missing, so that the backups are asked.
std::string loadId(int group) {
  const std::string id = SaveManager::secureLoadString(ID, group);
  return id.size() == 16 && id.find_first_not_of(CommonFunc::RANDOM_STR_CHARS) == std::string::npos ? id : "";
}

// The group varies from call to call, so the value is built here instead of being a constant like
// `name`.
void storeId(const std::string& id, int group) { SavedValue<std::string>{ID, "", group}.save(id); }

}  // namespace

std::string CommonStatus::getId() {
  std::string id = loadId(SG_COMMON);
  if (!id.empty()) return id;
  id = loadId(SG_COMMON_BACK_1);
  const bool isFirstCopyLost = id.empty();
  if (isFirstCopyLost) id = loadId(SG_COMMON_BACK_2);
  // With no valid copy left, the result is empty and nothing is written.
  if (id.empty()) return id;
  storeId(id, SG_COMMON);
  // The first backup is rewritten only if it was read and found bad. If it supplied the ID, the
  // main copy alone is repaired.
  if (isFirstCopyLost) storeId(id, SG_COMMON_BACK_1);
  return id;
}

void CommonStatus::saveId(const std::string& id) {
  for (const int group : {SG_COMMON, SG_COMMON_BACK_1, SG_COMMON_BACK_2}) storeId(id, group);
  playerId = id;
}

std::string CommonStatus::getPlayerName() { return playerName = ::name.load(); }

void CommonStatus::setPlayerName(const std::string& name) {
  ::name.save(name);
  playerName = name;
}

std::string CommonStatus::getDeviceId() { return Identity::device().id(); }

std::string CommonStatus::getAppUrl() {
  return Settings::text("store.address") + "/store/apps/details?id=com.orvith.tavilon";
}

std::string CommonStatus::getDataPath() { return DataFolder::path().string(); }

bool CommonStatus::IsKOR() {
  // Compares whole names with the mirror `playerName`, so the name must have been loaded or set
  // before.
  static const std::string names[] = {"KOR-", "KOR-2", "KOR-3", "KOR-_ios", "ムギワラ", "ヌポー", "青霧"};
  return std::find(std::begin(names), std::end(names), playerName) != std::end(names);
}
