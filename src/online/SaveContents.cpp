/*
 * Turns a server copy or a backup into checked rows and writes them into the save. read splits the
 * parallel comma lists into creatures and items; a bad entry throws std::invalid_argument, which
 * read turns into an empty result while nothing has been written yet. write then creates and saves
 * the objects from those rows and passes the remaining lists from source on as text, all within
 * one SaveTogether. The objects it made are returned, so that the caller can fill the boxes in
 * memory.
 */
#include "online/SaveContents.h"

#include "catalogue/Catalogue.h"
#include "core/status/Player.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/CharaBase.h"
#include "model/ItemBase.h"
#include "save/CollectFunc.h"
#include "save/EventFunc.h"
#include "save/SaveDataBase.h"
#include "save/SaveManager.h"

namespace {

using List = std::vector<std::string>;

constexpr size_t slotCount = 4;
/// Far more than anyone earns, and small enough to add to.
constexpr int64_t largest = 1'000'000'000'000'000;

// An empty text means no entries, so the lists of an empty box agree with each other at length 0.
List entries(const std::string& list) { return list.empty() ? List() : text::split(list, ','); }

// Entry i of each list belongs to the same creature or item. With the names "A,B" and the levels
// "5", the lengths 2 and 1 differ and the copy is refused, as the values can't be matched to their
// owners.
List entries(const std::string& list, size_t expected) {
  List all = entries(list);
  if (all.size() != expected) throw std::invalid_argument("lists of unequal length");
  return all;
}

// Both limits are allowed values; a text that can't be read as a number is refused like one out of
// range.
int64_t number(const std::string& entry, int64_t min, int64_t max) {
  const auto value = numbers::readLong(entry);
  if (!value || *value < min || *value > max) throw std::invalid_argument("bad number " + entry);
  return *value;
}

template <class Row>
void checkClass(const std::string& className) {
  if (!catalogue::findRow<Row>(className)) throw std::invalid_argument("unknown class " + className);
}

template <class Row>
List classNames(const std::string& list) {
  List names = entries(list);
  for (const auto& name : names) checkClass<Row>(name);
  return names;
}

std::vector<SaveContents::Creature> readCreatures(const UserDataTable& copy) {
  const List names = classNames<CharaRow>(copy.chara_class_names);
  const List lvs = entries(copy.chara_lvs, names.size());
  const List hoseis = entries(copy.chara_hoseis, names.size());
  const List repSkills = entries(copy.chara_rep_skills, names.size());
  std::vector<SaveContents::Creature> charas;
  for (size_t i = 0; i < names.size(); i++) {
    List slots = text::split(repSkills[i], '/');
    // Slots beyond the fourth are dropped and missing ones are not added. Empty texts stay in the
    // list, because the position of a move is its slot.
    slots.resize(std::min(slots.size(), slotCount));
    for (const auto& move : slots)
      if (!move.empty()) checkClass<SkillRow>(move);
    charas.push_back({names[i], number(lvs[i], 1, CharaBase::LV_MAX), number(hoseis[i], 0, largest), slots});
  }
  return charas;
}

std::vector<SaveContents::Item> readItems(const UserDataTable& copy) {
  const List names = classNames<ItemRow>(copy.item_class_names);
  const List nums = entries(copy.item_nums, names.size());
  const List hoseis = entries(copy.item_hoseis, names.size());
  std::vector<SaveContents::Item> items;
  // Zero is a valid count; summary in ServerCopy also sends it in place of a negative one.
  for (size_t i = 0; i < names.size(); i++)
    items.push_back({names[i], number(nums[i], 0, largest), number(hoseis[i], 0, largest)});
  return items;
}

void checkEventGroups(const std::string& flags) {
  constexpr std::string_view prefix = "eventGroups=";
  // Flags may be separated by slashes or commas, so both are brought to commas first. Only entries
  // like "eventGroups=12" are checked: 12 must be an event and a known group.
  for (const auto& entry : entries(text::replaced(flags, "/", ","))) {
    if (!entry.starts_with(prefix)) continue;
    const int group = int(number(entry.substr(prefix.size()), 0, INT32_MAX));
    if (!save::isEvent(group) || !save::findGroup(group)) throw std::invalid_argument("unknown " + entry);
  }
}

std::shared_ptr<CharaBase> writeCreature(const SaveContents::Creature& stored) {
  const auto chara = CharaBase::create(stored.className, stored.lv, stored.hosei);
  chara->isMine = true;
  // The index is passed on as the slot, so an empty text leaves a gap and later moves keep their
  // places.
  for (size_t slot = 0; slot < stored.repSkills.size(); slot++)
    if (!stored.repSkills[slot].empty()) SaveManager::loadReplaceSkill(stored.repSkills[slot], int(slot), *chara);
  chara->save();
  return chara;
}

std::shared_ptr<ItemBase> writeItem(const SaveContents::Item& stored) {
  // The count of 1 is only a start; the stored one, which may be 0, replaces it before saveNum.
  const auto item = ItemBase::create(stored.className, 1);
  item->isMine = true;
  item->num = stored.num;
  item->hosei = stored.hosei;
  item->enh();
  item->saveNum();
  return item;
}

SaveContents::Owned writeAll(const SaveContents& contents) {
  const UserDataTable& source = contents.source;
  SaveContents::Owned owned;
  CommonStatus::saveSureRyoku(source.sure_ryoku);
  for (const auto& chara : contents.charas) owned.charas.push_back(writeCreature(chara));
  CollectFunc::writeAll(source.chara_class_names, "charaClassNames", SG_CHARABOX);
  for (const auto& item : contents.items) owned.items.push_back(writeItem(item));
  CollectFunc::writeAll(source.item_class_names, "items", SG_ITEM);
  // An empty list leaves the saved dex as it is. ServerCopy::summary produces one when it fails to
  // read the dex, and such a copy must not wipe the entries here.
  if (!source.zukan_found_charas.empty()) CollectFunc::writeAll(source.zukan_found_charas, "FoundCharas", SG_COLLECT);
  if (!source.zukan_collected_charas.empty())
    CollectFunc::writeAll(source.zukan_collected_charas, "CollectedCharas", SG_COLLECT);
  EventFunc::writeAllEventKeys(source.event_flg);
  CollectFunc::writeAll(source.found_warp_gate_ids, "foundWarpGateIds", SG_WARP_GATE_DATA);
  CollectFunc::writeAll(source.syougou_class_names, "syougouClassNames", SG_SYOUGOU_DATA);
  return owned;
}

}  // namespace

std::optional<SaveContents> SaveContents::read(const UserDataTable& copy) {
  // Only the std::invalid_argument of the checks becomes an empty result; other exceptions go on
  // to the caller.
  try {
    if (copy.sure_ryoku < 0 || copy.sure_ryoku > largest) throw std::invalid_argument("bad thread power");
    checkEventGroups(copy.event_flg);
    return SaveContents{copy, readCreatures(copy), readItems(copy)};
  } catch (const std::invalid_argument& error) {
    log::warning("a copy of the save can't be used: {}", error.what());
    return {};
  }
}

SaveContents::Owned SaveContents::write() const {
  Owned owned;
  // owned is filled inside the callback, so this relies on SaveTogether running it before it
  // returns.
  SaveDataBase::SaveTogether([&] { owned = writeAll(*this); });
  return owned;
}
