/*
 * Keeps the dex lists as class names in the group SG_COLLECT and reports their sizes to the
 * service. CollectFunc does the storing; `getList` and `getNum` pass the names through the
 * catalogue, while `exists` and `getAllStr` work on what is stored. A new entry is saved first and
 * uploaded after, because the upload counts from the store.
 */
#include "online/ZukanFunc.h"

#include "catalogue/Catalogue.h"
#include "core/CommonFunc.h"
#include "core/status/Possessions.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "online/RequestBase.h"
#include "save/CollectFunc.h"
#include "save/SaveManager.h"

namespace ZukanFunc {
namespace {

/// A restored list may come from another version of the game.
std::vector<std::string> knownClassNames(const std::string& key) {
  auto names = CollectFunc::getList(key, SG_COLLECT);
  std::erase_if(names, [](const std::string& name) { return !catalogue::findRow<CharaRow>(name); });
  return names;
}

}  // namespace

bool write(const CharaBase& chara, const std::string& key) {
  // A creature that is already listed causes neither a write nor a post.
  if (exists(chara, key)) return false;
  CollectFunc::write(chara.className, key, SG_COLLECT);
  updateZukanData();
  return true;
}

bool exists(const CharaBase& chara, const std::string& key) {
  // Searches the unfiltered names, so the catalogue has no say in whether an entry is there.
  const auto all = CollectFunc::getList(key, SG_COLLECT);
  return std::find(all.begin(), all.end(), chara.className) != all.end();
}

std::vector<std::shared_ptr<CharaBase>> getList(const std::string& key) {
  std::vector<std::shared_ptr<CharaBase>> charas;
  for (const auto& className : knownClassNames(key)) charas.push_back(CharaBase::create(className));
  return charas;
}

// Uses the same filter as `getList`, so the count matches the length of that list.
int64_t getNum(const std::string& key) { return std::ssize(knownClassNames(key)); }

std::string getAllStr(const std::string& key, int saveGroup) { return CollectFunc::getAllStr(key, saveGroup); }

void writeAll(const std::string& data, const std::string& key) {
  // Replaces the whole list and doesn't merge. Without the check, a source that lacks the list
  // would wipe it.
  if (!data.empty()) CollectFunc::writeAll(data, key, SG_COLLECT);
}

void clear() {
  // Empties the whole group, not just the two dex lists.
  SaveManager::clearSaveData(SG_COLLECT);
  SaveManager::saveExec(SG_COLLECT);
}

void updateZukanData(Callback successAction, Http::Failure errorAction) {
  const auto& charaBox = CommonStatus::charaBox;
  const auto& itemBox = CommonStatus::itemBox;
  const auto request = CommonFunc::createRequest("Zukan/CreateZukanData.php", "zukanUpload");
  request->setData("found_charas_num", std::to_string(getNum(KEY_FOUND_CHARAS)));
  request->setData("collected_charas_num", std::to_string(getNum(KEY_COLLECTED_CHARAS)));
  // Counts what the player holds now, unlike the two lists above. A box that doesn't exist yet
  // counts as 0.
  request->setData("get_charas_num", std::to_string(charaBox ? charaBox->charas.size() : 0));
  request->setData("get_items_num", std::to_string(itemBox ? itemBox->items.size() : 0));
  request->successAction = std::move(successAction);
  request->errorAction = std::move(errorAction);
  request->post();
}

}  // namespace ZukanFunc
