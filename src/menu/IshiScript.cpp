/*
 * Shows the number of stones in a screen's header and lets other code update it without holding a
 * reference.
 */
#include "menu/IshiScript.h"

#include "core/look/Gauges.h"
#include "core/status/Possessions.h"
#include "model/ItemBox.h"

void IshiScript::build(const look::Screen& screen) {
  const auto number = look::counter(screen.board->child("Header"), "IshiNum", {320, -8, 220, 76}, "moon-stone", "");
  GameObject& band = *number->object().parent();
  // refresh() finds the counter by this name, and the script has to sit on the same object.
  band.setName("Ishi");
  band.add<IshiScript>();
}

void IshiScript::refresh() {
  if (const auto counter = World::find("Ishi")) counter->get<IshiScript>()->updateIshiNum();
}

void IshiScript::started() { updateIshiNum(); }

void IshiScript::updateIshiNum() {
  // Without an item box the text stays as it was.
  if (!CommonStatus::itemBox) return;
  object().child("IshiNum")->get<Text>()->text = fmt::format("x{}", CommonStatus::itemBox->getIshiNum());
}
