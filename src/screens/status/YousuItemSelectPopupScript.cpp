#include "screens/status/YousuItemSelectPopupScript.h"

#include "core/CommonFunc.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TallPopup.h"

void YousuItemSelectPopupScript::started() { updateList(); }

void YousuItemSelectPopupScript::updateList() {
  const auto items = screens::listedItems([](const ItemBase& item) {
    return item.itemType == ITEM_TYPE_SYOUHI &&
           (item.syouhiType == SYOUHI_TYPE_KAIHUKU || item.syouhiType == SYOUHI_TYPE_CHARA_USE);
  });
  list->show(items.size(), [this, items](GameObject& row, int index) {
    const auto item = items.at(size_t(index));
    row.child("ItemSelectImage")->get<Image>()->sprite = CommonFunc::getSprite(item->getImagePath());
    screens::textOf(row, "ItemSelectNameText")->text = item->name + "　x" + std::to_string(item->num);
    screens::textOf(row, "ItemSelectSetsumeiText")->text = item->setsumei;
    screens::buttonOf(row, "ItemSelectRecordButton")->setListener([this, item] { pushItemSelectButton(*item); });
  });
}

void YousuItemSelectPopupScript::pushItemSelectButton(ItemBase& item) {
  if (!CommonFunc::singleTouchCheck()) return;
  item.use(chara.get(), [self = Ref(this)] {
    if (self) self->itemUseEndAct();
  });
}

void YousuItemSelectPopupScript::itemUseEndAct() {
  updateList();
  ycis->ysts->updateStatusText();
}

void YousuItemSelectPopupScript::puchCancelButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Modoru1();
  object().destroy();
}

namespace {

const DefineTemplate popup("Yousu/ItemSelectPopup", [](GameObject& root) {
  const float more = tallExtra();
  const auto window = look::popup(root, "ItemSelectWindow", {0, 0, 880, 1240 + more}, "アイテムを使う");
  const auto script = root.add<YousuItemSelectPopupScript>();
  script->list = lists::recycling(window, "ItemSelectList", {0, 50, 820, 1030 + more}, "Yousu/ItemSelectRecord",
                                  "ここで使えるアイテムを持っていません。");
  screens::backButton(window, "CancelButton", {0, -540 - more / 2, 420, 100}, "とじる")
      ->listen(script.get(), &YousuItemSelectPopupScript::puchCancelButton);
});

const DefineTemplate record("Yousu/ItemSelectRecord", [](GameObject& root) {
  look::asPlate(root, {820, 160});
  look::plate(root, "Slot", {-335, 0, 120, 120}, look::Skin::Field);
  look::picture(root, "ItemSelectImage", {-335, 0, 100, 100}, "");
  look::text(root, "ItemSelectNameText", {-10, 40, 490, 50}, "", look::Type::Heading)->size = 34;
  look::text(root, "ItemSelectSetsumeiText", {-10, -28, 490, 80}, "", look::Type::Small)->rise = Rise::Top;
  look::button(root, "ItemSelectRecordButton", {320, 0, 150, 110}, "使う", look::Skin::Primary);
});

}  // namespace
