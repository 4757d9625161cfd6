#pragma once

#include "engine/draw/Text.h"
#include "minigame/TaviShotBaseScript.h"

class TaviShotControl;

/// The player's ship, on "Player". Its shots come from emitters among `powers`, which fire by themselves.
class TaviShotPlayerScript : public TaviShotBaseScript {
public:
  int power = 0;  // 0: 1
  /// The first `power` of them are active.
  std::vector<Ref<GameObject>> powers;
  int bomb = 0;
  int bombMax = 3;  // caps the starting stock only
  int score = 0;
  int time = 0, maxTime = 20000;  // frames left
  bool timeStopFlg = false;
  Ref<Text> hpText, hpNumText, powerText, bombText, scoreText, timeText;
  Ref<TaviShotControl> control;
  Ref<GameObject> effectBox;

  /// Null once the ship is destroyed.
  static Ref<TaviShotPlayerScript> find();

  void updateText();
  void updateTime();
  void updatePower();
  void timeStop() { timeStopFlg = true; }
  void jibaku();
  void mikataInit();

  void hidamageSE() override;
  void deathMethod() override;

  void created() override;
  void started() override;
  void frame() override;
  static void describe(Description& d);
};

/// A pickup. No amount has an upper limit.
class TaviShotItemScript : public OrvithMonoBehaviour {
public:
  enum ItemType { ITEM_TYPE_NONE, ITEM_TYPE_HP, ITEM_TYPE_POWER, ITEM_TYPE_BOMB, ITEM_TYPE_SCORE };
  int itemType = ITEM_TYPE_NONE;
  int value = 0;
  Ref<TaviShotPlayerScript> msps;

  void exec();
  void started() override;
};

/// Sets off bombs, one at a time. It has no touch guard: the other thumb is steering.
class TaviShotBombButtonScript : public OrvithMonoBehaviour {
public:
  Ref<TaviShotPlayerScript> msps;
  /// A template of the stage's own, and its parent.
  std::string bombPrefab;
  Ref<GameObject> createParent;
  Ref<GameObject> bomb;

  void pushBombButton();
  void started() override;
};
