/*
 * Runs the ship's stocks, clock and status texts, the pickups that raise them and the button that
 * spends bombs. started fills in unset references by object name and then shows the first values;
 * after that, frame rewrites the texts, so code that changes a stock need not refresh them. The
 * active emitters are not part of that refresh and need a call to updatePower.
 */
#include "minigame/TaviShotPlayerScript.h"

#include "core/CommonFunc.h"
#include "core/status/Settings.h"
#include "menu/AudioScript.h"
#include "minigame/TaviShotCommon.h"
#include "minigame/TaviShotControl.h"

namespace {

// A reference set beforehand wins over the search. If no object has the name, the reference stays
// null.
template <class T>
void findIfUnset(Ref<T>& part, std::string_view name) {
  if (part) return;
  if (const auto object = World::find(name)) part = object->get<T>();
}

}  // namespace

Ref<TaviShotPlayerScript> TaviShotPlayerScript::find() {
  const auto ship = World::find("Player");
  return ship ? ship->get<TaviShotPlayerScript>() : nullptr;
}

void TaviShotPlayerScript::created() { CommonStatus::touchAnimeMode = CommonStatus::TOUCH_ANIME_MODE_NONE; }

void TaviShotPlayerScript::started() {
  init();
  mikataInit();
  if (power == 0) power = 1;
  // Replaces any earlier value: a bombMax of 2 starts with 2 bombs, one of 5 still with 3.
  bomb = std::min(3, bombMax);
  findIfUnset(hpText, "HPText");
  findIfUnset(hpNumText, "HPNumText");
  findIfUnset(powerText, "PowerText");
  findIfUnset(bombText, "BombText");
  findIfUnset(scoreText, "ScoreText");
  findIfUnset(timeText, "TimeText");
  findIfUnset(control, "Script");
  if (!effectBox) effectBox = World::find("EffectBox");
  updatePower();
  updateText();
}

void TaviShotPlayerScript::frame() {
  damageEffect();
  updateTime();
  updateText();
}

void TaviShotPlayerScript::mikataInit() {
  teamType = TaviShotCommon::TEAM_TYPE_MIKATA;
  // mikataInit is also registered as an operation, and calling it again refills the clock.
  time = maxTime;
}

void TaviShotPlayerScript::updateTime() {
  // The clock loses one per frame and stops at 0. At 60 frames a second the default 20000 last
  // about 333 seconds.
  if (!timeStopFlg && time > 0) time--;
}

void TaviShotPlayerScript::updateText() {
  hpNumText->text = std::to_string(currentHp);
  hpText->text = CommonFunc::createLoopString(currentHp, "I");
  if (powerText) powerText->text = "POWER " + CommonFunc::createLoopString(power, "●");
  if (bombText) bombText->text = "BOMB " + CommonFunc::createLoopString(bomb, "★");
  if (scoreText) scoreText->text = fmt::format("SCORE {}", score);
  if (timeText) timeText->text = fmt::format("TIME {}", time);
}

void TaviShotPlayerScript::updatePower() {
  // A power of 2 activates entries 0 and 1. A power beyond the end of the list activates them all.
  for (size_t i = 0; i < powers.size(); i++) powers[i]->setActive(power > int(i));
}

void TaviShotPlayerScript::jibaku() {
  // Sets the state of death only; the popup comes from deathMethod, which is not called here.
  currentHp = 0;
  deathFlg = true;
}

void TaviShotPlayerScript::hidamageSE() { AudioScript::startSE_Attack1(); }

void TaviShotPlayerScript::deathMethod() {
  CommonFunc::createPrefab(World::find("Boad"), "TaviShot/Popup/GameOverPopup");
}

void TaviShotPlayerScript::describe(Description& d) {
  d.operation("timeStop", &TaviShotPlayerScript::timeStop);
  d.operation("jibaku", &TaviShotPlayerScript::jibaku);
  d.operation("mikataInit", &TaviShotPlayerScript::mikataInit);
}

// Items

void TaviShotItemScript::started() {
  if (!msps) msps = TaviShotPlayerScript::find();
}

void TaviShotItemScript::exec() {
  if (!msps) return;
  switch (itemType) {
    case ITEM_TYPE_HP:
      msps->currentHp += value;
      break;
    case ITEM_TYPE_POWER:
      AudioScript::startSE_PowerUp();
      msps->power += value;
      // Without this call the extra power would show in the text but switch on no further emitter.
      msps->updatePower();
      break;
    case ITEM_TYPE_BOMB:
      msps->bomb += value;
      break;
    case ITEM_TYPE_SCORE:
      msps->score += value;
      break;
  }
}

// The bomb button

void TaviShotBombButtonScript::started() {
  if (!msps) msps = TaviShotPlayerScript::find();
}

void TaviShotBombButtonScript::pushBombButton() {
  // While the last bomb is still there, a press returns before the stock is touched.
  if (bomb || !msps || msps->bomb < 1) return;
  msps->bomb--;
  const bool isOwn = !bombPrefab.empty();
  // createParent counts only together with a bombPrefab of the stage's own. The standard bomb, and
  // an own one without a parent, go into "BombBox".
  bomb = CommonFunc::createPrefab(isOwn && createParent ? createParent : World::find("BombBox"),
                                  isOwn ? bombPrefab : "TaviShot/Bomb/Bomb");
}
