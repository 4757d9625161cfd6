#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "save/SaveException.h"
#include "save/SaveGroups.h"

class SaveDataBase;

class CharaBase;
class ItemBase;
class SkillBase;

/// What is stored of an event; every field event is one.
struct EventFlag {
  std::string flgCode;
  int saveGroup = 0;
  bool isFlg = false;
  bool defaultFlg = false;              // where nothing is stored
  std::optional<std::string> saveInfo;  // a free text without "," and ":"
};

/// The save store. Storing changes memory only; the caller then writes the group.
class SaveManager {
public:
  // Values by key, in the keyed groups.
  static void secureSave(const std::string& key, const std::string& value, int group);
  static void secureSave(const std::string& key, const char* value, int group) {
    secureSave(key, std::string(value), group);
  }
  static void secureSave(const std::string& key, int value, int group);
  static void secureSave(const std::string& key, int64_t value, int group);
  static void secureSave(const std::string& key, float value, int group);
  static void secureSave(const std::string& key, bool value, int group);
  static std::string secureLoadString(const std::string& key, const std::string& defStr, int group);
  static std::string secureLoadString(const std::string& key, int group) { return secureLoadString(key, "", group); }
  static int secureLoadInt(const std::string& key, int defult, int group);
  static int64_t secureLoadLong(const std::string& key, int64_t defult, int group);
  static float secureLoadFloat(const std::string& key, float defult, int group);
  static bool secureLoadBool(const std::string& key, bool defult, int group);
  static void saveExec(int group);
  /// In memory only, until the group is written.
  static void clearSaveData(int groupId);
  /// The group that holds the player's place in the current story mode.
  static int GetSgLevelPosition();

  /// Test-writes every save file; call it before a large change.
  static bool checkSaveData();

  // Owned creatures; defined beside the model.
  static void secureSaveForCharaData(CharaBase& chara);
  static void secureSaveForCharaData(const std::string& key, const std::string& value, CharaBase& chara);
  static void saveExecForChara(CharaBase* chara, int group);
  static void saveExecForChara(int group) { saveExecForChara(nullptr, group); }
  static void clearSaveDataForChara(CharaBase& chara);
  static void secureLoadForCharaData(CharaBase& chara);
  static void loadReplaceSkill(const std::string& loadValue, int index, CharaBase& chara);

  // Owned items; defined beside the model.
  static void secureSaveForItemData(ItemBase& item);
  static void secureSaveForItemData(const std::string& key, const std::string& value, ItemBase& item);
  static void saveExecForItem(ItemBase* item, int group);
  static void saveExecForItem(int group) { saveExecForItem(nullptr, group); }
  static void clearSaveDataForItem(ItemBase& item);
  static void secureLoadForItemData(ItemBase& item);

  // Event flags.
  static void secureSaveForEventData(const EventFlag& ev, bool flg);
  static void secureSaveForEventDataAtFlgCode(const std::string& flgCode, int saveGroup, bool flg);
  static void secureSaveForEventData(const std::string& key, const std::string& value, const EventFlag& ev);
  static void saveExecForEvent(const EventFlag* ev, int group);
  static void saveExecForEvent(int group) { saveExecForEvent(nullptr, group); }
  static void clearSaveDataForEvent(const EventFlag& ev);
  static void clearEventSaveData();
  /// One group of flags; it is written at once.
  static void clearEventSaveData(int group);
  static void secureLoadForEventData(EventFlag& ev);
  static std::vector<std::string> loadEventKeys(int group);

  /// The store of a group, read on first use. Throws std::out_of_range when there is none.
  static SaveDataBase& store(int group);
  /// Forgets what is in memory, as the end of the process would.
  static void forgetStores();

  // For the records of all three kinds.

  /// The text stored under a record's key; empty when there is none or it is damaged.
  static std::string loadRecord(const std::string& key, int group);
  static void setRecord(const std::string& key, const std::string& value, int group);
  /// "name:value" parts joined by ","; throws std::invalid_argument for a part without a value field.
  struct RecordPart {
    std::string name, value;
  };
  static RecordPart splitPart(const std::string& part);
  /// Logs the message and shows it in the closable popup.
  static void report(const std::string& message);
};
