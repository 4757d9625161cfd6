#pragma once

#include "battle/BattleBaseScript.h"

/// The opponent's side, on "Enemy".
class BattleEnemyScript : public BattleBaseScript {
public:
  BattleEnemyScript();

  Ref<GameObject> enemyBoad;
  bool isIrochigai = false;
  /// This species has been defeated before.
  bool toubatsuZumiFlg = false;
  /// This side and the message window wait until the player has replaced a fallen creature.
  bool motionStop = false;

  void enemyTurn();
  void enemyAttack();
  /// Chooses the move of the turn, once.
  void wazaSentaku();
  void enemyTurnEnd();
  bool deathJude() override;
  void turnEnd() override { enemyTurnEnd(); }

  void initChara() override;
  void updateNameText() override;

  void created() override;
  void started() override;
  void destroyed() override;

protected:
  bool isMikata() const override { return false; }
  void createImage() override;

private:
  bool wazaSenkakuZumi_ = false;
  /// The field's top-level UI, hidden during the battle.
  std::vector<Ref<GameObject>> hiddenParts_;
};
