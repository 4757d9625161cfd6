/*
 * Keeps event flags as text records in the event groups, each stored under its flag code. Saving a
 * flag builds the record, sets it in memory and writes the group at once; loading splits the
 * record and fills the caller's EventFlag. Group numbers pass through isKnown(), which tells the
 * player about a wrong one, except in the two clearEventSaveData() functions.
 */
#include "engine/Log.h"
#include "engine/Strings.h"
#include "save/DataFunc.h"
#include "save/SaveDataBase.h"
#include "save/SaveHooks.h"
#include "save/SaveManager.h"

using namespace engine;

namespace {

bool isKnown(int group, const char* complaint) {
  if (save::isEvent(group) && save::findGroup(group)) return true;
  SaveManager::report(complaint);
  return false;
}

constexpr const char* saveFailed = "イベントデータのセーブに失敗しました";

}  // namespace

void SaveManager::secureSaveForEventData(const EventFlag& ev, bool flg) {
  // Player "7" setting the flag "door" gives "playerId:7,flgCode:door,flg:1". A "," or ":" in
  // saveInfo would be taken for a separator on loading.
  std::string record = "playerId:" + saveHooks.playerId() + ",flgCode:" + ev.flgCode + ",flg:" + (flg ? "1" : "0");
  if (ev.saveInfo) record += ",saveInfo:" + *ev.saveInfo;
  secureSaveForEventData(ev.flgCode, record, ev);
  // The -1 is a filler: with an event given, its own saveGroup is used.
  saveExecForEvent(&ev, -1);
}

void SaveManager::secureSaveForEventDataAtFlgCode(const std::string& flgCode, int saveGroup, bool flg) {
  secureSaveForEventData({.flgCode = flgCode, .saveGroup = saveGroup, .saveInfo = {}}, flg);
}

void SaveManager::secureSaveForEventData(const std::string& key, const std::string& value, const EventFlag& ev) {
  if (isKnown(ev.saveGroup, saveFailed)) setRecord(key, value, ev.saveGroup);
}

void SaveManager::saveExecForEvent(const EventFlag* ev, int group) {
  if (ev) group = ev->saveGroup;
  if (isKnown(group, saveFailed)) store(group).Save();
}

void SaveManager::clearSaveDataForEvent(const EventFlag& ev) {
  if (isKnown(ev.saveGroup, "イベントデータのクリアに失敗しました")) store(ev.saveGroup).Clear();
}

void SaveManager::clearEventSaveData() {
  // Each group asks for its own Save(), and SaveTogether() turns these into one run of writing.
  SaveDataBase::SaveTogether([] {
    for (const auto& row : save::groups())
      if (save::isEvent(row.number)) clearEventSaveData(row.number);
  });
}

void SaveManager::clearEventSaveData(int group) {
  store(group).Clear();
  store(group).Save();
}

void SaveManager::secureLoadForEventData(EventFlag& ev) {
  std::string record;
  try {
    // After the popup about an unknown group the record is still empty, so the flag falls back to
    // defaultFlg.
    if (isKnown(ev.saveGroup, ("イベントデータのロードに失敗しました　コード名:" + ev.flgCode).c_str()))
      record = loadRecord(ev.flgCode, ev.saveGroup);
    if (record.empty()) {
      ev.isFlg = ev.defaultFlg;
      return;
    }
    // Only "flg" and "saveInfo" are taken over. If a part has no value field, splitPart() throws,
    // and what earlier parts have set stays set.
    for (const std::string& part : text::split(record, ',')) {
      const auto [name, value] = splitPart(part);
      if (value.empty())
        log::warning("dataSplit[1] == null or empty!!!");
      else if (name == "flg")
        ev.isFlg = value == "1";
      else if (name == "saveInfo")
        ev.saveInfo = value;
    }
  } catch (const SaveException&) {
    throw;  // the player has been told
  } catch (const std::exception& error) {
    log::error("flag {}: {}", ev.flgCode, error.what());
    report("イベントデータのロードに失敗しました。制作者に報告をお願いします。コード名：" + ev.flgCode);
  }
}

std::vector<std::string> SaveManager::loadEventKeys(int group) {
  std::vector<std::string> codes;
  if (!isKnown(group, saveFailed)) return codes;
  for (const std::string& key : store(group).Keys()) {
    try {
      // The store's keys are encrypted flag codes. One that can't be decrypted costs only itself,
      // and the others keep their order.
      codes.push_back(DataFunc::Enc::DecryptString(key));
    } catch (const DataFunc::Enc::DamagedText& error) {
      log::error("a flag of group {} is skipped: {}", group, error.what());
    }
  }
  return codes;
}
