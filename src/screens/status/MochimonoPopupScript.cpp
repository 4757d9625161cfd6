/*
 * Lets the player see and change what a creature holds in its three slots. The main popup builds a
 * row per slot; a row can take its item off or open a chooser, which lists the owned equipment of
 * that slot's type. Choosing equips the item, closes the chooser and rebuilds the rows behind it.
 * The slot index, the creature and the item now in the slot are handed down from popup to row to
 * chooser to candidate. Where the cost of a creature is fixed for the moment, changes that touch
 * it are refused with a popup.
 */
#include "screens/status/MochimonoPopupScript.h"

#include "core/CommonFunc.h"
#include "core/look/NeedsReading.h"
#include "core/status/Battle.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TallPopup.h"
#include "menu/TojiruPopupScript.h"
#include "model/ModelHooks.h"
#include "screens/status/YousuCharaImageScript.h"

namespace {

// The position in this table is the slot index that rows and the chooser carry, so the order
// decides which type a slot accepts.
constexpr struct {
  const char* label;
  int mochimonoType;
} slots[] = {{"武器", MOCHIMONOTYPE_BUKI}, {"防具", MOCHIMONOTYPE_BOUGU}, {"アイテム", MOCHIMONOTYPE_OTHER}};

// Equipment shows its bonus text only if the bonus isn't 0; other items show their count, such as
// "x3".
std::string nameOf(const ItemBase& item) {
  if (item.itemType != ITEM_TYPE_MOCHIMONO) return item.name + " x" + std::to_string(item.num);
  return item.name + (item.hosei != 0 ? item.getHoseiText() : "");
}

std::string descriptionOf(const ItemBase& item) {
  if (item.itemType != ITEM_TYPE_MOCHIMONO) return item.setsumei;
  return item.setsumei + "\n<color=yellow>" + item.getListSetsumei() + "</color>";
}

/// Shows the refusal when the item changes its holder's cost and that is forbidden now.
bool refusesCostChange(const std::shared_ptr<ItemBase>& item, const char* refusal) {
  // An empty slot and an item of cost 0 pass at all times. Other items are refused only while
  // noCostChange is set.
  if (!item || item->charaCost == 0 || !YousuCharaImageScript::noCostChange) return false;
  TojiruPopupScript::create(refusal);
  return true;
}

// Expects the equipment popup to be open, since its lookup isn't checked. The status window is
// optional.
void refreshScreens() {
  World::find("MochimonoPopup")->get<MochimonoPopupScript>()->updateList();
  if (const auto status = World::find("StatusWindow")) status->get<YousuStatusTextScript>()->updateStatusText();
}

}  // namespace

// The three slots

Ref<MochimonoPopupScript> MochimonoPopupScript::open(const std::shared_ptr<CharaBase>& chara) {
  const auto popup = screens::openPopup("Yousu/MochimonoPopup")->get<MochimonoPopupScript>();
  // Handed over after the popup is created, but before started, which throws if no creature is
  // set.
  popup->chara = chara;
  popup->titleText->text = chara->name + "の持ち物";
  return popup;
}

void MochimonoPopupScript::started() {
  if (!chara) throw std::logic_error("no creature is chosen");
  updateList();
}

void MochimonoPopupScript::updateCostText() {
  // The total is that of the items the creature holds now, so this has to run again after each
  // change; updateList does so first.
  const int total = chara->getItemsCost(), limit = CommonStatus::getItemCostMax(*chara);
  costText->text = fmt::format("総コスト {}/{}", total, limit);
  costBar->setValue(CommonFunc::getValueForBar(total, limit));
}

void MochimonoPopupScript::updateList() {
  updateCostText();
  CommonFunc::DestroyChildren(list);
  // The hook may be unset, in which case the list is built without that refresh.
  if (modelHooks.refreshItemList) modelHooks.refreshItemList();
  for (int index = 0; index < int(std::size(slots)); index++) {
    const auto row = Templates::create("Yousu/MochimonoRecord", list)->get<MochimonoRecordScript>();
    row->object().setName(fmt::format("MochimonoRecord{}", index));
    row->chara = chara;
    row->index = index;
    // Null for an empty slot, which the row shows as such and passes on to the chooser as
    // beforeItem.
    row->putItem = screens::heldItem(*chara, slots[index].mochimonoType);
    row->updateRecord();
  }
}

void MochimonoPopupScript::pushCloseButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Modoru1();
  object().destroy();
}

// Fills a freshly made row. Another player's creature gets no buttons. For an empty slot the
// function stops after switching to the "Empty" text, and name and description keep the blank text
// of the template; this works because updateList makes new rows instead of refilling old ones.
void MochimonoRecordScript::updateRecord() {
  const GameObject& row = object();
  screens::textOf(row, "MochimonoTypeText")->text = slots[index].label;
  row.child("MochimonoSelectButton")->setActive(chara->isMine);
  row.child("MochimonoHazusuButton")->setActive(chara->isMine);
  row.child("Empty")->setActive(!putItem);
  row.child("MochimonoImage")->setActive(bool(putItem));
  if (!putItem) return;
  row.child("MochimonoImage")->get<Image>()->sprite = CommonFunc::getSprite(putItem->getImagePath());
  screens::textOf(row, "MochimonoName")->text = nameOf(*putItem);
  screens::textOf(row, "MochimonoSetsumei")->text = descriptionOf(*putItem);
}

void MochimonoRecordScript::mochimonoSelectButtonPush() {
  if (!CommonFunc::singleTouchCheck() || !screens::checkChangeable(*chara)) return;
  AudioScript::startSE_Select1();
  const auto chooser = screens::openPopup("Yousu/MochimonoSelectPopup")->get<MochimonoSelectPopupScript>();
  // The chooser's started throws without a creature and builds its list from the index, so these
  // fields have to be set before it runs.
  chooser->chara = chara;
  chooser->mochimonoRecordIndex = index;
  chooser->beforeItem = putItem;
}

void MochimonoRecordScript::mochimonoHazusuButtonPush() {
  // The remove button is also there on an empty slot, so a tap without an item ends here in
  // silence.
  if (!CommonFunc::singleTouchCheck() || !screens::checkChangeable(*chara) || !putItem) return;
  if (refusesCostChange(putItem, "冒険中はキャラコストが変わる装備をはずせません(´・ω・｀)")) return;
  AudioScript::startSE_Submit1();
  // The item loses its owner before the refresh, because the rebuilt rows and the cost are read
  // from the creature.
  putItem->deleteOwnerAndSave(*chara);
  refreshScreens();
}

// The chooser

void MochimonoSelectPopupScript::started() {
  if (!chara) throw std::logic_error("no creature is chosen");
  updateList();
}

void MochimonoSelectPopupScript::updateList() {
  const int kind = slots[mochimonoRecordIndex].mochimonoType;
  // Items are matched by type alone. What the creature can't wear or afford stays in the list, and
  // the candidate's button says why.
  const auto items = screens::listedItems(
      [kind](const ItemBase& item) { return item.itemType == ITEM_TYPE_MOCHIMONO && item.mochimonoType == kind; });
  // The callback holds its own copy of the items, so the rows can be filled whenever the list asks
  // for them. It sets each field of the record every time, so that a row used for a second item
  // keeps nothing of the first.
  list->show(items.size(), [this, items](GameObject& row, int index) {
    const auto record = row.get<MochimonoSelectRecordScript>();
    record->chara = chara;
    record->beforeItem = beforeItem;
    record->item = items.at(size_t(index));
    record->updateRecord();
  });
}

void MochimonoSelectPopupScript::puchCancelButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Modoru1();
  object().destroy();
}

// Words, size and colour are set together, so a button that is filled again has no leftovers from
// its earlier state.
void MochimonoSelectRecordScript::showButton(const char* words, float size, Color color) {
  mochimonoSelectButtonText->text = words;
  mochimonoSelectButtonText->size = size;
  mochimonoSelectButton->get<Image>()->color = color;
}

void MochimonoSelectRecordScript::updateRecord() {
  using CommonFunc::getFloatColorFor255;
  // The owner is a weak reference: if the creature no longer exists, the item counts as free.
  const auto owner = item->owner.lock();
  mochimonoSelectImage->sprite = CommonFunc::getSprite(item->getImagePath());
  mochimonoNameText->text = nameOf(*item) + (owner ? "\n<color=red>装備中：" + owner->name + "</color>" : "");
  mochimonoSetsumeiText->text = descriptionOf(*item);

  // The order decides which reason is shown. An item that is both unsuitable and too expensive
  // reads as unsuitable, and one worn by somebody else is offered for transfer only after it has
  // passed both tests. The cost test gets the item now in the slot as well, since that one would
  // make room.
  if (!chara->checkSoubiableForRace(*item) || !chara->checkSoubiableForChara(*item))
    showButton("装備不可", 30, getFloatColorFor255(120, 50, 50));
  else if (!chara->checkCost(beforeItem.get(), *item))
    showButton("コスト\n不足", 30, getFloatColorFor255(140, 140, 140));
  else if (owner)
    showButton(owner == chara ? "装備中" : "付替", 36, getFloatColorFor255(220, 110, 20));
  else
    showButton("装備", 36, Color());
}

void MochimonoSelectRecordScript::pushSelectButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  // Both sides of the swap are checked. While costs are fixed, replacing an item of cost 3 by one
  // of cost 0 passes this line but is refused by the next.
  if (refusesCostChange(item, "冒険中はキャラコストが変わる装備をつけられません(´・ω・｀)")) return;
  if (refusesCostChange(beforeItem, "冒険中はキャラコストが変わる装備をかえられません(´・ω・｀)")) return;
  AudioScript::startSE_Submit1();
  // If the item can't be equipped, the chooser stays open and nothing is refreshed.
  if (!chara->soubiItem(beforeItem.get(), *item)) return;
  object().getUpwards<MochimonoSelectPopupScript>()->object().destroy();
  refreshScreens();
}

// Layout

namespace {

using look::Skin;
using look::Type;

// The plate is made first and so lies under the picture. The given name is what the code above
// uses to find the picture.
Ref<Image> addItemPicture(GameObject& row, const char* name, float y) {
  look::plate(row, "Slot", {-335, y, 120, 120}, Skin::Field);
  return look::picture(row, name, {-335, y, 100, 100}, "");
}

Ref<Text> addDescription(GameObject& row, const char* name, look::Area area) {
  const auto text = look::text(row, name, area, "", Type::Small);
  // Descriptions vary in length, so they start at the top of their area and grow downwards.
  text->rise = Rise::Top;
  return text;
}

const DefineTemplate popup("Yousu/MochimonoPopup", [](GameObject& root) {
  const auto window = look::popup(root, "Popup", {0, 0, 880, 1300}, "そうび");
  window->object().add<look::NeedsReading>();
  const auto frame = look::group(window, "Frame", {0, 0, 880, 1300});
  const auto script = root.add<MochimonoPopupScript>();
  script->titleText = look::text(frame, "MochimonoTitle", {0, 560, 800, 60}, "", Type::Heading, Align::Center);
  script->costText = look::text(frame, "CostText", {-260, 494, 280, 50}, "");
  script->costBar = look::bar(frame, "CostGauge", {150, 494, 500, 26}, look::Gauge::Exp, 0);
  script->list = look::column(frame, "MochimonoList", {0, -22, 820, 950}, 10);
  screens::backButton(frame, "CloseButton", {0, -570, 420, 100}, "とじる")
      ->listen(script.get(), &MochimonoPopupScript::pushCloseButton);
});

// MochimonoRecordScript has no references to these parts; updateRecord finds them by name, so a
// part renamed here has to be renamed there as well.
const DefineTemplate slot("Yousu/MochimonoRecord", [](GameObject& root) {
  look::asPlate(root, {820, 310});
  const auto script = root.add<MochimonoRecordScript>();
  look::text(root, "MochimonoTypeText", {-335, 74, 130, 44}, "", Type::Small, Align::Center)->color = palette::gold;
  addItemPicture(root, "MochimonoImage", -14);
  look::text(root, "Empty", {-10, 0, 490, 60}, "何も持っていない", Type::Body, Align::Center)->color = palette::mist;
  look::text(root, "MochimonoName", {-10, 84, 490, 54}, "", Type::Heading)->size = 34;
  addDescription(root, "MochimonoSetsumei", {-10, -46, 490, 196});
  look::button(root, "MochimonoSelectButton", {320, 56, 150, 100}, "えらぶ", Skin::Primary)
      ->listen(script.get(), &MochimonoRecordScript::mochimonoSelectButtonPush);
  look::button(root, "MochimonoHazusuButton", {320, -56, 150, 100}, "はずす")
      ->listen(script.get(), &MochimonoRecordScript::mochimonoHazusuButtonPush);
});

const DefineTemplate chooser("Yousu/MochimonoSelectPopup", [](GameObject& root) {
  // The extra height goes to the window and the list in full, but the button moves by half, since
  // positions count from the centre. With 200 more, the window is 1600 high, the list 1390, and
  // the button sits at -720.
  const float more = tallExtra();
  const auto window = look::popup(root, "MochimonoSelectWindow", {0, 0, 880, 1400 + more}, "そうびをえらぶ");
  window->object().add<look::NeedsReading>();
  const auto script = root.add<MochimonoSelectPopupScript>();
  script->list = lists::recycling(window, "MochimonoSelectList", {0, 50, 820, 1190 + more},
                                  "Yousu/MochimonoSelectRecord", "ここにつけられる装備を持っていません。");
  screens::backButton(window, "CancelButton", {0, -620 - more / 2, 420, 100}, "やめる")
      ->listen(script.get(), &MochimonoSelectPopupScript::puchCancelButton);
});

const DefineTemplate candidate("Yousu/MochimonoSelectRecord", [](GameObject& root) {
  look::asPlate(root, {820, 260});
  const auto script = root.add<MochimonoSelectRecordScript>();
  script->mochimonoSelectImage = addItemPicture(root, "MochimonoImage", 56);
  script->mochimonoNameText = look::text(root, "MochimonoName", {-15, 56, 480, 110}, "", Type::Heading);
  script->mochimonoNameText->size = 34;
  // The name text holds up to two lines, the name and the wearer. Without wrapping, a long name
  // can't push the wearer down.
  script->mochimonoNameText->wraps = false;
  script->mochimonoSetsumeiText = addDescription(root, "MochimonoSetsumei", {0, -66, 780, 112});
  script->mochimonoSelectButton = look::button(root, "SoubiButton", {315, 56, 160, 110}, "装備", Skin::Primary);
  script->mochimonoSelectButtonText = screens::textOf(script->mochimonoSelectButton->object(), "Text");
  script->mochimonoSelectButton->listen(script.get(), &MochimonoSelectRecordScript::pushSelectButton);
});

}  // namespace
