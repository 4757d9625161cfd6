/*
 * Decides whether a creature may wear an item, hands the item over from its former holder, and
 * draws its drops. soubiItem asks about class, race and cost before it changes an owner; the first
 * refusal picks the message. dropItemCheck stands apart and puts what it draws into the item box.
 */
#include "core/status/Battle.h"
#include "core/status/Possessions.h"
#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "model/CharaBase.h"
#include "model/ItemBox.h"
#include "model/ModelHooks.h"

// A creature's equipment and drops.

bool CharaBase::soubiItem(ItemBase* beforeItem, ItemBase& item) {
  const char* refusal = !checkSoubiableForChara(item)  ? "このキャラクターは装備できないアイテムです"
                        : !checkSoubiableForRace(item) ? "この種族は装備できないアイテムです"
                        : !checkCost(beforeItem, item) ? "コストオーバーのため、装備できません！"
                                                       : nullptr;
  if (refusal) {
    screen::message(refusal);
    return false;
  }
  if (const auto holder = item.owner.lock()) item.deleteOwnerAndSave(*holder);
  if (beforeItem)
    item.replaceOwnerAndSave(*this, *beforeItem);
  else
    item.saveOwner(*this);
  return true;
}

bool CharaBase::checkSoubiableForChara(ItemBase& item) {
  const auto& allowed = item.soubiOnlyClassNames;
  if (allowed.size() == 0) return true;
  if (std::find(allowed.begin(), allowed.end(), className) == allowed.end()) return false;
  item.soubiOnlyCustom(*this);
  return true;
}

bool CharaBase::checkSoubiableForRace(const ItemBase& item) const {
  const auto& allowed = item.soubiOnlyRaces;
  return allowed.size() == 0 || std::find(allowed.begin(), allowed.end(), race) != allowed.end();
}

// The worn items still include `beforeItem`, so its cost comes off: 30 worn, 10 replaced and 15
// new make 35. Reaching the limit exactly is allowed.
bool CharaBase::checkCost(const ItemBase* beforeItem, const ItemBase& item) {
  return getItemsCost() + item.cost - (beforeItem ? beforeItem->cost : 0) <= CommonStatus::getItemCostMax(*this);
}

int CharaBase::getItemsCost() const {
  int result = 0;
  for (const auto& item : items) result += item->cost;
  return result;
}

// Ends only if deleteOwnerAndSave takes the item out of `items`. The copied pointer keeps the item
// alive while its entry goes.
void CharaBase::allSoubiHazusu() {
  while (!items.empty()) std::shared_ptr(items.front())->deleteOwnerAndSave(*this);
}

std::shared_ptr<ItemBase> CharaBase::dropItemCheck() {
  if (beforeHiUseSkill && !beforeHiUseSkill->itemDropable) return nullptr;
  const int drawn = random::range(1, dropItemParMax);
  // A chance of 20 passes for draws 1 to 20 and fails from 21.
  if (numbers::percentOf(float(dropItemPar), float(CommonStatus::getDropParBounus())) < drawn) return nullptr;
  std::shared_ptr<ItemBase> item;
  const bool isAdded = guarded(std::string(className), "drop", [&] {
    item = itemDrop.getItem();
    if (item && CommonStatus::itemBox) CommonStatus::itemBox->addItem(*item);
  });
  return isAdded ? item : nullptr;
}
