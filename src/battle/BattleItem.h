#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "model/CharaBase.h"
#include "model/ItemBase.h"

/// The "item" command.
class BattleItemButtonScript : public OrvithMonoBehaviour {
public:
  void push();
  void created() override;
};

/// The list of items usable in battle.
class BattleItemListScript : public OrvithMonoBehaviour {
public:
  void updateList();
  void created() override { updateList(); }
};

class BattleItemRecordScript : public OrvithMonoBehaviour {
public:
  std::shared_ptr<ItemBase> item;
  void pushUseButton();
  void created() override;

private:
  /// Damage items are the player's move of the turn.
  void startWaza();
  void destroyPopup();
};

/// The list of targets for an item.
class BattleItemTargetListScript : public OrvithMonoBehaviour {
public:
  std::shared_ptr<ItemBase> item;
  void updateList();
  void started() override { updateList(); }
};

class BattleItemTargetRecordScript : public OrvithMonoBehaviour {
public:
  std::shared_ptr<CharaBase> targetChara;
  std::shared_ptr<ItemBase> item;

  void pushSelectButton();
  void created() override;

private:
  void skillExec();
};
