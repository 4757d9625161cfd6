#include "menu/SettingButtonsScript.h"

#include "engine/draw/Canvas.h"
#include "save/SaveManager.h"

void SettingButtonsScript::loadMoveSettingType() {
  const engine::Vec2 window = engine::canvas::windowSize();
  const bool isTall = window.x / window.y < 0.85f * 9 / 16;
  moveSettingType = SaveManager::secureLoadInt("moveSettingType", isTall ? CrossRight : StickRight, SG_SETTING);
}
