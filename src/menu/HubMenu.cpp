/*
 * Lays out a menu from two strips, the host's card above and a column of entries below. The
 * constructor makes both, and add() then appends rows to the column.
 */
#include "menu/HubMenu.h"

HubMenu::HubMenu(look::Parent parent, const Host& host, float entriesHeight, float rowHeight) : rowHeight_(rowHeight) {
  const auto [top, bottom] = look::strips(parent, {0, entriesHeight});
  addHost(top, host);
  entries_ = look::column(bottom, "Entries", {0, 0, top->size().x, entriesHeight}, spacing);
}

void HubMenu::addHost(look::Parent parent, const Host& host) {
  const Vec2 size = parent.object->size();
  const auto card = look::creatureCard(parent, "Host", {0, 0, size.x, size.y}, "", host.element);
  // His feet are on the shadow that the card paints.
  const float side = std::min(size.y * 0.9f - 110, 460.0f), y = side / 2 - size.y * 0.4f;
  // On a card 600 high, side is 430 and y is -25. The picture's lower edge is thus at -240, and
  // the balloon's point is at its upper edge, 190.
  look::picture(card, "HostImage", {0, y, side * 1.4f, side}, host.picture);
  look::balloon(card, "Greeting", {0, y + side / 2}, host.greeting);
}

Ref<Button> HubMenu::add(const std::string& name, const look::RowContent& content) {
  const auto entry = look::row(entries_, name, content, rowHeight_);
  look::icon(entry, "Arrow", {entries_->size().x / 2 - 56, 0}, "arrow-right");
  return entry;
}
