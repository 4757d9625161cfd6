/*
 * Keeps the player's items in memory and in step with the save data. Loading reads the list of
 * class names, builds each item, lets the server's copy correct it and then completes an exchange
 * that was cut short. Later gains go through addItem, which merges them into what is owned, and
 * updateItem, which saves them. The saved name list and `items` are separate, so a new class has
 * to enter both.
 */
#include "model/ItemBox.h"

#include <climits>

#include "core/SavedValue.h"
#include "core/ServerCopyOutdated.h"
#include "core/status/Possessions.h"
#include "engine/Engine.h"
#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/RealTime.h"
#include "model/Restored.h"
#include "save/SaveDataBase.h"
#include "save/SaveGroups.h"
#include "save/SaveManager.h"

namespace {

constexpr const char* KEY = "items";
constexpr const char* FIRST_ITEM = "Item00050";
/// For each change its class, its count, and the count and level from before.
constexpr SavedValue<std::string> runningExchange{"RunningExchange", "", SG_ITEM};

// Reads the saved list, not `items`. With nothing stored it gives FIRST_ITEM.
std::vector<std::string> ownedNames() {
  return text::split(SaveManager::secureLoadString(KEY, FIRST_ITEM, SG_ITEM), ',');
}

// The log line that says why the server's value replaces the local one; null when it doesn't.

const char* reasonToRestoreHosei(const ItemBase& item, int64_t dbValue) {
  // A local level of 5 against the server's 7 is raised to 7. A local 7 against 5 stays, unless a
  // restore is forced.
  if (item.hosei < dbValue) return "DB値より低い場合、補正値をDB値にする hosei=";
  if (restored.forceRestore || restored.forceRestoreItemHosei) return "上書きモードの場合、補正値をDB値にする num=";
  return nullptr;
}

const char* reasonToRestoreNum(const ItemBase& item, int64_t dbValue) {
  const bool lacks = item.num < dbValue;
  switch (item.itemType) {
    case ITEM_TYPE_ROM:
      if (lacks) return "DB値より低い場合、ROM数をDB値にする num=";
      // After a change of save path a higher local count also yields to the server's, so here a
      // cartridge count can go down.
      if (item.num > dbValue && restored.saveFilePathChanged)
        return " セーブデータパス上書きモードの場合、ROM数をDB値にする num=";
      return restored.forceRestore || restored.forceRestoreRomNum ? "上書きモードの場合、ROM数をDB値にする num="
                                                                  : nullptr;
    case ITEM_TYPE_MATERIAL:
      if (lacks) return "DB値より低い場合、マテリアル・消費アイテム数をDB値にする num=";
      return restored.forceRestore ? "上書きモードの場合、素材数をDB値にする num=" : nullptr;
    case ITEM_TYPE_NONE:
      // Items of this type are raised only if their row allows it. The others share the rule for
      // consumables: a lower count alone changes nothing, only a forced restore does.
      if (lacks && item.numDBRestoreable)
        return "DB値より低い場合、DB値にする（２つ以上所持し、消費しないモララニウムのみ） num=";
      [[fallthrough]];
    case ITEM_TYPE_SYOUHI:
      return restored.forceRestore ? "上書きモードの場合、アイテム数をDB値にする num=" : nullptr;
    default:
      return nullptr;
  }
}

}  // namespace

// The order matters: owners and PP are loaded and updated on items that loadItems has put in the
// list.
ItemBox::ItemBox() {
  loadItems();
  loadOwner();
  updatePPData();
  initComplete = true;
}

void ItemBox::loadItems() {
  items.clear();
  const auto save = [](const std::string& names) {
    SaveManager::secureSave(KEY, names, SG_ITEM);
    SaveManager::saveExec(SG_ITEM);
  };
  const std::string stored = SaveManager::secureLoadString(KEY, SG_ITEM);
  // The two lists are compared by the length of their text, and the longer server copy replaces
  // the local one. In that case the starting items aren't handed out, even if nothing was stored.
  if (const auto& copy = restored.dbItemClassNames; copy && copy->size() > 1 && stored.size() < copy->size()) {
    guarded("item list", "restore", [&] { save(*copy); });
  } else if (stored.empty()) {
    log::info("アイテムを初期アイテムにしました");
    addBiginerItem();
    // addBiginerItem has saved the items and also put them in the list. The loop below builds them
    // again from the save, so without this they would be there twice.
    items.clear();
  }
  for (const auto& className : ownedNames()) {
    const auto item = ItemBase::create(className, 1);
    if (!item) {
      // Only the item is skipped; its name stays in the saved list.
      log::info("次のクラスがありませんでした　{}", className);
      continue;
    }
    // A cartridge starts from 0 instead of the 1 given to create. This comes before the load, so
    // that it can't wipe a loaded count.
    if (item->itemType == ITEM_TYPE_ROM) item->num = 0;
    item->isMine = true;
    SaveManager::secureLoadForItemData(*item);
    guarded(className, "restore", [&] { restoreValues(*item); });
    // The level may have come from the save or the server just now, and create worked out the
    // stats without it.
    item->enh();
    items.push_back(item);
  }
  restored.dbItemClassNames.reset();
  restored.dbItemNumDic.clear();
  restored.dbItemHoseiDic.clear();
  // Needs the full list: run earlier, it would add items that the loop then adds again. For the
  // classes in its record, the counts noted there replace the loaded ones.
  finishExchange();
}

/// The server's copy raises what equipment, cartridges and materials have here, and replaces more only where it must.
void ItemBox::restoreValues(ItemBase& item) {
  const auto valueOf = [&](const std::map<std::string, int64_t>& values) {
    const auto found = values.find(item.className);
    // A class that the server's copy doesn't name gives no value, and its item is left alone.
    return found == values.end() ? std::optional<int64_t>() : found->second;
  };
  const auto set = [&](int64_t& value, int64_t copy, const char* reason) {
    log::info("{}{} dbValue={} ({})", reason, value, copy, std::string_view(item.className));
    value = copy;
    item.saveNum();
  };
  if (item.itemType == ITEM_TYPE_MOCHIMONO) {
    const auto level = valueOf(restored.dbItemHoseiDic);
    const char* reason = level ? reasonToRestoreHosei(item, *level) : nullptr;
    if (!reason) return;
    // Set before the level, because `set` saves the whole item. Gear with a count of 0 is owned
    // again afterwards.
    item.num = 1;
    set(item.hosei, *level, reason);
  } else if (const auto count = valueOf(restored.dbItemNumDic)) {
    if (const char* reason = reasonToRestoreNum(item, *count)) set(item.num, *count, reason);
  }
}

void ItemBox::loadOwner() {
  for (const auto& item : items) item->loadOwner();
}

void ItemBox::addBiginerItem() {
  for (const auto& item : {ItemBase::create("Item00050", 3), ItemBase::create("Item01008", 1)})
    if (item) addItem(*item);
}

void ItemBox::updatePPData() {
  if (CommonStatus::itemUpdateLockFlg) return;
  RealTime clock("lastTime_ForItemSkillPP");
  const int64_t minutes = clock.minutes();
  // Returns without restarting the clock, so short waits add up. After 47 minutes the division
  // below gives each move 4 steps.
  if (minutes < 10) return;
  SaveDataBase::SaveTogether([&] {
    for (const auto& item : items)
      if (item->addSkill && item->addSkill->regainPp(numbers::toInt(double(minutes / 10)))) item->saveNum();
    clock.restart();
  });
}

void ItemBox::zenkaihukuPP() {
  for (const auto& item : items)
    if (item->addSkill && item->addSkill->regainPp(INT_MAX)) item->saveNum();
}

// A second copy of equipment raises the level instead of the count: level 3 becomes 4, and num
// stays 1. The new level is also written to the caller's item. Other types add up their counts,
// and a negative num takes away.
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
  SaveManager::secureSaveForItemData(item);
  auto names = ownedNames();
  if (std::find(names.begin(), names.end(), item.className) == names.end()) {
    names.push_back(item.className);
    SaveManager::secureSave(KEY, text::join(names, ","), SG_ITEM);
    SaveManager::saveExec(SG_ITEM);
  }
  if (fiindItemForClassName(item.className)) return;
  // The box makes an object of its own, so the caller's may be temporary. An item already in the
  // box was found above and isn't doubled.
  if (auto kept = ItemBase::create(item.className, item.num)) {
    kept->isMine = true;
    kept->hosei = item.hosei;
    kept->enh();
    items.push_back(std::move(kept));
  }
}

// Writes down the plan before touching an item; taking 2 of 5 is noted as -2 with 5 before. A
// class may appear only once in `changes`, since each entry starts again from the count before the
// exchange.
void ItemBox::exchange(const std::vector<Change>& changes, const Note& note) {
  // The server's copy still has what is taken.
  if (std::ranges::any_of(changes, [](const Change& change) { return change.num < 0; })) serverCopyOutdated.save(true);
  std::vector<std::string> fields;
  for (const auto& [className, num] : changes) {
    const auto owned = fiindItemForClassName(className);
    fields.push_back(fmt::format("{},{},{},{}", className, num, owned ? owned->num : 0, owned ? owned->hosei : 0));
  }
  SaveManager::secureSave(note.key, note.value, SG_ITEM);
  runningExchange.save(text::join(fields, ","));
  finishExchange();
}

void ItemBox::finishExchange() {
  const auto fields = text::split(runningExchange.load(), ',');
  for (size_t i = 0; i + 3 < fields.size(); i += 4) {
    const auto number = [&](size_t place) { return numbers::readLong(fields[i + place]).value_or(0); };
    // Some of the changes may have been made before the game was killed.
    if (const auto owned = fiindItemForClassName(fields[i])) {
      // Going back to the noted state makes a repeat harmless. If 5 had already become 3, it
      // returns to 5 and the change of -2 gives 3 again; a raised level isn't raised twice either.
      owned->num = number(2);
      owned->hosei = number(3);
    }
    if (const auto item = ItemBase::create(fields[i], number(1))) addItem(*item);
  }
  // Cleared only after all the changes, so that an interrupted run starts over. An empty record
  // isn't written again.
  if (fields.size() > 1) runningExchange.save("");
}

void ItemBox::deleteItem(std::string_view itemClassName) {
  if (const auto item = fiindItemForClassName(itemClassName)) {
    // The entry stays in the box and in the saved list with a count of 0, which ExistsItem treats
    // as not owned.
    item->num = item->hosei = 0;
    item->saveNum();
  }
}

// Returns the box's own object, so changes to it change the box. Items with a count of 0 are found
// too.
std::shared_ptr<ItemBase> ItemBox::fiindItemForClassName(std::string_view itemClassName) const {
  for (const auto& item : items)
    if (item->className == itemClassName) return item;
  return nullptr;
}

bool ItemBox::ExistsItem(std::string_view itemClassName) const {
  const auto item = fiindItemForClassName(itemClassName);
  return item && item->num > 0;
}
