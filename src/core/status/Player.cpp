/*
 * Stores the player's id, name, profile and party choice, and keeps copies of some of them in
 * memory. The id is held in three save groups so that a lost copy can be rebuilt from another; the
 * other values have one key in one group. Not every getter refreshes its copy: getPlayerName does,
 * while getId and getSureRyoku only return what is stored.
 */
#include "core/status/Player.h"

#include "core/CommonFunc.h"
#include "core/SavedValue.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Identity.h"

namespace {

constexpr const char* ID = "ID";
constexpr SavedValue<std::string> name{"PlayerName", "名無し", SG_SETTING};
constexpr SavedValue<std::string> profile{"Profile", "", SG_SETTING};
constexpr SavedValue<std::string> iconId{"timelineIconId", "10000", SG_SETTING};
constexpr SavedValue<std::string> iconName{"timelineIconName", "タビー", SG_SETTING};
constexpr SavedValue<std::string> iconPath{"timelineIconPath", "CharaChip/タビーチップ", SG_SETTING};
constexpr SavedValue<int> iconSpriteIndex{"timelineIconSpriteIndex", 7, SG_SETTING};
constexpr SavedValue<bool> timelineSetting{"TimelineSettingFlg", false, SG_SETTING};
// A new player reads 3 from the store, though sureRyoku in memory starts at 0.
constexpr SavedValue<int64_t> savedSureRyoku{"sureRyoku", 3, SG_COMMON};
constexpr SavedValue<int> memberGroup{"BoukenMemberGroupNum", 1, SG_MEMBER};

/// One of the wrong form counts as missing, so that the backups are asked.
std::string loadId(int group) {
  const std::string id = SaveManager::secureLoadString(ID, group);
  // The id must be exactly 16 characters, each from RANDOM_STR_CHARS; a text of 15 comes back
  // empty.
  return id.size() == 16 && id.find_first_not_of(CommonFunc::RANDOM_STR_CHARS) == std::string::npos ? id : "";
}

void storeId(const std::string& id, int group) { SavedValue<std::string>{ID, "", group}.save(id); }

}  // namespace

std::string CommonStatus::getId() {
  std::string id = loadId(SG_COMMON);
  if (!id.empty()) return id;
  id = loadId(SG_COMMON_BACK_1);
  // Tells whether copy 1 needs writing again below. When it is intact, copy 2 isn't looked at and
  // only the first store is repaired.
  const bool isFirstCopyLost = id.empty();
  if (isFirstCopyLost) id = loadId(SG_COMMON_BACK_2);
  // No copy is left, so nothing is written and the caller gets an empty id.
  if (id.empty()) return id;
  storeId(id, SG_COMMON);
  if (isFirstCopyLost) storeId(id, SG_COMMON_BACK_1);
  return id;
}

void CommonStatus::saveId(const std::string& id) {
  // All three groups must get the same id, or a later repair would bring back an old one.
  for (const int group : {SG_COMMON, SG_COMMON_BACK_1, SG_COMMON_BACK_2}) storeId(id, group);
  playerId = id;
}

std::string CommonStatus::getPlayerName() { return playerName = ::name.load(); }

void CommonStatus::setPlayerName(const std::string& name) {
  ::name.save(name);
  playerName = name;
}

std::string CommonStatus::getDeviceId() { return Identity::device().id(); }

std::string CommonStatus::getDataPath() { return DataFolder::path().string(); }

// Compares the in-memory name, which is empty until getPlayerName or setPlayerName has run. The
// match is exact.
bool CommonStatus::IsKOR() {
  static const std::string names[] = {"KOR-", "KOR-2", "KOR-3", "KOR-_ios", "ムギワラ", "ヌポー", "青霧"};
  return std::find(std::begin(names), std::end(names), playerName) != std::end(names);
}

int64_t CommonStatus::getSureRyoku() { return savedSureRyoku.load(); }
void CommonStatus::saveSureRyoku(int64_t v) {
  savedSureRyoku.save(v);
  sureRyoku = v;
}

void CommonStatus::loadMemberGroupNum() { memberGroupNum = memberGroup.load(); }
void CommonStatus::setAndSaveMemberGroupNum(int v) {
  memberGroup.save(v);
  // getMemberSaveKeyPrefix builds on this copy, so after 2 is set the keys begin with
  // BoukenMember_2_.
  memberGroupNum = v;
}

std::string CommonStatus::getProfile() { return profile.load(); }
void CommonStatus::setProfile(const std::string& text) { profile.save(text); }
std::string CommonStatus::getIconId() { return iconId.load(); }
void CommonStatus::setIconId(const std::string& text) { iconId.save(text); }
std::string CommonStatus::getIconName() { return iconName.load(); }
void CommonStatus::setIconName(const std::string& text) { iconName.save(text); }
std::string CommonStatus::getIconPath() { return iconPath.load(); }
void CommonStatus::setIconPath(const std::string& text) { iconPath.save(text); }
int CommonStatus::getIconSpriteIndex() { return iconSpriteIndex.load(); }
void CommonStatus::setIconSpriteIndex(int n) { iconSpriteIndex.save(n); }
bool CommonStatus::getTimelineSettingFlg() { return timelineSetting.load(); }
void CommonStatus::setTimelineSettingFlg(bool b) { timelineSetting.save(b); }
