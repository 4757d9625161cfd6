#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>

/// What the start-up check found in the player's copy on the server. The boxes take it over at their first load and
/// empty it.
struct Restored {
  std::optional<std::string> dbCharaClassNames, dbItemClassNames;
  std::map<std::string, int64_t> dbCharaLvDic, dbCharaHoseiDic;
  /// By class name, "_" and the place; an empty text for an empty place.
  std::map<std::string, std::string> dbCharaRepSkillDic;
  std::map<std::string, int64_t> dbItemNumDic, dbItemHoseiDic;
  bool forceRestore = false, forceRestoreItemHosei = false, forceRestoreRomNum = false, saveFilePathChanged = false;
};
inline Restored restored;
