#pragma once

// The widget kit from which all screens are built:
//
//   const DefineScene scene("Item", [] {
//     const auto screen = look::screen({.title = "アイテム", .hasBack = true, .hasBottomBar = true});
//     const auto [head, middle] = look::strips(screen.body, {100, 0});
//     const auto use = look::button(head, "UseButton", {0, 0, 420, 100}, "使う", look::Skin::Primary);
//     use->listen([] { look::notice("つかった！"); });
//     const auto rows = look::list(middle, "ItemList");
//     Templates::create("Item/ItemListRecord", rows);
//   });
//   const DefineTemplate record("Item/ItemListRecord", [](GameObject& root) {
//     look::asPlate(root, {860, 130});
//     look::picture(root, "ItemImage", {-360, 0, 100, 100}, "Item/消費/愛");
//     look::text(root, "ItemText", {60, 0, 700, 60}, "愛 x2", look::Type::Heading);
//   });
//
// `drive` shows it: "scene Item", "shot item.png"; and "check" finds words that don't fit and buttons that overlap.

#include "core/look/Controls.h"
#include "core/look/Gauges.h"
#include "core/look/Popups.h"
#include "core/look/Primitives.h"
#include "core/look/Screens.h"
#include "core/look/Widgets.h"
