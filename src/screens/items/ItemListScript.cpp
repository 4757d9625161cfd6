/*
 * Shows the owned items one kind at a time and lets the player use or equip them. A table of
 * filters drives the tabs: a push stores the tab's number, and the update finds its filter, picks
 * the low or high rows and fills them. Using or equipping may open a creature picker, whose
 * closing action removes it and updates the list again. That update finds the list by its object
 * name, so pickers and item callbacks need no reference to it.
 */
#include "screens/items/ItemListScript.h"

#include "core/CommonFunc.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBase.h"
#include "screens/creatures/BoukenSelectCharaListScript.h"
#include "screens/items/ItemScreen.h"
#include "screens/status/MochimonoPopupScript.h"

namespace {

using List = ItemListScript;

// One tab: its number, its button and the rule for the items it keeps.
struct Filter {
  int typeNum;
  const char *button, *words;
  int itemType;
  /// The kind of equipment, or the move slot of a cartridge.
  int subType;
  const char* emptyWords;

  // The second number counts just for equipment and cartridges; for other kinds it is ignored. The
  // tab "ROM 3" has 2 there, because move slots count from 0.
  bool keeps(const ItemBase& item) const {
    if (item.itemType != itemType) return false;
    if (itemType == ITEM_TYPE_MOCHIMONO) return item.mochimonoType == subType;
    return itemType != ITEM_TYPE_ROM || item.replaceSkillIndex == subType;
  }
};

constexpr Filter filters[] = {
    {List::FILTER_TYPE_MATERIAL, "TypeMaterial", "材料", ITEM_TYPE_MATERIAL, 0,
     "材料を持っていません\n野生のタビロンが落とすよ（ ・∀・）"},
    {List::FILTER_TYPE_SYOUHI, "TypeKaihuku", "消費", ITEM_TYPE_SYOUHI, 0, "消費アイテムを持っていません"},
    {List::FILTER_TYPE_MOCHIMONO_BUKI, "TypeMochimono1", "武器", ITEM_TYPE_MOCHIMONO, MOCHIMONOTYPE_BUKI,
     "武器を持っていません"},
    {List::FILTER_TYPE_MOCHIMONO_BOUGU, "TypeMochimono2", "防具", ITEM_TYPE_MOCHIMONO, MOCHIMONOTYPE_BOUGU,
     "防具を持っていません"},
    {List::FILTER_TYPE_MOCHIMONO_OTHER, "TypeMochimono3", "アクセ", ITEM_TYPE_MOCHIMONO, MOCHIMONOTYPE_OTHER,
     "アクセを持っていません"},
    {List::FILTER_TYPE_ROM_1, "TypeRom1", "ROM 1", ITEM_TYPE_ROM, 0, "1つめの技のS-ROMを持っていません"},
    {List::FILTER_TYPE_ROM_2, "TypeRom2", "ROM 2", ITEM_TYPE_ROM, 1, "2つめの技のS-ROMを持っていません"},
    {List::FILTER_TYPE_ROM_3, "TypeRom3", "ROM 3", ITEM_TYPE_ROM, 2, "3つめの技のS-ROMを持っていません"},
    {List::FILTER_TYPE_ROM_4, "TypeRom4", "ROM 4", ITEM_TYPE_ROM, 3, "4つめの技のS-ROMを持っていません"},
    {List::FILTER_TYPE_SONOTA, "TypeSonota", "その他", ITEM_TYPE_NONE, 0, "だいじなものはまだありません"},
};

// Gives null for a number without a tab, such as 5; the update then hides both lists.
const Filter* findFilter(int typeNum) {
  const auto found = std::ranges::find(filters, typeNum, &Filter::typeNum);
  return found == std::end(filters) ? nullptr : found;
}

std::string titleOf(const ItemBase& item) {
  if (item.itemType == ITEM_TYPE_ROM) return item.getRomGaiyouText();
  // Equipment shows its correction instead of a count, and nothing extra when the correction is 0.
  if (item.itemType == ITEM_TYPE_MOCHIMONO) return item.name + (item.hosei != 0 ? item.getHoseiText() : "");
  return itemScreen::nameAndCount(item);
}

std::string descriptionOf(const ItemBase& item) {
  if (item.itemType == ITEM_TYPE_ROM) return item.getRomSetsumeiText();
  if (item.itemType != ITEM_TYPE_MOCHIMONO) return item.setsumei;
  // The item refers to its owner weakly, so the line naming the wearer disappears when there is
  // none.
  const auto owner = item.owner.lock();
  return item.setsumei + "\n" + item.getListSetsumei() +
         (owner ? "\n<color=red>装備中：" + owner->name + "</color>" : "");
}

/// A creature picker whose `closeAct` removes it and updates the item list.
Ref<BoukenSelectCharaListScript> openPicker() {
  const Ref<BoukenSelectCharaListScript> picker = BoukenSelectCharaListScript::open();
  // Captures the popup and checks it when called, since it may have been removed by then. The list
  // is updated in either case.
  picker->closeAct = [popup = picker->charaSelectPopup] {
    if (popup) popup->destroy();
    ItemListScript::refresh();
  };
  return picker;
}

/// False when the creature can't take the item; the player has been told why.
bool equip(CharaBase& chara, ItemBase& item) {
  // The item of the same kind that the creature already holds makes way for the new one, so the
  // cost check gets both.
  const auto replaced = screens::heldItem(chara, item.mochimonoType);
  if (chara.checkCost(replaced.get(), item)) return chara.soubiItem(replaced.get(), item);
  // Opens the creature's belongings, so that the player can make room at once.
  MochimonoPopupScript::open(chara.shared_from_this());
  TojiruPopupScript::create("コスト不足です\n持ち物を整理しましょう");
  return false;
}

}  // namespace

// The list

void ItemListScript::started() {
  screens::afterSaveCheck(*this, [this] {
    // The filter is static and would otherwise keep the tab of an earlier visit.
    fiileterType = FILTER_TYPE_MATERIAL;
    updateList();
  });
}

void ItemListScript::refresh() {
  // The name must match the object built in the scene. Where there is no such object, nothing
  // happens, so this can serve as a callback anywhere.
  const auto object = World::find("ItemList");
  if (const auto list = object ? object->get<ItemListScript>() : nullptr) list->updateList();
}

void ItemListScript::updateList() {
  const Filter* filter = findFilter(fiileterType);
  // False without a filter too, so neither list is active in that case.
  const bool isHigh = filter && (filter->itemType == ITEM_TYPE_MOCHIMONO || filter->itemType == ITEM_TYPE_ROM);
  lists::markChosen(filterButtons, filter ? filter->button : "");
  lowRows->object().setActive(filter && !isHigh);
  highRows->object().setActive(isHigh);
  if (!filter) return;
  const auto rows = isHigh ? highRows : lowRows;
  // The fill function below keeps its own copy of these items, so rows filled later still match
  // the same indices.
  auto items = screens::listedItems([filter](const ItemBase& item) { return filter->keeps(item); });
  // Materials are ordered by class name as text; the other kinds keep the order in which they were
  // listed.
  if (filter->itemType == ITEM_TYPE_MATERIAL)
    std::ranges::sort(items, {}, [](const Item& item) { return std::string_view(item->className); });
  rows->emptyHint->text = filter->emptyWords;
  rows->show(
      items.size(), [this, items](GameObject& row, int index) { fillRow(row, items.at(size_t(index))); }, fiileterType);
}

void ItemListScript::fillRow(GameObject& row, const Item& item) {
  const bool isUsable = item->itemType == ITEM_TYPE_SYOUHI, hasDetails = item->itemType == ITEM_TYPE_NONE;
  const bool isEquipment = item->itemType == ITEM_TYPE_MOCHIMONO, isHeld = !item->owner.expired();
  // The text leaves room for a button only where one is shown; materials and cartridges use the
  // full width.
  itemScreen::fillRecord(row, *item, titleOf(*item), descriptionOf(*item), isUsable || hasDetails || isEquipment);

  // Sets visibility, skin and words on every fill, since a reused row still carries those of its
  // previous item.
  const auto show = [&row](const char* name, bool isShown, const char* words, bool isPrimary) {
    const auto button = screens::buttonOf(row, name);
    button->object().setActive(isShown);
    button->get<look::Plate>()->skin = isPrimary ? look::Skin::Primary : look::Skin::Normal;
    screens::textOf(button->object(), "Text")->text = words;
    return button;
  };
  // Both buttons lie in the same place. An item has one type, so at most one of them is visible.
  show("UseButton", isUsable || hasDetails, isUsable ? "使う" : "詳細", isUsable)->setListener([this, item] {
    useButtonPush(item);
  });
  // Equipment that is worn keeps its button, but the push then leads to the wearer's belongings.
  show("SoubiButton", isEquipment, isHeld ? "装備中" : "装備", !isHeld)->setListener([this, item] {
    soubiButtonPush(item);
  });
}

void ItemListScript::pushFilterButton(int typeNum) {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Submit1();
  fiileterType = typeNum;
  updateList();
}

// Using and equipping

void ItemListScript::useButtonPush(const Item& item) {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Submit1();
  const bool isConsumable = item->itemType == ITEM_TYPE_SYOUHI;
  // These items only show their text and nothing is consumed. The next case needs no creature, and
  // the remaining consumables ask for one. Other kinds of items do nothing here.
  if (item->itemType == ITEM_TYPE_NONE || (isConsumable && item->syouhiType == SYOUHI_TYPE_DAMAGE))
    TojiruPopupScript::create(item->popupSetsumei);
  else if (isConsumable && item->syouhiType == SYOUHI_TYPE_EX)
    item->syouhi(nullptr, refresh);
  else if (isConsumable)
    execSyouhi(item);
}

void ItemListScript::execSyouhi(const Item& item) {
  const auto picker = openPicker();
  picker->selectAct = [picker, item](const std::shared_ptr<CharaBase>& chara) {
    // The callback looks at the count after use: from 2 down to 1 the picker stays and is updated
    // for another creature, at 0 it closes.
    item->syouhi(chara.get(), [picker, item] {
      if (!picker) return;
      if (item->num < 1)
        picker->closeAct();
      else
        picker->updateList();
    });
    AudioScript::startSE_Submit1();
  };
}

void ItemListScript::soubiButtonPush(const Item& item) {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Submit1();
  // An item in use isn't taken from its wearer here; the player changes it in the wearer's
  // belongings.
  if (const auto owner = item->owner.lock()) {
    MochimonoPopupScript::open(owner);
    return;
  }
  const auto picker = openPicker();
  // Limits the picker to the creatures and races named by the item.
  picker->filterClassNames.assign(item->soubiOnlyClassNames.begin(), item->soubiOnlyClassNames.end());
  picker->filterRaces.assign(item->soubiOnlyRaces.begin(), item->soubiOnlyRaces.end());
  picker->addViewInfoType = item->mochimonoType;
  picker->selectAct = [picker, item](const std::shared_ptr<CharaBase>& chara) {
    // After a refusal the picker stays open for another choice.
    if (!equip(*chara, *item)) return;
    // Also updates the item list, so the row then shows the item as worn.
    picker->closeAct();
    AudioScript::startSE_Submit1();
  };
}

// The scene

namespace {

// Builds both row templates, which differ only in height and share the object name.
Templates::Builder record(float height) {
  return [height](GameObject& root) {
    root.setName("ItemListRecord");
    itemScreen::asRecord(root, height);
    itemScreen::addRecordButton(root, "UseButton", "使う", look::Skin::Primary);
    itemScreen::addRecordButton(root, "SoubiButton", "装備", look::Skin::Primary);
  };
}
const DefineTemplate highRecord("Item/ItemListRecord", record(196));
const DefineTemplate lowRecord("Item/ItemListRecordLow", record(144));

const DefineScene scene("Item", [] {
  const auto screen = screens::subMenu("アイテム一覧", "forest", "ItemMenu");
  const auto [head, middle] = look::strips(screen.body, {186, 0});
  const auto script = look::anchored(middle, "ItemList", 0, 0, 0, 0)->add<ItemListScript>();
  std::vector<lists::BarButton> buttons;
  // Capturing the filter by reference holds because the table lives as long as the program.
  for (const Filter& filter : filters)
    buttons.push_back({filter.button, filter.words, [script, &filter] { script->pushFilterButton(filter.typeNum); }});
  script->filterButtons = lists::sortBar(head, "FilterButtons", {0, 0, 860, 186}, buttons, 5);
  // The hints are empty here because each update writes the words of the chosen filter.
  script->lowRows = lists::recycling(script, "LowRows", {}, "Item/ItemListRecordLow", "");
  script->highRows = lists::recycling(script, "HighRows", {}, "Item/ItemListRecord", "");
});

}  // namespace
