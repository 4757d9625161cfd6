/*
 * Each change reads the whole text, edits it as a vector and stores it again through `writeAll`,
 * which also writes the group.
 */
#include "save/CollectFunc.h"

#include <algorithm>

#include "engine/Strings.h"
#include "save/SaveManager.h"

using namespace engine;

namespace CollectFunc {

std::string getAllStr(const std::string& key, int saveGroup) { return SaveManager::secureLoadString(key, saveGroup); }

std::vector<std::string> getList(const std::string& key, int saveGroup) {
  const std::string all = getAllStr(key, saveGroup);
  return all.empty() ? std::vector<std::string>() : text::split(all, ',');
}

void writeAll(const std::string& data, const std::string& key, int saveGroup) {
  SaveManager::secureSave(key, data, saveGroup);
  SaveManager::saveExec(saveGroup);
}

void write(const std::string& value, const std::string& key, int saveGroup) {
  auto ids = getList(key, saveGroup);
  // Returns before `writeAll`, so a known id costs no file write.
  if (std::find(ids.begin(), ids.end(), value) != ids.end()) return;
  // New ids go to the end. An id must hold no comma: "a,b" would come back as two.
  ids.push_back(value);
  writeAll(text::join(ids, ","), key, saveGroup);
}

void remove(const std::string& value, const std::string& key, int saveGroup) {
  auto ids = getList(key, saveGroup);
  // Only an empty list skips the write; an id that isn't found still leads to one.
  if (ids.empty()) return;
  std::erase(ids, value);
  writeAll(text::join(ids, ","), key, saveGroup);
}

}  // namespace CollectFunc
