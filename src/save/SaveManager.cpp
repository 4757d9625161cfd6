/*
 * Holds one SaveDataBase for each save group in use and builds the keyed values, the helpers for
 * records and the write test on top of it. The first call of store() for a group reads its file
 * and drops the entries that don't decrypt; after that the store stays in a shared map until
 * forgetStores(). Keys and values are encrypted separately, and a lookup encrypts the key again,
 * so EncryptString() has to give the same result for the same key. The setters leave the disk
 * alone until saveExec() or another Save() follows.
 */
#include "save/SaveManager.h"

#include <map>

#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "engine/device/DataFolder.h"
#include "save/DataFunc.h"
#include "save/SaveDataBase.h"
#include "save/SaveHooks.h"

using namespace engine;
using namespace DataFunc::Enc;

namespace {

std::map<int, std::unique_ptr<SaveDataBase>>& stores() {
  // Created on the first call, so it is ready even if another static object asks for a store while
  // it is being set up.
  static std::map<int, std::unique_ptr<SaveDataBase>> all;
  return all;
}

/// Logs an error and returns null when values by key have no such group.
SaveDataBase* keyedStore(int group, const std::string& complaint = "セーブグループが不正です") {
  // A creature, item or event group is refused here even if it has a store. The pointer belongs to
  // the map and is invalid after forgetStores().
  if (save::isKeyed(group)) return &SaveManager::store(group);
  log::error("{}", complaint);
  return nullptr;
}

/// A changed character breaks the padding, or turns a block into bytes that are no UTF-8.
bool decrypts(const std::string& stored) {
  try {
    return stored.empty() || text::isUtf8(DecryptString(stored));
  } catch (const DamagedText&) {
    return false;
  }
}

/// Damaged entries would read as missing, and the game would write its defaults over them.
void dropDamagedEntries(SaveDataBase& store) {
  std::vector<std::string> damaged;
  // An empty key counts as damaged, but an empty value does not, which is why the key gets a test
  // of its own. Keys() refers to the store's own list, so nothing is dropped until the loop is
  // over.
  for (const std::string& key : store.Keys())
    if (key.empty() || !decrypts(key) || !decrypts(store.GetString(key, ""))) damaged.push_back(key);
  // A file that could not be read as a whole may offer no keys to complain about, yet it still has
  // to be copied and written anew.
  if (damaged.empty() && !store.isDamaged()) return;
  store.dropDamaged(damaged);
  saveHooks.notice(
      "セーブデータの一部が壊れていて\n読み込めませんでした(´・ω・｀)\n"
      "元のファイルは「.damaged」を付けて\nデータフォルダに残してあります");
}

}  // namespace

SaveDataBase& SaveManager::store(int group) {
  // This puts an empty slot into the map. If the lookup or the reading below throws, the slot
  // stays null and the next call tries again.
  auto& known = stores()[group];
  if (!known) {
    const save::SaveGroup* row = save::findGroup(group);
    if (!row) throw std::out_of_range("there is no save group " + std::to_string(group));
    auto loaded = std::make_unique<SaveDataBase>(DataFolder::path(), std::string("Orvith.Tavilon.Release") + row->file);
    dropDamagedEntries(*loaded);
    // Taken over last, so that no caller gets a store whose damaged entries are still in it.
    known = std::move(loaded);
  }
  return *known;
}

// Changes that were not saved are lost, and references from store() must not be used afterwards.
void SaveManager::forgetStores() { stores().clear(); }

void SaveManager::secureSave(const std::string& key, const std::string& value, int group) {
  if (auto* store = keyedStore(group)) store->SetString(EncryptString(key), EncryptString(value));
}

void SaveManager::secureSave(const std::string& key, int value, int group) {
  secureSave(key, std::to_string(value), group);
}
void SaveManager::secureSave(const std::string& key, int64_t value, int group) {
  secureSave(key, std::to_string(value), group);
}
void SaveManager::secureSave(const std::string& key, float value, int group) {
  secureSave(key, numbers::text(value), group);
}
void SaveManager::secureSave(const std::string& key, bool value, int group) {
  secureSave(key, value ? "True" : "False", group);
}

std::string SaveManager::secureLoadString(const std::string& key, const std::string& defStr, int group) {
  auto* store = keyedStore(group);
  const std::string text = store ? store->GetString(EncryptString(key), "") : "";
  if (text.empty()) return defStr;
  try {
    return DecryptString(text);
  } catch (const DamagedText& error) {
    log::error("{} in save group {}: {}", key, group, error.what());
    return defStr;
  }
}

int SaveManager::secureLoadInt(const std::string& key, int defult, int group) {
  // Without a default text, a missing key gives an empty string; defult is used whenever readInt()
  // finds no number in what came back.
  return numbers::readInt(text::trimmed(secureLoadString(key, group))).value_or(defult);
}
int64_t SaveManager::secureLoadLong(const std::string& key, int64_t defult, int group) {
  return numbers::readLong(text::trimmed(secureLoadString(key, group))).value_or(defult);
}
float SaveManager::secureLoadFloat(const std::string& key, float defult, int group) {
  const std::string stored = secureLoadString(key, numbers::text(defult), group);
  return numbers::readFloat(text::trimmed(stored)).value_or(defult);
}
bool SaveManager::secureLoadBool(const std::string& key, bool defult, int group) {
  const std::string stored = text::lowerCase(text::trimmed(secureLoadString(key, group)));
  // "True" from secureSave() arrives here as "true". Other text, such as "1", gives defult and not
  // true.
  return stored == "true" ? true : stored == "false" ? false : defult;
}

void SaveManager::saveExec(int group) {
  if (auto* store = keyedStore(group, "セーブグループが不正です, group=" + std::to_string(group))) store->Save();
}

void SaveManager::clearSaveData(int groupId) {
  if (auto* store = keyedStore(groupId)) store->Clear();
}

int SaveManager::GetSgLevelPosition() {
  // The group can't be calculated from the mode: mode 3 leads to group 20 and mode 4 to group 19.
  switch (saveHooks.storyMode()) {
    case 1:
      return SG_ANOTHER_LEVEL_POSITION;
    case 2:
      return SG_EVENT_LEVEL_POSITION;
    case 3:
      return SG_FIELD_CUSTOM_EDITOR_LEVEL_POSITION;
    case 4:
      return SG_FIELD_CUSTOM_LEVEL_POSITION;
    default:
      return SG_LEVEL_POSITION;
  }
}

bool SaveManager::checkSaveData() {
  // The groups left out here are never written by this test: 15, 21, 22 and the items from 500500 to 500509.
  static constexpr int first[] = {0, 1000, 2000, 1, 17, 18, 19, 20, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 16};
  try {
    DataFolder::checkWritable();
    // The files are written in the order of the Save() calls, so `first` decides which groups
    // lead. Unsaved changes in these stores reach the disk too, as Save() writes whatever is in
    // memory.
    SaveDataBase::SaveTogether([] {
      for (const int group : first) store(group).Save();
      for (const auto& row : save::groups())
        if (!save::isKeyed(row.number) && (row.number < 500500 || row.number > 500509)) store(row.number).Save();
    });
    return true;
  } catch (const std::exception& error) {
    log::error("the save files can't all be written: {}", error.what());
    return false;
  }
}

// Records

std::string SaveManager::loadRecord(const std::string& key, int group) {
  // A damaged record was already dropped when store() read the file, so it counts as missing here.
  // A group without a store throws, unlike in the functions for keyed values.
  const std::string text = store(group).GetString(EncryptString(key), "");
  return text.empty() ? text : DecryptString(text);
}

void SaveManager::setRecord(const std::string& key, const std::string& value, int group) {
  store(group).SetString(EncryptString(key), EncryptString(value));
}

SaveManager::RecordPart SaveManager::splitPart(const std::string& part) {
  const auto fields = text::split(part, ':');
  if (fields.size() < 2) throw std::invalid_argument("a part of the record has no value: " + part);
  // "flg:1" becomes {"flg", "1"}. Fields after the second are ignored, so a value can't contain
  // ":".
  return {fields[0], fields[1]};
}

void SaveManager::report(const std::string& message) {
  log::error("{}", message);
  saveHooks.notice(message);
}
