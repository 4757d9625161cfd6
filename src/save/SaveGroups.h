#pragma once

#include <span>

/// The save groups: each has a store and a file of its own.
enum SaveGroupNumber {
  SG_COMMON = 0,
  SG_LEVEL_POSITION = 1,
  SG_LEVEL_MAPPING = 2,
  SG_LEVEL_EVENT = 3,
  SG_BATTLE = 4,
  SG_MEMBER = 5,
  SG_CHARABOX = 6,
  SG_STORY = 7,
  SG_ITEM = 8,
  SG_COLLECT = 9,
  SG_SETTING = 10,
  SG_TIME_MEMORY = 11,
  SG_SUB_DATA = 12,
  SG_WARP_GATE_DATA = 13,
  SG_FAV_CHARA_DATA = 14,
  SG_SAVE_CHECK = 15,
  SG_SYOUGOU_DATA = 16,
  SG_ANOTHER_LEVEL_POSITION = 17,
  SG_EVENT_LEVEL_POSITION = 18,
  SG_FIELD_CUSTOM_LEVEL_POSITION = 19,
  SG_FIELD_CUSTOM_EDITOR_LEVEL_POSITION = 20,
  SG_MUTE_DATA = 21,
  SG_ANOTHER_MEMBER = 22,
  SG_COMMON_BACK_1 = 1000,
  SG_COMMON_BACK_2 = 2000,
};

namespace save {

struct SaveGroup {
  int number;
  const char* store;
  const char* file;
};

/// What a group holds: settings and lists by key, or one record for each creature, item or event flag.
inline bool isKeyed(int group) { return (group >= 0 && group <= 22) || group == 1000 || group == 2000; }
inline bool isChara(int group) { return (group >= 10000 && group < 500000); }
inline bool isItem(int group) { return group > 500000 && group < 600000; }
inline bool isEvent(int group) { return group > 600000; }

std::span<const SaveGroup> groups();
/// Empty when no store has that number.
const SaveGroup* findGroup(int group);

}  // namespace save
