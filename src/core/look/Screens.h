#pragma once

#include "core/look/Primitives.h"
#include "engine/ui/Button.h"

namespace look {

/// What every menu screen stands on: "Canvas" with a dimmed view, and on it "Boad", which carries all the rest.
struct Screen {
  Ref<GameObject> canvas, board;
  /// Beneath the board, where the bottom bar stays while the board slides; popups on the board cover it.
  Ref<GameObject> under;
  /// The free part of the board, between the header and the bottom bar.
  Ref<GameObject> body;
};
struct ScreenOptions {
  std::string title{};
  std::string scenery = "menu";  // of assets/art/scenery.txt
  bool hasBack = false;          // "BackButton" in the header
  bool hasBottomBar = false;     // keeps room for it
};
Screen screen(const ScreenOptions& options);

/// A painted view that fills what it is on, dimmed so that one can read on it.
Ref<Image> scenery(Parent parent, const std::string& scenery, float dim = 0.5f);

struct BarItem {
  std::string name{}, icon{}, words{};
};
/// The bar at the bottom, which slides in; `chosen` is where one is.
Ref<GameObject> bottomBar(Parent parent, const std::string& name, const std::vector<BarItem>& items, int chosen = 0);
void chooseInBar(const Ref<GameObject>& bar, int chosen);

/// Covers the canvas in a few steps, as the old machines did, and then calls back; uncovers it.
void fadeOut(std::function<void()> then = {}, float seconds = 0.4f);
void fadeIn(float seconds = 0.4f);

}  // namespace look
