/*
 * Edits the filter that the creature lists share. The template builds the window and hands its
 * inputs and element images to the script; created() fills the race choices, and started()
 * restores the name and looks for the open list. Element taps write to CharaListBase::filterEles
 * at once, while pushOKButton() stores name and race and refreshes the list. The close button does
 * neither.
 */
#include "screens/creatures/CharaFilterPopupScript.h"

#include "core/CommonFunc.h"
#include "core/look/Elements.h"
#include "menu/AudioScript.h"
#include "screens/creatures/CharaListBase.h"

void CharaFilterPopupScript::created() {
  // These texts are both the visible options and the stored values. passesFilter() compares them
  // with a creature's race and treats the first and the last two specially, so a changed wording
  // must be changed there too.
  static const std::vector<std::string> races = {"全種族", "タビー族",   "しぃ族",   "ギコ族",   "モララー族",
                                                 "兄者族", "母者族",     "ソフト族", "ブーン族", "やきう民",
                                                 "ハゲ族", "さいたま族", "ドクオ族", "メロン族", "てぃむぽっぽ族",
                                                 "食べ物", "野生動物"};
  const auto stored = std::ranges::find(races, filterRace);
  raceDropDown->setOptions(races);
  // An empty or unknown stored race selects entry 0, which means all races.
  raceDropDown->setValue(stored == races.end() ? 0 : int(stored - races.begin()));
}

void CharaFilterPopupScript::started() {
  tavilonNameInputField->setText(filterName);
  // Without a list in the scene list_ stays unset, and OK then only stores the values.
  if (const auto list = World::find("CharaList")) list_ = list->get<CharaListBase>();
  updateButtons();
}

void CharaFilterPopupScript::updateButtons() {
  // The index in `buttons` doubles as the element number. That holds because the template adds the
  // images in element order and ELE_NONE counts as 0.
  for (size_t element = 0; element < buttons.size(); element++) {
    const bool isOn = std::ranges::count(CharaListBase::filterEles, int(element)) > 0;
    const float alpha = isOn ? 1 : 0.25f;
    const GameObject& button = buttons[element]->object();
    buttons[element]->color.a = alpha;
    button.child("Icon")->get<Image>()->color.a = alpha;
    button.child("Text")->get<Text>()->color = isOn ? palette::paper : palette::slate;
  }
}

void CharaFilterPopupScript::pushEleFilterButton(int eleIndex) {
  if (!CommonFunc::singleTouchCheck()) return;
  // erase() returns how many entries it removed. Zero means that the element was off, so it is
  // switched on; this way a tap never enters it twice.
  if (std::erase(CharaListBase::filterEles, eleIndex) == 0) CharaListBase::filterEles.push_back(eleIndex);
  updateButtons();
}

void CharaFilterPopupScript::pushAllOnButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  // This clears the stored name and race too. The input and the dropdown keep what they show, and
  // OK stores that again.
  CharaListBase::initFilterEles();
  updateButtons();
}

void CharaFilterPopupScript::pushAllOffButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  // With no element left, passesFilter() rejects every creature and the list shows its empty hint
  // after a refresh.
  CharaListBase::filterEles.clear();
  updateButtons();
}

void CharaFilterPopupScript::pushOKButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  // Name and race must be stored before updateList(), which reads them while filtering.
  filterName = tavilonNameInputField->text();
  filterRace = raceDropDown->options().at(size_t(raceDropDown->value()));
  if (list_) list_->updateList();
  popup->destroy();
}

void CharaFilterPopupScript::pushCloseButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Modoru1();
  popup->destroy();
}

namespace {

using Script = CharaFilterPopupScript;

const DefineTemplate filter("Temochi/CharaFilterPopup", [](GameObject& root) {
  const auto window = look::popup(root, "FilterWindow", {0, 0, 860, 1140}, "しぼりこみ");
  const auto script = root.add<Script>();
  script->popup = root;
  look::closeButton(window)->listen(script.get(), &Script::pushCloseButton);

  look::text(window, "NameLabel", {-320, 420, 120, 60}, "名前", look::Type::Heading);
  script->tavilonNameInputField = look::search(window, "NameInput", {70, 420, 620, 100}, "名前の一部");
  look::text(window, "RaceLabel", {-320, 300, 120, 60}, "種族", look::Type::Heading);
  script->raceDropDown = look::dropdown(window, "RaceDropDown", {70, 300, 620, 100}, {});

  look::text(window, "ElementLabel", {-320, 160, 120, 60}, "属性", look::Type::Heading);
  look::button(window, "AllOnButton", {0, 160, 240, 84}, "すべてON")->listen(script.get(), &Script::pushAllOnButton);
  look::button(window, "AllOffButton", {260, 160, 240, 84}, "すべてOFF")
      ->listen(script.get(), &Script::pushAllOffButton);
  for (int element = ELE_NONE; element <= ELE_DENSETSU; element++) {
    // Three columns, filled row by row: element 4 gets column 4 % 3 - 1 = 0 and row 4 / 3 = 1, so
    // x is 0 and y is 50 - 110 = -60.
    const look::Area area{float(element % 3 - 1) * 260, 50 - float(element / 3) * 110, 240, 100};
    const auto button = look::button(window, fmt::format("Ele{}", element), area, look::elementName(element),
                                     look::Skin::Primary, fmt::format("element{}", element));
    button->listen(script, [script, element] { script->pushEleFilterButton(element); });
    script->buttons.push_back(button->get<Image>());
  }
  look::button(window, "OKButton", {0, -460, 420, 110}, "OK", look::Skin::Primary)
      ->listen(script.get(), &Script::pushOKButton);
});

}  // namespace
