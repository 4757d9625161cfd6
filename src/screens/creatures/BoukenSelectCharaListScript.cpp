/*
 * Shows the creature picker as a popup built on CharaListBase. open() creates the popup and finds
 * the script below it; the opener then sets restrictions and actions. During a refresh the base
 * class asks isOffered() for each creature that passes the filter and calls completeRow() for each
 * row of the page. Settings changed after the rows are built need another updateList() to show.
 */
#include "screens/creatures/BoukenSelectCharaListScript.h"

#include "core/CommonFunc.h"
#include "core/look/NeedsReading.h"
#include "engine/draw/Canvas.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "screens/status/YousuCharaImageScript.h"

Ref<BoukenSelectCharaListScript> BoukenSelectCharaListScript::open() {
  return screens::openPopup("BoukenSelectChara/CharaSelectPopup")->getBelow<BoukenSelectCharaListScript>();
}

void BoukenSelectCharaListScript::offerStatusScreen() {
  yousuAct = [this](const std::shared_ptr<CharaBase>& chara) {
    AudioScript::startSE_Select1();
    YousuCharaImageScript::open(chara, sortCharas, [self = Ref(this)] {
      // The status screen may still be open when this list is gone, so the callback tests a Ref
      // before it refreshes.
      if (self) self->updateList();
    });
  };
}

void BoukenSelectCharaListScript::pushCancelButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Modoru1();
  charaSelectPopup->destroy();
  if (closeAct) closeAct();
}

// Exclusion wins: a class name in both lists is left out. The name and race limits must both hold,
// and an empty limit lets everything pass.
bool BoukenSelectCharaListScript::isOffered(const CharaBase& chara) const {
  const auto holds = [](const std::vector<std::string>& names, std::string_view name) {
    return std::ranges::find(names, name) != names.end();
  };
  return !holds(NotfilterClassNames, chara.className) &&
         (filterClassNames.empty() || holds(filterClassNames, chara.className)) &&
         (filterRaces.empty() || holds(filterRaces, chara.race));
}

void BoukenSelectCharaListScript::completeRow(GameObject& row, const std::shared_ptr<CharaBase>& chara) {
  if (addViewInfoType != VIEW_INFO_TYPE_NONE)
    if (const auto held = screens::heldItem(*chara, addViewInfoType)) {
      std::string& words = screens::textOf(row, "CharaText")->text;
      // The text ends with a line break when the sort type has no status, as with the level, and
      // the item then has the last line to itself. Otherwise a wide space parts it from the
      // status.
      words += (words.ends_with('\n') ? "" : "　") + fmt::format("<color=red>装備中：{}</color>", held->name);
    }

  // An unset action hides its button. The action is copied into the listener, so setting another
  // one later affects only rows built after that.
  const auto bind = [&](const char* path, const CharaAction& action) {
    const auto button = screens::buttonOf(row, path);
    button->object().setActive(bool(action));
    screens::onTap(button, [action, chara] { action(chara); });
  };
  bind("Buttons/SelectButton", selectAct);
  bind("Buttons/SyousaiButton", yousuAct);
}

namespace {

const DefineTemplate popup("BoukenSelectChara/CharaSelectPopup", [](GameObject& root) {
  const auto window = look::popup(root, "CharaSelectWindow", {0, -20, 880, canvas::size().y - 110}, "なかまをえらぶ");
  window->object().add<look::NeedsReading>();
  const auto picker = CharaListBase::build<BoukenSelectCharaListScript>(look::anchored(window, "Area", 26, 90, 26, 34));
  picker->charaSelectPopup = root;
  look::closeButton(window, "CancelButton")->listen(picker.get(), &BoukenSelectCharaListScript::pushCancelButton);
});

const DefineTemplate record("BoukenSelectChara/CharaRecord", [](GameObject& root) {
  constexpr float width = 150;
  CharaListBase::buildRow(root, width);
  // buildRow() has to come first, because the column's place is reckoned from the row's size. For
  // a row 860 wide the centre is at 430 - 75 - 16 = 339, inside the strip kept free of text.
  const auto buttons = look::column(root, "Buttons", {root.size().x / 2 - width / 2 - 16, 0, width, 180}, 6);
  buttons->get<Stack>()->fits = false;
  buttons->get<Stack>()->along = Stack::Side::Middle;
  look::button(buttons, "SelectButton", {0, 0, width, 90}, "えらぶ", look::Skin::Primary);
  look::button(buttons, "SyousaiButton", {0, 0, width, 78}, "ようす");
});

}  // namespace
