/*
 * Runs the equipment popup: two lists, red and yellow, whose icons put items into the static slots
 * that the whole process shares. open creates the popup, makes sure the slots are filled, and lets
 * init build one FieldMenu per list. A tap on an icon goes to pushItemIcon, which writes the slot,
 * then moves the cursor and changes the slot picture. That picture's object carries the item's
 * class name, which the help button hands on to the help popup. Closing goes through FieldPause,
 * which calls endAct.
 */
#include "action/menu/FieldMenuPopupScript.h"

#include "action/menu/FieldMenuHelpPopupScript.h"
#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "field/FieldControl.h"
#include "field/FieldPause.h"
#include "field/objects/GameOver.h"
#include "menu/AudioScript.h"
#include "model/ItemBase.h"

namespace {

using Popup = FieldMenuPopupScript;

constexpr float listWidth = 520, gap = 8;

struct Panel {
  Ref<GameObject> list;
  Ref<Image> image;
  Ref<Button> help;
};

// The slot picture is created as "SlotImage", but refreshHelpImageIcon renames it to the class of
// the equipped item.
Panel buildPanel(look::Parent window, const std::string& colour, float y, const std::string& title, Color tint) {
  const auto panel = look::plate(window, colour + "Panel", {0, y, 790, 420});
  look::text(panel, "Title", {-275, 160, 210, 60}, title, look::Type::Heading, Align::Center);
  const auto slot = look::group(panel, "Slot", {-275, 25, 192, 192})->add<look::PixelImage>();
  slot->sprite = sprites::get("Action/Tools/shortcut");
  slot->color = tint;
  return {look::column(panel, "List" + colour, {120, 0, listWidth, 380}, gap),
          look::group(slot, "SlotImage", {0, 0, 144, 144})->add<look::PixelImage>(),
          look::button(panel, colour + "HelpButton", {-275, -140, 200, 100}, "説明", look::Skin::Normal, "question")};
}

const DefineTemplate popup("FieldMenu/FieldMenuPopup", [](GameObject& root) {
  const auto script = root.add<Popup>();
  const auto window = look::popup(root, "Frame", {0, 0, 860, 1200}, "そうび");
  look::closeButton(window)->listen(script.get(), &Popup::pushCloseButton);
  const Panel red = buildPanel(window, "Red", 320, "赤ボタン", palette::coral);
  const Panel yellow = buildPanel(window, "Yellow", -120, "黄ボタン", palette::butter);
  script->listObjRed = red.list;
  script->listObjYellow = yellow.list;
  script->RedHelpImage = red.image;
  script->YellowHelpImage = yellow.image;
  red.help->listen(script.get(), &Popup::pushRedHelpButton);
  yellow.help->listen(script.get(), &Popup::pushYellowHelpButton);
  script->text = look::text(window, "Text", {0, -455, 760, 190}, "アイコンをタップして\nボタンに装備しよう");
});

const DefineTemplate row("FieldMenu/MenuItemRecord", [](GameObject& root) {
  const auto stack = root.add<Stack>();
  stack->isAcross = true;
  stack->fits = false;
  stack->spacing = gap;
});

// updateList finds the child by the name "Image" to set its size and sprite, so the two must
// agree.
const DefineTemplate icon("FieldMenu/MenuItem", [](GameObject& root) {
  const auto ground = root.add<look::PixelImage>();
  ground->sprite = sprites::get("Action/Tools/shortcut");
  ground->color = palette::slate;
  root.add<Button>();
  look::group(root, "Image", {})->add<look::PixelImage>();
});

const DefineTemplate cursor("FieldMenu/Cursor", [](GameObject& root) {
  root.add<look::PixelImage>()->sprite = sprites::get("Action/Tools/cursor");
});

}  // namespace

bool Popup::open(FieldControl& fc, int sousaType, std::function<void()> endAct) {
  const auto board = World::find("Boad");
  if (!board || !fieldCanBegin()) return false;
  AudioScript::startSE_denshiketteion4();
  const auto script = CommonFunc::createPrefab(board, "FieldMenu/FieldMenuPopup")->get<Popup>();
  // The order matters: this fills the slots, which init reads without a null check, and init also
  // needs sousaType to choose between the side-view and field slots.
  script->ManualConstractor(fc);
  script->sousaType = sousaType;
  script->endAct = std::move(endAct);
  script->init();
  // endAct hangs on the pause and not on the close button, so it runs whenever the pause reports
  // its closing. It may be empty.
  script->object().add<FieldPause>()->onClose = [script] {
    if (script->endAct) script->endAct();
  };
  return true;
}

void Popup::ManualConstractor(FieldControl& fieldControl) {
  fc = fieldControl;
  initSelectItems(fieldControl);
}

void Popup::init() {
  // With any other kind of control the popup stays open without lists.
  if (sousaType != SousaTypeYokoAction && sousaType != SousaTypeField) return;
  // Held by pointer because the icon listeners keep the address of their FieldMenu, which must not
  // move when the vector grows.
  menus_.push_back(std::make_unique<FieldMenu>(*this, listObjRed, red, sousaType));
  menus_.push_back(std::make_unique<FieldMenu>(*this, listObjYellow, yellow, sousaType));
  for (const auto& menu : menus_) {
    menu->updateList();
    menu->updateCursor();
  }
}

void Popup::pushCloseButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_denshiketteion5();
  // Closes through the pause instead of destroying the popup directly, so that onClose and with it
  // endAct are reached.
  get<FieldPause>()->close();
}

void Popup::openHelp(const Image& slotImage) {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Button1();
  const auto help = CommonFunc::createPrefab(object(), "FieldMenu/FieldMenuHelpPopup");
  help->get<FieldMenuHelpPopupScript>()->openFrame(slotImage.object().name());
}

// One list

std::vector<FieldMenu::Item> FieldMenu::listedItems() const {
  std::vector<Item> items = Popup::carriedItems();
  // In a user stage the player has only what carriedItems returns, so the basic items are left
  // out.
  if (!gameOver::isPlayerStage()) Popup::addBasicItems(items, *fmps.fc);
  std::erase_if(items, [this](const Item& item) { return item->actionItemType != actionItemType; });
  Popup::keepUsable(items, sousaType);
  return items;
}

void FieldMenu::updateList() {
  CommonFunc::DestroyChildren(listObj);
  icons.clear();
  const auto items = listedItems();
  // The list is 380 high. Twelve icons of 120 make three rows, 3 * 120 + 2 * 8 = 376, but a
  // thirteenth would start a fourth. At 80 with five in a row, four rows take 344 and hold 20
  // items.
  const bool isCrowded = items.size() >= 13;
  const int perRow = isCrowded ? 5 : 4;
  const float size = isCrowded ? 80 : 120;
  // The cursor rests on the first icon where the slot's item is not listed.
  selectItemIndex = 0;
  Ref<GameObject> row;
  for (int index = 0; const Item& item : items) {
    // Index 0 always starts a row, so row is set before the first icon is put into it.
    if (index % perRow == 0) {
      row = CommonFunc::createPrefab(listObj, "FieldMenu/MenuItemRecord");
      // The last gap is taken off: 4 * 128 - 8 = 504, or 5 * 88 - 8 = 432, both within the list's
      // width of 520.
      row->setSize({float(perRow) * (size + gap) - gap, size});
    }
    const auto icon = icons.emplace_back(CommonFunc::createPrefab(row, "FieldMenu/MenuItem"));
    icon->setName("MenuItem_" + item->className);
    icon->setSize({size, size});
    icon->child("Image")->setSize({size * 0.8f, size * 0.8f});
    icon->child("Image")->get<Image>()->sprite = CommonFunc::getSprite(item->getImagePath());
    icon->get<Button>()->listen(fmps, [this, item, index] { pushItemIcon(item, index); });
    // Matches by class, as the listed items are newly made objects. If a class is listed twice,
    // the later icon gets the cursor.
    if (item->className == getSelectItem()->className) selectItemIndex = index;
    index++;
  }
  refreshHelpImageIcon();
}

FieldMenu::Item FieldMenu::getSelectItem() const { return Popup::slot(sousaType, actionItemType); }

void FieldMenu::setSelectItem(const Item& item) {
  // The item's type equals that of this list, since listedItems has filtered by it, so the refresh
  // below reads the same slot.
  Popup::slot(sousaType, item->actionItemType) = item;
  refreshHelpImageIcon();
}

void FieldMenu::refreshHelpImageIcon() {
  const Item item = getSelectItem();
  Image& image = *(actionItemType == Popup::red ? fmps.RedHelpImage : fmps.YellowHelpImage);
  image.sprite = CommonFunc::getSprite(item->getImagePath());
  image.object().setName(item->className);
}

void FieldMenu::updateCursor() {
  if (icons.empty()) return;
  // Takes the cursor off the previous icon first, as both indices may name the same icon. On the
  // first call there is none to remove.
  if (const auto old = icons.at(size_t(beforeItemIndex))->child("Cursor")) old->destroy();
  const auto& icon = icons.at(size_t(selectItemIndex));
  CommonFunc::createPrefab(icon, "FieldMenu/Cursor")->setSize(icon->size());
  beforeItemIndex = selectItemIndex;
}

void FieldMenu::pushItemIcon(const Item& item, int selectIndex) {
  // The index alone isn't enough: when the equipped item is not listed, the cursor rests on icon
  // 0, and a tap there must still equip that icon's item.
  const bool isEquipped = selectIndex == beforeItemIndex && item->className == getSelectItem()->className;
  if (!CommonFunc::singleTouchCheck() || isEquipped) return;
  setSelectItem(item);
  selectItemIndex = selectIndex;
  fmps.text->text = item->name + "\n<color=yellow>" + item->setsumei + "</color>";
  updateCursor();
  AudioScript::startSE_denshiketteion2();
}
