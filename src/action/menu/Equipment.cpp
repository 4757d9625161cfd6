// The equipment slots and their defaults.
#include "action/menu/FieldMenuPopupScript.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "field/FieldControl.h"
#include "field/objects/GameOver.h"
#include "model/ItemBase.h"
#include "model/ItemBox.h"

namespace {

using Item = FieldMenuPopupScript::Item;
// The empty items are real items that stand for "nothing equipped", so that a slot need not be
// null.
constexpr const char *normalJump = "Item00027", *barrier = "Item00028";
constexpr const char *emptyYellow = "Item00037", *emptyRed = "Item00038";

// The character and story mode that the slots were last set for. refreshCheck resets the slots
// when either differs.
PlayerChipType lastPct = PlayerChipType::NULL_CHIP;
CommonStatus::StoryMode lastItemAsStoryMode = CommonStatus::StoryMode::Unknown;

const char* defaultAttackClass(PlayerChipType chipType) {
  using enum PlayerChipType;
  static const std::map<PlayerChipType, const char*> classes = {
      {SHI, "Item20002"}, {GIKO, "Item20003"}, {SYOBON, "Item20004"}, {OWATA, "Item20001"}, {YOUKANMAN, "Item00029"}};
  const auto found = classes.find(chipType);
  return found == classes.end() ? "Item00020" : found->second;
}

// Leaves a slot alone if it already holds something, so a choice made earlier in a user stage
// survives another refreshCheck.
void fillIfEmpty(Item& slot, const char* className) {
  if (!slot) slot = ItemBase::create(className, 1);
}

}  // namespace

Item FieldMenuPopupScript::GetDefaultAttackItem(const FieldControl& fieldControl) {
  return GetDefaultAttackItem(fieldControl.playerChip);
}

// Also records the character in lastPct, so a call from elsewhere, such as addBasicItems, affects
// what refreshCheck sees as a change.
Item FieldMenuPopupScript::GetDefaultAttackItem(PlayerChipType chipType) {
  lastPct = chipType;
  return ItemBase::create(defaultAttackClass(chipType), 1);
}

void FieldMenuPopupScript::refreshCheck(const FieldControl& fieldControl) {
  const auto mode = CommonStatus::getStoryMode();
  if (gameOver::isPlayerStage()) {
    fillIfEmpty(selectItemRed, emptyRed);
    fillIfEmpty(selectItemRedField, emptyRed);
    fillIfEmpty(selectItemYellow, emptyYellow);
    fillIfEmpty(selectItemYellowField, emptyYellow);
  } else {
    // While character and mode stay the same, the player's own choice is kept. A change of either
    // one replaces all four slots, both for side view and for the field.
    if (lastPct != fieldControl.playerChip || lastItemAsStoryMode != mode) {
      selectItemRed = ItemBase::create(normalJump, 1);
      selectItemYellow = GetDefaultAttackItem(fieldControl);
      selectItemRedField = ItemBase::create(barrier, 1);
      selectItemYellowField = GetDefaultAttackItem(fieldControl);
    }
    CommonStatus::FieldMenuNullSelectItemResetForStory();
  }
  lastItemAsStoryMode = mode;
}

// Only an item found in TempItemList may be equipped; otherwise the slot gets the empty item of
// its colour. The two field slots are left as they are.
void FieldMenuPopupScript::InitStartItem_FieldCustom(const FieldControl& player) {
  const auto isHeld = [](const std::string& className) {
    return std::ranges::any_of(TempItemList, [&](const Item& item) { return item->className == className; });
  };
  const Item attack = GetDefaultAttackItem(player);
  selectItemYellow = isHeld(attack->className) ? attack : ItemBase::create(emptyYellow, 1);
  selectItemRed = ItemBase::create(isHeld(normalJump) ? normalJump : emptyRed, 1);
}

// Returns a reference into the shared slots, so callers equip an item by assigning to the result.
// Any type other than red means yellow, and any control other than SousaTypeField means side view.
Item& FieldMenuPopupScript::slot(int sousaType, int actionItemType) {
  if (sousaType == SousaTypeField) return actionItemType == red ? selectItemRedField : selectItemYellowField;
  return actionItemType == red ? selectItemRed : selectItemYellow;
}

// Outside user stages, a story mode other than Bouken yields an empty list, and callers then have
// only the basic items.
std::vector<Item> FieldMenuPopupScript::carriedItems() {
  std::vector<Item> items;
  if (gameOver::isPlayerStage()) {
    items = TempItemList;
  } else if (CommonStatus::getStoryMode() != CommonStatus::StoryMode::Bouken) {
    return items;
  } else if (CommonStatus::itemBox) {
    items = CommonStatus::itemBox->items;
  } else {
    // A field that was opened without a player.
    for (const char* className : {"Item00019", "Item00024", "Item00029", "Item00031", "Item00032", "Item00039"})
      items.push_back(ItemBase::create(className, 1));
  }
  // Applies to each of the sources above: used-up items and those that belong to neither button
  // are dropped.
  std::erase_if(items, [](const Item& item) {
    return item->num <= 0 || (item->actionItemType != red && item->actionItemType != yellow);
  });
  return items;
}

// The caller must make sure that this is no user stage, since nothing is checked here.
void FieldMenuPopupScript::addBasicItems(std::vector<Item>& items, const FieldControl& player) {
  constexpr const char *despair = "Item00026", *sword = "Item00022";
  items.push_back(GetDefaultAttackItem(player));
  for (const char* className : {normalJump, barrier, despair, sword}) items.push_back(ItemBase::create(className, 1));
}

void FieldMenuPopupScript::keepUsable(std::vector<Item>& items, int sousaType) {
  std::erase_if(items, [=](const Item& item) {
    return sousaType == SousaTypeField ? item->fieldNotUse : item->yokoActionNotUse;
  });
  // Stable, so items of equal order stay as they were listed, with carried ones ahead of the basic
  // ones appended after them.
  std::ranges::stable_sort(items, {}, &ItemBase::actionItemOrder);
}
