/*
 * Keeps the enemies' score and hp display and brings on the waves by counting frames. The box
 * collects its children at the start, leaves the first one active, and counts up the current
 * wave's counter until nextCheck passes and nextGroup activates the next. Enemies add their points
 * to the ship's score when they die. The boss display methods skip parts that are null, so plain
 * enemies can share them.
 */
#include "minigame/TaviShotEnemyScript.h"

#include "core/CommonFunc.h"
#include "menu/AudioScript.h"
#include "minigame/TaviShotCommon.h"
#include "minigame/TaviShotPlayerScript.h"

void TaviShotEnemyScript::started() {
  if (!msps) msps = TaviShotPlayerScript::find();
  init();
  enemyInit();
  visibleBossStatus(true);
  refreshHpText();
}

void TaviShotEnemyScript::enemyInit() { teamType = TaviShotCommon::TEAM_TYPE_ENEMY; }

void TaviShotEnemyScript::visibleBossStatus(bool visible) {
  for (const Ref<Component>& part : std::initializer_list<Ref<Component>>{bossHpLabel, bossHpText, bossHpBar})
    if (part) part->setEnabled(visible);
}

void TaviShotEnemyScript::refreshHpText() {
  if (bossHpText) bossHpText->text = std::to_string(currentHp);
  if (!bossHpBar) return;
  GameObject& bar = bossHpBar->object();
  // With 1500 of 3000 hp left the bar is 1500 * 650 / 3000 = 325 wide. Hp below zero counts as
  // zero, and a maxHp of zero gives the full bar instead of a division by zero.
  const float width = maxHp > 0 ? float(std::max(currentHp, 0)) * bossBarWidth / float(maxHp) : bossBarWidth;
  // The left edge stays.
  bar.setPosition(bar.position() + Vec3{(width - bar.size().x) / 2, 0});
  // Must follow the move, which is worked out from the old width: going from 650 to 325 shifts the
  // middle by -162.5.
  bar.setSize({width, bar.size().y});
}

void TaviShotEnemyScript::deathMethod() {
  if (msps) msps->score += point;
  visibleBossStatus(false);
}

// Waves

void TaviShotEnemyGroupScript::started() { time = CommonFunc::castTime(time); }

void TaviShotEnemyGroupScript::changeBgm() {
  if (bgmType == 1) AudioScript::startBGM_TaviShotBoss();
}

void TaviShotEnemyBoxScript::started() {
  msps = TaviShotPlayerScript::find();
  enemyGroups = CommonFunc::getUnderParents(object());
  // Every child needs a TaviShotEnemyGroupScript. The three lists share one index, so they must
  // keep the same length and order.
  for (const auto& group : enemyGroups) enemyGroupsTime.push_back(group->get<TaviShotEnemyGroupScript>()->time);
  enemyGroupsTimeCnt.assign(enemyGroups.size(), 0);
  initActiveGroup();
  updateActiveGroup();
}

void TaviShotEnemyBoxScript::initActiveGroup() {
  for (size_t i = 0; i < enemyGroups.size(); i++) enemyGroups[i]->setActive(i == 0);
}

void TaviShotEnemyBoxScript::updateActiveGroup() {
  if (enemyGroupsIndex >= enemyGroups.size()) return;
  if (enemyGroupsIndex > 0 && enemyGroups[enemyGroupsIndex - 1]) enemyGroups[enemyGroupsIndex - 1]->setActive(true);
  const auto& group = enemyGroups[enemyGroupsIndex];
  if (!group) return;
  group->setActive(true);
  group->get<TaviShotEnemyGroupScript>()->changeBgm();
}

void TaviShotEnemyBoxScript::frame() {
  // The count stands still once the ship is gone, and ends after the last wave.
  if (!msps || enemyGroupsIndex >= enemyGroups.size()) return;
  if (nextCheck())
    nextGroup();
  else
    enemyGroupsTimeCnt[enemyGroupsIndex]++;
}

bool TaviShotEnemyBoxScript::nextCheck() const {
  // The counter is tested before it is raised, so a time of 60 lets 60 frames count and switches
  // on the call after them.
  if (enemyGroupsTimeCnt.at(enemyGroupsIndex) >= enemyGroupsTime.at(enemyGroupsIndex)) return true;
  const auto& group = enemyGroups[enemyGroupsIndex];
  if (!group || !group->get<TaviShotEnemyGroupScript>()->deathNextSoon) return false;
  const auto isActive = [](const auto& part) { return part->object().isActiveInTree(); };
  // Inactive enemies and items do not hold the next wave back. A wave with none at all passes at
  // once.
  return std::ranges::none_of(group->getAllBelow<TaviShotEnemyScript>(), isActive) &&
         std::ranges::none_of(group->getAllBelow<TaviShotItemScript>(), isActive);
}

void TaviShotEnemyBoxScript::nextGroup() {
  enemyGroupsIndex++;
  updateActiveGroup();
}
