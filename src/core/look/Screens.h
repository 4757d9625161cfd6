#pragma once

#include "core/look/Primitives.h"
#include "engine/ui/Button.h"

namespace look {

/// The skeleton of a menu scene: "Canvas" with a dimmed backdrop, and on it "Boad", the parent of everything else.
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

/// A backdrop that fills its parent, dimmed for legibility.
Ref<Image> scenery(Parent parent, const std::string& scenery, float dim = 0.5f);

struct BarItem {
  std::string name{}, icon{}, words{};
};
/// The bottom navigation bar, which slides in; `chosen` is the highlighted item.
Ref<GameObject> bottomBar(Parent parent, const std::string& name, const std::vector<BarItem>& items, int chosen = 0);
void chooseInBar(const Ref<GameObject>& bar, int chosen);

/// `fadeOut` covers the screen in a few steps and then calls back; `fadeIn` uncovers it.
void fadeOut(std::function<void()> then = {}, float seconds = 0.4f);
void fadeIn(float seconds = 0.4f);

}  // namespace look
