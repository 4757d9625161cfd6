/*
 * Builds a paged row of equipment buttons and keeps it in step with the equipment slots, which are
 * static members of FieldMenuPopupScript. The template makes the pages once; refreshAll then lists
 * the items, lays out the pages for their number, and fills or clears the buttons that remain. A
 * tap writes the item to its slot and updates the button images of the bar's creator, while a page
 * button changes NowSlotIndex and refreshes. Either afps or fbs must be set between create and
 * refreshAll, which finds the player through them.
 */
#include "action/menu/ActionFieldShortcutButtonsScript.h"

#include "action/ActionFieldPlayerScript.h"
#include "action/ActionStage.h"
#include "action/menu/FieldMenuPopupScript.h"
#include "action/tools/FieldButtonsScript.h"
#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "engine/draw/Canvas.h"
#include "field/objects/GameOver.h"
#include "menu/AudioScript.h"
#include "model/ItemBase.h"

namespace {

using Bar = ActionFieldShortcutButtonsScript;
using Slots = FieldMenuPopupScript;

constexpr int pageCount = 4, buttonsPerPage = 9;
constexpr float buttonSize = 96, pitch = 98;
constexpr const char* iconName = "ShortcutIconImage";

// Centres the row on its middle button: index 4 lies at x = 0, index 0 at -392 and index 8 at 392.
look::Area placeOf(int index) { return {pitch * float(index - buttonsPerPage / 2), 0, buttonSize, buttonSize}; }

/// A pale tile that takes any tint.
Ref<Button> tile(GameObject& page, const std::string& name, int index) {
  const auto object = look::group(page, name, placeOf(index));
  object->add<look::PixelImage>()->sprite = sprites::get("Action/Tools/shortcut");
  return object->add<Button>();
}

// The page buttons share places 0 and 8 with the first and last item buttons, so the page is
// usable only after layOutPages has hidden one of each pair.
Bar::ShortcutButtonSlot buildPage(Bar& bar, int index) {
  Bar::ShortcutButtonSlot page;
  page.parent = look::group(bar, fmt::format("Slot{}", index), {});
  for (int i = 0; i < buttonsPerPage; i++) {
    page.shortcutButtons.push_back(tile(*page.parent, "ShortcutButton", i));
    look::group(page.shortcutButtons.back(), iconName, {0, 0, 80, 80})->add<look::PixelImage>();
  }
  const auto pageButton = [&](const char* name, int place, const char* icon, int target) {
    const auto button = tile(*page.parent, name, place);
    button->get<Image>()->color = palette::slate;
    look::icon(button, "Icon", {}, icon);
    button->listen(bar, [&bar, target] { bar.PushSlotButton(target); });
    return button;
  };
  page.slotPrevButton = pageButton("SlotPrevButton", 0, "arrow-left", index - 1);
  page.slotNextButton = pageButton("SlotNextButton", buttonsPerPage - 1, "arrow-right", index + 1);
  return page;
}

const DefineTemplate bar("FieldCommon/SoubiShortcut", [](GameObject& root) {
  root.setSize({canvas::width, buttonSize});
  root.add<Anchor>()->top = 135;
  const auto script = root.add<Bar>();
  for (int i = 0; i < pageCount; i++) script->shortcutButtonSlots.push_back(buildPage(*script, i));
});

void clear(Button& button) {
  button.clearListeners();
  button.interactable = false;
  button.get<Image>()->color = {0.5f, 0.5f, 0.5f, 0.25f};
  button.object().setName("ShortcutButton");
  button.object().child(iconName)->setActive(false);
}

}  // namespace

Ref<Bar> Bar::create() {
  auto board = World::find("PlayingBoad");
  if (!board) board = World::find("Boad");
  if (!board || actionHooks.isEditMode()) return {};
  const auto object = CommonFunc::createPrefab(board, "FieldCommon/SoubiShortcut");
  // First, so that popups and transitions are drawn over it.
  object->setSiblingIndex(0);
  return object->get<Bar>();
}

void Bar::StaticRefresh() {
  if (const auto found = World::any<Bar>()) guarded(*found, "refreshAll", [&] { found->refreshAll(); });
}

int Bar::sousaType() const { return afps ? Slots::SousaTypeYokoAction : Slots::SousaTypeField; }

// A user stage shows TempItemList as it is. Elsewhere the list is what the player carries plus the
// basic items, cut down to what works with the current controls.
std::vector<Bar::Item> Bar::listedItems() const {
  std::vector<Item> items = Slots::TempItemList;
  if (!gameOver::isPlayerStage()) {
    items = Slots::carriedItems();
    Slots::addBasicItems(items, afps ? *afps : *fbs->fc);
    Slots::keepUsable(items, sousaType());
  }
  std::erase_if(items, [](const Item& item) { return item->shortcutHide; });
  // Puts red (1) before yellow (2). The sort has to be stable to keep the order that keepUsable
  // gave within each type.
  std::ranges::stable_sort(items, {}, &ItemBase::actionItemType);
  return items;
}

std::vector<Ref<Button>> Bar::layOutPages(int itemCount) {
  std::vector<Ref<Button>> itemButtons;
  for (int index = 0; const ShortcutButtonSlot& page : shortcutButtonSlots) {
    const bool hasPrevious = index > 0;
    // A page needs a next button only if the items don't fit with it as the last page. Page 0
    // holds 9 items alone but 8 beside a next button, and pages 0 and 1 together hold 8 + 8 = 16,
    // so page 1 leads on from 17 items. Four pages hold at most 8 + 7 + 7 + 8 = 30.
    const bool hasNext = itemCount > (buttonsPerPage - 2) * index + buttonsPerPage && index + 1 < pageCount;
    // Pulls the open page back when the list has shrunk. With 10 items and NowSlotIndex 2, page 1
    // has no next page and sets it to 1, before its own setActive below compares the two.
    if (!hasNext) NowSlotIndex = std::min(NowSlotIndex, index);
    page.slotPrevButton->object().setActive(hasPrevious);
    page.slotNextButton->object().setActive(hasNext);
    page.shortcutButtons.front()->object().setActive(!hasPrevious);
    page.shortcutButtons.back()->object().setActive(!hasNext);
    page.parent->setActive(index++ == NowSlotIndex);
    // The bools count as 0 or 1 here, which leaves out exactly the item buttons that a page button
    // covers.
    itemButtons.insert(itemButtons.end(), page.shortcutButtons.begin() + hasPrevious,
                       page.shortcutButtons.end() - hasNext);
  }
  return itemButtons;
}

void Bar::refreshAll() {
  const auto items = listedItems();
  const auto buttons = layOutPages(int(items.size()));
  // Walks the buttons, not the items, so spare buttons are cleared and items beyond the last
  // button are not shown.
  for (size_t i = 0; i < buttons.size(); i++) i < items.size() ? fill(*buttons[i], items[i]) : clear(*buttons[i]);
}

void Bar::fill(Button& button, const Item& item) {
  using CommonFunc::getFloatColorFor255;
  const auto icon = button.object().child(iconName);
  icon->setActive(true);
  icon->get<Image>()->sprite = CommonFunc::getSprite(item->getImagePath());
  button.object().setName("Shortcut_" + item->className);
  button.interactable = true;
  // The buttons are reused at each refresh, so the old listener must go or a tap would also equip
  // the earlier item.
  button.clearListeners();

  const bool isRed = item->actionItemType == Slots::red;
  const Item& equipped = Slots::slot(sousaType(), item->actionItemType);
  Color& color = button.get<Image>()->color;
  // Compares class names, because the lists hold newly created items that are not the same objects
  // as those in the slots. The equipped item gets the strong colour and no listener.
  if (equipped && equipped->className == item->className) {
    color = isRed ? getFloatColorFor255(255, 70, 50) : getFloatColorFor255(255, 255, 100);
  } else {
    color = (isRed ? getFloatColorFor255(255, 170, 170) : getFloatColorFor255(255, 255, 190)).withAlpha(0.55f);
    button.listen(*this, [this, item] { equip(item); });
  }
}

void Bar::equip(const Item& item) {
  // In side view a slot can't be changed while its own button is held down.
  if (afps && (item->actionItemType == Slots::red ? afps->pushingJumpButton : afps->pushingAttackButton)) return;
  AudioScript::startSE_denshiketteion2();
  Slots::slot(sousaType(), item->actionItemType) = item;
  afps ? afps->updateButtonImage() : fbs->updateButtonImage();
}

void Bar::PushSlotButton(int slotIndex) {
  AudioScript::startSE_denshiketteion3();
  NowSlotIndex = slotIndex;
  refreshAll();
}
