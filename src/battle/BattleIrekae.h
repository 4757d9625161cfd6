#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/ui/Button.h"
#include "model/CharaBase.h"

/// The "switch" command.
class BattleIrekaeButtonScript : public OrvithMonoBehaviour {
public:
  Ref<GameObject> irekaeList;
  void push();
  /// Shows the party. When it replaces a fallen creature, the change costs no turn.
  void open(bool replacesFallen);
  void created() override;
};

/// The list of the party, named "IrekaeList".
class IrekaeListScript : public OrvithMonoBehaviour {
public:
  /// Replaces a fallen creature, which costs no turn.
  bool mikataDeathIrekaeFlg = false;
  void backButtonPush();
  void created() override;
};

/// Chooses the creature of one row.
class IrekaeCharaButtonScript : public OrvithMonoBehaviour {
public:
  std::shared_ptr<CharaBase> chara;

  void push();
  bool irekaeCheck() const;
  void exec();
  void pushSyousaiButton();
  void created() override;

private:
  Ref<IrekaeListScript> list() const;
};
