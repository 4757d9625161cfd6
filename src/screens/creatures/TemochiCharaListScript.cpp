/*
 * Lists the player's creatures and opens the status screen from a button in each row. The base
 * class builds the list and its rows, and this code gives each row's button its creature. A push
 * passes on that creature together with the list's sorted creatures, and the list is updated once
 * the status screen has been closed.
 */
#include "screens/creatures/TemochiCharaListScript.h"

#include "core/CommonFunc.h"
#include "core/status/Possessions.h"
#include "menu/AudioScript.h"
#include "menu/BottomButtonsScript.h"
#include "screens/status/YousuCharaImageScript.h"

void TemochiCharaListScript::frame() {
  // The exchange comes first, so the flag is used up even while there is no creature box, and one
  // closing causes at most one update.
  if (std::exchange(YousuModoruButtonScript::tojita, false) && CommonStatus::charaBox) updateList();
}

void TemochiCharaListScript::completeRow(GameObject& row, const std::shared_ptr<CharaBase>& chara) {
  row.child("YousuButton")->get<TemochiYousuButtonScript>()->chara = chara;
}

void TemochiYousuButtonScript::push() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Select1();
  YousuCharaImageScript::open(chara, object().getUpwards<TemochiCharaListScript>()->sortCharas);
}

namespace {

const DefineScene scene("Temochi", [] {
  const auto screen = look::screen({.title = "なかま", .hasBottomBar = true});
  BottomButtonsScript::build(screen, "Temochi");
  CharaListBase::build<TemochiCharaListScript>(screen.body);
});

const DefineTemplate record("Temochi/CharaRecord", [](GameObject& root) {
  constexpr float width = 150;
  CharaListBase::buildRow(root, width);
  // Keeps 16 free at the right edge: in a row 800 wide the centre is at 400 - 75 - 16 = 309.
  const float x = root.size().x / 2 - width / 2 - 16;
  const auto button = look::button(root, "YousuButton", {x, 0, width, 110}, "ようす", look::Skin::Primary);
  button->listen(button->object().add<TemochiYousuButtonScript>().get(), &TemochiYousuButtonScript::push);
});

}  // namespace
