/*
 * Packs the event flags into one text and stores them from it. Sections are separated by "/", and
 * each begins with its group, as in "eventGroups=N,FieldA,FieldB". The import runs inside
 * `SaveTogether`, so the stores it changes are written once at the end and not for each flag.
 */
#include "save/EventFunc.h"

#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "save/SaveDataBase.h"
#include "save/SaveManager.h"

using namespace engine;

namespace EventFunc {
namespace {

/// Every start imports the server's flags, and each flag that is stored writes a file.
bool isOn(const std::string& code, int group) {
  // A number that is no known event group counts as off, without a look into the store.
  if (!save::isEvent(group) || !save::findGroup(group)) return false;
  EventFlag flag{.flgCode = code, .saveGroup = group, .saveInfo = {}};
  SaveManager::secureLoadForEventData(flag);
  return flag.isFlg;
}

void importKeys(const std::string& allEventKeys) {
  for (const std::string& section : text::split(allEventKeys, '/')) {
    // Starts empty in each section, so codes without a readable group are skipped and don't fall
    // into the group before.
    std::string group;
    for (const std::string& item : text::split(section, ',')) {
      if (item.starts_with("eventGroups")) {
        const auto fields = text::split(item, '=');
        if (fields.size() > 1)
          group = fields[1];
        else
          log::warning("event flags: a group without a number");
      }
      // Passes over the group item itself and all codes with another beginning.
      if (!item.starts_with("Field")) continue;
      const auto number = numbers::readInt(group);
      if (!number) {
        log::warning("event flags: {} has no group", item);
        continue;
      }
      // `loadAllEventKeys` has no such filter, so a text may list these groups; they are held back
      // here.
      if (*number == 600009 || *number == 600011 || *number == 600012) continue;
      if (!isOn(item, *number)) SaveManager::secureSaveForEventDataAtFlgCode(item, *number, true);
    }
  }
}

}  // namespace

std::string loadAllEventKeys() {
  std::vector<std::string> sections;
  for (const auto& row : save::groups()) {
    if (!save::isEvent(row.number)) continue;
    auto codes = SaveManager::loadEventKeys(row.number);
    // The group must stand before its codes, since the import reads from left to right. A group
    // without flags still gives a section.
    codes.insert(codes.begin(), "eventGroups=" + std::to_string(row.number));
    sections.push_back(text::join(codes, ","));
  }
  return text::join(sections, "/");
}

void writeAllEventKeys(const std::string& allEventKeys) {
  SaveDataBase::SaveTogether([&] { importKeys(allEventKeys); });
}

}  // namespace EventFunc
