#pragma once

#include "engine/draw/Text.h"
#include "minigame/TaviShotBaseScript.h"

class TaviShotPlayerScript;

/// An enemy or boss.
class TaviShotEnemyScript : public TaviShotBaseScript {
public:
  static constexpr float bossBarWidth = 650;

  Ref<TaviShotPlayerScript> msps;
  int point = 0;
  // Only bosses have these.
  Ref<Text> bossHpLabel, bossHpText;
  Ref<Image> bossHpBar;

  void enemyInit();
  void visibleBossStatus(bool visible);
  void refreshHpText();

  void damaged() override { refreshHpText(); }
  void deathMethod() override;

  void started() override;
  void frame() override { damageEffect(); }
};

/// One wave.
class TaviShotEnemyGroupScript : public OrvithMonoBehaviour {
public:
  int time = 0;  // frames until the next wave
  /// The next wave also comes once no active enemy or item of this one is left.
  bool deathNextSoon = false;
  int bgmType = 0;  // 1: the boss music

  void changeBgm();
  void started() override;
};

/// Activates its children, the waves, one after the other while the ship lives. Earlier waves go on.
class TaviShotEnemyBoxScript : public OrvithMonoBehaviour {
public:
  std::vector<Ref<GameObject>> enemyGroups;
  std::vector<int> enemyGroupsTime, enemyGroupsTimeCnt;
  size_t enemyGroupsIndex = 0;
  Ref<TaviShotPlayerScript> msps;

  void initActiveGroup();
  void updateActiveGroup();
  bool nextCheck() const;
  void nextGroup();

  void started() override;
  void frame() override;
  static void describe(Description& d) { d.operation("nextGroup", &TaviShotEnemyBoxScript::nextGroup); }
};
