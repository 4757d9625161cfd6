#include "model/ItemBox.h"

#include "engine/Log.h"
#include "engine/Text.h"
#include "save/SaveGroups.h"
#include "save/SaveManager.h"

using namespace engine;

namespace {

constexpr const char* KEY = "items";
constexpr const char* FIRST_ITEM = "Item00050";

std::vector<std::string> ownedNames() {
  return text::split(SaveManager::secureLoadString(KEY, FIRST_ITEM, SG_ITEM), ',');
}

}  // namespace

void ItemBox::addItem(ItemBase& item) {
  item.isMine = true;
  const auto owned = fiindItemForClassName(item.className);
  if (!owned) return updateItem(item);
  if (owned->itemType == ITEM_TYPE_MOCHIMONO) {
    if (owned->num > 0) owned->hosei++;
    owned->num = 1;
    item.hosei = owned->hosei;
    updateItem(*owned);
    owned->enh();
  } else {
    owned->num += item.num;
    updateItem(*owned);
  }
}

void ItemBox::updateItem(ItemBase& item) {
  auto names = ownedNames();
  if (std::find(names.begin(), names.end(), item.className) == names.end()) {
    names.push_back(item.className);
    SaveManager::secureSave(KEY, text::join(names, ","), SG_ITEM);
    SaveManager::saveExec(SG_ITEM);
  }
  SaveManager::secureSaveForItemData(item);
  if (fiindItemForClassName(item.className)) return;
  if (auto kept = ItemBase::create(item.className, item.num)) {
    kept->isMine = true;
    kept->hosei = item.hosei;
    kept->enh();
    items.push_back(std::move(kept));
  }
}

void ItemBox::deleteItem(std::string_view itemClassName) {
  if (const auto item = fiindItemForClassName(itemClassName)) {
    item->num = item->hosei = 0;
    item->saveNum();
  }
}

std::shared_ptr<ItemBase> ItemBox::fiindItemForClassName(std::string_view itemClassName) const {
  for (const auto& item : items)
    if (item->className == itemClassName) return item;
  return nullptr;
}

bool ItemBox::ExistsItem(std::string_view itemClassName) const {
  const auto item = fiindItemForClassName(itemClassName);
  return item && item->num > 0;
}
