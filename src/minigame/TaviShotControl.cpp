/*
 * Steers a target and changes its speed through buttons. Each frame stores the target's position,
 * the direction hooks place it at that stored point plus distance times spd, and the next frame
 * reads the result back.
 */
#include "minigame/TaviShotControl.h"

#include "core/CommonFunc.h"
#include "minigame/TaviShotPlayerScript.h"

static constexpr float speedStep = 0.001f;

void TaviShotControl::started() {
  if (spd == 0) spd = 0.015f;
  setPosition();
  // The level starts at 15 whatever spd is: it counts button steps and is not worked out from spd.
  spdLevel = 15;
  updateSpdText();
}

void TaviShotControl::setPosition() {
  if (!controlTarget) return;
  const Vec3 place = controlTarget->position();
  x = place.x;
  y = place.y;
  z = place.z;
}

void TaviShotControl::trancelatePosition(float byX, float byY, float byZ) {
  if (controlTarget) controlTarget->setWorldPosition({x + byX, y + byY, z + byZ});
}

void TaviShotControl::pushSpeedPlusButton() {
  if (!CommonFunc::singleTouchCheck() || spdLevel >= 40) return;
  spdLevel++;
  spd += CommonFunc::castSpd(speedStep);
  updateSpdText();
}

void TaviShotControl::pushSpeedMinusButton() {
  // The test on spd keeps it above zero after the step, even when it began lower than the level
  // suggests.
  if (!CommonFunc::singleTouchCheck() || spdLevel <= 1 || spd <= CommonFunc::castSpd(speedStep)) return;
  spdLevel--;
  spd -= CommonFunc::castSpd(speedStep);
  updateSpdText();
}

void TaviShotControl::pushJibakuButton() {
  if (!CommonFunc::singleTouchCheck() || !controlTarget) return;
  if (const auto ship = controlTarget->get<TaviShotPlayerScript>()) ship->jibaku();
}

void TaviShotControl::updateSpdText() {
  if (spdText) spdText->text = std::to_string(spdLevel);
}
