#pragma once

#include "engine/Engine.h"
#include "engine/draw/Text.h"

class TaviShotControl;

namespace shooter {

/// What a stage's waves show on the screen.
struct Hud {
  Ref<Text> bossLabel, bossHp;
  Ref<Image> bossBar;
};

/// The canvas with the ship's texts and controls.
Hud addHud(TaviShotControl& control);

/// A band across the screen that leaves by itself.
void showBanner(const std::string& heading, const std::string& line, Color color);

}  // namespace shooter
