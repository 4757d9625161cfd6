/*
 * Writes an owned item as `name:value` parts under its class name and reads them back. Saving sets
 * the text in the item's group first and then saves the group. The holder is written as a class
 * name, so loading has to look it up among the creatures and link both sides in `attach`. A bad
 * number throws in `apply` and ends the reading; secureLoadForItemData logs and reports it.
 */
#include "core/status/Possessions.h"
#include "engine/Engine.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/CharaBox.h"
#include "save/SaveDataBase.h"
#include "save/SaveHooks.h"
#include "save/SaveManager.h"

// The records of owned items.

namespace {

bool hasStore(int group) { return save::isItem(group) && save::findGroup(group); }

int64_t number(const std::string& text) {
  const auto value = numbers::readLong(text);
  if (!value) throw std::invalid_argument("not a number: " + text);
  return *value;
}

/// Gives the item back to its holder. If the creatures load later, the creature box repeats this.
void attach(ItemBase& item, const std::string& holder) {
  if (!CommonStatus::charaBox) return;
  for (const auto& chara : CommonStatus::charaBox->charas) {
    if (chara->className != holder) continue;
    // The link may already have been made; adding the item again would list it twice.
    for (const auto& held : chara->items)
      if (held->className == item.className) return;
    // shared_from_this throws unless a shared_ptr already owns the item.
    chara->items.push_back(item.shared_from_this());
    // A weak link back, so that creature and item don't keep each other alive.
    item.owner = chara;
    chara->enhNoHpAndHpNonLimit();
    return;
  }
}

void apply(ItemBase& item, const std::string& name, const std::string& value) {
  if (name == "num") {
    // Read before the flag is set, so a bad number doesn't count as loaded.
    item.num = number(value);
    item.numLoadComplete = true;
  } else if (name == "hosei") {
    item.hosei = number(value);
    item.hoseiLoadComplete = true;
  } else if (name == "owner") {
    attach(item, value);
  } else if (name == "addSkillPP" && item.addSkill) {
    const auto uses = numbers::readInt(value);
    if (!uses) throw std::invalid_argument("not a number: " + value);
    item.addSkill->pp = *uses;
  }
}

}  // namespace

void SaveManager::secureSaveForItemData(ItemBase& item) {
  if (saveHooks.isOnlineBattle()) return log::info("オンライン対戦のためセーブしませんでした。");
  if (!item.isMine) return log::info("所有物でないためセーブされませんでした。");
  std::string text = "playerId:" + saveHooks.playerId() + ",className:" + item.className +
                     ",num:" + std::to_string(item.num) + ",hosei:" + std::to_string(item.hosei);
  // The part is left out when nobody holds the item or the holder is gone; loading then attaches
  // it to nobody.
  if (const auto holder = item.owner.lock()) text += ",owner:" + holder->className;
  if (item.addSkill) text += ",addSkillPP:" + std::to_string(item.addSkill->pp);
  secureSaveForItemData(item.className, text, item);
  saveExecForItem(&item, -1);
}

void SaveManager::secureSaveForItemData(const std::string& key, const std::string& value, ItemBase& item) {
  if (hasStore(item.saveGroup)) return setRecord(key, value, item.saveGroup);
  // The message leaves out the player id.
  const size_t id = value.find("playerId:"), end = value.find(',', std::min(id, value.size()));
  // `playerId:7,num:3` is shown as `num:3`. A text that starts otherwise is shown whole, and an id
  // without a comma after it gives an empty text.
  const std::string shown = id != 0 ? value : end == std::string::npos ? "" : value.substr(end + 1);
  report("アイテムデータのセーブに失敗しました　" + key + " " + shown);
}

// `group` counts only when `item` is null; the message then has no name to show.
void SaveManager::saveExecForItem(ItemBase* item, int group) {
  if (item) group = item->saveGroup;
  if (hasStore(group))
    store(group).Save();
  else
    report("アイテムデータのセーブに失敗しました。アイテム名：" + (item ? std::string(item->name) : ""));
}

// Acts on the store of the whole group, not on the record of this item alone.
void SaveManager::clearSaveDataForItem(ItemBase& item) {
  if (hasStore(item.saveGroup))
    store(item.saveGroup).Clear();
  else
    report("アイテムデータのクリアに失敗しました。アイテム名：" + item.name);
}

void SaveManager::secureLoadForItemData(ItemBase& item) {
  if (!item.isMine) return log::info("所有物でないためロードされませんでした。");
  if (!hasStore(item.saveGroup)) return report("アイテムデータのロードに失敗しました　アイテム名:" + item.name);
  try {
    const std::string text = loadRecord(item.className, item.saveGroup);
    // An empty record leaves the item as it is, with both load flags untouched.
    if (text.empty()) return;
    for (const auto& part : text::split(text, ',')) {
      const auto [name, value] = splitPart(part);
      if (value.empty())
        log::info("dataSplit[1] == null or empty!!!");
      else
        apply(item, name, value);
    }
  } catch (const SaveException&) {
    throw;  // the record may be sound; going on with defaults would overwrite it
  } catch (const std::exception& error) {
    log::error("{}: {}", std::string_view(item.className), error.what());
    report("アイテムデータのロードに失敗しました。制作者に報告をお願いします。アイテム名：" + item.name);
  }
}
