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

  /// The active creature has been defeated.
  void recordDefeat();

  void initChara() override;
  void updateNameText() override;

  void created() override;
  void started() override;
  void destroyed() override;

protected:
  bool isMikata() const override { return false; }
  void createImage() override;

private:
  /// The field's top-level UI, hidden during the battle.
  std::vector<Ref<GameObject>> hiddenParts_;
};
