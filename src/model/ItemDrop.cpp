/*
 * Draws a dropped item by weight from a fixed row and the entries added later, which `entries`
 * joins for the draw and for both lists of names.
 */
#include "model/ItemDrop.h"

#include "engine/Numbers.h"
#include "model/ItemBase.h"

std::vector<ItemDrop::Entry> ItemDrop::entries() const {
  std::vector<Entry> result(row_);
  result.insert(result.end(), added_.begin(), added_.end());
  return result;
}

void ItemDrop::addItem(const ItemBase& item, int freq) {
  // A weight of 0 or less is ignored.
  if (freq > 0) added_.push_back({item.className, freq});
}

bool ItemDrop::existsDrop() const { return row_.size() != 0 || !added_.empty(); }

std::vector<std::string> ItemDrop::getItemClassNames() const {
  std::vector<std::string> result;
  for (const Entry& entry : entries()) result.insert(result.end(), size_t(entry.freq), entry.itemClassName);
  return result;
}

std::vector<std::string> ItemDrop::getItemNames() const {
  std::vector<std::string> result;
  // A kind that can't be created is left out, so this list can be shorter than that of the class
  // names.
  for (const Entry& entry : entries())
    if (const auto item = ItemBase::create(entry.itemClassName, 1))
      result.insert(result.end(), size_t(entry.freq), item->name);
  return result;
}

std::shared_ptr<ItemBase> ItemDrop::getItem() const {
  const auto all = entries();
  int whole = 0;
  for (const Entry& entry : all) whole += entry.freq;
  // With weights 3 and 1, `drawn` is 0 to 3: 0, 1 and 2 fall below zero at the first entry, 3 at
  // the second.
  int drawn = engine::random::range(0, whole);
  for (const Entry& entry : all)
    if ((drawn -= entry.freq) < 0) return ItemBase::create(entry.itemClassName, 1);
  return nullptr;
}
